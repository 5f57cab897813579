/*
 * Runs the mailbox: a button with a count, the list of mails behind it, and the popup for a single
 * mail. The button makes the list popup on the first click, and each opening requests the list,
 * which comes back through takeList. Clan invitations are turned into mails there, so that one
 * list, one countdown and one pair of badges serve both. Receiving starts in the single mail's
 * popup, but the reply reaches three listeners: that popup closes or reports, the list books the
 * goods and drops the mail, and the button corrects its count.
 */
#include "screens/social/UiMailBoxPopup.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/maths/Math.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/RewardTypeExtention.hpp"
#include "foundation/StringEx.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Result.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/PlayerHelp.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/rewards/GrantedChest.hpp"
#include "screens/rewards/OpenBoxRewardItemsView.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "screens/social/MailReward.hpp"
#include "screens/social/UiClanInvitePopup.hpp"
#include "sdk/Help.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiMailBoxItemInfoPopup, "Home/MailItemPopup")
COMPONENT(UiMailBoxPopup, "Home/MailBoxPopup")
COMPONENT(UiMailBoxButton, "Home/MailButton")

using PinewickGame::MailBoxTab;

// The preference that holds the numbers of the mails already seen, joined by commas.
static constexpr std::string_view SeenKey = "Mail";

// --- A mail

void UiMailBoxItemInfoPopup::OnWake() {
  Listen(closeButton->Clicked, [this] { ClosePopup(); });
  Listen(rewardButton->Clicked, [this] { RewardDetails::Show(MailReward::ToLookInto(_mail)); });
  Listen(receiveButton->Clicked, [this] {
    // Locked until a reply comes, so that a second tap can't request the same mail twice. The next
    // listener unlocks it whatever the result, since the popup is used again for other mails.
    receiveButton->SetInteractable(false);
    ClientNetworkManager::RequestMailItemReceiveReq(_mail.Seq);
  });
  Listen(Replies<PinewickGame::MailItemReceiveRes>(), [this](const auto&) { receiveButton->SetInteractable(true); });
  Listen(TheNetwork().WhenMailItemReceiveRes, [this](const auto&, const auto&, bool isOk) {
    // The player may have closed the popup before the reply came. The goods are booked by
    // UiMailBoxPopup::take, so nothing but the show is skipped here.
    if (!IsActive()) return;
    if (isOk) {
      ClosePopup();
      return fly();
    }
    // The message can outlive this popup, so its callback checks a Ref before closing.
    PopupManager::Instance()->ShowConfirmPopUp("Mail not exist", "Mail not exist", [self = Ref(*this)] {
      if (self) self->ClosePopup();
    });
  });
}

void UiMailBoxItemInfoPopup::Initialize(const UiMailViewCellData& mail) {
  // The handlers from OnWake read _mail when they run, so it has to be replaced for each mail that
  // is shown.
  _mail = mail.mailData;
  SetActive(true);
  const Reward reward = MailReward::Of(_mail);
  title->SetText(MailReward::Name(_mail));
  description->SetText(mail.Body());
  // A plain message shows icon, and everything else shows ItemObject. Both get the same picture
  // below, so it doesn't matter which of them is visible.
  ItemObject->SetActive(reward.Type != REWARD_TYPE::MESSAGE);
  icon->SetActive(reward.Type == REWARD_TYPE::MESSAGE);
  icon->Sprite = itemIcon->Sprite = MailReward::Picture(_mail);
  itemNumText->SetActive(reward.Type != REWARD_TYPE::BOX);
  itemNumText->SetText(MailReward::AmountText(_mail));
}

// Lets the goods fly to where they are counted. A chest has a show of its own.
void UiMailBoxItemInfoPopup::fly() const {
  const Reward reward = MailReward::Of(_mail);
  if (reward.Type != REWARD_TYPE::BOX && reward.Type != REWARD_TYPE::MESSAGE) {
    UiGoodsParticleMaker::Fly(reward, itemIcon->Object());
  }
}

// --- All of them

