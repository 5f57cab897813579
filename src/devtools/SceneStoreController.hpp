#pragma once

#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/Help.hpp"
#include "sdk/IAP.hpp"

// Tries what the platform and the maker's server offer, each by a button: the store, videos, help, coupons, contacts,
// the deletion of the account.
class SceneStoreController : public Component {
 public:
  Ref<Label> PurchaseLabel, ProductInfoLabel;  // how the last try went; the products on sale
  Ref<Button> buyButton, subscribeButton, openStoreAgain, rewardedVideo;
  Ref<Button> helpButton, terms, privacy, chances, reportPlayer, notice, video, mail;
  Ref<Button> redeemTestCoupon, openTestLink, readContacts, halveResolution, deleteTheAccount;
  Ref<InputField> fieldWithoutEmoji;  // drops emoji that are typed
  Template<Norvik::DialogWindow> systemDialog;
  Template<Label> eulaText;
  std::string product = "com_norvik_test1", subscription = "com_norvik_auto_renew1";
  std::string videoPlacement = "YOUR_PLACEMENT_NAME";
  std::string coupon = "TESTCOUPON";
  std::string testLink = "https://links.invalid/?invite=1";
  std::string testVideo = "https://video.invalid/embed/test?controls=0";
  FIELDS(PurchaseLabel, ProductInfoLabel, buyButton, subscribeButton, openStoreAgain, rewardedVideo, helpButton, terms,
         privacy, chances, reportPlayer, notice, video, mail, redeemTestCoupon, openTestLink, readContacts,
         halveResolution, deleteTheAccount, fieldWithoutEmoji, systemDialog, eulaText, product, subscription,
         videoPlacement, coupon, testLink, testVideo)

  static std::string UserId();

  void OnWake() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override { _backKey = {}; }

 private:
  void openStore(std::string_view what);
  void showProduct();
  void buy(Button& button, const std::string& id);
  void showPurchase(Norvik::IAP::PurchaseResultCode result);
  void playVideo();
  void help(Norvik::Help::HelpItem item) const;
  void redeemCoupon();
  void deleteAccount();
  void tellAndRestart(Norvik::TextManager::StringTag title, Norvik::TextManager::StringTag message) const;

  Subscription _backKey;  // held while this screen is on show
};
