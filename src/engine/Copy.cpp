/*
 * Copies a tree of objects in two passes. The first makes every object and component and notes
 * each original with its twin; the second copies the members and turns references that point
 * inside the original towards the twins. The members have to wait for the second pass, because a
 * reference may lead to something that is made later.
 */
#include <unordered_map>

#include "engine/Template.hpp"

// Makes an object like another one, with everything below.
class ObjectCopy {
 public:
  SceneObject& Make(SceneObject& original, SceneObject* parent) {
    SceneObject& copy = makeObject(original, parent, false);
    for (const auto& [from, to] : _components) fill(*from, *to);
    // Comes last, so that nothing becomes active through this call before its members are filled.
    copy.SetActive(original.IsActiveSelf());
    return copy;
  }

  Living* Twin(const Living* original) const {
    const auto found = _twins.find(original);
    return found != _twins.end() ? found->second : nullptr;
  }

 private:
  // Nothing wakes meanwhile, since the first object is inactive.
  SceneObject& makeObject(const SceneObject& original, SceneObject* parent, bool active) {
    SceneObject& copy = SceneObject::Create(original.Name(), parent, active);
    // Only the first object finds the map empty, so this must run before its twin is noted.
    if (_twins.empty()) _first = &copy;
    _twins[&original] = &copy;
    copy._layer = original._layer;
    copy._wasHidden = original._wasHidden;
    copy._localPosition = original._localPosition;
    copy._localRotation = original._localRotation;
    copy._localScale = original._localScale;
    for (const auto& component : original.Components()) {
      // A destroyed component gets no twin, so references to it keep pointing to the original.
      if (component->IsDestroyed()) continue;
      Component& twin = copy.Add(ComponentKind::Of(*component).Create());
      twin.SetEnabled(component->IsEnabled());
      _twins[component.get()] = &twin;
      _components.emplace_back(component.get(), &twin);
    }
    for (const Ref<SceneObject>& child : original.Children()) {
      // If the parent lies inside the original, the new object is now among the children being
      // walked; copying it too would never end.
      if (child.Get() != _first) makeObject(*child, &copy, child->IsActiveSelf());
    }
    return copy;
  }

  void fill(Component& from, Component& to) {
    const ComponentKind& kind = ComponentKind::Of(from);
    // Both lists come from the same kind, so equal positions mean the same member.
    const std::vector<Member> source = kind.Members(from), target = kind.Members(to);
    for (std::size_t i = 0; i < source.size(); ++i) {
      source[i].Type->Copy(target[i].Data, source[i].Data);
      turnInside(target[i]);
    }
  }

  void turnInside(const Member& member) {
    if (member.Type->Reference) {
      AnyRef& reference = *member.Type->Reference(member.Data);
      // Null and references to something outside the copied tree have no twin and stay as they
      // were copied.
      if (Living* twin = Twin(reference.Object())) reference = AnyRef(twin);
    } else if (member.Type->Parts) {
      // Members made of parts, which aren't references themselves, are searched recursively for
      // references.
      for (const Member& part : member.Type->Parts(member.Data)) turnInside(part);
    }
  }

  SceneObject* _first = nullptr;  // may stand inside the original
  std::unordered_map<const Living*, Living*> _twins;
  std::vector<std::pair<Component*, Component*>> _components;
};

SceneObject& Copy(SceneObject& original, SceneObject* parent) { return ObjectCopy().Make(original, parent); }

Component& Copy(Component& original, SceneObject* parent) {
  ObjectCopy copy;
  copy.Make(original.Object(), parent);
  return static_cast<Component&>(*copy.Twin(&original));
}
