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
