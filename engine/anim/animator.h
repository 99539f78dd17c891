// Plays a figure's clips as its file in assets/rigs tells: parameters choose states, states play clips, clips
// pose the figure's parts and call methods by name on the components of this object, or of the nearest one
// above it that has such a method.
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

// What components at or above the template's animators rely on and their figures lack: clips that call their
// methods, and poses.
std::vector<std::string> MissingInFigures(const SceneObject& object);

// A state of the animator on the same object, or a group of them; see StateBehaviour.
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

  // --- Parameters. A name that the figure doesn't have is logged once and changes nothing.
  void SetInteger(std::string_view name, int value);
  void SetFloat(std::string_view name, double value);
  void SetBool(std::string_view name, bool value);
  void SetTrigger(std::string_view name);  // stays set until a rule has followed it
  void ResetTrigger(std::string_view name);
  int GetInteger(std::string_view name) const;
  double GetFloat(std::string_view name) const;
  bool GetBool(std::string_view name) const;

  // --- Poses: the words that "state" takes. "alert" stands for any one of "alert1", "alert2" …
  void SetPose(std::string_view pose);
  bool InPose(std::string_view pose) const;
  std::string_view Pose() const;

  // --- States. "Base Layer.Enter.Jump In" from a share of its length; calls before that point are skipped.
  // Without a layer's name the state is looked for on the layer given by number.
  void Play(std::string_view state, double from = 0, int layer = 0);
  std::string_view StateName(int layer = 0) const;         // "Enter.Jump In"
  bool IsIn(std::string_view state, int layer = 0) const;  // whole name or short: "Jump In"
  std::string_view ClipName(int layer = 0) const;
  double ClipLength(int layer = 0) const;
  double NormalizedTime(int layer = 0) const;  // whole loops count on; below 0 when played backwards

  bool Calls(std::string_view method) const;  // whether one of its clips does
  bool HasPose(std::string_view pose) const;
  bool HasState(std::string_view state) const;  // or a group of that name

  void Advance(double seconds);  // poses the figure now, calls included
  void Rebind();                 // everything as at the beginning: parameters, states, pose

  RigName file;  // that of the Figure beside it unless given
  double speed = 1;
  bool rootMotion = false;  // the way of the figure's root moves the object itself

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  // The frame's step between routines and late hooks.
  static void AdvanceAll();

 private:
  const FigureFile* File() const;
  int Parameter(std::string_view name) const;
  void Set(std::string_view name, double value);
  double Value(std::string_view name) const;
  void Show(double seconds);
  void TellBehaviours();
  void CallMethods();

  std::unique_ptr<StateMachine> machine;  // nothing when the file is missing
  Ref<Figure> figure;
  int place = -1;  // among those that play
};

}  // namespace quill
