#pragma once

#include <array>
#include <cstdint>

#include "engine/DateTime.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/PremiumPassState.hpp"
#include "protocol/Reward.hpp"
#include "tables/Table.hpp"

namespace golf {
struct TbPremiumPass;
}
namespace PinewickCommon {
struct PremiumQuestRefresh;
}
namespace PinewickGame {
struct PremiumPassDataRes;
struct PremiumPassSeasonRes;
struct PremiumPassTierRewardItemRes;
}  // namespace PinewickGame

// The premium pass: its season, the points that the player has, the passes that he owns and the rewards that he took.
// It follows the answers of the game server by itself. Each tier has a reward on three tracks: a free one, and one for
// each pass. The last tier gives its rewards again and again, for points beyond it.
class PremiumPassModel : public Singleton<PremiumPassModel> {
 public:
  using Track = PinewickCommon::ePrimiumPassRewardType;
  using Pass = PinewickCommon::ePrimiumPassType;
  static constexpr std::array Tracks{Track::BASIC, Track::GOLD, Track::FLATINUM};

  PremiumPassModel();
  ~PremiumPassModel() override;

  // Asks for the season, and then for the points, passes and rewards that the player has in it.
  static void Refresh();
  Signal<> WhenChanged;
  const Ptr<PinewickGame::PremiumPassSeasonRes>& Season() const { return _season; }
  const Ptr<PinewickGame::PremiumPassDataRes>& Data() const { return _data; }  // none before the server has told

  // Of the running season; null for none.
  const Table<golf::TbPremiumPass>* Tiers() const;
  static Reward RewardOf(const golf::TbPremiumPass& tier, Track track);
  bool Owns(Track track) const;
  bool IsReached(const golf::TbPremiumPass& tier) const;
  // The whole reward of the tier on this track.
  bool IsTaken(const golf::TbPremiumPass& tier, Track track) const;
  std::int32_t Earned(const golf::TbPremiumPass& tier, Track track) const;  // and not taken; also without the pass
  std::int32_t CanTake(const golf::TbPremiumPass& tier, Track track) const {
    return Owns(track) ? Earned(tier, track) : 0;
  }
  std::int32_t CountRewards() const;  // that can be taken, on all tiers
  bool IsComplete() const;            // more points would bring nothing, whatever pass he has

  // How often the last tier gives its reward.
  struct Bonus {
    std::int32_t Taken = 0, Most = 0;
  };
  Bonus BonusOf(Track track) const;

  // Whether quests of this kind count for the player.
  bool DoesQuest(PinewickCommon::PremiumQuestType type) const;
  // Until there are other quests of this kind.
  TimeSpan QuestTime(PinewickCommon::PremiumQuestType type) const;

  static PremiumPassState StateOf(const PinewickGame::PremiumPassSeasonRes& season);
  static Pass PassOf(std::int32_t shopIndex);
  static Track TrackOf(Pass pass) { return pass == Pass::GOLD ? Track::GOLD : Track::FLATINUM; }

 protected:
  void OnInstance() override;

 private:
  std::int32_t step() const;  // points for a reward beyond the last tier
  std::int32_t usedPoints(Track track) const;
  void noteEnd(const PinewickCommon::PremiumQuestRefresh& quests);
  void take(const PinewickGame::PremiumPassTierRewardItemRes& answer);

  Ptr<PinewickGame::PremiumPassSeasonRes> _season;
  Ptr<PinewickGame::PremiumPassDataRes> _data;
  OrderedMap<PinewickCommon::PremiumQuestType, TimeSpan> _questEnds;  // by Time::Real
  std::int32_t _bonusFrom = 0;  // the points when the server told last; what is bought counts from its next answer
  Subscriptions _subscriptions;
};
