// The data of a figure's animator: parameters, and layers of states with the rules that choose one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace quill {

class Clip;

enum class ParameterKind { Integer, Float, Bool, Trigger, Word };

struct Parameter {
  std::string name;
  ParameterKind kind;
  double initial;
  std::vector<std::string> words;  // the possible texts; the parameter's current value is an index into them
};

// Text such as "Shoot>0 !hurt". All of its words must hold.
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
    double at;  // value of the parameter at which only this clip plays
    const Clip* clip;
  };
  // How long the state ignores rules that would end it.
  enum class Keep : unsigned char { No, ToEnd, Always };

  std::string name;                // "Enter.Run In"
  std::vector<const Clip*> clips;  // the state plays one of them at random
  std::vector<Blend> blend;        // used instead of `clips` to blend clips by a parameter
  int blendParameter = -1;         // index of the parameter that sets the blend, or -1
  int playheadParameter = -1;      // index of the parameter that sets the playhead, or -1
  int speedParameter = -1;
  double speed = 1;
  double fade = 0.12;
  Keep keep = Keep::No;
  bool hasRules = false;  // has rules of its own, which replace those of the layer
  std::vector<Rule> rules;
};

struct AnimatorLayer {
  std::string name;
  bool adds = false;  // adds to the pose of the layers below instead of replacing it
  std::vector<Rule> rules;
  std::vector<AnimatorState> states;
  int start = 0;

  int FindState(std::string_view state) const;
};

}  // namespace quill
