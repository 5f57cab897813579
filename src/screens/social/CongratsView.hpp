#pragma once

#include "engine/ui/Label.hpp"
#include "protocol/common/Social.hpp"
#include "screens/social/SocialNews.hpp"
#include "screens/social/SocialNewsCard.hpp"
#include "ui/UiGolfUserProfile.hpp"

// News that others congratulate the player on an albatross or a hole in one.
class CongratsViewModel : public SocialNews<PinewickCommon::UserSocialDetail> {
 public:
  CongratsViewModel();
  // Takes the next congratulation. After the last one the model is hidden, so a new one cuts nobody short.
  Maybe<PinewickCommon::UserSocialDetail> Dequeue() override;
};

class CongratsView : public SocialNewsCard<PinewickCommon::UserSocialDetail, CongratsViewModel> {
 public:
  Ref<UiGolfUserProfile> profile;
  Ref<Label> nickName;
  Ref<Label> message;
  FIELDS(profile, nickName, message, inOutDurationSec, displaySec)

 protected:
  bool fill(const PinewickCommon::UserSocialDetail& news) override;
};

class CongratsViewLink : public SocialNewsLink<CongratsViewModel, CongratsView> {};
