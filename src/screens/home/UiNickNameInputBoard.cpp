/*
 * Takes emoji and unwanted white space out of a name while it is typed, and sends the name once
 * the player confirms. Each change of the field goes through OnValueChanged(), which cuts and
 * filters the text, writes it back and sets the button through the virtual ActiveConfirmButton().
 * The derived board overrides that to show the price as well, and asks the player before it sends.
 * The reply then closes the board. What is free and what can be paid follows from TheUser() and
 * the Balance row.
 */
#include "screens/home/UiNickNameInputBoard.hpp"

#include <algorithm>
#include <span>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/Letters.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiNickNameInputBoard)
COMPONENT(UiOptionNickNameInputBoard, "Home/NickNamePopup")

// --- What a name may have

namespace {

struct Range {
  char32_t First, Last;
};
// Signs that take a single UTF-16 unit. Both ends belong to a range, so a lone sign stands there
// twice.
constexpr Range SingleSigns[] = {
    {0x00A9, 0x00A9}, {0x00AE, 0x00AE}, {0x203C, 0x203C}, {0x2049, 0x2049}, {0x2122, 0x2122}, {0x2139, 0x2139},
    {0x2194, 0x2199}, {0x21A9, 0x21AA}, {0x231A, 0x231B}, {0x2328, 0x2328}, {0x23CF, 0x23CF}, {0x23E9, 0x23F3},
    {0x23F8, 0x23FA}, {0x25AA, 0x25AB}, {0x25B6, 0x25B6}, {0x25C0, 0x25C0}, {0x25FB, 0x25FE}, {0x2600, 0x2604},
    {0x260E, 0x260E}, {0x2611, 0x2611}, {0x2614, 0x2615}, {0x2618, 0x2618}, {0x261D, 0x261D}, {0x2620, 0x2620},
    {0x2622, 0x2623}, {0x2626, 0x2626}, {0x262A, 0x262A}, {0x262E, 0x262F}, {0x2638, 0x263A}, {0x2648, 0x2653},
    {0x2660, 0x2660}, {0x2663, 0x2663}, {0x2665, 0x2666}, {0x2668, 0x2668}, {0x267B, 0x267B}, {0x267F, 0x267F},
    {0x2692, 0x2694}, {0x2696, 0x2697}, {0x2699, 0x2699}, {0x269B, 0x269C}, {0x26A0, 0x26A1}, {0x26AA, 0x26AB},
    {0x26B0, 0x26B1}, {0x26BD, 0x26BE}, {0x26C4, 0x26C5}, {0x26C8, 0x26C8}, {0x26CE, 0x26CF}, {0x26D1, 0x26D1},
    {0x26D3, 0x26D4}, {0x26E9, 0x26EA}, {0x26F0, 0x26F5}, {0x26F7, 0x26FA}, {0x26FD, 0x26FD}, {0x2702, 0x2702},
    {0x2705, 0x2705}, {0x2708, 0x270D}, {0x270F, 0x270F}, {0x2712, 0x2712}, {0x2714, 0x2714}, {0x2716, 0x2716},
    {0x271D, 0x271D}, {0x2721, 0x2721}, {0x2728, 0x2728}, {0x2733, 0x2734}, {0x2744, 0x2744}, {0x2747, 0x2747},
    {0x274C, 0x274C}, {0x274E, 0x274E}, {0x2753, 0x2755}, {0x2757, 0x2757}, {0x2763, 0x2764}, {0x2795, 0x2797},
    {0x27A1, 0x27A1}, {0x27B0, 0x27B0}, {0x27BF, 0x27BF}, {0x2934, 0x2935}, {0x2B05, 0x2B07}, {0x2B1B, 0x2B1C},
    {0x2B50, 0x2B50}, {0x2B55, 0x2B55}, {0x3030, 0x3030}, {0x303D, 0x303D}, {0x3297, 0x3297}, {0x3299, 0x3299}};
// Signs beyond 0xFFFF, which UTF-16 writes as two units. They are compared after the halves have
// been put together.
constexpr Range PairedSigns[] = {{0x1D000, 0x1F9FF}, {0x1FA70, 0x1FA74}, {0x1FA78, 0x1FA7A}, {0x1FA80, 0x1FA86},
                                 {0x1FA90, 0x1FAA8}, {0x1FAC0, 0x1FAC2}, {0x1FAD0, 0x1FAD6}};
// What an emoji may consist of besides: without it, most of this can't be seen.
constexpr Range FurtherSigns[] = {{0x200D, 0x200D}, {0x2640, 0x2640}, {0x2642, 0x2642},
                                  {0x2695, 0x2695}, {0xFE0F, 0xFE0F}, {0xE0020, 0xE007F}};
// Joins the sign before it, so FilterEmoji() looks one unit ahead: "1" goes out together with a
// keycap that follows it, while a plain "1" stays.
constexpr char16_t Keycap = 0x20E3;

bool isIn(std::span<const Range> ranges, char32_t sign) {
  return std::ranges::any_of(ranges, [sign](const Range& one) { return one.First <= sign && sign <= one.Last; });
}
bool isHighSurrogate(char16_t unit) { return unit >= 0xD800 && unit <= 0xDBFF; }

Ptr<const golf::tb_Balance> balance() { return TheTables().Balance(); }

}  // namespace

