// A figure's body. Named in a template, it adds the parts of its rig as children (by the rig's names: "head",
// "armN", "tool" …), each with its picture in the rig's drawing order; the template's own children come on
// top.
//
//   { "fields": { "Figure": { "rig": "human", "art": "people/Baker" }, "Animator": {} },
//     "children": { "tool": { "children": { "Tip": { "at": [1.5, 0] } } } } }
//
// The parts lie side by side below this object, so that each may carry a body of its own. One that gets
// another parent is let go.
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

  SceneObject* Part(std::string_view name) const;  // nothing when the rig has none of that name
  // Shows armour piece 0 to 19, on top of the bare figure.
  SpriteRenderer* Piece(int number) const;

  // Where a hand grips what it holds, from the joint of the part it holds, in world units of the figure.
  void SetGrip(std::string_view hand, Vec2 at);

  // Death: the animator stops, every limb becomes a free body where it is, held by its joints, with the rig's
  // last face and the first spin of its "limp" clip. What has no body of its own hangs on the nearest limb.
  void GoLimp(Vec2 velocity = {});
  bool Limp() const { return limp; }
  std::vector<Body*> Limbs() const;

  RigName rig;
  SheetName art;
  bool solid = true;      // limbs have bodies and colliders
  bool dressed = false;   // has renderers for armour
  bool onCanvas = false;  // part of the interface, drawn in the order of the rig's parts
  LayerNumber limbLayer;  // of the limbs that have colliders
  Tag limbTag;
  double limbGravity = 1;  // how heavily they fall at death

  void OnCreate() override;

 private:
  friend class Animator;

  struct Limb {
    Ref<SceneObject> object;
    Ref<SpriteRenderer> picture, piece;
    Ref<SortingGroup> load;  // of a part without a picture: what the figure carries there
    Ref<Image> image;        // on a canvas
    int art = -1;            // shown because a clip says so
    const Sprite* ownSprite = nullptr;
    bool isOrdered = false;
    int ownOrder = 0;
    bool isStretched = false;
  };

  double UnitsInOne() const { return onCanvas ? 1 : 100; }  // of the rig in the object's
  Json Parts();                                             // the children that a template gets
  Json NewPart(const RigPart& part) const;
  Json Picture(const FigureFile& read, const RigPart& part, const SceneObject* existing) const;
  void Prepare();
  bool IsInSight() const;
  void Show(const StateMachine& machine, double seconds, bool rootMotion);
  void MoveAlong(PartPose& root);
  void CarryTips();
  void ShowPicture(Limb& limb, const PartPose& pose);
  void Stretch(Limb& limb, const PartPose& pose, double angle, double squash);
  const Sprite* SpriteOf(int number);
  int LimbAbove(int part) const;
  void Loosen(int part, Vec2 velocity, double spin);

  std::string madeFor;  // the rig whose parts a template already has
  const FigureFile* file = nullptr;
  std::vector<Limb> limbs;  // by the rig's numbers
  std::vector<PartPose> pose;
  std::vector<PartPlace> places;
  std::vector<Swing> swings;
  std::vector<Vec2> grips;
  std::vector<const Sprite*> sprites;  // of the file's `arts`
  std::optional<Affine> lastWorld;
  std::optional<Vec2> lastRoot;
  bool limp = false;
};

}  // namespace quill
