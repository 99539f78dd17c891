#include "engine/anim/figure.h"

#include <algorithm>
#include <cmath>

#include "engine/anim/animator.h"
#include "engine/anim/loose_tip.h"
#include "engine/anim/state_machine.h"
#include "engine/object/fields.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/sorting_group.h"
#include "engine/render/sprite_renderer.h"
#include "engine/time/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace quill {

COMPONENT(Figure);

namespace {

constexpr std::string_view armourName = "Armour";

Json Pair(Vec2 v) { return {v.x, v.y}; }

}  // namespace

void Figure::Describe(Type<Figure>& type) {
  type.AddFields<&Figure::rig, &Figure::art, &Figure::solid, &Figure::dressed, &Figure::onCanvas,
                 &Figure::limbLayer, &Figure::limbTag, &Figure::limbGravity>();
  type.AddFields<&Figure::rigOfExistingParts>();  // copied together with the parts, never written in a file
  type.SetChildGenerator(&Figure::Parts);
}

// Returns the rig's parts in the format of a template's text. If the template is based on another one, parts
// that the base has changed or removed stay that way.
Json Figure::Parts() {
  Json children = Json::object();
  if (rig.empty()) return children;  // a template based on this one sets the rig
  const FigureFile* read = FigureFile::Load(rig);
  if (!read) return children;
  const FigureFile* before = rigOfExistingParts.empty() ? nullptr : FigureFile::Load(rigOfExistingParts);
  rigOfExistingParts = rig;
  // The first solid limb. Limbs whose layer or tag differs from this one's were changed on purpose and keep
  // theirs.
  const SceneObject* usual = nullptr;
  for (const RigPart& part : before ? before->rig.parts : read->rig.parts) {
    if (read->rig.FindPart(part.name) < 0 && Object().Find(part.name)) children[part.name] = nullptr;
    if (!usual && part.solid) usual = Object().Find(part.name);
  }
  const int usualLayer = usual ? usual->Layer() : 0;
  const Tag usualTag = usual ? usual->tag : Tag();

  for (const RigPart& part : read->rig.parts) {
    const SceneObject* existing = Object().Find(part.name);
    if (!existing && before && before->rig.FindPart(part.name) >= 0) continue;
    Json child = existing ? Json::object() : TemplateForPart(part);
    if (const Json picture = Picture(*read, part, existing); !picture.is_null())
      child["fields"][onCanvas ? "Image" : "SpriteRenderer"] = picture;
    if (solid && part.solid) {
      child["fields"]["Body"]["gravityScale"] = limbGravity;
      if (!existing || existing->Layer() == usualLayer) child["layer"] = limbLayer.value;
      if (!existing || existing->tag == usualTag) child["tag"] = limbTag.Name();
    }
    children[part.name] = std::move(child);
  }
  return children;
}

Json Figure::TemplateForPart(const RigPart& part) const {
  Json child = {{"at", Pair(part.jointPosition / RigUnitsPerUnit())}, {"fields", Json::object()}};
  if (onCanvas) child["fields"]["UiFrame"] = Json::object();
  if (solid && part.solid) {
    child["fields"]["Body"] = {{"type", "Kinematic"}, {"mass", part.solid->mass}};
    child["fields"]["BoxCollider"] = {{"offset", Pair(part.solid->middle / RigUnitsPerUnit())},
                                      {"size", Pair(part.solid->size / RigUnitsPerUnit())}};
  }
  if (dressed && part.piece >= 0 && !part.art.empty())
    child["children"][armourName] = {{"fields", {{"SpriteRenderer", {{"order", part.order + 1}}}}}};
  return child;
}

// The fields of a part's renderer, or null when it never shows a sprite.
Json Figure::Picture(const FigureFile& read, const RigPart& part, const SceneObject* existing) const {
  const std::string sprite = art + "/" + part.art;
  const bool hasSprite = !part.art.empty() && Sprites::Exists(sprite);
  const Channel pictures{read.rig.FindPart(part.name), Property::Art};
  const bool changes = std::ranges::find(read.channels, pictures) != read.channels.end();
  const bool isPiece = dressed && part.piece >= 0 && part.art.empty();
  if (!hasSprite && !changes && !isPiece) return nullptr;

  Json picture = Json::object();
  if (onCanvas) picture = {{"fit", "Natural"}, {"touchable", false}, {"enabled", hasSprite}};
  if (!onCanvas && !existing) picture["order"] = part.order;
  const SpriteRenderer* shown = existing ? existing->Get<SpriteRenderer>() : nullptr;
  const bool wasChanged = shown && shown->sprite && !shown->sprite->name.ends_with("/" + part.art);
  if (hasSprite && !wasChanged) picture["sprite"] = sprite;
  return picture;
}

void Figure::OnCreate() { LoadRig(); }

