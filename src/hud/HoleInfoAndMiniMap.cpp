/*
 * Fills the card that tells of the hole being played: course name, hole number with par, preview
 * picture and tee marker. OnEnable shows what the match already knows and then listens for changes
 * of the room; both ways end in SetHoleData, which sets the parts in turn. The static functions do
 * the same work for labels and pictures of other screens.
 */
#include "hud/HoleInfoAndMiniMap.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Localization.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

using PinewickCommon::ZRTourType;

COMPONENT(HoleInfoAndMiniMap, "InGame/HoleMap")
COMPONENT(CourseInfoImage)

// --- When there is something to tell

void HoleInfoAndMiniMap::OnEnable() {
  MatchManager& match = TheMatch();
  RootSetActive(false);
  // The hole of the last match is none that anybody waits for.
  if (const auto hole = match.roomInfo ? match.HoleInfo() : nullptr) SetHoleData(hole, match.tourIdx);
  // The handle is kept so that OnDisable can end the subscription, which captures `this`.
  _roomInfoDisposable =
      Stream(match.WhenRoomInfoChanged).DelayFrames(3).Subscribe([this](const auto& room) { OnRoomInfoChanged(room); });
}

void HoleInfoAndMiniMap::OnDisable() {
  _roomInfoDisposable.End();
  RootSetActive(false);
  if (prewView) hidePreview();
  if (holeInfo) holeInfo->SetText("");
}

void HoleInfoAndMiniMap::OnRoomInfoChanged(const Ptr<PinewickRTNetClass::RsGameRoomInfo>& room) {
  const MatchManager& match = TheMatch();
  // A room without a course, or a hole that is unknown or has no picture, leaves the card as it
  // was. The match is asked again for its room, because the call comes three frames after the
  // change.
  if (!room || room->CourseNo == 0) return;
  const auto hole = TheTables().HoleDatas.Find(room->HoleNo);
  if (!hole || hole->HolePreviewImageName.OrEmpty().empty() || !match.roomInfo) return;
  SetHoleData(match.HoleInfo(), Number(match.roomInfo->byTourType));
}

// --- What is told

void HoleInfoAndMiniMap::SetHoleData(const Ptr<golf::TbHole>& hole, std::int32_t tour) {
  if (!hole) return;
  RootSetActive(true);
  const std::int32_t course = MatchManager::GetCourseIdxFromHoleNo(hole->HoleNo);
  SetCourseName(course);
  SetHoleInfo(*hole);
  // Must come before the tee is set, because SetPreviewSprite hides the old marker along with the
  // old picture.
  SetPreviewSprite(*hole, course, TheMatch().tourIdx);
  tee->SetTourAndHole(tour, hole->HoleNo);
}

void HoleInfoAndMiniMap::RootSetActive(bool active) {
  if (root) root->SetActive(active);
}

void HoleInfoAndMiniMap::SetCourseName(std::int32_t course) { SetCourseNameToText(course, courseNameLocal); }

void HoleInfoAndMiniMap::SetCourseNameToText(std::int32_t course, const Ref<Label>& text) {
  const auto row = TheTables().CourseDatas.Find(course);
  if (!row || !text) return;
  // A row with the name index 3 leads to "HOME_COURSE_NAME3". The label takes the term only if it
  // has a translation.
  const std::string term = "HOME_COURSE_NAME" + std::to_string(row->CourseNameIdX);
  if (Host<Localization>().Translation(term)) text->SetTerm(term);
}

void HoleInfoAndMiniMap::SetHoleInfo(const golf::TbHole& hole) { SetHoleInfoToText(hole.HoleNo, hole.Par, holeInfo); }

void HoleInfoAndMiniMap::SetHoleInfoToText(std::int32_t hole, std::int32_t par, const Ref<Label>& text,
                                           const char* parColor) {
  if (!text) return;
  const Localization& texts = Host<Localization>();
  // The last two digits are the number of the hole on its course, so 1207 is shown as 7. The
  // colour covers only the par.
  text->SetText(FormatText("{0} {1} / <color={4}>{2} {3}</color>", texts.Translation("COMMON_HOLE"), hole % 100,
                           texts.Translation("COMMON_PAR"), par, parColor));
}

// --- The picture

void HoleInfoAndMiniMap::hidePreview() {
  prewView->SetActive(false);
  tee->SetActive(false);
}

void HoleInfoAndMiniMap::SetPreviewSprite(const golf::TbHole& hole, std::int32_t course, std::int32_t tour) {
  // Hidden first, so that no way out below leaves the picture of another hole standing.
  hidePreview();
  if (course < 1 || tour >= Number(ZRTourType::MAX) || hole.HolePreviewImageName.OrEmpty().empty()) return;
  prewView->Sprite = GetHolePreviewSprite(hole, course, tour);
  prewView->SetActive(bool(prewView->Sprite));
}

// Course 3 gives the folder "c03". The pictures of the first tour and the tutorial are looked for
// among the built-in ones, as are all when course bundles are off; one that isn't found there is
// sought in the bundle, by the same path with a prefix and ending. If that fails as well, the
// sprite is empty and SetPreviewSprite keeps the picture hidden.
Sprite HoleInfoAndMiniMap::GetHolePreviewSprite(const golf::TbHole& hole, std::int32_t course, std::int32_t tour) {
  const std::string name = hole.HolePreviewImageName.OrEmpty();
  const std::string path = FormatText("Background/Course/c{0:D2}/preview/", course) + name;
  const bool isBuiltIn = tour == Number(ZRTourType::TOUR_01) || tour == Number(ZRTourType::TUTORIAL);
  if (isBuiltIn || !GlobalConfig::IsCourseBundle()) {
    if (Sprite picture = Sprite::Load(path)) return picture;  // otherwise the picture is in a bundle
  }
  const Maybe<Bytes> file = Bundle::Service::Instance().TryLoadAsset("Default/" + path + ".png");
  return file ? Sprite::Read(name, *file) : Sprite();
}

// --- CourseInfoImage

void CourseInfoImage::Initialize(std::int32_t hole, std::int32_t par, float metres) {
  holeNoText->SetText(std::to_string(hole));
  // The length is shown in whole metres.
  parYardInfoText->SetText(FormatText(GameText("INGAME_COURSEINFO_LAYOUT"), par, Math::ToInt(metres)));
}
