#pragma once

#include <stdexcept>
#include <string>

#include "engine/Guard.hpp"
#include "engine/Ptr.hpp"
#include "engine/TypeName.hpp"
#include "foundation/Singleton.hpp"
#include "ui/Lingering.hpp"
#include "ui/TypeDictionary.hpp"
#include "ui/ViewModel.hpp"

// Holds one view model of each type; screens find theirs here.
class ViewModelContainer : public Singleton<ViewModelContainer> {
 public:
  // Makes a T, unless there is one. An error of its construction is logged, and nothing is bound.
  template <class T>
  void Bind() {
    if (typeDictionary.ContainsKey<T>()) return;
    Guarded(QualifiedName<T>(), [this] { typeDictionary.Add<T>(MakeLingering<T>()); });
  }

  template <class T>
  Ptr<T> Resolve() const {
    if (const Ptr<IViewModel>* model = typeDictionary.TryGetValue<T>()) return model->As<T>();
    throw std::runtime_error("Cannot Resolve " + std::string(QualifiedName<T>()));
  }

  template <class T>
  Ptr<T> SafeResolve() {
    Bind<T>();
    return Resolve<T>();
  }

  // False also for a model that isn't there.
  template <class T>
  bool IsVisible() const {
    const Ptr<IViewModel>* model = typeDictionary.TryGetValue<T>();
    return model != nullptr && (*model)->Visible();
  }

  template <class T>
  void UnBind() {
    const Ptr<IViewModel>* found = typeDictionary.TryGetValue<T>();
    if (found == nullptr) return;
    const Ptr<IViewModel> model = *found;
    typeDictionary.Remove<T>();
    model->Dispose();
  }
  void UnBindAll();

  const ::TypeDictionary<Ptr<IViewModel>>& TypeDictionary() const { return typeDictionary; }

 protected:
  void OnInstance() override;

 private:
  ::TypeDictionary<Ptr<IViewModel>> typeDictionary;
  Subscription _restart;
};
