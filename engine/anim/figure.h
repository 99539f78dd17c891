// A figure's body. It adds the parts of its rig to the template as children, by the rig's names ("head",
// "armN", "tool" …), each with its sprite and drawing order. The template may change them and add children:
//
//   { "fields": { "Figure": { "rig": "human", "art": "people/Baker" }, "Animator": {} },
//     "children": { "tool": { "children": { "Tip": { "at": [1.5, 0] } } } } }
//
// All parts are direct children of this object, so that each can have a physics body of its own. A part that
// is moved to another parent is no longer animated.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/anim/rig.h"
#include "engine/assets/names.h"
#include "engine/object/component.h"
#include "engine/object/type.h"
#include "engine/physics/layers.h"

namespace quill {

class Body;
class FigureFile;
class Image;
class SortingGroup;
class SpriteRenderer;
class StateMachine;
struct Sprite;

class Figure final : public Component {
 public:
  static void Describe(Type<Figure>& type);

  SceneObject* Part(std::string_view name) const;  // null when the rig has no such part
  // The renderer of armor piece 0 to 19, which covers the bare figure.
  SpriteRenderer* Piece(int number) const;

  // Sets where a hand grips the part that it holds, relative to that part's joint, in this object's units.
  void SetGripPoint(std::string_view hand, Vec2 onHeldPart);

  // Death: stops the animator and turns every limb into a free body, connected by joints. The rig's "limp"
  // clip sets the facial expression and how fast each limb spins at first. Parts without a body are attached
  // to the nearest limb.
  void BecomeRagdoll(Vec2 velocity = {});
  bool IsRagdoll() const { return isRagdoll; }
  std::vector<Body*> Limbs() const;

  RigName rig;
  SheetName art;
  bool solid = true;      // limbs have bodies and colliders
  bool dressed = false;   // has renderers for armor
  bool onCanvas = false;  // part of the interface, drawn in the order of the rig's parts
  LayerNumber limbLayer;  // layer of the limbs that have colliders
  Tag limbTag;
  double limbGravity = 1;  // gravity scale of the limbs after death

  void OnCreate() override;

 private:
  friend class Animator;

  struct Limb {
    Ref<SceneObject> object;
    Ref<SpriteRenderer> picture, piece;
    Ref<SortingGroup> load;             // draws what the figure carries; only on parts without a sprite
    Ref<Image> image;                   // used instead of `picture` on a canvas
    int art = -1;                       // index of the sprite set by a clip, or -1
    const Sprite* ownSprite = nullptr;  // shown again when no clip sets one
    bool isOrderFromClip = false;
    int originalOrder = 0;
    bool isStretchedByClip = false;
  };

  double RigUnitsPerUnit() const { return onCanvas ? 1 : 100; }  // rig units per unit of the object
  Json Parts();                                                  // the children that are added to a template
  Json TemplateForPart(const RigPart& part) const;
  Json Picture(const FigureFile& read, const RigPart& part, const SceneObject* existing) const;
  void LoadRig();
  bool IsNearCameraView() const;
  void Show(const StateMachine& machine, double seconds, bool rootMotion);
  void ApplyRootMotion(PartPose& root);
  void HoldSpringyTips();
  void ShowPicture(Limb& limb, const PartPose& pose);
  void Stretch(Limb& limb, const PartPose& pose, double angle, double squash);
  const Sprite* SpriteOfArtNumber(int number);
  int ParentLimbOf(int part) const;
  void ReleaseLimb(int part, Vec2 velocity, double spin);

  std::string rigOfExistingParts;  // the rig from which the template's parts were made; empty if it has none
  const FigureFile* file = nullptr;
  std::vector<Limb> limbs;  // by index of the rig's part
  std::vector<PartPose> pose;
  std::vector<PartTransform> places;
  std::vector<Swing> swings;
  std::vector<Vec2> grips;
  std::vector<const Sprite*> sprites;  // by index in the file's `spriteNames`; null until used
  std::optional<Affine> lastWorldTransform;
  std::optional<Vec2> lastRootPosition;
  bool isRagdoll = false;
};

}  // namespace quill
