/*
 * Keeps the tree of objects, their active state and their placement. Each object sits in exactly
 * one owning list, its parent's children or its scene's roots, and moving it means taking it out
 * of one and putting it into another. World placement isn't stored but worked out through the
 * parents on each call. Two global counters tell others what is out of date: one for changes to
 * the tree, components or active state, one for placement. Destroying only marks and queues; the
 * runtime's sweep calls the farewells and frees the memory later.
 */
#include "engine/SceneObject.hpp"

#include <algorithm>

#include "engine/Guard.hpp"
#include "engine/Runtime.hpp"
#include "engine/ui/RectTransform.hpp"

namespace {

int lastId = 0;
std::uint64_t lastPlacement = 0;

// Divides axis by axis and gives 0 where the divisor is 0, so a flattened scale brings no
// infinities: (6, 3, 1) by (2, 0, 1) is (3, 0, 1).
Vector3 divide(Vector3 a, Vector3 b) {
  const auto part = [](float x, float y) { return y == 0 ? 0 : x / y; };
  return {part(a.x, b.x), part(a.y, b.y), part(a.z, b.z)};
}

}  // namespace

SceneObject::SceneObject(std::string name) : _name(std::move(name)), _id(++lastId) {}
SceneObject::~SceneObject() = default;

// The object begins with `_active` false and is attached first, so that refreshActive sees its
// parent and treats becoming active as a change. Passing `active` as false doesn't count as hiding
// for WasHidden.
SceneObject& SceneObject::Create(std::string name, SceneObject* parent, bool active) {
  std::unique_ptr<SceneObject> self(new SceneObject(std::move(name)));
  SceneObject& object = *self;
  object._activeSelf = active;
  object.attach(std::move(self), parent, Runtime::Current().sceneForRoots());
  object.refreshActive();
  return object;
}

void SceneObject::Destroy() {
  if (IsDestroyed()) return;
  markDestroyed();
  // Only the object itself is queued. Those below are just marked and leave with it, since it owns
  // them.
  Runtime::Current()._destroyedObjects.push_back(this);
}

void SceneObject::markDestroyed() {
  MarkDestroyed();
  treeChanged();
  for (const auto& component : _components) {
    component->MarkDestroyed();
    component->_subscriptions.Clear();  // the objects that the handlers use may be gone as well
  }
  for (const auto& child : _children) child->markDestroyed();
}

// Ends everything below first in callbacks, then in memory.
void SceneObject::remove() {
  // Marks once more, as children may have been created here since Destroy.
  markDestroyed();
  _activeSelf = false;
  refreshActive();
  // Shared by both passes, so the second goes on where the first ended and no child gets its
  // farewell twice.
  std::size_t next = 0;
  const auto removeChildren = [&] {
    while (next < _children.size()) _children[next++]->remove();
  };
  removeChildren();
  for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->remove();
  removeChildren();  // those that were made in a farewell
}

void SceneObject::SetActive(bool active) {
  if (_activeSelf == active) return;
  _activeSelf = active;
  _wasHidden |= !active;
  refreshActive();
}

// Works out the state from the object's own switch and its parent's state, then passes a change on
// to the components and after them to the children. Without a change it ends early, so nobody is
// told twice.
void SceneObject::refreshActive() {
  // An object that is made while the tree above it is being activated doesn't wait for its turn: whoever made it fills
  // it now.
  if (_activeSelf && _parent != nullptr && !_parent->_active) _parent->refreshActive();
  const bool active = _activeSelf && (_parent == nullptr || _parent->_active);
  if (active == _active) return;
  // Set before the callbacks, so that a nested call sees the new state and the loops below can
  // tell when it was switched again.
  _active = active;
  treeChanged();
  // Callbacks may add and remove, and even switch this object again: then the inner call has done the rest.
  for (std::size_t i = 0; i < _components.size() && _active == active; ++i) {
    if (!active) _components[i]->StopRoutines();
    _components[i]->refresh();
  }
  // With children A, B, C, when B moves to the front, index 1 holds A and the walk begins again at
  // 0. B and A return at once, their state being right already, and C still gets its turn.
  for (std::size_t i = 0; i < _children.size() && _active == active;) {
    const SceneObject* child = _children[i].get();
    _children[i]->refreshActive();
    // A child that moves to the front when it is shown lets the others close up.
    i = i < _children.size() && _children[i].get() == child ? i + 1 : 0;
  }
}

// --- The tree

