/*
 * Works the settings of the home screen against a server that answers, from the tap on a button to
 * what is stored on the device or kept by the server. The fixture opens the option board first,
 * and the tests then open further boards from it and answer the popups that these bring up.
 * Requests and popups need frames to pass, so the order of tap, wait and check matters throughout.
 * Some tests at the end need no board, and call the coupon model or the name filter directly.
 */
#include "engine/host/Display.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/Layout.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "home/HomeTest.hpp"
#include "peers/AccountServer.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "screens/home/AccountButtons.hpp"
#include "screens/home/CouponPopup.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiLanguageChangeBoard.hpp"
#include "screens/home/UiNationChangeBoard.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"
#include "screens/home/UiOptionBoard.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/BackButton.hpp"
#include "ui/GameLanguage.hpp"
#include "ui/Popups.hpp"
#include "ui/StormleaDialogController.hpp"

using OptionKey = OptionData::OptionKey;

namespace {

struct OptionsTest : HomeTest {
  void openOptions(const KeptPlayer& player = {}) {
    open(player);
    button("UiMenuTab").Tap();
    stage.Frames(2);
    button("Settings").Tap();
    stage.Frames(3);
    // Confirm popups that came up on the way are closed here, so that later checks find only those
    // of their own step.
    closePopups();
  }
  void closePopups() {
    for (const auto& popup : SceneObject::FindAll<PinewickPopup::ConfirmPopup>()) popup->confirmButton->Tap();
  }
  // The board must be on show three frames after the tap, because the result of the search is used
  // without a check.
  template <class Board>
  Board& opens(const Ref<Button>& by) {
    by->Tap();
    stage.Frames(3);
    return *SceneObject::FindFirst<Board>();
  }
  UiOptionBoard& board() const { return *SceneObject::FindFirst<UiOptionBoard>(); }
  // Waits longer than the other helpers, since a yes often sends a request whose answer the next
  // check needs.
  void yes() {
    SceneObject::FindFirst<YesNoPopup>()->yesButton->Tap();
    stage.Frames(5);
  }
};

}  // namespace

TEST_F(OptionsTest, KeepsWhatWasSwitchedForEachPlayer) {
  openOptions();
  board().bgmSlider->toggle->SetIsOn(false);
  EXPECT_FALSE(OptionData::IsBgmOn());
  // The key begins with the player's id. The default of 7 tells a stored 0 from a value that was
  // never stored.
  EXPECT_EQ(host.Stored.GetInt(std::to_string(user.UID()) + "Bgm", 7), 0);
  // Player 5 has stored nothing, so loading must bring back the default, which is on, and not the
  // choice of the player before him.
  LocalPlayer::Instance().UID = 5;
  OptionData::LoadSavedOption();
  EXPECT_TRUE(OptionData::IsBgmOn());
}

TEST_F(OptionsTest, AsksBeforeItNeedsMoreOfTheBattery) {
  openOptions();
  UiFpsOption& fps = *board().fps;
  fps.fpsButtons[2]->Tap();
  // The option keeps its old value while the question is open. After a no, the buttons have to go
  // back too, or they would show a choice that isn't in force.
  EXPECT_EQ(OptionData::GetIntValue(OptionKey::FpsOption, 1), 1);
  SceneObject::FindFirst<YesNoPopup>()->noButton->Tap();
  EXPECT_TRUE(fps.fpsButtons[1]->IsOn());
  fps.fpsButtons[2]->Tap();
  yes();
  EXPECT_EQ(OptionData::GetIntValue(OptionKey::FpsOption, 1), 2);
  fps.fpsButtons[1]->Tap();  // fewer frames need no question
  EXPECT_EQ(OptionData::GetIntValue(OptionKey::FpsOption, 1), 1);
}

TEST_F(OptionsTest, DrawsCoarserFromTheNextStartOn) {
  Display display;
  const UseHost<Display> useDisplay(display);
  openOptions();
  board().graphics->buttons[2]->Tap();
  yes();
  // The choice is stored and outlives a reload, yet the scale of the running game stays at 1.
  OptionData::LoadSavedOption();
  EXPECT_EQ(OptionData::GetIntValue(OptionKey::GraphicOption, 0), 2);
  EXPECT_EQ(display.RenderScale, 1);
}

// The friend whom the player has invited may come before he answers, and their match ends the home screen.
TEST_F(OptionsTest, HearsAnswersAlsoWhenHomeIsGone) {
  openOptions();
  board().fps->fpsButtons[2]->Tap();
  board().graphics->buttons[2]->Tap();
  tab().Object().Root().Destroy();
  stage.Frames();
  // Two questions are open, and button() takes the last match. The no therefore goes to the
  // graphics, which were asked about last, and the yes to the frames: graphics stay at 0 and
  // frames become 2. Both answers arrive after the boards that asked are destroyed, so they must
  // not need them.
  tap("noButton");
  tap("yesButton");
  EXPECT_EQ(OptionData::GetIntValue(OptionKey::GraphicOption, 0), 0);
  EXPECT_EQ(OptionData::GetIntValue(OptionKey::FpsOption, 1), 2);
}

