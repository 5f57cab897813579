/*
 * Spreads word of great shots and collects congratulations for them. Brag adds a feat to _brags,
 * gossip makes one up for a neighbour now and then, and Tell hands each feat once to a friend who
 * asks. Congratulations wait in _applause under the id of whoever made the shot, until Tell gives
 * them out and empties the list.
 */
#include "peers/game/News.hpp"

#include <algorithm>
#include <utility>

#include "engine/text/Text.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/ClanBook.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Players.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

void News::Tell(AliveRes& answer, const std::vector<std::int64_t>& inHisMatch) {
  // Comes first, so that a feat made up now is already told in this answer.
  gossip(inHisMatch);
  for (Feat& brag : _brags) {
    const bool isFriend = std::ranges::count(_player.Friends, brag.News.UserSocial->Suid) > 0;
    // The order matters: only a friend is put into Told, and the insertion succeeds just once for
    // each player.
    if (isFriend && brag.Told.insert(_player.Id).second) add(answer.Congratulations, brag.News);
  }
  for (const std::int64_t id : std::exchange(_applause[_player.Id], {})) add(answer.Congratulator, _players.CardOf(id));
}

// Tells others of a player's great shot. Neighbours who are online congratulate at once.
void News::Brag(std::int64_t player, std::int32_t score, std::int32_t hole) {
  using PinewickRTNetClass::ParResult;
  if (score != Number(ParResult::HOLE_IN_ONE) && score != Number(ParResult::ALBATROSS)) return;
  SocialCongratulation& news = _brags.emplace_back().News;
  const Neighbour* const neighbour = Neighbour::Find(player);
  // A neighbour has no running match to look at, so his mode is fixed and his tour follows from
  // his trophies. For anyone else the mode and tour of _player are used.
  news.Mode = std::int16_t(Number(neighbour ? ZRGameMode::ONE_VS_ONE : _player.Mode));
  news.TourId = std::uint16_t(neighbour ? _tables.HighestTour(neighbour->Trophies()) : _player.Tour);
  news.HoleId = std::uint16_t(hole);
  news.ParResult = std::int8_t(score);
  news.UserSocial = _players.CardOf(player);
  // The count of feats tells apart those of the same moment: at time 50 with 3 feats the id is
  // 50003.
  news.UniqueId = now() * 1'000 + std::int64_t(_brags.size());
  // Clan chat and instant applause are only for real players' shots.
  if (neighbour) return;
  if (KeptClan* const clan = _book.ClanOf(player)) {
    _book.WriteChat(*clan, eClanMessageType::CongraturationsPlay,
                    FormatText("{0}|{1}|{2}|{3}", news.Mode, news.TourId, hole, score), player);
    _book.Keep();
  }
  // The player must be known to _players here.
  for (const std::int64_t id : _players.Find(player)->Friends) {
    if (Neighbour::Find(id) && _players.StateOf(id) != 0) _applause[player].push_back(id);
  }
}

// Now and then tells of a friend among the neighbours who has had luck. A player who still learns to play isn't
// disturbed.
void News::gossip(const std::vector<std::int64_t>& inHisMatch) {
  using enum PinewickRTNetClass::ParResult;
  constexpr std::int64_t pause = 3 * Day, first = 40;
  constexpr std::pair<std::int32_t, PinewickRTNetClass::ParResult> luck[] = {
      {1002, HOLE_IN_ONE}, {1008, HOLE_IN_ONE}, {1003, ALBATROSS}, {1005, HOLE_IN_ONE}, {1009, ALBATROSS}};
  if ((_player.Flags & Number(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR)) == 0) return;
  if (_player.NextGossip == 0) _player.NextGossip = now() + first;
  if (now() < _player.NextGossip) return;
  // Set before friends are looked for, so if none is online the next chance also comes only after
  // the full pause.
  _player.NextGossip = now() + pause;
  // Friends in the player's own match are left out: he sees what they do.
  std::vector<std::int64_t> others;
  for (const std::int64_t one : _player.Friends) {
    const bool isHere = std::ranges::count(inHisMatch, one) > 0;
    if (Neighbour::Find(one) && _players.StateOf(one) != 0 && !isHere) others.push_back(one);
  }
  if (others.empty()) return;
  // The turns go round the friends, and each full round moves the shot on by one. With 3 friends,
  // turn 4 gives who = 1 and round = 1, so the shot is luck[2], the albatross on hole 1003.
  const auto turn = std::size_t(_player.Gossips++), who = turn % others.size(), round = turn / others.size();
  const auto& [hole, score] = luck[(who + round) % std::size(luck)];  // the same friend has another shot each time
  // All his friends have heard of it if another player was told first.
  const auto isTold = [one = others[who], hole](const Feat& brag) {
    return brag.News.UserSocial->Suid == one && brag.News.HoleId == hole;
  };
  if (std::ranges::none_of(_brags, isTold)) Brag(others[who], Number(score), hole);
}

void News::Answer(GameRules& rules) {
  rules.On<RewardCongratulationReq, RewardCongratulationRes>([this](const auto& asked, auto& answer) {
    const auto brag = std::ranges::find(_brags, asked.UniqueId, [](const Feat& one) { return one.News.UniqueId; });
    // An unknown feat and one that this player has already congratulated get the same refusal, so
    // the gold is paid once for each feat.
    if (brag == _brags.end() || !brag->Congratulators.insert(_player.Id).second) {
      return void(answer.Result = Result::CongratulationRewardTimeExpired);
    }
    // The amount depends on the highest tour of the player who congratulates, not on that of the
    // one who made the shot.
    const std::int32_t gold = FindRow(_tables.Tours, _player.HighestTour())->CongratulationGoldRewards;
    _player.Gold += gold;
    _applause[brag->News.UserSocial->Suid].push_back(_player.Id);
    answer.UniqueId = asked.UniqueId;
    answer.GetGold = std::int16_t(gold);
    answer.TotalGold = _player.Gold;
  });
}
