/*
 * Keeps the registers that the macros fill during static initialisation, and builds or clears a
 * scene's shared parts from them. Models and views are found by type name, popups by the root they
 * stand above.
 */
#include "ui/SceneParts.hpp"

#include "engine/host/Log.hpp"

// The keys are views and don't own their text, so names must last as long as the map, as the
// macros' literals do.
std::map<std::string_view, SceneParts::Model>& SceneParts::Models() {
  static std::map<std::string_view, Model> all;
  return all;
}

std::map<std::string_view, SceneParts::View>& SceneParts::Views() {
  static std::map<std::string_view, View> all;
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

Ptr<IView> SceneParts::Make(std::string_view view, SceneObject& parent) {
  const auto known = Views().find(view);
  return known == Views().end() ? nullptr : known->second.Make(known->second.Template, parent);
}

void SceneParts::BindHome() {
  for (const auto& [name, model] : Models()) {
    // Models of the kind WhenNamed are left out here and in LeaveHome; the states that name them
    // bind and unbind them.
    if (model.Stays != Stay::WhenNamed) model.Bind();
  }
}

std::vector<Ptr<IView>> SceneParts::MakeHome(SceneObject& root, SceneObject& packages) {
  std::vector<Ptr<IView>> made;
  for (const auto& [name, view] : Views()) {
    // A view that couldn't be made is left out, so the list holds no empty pointers.
    if (const Ptr<IView> one = view.Make(view.Template, view.IsPackage ? packages : root)) made.push_back(one);
  }
  return made;
}

void SceneParts::LeaveHome() {
  for (const auto& [name, model] : Models()) {
    if (model.Stays == Stay::AtHome) model.UnBind();
    if (model.Stays == Stay::Lasting) model.Hide();
  }
}

void SceneParts::MakePopups(std::string_view root, SceneObject& parent) {
  // Several popups may share a root; for an unknown one the range is empty and nothing is made.
  const auto [first, last] = Popups().equal_range(root);
  for (auto popup = first; popup != last; ++popup) popup->second(parent);
}