TEST_F(OptionsTest, SavesWhetherClansMayInvite) {
  openOptions();
  auto& push = opens<UiPushOptionBoard>(board().pushButton);
  // The total toggle is on only while the toggles it counts are all on. It starts off because of
  // the clan invitations, turns on with them, ignores the deals and goes off again with the keys.
  EXPECT_FALSE(push.totalToggle->toggle->isOn());
  push.clanInviteToggle->toggle->SetIsOn(true);
  EXPECT_TRUE(push.totalToggle->toggle->isOn());
  push.specialDealToggle->toggle->SetIsOn(false);
  EXPECT_TRUE(push.totalToggle->toggle->isOn()) << "the deals don't count";
  push.keyToggle->toggle->SetIsOn(false);
  EXPECT_FALSE(push.totalToggle->toggle->isOn());
  // The server is checked after the board is closed and some frames have passed. The invitation
  // flag must arrive although the total toggle is off.
  push.closeButton->Tap();
  stage.Frames(5);
  EXPECT_NE(server.Player().Flags & Number(ServerBitMaskFlagType::ALLOWCLANINVITE), 0);
}

TEST_F(OptionsTest, ChangesTheNationForNothingAndThenForGems) {
  const int price = TheTables().TbBalance()->NATION_CHANGE_GEM;
  KeptPlayer player;
  // Enough for two paid changes, so that a wrongly charged first one shows. With a price of 100,
  // the player has 200 after the free change and 100 after the next.
  player.Gem = 2 * price;
  openOptions(player);
  auto& nations = opens<UiNationChangeBoard>(board().nationButton);
  stage.Frames(5);
  const auto change = [&](int nation) {
    nations.SetActive(true);
    stage.Frames(5);
    nations.SelectedCell(nation);
    nations.changeButton->Tap();
  };
  change(5);  // this is the player's own nation already
  EXPECT_TRUE(sees(GameText("OPTION_CHANGE_NATION_FAIL_POPUP_DESC")));
  closePopups();
  change(1);
  yes();
  EXPECT_EQ(user.CountryCode, "AT");
  EXPECT_EQ(user.Gem, 2 * price);
  closePopups();
  change(2);
  yes();
  EXPECT_EQ(user.Gem, price);
  closePopups();
  // One gem too few: the popup must name the price, and the server must still have the nation of
  // the second change.
  user.Gem = price - 1;
  change(3);
  EXPECT_TRUE(sees(FormatText(GameText("OPTION_NATIONCHANGE_POPUP_NOMONEY_DESCRIPTION"), price)));
  EXPECT_EQ(server.Player().Country, "DE");
}

TEST(UiNationChangeBoard, FillsItsLastPage) {
  // Rows 3 to 11 are the last nine of twelve, so row 10 starts its page at 3 and leaves no gap
  // below. Row 2 comes before that limit and stays first. Five rows fit on one page, which starts
  // at 0.
  EXPECT_EQ(UiNationChangeBoard::FirstRowFor(10, 12), 3);
  EXPECT_EQ(UiNationChangeBoard::FirstRowFor(2, 12), 2);
  EXPECT_EQ(UiNationChangeBoard::FirstRowFor(3, 5), 0);
}

TEST_F(OptionsTest, ChangesTheNameAndTheLanguage) {
  openOptions();
  auto& names = opens<UiOptionNickNameInputBoard>(board().nicknameButton);
  // Returns what the field holds after its own filters have run, not what was written.
  const auto write = [&](const std::string& text) { return names.inputField->SetText(text), names.inputField->Text(); };
  EXPECT_EQ(write("ab cd"), "abcd");
  EXPECT_EQ(write("Ann\xF0\x9F\x98\x80"), "Ann");  // the emoji is taken out
  // The last sign is dropped as a whole, not cut in half.
  EXPECT_EQ(write("abcdefghijk\xF0\xA0\x9C\x8E"), "abcdefghijk");
  // Twelve letters are the limit, so two of these fourteen go. The sign in the case above must
  // count for more than one, or it would still fit behind eleven letters.
  EXPECT_EQ(write("abcdefghijklmn"), "abcdefghijkl");
  EXPECT_TRUE(names.confirmButton->IsInteractable());
  // A single letter is too short for a name, so the button has to be locked again after it was
  // free.
  write("a");
  EXPECT_FALSE(names.confirmButton->IsInteractable());
  write("Robin");
  names.confirmButton->Tap();
  yes();
  EXPECT_EQ(server.Player().Nickname, "Robin");
  EXPECT_TRUE(user.IsMyNickName("Robin"));
  closePopups();
  auto& languages = opens<UiLanguageChangeBoard>(board().languageButton);
  for (const auto& view : SceneObject::FindAll<UiLanguageChangeView>()) {
    if (view->Nation == "German") view->toggle->SetOn(true);
  }
  // The texts change at once, but the relaunch is looked for only after the popup is closed and a
  // frame has passed.
  languages.confirmButton->Tap();
  EXPECT_TRUE(sees("Optionen"));
  EXPECT_EQ(GameLanguage::Chosen(), "German");
  closePopups();
  stage.Frames();
  EXPECT_EQ(host.Calls.back(), "relaunch");
}

