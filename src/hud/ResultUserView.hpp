#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Label.hpp"
#include "protocol/battle/ResultPackets.hpp"

class Image;
class UiGolfUserProfile;

// A player on a result board.
class ResultUserView : public Component {
 public:
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;
  using PlayerCard = Maybe<PinewickRTNetClass::UserDisplyInfo>;

  Ref<Image> rankText;  // the badge
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Label> userIDText;
  Ref<Label> bottomText1;  // shots, or the distance to the pin
  Ref<Label> bottomText2;  // gold
  Ref<Label> trophyRewardText;
  Ref<Label> maskText;  // why there is no result
  FIELDS(rankText, uiGolfUserProfile, userIDText, bottomText1, bottomText2, trophyRewardText, maskText)

  // Both hide the row of somebody whom nobody knows any more.
  void InitNormalGameResult(const ZRGameResult& result, const PlayerCard& player, std::int32_t shots);
  void InitNearPinResult(const ZRGameResult& result, const PlayerCard& player, Vector3 hole);
  // Somebody who left before the end.
  void InitLeaver(const PlayerCard& player);

  void SetRank(std::int32_t rank);
  void SetReward(std::int64_t gold);

 private:
  bool showPlayer(const PlayerCard& player);
  void showTrophies(const ZRGameResult& result);
};
