#pragma once

#include <cstdint>
#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/SceneType.hpp"
#include "tables/Table.hpp"

namespace golf {
struct TbGameTip;
}

// Shows a club on a tip.
class UiLoadingTipClubInfoView : public Component {
 public:
  Ref<Label> clubName;
  Ref<Image> clubIcon;
  FIELDS(clubName, clubIcon)

  void Initialize(std::int32_t clubIndex);
};

// The tip on the mask between two scenes. Some tips every player sees once, in their order; then chance decides, by the
// weights of the tips for the kind of match that is being loaded.
class UiLoadingTipBoard : public Component {
 public:
  ENUM_MEMBER(UseType, std::int32_t, Common = 1, OneVsOne, Brisane)

  Ref<Label> titleText;
  Ref<Image> centerImage;
  Ref<Label> layout1Description;
  Ref<UiLoadingTipClubInfoView> clubInfoView;
  Sprite clubInfoBg;
  Ref<SceneObject> normalTipObject;
  Ref<SceneObject> tutorialTipObject;  // instead, before the first hole was played
  FIELDS(titleText, centerImage, layout1Description, clubInfoView, clubInfoBg, normalTipObject, tutorialTipObject)

  void ActiveTipBoard(SCENE_TYPE scene);
  // Ends when a tip that comes only once has been there long enough, or the player taps.
  Routine LetRead() const;

  // `share` is how far along all weights the choice falls, 0 to 1.
  static std::int32_t PickByRate(const std::vector<std::int32_t>& tips, const Table<golf::TbGameTip>& table,
                                 float share);

  void OnDisable() override { SetActive(false); }

 private:
  void readTips();
  void layOut(SCENE_TYPE scene);
  std::int32_t chooseTip(const std::vector<std::int32_t>& tips);
  const std::vector<std::int32_t>& tipsFor(PinewickCommon::ZRGameMode mode) const;
  void show(std::int32_t tip);

  std::vector<std::int32_t> _commonTipIndexList;
  std::vector<std::int32_t> _oneVsOneIndexList;
  std::vector<std::int32_t> _brisaneIndexList;
  std::vector<std::int32_t> _forcedTipIndexList;
  bool _initialized = false;
  bool _isSingleTutorial = false;
  bool _comesOnce = false;
  double _shownSince = 0;
};

// "Loading...", with dots that come and go.
class UiLoadingTipLoadingText : public Component {
 public:
  Ref<Label> text;
  std::int32_t dotNum = 4;  // 0 to 3 dots
  std::string prefixStringKey = "LOADING_TIP_LOADINGTEXT";
  FIELDS(text, dotNum, prefixStringKey)

  void OnEnable() override { StartRoutine(write()); }
  void OnDisable() override { StopRoutines(); }

 private:
  Routine write();
};

// The tips of one feature, as pages.
class UiTip : public Component {
 public:
  Ref<Label> title;
  Ref<Label> description;
  Ref<Image> mainImage;
  Ref<Button> leftArrowButton, rightArrowButton, closeButton;
  FIELDS(title, description, mainImage, leftArrowButton, rightArrowButton, closeButton)

  void Initalize(std::int32_t useType);
  void OpenPopup() { SetActive(true); }
  void ClosePopup() { SetActive(false); }

  void OnWake() override;
  void OnEnable() override { _currentIdx = 0; }

 private:
  void turnTo(int page);
  void show(int page);

  Rows<golf::TbGameTip> _tipDatas;
  Property<int> _currentIdx{-1};
};
