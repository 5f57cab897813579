/*
 * Shows the notices that the client delivers in a panel with a countdown. A new sequence number
 * opens the panel, while a known one only refreshes it as long as it is open. The timers for
 * folding and counting are kept in members, so that OnDisable can end them.
 */
#include "sdk/AliveNoticeController.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Layout.hpp"
#include "protocol/norvik/Service.hpp"
#include "sdk/WebClient.hpp"

COMPONENT(AliveNoticeController)

using Norvik::BannerType;

void AliveNoticeController::OnWake() {
  root->SetActive(false);
  Listen(closebutton->Clicked, [this] { root->SetActive(false); });
}

void AliveNoticeController::OnStart() {
  const auto client = Norvik::WebClient::GetInstance();
  if (!client) return;
  // The client may call after this component is gone, hence the Ref and its check.
  client->SetAliveConfig(30, [self = Ref(*this)](const NorvikGame::AliveRes& notice) {
    if (self) self->show(notice);
  });
}

void AliveNoticeController::show(const NorvikGame::AliveRes& notice) {
  if (notice.Type == BannerType::None) return root->SetActive(false);
  const bool isUrgent = notice.Type == BannerType::Urgent;
  // insert tells whether the number is new. A known notice whose panel is closed stays closed.
  if (_seqContainer.insert(notice.Seq).second) {
    root->SetActive(true);
    closebutton->SetActive(!isUrgent);
    title->SetText(notice.Title.OrEmpty());
    constexpr float timeToRead = 10;
    fold(false);
    _folding = isUrgent ? After(timeToRead, [this] { fold(true); }) : Subscription();
  } else if (!root->IsActiveSelf()) {
    return;
  }
  mainText->SetText(notice.Message.OrEmpty());
  subText->Color = isUrgent ? urgentColor : normalColor;
  _sub = notice.Sub.OrEmpty();
  // The end is kept as a point in time, so late ticks don't add up to an error. Below zero the
  // last text stays.
  _endTime = Time::Real() + notice.RemainedTime;
  writeTime(notice.RemainedTime);
  _timerDisposable = Every(1, [this] {
    const TimeSpan left = _endTime - Time::Real();
    if (left.Ticks >= 0) writeTime(left);
  });
}

// An urgent notice can't be closed. Once it has been read only its countdown stays, where nothing else is needed.
void AliveNoticeController::fold(bool isFolded) {
  title->SetActive(!isFolded);
  mainText->SetActive(!isFolded);
  Layout::Place(*root, isFolded ? "top -52 78 170 44 | top 0 64 170 44" : "top 0 76 420 158 | top 0 64 420 158");
  Layout::Place(subText->Object(), isFolded ? "fill 10 2 6 2" : "bottom 0 12 384 28");
}

void AliveNoticeController::writeTime(TimeSpan left) { subText->SetText(FormatText(timerFormat, _sub, left)); }
