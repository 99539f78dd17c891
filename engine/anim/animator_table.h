// An animator as its file describes it: parameters, and layers of states with the rules that choose among
// them.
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
  std::vector<std::string> words;  // that its rules name; its value is one's place among them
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

}  // namespace quill
