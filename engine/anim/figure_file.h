// A figure's file, read once and shared by all who look like it: rig, clips and animator. See the tables'
// own description in assets/rigs/README.md.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/anim/clip.h"
#include "engine/anim/rig.h"

namespace quill {

enum class ParameterKind { Integer, Float, Bool, Trigger };

struct Parameter {
  std::string name;
  ParameterKind kind;
  double initial;
};

// "Shoot>0 !hurt": all words must hold.
struct Condition {
  enum class Test : unsigned char { IsSet, Is, Above, Below };
  struct Word {
    int parameter;
    Test test;
    bool negated;
    std::vector<double> values;
  };
  std::vector<Word> words;

  bool Holds(const std::vector<double>& parameters) const;
};

struct Rule {
  Condition when;
  int state;
};

struct AnimatorState {
  struct Blend {
    double at;
    const Clip* clip;
  };
  enum class Keep : unsigned char { No, ToEnd, Always };

  std::string name;                // "Enter.Run In"
  std::vector<const Clip*> clips;  // one is drawn
  std::vector<Blend> blend;        // or mixed by a parameter
  int blendBy = -1;
  int playheadBy = -1;  // this parameter is the playhead
  int speedBy = -1;
  double speed = 1;
  double fade = 0.12;
  Keep keep = Keep::No;
  bool hasRules = false;  // of its own
  std::vector<Rule> rules;
};

struct AnimatorLayer {
  std::string name;
  bool adds = false;
  std::vector<Rule> rules;
  std::vector<AnimatorState> states;
  int start = 0;

  int FindState(std::string_view state) const;
};

class FigureFile {
 public:
  // assets/rigs/NAME.json; nothing, after one line in the log, when it is missing or broken.
  static const FigureFile* Load(const std::string& name);
  static void Reset();  // forgets all

  FigureFile(std::string name, const Json& text);

  const Clip* FindClip(std::string_view clip) const;
  int FindParameter(std::string_view parameter) const;

  std::string name;
  Rig rig;
  Channels channels;
  std::vector<std::string> arts;  // sprite names that tracks give
  std::map<std::string, std::unique_ptr<Clip>, std::less<>> clips;
  std::vector<Parameter> parameters;
  std::vector<AnimatorLayer> layers;

 private:
  friend class FigureReader;
};

// Sorts a pose's numbers by part.
void ReadPose(const FigureFile& file, const FigurePose& pose, std::vector<PartPose>& parts);

}  // namespace quill
