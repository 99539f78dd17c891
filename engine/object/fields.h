// Reads fields from JSON and copies them between objects. Specialize FieldTraits<T> to support another type.
#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/data/color.h"
#include "engine/data/json.h"
#include "engine/data/log.h"
#include "engine/data/names.h"
#include "engine/data/vec2.h"
#include "engine/object/ref.h"
#include "engine/object/scene_object.h"
#include "engine/object/type.h"

namespace quill {

// State while a template or record is read: the current position, for error messages, and references that can
// only be resolved once all objects exist.
class ReadContext {
 public:
  ReadContext(std::string file, SceneObject* root) : file(std::move(file)), root(root) {}

  std::string file;
  SceneObject* root;              // reference paths start here
  SceneObject* object = nullptr;  // owner of the component being read; paths that begin with "." start here
  std::string place;              // "Bow: BowString.muzzle", for error messages
  // Returns the file and line that a message refers to. Only tools/check sets it; null in the game.
  static inline std::string (*locate)(const ReadContext& context, std::string_view message) = nullptr;

  void Fail(std::string_view message);
  int ErrorCount() const { return errorCount; }

  // Reads one field of a component or record. An error is logged with the field's name; the other
  // fields are still read.
  void ReadField(const TypeInfo& type, void* owner, const std::string& name, const Json& value);

  // Reads a member of an enumeration, given by name or number. Fails if there is no such member.
  std::optional<int> ReadEnum(const Json& value, const std::vector<EnumName>& members);

  // Queues a call that runs once all objects of the template exist.
  void Defer(std::function<void(ReadContext&)> resolve);
  void RunDeferred();
  // Reads a reference. Once all objects of the template exist, calls `set` with the object at the path, or
  // null. `set` returns false if the field stays empty, which is an error.
  void ReadReference(const Json& path, std::function<bool(SceneObject* found)> set);
  SceneObject* Resolve(std::string_view path) const;