TEST_F(OptionsTest, AsksForTheNameAlsoOnAnotherTab) {
  open({});
  SceneObject& canvas = PopupManager::Instance()->mCanvas->Object();
  SceneObject &home = SceneObject::Create("home", &canvas), &clan = SceneObject::Create("clan", &canvas);
  UiOptionNickNameInputBoard::Show(&home);
  SceneObject::FindFirst<UiOptionNickNameInputBoard>()->closeButton->Tap();
  // The first board was closed under a screen that is now hidden. Showing it again must put a
  // board under the clan's screen, where it can be seen.
  home.SetActive(false);
  UiOptionNickNameInputBoard::Show(&clan);
  EXPECT_FALSE(SceneObject::FindAll<UiOptionNickNameInputBoard>().empty());
}

TEST_F(OptionsTest, LinksNoAccountsOfAPlayerWhoRefuses) {
  struct : PlatformGames {
    bool IsSignedIn() const override { return IsIn; }
    // Answers within the call itself, so the code that links accounts must cope with a callback
    // that comes before SignIn returns.
    void SignIn(bool, const Callback<SignInEnd>& callback) override { IsIn = true, callback(SignInEnd::SignedIn); }
    void SignOut() override { IsIn = false; }
    void GetServerAuthCode(std::string_view, const Callback<std::string>& callback) override { callback("code"); }
    bool IsIn = false;
  } games;
  const UseHost<PlatformGames> useGames(games);
  AccountServer accounts;
  http.Servers[accounts.Url()] = [&](const HttpQuestion& question) { return accounts.Server().Reply(question); };
  accounts.Server().On<NorvikGame::AuthGoogleReq>([](const auto& request) {
    const auto answer = Ptr<NorvikGame::AuthGoogleRes>::Make();
    // A request without a link option is answered with the need to link, which brings up the
    // question. Only a request that carries an option gets past this.
    if (request.Link == Norvik::LinkOption::None) answer->Result = Norvik::Result::AuthenticationNeedToLink;
    return answer;
  });
  Norvik::ThreadSafeDispatcher::Initialize();
  Norvik::WebClient::GetInstance(accounts.Url())->RequestHandshake({1}, "English", {});
  stage.Make<StormleaDialogController>();
  // The refusal comes first, as a success text left on the screen would spoil its check.
  for (const bool isRefused : {true, false}) {
    LinkAccount(Norvik::NorvikAccountType::GooglePlayGameService);
    stage.Frames(20);
    const auto question = SceneObject::FindFirst<CommonModuleYesNoPopup>();
    (isRefused ? question->noButton : question->yesButton)->Tap();
    stage.Frames(20);
    EXPECT_EQ(sees(GameText("ACCOUNT_LINK_SUCCESS")), !isRefused) << ScreenText();
  }
}

TEST_F(OptionsTest, SendsNoCouponWithTheBackKey) {
  Norvik::ThreadSafeDispatcher::Initialize();
  stage.Add<AndroidLastBackButton>();
  const CouponPopup& popup = Template<CouponPopup>().Make(&PopupManager::Instance()->mCanvas->Object());
  std::string pressed;
  // Both buttons write down their taps, so the result "exit" also shows that nothing was sent and
  // that the key counted once.
  const Subscription exit = popup.Exit->Clicked.Subscribe([&] { pressed += "exit"; });
  const Subscription send = popup.ConfirmButton->Clicked.Subscribe([&] { pressed += "send"; });
  stage.Frames();
  Layout::Arrange();
  Keys::Press(Key::Back);
  stage.Frames();
  EXPECT_EQ(pressed, "exit");
}

TEST_F(OptionsTest, LeadsFromACouponToTheMailWithItsGoods) {
  openOptions();
  const CouponPopupViewModel coupons;
  coupons.OnSendButtonClick("fairway");
  stage.Seconds(1);
  // The mail is looked for only after the popup that follows the coupon is confirmed.
  closePopups();
  stage.Seconds(1);
  EXPECT_TRUE(sees("Your Coupon")) << ScreenText();
}

TEST(NickName, KeepsNoEmoji) {
  // Sequences go as a whole: the keycap takes its digit along, so only the 2 is left, and joined
  // people, skin tones and flag tags leave no remains. Being outside the basic plane doesn't make
  // a sign an emoji, so the Gothic letter stays. The blank after Zoë stays too, since this call
  // doesn't trim.
  const std::pair<const char*, const char*> cases[] = {
      {"A☀B", "AB"},
      {"go😀!", "go!"},
      {"1⃣2", "2"},
      {"Größe 골프 №5", "Größe 골프 №5"},
      {"𐍈", "𐍈"},
      {"Zoë ⛳️", "Zoë "},
      {"🏌🏽‍♀️👨‍👩‍👧🏴󠁧󠁢󠁥󠁮󠁧󠁿", ""}};
  for (const auto& [written, kept] : cases) EXPECT_EQ(UiNickNameInputBoard::FilterEmoji(written, false), kept);
}
