/*
 * Turns a reward into what screens draw: pictures, text keys, amounts, club data and the colour of
 * its light. The functions keep no state and branch on the type first, because the type decides
 * whether Index means a club, a ball or a ticket kind. A name, grade or sprite that can't be found
 * comes back as an empty text, 0 or an empty sprite.
 */
#include "screens/rewards/RewardLook.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "ui/ViewModelContainer.hpp"

Sprite RewardLook::Picture(const Reward& reward) {
  const auto& pictures = CommonResourceContainer::Instance();
  if (reward.Type == REWARD_TYPE::TICKET) {
    return pictures->GetTicketItemTypeSprite(PinewickCommon::TicketKind(reward.Index));
  }
  // Medals are the exception among the rewards here: their picture follows from grade, step and
  // rank in tournamentMedalData, not from Index.
  if (reward.Type != REWARD_TYPE::TOURNAMENT_MEDAL) return pictures->GetRewardIcon(reward.Type, reward.Index);
  const TournamentMedalData& medal = reward.tournamentMedalData;
  return pictures->GetMedalSprite(medal.grade, medal.step, medal.rank);
}

Sprite RewardLook::Frame(const Reward& reward) {
  const auto& pictures = CommonResourceContainer::Instance();
  return reward.Type == REWARD_TYPE::CLUB ? pictures->GetClubFramebyIdx(reward.Index)
                                          : pictures->GetItemFrame(reward.Type);
}

std::string RewardLook::NameTerm(const Reward& reward) {
  TableManager& tables = TheTables();
  if (reward.Type == REWARD_TYPE::CLUB) {
    const auto club = tables.ClubDatas.Find(reward.Index);
    return club ? club->ClubNameTerm : "";
  }
  // Types other than club and ball use the name of their enum value as the text key, so renaming a
  // value also changes the key that is looked up.
  if (reward.Type != REWARD_TYPE::BALL) return EnumName(reward.Type);
  const auto ball = tables.BallDatas.Find(reward.Index);
  return ball ? ball->BallName.OrEmpty() : "";
}

std::string RewardLook::AmountText(const Reward& reward) {
  return FormatText(IsGold(reward.Type) ? "{0:n0}" : "x{0}", reward.Amount);
}

bool RewardLook::IsChest(REWARD_TYPE type) {
  return type == REWARD_TYPE::BOX || type == REWARD_TYPE::ChestRandom || type == REWARD_TYPE::ChestRandomUpTour;
}

Ptr<ItemClub> RewardLook::ClubWith(const Reward& reward) {
  if (reward.Type != REWARD_TYPE::CLUB) return nullptr;
  const Ptr<ItemClub> known = TheModels().SafeResolve<BagViewModel>()->TryGetValue(reward.Index);
  // A negative count means that the bag lists the club without cards of the player's. Zero or more
  // is a real count, and the bag's own object is returned.
  if (!known || known->Count() >= 0) return known;
  // Builds a separate club from the same row, so the entry in the bag stays untouched. A reward of
  // 5 cards calls Update(1, 5) on it.
  const auto club = Ptr<ItemClub>::Make(known->Row());
  club->Update(1, reward.Amount);
  return club;
}

std::int32_t RewardLook::ClubGrade(const Reward& reward) {
  const auto clubs = TheTables().ClubDatas();
  if (reward.Type != REWARD_TYPE::CLUB || !clubs) return 0;
  return clubs->TryGetClubGrade(reward.Index).ValueOr(0);
}

Color RewardLook::Light(const Reward& reward) {
  constexpr Color white{1, 1, 1, 1}, golden{1, 0.85f, 0.35f, 1}, blue{0.5f, 0.83f, 1, 1}, purple{0.85f, 0.6f, 1, 1};
  switch (reward.Type) {
    case REWARD_TYPE::CLUB:
      // Common clubs end up white, and so do unknown ones, for which ClubGrade() gives 0.
      return ClubGrade(reward) == Number(CLUBTYPE::epic)   ? purple
             : ClubGrade(reward) == Number(CLUBTYPE::Rare) ? golden
                                                           : white;
    case REWARD_TYPE::GEM:
      return blue;
    case REWARD_TYPE::BALL:
      return white;
    default:
      return golden;
  }
}

Sprite RewardLook::FindByWord(const std::vector<Sprite>& sprites, std::string_view word) {
  // Both sides are put in lower case, so "epic" finds a sprite named "Card_EPIC". If several names
  // contain the word, the order of the list decides; an empty word matches the first sprite.
  const auto found = std::ranges::find_if(
      sprites, [&](const Sprite& sprite) { return ToLower(sprite.Name).find(ToLower(word)) != std::string::npos; });
  return found != sprites.end() ? *found : Sprite();
}
