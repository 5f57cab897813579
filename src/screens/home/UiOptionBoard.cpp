/*
 * Runs the settings board of the home screen and the small boards that open from it.
 * UiLobbyOptionButton makes the board at the first press and toggles it later; OnStart() then
 * binds switches, links and further boards, while OnEnable() refreshes what may have changed since
 * it was last shown. Choices are stored through OptionData, and those that cost battery or a
 * restart are asked about first. Callbacks that may outlive their component hold a Ref and test
 * it, or capture nothing of the component.
 */
#include "screens/home/UiOptionBoard.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/game/UserData.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "screens/home/CouponPopup.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiLanguageChangeBoard.hpp"
#include "screens/home/UiNationChangeBoard.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"
#include "sdk/AccountUtil.hpp"
#include "sdk/TextManager.hpp"
#include "sdk/Toast.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/AskToLose.hpp"
#include "ui/PopupManager.hpp"
#include "ui/UiCommonTouchMask.hpp"
#include "ui/UiSceneChangeMask.hpp"

COMPONENT(UiJapenCurrencyInfoPopup, "Home/CurrencyPopup")
COMPONENT(UiCreditBoard, "Home/CreditsPopup")
COMPONENT(UiFpsOption)
COMPONENT(UiOptionGraphicButton)
COMPONENT(UiOptionListButton)
COMPONENT(UiLoginLinkBoard, "Home/LoginLinkPopup")
COMPONENT(UiOptionBoard, "Home/OptionPopup")
COMPONENT(UiLobbyOptionButton, "Home/OptionButton")
COMPONENT(UiOptionButtonRedDot)

using Norvik::Help;
using Norvik::TextManager;
using OptionKey = OptionData::OptionKey;

// --- Frames and pixels

void UiFpsOption::OnWake() {
  for (std::size_t i = 0; i < fpsButtons.size(); ++i) {
    fpsButtons[i]->SetGroup(group);
    Listen(fpsButtons[i]->Changed, [this, i](bool isOn) {
      if (isOn) OnClickFpsButton(int(i));
    });
  }
}

// Turns on the button of the stored level, or of level 1 when none is stored. A negative value
// becomes huge as size_t, so the bounds check leaves it out too.
void UiFpsOption::mark() {
  const auto level = std::size_t(OptionData::GetIntValue(OptionKey::FpsOption, 1));
  if (level < fpsButtons.size()) fpsButtons[level]->SetOn(true);
}

// A match may end the home screen before the player answers.
void UiFpsOption::OnClickFpsButton(int level) {
  const int stored = OptionData::GetIntValue(OptionKey::FpsOption, 1);
  // Also ends the call when mark() turns on the stored button and that raises Changed, so showing
  // the board asks nothing.
  if (level == stored) return;
  const auto show = [self = Ref(*this)] {
    if (self) self->mark();
  };
  // Stores before it marks, since mark() reads the level back from OptionData.
  const auto choose = [show, level] {
    OptionData::SetOption(OptionKey::FpsOption, level);
    show();
  };
  // Fewer frames need no question. From level 2, a press on 0 or 1 holds at once; from 0, a press
  // on 1 asks about 45 frames and a press on 2 about 60.
  if (level < stored) return choose();
  const char* question =
      level == 2 ? "OPTION_FRAME_SETTING_NOTICE_DESC_60FPS" : "OPTION_FRAME_SETTING_NOTICE_DESC_45FPS";
  // By now the pressed button is on already, so a refusal runs `show` to put the mark back on the
  // stored level.
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText(question), show, choose);
}

void UiOptionGraphicButton::OnWake() {
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    buttons[i]->SetGroup(group);
    Listen(buttons[i]->Changed, [this, i](bool isOn) {
      if (isOn) OnClick(int(i));
    });
  }
}

void UiOptionGraphicButton::mark() {
  const auto level = std::size_t(OptionData::GetIntValue(OptionKey::GraphicOption, 0));
  if (level < buttons.size()) buttons[level]->SetOn(true);
}

// Asks for every change, up or down, because each one restarts the app.
void UiOptionGraphicButton::OnClick(int grade) {
  if (grade == OptionData::GetIntValue(OptionKey::GraphicOption, 0)) return;
  // Captures only the grade, so it still works when this component has gone before the answer.
  const auto change = [grade] {
    constexpr float untilRestart = 1;
    OptionData::SetOption(OptionKey::GraphicOption, grade);
    const auto& mask = UiCommonTouchMask::Instance();
    // Without a mask there is nothing to cover the wait, so the restart comes at once.
    if (!mask) return StormleaUtil::RestartApp();
    mask->ShowMask(true);
    // The mask owns the timer, so the restart doesn't depend on this component staying alive for
    // that second.
    mask->Own(After(untilRestart, [] {
      UiCommonTouchMask::Instance()->ShowMask(false);
      StormleaUtil::RestartApp();
    }));
  };
  // Puts the mark back on the stored grade after a refusal.
  const auto leave = [self = Ref(*this)] {
    if (self) self->mark();
  };
  PopupManager::Instance()->ShowYesNoPopUp(GameText("OPTION_GRAPHIC_SETTING_POPUP_TITLE"),
                                           GameText("OPTION_GRAPHIC_SETTING_POPUP_DESC"), leave, change);
}