// Keeps every sign that is neither an emoji nor the continuation of one. A further sign counts
// only straight after something that was dropped: 0x2764 0xFE0F goes out whole, but 0xFE0F after a
// letter stays and is left for IsValidCharacter() to refuse.
std::string UiNickNameInputBoard::FilterEmoji(std::string_view text, bool trim) {
  const std::u16string units = ToUtf16(text);
  std::u16string kept;
  bool isAfterEmoji = false;
  for (std::size_t i = 0; i < units.size(); ++i) {
    const char16_t unit = units[i];
    const bool isLast = i + 1 == units.size();
    const bool isPair = isHighSurrogate(unit) && !isLast;
    const bool isKeycap = !isPair && !isLast && units[i + 1] == Keycap;
    // For example, 0xD83D 0xDE00 gives 0x10000 + 0x3D * 0x400 + 0x200 = 0x1F600, which lies in the
    // first range of PairedSigns.
    const char32_t sign =
        isPair ? 0x10000 + (char32_t(unit) - 0xD800) * 0x400 + (char32_t(units[i + 1]) - 0xDC00) : char32_t(unit);
    isAfterEmoji = isKeycap || (isPair ? isIn(PairedSigns, sign) : isIn(SingleSigns, sign)) ||
                   (isAfterEmoji && isIn(FurtherSigns, sign));
    if (!isAfterEmoji) kept += units.substr(i, isPair ? 2 : 1);
    // The second unit has been dealt with together with the first.
    if (isPair || isKeycap) ++i;
  }
  if (trim) {
    // Text of nothing but white space is emptied here, so the loop below has to ask for empty()
    // before back().
    const auto first = std::ranges::find_if_not(kept, IsWhiteSpace);
    kept.erase(kept.begin(), first);
    while (!kept.empty() && IsWhiteSpace(kept.back())) kept.pop_back();
  }
  return FromUtf16(kept);
}

bool UiNickNameInputBoard::IsValidCharacter(char16_t unit) {
  // Wider than the lists of the filter: 0x2605 is in none of them and stays in the field, but the
  // last range here makes the name invalid.
  static constexpr Range never[] = {{0xFE00, 0xFE0F}, {0x20D0, 0x20F0}, {0x2600, 0x26FF}};
  return !isIn(never, unit);
}

bool UiNickNameInputBoard::IsValidName(std::string_view text) {
  // An empty text passes. The least length is checked in OnValueChanged().
  return std::ranges::all_of(ToUtf16(text), &UiNickNameInputBoard::IsValidCharacter);
}

// --- The board

