/*
 * Offers packages in popups, one after the other, when the player is back home from a game.
 * OnInstance follows the scenes, whenHome waits for shop data, and offerNewTour picks a package
 * and queues it. Dequeue asks HomeNews for a turn, showNext then opens the popup, and its closing
 * calls Dequeue again until _waiting is empty. Leaving home drops the offers that still wait.
 */
#include "screens/shop/ShopPackagePopupContoller.hpp"

#include "engine/Stream.hpp"
#include "screens/home/CourseModel.hpp"
#include "screens/home/HomeNews.hpp"
#include "screens/home/UiMenu_HomeModel.hpp"
#include "screens/shop/IAPController.hpp"
#include "screens/shop/PackagePopupModels.hpp"
#include "screens/shop/SpecialGoldViewModel.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

using PinewickCommon::ShopCategory;

static CourseModel& courses() { return *TheModels().SafeResolve<CourseModel>(); }

void ShopPackagePopupContoller::OnInstance() {
  const Ref<SceneControler>& scenes = SceneControler::Instance();
  const Ptr<SceneBase> home = scenes ? scenes->GetScene(SCENE_TYPE::HOME) : nullptr;
  const Ptr<SceneBase> game = scenes ? scenes->GetScene(SCENE_TYPE::GAME) : nullptr;
  if (!home || !game) return;
  // Stays set from the first game on: the home screen at the start brings no offers, later returns
  // do.
  _scenes += game->WhenOnReadyFinished.Subscribe([this] { _hasPlayed = true; });
  _scenes += home->WhenOnReadyFinished.Subscribe([this] {
    if (_hasPlayed) whenHome();
  });
  _scenes += home->WhenSceneExit.Subscribe([this](SCENE_TYPE) {
    _waiting.clear();
    _atHome.Clear();
  });
  _scenes += IAPController::Instance().WhenBuySuccess.Subscribe([this](auto) { Dequeue(); });
}

void ShopPackagePopupContoller::whenHome() {
  const auto deals = TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  const auto isKnown = [](int changes) { return changes > 0; };
  _isCelebrated = _hasLooked = false;
  _atHome.Clear();
  _atHome += courses().WhenUnlockAni.Subscribe([this](bool begins) {
    if (begins) return;
    _isCelebrated = true;
    // Whichever comes second, the celebration or the look at the deals, clears the tour. Clearing
    // it here before offerNewTour has run would take away the UnlockTour that it reads.
    if (_hasLooked) courses().ClearUnlockTour();
    Dequeue();
  });
  // Values of 0 or less are passed over. First lets only one signal through, so later changes
  // during the same stay at home don't start another offer.
  _atHome += Stream(deals->WhenShopDatasChanged).Filter(isKnown).First().Subscribe([this](int) { offerNewTour(); });
}

// The package of the highest tour that the player may enter now.
static Ptr<ShopTourDealEx> packageFor(std::int32_t newTour) {
  Ptr<ShopTourDealEx> best;
  for (const auto& deal : PackagePopups::DealsOf(ShopCategory::TourDeal, TourDealCategory::TourOpenPackage)) {
    const std::int32_t tour = deal->ShopData->DisplayUnlockTour();
    // With newTour 5 and deals for 3, 5 and 7, the 3 is taken, then replaced by 5, while 7 is too
    // high. Sold-out deals and tours below 1 are never chosen.
    if (!deal->IsSoldOut() && tour <= newTour && tour > (best ? best->ShopData->DisplayUnlockTour() : 0)) best = deal;
  }
  return best;
}

void ShopPackagePopupContoller::offerNewTour() {
  const std::int32_t newTour = courses().UnlockTour;
  // The exchange stores the new tour while comparing it with the old one, so a tour isn't offered
  // again at the next return. A negative value is stored too but never counts as new.
  const bool isNew = std::exchange(_lastTour, newTour) != newTour && newTour >= 0;
  const Ptr<ShopTourDealEx> deal = isNew ? packageFor(newTour) : nullptr;
  // When the player lands on the card of the new tour, the offers wait until the card has celebrated it.
  const auto home = TheModels().SafeResolve<UiMenu_HomeModel>();
  const bool isOnCard = home->NextDepth() != UiMenu_HomeModel::SelectDepth::Start;
  _hasLooked = true;
  if (_isCelebrated) courses().ClearUnlockTour();  // otherwise the new tour is kept for its card, which celebrates it
  if (deal) {
    TheModels().SafeResolve<TourOpenPackagePopupViewModel>()->SetTourDeal(deal->ShopIdx());
    Enqueue(Offer::TourOpenPackage);
  }
  // The offer is held back only when there is a deal, the player is on the card and the
  // celebration isn't over; the listener in whenHome then calls Dequeue. Without a deal, offers
  // already in _waiting may go on.
  if (!deal || !isOnCard || _isCelebrated) Dequeue();
}

static Ptr<IViewModel> popupOf(ShopPackagePopupContoller::Offer offer) {
  ViewModelContainer& models = TheModels();
  if (offer == ShopPackagePopupContoller::Offer::SpecialGold) return models.SafeResolve<SpecialGoldViewModel>();
  // Every offer except SpecialGold ends here, so a new kind with its own popup needs a check
  // above.
  return models.SafeResolve<TourOpenPackagePopupViewModel>();
}

void ShopPackagePopupContoller::Dequeue() {
  if (_waiting.empty()) return;
  _turn = HomeNews::Instance().Follow(HomeNews::Kind::Offer, [this] { showNext(); });
}

void ShopPackagePopupContoller::showNext() {
  // Checked again, as the turn may come later than Dequeue asked for it, and leaving home empties
  // _waiting in between.
  if (_waiting.empty()) return;
  // The offer leaves the set before its popup opens, so it isn't shown twice. The order of the set
  // decides which comes first, not the time of queuing.
  const Ptr<IViewModel> popup = popupOf(_waiting.extract(_waiting.begin()).value());
  popup->SetVisible(true);
  // Subscribed after the popup has been made visible, so that its hidden state from before isn't
  // taken for its closing. First makes each closing call Dequeue once.
  _popup =
      Stream(popup->VisibleProperty()).Filter([](bool visible) { return !visible; }).First().Subscribe([this](bool) {
        Dequeue();
      });
}
