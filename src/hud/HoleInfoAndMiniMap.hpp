#pragma once

#include "engine/ui/Label.hpp"
#include "hud/HolePreviewTeePosView.hpp"
#include "tables/TablesFwd.hpp"

namespace PinewickRTNetClass {
struct RsGameRoomInfo;
}

// A card with the hole, its par and its length.
class CourseInfoImage : public Component {
 public:
  Ref<Label> holeNoText, holeNameText, teeNameText, parYardInfoText;
  FIELDS(holeNoText, holeNameText, teeNameText, parYardInfoText)

  void Initialize(std::int32_t hole, std::int32_t par, float metres);
};

// Tells where a match is played: the course, the hole with its par, and a picture of it.
class HoleInfoAndMiniMap : public Component {
 public:
  Ref<SceneObject> root;
  Ref<Label> courseNameLocal;
  Ref<Label> holeInfo;
  Ref<Image> prewView;
  Ref<HolePreviewTeePosView> tee;
  FIELDS(root, courseNameLocal, holeInfo, prewView, tee)

  void SetHoleData(const Ptr<golf::TbHole>& hole, std::int32_t tour);
  void OnRoomInfoChanged(const Ptr<PinewickRTNetClass::RsGameRoomInfo>& room);
  void RootSetActive(bool active);
  void SetCourseName(std::int32_t course);
  void SetHoleInfo(const golf::TbHole& hole);
  void SetPreviewSprite(const golf::TbHole& hole, std::int32_t course, std::int32_t tour);

  // For other screens that tell of a hole. A course without a name changes nothing.
  static void SetCourseNameToText(std::int32_t course, const Ref<Label>& text);
  static void SetHoleInfoToText(std::int32_t hole, std::int32_t par, const Ref<Label>& text,
                                const char* parColor = "#ffee2e");
  static Sprite GetHolePreviewSprite(const golf::TbHole& hole, std::int32_t course, std::int32_t tour);

  void OnEnable() override;
  void OnDisable() override;

 private:
  void hidePreview();
  Subscription _roomInfoDisposable;
};
