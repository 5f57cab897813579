#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Social.hpp"
#include "screens/social/SocialNews.hpp"
#include "screens/social/SocialNewsCard.hpp"
#include "ui/UiGolfUserProfile.hpp"

// News that somebody has made an albatross or a hole in one.
class BragViewModel : public SocialNews<PinewickCommon::SocialCongratulation> {
 public:
  BragViewModel();
};

// Tells who has made that shot and where. Congratulating him brings gold.
class BragView : public SocialNewsCard<PinewickCommon::SocialCongratulation, BragViewModel> {
 public:
  Ref<SceneObject> holeIn, albatross;
  Ref<UiGolfUserProfile> profile;
  Ref<Label> nickName;
  Ref<Label> tourInfo;  // the parameter "0" is the tour
  Ref<Label> holeInfo;
  Ref<Button> congratulateButton;
  FIELDS(holeIn, albatross, profile, nickName, tourInfo, holeInfo, congratulateButton, inOutDurationSec, displaySec)

  void OnButtonClicked();

 protected:
  void OnAwake() override;
  bool fill(const PinewickCommon::SocialCongratulation& news) override;

 private:
  Maybe<PinewickCommon::SocialCongratulation> _saveData;  // the news that is shown
};

// Puts the card into a match. It stays away while the player draws the club back to putt.
class BragViewLink : public SocialNewsLink<BragViewModel, BragView> {
 public:
  void OnWake() override;
};
