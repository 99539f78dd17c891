#include "engine/object/type.h"

#include <algorithm>
#include <map>

#include "engine/data/log.h"
#include "engine/object/component.h"

namespace quill {

namespace {

std::map<std::string, const TypeInfo*, std::less<>>& Registry() {
  static std::map<std::string, const TypeInfo*, std::less<>> types;
  return types;
}

template <class Info>
const Info* FindNamed(const std::vector<Info>& all, std::string_view name) {
  const auto found = std::ranges::find_if(all, [&](const Info& each) { return each.name == name; });
  return found == all.end() ? nullptr : &*found;
}

}  // namespace

FieldInfo& TypeInfo::Add(FieldInfo field) { return fields.emplace_back(std::move(field)); }
MethodInfo& TypeInfo::Add(MethodInfo method) { return methods.emplace_back(std::move(method)); }

void TypeInfo::Inherit(const TypeInfo& base, void* (*toBase)(void* owner)) {
  for (const FieldInfo& field : base.fields) {
    FieldInfo& own = Add(field);
    own.read = [toBase, read = field.read](void* owner, const Json& value, ReadContext& context) {
      read(toBase(owner), value, context);
    };
    own.copy = [toBase, copy = field.copy](const void* from, void* to, const CopyContext& context) {
      copy(toBase(const_cast<void*>(from)), toBase(to), context);
    };
    if (field.take)
      own.take = [toBase, take = field.take](void* owner, const SceneObject* child) {
        return take(toBase(owner), child);
      };
  }
  for (const MethodInfo& method : base.methods)
    Add(method).call = [toBase, call = method.call](void* owner, const Json& argument) {
      call(toBase(owner), argument);
    };
  poses.insert(poses.end(), base.poses.begin(), base.poses.end());
}

std::string detail::NameOfArgument(std::string_view function, std::string_view parameter) {
  const std::string_view argument = function.substr(function.find(parameter) + parameter.size());
  const std::string_view name = argument.substr(0, argument.find_first_of(";]"));
  return std::string(name.substr(name.rfind(':') + 1));
}

const FieldInfo* TypeInfo::FindField(std::string_view wanted) const { return FindNamed(fields, wanted); }
const MethodInfo* TypeInfo::FindMethod(std::string_view wanted) const { return FindNamed(methods, wanted); }

const TypeInfo* FindType(std::string_view name) {
  const auto found = Registry().find(name);
  return found == Registry().end() ? nullptr : found->second;
}

void RegisterType(const TypeInfo& type) { Registry()[type.name] = &type; }

bool CallMethod(Component& component, std::string_view method, const Json& argument) {
  const TypeInfo& type = component.TypeOfThis();
  const MethodInfo* found = type.FindMethod(method);
  if (!found) return false;
  try {
    found->call(type.self(&component), argument);
  } catch (const std::exception& error) {
    Log::Error("{}: {}.{}: {}", component.Object().name, type.name, method, error.what());
  }
  return true;
}

}  // namespace quill