SceneObject& SceneObject::Root() {
  SceneObject* object = this;
  while (object->_parent != nullptr) object = object->_parent;
  return *object;
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::siblings() const {
  return _parent != nullptr ? _parent->_children : _scene->_roots;
}

// Leaves `_parent` and `_scene` as they were, which SetIndex relies on to find the same list
// again. The caller must keep the result: dropping it deletes the object.
std::unique_ptr<SceneObject> SceneObject::detach() {
  auto& list = siblings();
  const auto place = std::find_if(list.begin(), list.end(), [&](const auto& one) { return one.get() == this; });
  auto self = std::move(*place);
  list.erase(place);
  treeChanged();
  return self;
}

// Parent and scene are set first because siblings() chooses the list by them. Only roots have a
// scene of their own. The active state isn't refreshed here; a caller that changes the parent does
// that.
void SceneObject::attach(std::unique_ptr<SceneObject> self, SceneObject* parent, Scene* scene) {
  _parent = parent;
  _scene = parent != nullptr ? nullptr : scene;
  siblings().push_back(std::move(self));
  placementChanged();
  treeChanged();
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorld) {
  if (parent == _parent || IsDestroyed()) return;
  if (parent != nullptr && (parent == this || parent->IsBelow(*this))) return;  // would close a circle
  // Read before the move, since world values are worked out through the old parent.
  const Vector3 position = Position();
  const Quaternion rotation = Rotation();
  const Vector3 scale = Scale();
  attach(detach(), parent, Runtime::Current().sceneForRoots());
  if (keepWorld) {
    SetPosition(position);
    SetRotation(rotation);
    // A world scale of 6 under a parent of scale 2 becomes a local scale of 3.
    SetLocalScale(parent != nullptr ? divide(scale, parent->Scale()) : scale);
  }
  // The new parent's marking is already over, so the newcomer has to be destroyed by itself.
  if (parent != nullptr && parent->IsDestroyed()) Destroy();
  refreshActive();
}

// The kept scene isn't in the list of loaded scenes, so loading another one doesn't make it leave.
// Does nothing for an object with a parent.
void SceneObject::KeepAcrossScenes() {
  Scene* kept = Runtime::Current()._kept.get();
  if (_parent == nullptr && _scene != kept) attach(detach(), nullptr, kept);
}

int SceneObject::ChildCount() const {
  return int(std::count_if(_children.begin(), _children.end(), [](const auto& one) { return !one->IsDestroyed(); }));
}

std::vector<Ref<SceneObject>> SceneObject::Children() const {
  std::vector<Ref<SceneObject>> list;
  for (const auto& child : _children) {
    if (!child->IsDestroyed()) list.push_back(*child);
  }
  return list;
}

// Destroyed children stay in the list until the sweep but have no number. A negative index or one
// past the end gives null.
Ref<SceneObject> SceneObject::Child(int index) const {
  for (const auto& child : _children) {
    if (!child->IsDestroyed() && index-- == 0) return *child;
  }
  return nullptr;
}

int SceneObject::Index() const {
  int index = 0;
  for (const auto& one : siblings()) {
    if (one.get() == this) break;
    index += one->IsDestroyed() ? 0 : 1;
  }
  return index;
}

void SceneObject::SetIndex(int index) {
  if (IsDestroyed()) return;
  // Taken out first, so the index counts among the others: A moved to 1 in A, B, C passes B and
  // gives B, A, C. A negative index never reaches 0 and ends up last.
  auto self = detach();
  auto& list = siblings();
  auto place = list.begin();
  for (; place != list.end() && index != 0; ++place) index -= (*place)->IsDestroyed() ? 0 : 1;
  list.insert(place, std::move(self));
  treeChanged();
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* object = _parent; object != nullptr; object = object->_parent) {
    if (object == &other) return true;
  }
  return false;
}

