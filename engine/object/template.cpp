#include "engine/object/template.h"

#include <algorithm>

#include "engine/object/fields.h"
#include "engine/physics/layers.h"

namespace quill {

namespace {

std::string FieldList(const TypeInfo& type) {
  std::string list;
  for (const FieldInfo& each : type.fields) list += (list.empty() ? "" : ", ") + each.name;
  return list;
}

}  // namespace

void ReadContext::ReadField(const TypeInfo& type, void* owner, const std::string& name, const Json& value) {
  const std::string outer = place;
  place += "." + name;
  try {
    if (const FieldInfo* field = type.FindField(name))
      field->read(owner, value, *this);
    else
      Fail("no such field, only " + FieldList(type));
  } catch (const Json::exception& error) {
    const std::string_view why = error.what();  // "[json.exception.…] type must be number, but is string"
    Fail(fmt::format("{}: {}", value.dump(), why.substr(why.find(' ') + 1)));
  } catch (const std::exception& error) {
    Fail(error.what());
  }
  place = outer;
}

void ReadContext::Defer(std::function<void(ReadContext&)> resolve) {
  deferred.push_back({object, place, std::move(resolve)});
}

void ReadContext::RunDeferred() {
  for (const DeferredCall& each : deferred) {
    object = each.object;
    place = each.place;
    each.resolve(*this);
  }
  deferred.clear();
}

SceneObject* ReadContext::Resolve(std::string_view path) const {
  return (path.starts_with('.') ? object : root)->Find(path);
}

namespace {

constexpr double farthest = 1e6;  // sanity limit, far outside any scene

// The object's name may begin with a capital letter.
bool IsObjectNamedAfterField(std::string_view object, std::string_view field) {
  return object.size() == field.size() && object.substr(1) == field.substr(1) &&
         (object[0] == field[0] || object[0] == std::toupper(field[0]));
}

// True if two names differ by a typo: one letter added, missing or replaced, or two neighbors swapped. Names
// that differ in digits, such as "Lamp1" and "Lamp2", are meant to differ.
bool IsTypo(std::string_view written, std::string_view meant) {
  const auto [from, otherFrom] = std::ranges::mismatch(written, meant);
  written.remove_prefix(from - written.begin());
  meant.remove_prefix(otherFrom - meant.begin());
  while (!written.empty() && !meant.empty() && written.back() == meant.back()) {
    written.remove_suffix(1);
    meant.remove_suffix(1);
  }
  for (const std::string_view rest : {written, meant})
    if (rest.find_first_of("0123456789") != rest.npos) return false;
  if (written.size() == 2 && meant.size() == 2) return written[0] == meant[1] && written[1] == meant[0];
  return written.size() <= 1 && meant.size() <= 1;
}

}  // namespace

// Applies a template's JSON to an object: an empty one, or a copy of its base.
class TemplateBuilder {
 public:
  TemplateBuilder(ReadContext& context, const Template::Lookup& lookup) : context(context), lookup(lookup) {}

  SceneObject* Make(const Json& text, std::string name) const {
    SceneObject* object = nullptr;
    if (const auto base = text.find("base"); base != text.end()) {
      context.place = name + ": base";
      const Template* found = base->is_string() ? lookup(base->get<std::string>()) : nullptr;
      if (found)
        object = found->Prototype().Copy();
      else
        context.Fail("there is no template " + base->dump());
    }
    if (!object) object = new SceneObject;
    object->name = std::move(name);
    return object;
  }

  void Apply(SceneObject& object, const Json& text) const {
    for (const auto& [key, value] : text.items()) {
      context.object = &object;
      context.place = object.name + ": " + key;
      try {
        ApplyEntry(object, key, value);
      } catch (const std::exception& error) {
        context.Fail(error.what());
      }
    }
  }

  // Sets child references (see Type::AddChildReferences) that the JSON left out.
  void FindParts(SceneObject& object) const {
    for (Component* component : object.components)
      for (const FieldInfo& field : component->type->fields)
        if (field.take && !FindPart(object, field, component->type->self(component)) && !field.mayBeMissing) {
          context.object = &object;
          context.place = fmt::format("{}: {}.{}", object.name, component->type->name, field.name);
          context.Fail("there is no part \"" + field.child + "\"");
        }
    for (SceneObject* child : object.children) FindParts(*child);
  }

 private:
  // Searches breadth-first, so that the nearest match wins.
  static bool FindPart(const SceneObject& object, const FieldInfo& field, void* component) {
    bool found = field.take(component, nullptr);
    std::vector<SceneObject*> seen = object.children;
    for (std::size_t i = 0; i < seen.size() && !found; ++i) {
      if (IsObjectNamedAfterField(seen[i]->name, field.child)) found = field.take(component, seen[i]);
      const auto& below = seen[i]->children;
      seen.insert(seen.end(), below.begin(), below.end());
    }
    return found;
  }

