#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Texture.hpp"
#include "protocol/Reward.hpp"
#include "tables/TablesFwd.hpp"
#include "ui/InputWidgets.hpp"
#include "ui/UiGolfUserProfile.hpp"

// The button of a picture. A league unlocks it; 0 is the picture of the player's account.
class UiProfileSlot : public Component {
 public:
  Ref<RawImage> image;
  Ref<Button> button, lockIcon;
  Ref<SceneObject> selectFrame;
  FIELDS(image, button, lockIcon, selectFrame)

  void Initialize(std::int32_t index);
  void SetLocked(bool isLocked);
  void UpdateProfileImageByIdx();

  void OnWake() override;

 private:
  std::int32_t _idx = 0;
};

// Holds the pictures of a league.
class UiProfileSlotParent : public Component {
 public:
  Ref<Image> leagueIcon;
  Ref<Label> leagueText;
  Ref<SceneObject> iconParent;
  FIELDS(leagueIcon, leagueText, iconParent)
};

// Shows a frame that can be won, around the player's picture, with a mark on the frame that he has.
class UiProfileFrameView : public Component {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Label> nameText;
  Ref<SceneObject> ownMark;
  FIELDS(golfUserProfile, nameText, ownMark)

  void Initialize(const golf::TbProfileLayoutItem& frame);
};

// The board on which the player chooses his picture, and sees which frames there are.
class UiProfileImageChangeBoard : public Component {
 public:
  Ref<Label> title;
  std::vector<Ref<UiSliceTab>> tabs{2};
  std::vector<Ref<SceneObject>> tabObjects{2};
  Ref<SceneObject> scrollViewParent;
  Template<UiProfileSlotParent> slotParentTemplate;
  Template<UiProfileSlot> slotTemplate;
  Ref<SceneObject> frameParent;
  Template<UiProfileFrameView> frameTemplate;
  Ref<Button> changeButton, closeButton;
  FIELDS(title, tabs, tabObjects, scrollViewParent, slotParentTemplate, slotTemplate, frameParent, frameTemplate,
         changeButton, closeButton)

  void OnClickTab(std::size_t index);
  void OnClickSlot(std::int32_t index);
  std::int32_t Selected() const { return _currentSelectedIdx; }

  void OnWake() override;
  void OnEnable() override;

 private:
  void makeSlots();
  void makeFrames();
  void addSlot(SceneObject& parent, std::int32_t index);
  void showLocks();
  static void announceNewPictures();

  std::map<std::int32_t, Ref<UiProfileSlot>> _profileSlots;
  std::int32_t _currentSelectedIdx = 0;
};

// A badge on the way to the pictures, while there are some that the player hasn't seen.
class UiProfileChangeRedDot : public Component {
 public:
  void SetMyProfile(bool isMine);
  void CheckActive();
  void OnWake() override;

 private:
  bool _isMyProfile = false;
};

// Celebrates a new frame for the player's picture.
class UiProfileFrameGetDirection : public Component {
 public:
  Ref<UiGolfUserProfile> golfUserProfile;
  Ref<Label> profileName;
  Ref<Image> profileFrame;
  Ref<Button> closeButton;
  FIELDS(golfUserProfile, profileName, profileFrame, closeButton)

  // Shows a reward; does nothing when that is no frame.
  void Initialize(const Reward& reward);

  void OnWake() override {
    Listen(closeButton->Clicked, [this] { SetActive(false); });
  }

 private:
  Subscription _change;  // replaces the old frame by the new one
};
