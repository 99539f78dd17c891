// A template is an object tree, written as JSON, that Instantiate() copies into the scene. It never runs
// itself.
//
//   { "base": "Lamp",                      // whatever isn't set here is taken from the base
//     "name": "StreetLamp", "tag": "Light", "layer": "Things", "active": true,
//     "at": [0, 0], "turn": 0, "scale": 1,
//     "fields": { "Lamp": { "brightness": 34, "bulb": "Arm/Bulb" } },   // null removes a component
//     "children": { "Arm": { … } } }       // by name or path, or a list of new ones; null removes a child
//
// If an object has two components of one type, the second is written "BoxCollider 2".
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/data/json.h"
#include "engine/object/scene_object.h"

namespace quill {

class Template {
 public:
  // Returns the template that another one names as its base, or null.
  using Lookup = std::function<Template*(const std::string& name)>;

  // Errors are logged with the file's name and counted; the rest of the template still works.
  Template(std::string name, const Json& text, const Lookup& lookup);
  ~Template();

  const std::string& Name() const { return name; }
  SceneObject& Prototype() const { return *prototype; }
  int ErrorCount() const { return errorCount; }

 private:
  std::string name;
  SceneObject* prototype;
  int errorCount = 0;
};

struct Placement {
  std::optional<Vec2> position;  // in the world; by default, the local position is copied
  std::optional<double> angle;
  SceneObject* parent = nullptr;
  std::optional<bool> active;  // by default like the original
};

// Copies a template or a live object, with its current field values, into the scene. The copy's name is that
// of the original plus "(Clone)". If the copy is active, OnCreate and OnEnable have run when this returns.
SceneObject& Instantiate(const SceneObject& original, const Placement& placement = {});
SceneObject& Instantiate(const Template& original, const Placement& placement = {});

}  // namespace quill
