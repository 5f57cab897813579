#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/physics/MeshRenderer.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/Toggle.hpp"

// An object that is drawn, with the materials and the mesh that it had when it was listed.
struct ProfiledObject {
  Ref<MeshRenderer> Renderer;
  std::vector<Ptr<Material>> OriginMaterials;
  Ptr<const Mesh> OriginMesh;
  bool IsSelected = true;
};

class ProfileObject : public ListRowOf<ProfiledObject> {
 public:
  Ref<Label> mName;
  Ref<Toggle> mSelected, mActivated;  // whether the buttons below the list work on this object; whether it is drawn
  FIELDS(mName, mSelected, mActivated)

  void UpdateItemData(const Ptr<ProfiledObject>& object) override;
  void OnWake() override;

 private:
  Ptr<ProfiledObject> _object;
};

// Finds out what a scene costs to draw: lists its materials and meshes with the objects that use them, hides some, and
// gives them a plainer material.
class ProfileUI : public Component {
 public:
  ENUM_MEMBER(FILTER_MODE, std::int32_t, MATERIAL, MESH)
  static constexpr const char* DEFAULT_SHADER = "Mobile/Diffuse";

  Ref<Dropdown> mFilterList;  // which objects the next list holds
  Ref<Dropdown> mUsedList;    // whether the list shows materials or meshes
  Ref<RecyclingList> mObjectList;
  Template<ProfileObject> mRowTemplate;
  Ref<Button> selectAll, selectNone;
  Ref<Button> showAll, showOnlyThese, showSelected, hideSelected;
  Ref<Dropdown> mMaterialSelect;
  Ref<Button> changeMaterial, restoreMaterial, logMaterials, cutOutMaterials;
  Ref<Label> mMeshQualityText;
  Ref<Slider> mMeshQuality;  // only shows its value
  Ref<Button> restoreMesh;
  FIELDS(mFilterList, mUsedList, mObjectList, mRowTemplate, selectAll, selectNone, showAll, showOnlyThese, showSelected,
         hideSelected, mMaterialSelect, changeMaterial, restoreMaterial, logMaterials, cutOutMaterials,
         mMeshQualityText, mMeshQuality, restoreMesh)

  const std::vector<Ptr<ProfiledObject>>& Objects() const { return _objects; }
  void RefreshUI();
  void ActiveAllMaterialObject(bool isActive);  // false hides all objects but the listed ones
  void ActiveSelected(bool isActive);
  void ChangeMaterial();  // of the listed objects
  void RestoreMaterial();
  void RestoreMesh();
  void SelectObject(bool isSelected);  // all that are listed
  void RefreshQualityValue(float value);

  void OnWake() override;
  void OnEnable() override { refreshScene(); }

 private:
  void refreshScene();
  void showObjects();
  void show();

  using Users = std::map<std::string, std::vector<Ref<MeshRenderer>>>;
  Users _materialObjects, _meshObjects;
  std::map<std::string, Ptr<Material>> _materialsByName;
  std::vector<Ptr<ProfiledObject>> _objects;  // the rows of the list
  std::vector<Ptr<ProfiledObject>> _changed;  // wear another material, also when they are listed anew
};
