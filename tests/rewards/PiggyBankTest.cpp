/*
 * Plays purchases of the piggy bank against a faked game server and checks when the display lets
 * go of the old bank. The fixture opens the popup on a bank of round 1 that holds 100, and buy()
 * sends a request and answers it with an encoded record. The user data takes the new bank at once,
 * while popup and icon keep the old one until the thanks are closed and the animation has run.
 */
#include "bag/BagTest.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "screens/rewards/PiggyBankPopupView.hpp"
#include "screens/shop/IAPController.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/Encoded.hpp"
#include "ui/Popups.hpp"

using PinewickCommon::PiggyBank;

namespace {

struct PiggyBankTest : BagTest {
  PiggyBankTest() {
    lobby.stage.Make<CommonResourceContainer>();
    lobby.stage.Make<PiggyBankPopupViewLink>();
    TheUser().PiggyBank = PiggyBank{1, 100, 100};
    model->SetVisible(true);
  }
  Ptr<PiggyBankPopupViewModel> model = TheModels().SafeResolve<PiggyBankPopupViewModel>();
  PiggyBankPopupView& view() const { return *SceneObject::FindAll<PiggyBankPopupView>(true).front(); }

  void buy(std::int32_t shopIndex, Bytes record) {
    PinewickGame::ShopProductBuyReq request;
    request.ShopIdx = shopIndex;
    lobby.network.RequestProtocolToGameServer(request);
    lobby.stage.Frames();
    lobby.Answer<PinewickGame::ShopProductBuyRes>([&](auto& answer) {
      answer.ShopIdx = shopIndex;
      answer.AdditionalInfo = std::move(record);
    });
  }
};

}  // namespace

TEST_F(PiggyBankTest, IsEmptiedOnceTheThanksAreReadAndBeforeTheNextOneBegins) {
  PiggyBankPopupRightSideIconElement& icon = lobby.stage.Make<PiggyBankPopupRightSideIconElement>();
  view().animatorGrades->States = {{"Idle"}, {"Purchase", "", "Idle", 2}};
  PinewickPopup::ConfirmPopup& thanks = lobby.stage.Make<PinewickPopup::ConfirmPopup>();
  buy(2001, Encode(PiggyBank{2, 0, 250}));
  EXPECT_EQ(TheUser().PiggyBank->Round, 2);
  // Three seconds outlast the 2 that Purchase is given above, so it is the open thanks popup that
  // still holds everything back.
  lobby.stage.Seconds(3);
  EXPECT_FALSE(view().textAddValue->IsActive());
  EXPECT_FALSE(view().buttonBuy->IsInteractable());
  thanks.SetActive(false);
  lobby.stage.Frames(2);
  EXPECT_EQ(view().textMax->Text(), "100");
  EXPECT_TRUE(view().textAddValue->IsActive());
  EXPECT_EQ(icon.textGrade->Text(), "1");
  // Only now does Purchase run out: 100 becomes 250 and the grade goes from 1 to 2.
  lobby.stage.Seconds(2.1f);
  EXPECT_EQ(view().textMax->Text(), "250");
  EXPECT_FALSE(view().buttonBuy->IsInteractable());
  EXPECT_EQ(icon.textGrade->Text(), "2");
}

TEST_F(PiggyBankTest, EmptiesTheBankThatWasPaidFor) {
  view().animatorGrades->States = {{"Idle"}, {"Purchase", "", "Idle", 2}};
  TheUser().PiggyBank = PiggyBank{2, 40, 250};  // left by an answer to a purchase of long ago
  buy(2001, Encode(PiggyBank{2, 42, 250}));
  // The popup was opened with 100 in the bank, and that counts here, neither the 40 in the user
  // data nor the 42 in the answer.
  EXPECT_TRUE(view().textAddValue->Text().ends_with(" 100"));
  EXPECT_TRUE(view().textCur->Text().ends_with(" +100"));
}

TEST_F(PiggyBankTest, OnlyABankIsReadAsOne) {
  // First a readable bank under the index of another product, then the bank's index with a record
  // that is no bank. Round 1 has to survive both.
  buy(401, Encode(PiggyBank{2, 0, 250}));
  buy(2001, {0xc1});
  EXPECT_EQ(TheUser().PiggyBank->Round, 1);
}

TEST_F(PiggyBankTest, CanBeBoughtAgainAfterTheStoreWasLeft) {
  lobby.stage.Make<Norvik::ThreadSafeDispatcher>();
  lobby.stage.Seconds(1);
  view().buttonBuy->Tap();
  EXPECT_TRUE(IAPController::Instance().WhenNeedMaskChanged);
  EXPECT_FALSE(view().buttonBuy->IsInteractable());
  // No answer comes from the store. Within this minute the button must come free by itself and the
  // mask's handler must be gone.
  lobby.stage.Seconds(60);
  EXPECT_TRUE(view().buttonBuy->IsInteractable());
  EXPECT_FALSE(IAPController::Instance().WhenNeedMaskChanged);
}