// Called by OnCreate, or by the animator if that is created first.
void Figure::LoadRig() {
  if (file) return;
  file = FigureFile::Load(rig);
  if (!file) return;
  const auto& parts = file->rig.parts;
  limbs.resize(parts.size());
  swings.resize(parts.size());
  sprites.resize(file->spriteNames.size());
  for (std::size_t i = 0; i < parts.size(); ++i) {
    grips.push_back(parts[i].grip);
    SceneObject* object = Object().Find(parts[i].name);
    if (!object) continue;
    Limb& limb = limbs[i];
    limb.object = object;
    limb.picture = object->Get<SpriteRenderer>();
    if (!limb.picture) limb.load = object->Get<SortingGroup>();
    limb.image = object->Get<Image>();
    if (const SceneObject* armour = object->Find(armourName))
      limb.piece = armour->Get<SpriteRenderer>();
    else if (parts[i].piece >= 0)
      limb.piece = limb.picture;
  }
}

SceneObject* Figure::Part(std::string_view name) const {
  const int found = file ? file->rig.FindPart(name) : -1;
  return found >= 0 ? limbs[found].object.Get() : nullptr;
}

SpriteRenderer* Figure::Piece(int number) const {
  for (std::size_t i = 0; i < limbs.size(); ++i)
    if (file->rig.parts[i].piece == number) return limbs[i].piece.Get();
  return nullptr;
}

void Figure::SetGripPoint(std::string_view hand, Vec2 onHeldPart) {
  const int found = file ? file->rig.FindPart(hand) : -1;
  if (found >= 0) grips[found] = onHeldPart * RigUnitsPerUnit();
}

// --- Posing

bool Figure::IsNearCameraView() const {
  constexpr double reach = 15;  // margin for the largest figures and for the camera's next movement
  const auto sees = [at = Object().Position()](const Camera* each) {
    const Rect view = each->View();
    const Vec2 margin{reach, reach};
    return Rect{view.min - margin, view.max + margin}.Contains(at);
  };
  const std::vector<Camera*>& cameras = Camera::All();
  // On a canvas, positions may be in screen coordinates, so figures there always count as visible.
  return cameras.empty() || std::ranges::any_of(cameras, sees) || Object().GetInParents<Canvas>();
}

void Figure::Show(const StateMachine& machine, double seconds, bool rootMotion) {
  LoadRig();
  if (isRagdoll || &machine.file != file) return;
  GroupPoseByPart(*file, machine.pose, pose);
  if (rootMotion)
    ApplyRootMotion(pose[0]);
  else
    lastRootPosition.reset();
  HoldSpringyTips();
  file->rig.ComputeTransforms(pose, seconds, swings, grips, places);

  const double squash = pose[0].tall;
  const Vec2 ground = places[0].at;
  for (std::size_t i = 0; i < limbs.size(); ++i) {
    Limb& limb = limbs[i];
    SceneObject* object = limb.object.Get();
    if (!object || object->Parent() != &Object()) continue;
    Vec2 at = places[i].at;
    if (squash != 1) at = ground + Vec2{(at.x - ground.x) / squash, (at.y - ground.y) * squash};
    object->SetLocalPosition(at / RigUnitsPerUnit());
    object->SetLocalAngle(places[i].angle);
    if (limb.picture || limb.image || limb.load) ShowPicture(limb, pose[i]);
    Stretch(limb, pose[i], places[i].angle, squash);
  }
}

// Moves the object by the movement of the rig's root since the last pose.
void Figure::ApplyRootMotion(PartPose& root) {
  const Vec2 now = Vec2{root.x, root.y} / RigUnitsPerUnit();
  if (lastRootPosition) Object().SetPosition(Object().ToWorld(now - *lastRootPosition));
  lastRootPosition = now;
  root.x = root.y = 0;
}

// Keeps the springy tips where they are in the world when the figure moves, so that they lag behind. Uses the
// interpolated position, because the jerks of the physics steps would make the tips tremble.
void Figure::HoldSpringyTips() {
  const Affine world = Physics::InterpolatedTransform(Object(), Time::StepFraction());
  if (lastWorldTransform && !(*lastWorldTransform == world) && world.Determinant() != 0) {
    for (Swing& each : swings) {
      if (!each.hasStarted) continue;
      each.at =
          world.InversePoint(lastWorldTransform->Point(each.at / RigUnitsPerUnit())) * RigUnitsPerUnit();
      each.speed = world.InverseDirection(lastWorldTransform->Direction(each.speed));
    }
  }
  lastWorldTransform = world;
}

const Sprite* Figure::SpriteOfArtNumber(int number) {
  const Sprite*& sprite = sprites[number];
  const std::string name = art + "/" + file->spriteNames[number];
  if (!sprite && Sprites::Exists(name)) sprite = Sprites::Find(name);
  return sprite;
}

