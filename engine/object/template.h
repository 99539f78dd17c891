// A template is an object tree that never runs and is copied into the scene. It is written as text:
//
//   { "base": "Lamp",                      // everything not named here stays as in the base
//     "name": "StreetLamp", "tag": "Light", "layer": "Things", "active": true,
//     "at": [0, 0], "turn": 0, "scale": 1,
//     "fields": { "Lamp": { "brightness": 34, "bulb": "Arm/Bulb" } },   // null takes a component away
//     "children": { "Arm": { … } } }       // by name or path, or a list; null takes one away
//
// An object may carry two components of one type: the second is written "BoxCollider 2".
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/json.h"
#include "engine/object/scene_object.h"

namespace quill {

class Template {
 public:
  // Finds the template that another one names as its base.
  using Lookup = std::function<Template*(const std::string& address)>;

  // Unknown names are logged with the file's name and counted; the rest of the template still works.
  Template(std::string address, const Json& text, const Lookup& lookup);
  ~Template();

  const std::string& Address() const { return address; }
  SceneObject& Prototype() const { return *prototype; }
  int Failures() const { return failures; }

 private:
  std::string address;
  SceneObject* prototype;
  int failures = 0;
};

struct Placement {
  std::optional<Vec2> position;  // in the world; the original's own local place where nothing is given
  std::optional<double> angle;
  SceneObject* parent = nullptr;
  std::optional<bool> active;  // as the original unless given
};

// Copies a template or a live object, with its current field values, into the scene. The copy is named after
// the original plus "(Clone)". An active copy has run its creation and enabling hooks when this returns.
SceneObject& Instantiate(const SceneObject& original, const Placement& placement = {});
SceneObject& Instantiate(const Template& original, const Placement& placement = {});

}  // namespace quill
