#include "ui/ViewModelContainer.hpp"

#include "gameclient/StormleaUtil.hpp"

void ViewModelContainer::OnInstance() {
  _restart = StormleaUtil::WhenRestartIOSApp.Subscribe([this] { UnBindAll(); });
}

void ViewModelContainer::UnBindAll() {
  const auto all = std::exchange(typeDictionary, {});
  for (const auto& [type, model] : all) {
    if (model) model->Dispose();
  }
}
