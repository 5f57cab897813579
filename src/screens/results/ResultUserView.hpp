#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/results/UiResultBoardBase.hpp"

class UiGolfUserProfile;

// A player's row on a board of results. Each kind of row shows what it has room for.
class ResultUserView : public Component {
 public:
  using ZRGameResult = PinewickRTNetClass::ZRGameResult;
  using UserSocialDetail = PinewickCommon::UserSocialDetail;
  using Results = UiResultBoardBase::Results;
  using Rank = UiResultBoardBase::Rank;

  static constexpr Color Won{1, 0.92156863f, 0.015686275f, 1}, Lost{1, 0, 0, 1};  // colours for gold

  Ref<Image> winnerIcon;
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Label> userIDText;
  Ref<Label> bottomText1;  // strokes, or the distance to the pin
  Ref<Label> bottomText2;  // gold
  Ref<SceneObject> maskObject;
  Ref<Label> maskText;  // why the player has no result
  Ref<Image> rankText;  // a badge with the place
  Ref<SceneObject> retireMask;
  Ref<SceneObject> emoticonSpawnPos;
  Ref<Button> userBagInfoButton;
  FIELDS(winnerIcon, uiGolfUserProfile, userIDText, bottomText1, bottomText2, maskObject, maskText, rankText,
         retireMask, emoticonSpawnPos, userBagInfoButton)

  // --- Who it is, and how he did. One of these comes first.
  // Somebody of this match, who left it, or of the one before. The row is hidden when nobody knows him.
  void InitNormalGameResult(const ZRGameResult& result);
  void InitNormalGameResult(const ZRGameResult& result, const PinewickRTNetClass::UserDisplyInfo& player);
  // Shows somebody without a result, such as a player who has given up.
  void InitNormalGameResult(const Maybe<UserSocialDetail>& player, std::int32_t trophies, std::int32_t shots);
  // Shows the distance to the pin. `others` are the results that it is compared with.
  void InitNearPinResult(const ZRGameResult& result, const Results& others);

  // --- More about it
  virtual void SetRank(const Rank& rank);
  virtual void SetBottomText2(std::int64_t amount, Color color);
  void SetReward(std::int64_t gold) { SetBottomText2(gold, gold < 0 ? Lost : Won); }
  // `counts` are the strokes of all players, the least first.
  virtual void SetShotCountColor(const std::vector<std::int32_t>& counts, std::int32_t mine);
  virtual void SetPrepareNearPin() {}  // says that the player goes on near the pin
  // Says why the player has no result, once the winner has been celebrated.
  virtual void SetMaskText(const std::string& text);
  void SetRetired();  // says that he has left
  void ShowRetireMask(bool show) { retireMask->SetActive(show); }
  void ShowWinnerIcon(bool show);
  void WhenWinnerDirectionEnd() { maskObject->SetActive(_showRetireFlag); }

  std::int64_t UID() const { return _uid; }
  Vector3 GoldDirectionStartPosit() const;  // where the player's gold starts to fly, in the world
  void OnClickUserBagInfo();

  void OnWake() override;

 protected:
  virtual void SetPlayerBasicInfo(const UserSocialDetail& player);
  virtual void SetResultInfo(const ZRGameResult* result);  // null for none
  virtual void SetBottomText1ShotCount(std::int32_t shots, bool isHoleOut);
  virtual void SetBottomText1ShotCount(const ZRGameResult& result);
  virtual void SetNearPinDistance(float distance, const Results& others);
  // Whether somebody else's ball lies as near, as far as a player can see.
  bool IsSameDistance(float distance, const Results& others) const;

  std::int64_t _uid = 0;

 private:
  void showPlayer(const UserSocialDetail& player, std::int32_t trophies);

  bool _showRetireFlag = false;
  float _nameSize = 0;  // of a name that has room; known from the first one on
  Maybe<ZRGameResult> _userBagGameResult;
  Maybe<UserSocialDetail> _userBagUserSocialDetail;
};
