/*
 * Groups the renderers of a scene by material and by mesh, and works on one group at a time.
 * Enabling the panel runs refreshScene, which fills the maps; RefreshUI offers the names in the
 * map that the filter picks, and showObjects makes a row for each user of the chosen name. The
 * buttons act on these rows, some only on the selected ones. Rows with a changed material also
 * stay in _changed, which keeps their original materials known when the list is built again.
 */
#include "devtools/ProfileUI.hpp"

#include <algorithm>

#include "devtools/MaterialLog.hpp"
#include "engine/ComponentKind.hpp"

COMPONENT(ProfileObject)
COMPONENT(ProfileUI)

// --- A listed object

void ProfileObject::OnWake() {
  // This writes into the record that the panel holds too, so its buttons see the choice at once.
  Listen(mSelected->Changed, [this](bool isOn) { _object->IsSelected = isOn; });
  Listen(mActivated->Changed, [this](bool isOn) {
    if (_object->Renderer) _object->Renderer->SetEnabled(isOn);
  });
}

void ProfileObject::UpdateItemData(const Ptr<ProfiledObject>& object) {
  // The record comes first, so that a listener which runs while the toggles are set writes to this
  // object and not to the one shown before.
  _object = object;
  mName->SetText(object->Renderer ? object->Renderer->Name() : "");
  mSelected->SetOn(object->IsSelected);
  mActivated->SetOn(object->Renderer && object->Renderer->IsEnabled());
}

// --- The panel

void ProfileUI::OnWake() {
  mFilterList->SetOptions({"MATERIAL", "MESH"});
  // Set before anything listens, so it starts no refresh while the maps are still empty.
  mFilterList->SetValue(Number(FILTER_MODE::MESH));
  Listen(mFilterList->Changed, [this](int) { RefreshUI(); });
  Listen(mUsedList->Changed, [this](int) { showObjects(); });
  Listen(showAll->Clicked, [this] { ActiveAllMaterialObject(true); });
  Listen(showOnlyThese->Clicked, [this] { ActiveAllMaterialObject(false); });
  Listen(showSelected->Clicked, [this] { ActiveSelected(true); });
  Listen(hideSelected->Clicked, [this] { ActiveSelected(false); });
  Listen(changeMaterial->Clicked, &ProfileUI::ChangeMaterial);
  Listen(restoreMaterial->Clicked, &ProfileUI::RestoreMaterial);
  Listen(restoreMesh->Clicked, &ProfileUI::RestoreMesh);
  Listen(selectAll->Clicked, [this] { SelectObject(true); });
  Listen(selectNone->Clicked, [this] { SelectObject(false); });
  // Makes a click handler out of a function for renderers. The handler reads _objects when the
  // click comes, so it works on the rows of that moment. It copies act, because forEach itself is
  // gone once OnWake ends.
  const auto forEach = [this](void (*act)(const MeshRenderer&)) {
    return [this, act] {
      for (const Ptr<ProfiledObject>& object : _objects) {
        if (object->IsSelected && object->Renderer) act(*object->Renderer);
      }
    };
  };
  Listen(logMaterials->Clicked, forEach(&MaterialLog::MakeMaterialLog));
  Listen(cutOutMaterials->Clicked, forEach(&MaterialLog::MakeMaterialTag));
  mMeshQuality->SetValue(1);
  mMeshQualityText->SetText("1.00");
  Listen(mMeshQuality->Changed, &ProfileUI::RefreshQualityValue);
}

void ProfileUI::refreshScene() {
  _materialObjects.clear();
  _meshObjects.clear();
  _materialsByName.clear();
  for (const Ref<MeshRenderer>& renderer : SceneObject::FindAll<MeshRenderer>(true)) {
    for (const Ptr<Material>& material : renderer->SharedMaterials) {
      if (!material) continue;
      const std::string& name = material->Name.empty() ? renderer->Name() : material->Name;
      // The first material of a name is the one that ChangeMaterial can give out. Others with that
      // name only add their users to the same entry.
      _materialsByName.try_emplace(name, material);
      std::vector<Ref<MeshRenderer>>& users = _materialObjects[name];
      // A renderer can have one name in several slots but is listed once. Its slots are visited in
      // a row, so a look at the last user is enough.
      if (users.empty() || users.back() != renderer) users.push_back(renderer);
    }
    const Ref<MeshFilter> filter = renderer->Object().Get<MeshFilter>();
    if (filter && filter->Mesh) _meshObjects[filter->Mesh->Name].push_back(renderer);
  }
  Material plain;
  plain.Name = plain.Shader = DEFAULT_SHADER;
  // A material of the scene that has this name already is kept. Either way the dropdown has at
  // least one option for ChangeMaterial to read.
  _materialsByName.try_emplace(DEFAULT_SHADER, Ptr<Material>::Make(plain));
  std::vector<std::string> names;
  for (const auto& [name, material] : _materialsByName) names.push_back(name);
  mMaterialSelect->SetOptions(std::move(names));
  RefreshUI();
}

