/*
 * Asks the server for a draw and hands the balls to whoever shows them. Draw checks the offer and
 * the currency, sets IsSpin and sends the purchase; the reply's record is decoded and raised
 * through WhenDrawn, and the show gives the machine back with SpinHasEnded. A refusal blocks
 * further draws through IsRefused. The remaining code picks balls from the table merely to be
 * looked at, and has no influence on what is won.
 */
#include "screens/shop/GachaBallPackagePopupViewModel.hpp"

#include <algorithm>
#include <array>

#include "foundation/EnumerableExtention.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/shop/ShopGoods.hpp"
#include "screens/shop/ShopPackagePopupContoller.hpp"
#include "screens/shop/ShopPurchasePacketSender.hpp"
#include "serialization/Codec.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ShopDatas.hpp"
#include "tables/rows/Clubs.hpp"
#include "ui/SceneParts.hpp"

HOME_MODEL(GachaBallPackagePopupViewModel)

using golf::TbGachaBall;
using PinewickCommon::MultiSelectedGachaBalls;
using PinewickCommon::ShopCategory;

static bool sellsBalls(std::int32_t shopIndex) {
  const auto item = ShopGoods::Find(shopIndex);
  return item && item->Category == ShopCategory::GachaBall;
}

// A missing record and one that can't be decoded both give an empty list. The caller then ends the
// spin without a show, and no exception leaves the reply handler.
static GachaBallPackagePopupViewModel::Balls ballsIn(const Maybe<Bytes>& record) {
  if (!record) return {};
  try {
    return Present(Decode<MultiSelectedGachaBalls>(*record).Balls);
  } catch (const std::exception&) {
    return {};
  }
}

GachaBallPackagePopupViewModel::GachaBallPackagePopupViewModel() {
  _answers += Replies<PinewickGame::ShopProductBuyRes>().Subscribe([this](const auto& reply) {
    const auto asked = reply.Request.template As<PinewickGame::ShopProductBuyReq>();
    // Replies to every product purchase come here. Those for other goods, and those that come
    // after the popup was closed, must not change its state.
    if (!Visible() || !asked || !sellsBalls(asked->ShopIdx)) return;
    // A reply without a message is not a refusal, so the player may try again at once. Only an
    // answer with a bad result blocks the machine.
    IsRefused = reply.Message && !reply.IsOk();
    const Balls drawn = reply.IsOk() ? ballsIn(reply.Message->AdditionalInfo) : Balls();
    // With no balls or nobody to show them, no show would ever call SpinHasEnded, and the machine
    // would stay busy.
    if (drawn.empty() || !WhenDrawn.HasSubscribers()) return SpinHasEnded();
    // When only the second try was answered, the first one has reset this.
    IsSpin = true;
    WhenDrawn.Raise(drawn);
  });
  _answers += TheNetwork().WhenReceiveShopProducts.Subscribe([this](const auto&) { IsRefused = false; });
}

void GachaBallPackagePopupViewModel::VisibleAndFocus(std::int32_t) {
  IsRefused = false;
  IsSpin = false;  // the last show may have been left
  SetVisible(true);
}

void GachaBallPackagePopupViewModel::OnClickCloseButton() {
  if (IsSpin) return;
  SetVisible(false);
  ShopPackagePopupContoller::Instance().Dequeue();
}

Ptr<ShopData> GachaBallPackagePopupViewModel::ItemOf(SUB_CATEGORY draw) {
  for (const auto& item : ShopGoods::OnSale(ShopCategory::GachaBall)) {
    if (item->SubCategory() == Number(draw)) return item;
  }
  return nullptr;
}

void GachaBallPackagePopupViewModel::Draw(SUB_CATEGORY draw) {
  const auto item = ItemOf(draw);
  // The guard is asked last, so taps that the other checks turn away never reach it.
  if (IsSpin || IsRefused || !item || !_taps.Accept()) return;
  const auto leave = [this] { OnClickCloseButton(); };
  // Comes before IsSpin is set, because leave closes the popup through OnClickCloseButton, which
  // does nothing during a spin.
  if (!ShopConfirmPopupViewModel::CheckCurrency(item->PriceType, item->PriceValue(), leave)) return;
  // Set before sending, so that neither another draw nor the close button works while the answer
  // is awaited.
  IsSpin = true;
  ShopPurchasePacketSender::Send(item->Category, item->Index());
}

// --- Balls to be looked at

static Rows<TbGachaBall> allBalls() {
  Rows<TbGachaBall> balls;
  const auto table = TheTables().GachaBallDatas();
  if (!table) return balls;
  for (const auto& [index, ball] : *table) balls.push_back(ball);
  return balls;
}

std::vector<Reward> GachaBallPackagePopupViewModel::GetPreviewBalls() {
  constexpr std::array sets{&TbGachaBall::DisplayG1, &TbGachaBall::DisplayG2, &TbGachaBall::DisplayG3};
  const auto place = sets[std::size_t(ThreadSafeRandom::Next(int(sets.size())))];
  Rows<TbGachaBall> balls = allBalls();
  // The chosen member is both filter and order: a ball with a value below 1 isn't in this set, and
  // the rest are sorted by it.
  std::erase_if(balls, [&](const auto& ball) { return (*ball).*place < 1; });
  std::ranges::stable_sort(balls, {}, [&](const auto& ball) { return (*ball).*place; });
  std::vector<Reward> shown;
  for (const auto& ball : balls) shown.emplace_back(REWARD_TYPE::BALL, ball->BallIdX, 0);
  return shown;
}

std::vector<Reward> GachaBallPackagePopupViewModel::MakePoolRandomBall(std::int32_t resultBallIndex) {
  // The index is the grade: none of grade 0, two of grade 1, three each of grades 2 and 3. That
  // makes eight at most, which leaves room for the drawn ball among the nine places of the popup.
  constexpr std::array picks{0, 2, 3, 3};  // how many balls of each grade
  std::vector<Reward> picked;
  for (std::size_t grade = 0; grade < picks.size(); ++grade) {
    Rows<TbGachaBall> pool = allBalls();
    // The drawn ball is kept out, so that it doesn't lie in the machine before it has come.
    std::erase_if(pool,
                  [&](const auto& ball) { return ball->BallGrade != int(grade) || ball->BallIdX == resultBallIndex; });
    Shuffle(pool);
    for (std::size_t i = 0; i < pool.size() && i < std::size_t(picks[grade]); ++i) {
      const TbGachaBall& ball = *pool[i];
      // A ball that has several rows in the table could be picked twice. The second pick is
      // dropped without a substitute, so fewer balls may come back.
      if (std::ranges::count(picked, ball.BallIdX, &Reward::Index) > 0) continue;
      const std::array<std::array<std::int32_t, 2>, 3> ranges{
          {{ball.Value1Min, ball.Value1Max}, {ball.Value2Min, ball.Value2Max}, {ball.Value3Min, ball.Value3Max}}};
      const auto [least, most] = ranges[std::size_t(ThreadSafeRandom::Next(3))];
      // The maximum keeps the range at 1 or more where both bounds are equal: 5 and 5 give 5 + 0.
      picked.emplace_back(REWARD_TYPE::BALL, ball.BallIdX, least + ThreadSafeRandom::Next(std::max(most - least, 1)));
    }
  }
  return picked;
}
