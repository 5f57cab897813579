/*
 * Asks for an in-house video first and turns to the ad networks only when that reports anything
 * but a granted reward, with the same placement and callback.
 */
#include "screens/rewards/VideoReward.hpp"

#include "sdk/InHouseAd.hpp"
#include "ui/AdManager.hpp"

using Norvik::InHouseAd;

void VideoReward::Offer(const std::string& placement, Callback<> reward) {
  InHouseAd::ShowInHouseAd(placement, [placement, reward](InHouseAd::InHouseAdStatus status) {
    if (status == InHouseAd::InHouseAdStatus::RewardGranted) return reward();
    if (!AdManager::CanSeeAd()) return AdManager::ShowCantSeeAdPopup();
    AdManager::Instance()->PlayAd(placement, reward);
  });
}
