#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/RoutineSlot.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Social.hpp"
#include "screens/competition/UiTournamentUserInfo.hpp"

class UiGolfUserProfile;
namespace PinewickGame {
struct TournamentWorldBestRes;
}

// One of the best players of a season that is over.
struct BestPlayer {
  std::int32_t Group = 0;  // the player's grade or level
  std::int32_t Rank = 0;
  std::int64_t Suid = 0;
  PinewickCommon::UserSocialDetail Card;
};

class UiBestPlayerView : public Component {
 public:
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Image> medal;
  Ref<Label> userNameText;
  Ref<Button> button;
  FIELDS(uiGolfUserProfile, medal, userNameText, button)

  void Initialize(const BestPlayer& player, const Callback<BestPlayer>& tapped);
  void OnWake() override;

 private:
  BestPlayer _player;
  Callback<BestPlayer> _tapped;
};

// Shows the best players of one grade, side by side.
class UiBestPlayerGroup : public Component {
 public:
  Ref<Image> frame;  // has the colours of the grade
  Ref<Label> groupName;
  std::vector<Ref<UiBestPlayerView>> players{3};
  FIELDS(frame, groupName, players)

  void Initialize(std::int32_t group, const std::string& name, const std::vector<BestPlayer>& best,
                  const Callback<BestPlayer>& tapped);
};

// Shows the best players of a season: of tournaments by grade, of the near-pin challenge by level, the highest first.
class UiBestPlayersPopup : public Component {
 public:
  Ref<Label> title;
  Ref<Image> seasonIcon;
  std::vector<Ref<UiBestPlayerGroup>> groups{4};
  Ref<Button> closeButton;
  FIELDS(title, seasonIcon, groups, closeButton)

  // Shows the players in their groups. Groups without players are left out.
  void Initialize(const std::vector<BestPlayer>& best, const std::function<std::string(std::int32_t group)>& nameOf,
                  Callback<BestPlayer> tapped);
  Callback<> WhenClosed;

  void OnWake() override;
};

// The button that opens the best players of the last tournament. Once a season they also come without a tap.
class UiTournamentRankButton : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)

  bool IsOnShow() const { return _popup && _popup->Object().IsActive(); }

  void OnWake() override;
  void OnEnable() override;

 private:
  void whenReceiveTournamentWorldBest(const PinewickGame::TournamentWorldBestRes& answer);
  Routine showAlone(std::string seen);
  RoutineSlot _showing;
  std::vector<BestPlayer> _best;
  Ref<UiBestPlayersPopup> _popup;
  Ref<UiTournamentUserInfo> _info;
};
