/*
 * Puts another player's hole in one or albatross on a card and lets this player congratulate him
 * for gold. The model passes on the list of such news, its alert type and the id that tells the
 * items apart. Then fill shows one item and keeps a copy, whose id a tap sends to the server. The
 * gold flies in one of two ways: at home when the reply arrives, elsewhere at once with the tap.
 */
#include "screens/social/BragView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/UIInGameBase.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"

COMPONENT(BragView, "Home/Brag")
COMPONENT(BragViewLink)
LASTING_MODEL(BragViewModel)
HOME_POPUP(BragViewLink)
SCENE_POPUP(BragViewLink, InGameBase)
SCENE_POPUP(BragViewLink, Result)

using PinewickCommon::SocialCongratulation;
using PinewickRTNetClass::ParResult;

BragViewModel::BragViewModel()
    : SocialNews(&PinewickGame::AliveRes::Congratulations,
                 PinewickCommon::Communication::eSyncAlertType::CONGRATURATION,
                 [](const SocialCongratulation& news) { return news.UniqueId; }) {}

static bool isHome() { return SceneControler::IsIn(SCENE_TYPE::HOME); }

void BragView::OnAwake() {
  Listen(congratulateButton->Clicked, &BragView::OnButtonClicked);
  // Flies the sum that the server names, and only at home, since elsewhere OnButtonClicked has
  // already let gold fly. Without a particle maker or a gold counter in the scene nothing is
  // shown.
  Listen(Replies<PinewickGame::RewardCongratulationRes>(), [](const auto& reply) {
    const auto& goods = UiGoodsParticleMaker::Instance();
    const Ref<SceneObject> counter = UiGoodsParticleMaker::GetTargetTransform(REWARD_TYPE::GOLD);
    if (!reply.IsOk() || !isHome() || !goods || !counter) return;
    goods->SpawnBustParticle(counter->Position(), REWARD_TYPE::GOLD, reply.Message->GetGold, 0);
  });
  SocialNewsCard::OnAwake();
}

bool BragView::fill(const SocialCongratulation& news) {
  // A hole that isn't in the table makes the news unfit to show: false is returned before the card
  // or _saveData changes.
  const auto hole = TheTables().HoleDatas.Find(std::int32_t(news.HoleId));
  if (!hole) return false;
  _saveData = news;
  holeIn->SetActive(news.ParResult == Number(ParResult::HOLE_IN_ONE));
  albatross->SetActive(news.ParResult == Number(ParResult::ALBATROSS));
  const PinewickCommon::UserSocialDetail& who = news.UserSocial.OrEmpty();
  nickName->SetText(Verbatim(who.Nickname.OrEmpty()));
  profile->SetUserSocialDetail(who);
  // The tutorial has no number of its own here and is shown as tour 1.
  const std::int32_t tour = news.TourId == Number(PinewickCommon::ZRTourType::TUTORIAL) ? 1 : news.TourId;
  const bool isTournament = IsTournament(PinewickCommon::ZRGameMode(news.Mode));
  tourInfo->SetTerm(isTournament ? "MODE_3" : "USERPROFILE_POPUP_TOUR_FORMAT");
  tourInfo->SetParameter("0", tour);
  HoleInfoAndMiniMap::SetHoleInfoToText(hole->HoleNo, hole->Par, holeInfo, "#9A6400");
  // OnButtonClicked leaves the button disabled, so each new item has to enable it again.
  congratulateButton->SetInteractable(true);
  return true;
}

void BragView::OnButtonClicked() {
  if (!_saveData) return;
  // Disabled before the request goes out, so that a second tap can't send the same UniqueId while
  // the card slides away.
  congratulateButton->SetInteractable(false);
  PinewickGame::RewardCongratulationReq request;
  request.UniqueId = _saveData->UniqueId;
  TheNetwork().RequestProtocolToGameServer(request);
  // At home the server's answer lets the gold fly to where it is counted.
  if (!isHome()) {
    // Nothing waits for the reply here, so the sum comes from the highest tour the player has
    // unlocked, or is 100 when that tour has no row.
    const auto tour = TheTables().TourDatas.Find(TheUser().GetMaxUnLockTour());
    UiGoodsParticleMaker::Fly({REWARD_TYPE::GOLD, 0, tour ? tour->CongratulationGoldRewards : 100},
                              congratulateButton->Object());
  }
  slideOut();
}

void BragViewLink::OnWake() {
  SocialNewsLink::OnWake();
  if (const auto& match = UIInGameBase::Instance()) match->AddObjectToPuttingHideList(Object());
}