void UiMailBoxPopup::OnWake() {
  ClientNetworkManager& network = TheNetwork();
  Listen(network.WhenReceiveMailListRes, [this](const auto& answer) {
    if (answer) takeList(*answer);
  });
  // Success isn't looked at here: take also drops a refused mail. The number comes from the
  // request, because a refusal doesn't carry it.
  Listen(network.WhenMailItemReceiveRes,
         [this](const auto& answer, const auto& request, bool) { take(*answer, request->MailSeq); });
  // An answered invitation isn't removed locally. The whole list is requested again, and takeList
  // then goes back to the Normal tab.
  Listen(Replies<PinewickGame::InviteClanAnswerRes>(), [](const auto&) { RequestMailList(); });
  // The index becomes the Tab, so the order of tabs in the layout must match the order of the
  // enum.
  for (std::size_t i = 0; i < tabs.size(); ++i) Listen(tabs[i]->Clicked, [this, i] { SelectTab(Tab(i)); });
  Listen(closeButton->Clicked, [this] { ClosePopup(); });
}

void UiMailBoxPopup::RequestMailList() { ClientNetworkManager::RequestMailList(); }

void UiMailBoxPopup::OnEnable() {
  // Either popup may still be open from the last visit.
  uiMailBoxItemInfoPopup->ClosePopup();
  uiClanInvitePopup->ClosePopup();
  // Holds back the hint about an empty mailbox until this visit's list has arrived. Until then the
  // tab shows the mails of the last visit.
  _isListed = false;
  SelectTab(Tab::Normal);
  // Read behind that: a mail that came while the box was closed is listed already, but is new until the player sees it.
  _excludeNewIconList.clear();
  const std::string seen = Host<Preferences>().GetText(SeenKey);
  for (const std::string_view one : G::Util::StringEx::Split(',', seen)) _excludeNewIconList.emplace(one);
  // Only whole seconds are taken off, and counted moves on by just those, so the rest carries
  // over. After 1.4 s one second is counted and 0.4 s remain; if the next tick comes 1.2 s later,
  // it sees 1.6 s and counts two. Rounding errors therefore don't add up.
  _seconds = Every(1, [this, counted = Time::Real()]() mutable {
    const std::int32_t passed = Math::RoundToInt((Time::Real() - counted).TotalSeconds());
    counted = counted + TimeSpan::FromSeconds(passed);
    countDown(passed);
  });
  RequestMailList();
}

void UiMailBoxPopup::OnDisable() {
  _seconds.End();
  // With None, remove() doesn't rebuild a list that nobody sees.
  _currentBoxTab = Tab::None;
  std::string seen;
  for (const std::string& one : _excludeNewIconList) seen += (seen.empty() ? "" : ",") + one;
  Host<Preferences>().SetText(SeenKey, seen);
  Host<Preferences>().Save();
}

void UiMailBoxPopup::takeList(const PinewickGame::MailListRes& answer) {
  _mails.clear();
  const auto add = [this](PinewickGame::Mail mail, Maybe<PinewickCommon::ClanInvite> invitation) {
    _mails.push_back(Ptr<UiMailViewCellData>::Make(std::move(mail), std::move(invitation), Ref(*this)));
  };
  for (PinewickGame::Mail& mail : Present(answer.Mails)) add(std::move(mail), {});
  for (const PinewickCommon::ClanInvite& invitation : Present(answer.ClanInviteList)) {
    PinewickGame::Mail mail;
    mail.Seq = invitation.Seq;
    mail.MailBoxTab = MailBoxTab::InviteClan;
    // Mails carry the seconds they have left but invitations a date, so it is converted once here.
    // From then on countDown treats both alike.
    mail.ExpiredSec = Math::ToInt((invitation.ExpireDate - Time::UtcNow()).TotalSeconds());
    add(std::move(mail), invitation);
  }
  showBadges();
  // Must be set before SelectTab, which shows the hint about an empty mailbox only for a list that
  // has arrived.
  _isListed = true;
  SelectTab(Tab::Normal);
}

