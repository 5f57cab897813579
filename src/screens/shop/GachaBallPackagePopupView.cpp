#include "screens/shop/GachaBallPackagePopupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(GachaBallSlot, "Shop/LuckyBall")
COMPONENT(GachaBallPackagePopup, "Home/GachaBallPackagePopup")
SCENE_VIEW(GachaBallPackagePopupView)

using Draw = GachaBallPackagePopupViewModel::SUB_CATEGORY;

static void playSound(const char* key) {
  if (const auto& sounds = SoundManager::Instance()) sounds->PlayEffectSound(key);
}

void GachaBallSlot::Show(const Reward& ball) {
  SetActive(true);
  icon->Sprite = ShopGoods::Picture(ball);
  nameText->SetText(ShopGoods::Name(ball));
  countText->SetText(ShopGoods::Amount(ball));
}

void GachaBallPackagePopup::Follow(const Ptr<Model>& model) {
  _model = model;
  const auto deals = ViewModelContainer::Instance().SafeResolve<ShopTourDealGroupViewModel>();
  const auto close = [model] { model->OnClickCloseButton(); };
  Listen(closeButton->Clicked, close);
  backButton->RegisterBackButtonEvent(close);
  Listen(buyOneButton->Clicked, [model] { model->Draw(Draw::Chance_1); });
  Listen(buyTenButton->Clicked, [model] { model->Draw(Draw::Chance_10); });
  Listen(model->WhenDrawn, [this](const Model::Balls& drawn) { _spin.Start(*this, spin(drawn)); });
  Listen(model->IsSpin, [this](bool) { enable(); });
  Listen(model->IsRefused, [this](bool) { enable(); });
  Listen(deals->WhenShopDatasChanged, [this](int) { enable(); });
  Listen(model->VisibleProperty(), [this](bool visible) {
    if (visible) open();
  });
}

void GachaBallPackagePopup::open() {
  for (const auto& [button, draw] : {std::pair(buyOneButton, Draw::Chance_1), {buyTenButton, Draw::Chance_10}}) {
    const auto item = Model::ItemOf(draw);
    button->SetActive(bool(item));
    if (item) button->Show(*item->TbShop);
  }
  textSelectItemName->SetText("");
  showBalls(Model::GetPreviewBalls());
  enable();
}

void GachaBallPackagePopup::showBalls(const std::vector<Reward>& shown) {
  for (std::size_t i = 0; i < balls.size(); ++i) {
    i < shown.size() ? balls[i]->Show(shown[i]) : balls[i]->SetActive(false);
  }
}

// Only while the server has all of it on offer.
void GachaBallPackagePopup::enable() {
  const auto deals = ViewModelContainer::Instance().SafeResolve<ShopTourDealGroupViewModel>();
  const auto isOnOffer = [&](Draw draw) {
    const auto item = Model::ItemOf(draw);
    return !item || deals->FindPackageDeal(item->Index());
  };
  const bool isIdle = !_model->IsSpin;
  const bool sells = !_model->IsRefused && isOnOffer(Draw::Chance_1) && isOnOffer(Draw::Chance_10);
  buyOneButton->SetInteractable(isIdle && sells);
  buyTenButton->SetInteractable(isIdle && sells);
  closeButton->SetInteractable(isIdle);
}

// Other balls go by first; the more there are of a ball, the longer it takes.
Routine GachaBallPackagePopup::spin(Model::Balls drawn) {
  constexpr float turn = 0.15f;
  const bool isOne = drawn.size() == 1;
  const int size = isOne ? std::clamp(int(drawn.front().ValueId), 1, 3) : 2;
  playSound(size == 3 ? "GACHABALL_LEGENDARY_SPIN" : "BALLGACHASPIN");
  textSelectItemName->SetText("");
  for (int turns = 0; turns < size * 6; ++turns) {
    showBalls(Model::MakePoolRandomBall(drawn.front().BallIdx));
    co_await Seconds(turn);
  }
  std::vector<Reward> won;
  for (const auto& ball : drawn) won.emplace_back(REWARD_TYPE::BALL, ball.BallIdx, ball.Count);
  playSound(size == 3 ? "GACHABALL_LEGENDARY_RESULT" : "GACHABALL_WOW");
  showBalls(won);
  if (isOne) textSelectItemName->SetText(FormatText("{0} x{1}", ShopGoods::Name(won.front()), won.front().Amount));
  _model->SpinHasEnded();
}
