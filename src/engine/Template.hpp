#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"

// Templates are objects to be copied. They stand outside all scenes: nothing finds them there, and they never wake.
//
// Nobody has to draw one. A blank has its component, and for each of the component's members an object of that name
// with the component that the member asks for, and so on down. The resource "UI/Prefab/Home.template" only says how
// that template differs from its blank. Where its component is a part of another one, it looks the same:
//
//   closeButton
//     + UiButtonSound
//     soundName: POPUP_CLOSE_01
//   title
//     text: Shop
//     position: 0 200
//   stars: 5
//
// A line is an object below the one above it, "+" and a component to add, or a member with its value: a number, a text,
// the path of an object ("none" for no object), the length of a list. The lines below a list are its elements. A record
// gives its first member on its own line and the others below. "like: Bag/ItemClub" begins as another template does,
// and "index: 0" puts an object before its neighbours.
namespace Templates {

// The template at a path, "UI/Prefab/Home" or just "Home". Empty when nothing is registered or drawn there.
Ref<SceneObject> Find(std::string_view path);
// The registered ones that stand right in a folder.
std::vector<Ref<SceneObject>> In(std::string_view folder);

SceneObject& MakeBlank(const ComponentKind& kind, SceneObject* parent, std::string name);
// Gives each member that refers to nothing a part of its own. A part of the same sort that stands above is taken
// instead, so that circles end, and so is a manager that runs already.
void FillBlanks(Component& component);
// Makes the objects of a scene file: each line at its edge is one, and what stands below is written as in a template.
// `place` is named with what is wrong.
void BuildScene(std::string_view file, std::string_view place);
SceneObject& Shelf();

}  // namespace Templates

// A new object with all that is below the original. References of its components that point inside the original point
// inside the copy. It wakes before the call ends, if the original is set to active.
SceneObject& Copy(SceneObject& original, SceneObject* parent = nullptr);
Component& Copy(Component& original, SceneObject* parent);
template <class T>
requires std::derived_from<T, Component> T& Copy(T& original, SceneObject* parent = nullptr) {
  return static_cast<T&>(Copy(static_cast<Component&>(original), parent));
}

// An awake object with one component and everything that it refers to.
template <class T>
T& Make(SceneObject* parent = nullptr, std::string name = std::string(TypeName<T>())) {
  return *Templates::MakeBlank(ComponentKind::Of<T>(), parent, std::move(name)).template Get<T>();
}

class AnyTemplate {
 public:
  AnyTemplate() = default;
  explicit AnyTemplate(std::string path) : _path(std::move(path)) {}
  explicit AnyTemplate(SceneObject& original) : _object(original) {}

 protected:
  // Made when it is first asked for.
  Ref<SceneObject> object(std::string_view kind) const;

 private:
  mutable Ref<SceneObject> _object;
  std::string _path;  // empty: the blank
};

// A member that holds a template, to make copies of: a row of a list, a flying coin. Unless a template file or code
// says otherwise it is the one that T is registered with, or else its blank.
template <class T>
class Template : public AnyTemplate {
 public:
  Template() = default;
  Template(std::nullptr_t) : AnyTemplate("none") {}
  Template(T& original) : AnyTemplate(objectOf(original)) {}

  explicit operator bool() const { return bool(get()); }
  // The template itself, to read its settings.
  T& operator*() const { return *get(); }
  T* operator->() const { return &*get(); }

  T& Make(SceneObject* parent = nullptr) const { return Copy(*get(), parent); }

  static bool TryParse(std::string_view path, Template& value) {
    static_cast<AnyTemplate&>(value) = AnyTemplate(std::string(path));
    return path == "none" || Templates::Find(path);
  }

 private:
  static SceneObject& objectOf(T& original) {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return original;
    } else {
      return original.Object();
    }
  }
  Ref<T> get() const {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return object("SceneObject");
    } else {
      const Ref<SceneObject> found = object(ComponentKind::Of<T>().Name);
      return found ? found->template Get<T>() : nullptr;
    }
  }
};