void ProfileUI::RefreshUI() {
  const bool isForMeshes = FILTER_MODE(mFilterList->Value()) == FILTER_MODE::MESH;
  std::vector<std::string> names;
  for (const auto& [name, users] : isForMeshes ? _meshObjects : _materialObjects) names.push_back(name);
  mUsedList->SetOptions(std::move(names));
  showObjects();
}

void ProfileUI::showObjects() {
  const bool isForMeshes = FILTER_MODE(mFilterList->Value()) == FILTER_MODE::MESH;
  const Users& all = isForMeshes ? _meshObjects : _materialObjects;
  _objects.clear();
  const auto& names = mUsedList->Options();
  // An empty map leaves no options, and then there is no name to look up.
  const auto users = names.empty() ? all.end() : all.find(names[std::size_t(mUsedList->Value())]);
  if (users != all.end()) {
    for (const Ref<MeshRenderer>& renderer : users->second) {
      if (!renderer) continue;
      // A changed renderer wears the new material by now, and a fresh row would take that for the
      // original. The row from before the change is listed instead.
      const auto changed = std::ranges::find(_changed, renderer, &ProfiledObject::Renderer);
      if (changed != _changed.end()) {
        _objects.push_back(*changed);
        continue;
      }
      const Ref<MeshFilter> filter = renderer->Object().Get<MeshFilter>();
      _objects.push_back(Ptr<ProfiledObject>::Make(
          ProfiledObject{renderer, renderer->SharedMaterials, filter ? filter->Mesh : nullptr}));
    }
  }
  show();
}

void ProfileUI::show() { mObjectList->Show(mRowTemplate, _objects); }

// --- What is drawn

void ProfileUI::ActiveAllMaterialObject(bool isActive) {
  // With false this hides the users of all materials, and the rows are then selected and drawn
  // again: of ten objects with three listed, seven vanish. A renderer without a material isn't in
  // this map and keeps its state unless it is listed.
  for (const auto& [name, users] : _materialObjects) {
    for (const Ref<MeshRenderer>& renderer : users) {
      if (renderer) renderer->SetEnabled(isActive);
    }
  }
  for (const Ptr<ProfiledObject>& object : _objects) object->IsSelected = true;
  ActiveSelected(true);
}

void ProfileUI::ActiveSelected(bool isActive) {
  for (const Ptr<ProfiledObject>& object : _objects) {
    if (object->IsSelected && object->Renderer) object->Renderer->SetEnabled(isActive);
  }
  // Rows read the state when they are filled, so the list is shown again to bring the toggles up
  // to date.
  show();
}

void ProfileUI::SelectObject(bool isSelected) {
  for (const Ptr<ProfiledObject>& object : _objects) object->IsSelected = isSelected;
  show();
}

void ProfileUI::RefreshQualityValue(float value) { mMeshQualityText->SetText(FormatText("{0:0.00}", value)); }

void ProfileUI::RestoreMesh() {
  for (const Ptr<ProfiledObject>& object : _objects) {
    if (object->Renderer && object->OriginMesh) object->Renderer->Object().Get<MeshFilter>()->Mesh = object->OriginMesh;
  }
}

void ProfileUI::ChangeMaterial() {
  const Ptr<Material> material = _materialsByName[mMaterialSelect->Options()[std::size_t(mMaterialSelect->Value())]];
  for (const Ptr<ProfiledObject>& object : _objects) {
    // One material takes the place of the whole list, so an object with three has a single one
    // until it is restored. The selection doesn't matter here.
    if (object->Renderer) object->Renderer->SharedMaterials = {material};
    // A second change adds no second entry, and the row still holds the materials from before the
    // first.
    if (std::ranges::count(_changed, object) == 0) _changed.push_back(object);
  }
}

void ProfileUI::RestoreMaterial() {
  for (const Ptr<ProfiledObject>& object : _objects) {
    if (object->Renderer) object->Renderer->SharedMaterials = object->OriginMaterials;
    // With its own materials back, the object needs no remembered row; the next listing makes a
    // new one from the renderer.
    std::erase(_changed, object);
  }
}
