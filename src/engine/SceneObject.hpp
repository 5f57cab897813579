#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Component.hpp"
#include "engine/Ref.hpp"
#include "engine/maths/Vector.hpp"

class RectTransform;
class Scene;

// A named thing in a scene: a place in the world, components, children. Parents own their children, scenes their roots.
class SceneObject : public Living {
 public:
  // Without a parent the object becomes a root of the active scene.
  static SceneObject& Create(std::string name, SceneObject* parent = nullptr, bool active = true);
  ~SceneObject() override;

  // Gone for every look-up at once; removed, with all below it, at the end of the frame.
  void Destroy();

  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  int Id() const { return _id; }
  int Layer() const { return _layer; }
  void SetLayer(int layer);

  bool IsActiveSelf() const { return _activeSelf; }
  bool IsActive() const { return _active; }  // the object and all above it
  void SetActive(bool active);
  // Whether the object was ever switched off: a mark, a mask or a popup comes and goes.
  bool WasHidden() const { return _wasHidden; }

  // --- The tree
  SceneObject* Parent() const { return _parent; }
  SceneObject& Root();
  // `keepWorld` leaves the object where it stands; otherwise its local placement counts under the new parent.
  void SetParent(SceneObject* parent, bool keepWorld = true);
  int ChildCount() const;
  Ref<SceneObject> Child(int index) const;
  std::vector<Ref<SceneObject>> Children() const;
  int Index() const;
  void SetIndex(int index);  // among the children of its parent; -1 is the last place
  bool IsBelow(const SceneObject& other) const;
  // "A/B/C", names of children from here down, active or not.
  Ref<SceneObject> FindChild(std::string_view path) const;
  // By name among the active objects of the loaded scenes; a path starts at any object.
  static Ref<SceneObject> Find(std::string_view path);
  // Those without a parent in the loaded scenes.
  static std::vector<SceneObject*> Roots();
  // Survives scene loads. For root objects.
  void KeepAcrossScenes();