 private:
  struct DeferredCall {
    SceneObject* object;
    std::string place;
    std::function<void(ReadContext&)> resolve;
  };
  std::vector<DeferredCall> deferred;
  int errorCount = 0;
};

// Redirects references in copied fields: those to objects inside the copied tree point into the
// copy, all others stay.
class CopyContext {
 public:
  virtual ~CopyContext() = default;
  virtual SceneObject* FindCopy(SceneObject* original) const;  // `original` if it wasn't copied
  virtual Component* FindCopy(Component* original) const;
};

template <class T>
struct FieldTraits {
  static void Read(const Json& value, T& field, ReadContext& context) {
    if constexpr (NamedEnum<T>) {
      if (const std::optional<int> read = context.ReadEnum(value, NamesOf(T{})))
        field = static_cast<T>(*read);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, Json>) {
      field = value.get<T>();
    } else {
      // A record: a JSON object with the field names as keys.
      const TypeInfo& type = TypeOf<T>();
      for (const auto& [name, each] : value.items()) context.ReadField(type, &field, name, each);
    }
  }
  static void Copy(const T& from, T& to, const CopyContext& context) {
    if constexpr (requires { &T::Describe; }) {
      to = from;
      for (const FieldInfo& field : TypeOf<T>().fields) field.copy(&from, &to, context);
    } else {
      to = from;
    }
  }
};

// Defined in fields.cpp. If they were defined here, every component would compile them again.
template <>
void FieldTraits<bool>::Read(const Json& value, bool& field, ReadContext& context);
template <>
void FieldTraits<int>::Read(const Json& value, int& field, ReadContext& context);
template <>
void FieldTraits<double>::Read(const Json& value, double& field, ReadContext& context);
template <>
void FieldTraits<std::string>::Read(const Json& value, std::string& field, ReadContext& context);
template <>  // [x, y], or one number for both
void FieldTraits<Vec2>::Read(const Json& value, Vec2& field, ReadContext& context);
template <>  // [left, bottom, right, top]
void FieldTraits<Rect>::Read(const Json& value, Rect& field, ReadContext& context);
template <>
void FieldTraits<Color>::Read(const Json& value, Color& field, ReadContext& context);
template <>
void FieldTraits<Tag>::Read(const Json& value, Tag& field, ReadContext& context);

template <class T>
struct FieldTraits<Ref<T>> {
  // A path from the template's root. "./Muzzle" starts at the component's own object; "." is that object.
  static void Read(const Json& value, Ref<T>& field, ReadContext& context) {
    if (value.is_null()) {
      field = nullptr;
      return;
    }
    context.ReadReference(value, [&field](SceneObject* found) {
      if constexpr (std::is_same_v<T, SceneObject>)
        field = found;
      else if (found)
        field = found->Get<T>();
      return bool(field);
    });
  }
  // If the reference is empty, points it at the child or, for a component, at the first match in or below the
  // child, such as the label of a button. Returns whether the reference is set.
  static bool Take(const SceneObject* child, Ref<T>& field) {
    if (field || !child) return bool(field);
    if constexpr (std::is_same_v<T, SceneObject>)
      field = const_cast<SceneObject*>(child);
    else
      field = child->GetInChildren<T>(true);
    return bool(field);
  }
  static void Copy(const Ref<T>& from, Ref<T>& to, const CopyContext& context) {
    T* target = from.Get();
    if (!target) {
      to = nullptr;
      return;
    }
    if constexpr (std::is_base_of_v<SceneObject, T>)
      to = context.FindCopy(target);
    else
      to = dynamic_cast<T*>(context.FindCopy(dynamic_cast<Component*>(target)));
  }
};

template <class T>
struct FieldTraits<std::vector<T>> {
  static void Read(const Json& value, std::vector<T>& field, ReadContext& context) {
    field.assign(value.size(), T{});
    for (std::size_t i = 0; i < value.size(); ++i) {
      if constexpr (std::is_same_v<T, bool>)
        field[i] = value[i].get<bool>();
      else
        FieldTraits<T>::Read(value[i], field[i], context);
    }
  }
  static bool Take(const SceneObject* child, std::vector<T>& field) {
    if (field.empty() && child)
      for (const SceneObject* each : child->Children())
        if (T part; FieldTraits<T>::Take(each, part)) field.push_back(part);
    return !field.empty();
  }
  static void Copy(const std::vector<T>& from, std::vector<T>& to, const CopyContext& context) {
    to = from;
    if constexpr (!std::is_arithmetic_v<T> && !std::is_same_v<T, std::string>)
      for (std::size_t i = 0; i < from.size(); ++i) FieldTraits<T>::Copy(from[i], to[i], context);
  }
};

template <class T, std::size_t size>
struct FieldTraits<std::array<T, size>> {
  static void Read(const Json& value, std::array<T, size>& field, ReadContext& context) {
    if (value.size() > size) context.Fail("more than " + std::to_string(size) + " entries");
    for (std::size_t i = 0; i < std::min(size, value.size()); ++i)
      FieldTraits<T>::Read(value[i], field[i], context);
  }
  static void Copy(const std::array<T, size>& from, std::array<T, size>& to, const CopyContext& context) {
    for (std::size_t i = 0; i < size; ++i) FieldTraits<T>::Copy(from[i], to[i], context);
  }
};

template <class T>
struct FieldTraits<std::map<std::string, T>> {
  static void Read(const Json& value, std::map<std::string, T>& field, ReadContext& context) {
    for (const auto& [key, each] : value.items()) FieldTraits<T>::Read(each, field[key], context);
  }
  static void Copy(const std::map<std::string, T>& from, std::map<std::string, T>& to,
                   const CopyContext& context) {
    to = from;
    for (const auto& [key, each] : from) FieldTraits<T>::Copy(each, to[key], context);
  }
};

template <class T>
struct FieldTraits<std::optional<T>> {
  static void Read(const Json& value, std::optional<T>& field, ReadContext& context) {
    if (value.is_null())
      field.reset();
    else
      FieldTraits<T>::Read(value, field.emplace(), context);
  }
  static void Copy(const std::optional<T>& from, std::optional<T>& to, const CopyContext&) { to = from; }
};

}  // namespace quill
