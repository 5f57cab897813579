/*
 * Fills a panel about one kind of ball from the tables, the pictures and the bag. Show remembers
 * the ball, and showRemaining writes how many the player owns, both then and whenever the bag
 * reports new data.
 */
#include "screens/shop/ShopBallDetails.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ShopBallDetails, "Shop/BallDetails")

static Ptr<BagViewModel> bag() { return TheModels().SafeResolve<BagViewModel>(); }

void ShopBallDetails::OnWake() {
  Listen(bag()->WhenUpdateData, [this](const auto&) { showRemaining(); });
}

void ShopBallDetails::Show(std::int32_t ballIndex, std::int32_t amount) {
  const auto row = TheTables().BallDatas.Find(ballIndex);
  // For an unknown ball the panel keeps what it showed before, and updates of the bag still count
  // the earlier ball.
  if (!row) return;
  _ball = ballIndex;
  const auto& pictures = CommonResourceContainer::Instance();
  iconImage->Sprite = pictures ? pictures->GetBallSprite(ballIndex) : Sprite();
  // Without an amount the text is hidden. The popup with the packages passes 0, since each package
  // has its own size.
  amountText->SetActive(amount > 0);
  amountText->SetText(FormatText("x {0}", amount));
  descriptionText->SetTerm(row->BallDesc.OrEmpty());
  ballAbils->UpdateContents(ballIndex);
  showRemaining();
}

void ShopBallDetails::showRemaining() {
  const auto owned = bag()->TryGetBall(_ball);
  // A ball that isn't in the bag is counted as 0.
  remainText->SetText(FormatText(GameText("SHOP_OWNED"), owned ? owned->Count().Get() : 0));
}