// If no clip sets a part's sprite or drawing order, the part keeps those of the template or the game's code.
void Figure::ShowPicture(Limb& limb, const PartPose& now) {
  if (now.art != limb.art && !limb.load) {
    const Sprite*& shown = limb.picture ? limb.picture->sprite : limb.image->sprite;
    if (limb.art < 0) limb.ownSprite = shown;
    shown = now.art < 0 ? limb.ownSprite : SpriteOfArtNumber(now.art);
    if (limb.image) limb.image->SetEnabled(shown != nullptr);
    limb.art = now.art;
  }
  if (limb.image || (!now.order && !limb.isOrderFromClip)) return;
  int& order = limb.picture ? limb.picture->order : limb.load->order;
  if (!limb.isOrderFromClip) limb.originalOrder = order;
  limb.isOrderFromClip = now.order.has_value();
  order = now.order.value_or(limb.originalOrder);
  if (limb.piece && limb.piece != limb.picture) limb.piece->order = order + 1;
}

void Figure::Stretch(Limb& limb, const PartPose& now, double angle, double squash) {
  const bool stretches = squash != 1 || now.size != 1 || now.tall != 1;
  if (!stretches && !limb.isStretchedByClip) return;
  limb.isStretchedByClip = stretches;
  if (limb.image || limb.load) {
    limb.object->SetLocalScale({now.size / now.tall / squash, now.size * now.tall * squash});
    return;
  }
  if (!limb.picture) return;
  const Affine turn = Affine::From({}, angle, {1, 1});
  const Affine back = Affine::From({}, -angle, {1, 1});
  const Affine whole{{1 / squash, 0}, {0, squash}, {}};
  const Affine own{{now.size / now.tall, 0}, {0, now.size * now.tall}, {}};
  limb.picture->shape = back * whole * turn * own;
  if (limb.piece) limb.piece->shape = limb.picture->shape;
}

// --- Death

int Figure::ParentLimbOf(int part) const {
  const RigPart& of = file->rig.parts[part];
  int above = of.sole ? of.bones->at(1) : of.parent;  // a foot is attached to its shin
  while (above >= 0 && !(limbs[above].object && limbs[above].object->Get<Body>()))
    above = file->rig.parts[above].parent;
  return above;
}

std::vector<Body*> Figure::Limbs() const {
  std::vector<Body*> bodies;
  for (const Limb& each : limbs)
    if (Body* body = each.object ? each.object->Get<Body>() : nullptr) bodies.push_back(body);
  return bodies;
}

void Figure::BecomeRagdoll(Vec2 velocity) {
  if (isRagdoll || !file || places.empty()) return;
  if (Animator* animator = Get<Animator>()) animator->SetEnabled(false);
  isRagdoll = true;

  FigurePose last(file->channels.size(), unset);
  if (const Clip* clip = file->FindClip("limp")) clip->Apply(0, last, file->channels);
  std::vector<PartPose> spins;
  GroupPoseByPart(*file, last, spins);

  std::vector<int> free;
  for (int i = 0; i < static_cast<int>(limbs.size()); ++i) {
    SceneObject* object = limbs[i].object.Get();
    if (!object || object->Parent() != &Object()) continue;  // detached parts stay detached
    if (limbs[i].picture) ShowPicture(limbs[i], spins[i]);
    if (object->Get<Body>()) {
      free.push_back(i);
    } else if (const int above = ParentLimbOf(i); above >= 0) {
      object->SetParent(limbs[above].object.Get());
      if (const auto& tip = file->rig.parts[i].tip) {
        LooseTip& loose = object->Add<LooseTip>();
        loose.tip = tip->at;
        loose.rest = object->LocalAngle();
      }
    }
  }
  for (const int i : free) ReleaseLimb(i, velocity, spins[i].angle);
}

void Figure::ReleaseLimb(int part, Vec2 velocity, double spin) {
  SceneObject& object = *limbs[part].object;
  const Vec2 scale = Object().WorldScale();
  const double side = scale.x * scale.y < 0 ? -1 : 1;  // a mirrored figure turns the other way

  if (const int above = ParentLimbOf(part); above >= 0) {
    const RigPart::Solid& solid = *file->rig.parts[part].solid;
    const double middle = (solid.minAngle + solid.maxAngle) / 2;
    const double bent = middle + SignedAngle(places[part].angle - places[above].angle - middle);
    JointLimits limits{std::min(solid.minAngle - bent, 0.0), std::max(solid.maxAngle - bent, 0.0)};
    if (side < 0) limits = {-limits.upper, -limits.lower};
    HingeJoint& joint = object.Add<HingeJoint>();
    joint.SetConnectedBody(limbs[above].object->Get<Body>());
    joint.SetLimits(limits);
  }
  // Restore the rig's sizes: a living figure may have slimmer colliders, so that its steps don't push things.
  const auto& own = file->rig.parts[part].solid;
  if (auto* box = object.Get<BoxCollider>(); box && own) {
    box->SetOffset(own->middle / RigUnitsPerUnit());
    box->SetSize(own->size / RigUnitsPerUnit());
  }
  Body& body = *object.Get<Body>();
  body.SetKind(BodyType::Dynamic);
  body.SetVelocity(velocity);
  body.SetAngularVelocity(spin * side);
}

}  // namespace quill
