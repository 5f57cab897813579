/*
 * Keeps view models by type, and disposes of them when they are unbound or the app restarts. The
 * public templates hand the type's index and name to the untyped functions here.
 */
#include "ui/ViewModelContainer.hpp"

#include <stdexcept>
#include <string>

#include "engine/Guard.hpp"
#include "gameclient/StormleaUtil.hpp"

void ViewModelContainer::OnInstance() {
  _restart = StormleaUtil::WhenRestartIOSApp.Subscribe([this] { UnBindAll(); });
}

void ViewModelContainer::bind(std::type_index type, std::string_view name, Ptr<IViewModel> (*make)()) {
  if (_typeDictionary.TryGetValue(type)) return;
  // The model is made before it is added, so a constructor that throws leaves no entry behind.
  Guarded(name, [&] { _typeDictionary.Add(type, make()); });
}

Ptr<IViewModel> ViewModelContainer::resolve(std::type_index type, std::string_view name) const {
  if (const Ptr<IViewModel>* model = _typeDictionary.TryGetValue(type)) return *model;
  throw std::runtime_error("Cannot Resolve " + std::string(name));
}

bool ViewModelContainer::isVisible(std::type_index type) const {
  const Ptr<IViewModel>* model = _typeDictionary.TryGetValue(type);
  return model != nullptr && (*model)->Visible();
}

void ViewModelContainer::unBind(std::type_index type) {
  const Ptr<IViewModel>* found = _typeDictionary.TryGetValue(type);
  if (found == nullptr) return;
  // This copy keeps the model alive after its entry is gone, until Dispose has run.
  const Ptr<IViewModel> model = *found;
  _typeDictionary.Remove(type);
  model->Dispose();
}

void ViewModelContainer::UnBindAll() {
  // Empties the member first, so a Dispose that binds or unbinds models can't disturb this loop.
  const auto all = std::exchange(_typeDictionary, {});
  for (const auto& [type, model] : all) {
    if (model) model->Dispose();
  }
}
