#pragma once

#include <memory>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Member.hpp"

// What the runtime knows of a class of components: enough to make one, to copy it and to fill it from a template.
struct ComponentKind {
  std::string_view Name;                             // with its namespaces
  std::unique_ptr<Component> (*Create)() = nullptr;  // null for an abstract class
  bool (*Matches)(const Component&) = nullptr;
  std::vector<Member> (*Members)(Component&) = nullptr;
  Component* (*Instance)() = nullptr;  // for a manager that there is one of

  static const ComponentKind* Find(std::string_view name);
  // Throws for a component whose class isn't registered.
  static const ComponentKind& Of(const Component& component);
  template <class T>
  static const ComponentKind& Of();

  static const ComponentKind& Register(const ComponentKind& kind, std::type_index type);
};

// Registers a component in its own source file, with the paths of the templates that have it at their root:
//
//   COMPONENT(YesNoPopup, "Popup/YesNoPopup", "Popup/YesNoNotClosePopup")
//
// Its members that a template sets are those of its field list.
#define COMPONENT(Type, ...) COMPONENT_AT(Type, __COUNTER__, __VA_ARGS__)
#define COMPONENT_AT(Type, number, ...) COMPONENT_NAMED(Type, number, __VA_ARGS__)
#define COMPONENT_NAMED(Type, number, ...)                      \
  [[maybe_unused]] static const bool component##number##Known = \
      RegisterTemplates(ComponentKind::Of<Type>(), {__VA_ARGS__});

bool RegisterTemplates(const ComponentKind& kind, std::initializer_list<std::string_view> paths);

template <class T>
const ComponentKind& ComponentKind::Of() {
  static const ComponentKind& registered = [&]() -> const ComponentKind& {
    ComponentKind kind;
    kind.Name = QualifiedName<T>();
    if constexpr (!std::is_abstract_v<T>) {
      kind.Create = &Component::Create<T>;
    }
    kind.Matches = [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; };
    kind.Members = [](Component& component) { return MembersOf(static_cast<T&>(component)); };
    if constexpr (requires { Ref<Component>(T::Instance()); }) {
      kind.Instance = []() -> Component* { return Ref<Component>(T::Instance()).Get(); };
    }
    return Register(kind, typeid(T));
  }();
  return registered;
}
