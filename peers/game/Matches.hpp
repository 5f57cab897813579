#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "peers/BattleWorld.hpp"
#include "peers/game/ActivePlayer.hpp"
#include "peers/game/Challenges.hpp"

class ClanBook;
struct GameFeatures;
namespace golf {
struct TbMission;
}
namespace PinewickGame {
struct BattleConnectReq;
}
namespace PinewickRTNetClass {
struct ZRGameResult;
}

// Matches: who may play one, what it costs, and what it brings. Nearly every feature has a part in that.
class Matches {
 public:
  Matches(ActivePlayer& player, ClanBook& book, GameFeatures& features, std::uint16_t battlePort)
      : _player(player), _book(book), _features(features), _battlePort(battlePort) {}
  void Answer(GameRules& rules);

  bool IsPlaying(std::int64_t player) const { return _playing.contains(player); }
  std::vector<std::int64_t> RivalsOf(std::int64_t player) const;

  // How the match of the player differs from others of its mode.
  struct Terms {
    float Mercy = 0;
    Maybe<Challenges::Limits> Limits;
    void Change(BattleWorld::Rules& rules) const;
  };
  Terms Describe(PinewickRTNetClass::RsGameRoomInfo& room);
  void Describe(PinewickRTNetClass::ZRPlayerInfo& player);
  void Begin(std::int64_t player, const std::vector<std::int64_t>& everybody);
  void Leave(std::int64_t player);
  void ReturnStake();
  void RecallMissions(std::int64_t player, PinewickRTNetClass::RsGameRoomInfo& room) const;
  void EndShot(std::int64_t player, const BattleWorld::Shot& shot);
  bool EndHole(std::int64_t player, std::int32_t overPar);  // whether this changes what is kept of the player
  void End(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t hole, std::int32_t sharing);
  void AddPrizes(PinewickRTNetClass::ZRGameResult& result, std::int32_t players, std::int32_t sharing,
                 PinewickCommon::ZRGameMode mode, std::int32_t tour) const;

 private:
  struct Match {
    PinewickCommon::ZRGameMode Mode{};
    std::int32_t Tour = 0;
    std::vector<std::int64_t> Others;
    std::int32_t PerfectShots = 0;  // perfect full swings
    Maybe<std::int32_t> OverPar;    // strokes over par on the last hole
  };
  PinewickGame::Result enterCompetition(const PinewickGame::BattleConnectReq& asked);
  void payForCompetition();
  void endCompetition(PinewickRTNetClass::ZRGameResult& result);
  bool isDone(const golf::TbMission& mission, const Match& match) const;
  std::int32_t endMissions(const Match& match, PinewickRTNetClass::ZRGameResult& result) const;
  void takeGold(PinewickRTNetClass::ZRGameResult& result, std::int32_t fromMissions);
  void takeTrophies(PinewickRTNetClass::ZRGameResult& result);

  ActivePlayer& _player;
  ClanBook& _book;
  GameFeatures& _features;
  const std::uint16_t _battlePort;
  const GameTables& _tables = _player.Tables;
  std::map<std::int64_t, Match> _playing;  // matches to which players may come back
};
