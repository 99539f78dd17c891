// Reflection: the fields and methods of a component or record, by name. Templates, level files, copies,
// animation clips and buttons use it. Each type describes itself in a static function:
//
//   static void Describe(Type<Kettle>& type) {
//     type.InheritFrom<Vessel>();
//     type.AddFields<&Kettle::boilTime, &Kettle::size>();
//     type.AddChildReferences<&Kettle::lid, &Kettle::spout>();
//     type.AddMethods<&Kettle::Whistle>();
//   }
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/data/json.h"
#include "engine/object/hooks.h"

namespace quill {

class Component;
class SceneObject;
class ReadContext;
class CopyContext;

struct FieldInfo {
  std::string name;
  std::function<void(void* owner, const Json& value, ReadContext& context)> read;
  std::function<void(const void* from, void* to, const CopyContext& context)> copy;

  // --- Only for references declared with Type::AddChildReferences
  // Sets the reference to `child` or one of its components, unless the reference is already set or `child` is
  // null. Returns whether the reference is set now.
  std::function<bool(void* owner, const SceneObject* child)> take;
  std::string child;  // name of the descendant that is passed to `take`
  bool mayBeMissing = false;
};

struct MethodInfo {
  std::string name;
  std::function<void(void* owner, const Json& argument)> call;
  bool calledByClips = false;  // an animator on or below the object must have a clip that calls it
};

struct PoseInfo {
  std::string name;
  bool mayBeMissing = false;
};

struct TypeInfo {
  std::string name;
  std::size_t number = 0;  // index, assigned when the type is first used
  unsigned hooks = 0;
  Component* (*make)() = nullptr;       // null for records and abstract types
  void* (*self)(Component*) = nullptr;  // returns the `owner` that fields and methods expect
  Component** one = nullptr;  // the variable behind T::Instance() if the type is a Singleton (singleton.h)
  std::vector<FieldInfo> fields;
  std::vector<MethodInfo> methods;
  std::vector<PoseInfo> poses;                        // must exist in an animator on or below the object
  std::function<Json(void* owner)> generateChildren;  // see Type::SetChildGenerator

  FieldInfo& Add(FieldInfo field);
  MethodInfo& Add(MethodInfo method);
  // Adds what a base class describes. `toBase` converts a pointer to this type into one to the base class.
  void Inherit(const TypeInfo& base, void* (*toBase)(void* owner));

  bool Has(Hook hook) const { return hooks & static_cast<unsigned>(hook); }
  const FieldInfo* FindField(std::string_view name) const;
  const MethodInfo* FindMethod(std::string_view name) const;
};

// Finds a component type by its name. Only types registered with COMPONENT() are found.
const TypeInfo* FindType(std::string_view name);
void RegisterType(const TypeInfo& type);

// Calls a method by name. Returns false if the component has no such method. Exceptions are logged.
bool CallMethod(Component& component, std::string_view method, const Json& argument = nullptr);

// Reads and copies fields of type T; see fields.h.
template <class T>
struct FieldTraits;

namespace detail {

// Finds the name of a template argument in a function's __PRETTY_FUNCTION__. For the parameter "member = ",
// that is "lid" in "… [member = &quill::Kettle::lid]".
std::string NameOfArgument(std::string_view function, std::string_view parameter);

template <auto member>
std::string MemberName() {
  return NameOfArgument(__PRETTY_FUNCTION__, "member = ");
}

}  // namespace detail

template <class T>
class Type {
 public:
  explicit Type(TypeInfo& info) : info(info) {}

  template <auto... fields>
  void AddFields() {
    (AddField(detail::MemberName<fields>(), fields), ...);
  }
  // For fields that have another name in files.
  template <class Value, class Owner>
  void AddField(std::string name, Value Owner::*field) {
    static_assert(std::is_base_of_v<Owner, T>);
    info.Add(FieldInfo{std::move(name),
                       [field](void* owner, const Json& value, ReadContext& context) {
                         FieldTraits<Value>::Read(value, static_cast<T*>(owner)->*field, context);
                       },
                       [field](const void* from, void* to, const CopyContext& context) {
                         FieldTraits<Value>::Copy(static_cast<const T*>(from)->*field,
                                                  static_cast<T*>(to)->*field, context);
                       }});
  }

  // References that templates needn't set: an empty one is set to the nearest descendant with the field's
  // name, "Lid" for &Kettle::lid. A vector gets that object's children. A missing descendant is an error,
  // except with AddOptionalChildReferences.
  template <auto... fields>
  void AddChildReferences() {
    (AddChildReference(detail::MemberName<fields>(), fields, detail::MemberName<fields>()), ...);
  }
  template <auto... fields>
  void AddOptionalChildReferences() {
    ((AddChildReference(detail::MemberName<fields>(), fields, detail::MemberName<fields>()).mayBeMissing =
          true),
     ...);
  }
  template <auto field>
  void AddChildReference(std::string child) {
    AddChildReference(detail::MemberName<field>(), field, std::move(child));
  }

