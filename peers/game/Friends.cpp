/*
 * Answers requests about a player's friends and keeps track of the rooms in which friends wait for
 * each other. Friendship is stored on both sides by `befriend`, which the rules for invitations
 * and deletion share. `HearOf` takes in news of rooms and files each as open or closed; `Tell`,
 * `RoomFor` and the rule for connecting read those maps. Connecting also notes the tour of the
 * room, which `TakeInvitation` hands out once.
 */
#include "peers/game/Friends.hpp"

#include <algorithm>
#include <utility>

#include "engine/text/ParseText.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "peers/Neighbours.hpp"
#include "peers/game/Calendar.hpp"
#include "peers/game/GameTables.hpp"
#include "peers/game/Leagues.hpp"
#include "peers/game/Players.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Result.hpp"

using namespace PinewickGame;
using namespace PinewickCommon;

// The player who asks is kept by whoever carries out the rule, so only the other one is saved
// here. A neighbour has no kept player, so `Find` gives null and the friendship stands in one list
// alone.
void Friends::befriend(std::int64_t player, bool isFriend) {
  const auto set = [isFriend](KeptPlayer& one, std::int64_t other) {
    // Erasing first keeps the list free of duplicates: befriending somebody twice only moves him
    // to the end.
    std::erase(one.Friends, other);
    if (isFriend) one.Friends.push_back(other);
  };
  set(_player, player);
  KeptPlayer* const other = _players.Find(player);
  if (!other) return;
  set(*other, _player.Id);
  _players.Save(player);
}

static void tellDuels(const KeptPlayer& player, Friend& with) {
  // Without a record of duels against this friend, the counts stay as they were in the fresh
  // `Friend`.
  const auto duels = std::ranges::find(player.Duels, with.FriendSuid, &KeptDuels::Rival);
  if (duels == player.Duels.end()) return;
  with.WinCount = duels->Won;
  with.LoseCount = duels->Lost;
  with.WinStreak = duels->WonInARow;
  with.LoseStreak = duels->LostInARow;
}

// --- Friends. The token of an invitation names the player, and behind him a neighbour: whoever opens his own link
// makes that one his friend.

void Friends::Answer(GameRules& rules) {
  answerInvitations(rules);
  rules.On<FriendListReq, FriendListRes>([this](const auto&, auto& answer) {
    answer.Friends.Emplace();
    for (const std::int64_t id : _player.Friends) {
      // This check also guards the dereference below: a known id that belongs to no neighbour has
      // to be a kept player.
      if (!_players.IsKnown(id)) continue;
      Friend one;
      one.FriendSuid = id;
      one.FriendDetail = _players.CardOf(id);
      one.FriendLeagueGrade = _leagues.GradeOf(id);
      if (const Neighbour* neighbour = Neighbour::Find(id)) {
        one.FriendTrophy = neighbour->Trophies();
      } else {
        one.FriendTrophy = _players.Find(id)->TotalTrophy();
      }
      tellDuels(_player, one);
      answer.Friends->push_back(one);
    }
  });
  rules.On<FriendPlayStateReq, FriendPlayStateRes>([this](const auto& asked, auto& answer) {
    answer.PlayStates.Emplace();
    for (const std::int64_t id : asked.Suids.OrEmpty()) {
      if (const std::int32_t state = _players.StateOf(id); state != 0)
        answer.PlayStates->push_back(UserPlayState{id, state});
    }
  });
  rules.On<FriendInviteTokenIssueReq, FriendInviteTokenIssueRes>([this](const auto&, auto& answer) {
    // Picks the first neighbour who isn't a friend yet. Player 7 with neighbour 12 gets "7-12";
    // once every neighbour is his friend, he gets "7-0".
    const auto stranger = std::ranges::find_if(
        Neighbour::All(), [this](const Neighbour& one) { return !std::ranges::count(_player.Friends, one.Id); });
    const std::int64_t neighbour = stranger == Neighbour::All().end() ? 0 : stranger->Id;
    answer.Token = std::to_string(_player.Id) + "-" + std::to_string(neighbour);
  });
  rules.On<FriendInviteAcceptReq, FriendInviteAcceptRes>([this](const auto& asked, auto& answer) {
    const std::string token = asked.Token.OrEmpty();
    // Without a dash, `find` gives the largest possible number. Cut down to the size, it makes the
    // whole token the first number, and `dash < token.size()` then tells whether there is a second
    // one.
    const std::size_t dash = std::min(token.find('-'), token.size());
    std::int64_t inviter = TryParseNumber<std::int64_t>(token.substr(0, dash)).ValueOr(0);
    // With "7-12", player 7 himself gets neighbour 12, and anybody else gets player 7. What can't
    // be parsed becomes 0 and is left to `IsKnown` to refuse.
    if (inviter == _player.Id && dash < token.size()) {
      inviter = TryParseNumber<std::int64_t>(token.substr(dash + 1)).ValueOr(0);
    }
    if (!_players.IsKnown(inviter) || inviter == _player.Id)
      return void(answer.Result = Result::FriendInviteTokenInvalid);
    befriend(inviter, true);
    answer.InviterSuid = inviter;
  });
  rules.On<FriendDeleteReq, FriendDeleteRes>([this](const auto& asked, auto& answer) {
    answer.FriendSuid = asked.FriendSuid;
    befriend(asked.FriendSuid, false);
    // Neither is invited by the other any more.
    for (auto& [id, one] : _rooms) {
      if (one.Room.Suid == asked.FriendSuid) std::erase(one.Invited, _player.Id);
      if (one.Room.Suid == _player.Id) std::erase(one.Invited, asked.FriendSuid);
    }
  });
  rules.On<FriendRewardsInfoReq, FriendRewardsInfoRes>(
      [this](const auto&, auto& answer) { answer.ReceivedRewardIds = _player.FriendRewards; });
  rules.On<GetFriendsRewardItemReq, GetFriendsRewardItemRes>([this](const auto& asked, auto& answer) {
    const auto row = FindRow(_tables.FriendsRewards, std::int32_t(asked.FriendRewardId));
    const bool isTaken = std::ranges::count(_player.FriendRewards, asked.FriendRewardId) > 0;
    // All refusals come before the first change. The id stays in the list of rewards taken, so
    // losing friends and finding new ones doesn't pay twice.
    if (!row || isTaken || std::int32_t(_player.Friends.size()) < row->FriendsCount) {
      return void(answer.Result = Result::ParameterError);
    }
    _player.FriendRewards.push_back(asked.FriendRewardId);
    answer.FriendRewardId = asked.FriendRewardId;
    _player.Grant({REWARD_TYPE(row->RewardType), row->RewardSubtype, row->RewardValue}, answer.ChestItem.Emplace());
    _player.TellGoods(answer);
  });
}

