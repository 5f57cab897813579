/*
 * Shows the clan's chat and sends what the player writes. The page turns the model's list into
 * lines whenever the chat changes, and each line view builds its text from the message type and
 * keeps its age current. Typed text is filtered on every change and once more when it is sent, and
 * it goes out through the model, which also signals back when the field can be emptied.
 */
#include "screens/social/UiClanChatPage.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/StringEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Clans.hpp"
#include "screens/home/UiNickNameInputBoard.hpp"
#include "screens/social/AgoText.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "screens/social/ClanMembers.hpp"
#include "screens/social/ClanOptionsBoard.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/TextWidgets.hpp"

COMPONENT(UiClanChatView, "Clan/ChatLine")
COMPONENT(UiClanChatPage, "Clan/Chat")

using PinewickCommon::ClanChatSummary;
using PinewickCommon::eClanMessageType;

// --- A line

// The text for a great shot, from fields of the form "mode|tour|hole|score".
static std::string celebrate(const std::string& name, const std::vector<std::string_view>& fields) {
  // The two scores that are celebrated; any other gives an empty text.
  constexpr std::int32_t albatross = -3, holeInOne = -10;
  if (fields.size() <= 3) return "";
  const auto mode = TryParseNumber<std::int32_t>(fields[0]), hole = TryParseNumber<std::int32_t>(fields[2]);
  const std::int32_t score = TryParseNumber<std::int32_t>(fields[3]).ValueOr(0);
  if (!mode || !hole || (score != albatross && score != holeInOne)) return "";
  const bool isTournament = IsTournament(PinewickCommon::ZRGameMode(*mode));
  // Only the last three digits of the hole are shown, so 3012 reads as 12. The tour's name appears
  // just outside tournaments.
  return FormatText(
             GameText(score == albatross ? "CLAN_CHAT_NOTICE_ALBATROSS_USER" : "CLAN_CHAT_NOTICE_HOLEINONE_USER"),
             name) +
         "\n" +
         (isTournament ? FormatText(GameText("CLAN_CHAT_HIO_ALBA_RECORD_TOURNAMENT"), *hole % 1000)
                       : FormatText(GameText("CLAN_CHAT_HIO_ALBA_RECORD"), Verbatim(fields[1]), *hole % 1000));
}

static std::string withLineBreaks(std::string words) {
  // Turns a backslash followed by the letter n into a real line break. The search goes on from the
  // same place, which now holds the break, so it can't find the same spot twice.
  for (std::size_t at = 0; (at = words.find("\\n", at)) != words.npos;) words.replace(at, 2, "\n");
  return words;
}

std::string UiClanChatView::TextOf(const ClanChatSummary& line) {
  const std::string name = Verbatim(line.Social.OrEmpty().Nickname.OrEmpty());
  // The fields are views into this string, so it must stay alive and unchanged for as long as they
  // are used.
  const std::string message = line.Message.OrEmpty();
  const std::vector<std::string_view> fields = G::Util::StringEx::Split('|', message);
  const auto gradeChange = [&](const char* key) {
    // The new grade is the second field. If it is absent or isn't a number that fits into 8 bits,
    // the line gets an empty text instead of a wrong grade.
    const auto grade = fields.size() > 1 ? TryParseNumber<std::uint8_t>(fields[1]) : std::nullopt;
    return grade ? FormatText(GameText(key), name, GameText(ClanMemberProfileView::ClanMemberGradeToTerm(*grade))) : "";
  };
  switch (eClanMessageType(line.MessageType)) {
    case eClanMessageType::Join:
      return FormatText(GameText("CLAN_CHAT_NOTICE_JOIN_USER"), name);
    case eClanMessageType::Leave:
      return FormatText(GameText("CLAN_CHAT_NOTICE_OUT_USER"), name);
    case eClanMessageType::Kick:
      return FormatText(GameText("CLAN_CHAT_NOTICE_KICKED_USER"), name);
    case eClanMessageType::GradeUp:
      return gradeChange("CLAN_CHAT_NOTICE_PROMOTE_USER");
    case eClanMessageType::GradeDown:
      return gradeChange("CLAN_CHAT_NOTICE_DEMOTE_USER");
    case eClanMessageType::Chat:
      return Verbatim(message);
    case eClanMessageType::CongraturationsPlay:
      return celebrate(name, fields);
    case eClanMessageType::AlertKey:
      return withLineBreaks(GameText(Verbatim(message)));  // a key without a text is shown as it is
    case eClanMessageType::AlertDirect:
      return withLineBreaks(Verbatim(message));
    // A message type that this client doesn't know gives an empty text.
    default:
      return "";
  }
}

void UiClanChatView::OnWake() {
  // Ages are refreshed once a second, also for a line that stays on screen without new data. The
  // view owns the timer.
  Own(Every(
      1, [this] { showAge(); }, Span::Real));
}

void UiClanChatView::showAge() {
  // The timer starts when the view wakes, which can be before it has been given a line.
  if (!_line) return;
  const TimeSpan age{Time::UtcNow().Ticks - _line->TimeTick};
  // An age under a second, or a negative one when this device's clock is behind, is shown as one
  // second.
  agoDescription->SetText(AgoText(std::max(std::int64_t(age.TotalSeconds()), std::int64_t(1))));
}