// --- What is seldom needed

void UiOptionListButton::OnWake() {
  Listen(button->Clicked, &UiOptionListButton::OnClickOptionListButton);
  // The bar may be missing. Where there is one, a change of menu closes the list.
  if (const auto& bar = UiHomeMenuSelector::Instance()) {
    Listen(bar->WhenMenuTypeChanged(), [this](MenuType) { SetButtonState(ButtonState::Close); });
  }
}

void UiOptionListButton::SetButtonState(ButtonState state) {
  _currentButtonState = state;
  optionListBoard->SetActive(state == ButtonState::Open);
  // The sign tells the present state: openSign stands there while the list is open.
  buttonIcon->SetText(state == ButtonState::Open ? openSign : closeSign);
}

void UiOptionListButton::OnClickOptionListButton() {
  SetButtonState(_currentButtonState == ButtonState::Open ? ButtonState::Close : ButtonState::Open);
}

void UiLoginLinkBoard::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

// --- The board

template <class Board>
void UiOptionBoard::opens(const Ref<Button>& button, const Template<Board>& board) {
  // `board` is captured by reference, so it has to be a member that lives as long as the button's
  // listener. `made` belongs to the listener and remembers the board between presses.
  Listen(button->Clicked, [this, &board, made = Ref<Board>()]() mutable {
    const bool isNew = !made;
    // Made beside this board and not inside it.
    if (isNew) made = board.Make(Object().Parent());
    // A new board is always shown, whatever state its template has; an existing one is toggled.
    made->SetActive(isNew || !made->Object().IsActiveSelf());
    made->Object().SetIndex(-1);
  });
}

// Read anew each time, since the language can be changed on a board above this one and the notice
// may come later.
void UiOptionBoard::OnEnable() {
  languageText->SetTerm(Host<Localization>().CurrentLanguage());
  noticeButton->SetInteractable(bool(TheUser().noticeInfo));
}

void UiOptionBoard::OnStart() {
  bindSwitches();
  opens(nicknameButton, nickNameBoard);
  opens(languageButton, languageBoard);
  opens(nationButton, nationBoard);
  opens(pushButton, pushBoard);
  opens(linkButton, linkBoard);
  opens(creditsButton, creditBoard);
  opens(currencyButton, currencyPopup);
  bindHelp();
  const PersonalUserData& user = TheUser();
  constexpr int dash = 4;
  userUid->SetParameter("0", golf::AccountUtil::ToString(user.UID(), dash).OrEmpty());
  // Lower case first, so that "JP" is found as well as "jp".
  const bool isInJapan = ToLower(user.ConnectCountry.OrEmpty()).find("jp") != std::string::npos;
  currencyButton->SetActive(isInJapan);
  if (isInJapan) {  // the list has one more row in Japan
    Layout::Place(*listButton->optionListBoard, "top right 0 -482 432 474 | top right 416 -160 428 408");
  }
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(deleteAccountButton->Clicked, &UiOptionBoard::deleteAccount);
}

void UiOptionBoard::bindSwitches() {
  const auto bind = [](UiOptionSwitch& one, OptionKey key) {
    // The callbacks capture the key alone and store 1 for on and 0 for off. Should SetIsOn() below
    // run one of them, it only writes back the value just read.
    one.toggle->SetCallBack([key] { OptionData::SetOption(key, 1); }, [key] { OptionData::SetOption(key, 0); });
    one.toggle->SetIsOn(OptionData::GetBoolValue(key));
  };
  bind(*bgmSlider, OptionKey::Bgm);
  bind(*soundEfxSlider, OptionKey::SoundEfx);
  bind(*vibrationSlider, OptionKey::Vibration);
}

