/*
 * Keeps the registry of component classes in two maps, one by C++ type that owns the entries and
 * one by name that points into it. Register fills both; Find answers an unknown name with null,
 * while Of throws.
 */
#include "engine/ComponentKind.hpp"

#include <stdexcept>
#include <unordered_map>

namespace {

struct Kinds {
  std::unordered_map<std::type_index, ComponentKind> ByType;
  std::unordered_map<std::string_view, const ComponentKind*> ByName;
};

Kinds& kinds() {
  // Built at the first call, so registrations that run during static initialization find the maps
  // ready, whatever the order of the source files.
  static Kinds all;
  return all;
}

}  // namespace

const ComponentKind* ComponentKind::Find(std::string_view name) {
  const auto found = kinds().ByName.find(name);
  return found != kinds().ByName.end() ? found->second : nullptr;
}

const ComponentKind& ComponentKind::Of(const Component& component) {
  const auto found = kinds().ByType.find(typeid(component));
  if (found != kinds().ByType.end()) return found->second;
  throw std::logic_error(std::string(typeid(component).name()) + " has no COMPONENT(…) in its source file");
}

const ComponentKind& ComponentKind::Register(const ComponentKind& kind, std::type_index type) {
  // The address stays valid as the map grows, since an unordered_map never moves its elements.
  const ComponentKind& kept = kinds().ByType.emplace(type, kind).first->second;
  if (!kinds().ByName.emplace(kind.Name, &kept).second) {
    throw std::logic_error("two components are named " + std::string(kind.Name));
  }
  return kept;
}