void UiClanChatView::UpdateItemData(const Ptr<ClanChatSummary>& line) {
  _line = line;
  // A chat message without a sender is laid out like an event. The places below that read Social
  // for a chat rely on this check.
  const bool isChat = line->MessageType == Number(eClanMessageType::Chat) && line->Social;
  const bool isMine = isChat && TheUser().IsMyID(line->Social->Suid);
  bg->Sprite = Sprite{isMine ? "chat_own" : isChat ? "card" : "soft"};
  profile->SetActive(isChat);
  memberGrade->SetActive(isChat);
  memberGrade->SetTerm(ClanMemberProfileView::ClanMemberGradeToTerm(Number(line->Grade)));
  if (isChat) profile->SetUserSocialDetail(*line->Social);
  // Lines about an event have no picture beside them.
  Layout::Place(memberName->Object(), isChat ? "top left 70 6 170 24" : "top left 16 6 226 24");
  Layout::Place(message->Object(), isChat ? "fill 70 30 12 4" : "fill 16 30 12 4");
  const auto type = eClanMessageType(line->MessageType);
  const bool isOfGame = type == eClanMessageType::AlertKey || type == eClanMessageType::AlertDirect;
  memberName->SetText(isChat     ? Verbatim(line->Social->Nickname.OrEmpty())
                      : isOfGame ? GameText("LOBY_SUBMENU_NOTICE")
                                 : "[" + GameText("COMMON_NOTICE_POPUP_TITLE") + "]");
  agoDescription->SetActive(line->Social.HasValue());
  // Shows the age of the new line right away; otherwise the text of the line before could stay
  // until the next tick.
  showAge();
  message->SetText(TextOf(*line));
}

// --- The page

void UiClanChatPage::OnAwake() {
  Listen(Model->WhenChatChanged, &UiClanChatPage::showLines);
  // Ends the hiding that the refresh button began. The reply isn't looked at, so a failed one
  // brings the list back, too.
  Listen(Replies<PinewickGame::GetClanChatRes>(), [this](const auto&) { clanChatScrollView->SetActive(true); });
  // The field is emptied on the model's signal and not in send, so words that were turned down
  // stay there to be changed.
  Listen(Model->WhenSent, [this] { inputField->SetText(""); });
  Listen(TheModels().SafeResolve<ClanMainViewModel>()->WhenClanInfoChanged, &UiClanChatPage::showNotice);
  Listen(refreshButton->Clicked, [this] {
    refreshButton->SetInteractable(false);
    // The button comes back by time, whether or not the server has answered, which keeps taps at
    // least two seconds apart.
    _refreshing = After(2, [this] { refreshButton->SetInteractable(true); });
    clanChatScrollView->SetActive(false);  // until the server has answered
    Model->ReqeustClanChatListData();
    Model->ResetChatRedDotCount();
  });
  Listen(sendButton->Clicked, &UiClanChatPage::send);
  Listen(inputField->Changed, [this](const std::string&) {
    inputField->CharacterLimit = 100;
    inputField->SetText(UiNickNameInputBoard::FilterEmoji(inputField->Text(), false));  // cuts what was pasted, too
    // Filters the same way as send does, so the button is judged by the very words that would go
    // out.
    const std::string words = UiNickNameInputBoard::FilterEmoji(inputField->Text(), true);
    sendButton->SetInteractable(!words.empty() && UiNickNameInputBoard::IsValidName(words));
  });
  // The model may hold lines from before the page existed, and no signal would come for those.
  showLines();
}

// Starts afresh each time the page is shown. The refresh button may have been left disabled, so it
// is enabled by hand and its pending timer is ended.
void UiClanChatPage::OnEnable() {
  inputField->SetText("");
  sendButton->SetInteractable(false);
  refreshButton->SetInteractable(true);
  _refreshing.End();
  _sending = TapGuard(2);
  showNotice();
}

void UiClanChatPage::showNotice() {
  const std::string welcome = TheUser().clanInfo.OrEmpty().WelComeMent.OrEmpty();
  clanNoticeText->SetText(welcome.empty() ? GameText("CLAN_JOIN_WELCOME_TEXT") : Verbatim(welcome));
  // The component is optional; where it is present, it puts the notice on one line.
  if (const auto breaks = clanNoticeText->Object().Get<LineBreakRemove>()) breaks->ReplaceLineBreakToSpace();
}

void UiClanChatPage::showLines() {
  std::vector<Ptr<ClanChatSummary>> lines;
  for (const ClanChatSummary& line : Model->ChatList()) lines.push_back(Ptr<ClanChatSummary>::Make(line));
  // The model's list starts with the newest line, while the view runs from top to bottom.
  std::ranges::reverse(lines);
  clanChatScrollView->Show(itemBase, lines);
  clanChatScrollView->SetVerticalPosition(0);  // the newest line is at the bottom
}

void UiClanChatPage::send() {
  const std::string words = UiNickNameInputBoard::FilterEmoji(inputField->Text(), true);
  // The guard comes first, so the words are judged only for a tap that it lets through. IsDecent
  // comes last and is not asked about an empty text.
  if (!_sending.Accept() || words.empty() || !ClanOptionsBoard::IsDecent(words)) return;
  Model->SendChat(words);
  // Whoever writes has the chat before him, so the count of unread lines starts again, as it does
  // on a refresh.
  Model->ResetChatRedDotCount();
}
