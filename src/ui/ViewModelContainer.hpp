#pragma once

#include <string_view>
#include <typeindex>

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
    bind(typeid(T), QualifiedName<T>(), [] { return Ptr<IViewModel>(MakeLingering<T>()); });
  }

  template <class T>
  Ptr<T> Resolve() const {
    return resolve(typeid(T), QualifiedName<T>()).template As<T>();
  }

  template <class T>
  Ptr<T> SafeResolve() {
    Bind<T>();
    return Resolve<T>();
  }

  // False also for a model that isn't there.
  template <class T>
  bool IsVisible() const {
    return isVisible(typeid(T));
  }

  template <class T>
  void UnBind() {
    unBind(typeid(T));
  }
  void UnBindAll();

  const ::TypeDictionary<Ptr<IViewModel>>& TypeDictionary() const { return _typeDictionary; }

 protected:
  void OnInstance() override;

 private:
  // The same for all types, so that it is compiled once.
  void bind(std::type_index type, std::string_view name, Ptr<IViewModel> (*make)());
  Ptr<IViewModel> resolve(std::type_index type, std::string_view name) const;
  bool isVisible(std::type_index type) const;
  void unBind(std::type_index type);

  ::TypeDictionary<Ptr<IViewModel>> _typeDictionary;
  Subscription _restart;
};

inline ViewModelContainer& TheModels() { return ViewModelContainer::Instance(); }
