// Plays a figure's clips as its file in assets/rigs tells: parameters choose states, states play clips, clips
// pose the figure's parts and call methods by name on the components at and above this object.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Figure;
class StateBehaviour;
struct AnimatorPlayer;

class Animator final : public Component {
 public:
  static void Describe(Type<Animator>& type);
  Animator();
  ~Animator() override;

  // --- Parameters. A name that the figure doesn't have is logged once and changes nothing.
  void SetInteger(std::string_view name, int value);
  void SetFloat(std::string_view name, double value);
  void SetBool(std::string_view name, bool value);
  void SetTrigger(std::string_view name);  // stays set until a frame has seen it
  void ResetTrigger(std::string_view name);
  int GetInteger(std::string_view name) const;
  double GetFloat(std::string_view name) const;
  bool GetBool(std::string_view name) const;
  void ResetParameters();

  // --- States. "Base Layer.Enter.Jump In" from a share of its length; calls before that point are skipped.
  // Without a layer's name the state is looked for on the layer given by number.
  void Play(std::string_view state, double from = 0, int layer = 0);
  std::string_view StateName(int layer = 0) const;         // "Enter.Jump In"
  bool IsIn(std::string_view state, int layer = 0) const;  // whole or short name: "Jump In"
  std::string_view ClipName(int layer = 0) const;
  double ClipLength(int layer = 0) const;
  double NormalizedTime(int layer = 0) const;  // whole loops count on
  bool InTransition(int layer = 0) const;
  void SetLayerSpeed(int layer, double speed);  // may be negative

  void Advance(double seconds);  // poses the figure now; 0 applies changed parameters at once

  std::string file;  // in assets/rigs; that of the Figure beside it unless given
  double speed = 1;
  bool realTime = false;  // goes on while the game stands still

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  // Step 6 of the frame.
  static void AdvanceAll();

 private:
  std::unique_ptr<AnimatorPlayer> player;
};

// Acts when states of the animator beside it begin and end. `state` names a state ("Trick.One") or a group of
// states ("Trick"), on any layer; empty: every state.
class StateBehaviour : public Component {
 public:
  static void Describe(Type<StateBehaviour>& type);
  virtual void OnStateEnter(Animator&) {}
  virtual void OnStateExit(Animator&) {}
  virtual void OnGroupEnter(Animator&) {}
  virtual void OnGroupExit(Animator&) {}

  std::string state;
};

}  // namespace quill
