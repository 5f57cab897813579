/*
 * Draws the ball machine and plays its show. Follow makes the slots and ties the buttons and the
 * model's signals to the popup, and each time the model becomes visible open fills the machine
 * with preview balls. A tap goes to the model's Draw; when the balls are known, WhenDrawn starts
 * spin, which must end with SpinHasEnded to free the machine. The buttons depend on IsSpin,
 * IsRefused and the server's deals, so enable runs again whenever one of these changes.
 */
#include "screens/shop/GachaBallPackagePopupView.hpp"

#include <algorithm>
#include <array>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopTourDealGroupViewModel.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(GachaBallSlot, "Shop/LuckyBall")
COMPONENT(GachaBallPackagePopup, "Home/GachaBallPackagePopup")
PACKAGE_VIEW(GachaBallPackagePopupView, "Home/GachaBallPackagePopup")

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

// How long a ball falls, and the pause until the next one does.
static constexpr float fallSeconds = 0.45f, fallPause = 0.04f;

void GachaBallSlot::FallTo(int cell, int columns, float delay) {
  constexpr float high = 118;
  // Slots are used again and again. A fall that still ran would go on pulling the slot to its
  // former cell.
  _fall.Kill();
  Layout::Place(Object(), FormatText("cell {0} {1} {2}", cell, columns, high));
  RectTransform& rect = RectTransform::Of(Object());
  // Read after Layout::Place has put the slot into its cell, because this is where the fall has to
  // end.
  const Vector2 place = rect.AnchoredPosition();
  // Cells count from 1. With 3 columns, cell 5 is in row (5 - 1) / 3 = 1 and starts 118 * 1.3 =
  // 153.4 above its place; cell 2 in row 0 starts only 35.4 above. So balls for lower rows have
  // further to fall.
  const auto row = float((cell - 1) / columns);
  rect.SetAnchoredPosition(place + Vector2{0, high * (row + 0.3f)});
  _fall = MoveTo(rect, place, fallSeconds).SetEase(Ease::OutBounce).SetDelay(delay);
}

void GachaBallPackagePopup::Follow(const Ptr<Model>& model) {
  // The most balls that can be seen at once: showBalls walks over the slots, so a longer list
  // loses its end.
  constexpr std::size_t places = 11;
  _model = model;
  while (_balls.size() < places) _balls.emplace_back(ball.Make(machine.Get()));
  const auto deals = TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  const auto close = [model] { model->OnClickCloseButton(); };
  Listen(closeButton->Clicked, close);
  Listen(besideButton->Clicked, close);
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
    if (item) button->ShowOnCard(*item->TbShop);
  }
  textSelectItemName->SetText("");
  showBalls(Model::GetPreviewBalls());
  enable();
}

// Lays the balls out. Up to nine lie in rows of three; an odd one lies in the middle, and is large if it is the one
// that was drawn. More lie in rows of four.
void GachaBallPackagePopup::showBalls(const std::vector<Reward>& shown, bool isLastDrawn) {
  // The order in which the cells of the three rows fill: corners, then the middles above and
  // below, then the sides. Cell 5 is left out, as it is kept for the last ball.
  constexpr std::array around{1, 3, 7, 9, 2, 8, 4, 6};
  const bool isFew = shown.size() <= around.size() + 1;
  for (std::size_t i = 0; i < _balls.size(); ++i) {
    GachaBallSlot& slot = *_balls[i];
    if (i >= shown.size()) {
      slot.SetActive(false);
      continue;
    }
    const bool isLast = i + 1 == shown.size(), isOdd = shown.size() % 2 == 1;
    // Five balls take 1, 3, 7, 9 and 5; four take just the corners. Nine is odd, so the ninth goes
    // to 5 and around is never read past its eight entries. From ten on, the cells are simply
    // counted.
    const int cell = !isFew ? int(i) + 1 : isLast && (isOdd || isLastDrawn) ? 5 : around[i];
    slot.Show(shown[i]);
    // The scale is set for every ball shown, since the slot may still be large from an earlier
    // draw.
    slot.Object().SetLocalScale(Vector3::One() * (isLast && isLastDrawn ? 1.2f : 1));
    slot.FallTo(cell, isFew ? 3 : 4, fallPause * float(i));
  }
}

// The buttons work only while the server has every draw on offer.
void GachaBallPackagePopup::enable() {
  const auto deals = TheModels().SafeResolve<ShopTourDealGroupViewModel>();
  const auto isOnOffer = [&](Draw draw) {
    const auto item = Model::ItemOf(draw);
    // A draw that isn't in the shop has its button hidden, so it must not block the other one. A
    // draw that is in the shop but has no deal blocks both.
    return !item || deals->FindPackageDeal(item->Index());
  };
  const bool isIdle = !_model->IsSpin;
  const bool sells = !_model->IsRefused && isOnOffer(Draw::Chance_1) && isOnOffer(Draw::Chance_10);
  buyOneButton->SetInteractable(isIdle && sells);
  buyTenButton->SetInteractable(isIdle && sells);
  closeButton->SetInteractable(isIdle);
}

// Shows the balls that were drawn. Others go by first; the more there are of a ball, the longer that takes.
Routine GachaBallPackagePopup::spin(Model::Balls drawn) {
  constexpr float turn = 0.6f;
  const bool isOne = drawn.size() == 1;
  // A single ball's ValueId is held between 1 and 3 and sets the length: 1 gives two turns or 1.2
  // seconds, 3 gives four turns or 2.4 seconds. Several balls take three turns, 1.8 seconds. The
  // list must not be empty, which the model sees to before it raises WhenDrawn.
  const int size = isOne ? std::clamp(int(drawn.front().ValueId), 1, 3) : 2;
  playSound(size == 3 ? "GACHABALL_LEGENDARY_SPIN" : "BALLGACHASPIN");
  textSelectItemName->SetText("");
  std::vector<Reward> shown;
  for (int turns = 0; turns < size + 1; ++turns) {
    shown = Model::MakePoolRandomBall(drawn.front().BallIdx);
    showBalls(shown);
    co_await Seconds(turn);
  }
  // A single ball joins the last random ones and lands in their middle. Several are shown by
  // themselves, so the random ones go.
  if (!isOne) shown.clear();
  for (const auto& ball : drawn) shown.emplace_back(REWARD_TYPE::BALL, ball.BallIdx, ball.Count);
  showBalls(shown, isOne);
  // Waits until the last ball has landed: with nine shown, 0.45 + 0.04 * 8 = 0.77 seconds. At
  // least the drawn ball is in the list, so the subtraction can't wrap around.
  co_await Seconds(fallSeconds + fallPause * float(shown.size() - 1));
  playSound(size == 3 ? "GACHABALL_LEGENDARY_RESULT" : "GACHABALL_WOW");
  if (isOne) textSelectItemName->SetText(FormatText("{0} x{1}", ShopGoods::Name(shown.back()), shown.back().Amount));
  _model->SpinHasEnded();
}