bool UiMailBoxPopup::belongsTo(Tab tab, const UiMailViewCellData& mail) {
  // System takes only system mails, and Normal takes all the others. An InviteClan mail gives
  // false == false for Normal, so it belongs there, and true == false for System. Each mail thus
  // counts in exactly one of the two badges.
  return (tab == Tab::System) == (mail.mailData.MailBoxTab == MailBoxTab::System);
}

void UiMailBoxPopup::showBadges() {
  const auto count = [this](Tab tab) {
    return int(std::ranges::count_if(_mails, [tab](const auto& mail) { return belongsTo(tab, *mail); }));
  };
  normalRedDot->Initialize(count(Tab::Normal));
  systemRedDot->Initialize(count(Tab::System));
}

void UiMailBoxPopup::SelectTab(Tab tab) {
  // A second call would open the news page again. The other tabs must pass, because takeList and
  // remove call this to rebuild the tab that is already chosen.
  if (tab == Tab::Notice && _currentBoxTab == tab) return;
  _currentBoxTab = tab;
  for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->SetInteractable(Tab(i) != tab);
  mailBoxScrollView->SetActive(tab != Tab::Notice);
  waitMaskObject->SetTerm(tab == Tab::Notice ? "HELP_NO_NEWS" : "MAILBOX_EMPTY");
  // The text only stands in for the news page when that couldn't be opened.
  if (tab == Tab::Notice) return waitMaskObject->SetActive(!PlayerHelp::OpenNewsPage());
  std::vector<Ptr<UiMailViewCellData>> shown;
  for (const auto& mail : _mails) {
    if (!belongsTo(tab, *mail)) continue;
    // Has to be decided before the loop at the end marks these mails as seen, or none would ever
    // show as new.
    mail->showNewIcon = !_excludeNewIconList.contains(std::to_string(mail->mailData.Seq));
    shown.push_back(mail);
  }
  mailBoxScrollView->Show(itemBase, shown);
  waitMaskObject->SetActive(shown.empty() && _isListed);
  // Mails that are on show aren't new any more. Their marks stay until the list is built again.
  for (const auto& mail : shown) _excludeNewIconList.insert(std::to_string(mail->mailData.Seq));
}

void UiMailBoxPopup::Open(const UiMailViewCellData& mail) {
  mail.clanInvite ? uiClanInvitePopup->Initialize(*mail.clanInvite) : uiMailBoxItemInfoPopup->Initialize(mail);
}

// Many seconds have passed when the player comes back from another app.
void UiMailBoxPopup::countDown(std::int32_t seconds) {
  for (const auto& mail : _mails) mail->mailData.ExpiredSec -= seconds;
  // A mail with 3 seconds left is at -2 after a gap of 5, hence the test for zero or less. Expired
  // mails go first, so that the rows refreshed below are those of the rebuilt list.
  remove([](const UiMailViewCellData& mail) { return mail.mailData.ExpiredSec <= 0; });
  for (const auto& row : mailBoxScrollView->Rows()) {
    if (auto* view = dynamic_cast<UiMailBoxView*>(&*row)) view->ShowRemainingTime();
  }
}

void UiMailBoxPopup::remove(const std::function<bool(const UiMailViewCellData&)>& isGone) {
  // This runs every second through countDown, so the list is only rebuilt when something has
  // really gone.
  if (std::erase_if(_mails, [&](const auto& mail) { return isGone(*mail); }) == 0) return;
  if (const auto& button = UiMailBoxButton::Instance()) button->ShowCount(std::int32_t(_mails.size()));
  showBadges();
  if (_currentBoxTab != Tab::Notice && _currentBoxTab != Tab::None) SelectTab(_currentBoxTab);
}

// --- What a mail brings