  void ApplyEntry(SceneObject& object, const std::string& key, const Json& value) const {
    if (key == "base") return;
    if (key == "name")
      object.name = value.get<std::string>();
    else if (key == "tag")
      FieldTraits<Tag>::Read(value, object.tag, context);
    else if (key == "layer")
      SetLayer(object, value);
    else if (key == "active")
      object.activeSelf = value.get<bool>();
    else if (key == "at")
      SetPlace(object, value);
    else if (key == "depth")
      object.localDepth = value.get<double>();
    else if (key == "turn")
      object.localAngle = value.get<double>();
    else if (key == "scale")
      FieldTraits<Vec2>::Read(value, object.localScale, context);
    else if (key == "fields")
      ApplyComponents(object, value);
    else if (key == "children")
      ReadChildren(object, value);
    else
      context.Fail("unknown key");
  }

  void SetLayer(SceneObject& object, const Json& value) const {
    LayerNumber layer{object.layer};
    FieldTraits<LayerNumber>::Read(value, layer, context);
    object.layer = layer;
  }

  void SetPlace(SceneObject& object, const Json& value) const {
    Vec2 position;
    FieldTraits<Vec2>::Read(value, position, context);
    if (position.Length() > farthest) return context.Fail("too far away");
    object.localPosition = position;
  }

  void ApplyComponents(SceneObject& object, const Json& components) const {
    for (const auto& [key, fields] : components.items()) {
      const auto space = key.find(' ');
      const std::string typeName = key.substr(0, space);
      const int number = space == std::string::npos ? 1 : std::stoi(key.substr(space + 1));
      const TypeInfo* type = FindType(typeName);
      context.object = &object;  // set each time, because adding a component's generated children changes it
      context.place = object.name + ": " + key;
      if (!type || !type->make) {
        context.Fail("no such component");
        continue;
      }
      Component* component = FindNth(object, *type, number);
      if (fields.is_null()) {
        if (!component) context.Fail("there is none to take away");
        std::erase(object.components, component);
        delete component;
        continue;
      }
      if (!component) component = &object.AppendComponent(*type);
      ReadFields(*component, fields, object.name + ": " + key);
      if (type->generateChildren) ApplyChildren(object, type->generateChildren(type->self(component)));
    }
  }

  static Component* FindNth(const SceneObject& object, const TypeInfo& type, int number) {
    for (Component* each : object.components)
      if (each->type == &type && --number == 0) return each;
    return nullptr;
  }

  void ReadFields(Component& component, const Json& fields, const std::string& place) const {
    for (const auto& [name, value] : fields.items()) {
      context.place = place;
      if (name != "enabled")
        context.ReadField(*component.type, component.type->self(&component), name, value);
      else
        component.enabled = value.get<bool>();
    }
  }

  void ReadChildren(SceneObject& object, const Json& children) const {
    if (ReadContext::locate && children.is_object())
      for (const auto& [path, text] : children.items())
        if (!object.Find(path)) CheckNewChild(object, path, text);
    ApplyChildren(object, children);
  }

  // Reports probable typos: with a misspelled name, null would remove nothing, and anything else would add a
  // child instead of changing one.
  void CheckNewChild(const SceneObject& object, const std::string& path, const Json& text) const {
    if (text.is_null()) return context.Fail("there is no \"" + path + "\" to take away");
    const auto slash = path.rfind('/');
    const SceneObject* parent = slash == std::string::npos ? &object : object.Find(path.substr(0, slash));
    if (!parent || text.contains("base")) return;
    for (const SceneObject* each : parent->Children())
      if (IsTypo(path.substr(slash + 1), each->name))
        context.Fail(fmt::format("\"{}\" is new here; is {} meant?", path, each->name));
  }

  void ApplyChildren(SceneObject& object, const Json& children) const {
    if (children.is_array()) {
      for (const Json& each : children) AddChild(object, each, "Object");
      return;
    }
    for (const auto& [name, text] : children.items()) {
      SceneObject* existing = object.Find(name);
      if (text.is_null()) {
        if (!existing) continue;
        existing->Detach();
        delete existing;
      } else if (existing) {
        if (text.contains("base")) context.Fail("\"" + name + "\" stands already and keeps its base");
        Apply(*existing, text);
      } else {
        AddBelow(object, text, name);
      }
    }
  }

  // Adds a child by its path: "Panel/Title" becomes a child of "Panel".
  void AddBelow(SceneObject& object, const Json& text, const std::string& path) const {
    const auto slash = path.rfind('/');
    SceneObject* parent = slash == std::string::npos ? &object : object.Find(path.substr(0, slash));
    if (parent)
      AddChild(*parent, text, path.substr(slash + 1));
    else
      context.Fail("\"" + path + "\" has nothing to stand below");
  }

  void AddChild(SceneObject& object, const Json& text, const std::string& name) const {
    SceneObject* child = Make(text, name);
    child->parent = &object;
    object.children.push_back(child);
    Apply(*child, text);
  }

  ReadContext& context;
  const Template::Lookup& lookup;
};

Template::Template(std::string name, const Json& text, const Lookup& lookup) : name(std::move(name)) {
  ReadContext context(this->name, nullptr);
  if (!text.is_object()) context.Fail("a template must be a JSON object");
  const TemplateBuilder builder(context, lookup);
  prototype = builder.Make(text, this->name.substr(this->name.rfind('/') + 1));
  context.root = prototype;
  if (text.is_object()) builder.Apply(*prototype, text);
  context.RunDeferred();
  builder.FindParts(*prototype);
  errorCount = context.ErrorCount();
}

Template::~Template() { delete prototype; }

}  // namespace quill
