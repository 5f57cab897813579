/*
 * Fills one row of the mail list and handles its buttons. UpdateItemData keeps a pointer to the
 * cell data, and the click handlers and ShowRemainingTime read from that same object, so a change
 * made there, such as a lower ExpiredSec, shows at the next call. Title and Body make the texts of
 * a mail from its pattern and parameters, and an invitation has a fixed title instead.
 */
#include "screens/social/UiMailBoxView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/social/MailReward.hpp"
#include "screens/social/UiMailBoxPopup.hpp"
#include "tables/lookups/tblStringEx.hpp"

COMPONENT(UiMailBoxView, "Home/Mail")

using PinewickGame::TextFormat;

// A text of a mail with its parameters. None when the pattern needs more of them than came.
static Maybe<std::string> textOf(TextFormat format, const Maybe<std::string>& pattern,
                                 const Maybe<std::vector<Maybe<std::string>>>& parameters) {
  // An empty text here is a result, not a failure, so textWithOther still accepts the mail.
  if (format == TextFormat::None) return "";
  std::string words = pattern.OrEmpty();
  if (format == TextFormat::PreparedText) words = Host<Localization>().Translation(words).OrEmpty();
  std::vector<std::string> verbatim;  // the parameters as they are: a player's name can be among them
  for (const Maybe<std::string>& parameter : parameters.OrEmpty()) verbatim.push_back(Verbatim(parameter.OrEmpty()));
  const std::vector<TextArg> args(verbatim.begin(), verbatim.end());
  const std::string filled = FormatText(words, args);
  // A pattern that comes back unchanged though it has a '{' wasn't filled: "{0} won" without
  // parameters gives none. Text without a '{' may stay unchanged.
  if (filled == words && words.find('{') != words.npos) return {};
  return filled;
}

std::string UiMailViewCellData::textWithOther(bool isTitle) const {
  // Both texts are made whichever is asked for, so that a title never appears when the body
  // failed, or the reverse.
  const auto title = textOf(mailData.TextFormat, mailData.Header, mailData.HeaderParam);
  const auto body = textOf(mailData.TextFormat, mailData.Body, mailData.BodyParam);
  return title && body ? *(isTitle ? title : body) : "";
}
std::string UiMailViewCellData::Title() const {
  return clanInvite ? GameText("CLAN_MAIL_BOX_MESSAGE") : textWithOther(true);
}
std::string UiMailViewCellData::Body() const { return textWithOther(false); }

void UiMailBoxView::OnWake() {
  Listen(getButton->Clicked, &UiMailBoxView::OnClickGetButton);
  Listen(chestInfoButton->Clicked, [this] {
    if (_currentCellData) RewardDetails::Show(MailReward::ToLookInto(_currentCellData->mailData));
  });
}

void UiMailBoxView::OnClickGetButton() {
  if (!_currentCellData) return;
  // The flag is cleared in the shared data too, or the badge would return when the row is filled
  // again.
  _currentCellData->showNewIcon = false;
  redDotIcon->SetActive(false);
  _currentCellData->uiMailBoxPopup->Open(*_currentCellData);
}

void UiMailBoxView::UpdateItemData(const Ptr<UiMailViewCellData>& data) {
  _currentCellData = data;
  const bool isInvitation = data->clanInvite.HasValue();
  // Rows are reused, so each part is switched both ways: the last mail here may have been of the
  // other kind.
  uiClanIcon->SetActive(isInvitation);
  icon->SetActive(!isInvitation);
  chestInfoButton->SetActive(!isInvitation);
  redDotIcon->SetActive(data->showNewIcon);
  title->SetText(data->Title());
  if (isInvitation) uiClanIcon->InitByString(data->clanInvite->IconIndex.OrEmpty());
  if (!isInvitation) icon->Sprite = MailReward::Picture(data->mailData);
  itemNum->SetText(isInvitation ? "" : MailReward::AmountText(data->mailData));
  ShowRemainingTime();
}

// Shows how long the mail stays, in red for the last two hours.
void UiMailBoxView::ShowRemainingTime() {
  if (!_currentCellData) return;
  const TimeSpan left = TimeSpan::FromSeconds(_currentCellData->mailData.ExpiredSec);
  // 7199 seconds are red, 7200 are white. As text, 90000 seconds give 1 with the word for day,
  // 5400 give "01:30:00" and 59 give "00:59".
  remainTime->Color = left.TotalHours() < 2 ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
  remainTime->SetText(left.Days() > 0 ? FormatText("{0} {1}", left.Days(), GameText("DAY"))
                      : left.Hours() > 0
                          ? FormatText("{0:D2}:{1:D2}:{2:D2}", left.Hours(), left.Minutes(), left.Seconds())
                          : FormatText("{0:D2}:{1:D2}", left.Minutes(), left.Seconds()));
}
