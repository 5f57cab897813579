#pragma once

#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/SceneObject.hpp"
#include "engine/Template.hpp"
#include "ui/Lingering.hpp"
#include "ui/ViewModelContainer.hpp"

class IView {
 public:
  virtual ~IView() = default;
  virtual void FrameDestroy() = 0;
  virtual bool IsVisible() const = 0;
};

// A screen that is made from a template when its model first becomes visible, and follows the model from then on:
//
//   COMPONENT(KeyBuyPopup, "KeyBuyPopup")  // lists the parts of the screen
//
//   class KeyBuyPopupView : public View<KeyBuyPopupViewModel> {
//     void OnFrameLoad() override {
//       KeyBuyPopup& popup = *Frame()->Get<KeyBuyPopup>();
//       popup.Listen(popup.closeButton->Clicked, [this] { Model->SetVisible(false); });
//     }
//   };
//   AddTo(MakeView<KeyBuyPopupView>("KeyBuyPopup", parent), viewList);
template <class T>
class View : public IView {
 public:
  Ptr<T> Model;

  // Called by MakeView, once the whole view is there to hear the hooks.
  void Open(std::string templatePath, SceneObject& under, bool isVisible) {
    _path = std::move(templatePath);
    _parent = under;
    Model = TheModels().Resolve<T>();
    _visibility = Model->VisibleProperty().Subscribe([this](bool visible) { SetVisible(visible); });
    SetVisible(isVisible);
  }

  void SetVisible(bool value) {
    if (_isFrameDestroyed) return;
    _isShown = value;
    if (value && !_frame) load();
    if (!_frame) return;
    _frame->SetActive(_isShown);         // loading may have closed the screen again
    if (_isShown) _frame->SetIndex(-1);  // the screen opened last is in front
  }

  void FrameDestroy() override {
    if (_frame) {
      OnFrameUnloaded();
      _frame->Destroy();
      _frame = nullptr;
    }
    _isFrameDestroyed = true;
  }

  bool IsVisible() const override { return !_isFrameDestroyed && _frame && _frame->IsActiveSelf(); }
  bool IsFrameDestroyed() const { return _isFrameDestroyed; }
  const Ref<SceneObject>& Frame() const { return _frame; }
  const Ref<SceneObject>& FrameTransform() const { return _frame; }

 protected:
  virtual void OnFrameLoad() {}
  virtual void OnFrameUnloaded() {}

 private:
  // Without a template there is nothing to show; the next time it may be there.
  void load() {
    const Ref<SceneObject> original = Templates::Find(_path);
    if (!original || !_parent) return;
    _frame = Copy(*original, _parent.Get());
    _frame->SetLocalScale(Vector3::One());
    OnFrameLoad();
  }

  bool _isFrameDestroyed = false;
  bool _isShown = false;
  Ref<SceneObject> _frame;
  std::string _path;
  Ref<SceneObject> _parent;
  Subscription _visibility;
};

template <class V>
Ptr<V> MakeView(std::string path, SceneObject& parent, bool isVisible = false) {
  const Ptr<V> view = MakeLingering<V>();
  view->Open(std::move(path), parent, isVisible);
  return view;
}

namespace IViewExtension {
template <class V>
Ptr<V> AddTo(Ptr<V> view, std::vector<Ptr<IView>>& list) {
  list.push_back(view);
  return view;
}
}  // namespace IViewExtension

// A component that stands in a scene or template and has a view model. It subscribes in OnAwake.
template <class T>
class MonoView : public Component, public IView {
 public:
  Ptr<T> Model;

  void OnWake() override {
    Model = TheModels().SafeResolve<T>();
    OnAwake();
  }
  void OnDestroyed() override { FrameDestroy(); }

  void FrameDestroy() override { OnFrameDestroy(); }
  bool IsVisible() const override { return Model->Visible(); }

 protected:
  virtual void OnAwake() {}
  virtual void OnFrameDestroy() {}

  // Shows an object exactly while the model is visible.
  void ShowWithModel(SceneObject& root) {
    Listen(Model->VisibleProperty(), [root = Ref(root)](bool visible) {
      if (root) root->SetActive(visible);
    });
  }
};

// Puts the screen V into the scene when its model first becomes visible. The screen hides and shows itself from then
// on.
//
//   class KeyBuyPopupLink : public ViewLinker<KeyBuyPopupViewModel, KeyBuyPopupView> {};
template <class T, class V>
class ViewLinker : public Component {
 public:
  Template<V> originTemplate;
  OptionalRef<SceneObject> parent;  // without one the same object
  FIELDS(originTemplate, parent)

  void OnWake() override {
    if (!parent) parent = Ref<SceneObject>(Object());
    Model = TheModels().SafeResolve<T>();
    Listen(Model->VisibleProperty(), [this](bool visible) { SetVisible(visible); });
  }

  void SetVisible(bool value) {
    if (!value || _isMaking || IsDestroyed() || !originTemplate) return;
    SceneObject& under = *parent;
    if (!_frame) {
      _isMaking = true;  // a screen may close and open itself again while it wakes
      _frame = originTemplate.Make(&under).Object();
      _isMaking = false;
    }
    (&under == &Object() ? under : *_frame).SetIndex(-1);  // the screen opened last is in front
  }
  void SetParent(SceneObject& under) { parent = Ref<SceneObject>(under); }

  bool IsFrameDestroyed() const { return IsDestroyed(); }
  const Ref<SceneObject>& Frame() const { return _frame; }
  Ptr<T> Model;

 private:
  Ref<SceneObject> _frame;
  bool _isMaking = false;
};

// A view model for code that is no view: found when it is first asked for, and kept.
template <class T>
class LazyViewModelHolder {
 public:
  const Ptr<T>& Model() const {
    std::call_once(_found, [this] { _lazyModel = TheModels().Resolve<T>(); });
    return _lazyModel;
  }
  T* operator->() const { return Model().operator->(); }

 private:
  mutable std::once_flag _found;
  mutable Ptr<T> _lazyModel;
};
