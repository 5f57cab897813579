/*
 * Shows the guide of the tutorial, its closing pages and the hints on buttons in the first match.
 * UITutorialMessage passes texts on to its message board, and a handler given to
 * RegisterClickEvent() hears the taps there. The same handler travels through the closing pages:
 * the first hands it to the rules page, where a tap calls it. UiTutorialHideButton works apart
 * from these and looks only at the match and its own button.
 */
#include "round/UITutorialMessage.hpp"

#include "engine/ComponentKind.hpp"
#include "hud/UIInGameBase.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "round/SceneTutorialSingle.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UITutorialMessage, "Tutorial/TutorialMessage")
COMPONENT(UITutorialMessageButton)
COMPONENT(UiTutorialModeOpenPopup)
COMPONENT(UiTutorialBrisaneRulePopup)
COMPONENT(UiTutorialHideButton)

// --- One text

void UITutorialMessageButton::OnWake() {
  // One tap for each text: the button stays off until SetText() turns it on again.
  Listen(mButton->Clicked, [this] { mButton->SetInteractable(false); });
}

static std::string guideText(std::int32_t index) {
  const auto row = TheTables().TutorialGuideString.Find(index);
  return row ? GameText(row->StringKey.OrEmpty()) : "";
}

void UITutorialMessageButton::SetText(std::int32_t stringIdx, bool enableButton, bool isTutlrialSkiped) {
  // Once the tutorial is skipped, no text appears and no tap is raised, so no listener is led on
  // to another step.
  if (isTutlrialSkiped) return;
  Show(true);
  mText->SetText(guideText(stringIdx));
  mButton->SetActive(true);
  mButton->SetInteractable(enableButton);
  mTextTab->SetActive(enableButton);
  tabArea->SetActive(enableButton);
  // Comes last, since a listener may set the next text at once, and the lines above would then
  // overwrite it.
  if (!enableButton) mButton->Clicked.Raise();
}

// --- The pages at the end

void UiTutorialModeOpenPopup::OnWake() {
  messageBox->SetActive(false);
  skipButton->SetActive(false);
  Listen(okButton->Clicked, &UiTutorialModeOpenPopup::OnClickOkButton);
  SoundManager::Play("GAME_RESULT_WIN_01");
}

// The handler doesn't run at this click. It goes on to the rules page and runs when that is
// tapped.
void UiTutorialModeOpenPopup::OnClickOkButton() {
  SetActive(false);
  uiTutorialBrisaneRulePopup->SetActive(true);
  uiTutorialBrisaneRulePopup->tutorialEndEvent = onClickOkButton;
}

// --- The guide

void UITutorialMessage::OnWake() {
  Object().SetIndex(-1);
  // The closing page gets the guide's own board and exit button, which it hides when it wakes.
  uiTutorialModeOpenPopup->messageBox = mMessageBoard->Object();
  uiTutorialModeOpenPopup->skipButton = exitButton->Object();
  uiTutorialModeOpenPopup->uiTutorialBrisaneRulePopup = uiTutorialBrisaneRulePopup;
  Listen(exitButton->Clicked, &UITutorialMessage::OnClickExitTutorialButton);
}

void UITutorialMessage::RegisterClickEvent(const std::function<void()>& handler) {
  mMessageBoard->RegisterClickEvent(handler);
  // Replaces the earlier handler, so the closing pages call only the one given last.
  uiTutorialModeOpenPopup->onClickOkButton = handler;
}

void UITutorialMessage::SetText(std::int32_t stringIdx, bool enableButton, MESSAGE_TYPE type) {
  const Ref<SceneObject>& anchor = type == MESSAGE_TYPE::TOP ? topAnchor : centerAnchor;
  mMessageBoard->Object().SetParent(anchor.Get(), false);
  // std::exchange stores the new index and returns the old one. Texts 3, 3 and 4 trigger at the
  // first 3 and at the 4. An opening text 0 doesn't, as _prefIdx starts at 0.
  if (std::exchange(_prefIdx, stringIdx) != stringIdx) messageBoardAnimator->SetTrigger("MessageChanged");
  const auto scene = SceneTutorialSingle::Instance();
  mMessageBoard->SetText(stringIdx, enableButton, scene && scene->SkipTutorial());
}

void UITutorialMessage::ResetSwingInfo() {
  if (const auto scene = SceneTutorialSingle::Instance()) scene->ResetSwing();
}

void UITutorialMessage::OnClickExitTutorialButton() {
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("TUTORIAL_SKIP_POPUP_DESC"),
                                           nullptr, [] {
                                             // Looked up only now, since the scene may have gone
                                             // while the question was open. The last step is set
                                             // before the end is announced.
                                             const auto scene = SceneTutorialSingle::Instance();
                                             if (!scene) return;
                                             scene->SetTutorialStepLast();
                                             scene->WhenSingleTutorialClear();
                                           });
}

// --- The explanation of a button

void UiTutorialHideButton::OnWake() {
  if (const auto button = Object().Get<Button>()) Listen(button->Clicked, &UiTutorialHideButton::OnClick);
}

void UiTutorialHideButton::OnStart() { descriptionText->SetText(GameText(descriptionKey)); }

void UiTutorialHideButton::OnEnable() {
  const auto& room = TheMatch().roomInfo;
  const bool isFirstMatch = SceneControler::IsIn(SCENE_TYPE::GAME) && room &&
                            room->byGameMode == PinewickCommon::ZRGameMode::TUTORIAL_FREE_FOR_ALL_BATTLE_MAX_TIME;
  // _clicked outlasts being disabled, so a button once pressed isn't explained when it is enabled
  // again. Round is read only after isFirstMatch has made sure of a room.
  _explains = !_clicked && isFirstMatch && room->Round <= 1;
  showDescription();
}

void UiTutorialHideButton::OnClick() {
  _clicked = true;
  _explains = false;
  showDescription();
}

// Not while a board is open, behind which it would stick out.
void UiTutorialHideButton::showDescription() {
  // OnLateFrame() comes here as well, so the description returns by itself when the board closes.
  const auto display = UIInGameBase::Instance();
  descriptionObject->SetActive(_explains && !(display && display->IsBoardOpen()));
}
