#include "game/play/enemies/ogre_dynamic_holder.h"

#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/base/layer.h"
#include "game/play/enemies/enemy_controller.h"
#include "game/play/player/balance.h"

namespace quill {

COMPONENT(OgreDynamicHolder);

namespace {

constexpr Balance::Limits limits{
    .velocity = 10, .toppledFrom = 40, .toppledTo = 320};  // more stable than other enemies
constexpr double deathDelay = 0.1;
constexpr double soleShare = 0.9;  // share of the width that needs ground under it
constexpr double kneeHeight = 0.5, highestStep = 0.6;

}  // namespace

void OgreDynamicHolder::OnStart() {
  rb = Get<Body>();
  enemy = GetInChildren<EnemyController>();
}

// False if the ground is missing under the toes or the heels: then the giant can tip over.
bool OgreDynamicHolder::HasFooting() const {
  const auto* box = Get<BoxCollider>();
  const Physics::Filter floor{.layers = Layer::allGround | Layers::Mask(Layer::Default), .triggers = false};
  const double reach = box->Size().x * soleShare / 2;
  for (const double x : {box->Offset().x - reach, box->Offset().x + reach})
    if (!Physics::Line(Object().ToWorld({x, kneeHeight}), Object().ToWorld({x, -highestStep}), floor))
      return false;
  return true;
}

void OgreDynamicHolder::OnLateFrame() {
  if (hasDied || !rb || !enemy) return;
  rb->FreezeRotation(HasFooting());
  if (!Balance::HasToppled(*rb, limits)) return;
  hasDied = true;
  Invoke(&OgreDynamicHolder::KillEnemy, deathDelay);
}

void OgreDynamicHolder::KillEnemy() {
  if (enemy) enemy->Die({});
}

}  // namespace quill