  // --- Components
  template <class T>
  T& Add() {
    return static_cast<T&>(add(Component::Create<T>()));
  }
  Component& Add(std::unique_ptr<Component> component) { return add(std::move(component)); }
  template <class T>
  Ref<T> Get() const {
    for (const auto& component : _components) {
      if (T* match = matching<T>(*component)) return *match;
    }
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    const Ref<T> found = Get<T>();
    return found ? *found : Add<T>();
  }
  // Here and below, in the order of the hierarchy.
  template <class T>
  std::vector<Ref<T>> All(bool withInactive = false) const {
    std::vector<Ref<T>> found;
    visitBelow(withInactive, [&](Component& component) {
      if (T* match = matching<T>(component)) found.push_back(*match);
      return true;
    });
    return found;
  }
  template <class T>
  Ref<T> First(bool withInactive = false) const {
    Ref<T> found;
    visitBelow(withInactive, [&](Component& component) {
      if (T* match = matching<T>(component)) found = *match;
      return !found;
    });
    return found;
  }
  // Here or nearest above.
  template <class T>
  Ref<T> Above() const {
    for (const SceneObject* object = this; object != nullptr; object = object->_parent) {
      if (const Ref<T> found = object->Get<T>()) return found;
    }
    return nullptr;
  }
  // Anywhere in the loaded scenes, among active objects.
  template <class T>
  static Ref<T> FindFirst() {
    static Found<Ref<T>> found;
    return found.Get([] {
      for (const SceneObject* root : Roots()) {
        if (const Ref<T> first = root->First<T>()) return first;
      }
      return Ref<T>();
    });
  }
  template <class T>
  static std::vector<Ref<T>> FindAll(bool withInactive = false) {
    static Found<std::vector<Ref<T>>> found[2];
    return found[withInactive].Get([&] {
      std::vector<Ref<T>> all;
      for (const SceneObject* root : Roots()) {
        for (Ref<T>& one : root->All<T>(withInactive)) all.push_back(std::move(one));
      }
      return all;
    });
  }
  const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }
  // Calls each component that is on this object; an error ends only its own call.
  void Tell(std::string_view what, const std::function<void(Component&)>& call);

  // --- Placement
  Vector3 LocalPosition() const { return _rect == nullptr ? _localPosition : _localPosition + rectOrigin(); }
  Quaternion LocalRotation() const { return _localRotation; }
  Vector3 LocalScale() const { return _localScale; }
  void SetLocalPosition(Vector3 position);
  void SetLocalRotation(Quaternion rotation);
  void SetLocalScale(Vector3 scale);
  Vector3 Position() const;
  Quaternion Rotation() const;
  Vector3 Scale() const;  // of the object and all above it together
  void SetPosition(Vector3 position);
  void SetRotation(Quaternion rotation);
  Vector3 Forward() const;
  Vector3 Right() const;
  Vector3 Up() const;
  Vector3 ToWorld(Vector3 localPoint) const;
  Vector3 ToLocal(Vector3 worldPoint) const;
  // Another number after every change of the placement here or above.
  std::uint64_t PlacementVersion() const;
  // Another number after every change of any object's placement or layer.
  static std::uint64_t LastPlacementVersion();

 private:
  friend class Component;
  friend class ObjectCopy;
  friend class RectTransform;
  friend class Runtime;
  friend class Scene;
  friend class Scenes;

  explicit SceneObject(std::string name);

  // Searches are many in each frame, and changes few: what was found stays true until something comes, goes, moves in
  // the tree, or is switched.
  template <class Result>
  class Found {
   public:
    const Result& Get(const auto& find) {
      if (_tree != _lastTree) _result = find(), _tree = _lastTree;
      return _result;
    }

   private:
    std::uint64_t _tree = 0;
    Result _result;
  };
  static inline std::uint64_t _lastTree = 1;
  static void treeChanged() { ++_lastTree; }

  template <class T>
  static T* matching(Component& component) {
    if (component.IsDestroyed()) return nullptr;
    if constexpr (std::is_same_v<T, Component>) {
      return &component;
    } else if constexpr (std::is_base_of_v<Component, T>) {
      // Whether a component is a T is the same for all of its class, and a cast that asks takes long.
      static std::vector<signed char> answers;
      if (component._kind == 0) return dynamic_cast<T*>(&component);
      if (std::size_t(component._kind) >= answers.size()) answers.resize(std::size_t(component._kind) + 1);
      signed char& answer = answers[std::size_t(component._kind)];
      if (answer == 0) answer = dynamic_cast<T*>(&component) != nullptr ? 1 : -1;
      return answer > 0 ? static_cast<T*>(&component) : nullptr;
    } else {
      return dynamic_cast<T*>(&component);
    }
  }
  template <class Visit>
  bool visitBelow(bool withInactive, const Visit& visit) const {
    if (IsDestroyed() || (!withInactive && !_active)) return true;
    for (std::size_t i = 0; i < _components.size(); ++i) {
      if (!visit(*_components[i])) return false;
    }
    for (std::size_t i = 0; i < _children.size(); ++i) {
      if (!_children[i]->visitBelow(withInactive, visit)) return false;
    }
    return true;
  }
  Component& add(std::unique_ptr<Component> component);
  std::unique_ptr<Component> forget(const Component& component);
  std::vector<std::unique_ptr<SceneObject>>& siblings() const;
  std::unique_ptr<SceneObject> detach();
  void attach(std::unique_ptr<SceneObject> self, SceneObject* parent, Scene* scene);
  void refreshActive();
  void markDestroyed();
  void remove();
  void placementChanged();
  Vector3 rectOrigin() const;

  std::string _name;
  int _id;
  int _layer = 0;
  bool _activeSelf = true;
  bool _active = false;
  bool _wasHidden = false;
  SceneObject* _parent = nullptr;
  Scene* _scene = nullptr;
  std::vector<std::unique_ptr<SceneObject>> _children;
  std::vector<std::unique_ptr<Component>> _components;
  RectTransform* _rect = nullptr;  // with one, the local position counts from its anchors
  Vector3 _localPosition;
  Quaternion _localRotation;
  Vector3 _localScale = Vector3::One();
  std::uint64_t _placementVersion = 0;
};
