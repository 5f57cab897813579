/*
 * Follows links from the platform into the game. A query string is split into pairs, the pairs
 * wait in UrlSchemeDataHolder until they are read or removed, and a yes-no question stands between
 * a link and its action. Deferred links take a path of their own, on which a listener also hears
 * what came before it. The last test settles which texts may be sent as a coupon.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "screens/home/CouponPopup.hpp"
#include "sdk/DeferredDeepLinkManager.hpp"
#include "sdk/URLScheme.hpp"
#include "support/Lobby.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"

using testing::ElementsAre;
using testing::Pair;

TEST(Links, AreReadAsTheyAreWritten) {
  using Norvik::ParseQueryString;
  // The later a=b=c replaces a=1 and, having two equals signs, leaves a with an empty value. The
  // blanks around 2 are trimmed, && and a lone = add no pair, and =x makes x a key.
  EXPECT_THAT(ParseQueryString("stormleaapp://x?a=1&&b= 2 &a=b=c&=&=x"),
              ElementsAre(Pair("a", ""), Pair("b", "2"), Pair("x", "")));
  EXPECT_TRUE(ParseQueryString("").empty());
}

TEST(Links, WaitForThePlayerToBeHome) {
  Stage stage;
  Norvik::URLScheme& scheme = Norvik::URLScheme::Instance();
  scheme.OnOpenWithURLScheme.AddListener(&UrlSchemeDataHolder::OnOpenURL);
  stage.runtime.Send(Norvik::URLScheme::ObjectName, "NativeOpenURL", "stormleaapp://go?token=abc&coupon_id=XY7KQ");
  // The foreign scheme is ignored, so its token must not replace abc.
  stage.runtime.Send(Norvik::URLScheme::ObjectName, "NativeOpenURL", "other://go?token=wrong");
  stage.Frames();
  std::string value;
  EXPECT_TRUE(UrlSchemeDataHolder::TryGetValue("token", value));
  EXPECT_EQ(value, "abc");
  EXPECT_TRUE(UrlSchemeDataHolder::Remove("coupon_id"));
  EXPECT_FALSE(UrlSchemeDataHolder::ContainsKey("coupon_id"));
}

TEST(Links, AskBeforeTheyAct) {
  const RecordingHost host;
  Stage stage;
  const PopupManager& popups = stage.Make<PopupManager>();
  int accepted = 0;
  // Nothing may run while the question is open, so the count is checked before the chosen button
  // is tapped.
  const auto answer = [&](Ref<Button> YesNoPopup::*button) {
    UrlSchemeDataHolder::Ask("OPTION_BUTTON_COUPON", "LINK_COUPON", "XY7KQ", [&] { ++accepted; });
    EXPECT_EQ(accepted, 0);
    const auto popup = popups.mCanvas->Object().First<YesNoPopup>();
    ((*popup).*button)->Tap();
  };
  answer(&YesNoPopup::noButton);
  EXPECT_EQ(accepted, 0);
  answer(&YesNoPopup::yesButton);
  EXPECT_EQ(accepted, 1);
}

TEST(Links, AreKeptUntilSomebodyListens) {
  const Stage stage;
  auto& links = Norvik::DeferredDeepLinkManager::Instance();
  // Nobody listens yet, so the link has to be kept. What is heard is the decoded deep_link_sub9
  // without its backslashes, not the outer link.
  links.onDeepLinking(
      R"({"link":"x?deep_link_sub9=1","deep_link_sub9":"https%3A%2F%2Flinks.invalid%2F\\\\\\%3Fa%3D1"})");
  std::string heard;
  links.AddListener([&](const std::string& link, const auto&) { heard += link + " "; });
  EXPECT_EQ(std::exchange(heard, ""), "https://links.invalid/?a=1 ");
  links.onDeepLinking(R"({"link":"stormleaapp://x?a=2","deep_link_sub9":"https%3A%2F%2Flinks.invalid%2F%3Fa%3D3"})");
  EXPECT_EQ(heard, "stormleaapp://x?a=2 https://links.invalid/?a=3 ") << "one in the other";
}

TEST(Coupons, HaveFiveLettersInARow) {
  for (const char* good : {"ABCDE", "x-ABCDE-y", "a_1b2", "ＡＢＣ１２"})
    EXPECT_TRUE(CouponPopupViewModel::VerifyCouponString(good));
  // AB-CD-E has five letters, but its longest run is two.
  for (const char* bad : {"", "ab", "    ", "AB-CD-E", "．．．．．"})
    EXPECT_FALSE(CouponPopupViewModel::VerifyCouponString(bad));
}