// Takes what a mail has brought. The answer names all totals, of which only those count that the mail has changed. A
// refusal doesn't name the mail.
void UiMailBoxPopup::take(const PinewickGame::MailItemReceiveRes& answer, std::int64_t seq) {
  // Invitations keep their own number in the same field, so they are excluded from the match.
  const auto isIt = [seq](const UiMailViewCellData& mail) { return !mail.clanInvite && mail.mailData.Seq == seq; };
  const auto mail = std::ranges::find_if(_mails, [&](const auto& one) { return isIt(*one); });
  if (mail != _mails.end() && answer.Items) {
    PersonalUserData& user = TheUser();
    const Reward reward = MailReward::Of((*mail)->mailData);
    // The answer holds totals, so they replace the player's amounts and aren't added to them.
    if (IsGold(reward.Type)) user.Gold = answer.Gold;
    if (reward.Type == REWARD_TYPE::GEM) user.Gem = answer.Gem;
    // The player's first club leads to the bag, which this popup would cover.
    const bool leadsToBag = reward.Type == REWARD_TYPE::BOX
                                ? takeChest(answer, (*mail)->mailData)
                                : reward.Type == REWARD_TYPE::CLUB && OpenBoxRewardItemsView::CheckBagMoveTutorial();
    if (leadsToBag) ClosePopup();
    if (reward.Type == REWARD_TYPE::TOURCHEST_KEY) {
      for (const auto& item : Present(answer.Items)) {
        for (const auto& ticket : Present(item.Ticket)) user.GetTourChestKeyFromChest(ticket);
      }
    }
  }
  // Comes last because it erases from _mails, which would invalidate the iterator used above. It
  // also runs when the answer has no Items, so a refused mail disappears too.
  remove(isIt);
}

// Only for a mail whose reward is a BOX, as it needs the first entry of the mail's ChestBox. Books
// the goods, then starts the show with the first item of the answer. Returns whether this leads to
// the bag; with no items nothing is booked or shown, and the result is false.
bool UiMailBoxPopup::takeChest(const PinewickGame::MailItemReceiveRes& answer, const PinewickGame::Mail& mail) {
  const PinewickGame::ChestBoxItem& chest = mail.Item->ChestBox->front().OrEmpty();
  if (answer.Items->empty()) return false;
  AnswerSteps::TakeGoods(answer);
  return GrantedChest::Show(answer.Items->front(), {REWARD_TYPE::BOX, chest.ChestBoxIdx, 1}, chest.LeagueGrade);
}

// --- The way here

void UiMailBoxButton::OnWake() {
  ShowCount(0);
  ClientNetworkManager& network = TheNetwork();
  Listen(button->Clicked, &UiMailBoxButton::OnClickMailBoxButton);
  Listen(network.WhenReceiveMailListRes, [this](const auto& answer) {
    // Invitations count as well, just as they do in the size of _mails that remove() passes on.
    ShowCount(std::int32_t(answer->Mails.OrEmpty().size() + answer->ClanInviteList.OrEmpty().size()));
  });
  Listen(Replies<PinewickGame::InviteClanAnswerRes>(), [this](const auto& reply) {
    // ParameterError, or a reply without a result, leaves the count alone.
    if (reply.Result && *reply.Result != PinewickGame::Result::ParameterError) ShowCount(_mailCount - 1);
  });
  Listen(network.WhenMailItemReceiveRes, [this](const auto&, const auto&, bool isOk) {
    // While the mailbox is open, its remove() sets the count from the list, and subtracting here
    // too would count the mail twice.
    if (isOk && !(_uiMailBoxPopup && _uiMailBoxPopup->IsActive())) ShowCount(_mailCount - 1);
  });
}

void UiMailBoxButton::ShowCount(std::int32_t mails) {
  // The count starts at 0 and is lowered by replies, so one that comes before the first list would
  // otherwise make it -1.
  _mailCount = std::max(mails, 0);
  redDotObject->Initialize(_mailCount);
}

void UiMailBoxButton::OnClickMailBoxButton() {
  // The popup is made once and kept. Later clicks switch it on again, which requests the list
  // through OnEnable; if it is already open, the list is requested directly.
  if (!_uiMailBoxPopup) return void(_uiMailBoxPopup = uiMailBoxPopupTemplate.Make(UIHomeBase::AboveTabs(*this)));
  if (_uiMailBoxPopup->IsActive()) return UiMailBoxPopup::RequestMailList();
  _uiMailBoxPopup->Object().SetIndex(-1);  // the screen opened last is in front
  _uiMailBoxPopup->SetActive(true);
}