  // Methods that text files may call: without parameters, or with one that JSON can represent.
  template <auto... methods>
  void AddMethods() {
    (AddMethod(detail::MemberName<methods>(), methods), ...);
  }
  template <class Result, class Owner, class... Parameter>
  void AddMethod(std::string name, Result (Owner::*method)(Parameter...)) {
    static_assert(sizeof...(Parameter) <= 1);
    info.Add(MethodInfo{std::move(name), [method](void* owner, const Json& argument) {
                          T* self = static_cast<T*>(owner);
                          if constexpr (sizeof...(Parameter) == 0)
                            static_cast<void>((self->*method)());
                          else
                            static_cast<void>((self->*method)(argument.get<std::decay_t<Parameter>>()...));
                        }});
  }

  // Methods that the game expects a clip to call, such as the one that releases a shot. tools/check reports
  // those that no clip calls.
  template <auto... methods>
  void AddClipMethods() {
    (AddClipMethod(detail::MemberName<methods>(), methods), ...);
  }
  template <class Owner, class... Parameter>
  void AddClipMethod(std::string name, void (Owner::*method)(Parameter...)) {
    AddMethod(std::move(name), method);
    info.methods.back().calledByClips = true;
  }

  // Poses that the code sets by name. tools/check reports those that are missing in the figure's rig.
  void AddPoses(std::initializer_list<std::string_view> names) {
    for (const std::string_view each : names) info.poses.push_back({std::string(each)});
  }
  void AddOptionalPoses(std::initializer_list<std::string_view> names) {
    for (const std::string_view each : names) info.poses.push_back({std::string(each), true});
  }

  // Adds children to the object after a template has read the component's fields. `children` returns them as
  // JSON, in the format of templates.
  template <class Owner>
  void SetChildGenerator(Json (Owner::*children)()) {
    info.generateChildren = [children](void* owner) { return (static_cast<T*>(owner)->*children)(); };
  }

  template <class Base>
  void InheritFrom();

 private:
  template <class Value, class Owner>
  FieldInfo& AddChildReference(std::string name, Value Owner::*field, std::string child) {
    AddField(std::move(name), field);
    FieldInfo& part = info.fields.back();
    part.child = std::move(child);
    part.take = [field](void* owner, const SceneObject* child) {
      return FieldTraits<Value>::Take(child, static_cast<T*>(owner)->*field);
    };
    return part;
  }

  TypeInfo& info;
};

template <class T>
const TypeInfo& TypeOf();

namespace detail {

template <class T>
std::string TypeName() {
  return NameOfArgument(__PRETTY_FUNCTION__, "T = ");
}

inline std::size_t typeCount = 0;

template <class Parameter>
Parameter ParameterOf(void (*)(Type<Parameter>&));

// Uses the type's own Describe, or else the one it inherits.
template <class T>
void DescribeFields(TypeInfo& info) {
  if constexpr (requires(Type<T> & type) { T::Describe(type); }) {
    Type<T> type(info);
    T::Describe(type);
  } else if constexpr (requires { &T::Describe; }) {
    Type<T>(info).template InheritFrom<decltype(ParameterOf(&T::Describe))>();
  }
}

}  // namespace detail

template <class T>
template <class Base>
void Type<T>::InheritFrom() {
  static_assert(std::is_base_of_v<Base, T> && !std::is_same_v<Base, T>);
  TypeInfo base;
  detail::DescribeFields<Base>(base);
  info.Inherit(base, [](void* owner) -> void* { return static_cast<Base*>(static_cast<T*>(owner)); });
}

template <class T>
const TypeInfo& TypeOf() {
  static const TypeInfo type = [] {
    TypeInfo made;
    made.name = detail::TypeName<T>();
    made.number = detail::typeCount++;
    if constexpr (std::is_base_of_v<Component, T>) {
      made.hooks = HooksOf<T, Component>();
      if constexpr (!std::is_abstract_v<T>) made.make = []() -> Component* { return new T; };
      made.self = [](Component* component) -> void* { return static_cast<T*>(component); };
      if constexpr (requires { T::Instance(); }) made.one = &T::instance;
    }
    detail::DescribeFields<T>(made);
    return made;
  }();
  return type;
}

// Registers a component type, so that text files can name it. Write COMPONENT(Kettle); in its source file.
#define COMPONENT(Name)                                        \
  [[maybe_unused]] static const bool Name##IsRegistered = [] { \
    ::quill::RegisterType(::quill::TypeOf<Name>());            \
    return true;                                               \
  }()

}  // namespace quill