Ref<SceneObject> SceneObject::FindChild(std::string_view path) const {
  const auto slash = path.find('/');
  for (const auto& child : _children) {
    if (child->IsDestroyed() || child->_name != path.substr(0, slash)) continue;
    if (slash == std::string_view::npos) return *child;
    // When the rest of the path isn't found here, the search goes on with the next child of the
    // same name.
    if (const Ref<SceneObject> found = child->FindChild(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

Ref<SceneObject> SceneObject::Find(std::string_view path) {
  const auto slash = path.find('/');
  const std::string_view name = path.substr(0, slash);
  std::vector<SceneObject*> open = Roots();
  // The last entry is taken first, so roots and children go in backwards to be visited in the
  // order of the hierarchy.
  std::reverse(open.begin(), open.end());
  while (!open.empty()) {
    SceneObject* object = open.back();
    open.pop_back();
    if (object->IsDestroyed() || !object->_active) continue;
    if (object->_name == name) {
      const Ref<SceneObject> found =
          slash == std::string_view::npos ? *object : object->FindChild(path.substr(slash + 1));
      // FindChild also returns inactive objects; such a find is passed over and the search goes
      // on.
      if (found && found->_active) return found;
    }
    for (auto child = object->_children.rbegin(); child != object->_children.rend(); ++child)
      open.push_back(child->get());
  }
  return nullptr;
}

std::vector<SceneObject*> SceneObject::Roots() {
  std::vector<SceneObject*> list;
  const Runtime& runtime = Runtime::Current();
  const auto add = [&](const Scene& scene) {
    for (const auto& root : scene._roots) {
      if (!root->IsDestroyed()) list.push_back(root.get());
    }
  };
  for (const auto& scene : runtime._scenes) add(*scene);
  add(*runtime._kept);
  return list;
}

// Refreshing comes last, when the component knows its object and stands in all lists. On a
// destroyed object it is marked at once and leaves with it.
Component& SceneObject::add(std::unique_ptr<Component> component) {
  Component& added = *component;
  added._object = this;
  if (auto* rect = dynamic_cast<RectTransform*>(&added)) _rect = rect;
  _components.push_back(std::move(component));
  treeChanged();
  Runtime::Current().add(added);
  if (IsDestroyed()) added.MarkDestroyed();
  added.refresh();
  return added;
}

// Hands the ownership to the caller. The component must be on this object, as the search result
// isn't checked.
std::unique_ptr<Component> SceneObject::forget(const Component& component) {
  if (_rect == &component) _rect = nullptr;
  const auto place = std::ranges::find(_components, &component, &std::unique_ptr<Component>::get);
  auto forgotten = std::move(*place);
  _components.erase(place);
  treeChanged();
  return forgotten;
}

void SceneObject::Tell(std::string_view what, const std::function<void(Component&)>& call) {
  for (std::size_t i = 0; i < _components.size(); ++i) {
    Component& component = *_components[i];
    if (!component.IsDestroyed()) Guarded(_name + " " + std::string(what), [&] { call(component); });
  }
}

// --- Placement

void SceneObject::SetLayer(int layer) {
  _layer = layer;
  placementChanged();
}

void SceneObject::placementChanged() { _placementVersion = ++lastPlacement; }

std::uint64_t SceneObject::LastPlacementVersion() { return lastPlacement; }
// The counter only grows, so the highest number on the way up belongs to the latest change: with
// the parent at 5 and this at 9 it is 9, and once the parent moves and gets 10, it is 10.
std::uint64_t SceneObject::PlacementVersion() const {
  return _parent != nullptr ? std::max(_placementVersion, _parent->PlacementVersion()) : _placementVersion;
}

Vector3 SceneObject::rectOrigin() const {
  const Vector2 origin = _rect->origin();
  return {origin.x, origin.y, 0};
}

void SceneObject::SetLocalPosition(Vector3 position) {
  // Stores the distance from the rect's origin, which LocalPosition adds again: 15 with an origin
  // at 10 is kept as 5, and follows when the origin moves.
  _localPosition = _rect == nullptr ? position : position - rectOrigin();
  placementChanged();
}
void SceneObject::SetLocalRotation(Quaternion rotation) {
  _localRotation = rotation;
  placementChanged();
}
void SceneObject::SetLocalScale(Vector3 scale) {
  _localScale = scale;
  placementChanged();
}

Vector3 SceneObject::Position() const {
  return _parent != nullptr ? _parent->ToWorld(LocalPosition()) : LocalPosition();
}
Quaternion SceneObject::Rotation() const {
  return _parent != nullptr ? _parent->Rotation() * _localRotation : _localRotation;
}
Vector3 SceneObject::Scale() const { return _parent != nullptr ? ::Scale(_parent->Scale(), _localScale) : _localScale; }
void SceneObject::SetPosition(Vector3 position) {
  SetLocalPosition(_parent != nullptr ? _parent->ToLocal(position) : position);
}
void SceneObject::SetRotation(Quaternion rotation) {
  SetLocalRotation(_parent != nullptr ? _parent->Rotation().Inverse() * rotation : rotation);
}

// Scales, turns, then shifts, and hands the result to the parent. With scale 2 and position 1, the
// point 3 becomes 7.
Vector3 SceneObject::ToWorld(Vector3 localPoint) const {
  const Vector3 turned = _localRotation * ::Scale(_localScale, localPoint) + LocalPosition();
  return _parent != nullptr ? _parent->ToWorld(turned) : turned;
}
// Undoes ToWorld in reverse order, beginning at the root: (7 - 1) / 2 is 3 again. An axis with
// scale 0 gives 0.
Vector3 SceneObject::ToLocal(Vector3 worldPoint) const {
  const Vector3 point = _parent != nullptr ? _parent->ToLocal(worldPoint) : worldPoint;
  return divide(_localRotation.Inverse() * (point - LocalPosition()), _localScale);
}

Vector3 SceneObject::Forward() const { return Rotation() * Vector3::Forward(); }
Vector3 SceneObject::Right() const { return Rotation() * Vector3::Right(); }
Vector3 SceneObject::Up() const { return Rotation() * Vector3::Up(); }
