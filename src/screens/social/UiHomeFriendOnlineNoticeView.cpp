#include "screens/social/UiHomeFriendOnlineNoticeView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Time.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "screens/social/FriendsBattleListViewModel.hpp"
#include "screens/social/FriendsGameInviteViewModel.hpp"
#include "screens/social/FriendsViewModel.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiHomeFriendOnlineNoticeView, "Home/FriendOnline")
HOME_TAB(UiHomeFriendOnlineNoticeView, Home)

static PerRuntime<double> lastRequest{-1e9};  // when any such notice last asked for the list
static Ptr<FriendsViewModel> friends() { return TheModels().SafeResolve<FriendsViewModel>(); }

void UiHomeFriendOnlineNoticeView::OnStart() {
  hide();
  Listen(friends()->WhenFriendsListChanged, &UiHomeFriendOnlineNoticeView::listChanged);
  const auto invitations = TheModels().SafeResolve<FriendsGameInviteViewModel>();
  Listen(invitations->VisibleProperty(), [this](bool isVisible) {
    if (isVisible) hide();  // an invitation says more, and takes the place of the notice
  });
  if (const auto& menu = UiHomeMenuSelector::Instance()) {
    Listen(menu->WhenMenuTypeChanged(), [this](MenuType type) {
      if (type != MenuType::Home) hide();
    });
  }
  if (const auto& home = UiMenu_Home::Instance()) {
    Listen(home->WhenCurrentDepthChanged(), [this](SelectDepth depth) {
      if (depth != SelectDepth::Start) hide();
    });
  }
}

void UiHomeFriendOnlineNoticeView::OnEnable() {
  _refresh = After(visibleDelaySec, [this] {
    if (friends()->CheckedCount() >= 1) return;
    listChanged();
    refresh();
  });
}

// Any other news says more, and there is one card at a time.
void UiHomeFriendOnlineNoticeView::OnLateFrame() {
  if (NewsPlace::IsTaken()) hide();
}

void UiHomeFriendOnlineNoticeView::OnDisable() {
  _refresh.End();
  _throttle.End();
  _lastUid = 0;
  if (root) hide();
}

// --- The list

void UiHomeFriendOnlineNoticeView::refresh() {
  if (Time::SinceStart() - *lastRequest > refreshSec) friendListReq(false);
  _refresh = Every(refreshSec, [this] { friendListReq(true); });
}

// Asks for the list of friends, but not while the player chooses some for a match: he would have to begin anew.
void UiHomeFriendOnlineNoticeView::friendListReq(bool isCheckedCountZero) const {
  if (TheModels().IsVisible<FriendsBattleListViewModel>()) return;
  if (friends()->FriendsDictionary().OrEmpty().empty()) return;
  if (isCheckedCountZero && friends()->CheckedCount() > 0) return;
  lastRequest = Time::SinceStart();
  friends()->FriendListReq();
}

// --- The notice

// Shows the notice a second after the last change, so that several changes count as one.
void UiHomeFriendOnlineNoticeView::listChanged() {
  if (!friends()->FriendsDictionary().OrEmpty().empty()) _throttle = After(1, [this] { show(); });
}

bool UiHomeFriendOnlineNoticeView::isPlaceRight() const {
  const auto& menu = UiHomeMenuSelector::Instance();
  const auto& home = UiMenu_Home::Instance();
  if (!menu || !home || menu->CurrentMenu() != MenuType::Home) return false;
  if (TheModels().IsVisible<FriendsGameInviteViewModel>()) return false;
  return useDepth ? home->CurrentSelectDepth() == selectDepth : home->CurrentSelectDepth() != SelectDepth::ModeSelect;
}

void UiHomeFriendOnlineNoticeView::show() {
  if (!isPlaceRight() || NewsPlace::IsTaken()) return;
  const auto online = friends()->Sorted(true);
  root->SetActive(!online.empty());
  if (online.empty()) return;
  const PinewickCommon::Friend& chosen = online[std::size_t(ThreadSafeRandom::Next(int(online.size())))]->Friend;
  if (chosen.FriendSuid == 0) return hide();
  root->SetFriend(chosen);
  root->SetStateTextTerm("FRIENDS_ONLINE");
  if (chosen.FriendSuid == _lastUid) return;  // the same friend stays on show, and isn't news any more
  _lastUid = chosen.FriendSuid;
  _off = After(float(popupOffSec), [this] { hide(); });
}
