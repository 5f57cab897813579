/*
 * Takes the server's answers to the requests of the bag, stores what they bring in TheUser(), and
 * raises the signals of TheNetwork() that the screens listen to. Upgrades and fittings raise their
 * signal even when refused, so a listener must cope with an empty item or a refused answer. A
 * refused change of club shows a message and raises nothing.
 */
#include "engine/host/Host.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "tables/lookups/tblStringEx.hpp"

using namespace PinewickGame;
using PinewickCommon::ClubFittingUseCurrencyType;

// After a refusal the client may know something wrong, so it loads everything anew.
static const Callback<> loadAgain = &ClientNetworkManager::RequestUserDataLoad;

static const PlainAnswer<ChoiceBallRes> choiceBall(&ClientNetworkManager::WhenReceiveChoiceBallRes, "ERROR");

static const AnswerHandler<UpgradeClubRes> upgradeClub([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer, "ERROR", loadAgain)) return TheNetwork().WhenClubUpgradeUpdate.Raise({});
  TheUser().Gold = answer->Gold;
  // Raised before the inventory takes the new item, so listeners can still compare with the old
  // state.
  TheNetwork().WhenClubUpgradeUpdate.Raise(answer->InventoryItem);
  TheUser().SetInventoryUserItem(answer->InventoryItem);
});

static void takeFitting(const FittingClubRes& answer) {
  PersonalUserData& player = TheUser();
  const auto& options = answer.FittingClubOptions.OrEmpty();
  // All options are stored under the club of the first one, so an answer is taken to concern a
  // single club.
  if (!options.empty()) player.SetClubFittingOptions(options.front().OrEmpty().ClubIdx, answer.FittingClubOptions);
  if (answer.UseCurrency == ClubFittingUseCurrencyType::FittingScrew) player.SetTicketItem(answer.ScrewResult);
  // The rest applies to payment in gold, which brings the new balance and the club along.
  if (answer.UseCurrency != ClubFittingUseCurrencyType::Gold || !answer.GoldResult) return;
  player.Gold = answer.GoldResult->Gold;
  player.SetInventoryUserItem(answer.GoldResult->Club);
  TheNetwork().WhenClubUpdate.Raise(answer.GoldResult->Club);
}

static const AnswerHandler<FittingClubRes> fittingClub([](const auto& answer, const auto&) {
  if (!AnswerSteps::IsRefused(*answer, "ERROR", loadAgain)) takeFitting(*answer);
  TheNetwork().WhenFittingClubRes.Raise(answer);
});

static const AnswerHandler<SetGolfBagClubRes> setGolfBagClub([](const auto& answer, const auto&) {
  if (IsError(answer->Result)) {
    return Host<GameHost>().Tell(GameText("ERROR"), "(" + EnumName(answer->Result) + ")");
  }
  if (!answer->GolfBagItem) return;
  auto& bags = TheUser().GolfBag;
  if (bags) {
    for (auto& club : *bags) {
      // A place in the bags is known by bag and club type together. Just its ItemUID is replaced,
      // and empty entries are passed over.
      const bool isPlace =
          club && club->BagIndex == answer->GolfBagItem->BagIndex && club->ClubType == answer->GolfBagItem->ClubType;
      if (isPlace) club->ItemUID = answer->GolfBagItem->ItemUID;
    }
  }
  TheNetwork().WhenSetGolfBagClub.Raise(answer->GolfBagItem);
});