void UiOptionBoard::bindHelp() {
  const auto page = [this](const Ref<Button>& button, Help::HelpItem item) {
    Listen(button->Clicked, [item] { PlayerHelp::Open(item); });
  };
  page(helpButton, Help::HelpItem::ZendeskMain);
  page(termsButton, Help::HelpItem::ZendeskTermsOfService);
  page(privacyButton, Help::HelpItem::ZendeskPrivacyPolicy);
  Listen(mailButton->Clicked, [] { PlayerHelp::Write(); });
  // The listener is bound even without an address, but then the button can't be seen.
  communityButton->SetActive(!communityUrl.empty());
  Listen(communityButton->Clicked, [this] { Help::OpenBrowserDirect(communityUrl); });
  Listen(couponButton->Clicked, [] { TheModels().SafeResolve<CouponPopupViewModel>()->SetVisible(true); });
  Listen(noticeButton->Clicked, [] { PlayerHelp::OpenNews(); });
}

void UiOptionBoard::OnPause(bool paused) {
  // A system may end a paused app without another word, so the settings are written now.
  if (paused) Host<Preferences>().Save();
}

void UiOptionBoard::deleteAccount() {
  using StringTag = TextManager::StringTag;
  // Captures nothing of the board, which may be gone when the answer comes. The mask is looked up
  // each time for the same reason.
  const auto confirmed = [] {
    const auto mask = [](bool show) {
      if (const auto& wait = UiStartLoadingMask::Instance()) wait->Show(show);
    };
    mask(true);
    Norvik::Account::DeleteAccount([mask](bool isDeleted) {
      // The mask goes first in either case, or it would stay over the screen after a failure.
      mask(false);
      if (isDeleted) return StormleaUtil::RestartApp();
      Toast::ShowToast(TextManager::GetString(StringTag::FailedToDeleteAccount));
    });
  };
  AskToLose(TextManager::GetString(StringTag::DeleteAccountTilte),
            TextManager::GetString(StringTag::DeleteAccountMessage), confirmed);
}

void UiLobbyOptionButton::OnWake() { Listen(button->Clicked, &UiLobbyOptionButton::OnClickOptionButton); }

void UiLobbyOptionButton::OnClickOptionButton() {
  // The board is made once and kept, so its listeners are bound only once; later presses toggle
  // it.
  if (_uiOptionBoard) return _uiOptionBoard->ShowOptionButton();
  _uiOptionBoard = uiOptionBoardTemplate.Make(UIHomeBase::AboveTabs(*this));
}

// --- Smaller things

void UiOptionButtonRedDot::OnWake() {
  ClientNetworkManager& network = TheNetwork();
  // Shown once right away, as the events below tell only of later changes.
  update();
  Listen(network.WhenUpdateUserData, [this](const auto&) { update(); });
  Listen(network.WhenReceiveChangeNickNameRes, [this](const auto&) { update(); });
}

void UiOptionButtonRedDot::update() {
  const auto balance = TheTables().TbBalance();
  // Lit when exactly one free change is left: with NAME_CHANGE_FREE at 1 that is a count of 0,
  // with 2 a count of 1.
  const bool isFree = balance && balance->NAME_CHANGE_FREE - 1 == TheUser().NicknameChangeCount;
  redDot->Initialize(isFree ? 1 : 0);
}

void UiJapenCurrencyInfoPopup::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  // Bound once, while OnEnable() sends a request each time the popup is shown. The labels keep
  // their former amounts until the reply comes.
  Listen(Replies<PinewickGame::CurrencyDetailRes>(), [this](const auto& reply) {
    if (!reply.Result) return;
    if (!reply.IsOk()) return PopupManager::Instance()->ShowConfirmPopUp(GameText("ERROR"), EnumName(*reply.Result));
    // Groups by thousands and still shows a zero: 1234567 becomes 1,234,567 and 0 stays 0.
    const auto show = [](Label& label, std::int64_t amount) { label.SetText(FormatText("{0:#,##0}", amount)); };
    show(*freeGold, reply.Message->FreeGold);
    show(*paidGold, reply.Message->Gold);
    show(*freeGem, reply.Message->FreeGem);
    show(*paidGem, reply.Message->Gem);
  });
}

void UiJapenCurrencyInfoPopup::OnEnable() { ClientNetworkManager::RequestCurrencyDetail(); }

void UiCreditBoard::OnEnable() { _scrolling.Start(*this, scroll()); }

Routine UiCreditBoard::scroll() {
  // The distance between the centres at which the text just leaves the canvas. With a canvas of
  // 1920 and a text of 3000 it is 2460, so the text goes from -2460 to 2460, which takes 82
  // seconds at a speed of 60.
  const float outside = (Canvas::SizeFor(Object()).y + RectTransform::Of(*textObject).Size().y) / 2;
  // Unscaled time keeps the speed the same when the game's time is slowed or stopped.
  for (float way = -outside; way < outside; way += Time::UnscaledDelta() * moveSpeed) {
    textObject->Object().SetLocalPosition({0, way, 0});
    co_await NextFrame();
  }
  SetActive(false);
}
