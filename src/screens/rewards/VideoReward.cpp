#include "screens/rewards/VideoReward.hpp"

#include "ui/PopupManager.hpp"

void VideoReward::Offer(const std::string&, Callback<>) {
  PopupManager::Instance()->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE", "AD_PLAY_IMPOSSIBLE");
}