// --- Matches among friends

void Friends::Tell(AliveRes& answer) const {
  answer.Rooms.Emplace();
  for (const auto& [id, one] : _rooms) {
    if (std::ranges::count(one.Invited, _player.Id)) answer.Rooms->push_back(one.Room);
  }
}

// Reading also resets the tour to 0, so an invitation counts for one match only.
std::int32_t Friends::TakeInvitation() { return std::exchange(_invitedTo[_player.Id], 0); }

// The first player in the room is the one who has opened it.
void Friends::HearOf(const PinewickRTNetClass::RsGameRoomInfo& room) {
  const auto& players = room.arrPlayerInfo.OrEmpty();
  if (room.RoomState != ZRGameRoomState::WAIT || players.empty()) {
    // A room that was never known gives an empty node and changes nothing. Otherwise the room
    // moves over and replaces the last closed one of the same host.
    const auto closed = _rooms.extract(room.ulGameRoomUID);
    if (closed) _closedRooms[closed.mapped().Room.Suid] = closed.mapped();
    return;
  }
  OpenRoom& known = _rooms[room.ulGameRoomUID];
  // The first news of a waiting room counts. Taking in later news too would bring back invitations
  // that the deletion of a friend has erased.
  if (known.Room.RoomId != 0) return;
  known.Invited = room.InviteFriends.OrEmpty();
  known.Room.RoomId = room.ulGameRoomUID;
  known.Room.Host = "127.0.0.1";
  known.Room.Port = _battlePort;
  known.Room.Suid = players.front()->UserUID;
  if (const KeptPlayer* const host = _players.Find(known.Room.Suid)) {
    // A friend may have left his list since he has looked at it.
    std::erase_if(known.Invited, [host](std::int64_t id) { return std::ranges::count(host->Friends, id) == 0; });
  }
  known.Room.UserDetail = players.front()->UserDetail;
  // The last three digits of the room's id tell apart rooms heard of at the same moment: at
  // 1,700,000,000, room 123456 gets 1,700,000,000,456.
  known.Room.CreateTime = now() * 1'000 + std::int64_t(room.ulGameRoomUID % 1'000);
  known.Room.TourId = std::uint8_t(Number(room.byTourType));
  known.Room.GameMode = std::uint8_t(Number(room.byGameMode));
}

// The friend's room may be on another tour, but never costs the player more than he has agreed to, and nobody whom he
// invites is left out.
const FriendRoom* Friends::RoomFor(std::int64_t player, const PinewickRTNetClass::RsGameRoomInfo& wish) const {
  // A tour and mode without a row in the table of fees counts as free.
  const auto feeOf = [&](std::int32_t tour) { return _tables.Fees.TryGetValue(tour, wish.byGameMode).ValueOr(0); };
  for (const auto& [id, one] : _rooms) {
    const auto isThere = [&one](std::int64_t other) {
      return other == one.Room.Suid || std::ranges::count(one.Invited, other) > 0;
    };
    const std::vector<std::int64_t>& invited = wish.InviteFriends.OrEmpty();
    // The invitation must be mutual: the host has invited this player, and this player wishes for
    // the host.
    if (!std::ranges::count(one.Invited, player) || !std::ranges::count(invited, one.Room.Suid)) continue;
    if (!std::ranges::all_of(invited, isThere) || one.Room.GameMode != Number(wish.byGameMode)) continue;
    // Against a wish that costs 100, a room for 50 will do and one for 200 is passed over.
    if (feeOf(one.Room.TourId) > feeOf(Number(wish.byTourType))) continue;
    // The pointer leads into `_rooms`. It outlives the adding of other rooms, but not the closing
    // of this one.
    return &one.Room;
  }
  return nullptr;
}

void Friends::answerInvitations(GameRules& rules) {
  rules.On<FriendConnectReq, FriendConnectRes>([this](const auto& asked, auto& answer) {
    const auto offer = [&](const OpenRoom& one) {
      if (one.Room.Suid == asked.InviterSuid && std::ranges::count(one.Invited, _player.Id)) answer.Room = one.Room;
    };
    // Who comes too late is sent to the closed room: the battle server tells him in words that it isn't open any more.
    for (const auto& [host, one] : _closedRooms) offer(one);
    // A later match overwrites an earlier one, so open rooms must come after the closed ones to
    // win over them.
    for (const auto& [id, one] : _rooms) offer(one);
    if (!answer.Room) return void(answer.Result = Result::FriendUnknownError);
    _invitedTo[_player.Id] = answer.Room->TourId;
  });
}
