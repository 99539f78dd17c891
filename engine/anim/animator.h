// Plays a figure's animations as its file in assets/rigs describes them: parameters choose states, states
// play clips, clips pose the figure's parts and call methods by name. A method is looked up on the components
// of this object first, then on its parents.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"

namespace quill {

class Figure;
class FigureFile;
class StateMachine;

// For tools/check: lists methods that no clip calls and poses that don't exist, although components of this
// template rely on them.
std::vector<std::string> FindAnimationErrors(const SceneObject& object);

// The name of a state or a group of states of the animator on the same object; see StateBehaviour.
struct StateName : std::string {};

template <>
struct FieldTraits<StateName> {
  static void Read(const Json& value, StateName& field, ReadContext& context);
  static void Copy(const StateName& from, StateName& to, const CopyContext&) { to = from; }
};

class Animator final : public Component {
 public:
  static void Describe(Type<Animator>& type);
  Animator();
  ~Animator() override;

  // --- Parameters. An unknown name is logged once and ignored.
  void SetInteger(std::string_view name, int value);
  void SetFloat(std::string_view name, double value);
  void SetBool(std::string_view name, bool value);
  void SetTrigger(std::string_view name);  // stays set until a rule has used it
  void ResetTrigger(std::string_view name);
  int GetInteger(std::string_view name) const;
  double GetFloat(std::string_view name) const;
  bool GetBool(std::string_view name) const;

  // --- Poses: the values of the parameter "state". "alert" stands for a random one of "alert1", "alert2" …
  void SetPose(std::string_view pose);       // the next Advance() shows it
  bool InPose(std::string_view pose) const;  // "alert" is also true for "alert1"
  std::string_view PoseName() const;         // the value of the parameter, such as "alert1"

  // --- States, such as "Enter.Jump In"
  // Starts at `from`, a share of the state's length. Methods that the clip calls before that point are not
  // called. If the name includes a layer, as in "Base Layer.Enter.Jump In", `layer` is ignored.
  void Play(std::string_view state, double from = 0, int layer = 0);
  std::string_view StateName(int layer = 0) const;
  bool IsInState(std::string_view state, int layer = 0) const;  // takes the full or the short name, "Jump In"
  std::string_view ClipName(int layer = 0) const;
  double ClipLength(int layer = 0) const;
  // Position in the clip, in loops: 1.5 is the middle of the second loop. Negative when played backwards.
  double NormalizedTime(int layer = 0) const;

  bool Calls(std::string_view method) const;    // true when any of its clips calls the method
  bool HasPose(std::string_view pose) const;    // true if SetPose() accepts this name
  bool HasState(std::string_view state) const;  // also takes the name of a group

  void Advance(double seconds);    // immediately poses the figure and calls the methods that its clips name
  void FinishFade(int layer = 0);  // immediately shows the current state alone, if it is still fading in
  void Reset();                    // resets parameters, states and the pose

  RigName file;  // by default that of the Figure on the same object
  double speed = 1;
  bool rootMotion = false;  // the movement of the figure's root moves the object itself

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  // Called every frame, after routines and before late hooks.
  static void AdvanceAll();

 private:
  const FigureFile* File() const;
  int ParameterIndex(std::string_view name) const;
  void Set(std::string_view name, double value);
  double Value(std::string_view name) const;
  void Show(double seconds);
  void NotifyBehaviours();
  void CallClipMethods();

  std::unique_ptr<StateMachine> machine;  // null when the file is missing
  Ref<Figure> figure;
  int listIndex = -1;  // index in the list of enabled animators, or -1
};

}  // namespace quill
