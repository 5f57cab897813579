#include "ui/SceneParts.hpp"

#include "engine/host/Log.hpp"

std::map<std::string_view, SceneParts::Model>& SceneParts::Models() {
  static std::map<std::string_view, Model> all;
  return all;
}

std::map<std::string_view, SceneParts::Maker>& SceneParts::Views() {
  static std::map<std::string_view, Maker> all;
  return all;
}

std::multimap<std::string_view, SceneParts::PopupMaker>& SceneParts::Popups() {
  static std::multimap<std::string_view, PopupMaker> all;
  return all;
}

namespace {

void withModel(std::string_view name, void (*SceneParts::Model::*act)()) {
  const auto known = SceneParts::Models().find(name);
  if (known == SceneParts::Models().end()) return Log::Error("no model is called " + std::string(name));
  (known->second.*act)();
}

}  // namespace

void SceneParts::Bind(std::string_view model) { withModel(model, &Model::Bind); }
void SceneParts::UnBind(std::string_view model) { withModel(model, &Model::UnBind); }
void SceneParts::Hide(std::string_view model) { withModel(model, &Model::Hide); }

Ptr<IView> SceneParts::Make(std::string_view view, const std::string& path, SceneObject& parent) {
  const auto known = Views().find(view);
  return known == Views().end() ? nullptr : known->second(path, parent);
}

void SceneParts::MakePopups(std::string_view root, SceneObject& parent) {
  const auto [first, last] = Popups().equal_range(root);
  for (auto popup = first; popup != last; ++popup) popup->second(parent);
}