void UiNickNameInputBoard::OnWake() {
  // One more than a name may have: with a limit of 12 the field takes 13 units, and
  // OnValueChanged() cuts the last one off.
  inputField->CharacterLimit = characterLimit() + 1;
  Listen(inputField->Changed, [this](const std::string& text) { OnValueChanged(text); });
  Listen(confirmButton->Clicked, [this] { OnClickConfirmButton(); });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void UiNickNameInputBoard::OnValueChanged(const std::string& written) {
  if (std::exchange(_isFiltering, true)) return;  // the field tells of its own correction, too
  // The cut comes before white space goes, so a long text can end below the limit: "ab
  // cdefghijklm" is cut to "ab cdefghijk" and becomes "abcdefghijk", 11 units.
  std::string name(CutText(written, 0, std::size_t(characterLimit())));
  if (noWhiteSpace) {
    std::u16string units = ToUtf16(name);
    std::erase_if(units, IsWhiteSpace);
    name = FromUtf16(units);
  }
  // Where white space is allowed it isn't trimmed either, or the space typed before a second word
  // would vanish at once.
  name = FilterEmoji(name, noWhiteSpace);
  inputField->SetText(name);
  _isFiltering = false;
  ActiveConfirmButton(TextLength(name) >= std::size_t(characterMinLimit) && IsValidName(name), true);
}

void UiNickNameInputBoard::ActiveConfirmButton(bool active, bool changeLayOut) {
  confirmButton->SetInteractable(active);
  // Without `changeLayOut`, icon and description keep saying what they said before.
  if (!changeLayOut) return;
  checkIcon->Sprite = active ? okIcon : failIcon;
  description->SetTerm(active ? "TITLE_NICKNAME_BOARD_MAKE_DEFAULT" : "TITLE_NICKNAME_BOARD_MAKE_FAIL");
}

void UiNickNameInputBoard::OnClickConfirmButton() {
  const bool isValid = IsValidName(inputField->Text());
  // The button goes off before anything is sent, so that a second press doesn't send the name
  // again. Only an invalid name also changes icon and description to the failure.
  ActiveConfirmButton(false, !isValid);
  if (isValid) OnClickConfirmButtonImple();
}

void UiNickNameInputBoard::OnClickConfirmButtonImple() { ClientNetworkManager::SendChangeNickName(inputField->Text()); }

// --- The player's own name

bool UiOptionNickNameInputBoard::IsFree() {
  // With NAME_CHANGE_FREE at 1, a count of 0 is free and a count of 1 is not. Without a Balance
  // row nothing is free.
  return balance() && TheUser().NicknameChangeCount < balance()->NAME_CHANGE_FREE;
}
static bool isAffordable() { return TheUser().Gem >= balance()->NAME_CHANGE_GEM; }

void UiOptionNickNameInputBoard::Show(SceneObject* parent) {
  const auto boards = SceneObject::FindAll<UiOptionNickNameInputBoard>(true);
  if (boards.empty()) return void(Template<UiOptionNickNameInputBoard>().Make(parent));
  boards.front()->Object().SetParent(parent, false);  // the tab where it was opened before may be hidden now
  // This toggles, so a call while the board is active hides it.
  boards.front()->ShowNickNameBoard();
}

void UiOptionNickNameInputBoard::OnWake() {
  UiNickNameInputBoard::OnWake();
  Listen(TheNetwork().WhenReceiveChangeNickNameRes, [this](const auto&) {
    // A reply that comes while the board is hidden must not bring up its popup.
    if (IsActive()) whenChanged();
  });
}

void UiOptionNickNameInputBoard::OnEnable() {
  inputField->SetText("");
  // Set by hand, because clearing a field that was empty already need not raise Changed. The
  // override also brings the price up to date.
  ActiveConfirmButton(false, true);
  const bool isFirst = TheUser().NicknameChangeCount == 0;
  freeGemText->SetActive(isFirst);
  if (isFirst) freeGemText->SetParameter("0", balance()->FIRST_CHANGE_NICKNAME_GEM_REWARD_VALUE);
}

void UiOptionNickNameInputBoard::ActiveConfirmButton(bool active, bool changeLayOut) {
  // The base class calls this after each change of the text, so price and colour follow the
  // player's gems while he types. White means that he can pay, red that he can't.
  freeText->SetActive(IsFree());
  gemText->SetActive(!IsFree());
  gemText->SetParameter("0", balance()->NAME_CHANGE_GEM);
  gemText->Color = isAffordable() ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
  UiNickNameInputBoard::ActiveConfirmButton(active, changeLayOut);
}

// Replaces the base method instead of calling it. Money is checked first, then whether the name is
// his already, and only then is he asked.
void UiOptionNickNameInputBoard::OnClickConfirmButton() {
  PopupManager& popups = *PopupManager::Instance();
  if (!IsFree() && !isAffordable()) {
    return popups.ShowConfirmPopUp(
        GameText("OPTION_NICKNAME_POPUP_NOMONEY_TITLE"),
        FormatText(GameText("OPTION_NICKNAME_POPUP_NOMONEY_DESCRIPTION"), balance()->NAME_CHANGE_GEM));
  }
  if (TheUser().IsMyNickName(inputField->Text())) {
    return popups.ShowConfirmPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                   GameText("OPTION_NICKNAME_ALREADY_USING_DESC"));
  }
  // The name is copied into the callback, so what is sent is what stood in the field when the
  // question came up.
  popups.ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("PERSONAL_INFO_CHANGE_ALERT"), {},
                        [name = inputField->Text()] { ClientNetworkManager::SendChangeNickName(name); });
}

void UiOptionNickNameInputBoard::whenChanged() {
  SetActive(false);
  PopupManager::Instance()->ShowConfirmPopUp(GameText("OPTION_NICKNAME_POPUP_SUCCESS_TITLE"),
                                             GameText("OPTION_NICKNAME_POPUP_SUCCESS_DESCRIPTION"));
  // The gems fly only when the count equals NAME_CHANGE_FREE: with 1, they fly at a count of 1 and
  // no longer at 2.
  if (TheUser().NicknameChangeCount != balance()->NAME_CHANGE_FREE) return;
  UiGoodsParticleMaker::Fly({REWARD_TYPE::GEM, 0, balance()->FIRST_CHANGE_NICKNAME_GEM_REWARD_VALUE},
                            freeText->Object());
}
