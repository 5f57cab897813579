/*
 * Shows the free chests and counts down to the next one. take() turns the server's waiting times
 * into moments on the local clock and sorts them; show() draws everything from that list and
 * starts itself again through the countdown when another chest is ready. A click asks the server
 * to open one, and its answer comes back to take().
 */
#include "screens/rewards/FreeChestView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/rewards/BoxViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"

COMPONENT(FreeChestView, "Home/FreeChest")
HOME_TAB(FreeChestView, Home)

void FreeChestView::OnWake() {
  Listen(TheNetwork().WhenGetItemFreeChest, &FreeChestView::take);
  Listen(button->Clicked, [this] {
    // The list is sorted by time, so this finds the chest that has been ready the longest.
    const auto ready = std::ranges::find_if(_chests, [](const Chest& one) { return one.Ready <= Time::Real(); });
    if (ready != _chests.end()) ClientNetworkManager::OpenFreeChest(ready->Slot);
  });
  show();
}

void FreeChestView::take(const Maybe<std::vector<Maybe<PinewickGame::FreeChest>>>& chests) {
  constexpr int spare = 1;  // a second more, so that the server agrees
  _chests.clear();
  for (const PinewickGame::FreeChest& chest : Present(chests)) {
    // A wait of 30 seconds becomes 31, while a chest that is ready already gets no extra second.
    const int wait = chest.OpenWaitSec > 0 ? chest.OpenWaitSec + spare : 0;
    _chests.push_back({chest.SlotId, Time::Real() + TimeSpan::FromSeconds(wait)});
  }
  // show() depends on this order: it takes the position of the first waiting chest as the number
  // of ready ones.
  std::ranges::sort(_chests, {}, &Chest::Ready);
  show();
}

void FreeChestView::show() {
  const TimeSpan now = Time::Real();
  const auto next = std::ranges::find_if(_chests, [&](const Chest& one) { return one.Ready > now; });
  // With waits of 0, 31 and 600 seconds, the first waiting chest is at 1, so one is ready. The big
  // box follows the first chest, the small one the second.
  const auto ready = next - _chests.begin();
  button->SetActive(!_chests.empty());
  button->SetInteractable(ready > 0);
  smallBox->SetActive(_chests.size() > 1);
  frame->Color = RewardLook::TileColor(ready < 1);
  boxBig->Color = RewardLook::PictureColor(ready < 1);
  smallBox->Color = RewardLook::PictureColor(ready < 2);
  _bigSwells.Show(boxBig->Object(), ready > 0);
  _smallSwells.Show(smallBox->Object(), ready > 1);
  openText->SetActive(ready > 0);
  timerText->SetActive(ready == 0);
  if (next == _chests.end()) return _next.Stop();
  _next.Start(next->Ready - now, [this](int seconds) {
    // At zero the whole view is drawn anew, which also starts the countdown for the chest after
    // this one, if there is any.
    if (seconds == 0) return show();
    timerText->SetText(BoxViewModel::TimeToString(seconds, 1));
  });
}
