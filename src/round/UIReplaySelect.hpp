#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/CommonEnums.hpp"

// The tour and the mode of the recorded match.
class UIReplayCourseInfo : public Component {
 public:
  Ref<Image> mCourseTitle, mModeBG;
  Ref<Label> mModeText;
  std::vector<Sprite> mModeSprites{{"replay_classic"}, {"replay_rush"}, {"replay_tournament"}};
  FIELDS(mCourseTitle, mModeBG, mModeText, mModeSprites)

  void InitCourse();
  static std::size_t ModeSpriteIndex(PinewickCommon::ZRGameMode mode);
  void OnStart() override { InitCourse(); }

 private:
  Sprite titleOf(PinewickCommon::ZRGameMode mode, std::int32_t tour) const;
};

// The button of a recorded shot, or a sign that there is none to be watched.
class UIReplayShotButton : public Component {
 public:
  Ref<Button> mSelectButton;
  Ref<Label> mShotText;
  Ref<Image> mBackImage, mDisableImage;
  Ref<Label> mBackText;  // the number, where a shot could be
  FIELDS(mBackImage, mBackText, mSelectButton, mShotText, mDisableImage)

  void Init(std::int32_t round, std::int32_t shot);
};

class UIReplayRound : public Component {
 public:
  Ref<Label> mRoundTitle, mRoundScoreInfo;
  std::vector<Ref<UIReplayShotButton>> mShotButtons{6};
  FIELDS(mRoundTitle, mRoundScoreInfo, mShotButtons)

  void Init(std::int32_t round);
};

// Whether the chosen shot is to be filmed.
class UIReplayView : public Component {
 public:
  Ref<UIReplayCourseInfo> mCourseInfo;
  Ref<Button> viewButton, recordButton, closeButton;
  FIELDS(mCourseInfo, viewButton, recordButton, closeButton)

  void OnWake() override;

 private:
  void play(bool withRecord);
};

// How the list looks after a match of one mode.
class ReplaySelectPreset : public Component {
 public:
  PinewickCommon::ZRGameMode gameMode{};
  bool Nearpin = false;
  std::vector<Ref<RectTransform>> sizeObjects;
  std::vector<Vector2> sizeVector2s;  // a size for each of them
  std::vector<Ref<SceneObject>> hideObjects, showObjects;
  FIELDS(gameMode, Nearpin, sizeObjects, sizeVector2s, hideObjects, showObjects)

  void SetMode();

  void OnLateFrame() override;

 private:
  bool _isChosen = false;
};

// The shots of the match that was just played, hole by hole.
class UIReplaySelect : public SingletonMono<UIReplaySelect> {
 public:
  UIReplaySelect() { m_DontDestroy = false; }

  Ref<UIReplayCourseInfo> mCourseInfo;
  std::vector<Ref<UIReplayRound>> mRoundDatas{4};
  Ref<UIReplayView> viewPopup;
  Ref<Button> homeButton;
  std::vector<Ref<ReplaySelectPreset>> modePresets;
  FIELDS(mCourseInfo, mRoundDatas, viewPopup, homeButton, modePresets)

  void ShowViewPopup(bool show) { viewPopup->SetActive(show); }
  void GotoHome();
  // By the first one for this mode. None changes nothing.
  void SetPresets(PinewickCommon::ZRGameMode mode, bool nearPin);

  void OnWake() override;
  void OnStart() override;
};

// Saves or shares the film of a replay.
class UIReplayShare : public Component {
 public:
  Ref<UIReplayCourseInfo> mCourseInfo;
  Ref<Button> mSaveButton, shareButton, backButton;
  FIELDS(mCourseInfo, mSaveButton, shareButton, backButton)

  void SaveFile();
  void GotoSelct();

  void OnWake() override;
};
