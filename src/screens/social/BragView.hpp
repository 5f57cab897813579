#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Social.hpp"
#include "screens/social/SocialNews.hpp"
#include "screens/social/SocialNewsCard.hpp"
#include "ui/UiGolfUserProfile.hpp"

// Somebody has made an albatross or a hole in one.
class BragViewModel : public SocialNews<PinewickCommon::SocialCongratulation> {
 public:
  BragViewModel();
};

// Who it was and where. Congratulating him brings gold.
class BragView : public SocialNewsCard<PinewickCommon::SocialCongratulation, BragViewModel> {
 public:
  Ref<SceneObject> holeIn, albatross;
  Ref<UiGolfUserProfile> profile;
  Ref<Label> nickName;
  Ref<Label> tourInfo;  // with the parameter "0"
  Ref<Label> holeInfo;  // with the parameters "0" for the hole and "1" for its par
  Ref<Button> congratulateButton;
  FIELDS(holeIn, albatross, profile, nickName, tourInfo, holeInfo, congratulateButton, inOutDurationSec, displaySec)

  void OnButtonClicked();

 protected:
  void OnAwake() override;
  bool fill(const PinewickCommon::SocialCongratulation& news) override;

 private:
  Maybe<PinewickCommon::SocialCongratulation> saveData;  // that is shown
};

// Out of the way while the player draws the club back to putt.
class BragViewLink : public SocialNewsLink<BragViewModel, BragView> {
 public:
  void OnWake() override;
};
