/*
 * Runs two chains of requests and windows, one for the terms and one for promotional events, and
 * calls onFinished at the end of each. The terms are fetched, shown if a required one is still
 * open, and the accepted ones are sent back with their versions. The events are shown one after
 * another until the list ends or the player has had enough, which is remembered in the
 * preferences. The windows themselves come from the caller's callbacks.
 */
#include "sdk/EULA.hpp"

#include <algorithm>
#include <array>

#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/Terms.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/Toast.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {
namespace {

constexpr std::size_t KindsWithAdvertisements = 3;

void confirm(const std::vector<std::int32_t>& versions, const std::array<bool, 3>& accepted,
             const EULA::OnFinishedDelegate& onFinished) {
  std::vector<Maybe<NorvikGame::TermsKindVersion>> confirms;
  // The shorter length counts, so with two terms the third answer is dropped. Kinds start at 1:
  // versions 4 and 7, both accepted, are sent as kind 1 with 4 and kind 2 with 7.
  for (std::size_t i = 0; i < std::min(versions.size(), accepted.size()); ++i) {
    if (accepted[i]) confirms.push_back(NorvikGame::TermsKindVersion{std::int32_t(i + 1), versions[i]});
  }
  WebClient::GetInstance()->RequestTermsConfirm(confirms, [=](auto, bool success) {
    if (success && versions.size() == KindsWithAdvertisements) {
      Toast::ShowToast("[NORVIK] " + ToText(Time::LocalNow(), "yyyy-MM-dd") +
                       " 광고성 정보 수신 동의가 처리되었습니다.");
    }
    // A failed confirmation is reported as well, by the same delayed way.
    ThreadSafeDispatcher::Instance()->Invoke([=] { onFinished(success); }, 2.2f);
  });
}

void ask(const std::vector<Maybe<NorvikGame::Terms>>& terms, const EULA::OnOpenEULADialog& onOpenDialog,
         const EULA::OnFinishedDelegate& onFinished) {
  const std::size_t count = terms.size();
  std::vector<std::string> titles(count), contents(count);
  std::vector<bool> checked(count);
  std::vector<std::int32_t> versions(count);
  for (const Maybe<NorvikGame::Terms>& term : terms) {
    // The kind gives the place, so the order of the server's list doesn't matter. A kind outside 1
    // to `count` would write past the vectors; with two terms, kind 3 is skipped.
    if (!term || term->Kind < 1 || std::size_t(term->Kind) > count) continue;
    const std::size_t place = std::size_t(term->Kind) - 1;
    titles[place] = term->Title.OrEmpty();
    contents[place] = term->Content.OrEmpty();
    checked[place] = term->IsConfirmed;
    versions[place] = term->Version;
  }
  onOpenDialog(titles, contents, checked, [versions, onFinished](bool terms, bool personal, bool advertisements) {
    confirm(versions, {terms, personal, advertisements}, onFinished);
  });
}

}  // namespace

bool EULA::IsNotRequiredEULA(const TermsList& terms) {
  // An optional term never forces the window open, and an absent or empty list counts as nothing
  // left to accept.
  return std::ranges::none_of(terms.OrEmpty(), [](const Maybe<NorvikGame::Terms>& term) {
    return term && term->IsRequired && !term->IsConfirmed;
  });
}

void EULA::CheckEULA(const OnOpenEULADialog& onOpenDialog, const OnFinishedDelegate& onFinished) {
  WebClient::GetInstance()->RequestTermsList([=](WebErrorCode error, const TermsList& terms) {
    if (error != WebErrorCode::SUCCESS) return onFinished(false);
    if (IsNotRequiredEULA(terms)) return onFinished(true);
    // The list can be dereferenced here because an absent one has already ended in the line above.
    ask(*terms, onOpenDialog, onFinished);
  });
}

// --- Events

namespace {

constexpr const char* HiddenUntil = "EventDoNotShowUntil";

// A moment in local time is stored as its universal ticks with the highest bit set.
constexpr std::uint64_t LocalMark = std::uint64_t(1) << 63;
// Covers the lower 62 bits, so it removes the mark and also the bit below it.
constexpr std::uint64_t TicksOfIt = (std::uint64_t(1) << 62) - 1;

}  // namespace

DateTime PromoEvents::GetDoNotShowUntil() {
  const Maybe<std::int64_t> stored = TryParseNumber<std::int64_t>(Host<Preferences>().GetText(HiddenUntil));
  // The mark makes the stored number negative, so the mask has to come before the range check. A
  // missing or unreadable entry becomes 0 and gives an empty DateTime.
  const auto ticks = std::int64_t(std::uint64_t(stored.ValueOr(0)) & TicksOfIt);
  if (ticks <= 0 || ticks > DateTime::MaxTicks) return {};
  return DateTime{ticks, DateKind::Utc}.ToLocal();
}

void PromoEvents::ResetDoNotShowUntil() {
  // At 15:30 this gives 00:00 of the next day. It is saved in universal time, so a change of time
  // zone doesn't move the moment.
  const DateTime midnight = Time::LocalNow().Date() + TimeSpan{TimeSpan::TicksPerDay};
  const auto stored = std::int64_t(std::uint64_t(midnight.ToUniversal().Ticks) | LocalMark);
  Host<Preferences>().SetText(HiddenUntil, std::to_string(stored));
  Host<Preferences>().Save();
}

void PromoEvents::CheckPromoEvents(const OnOpenPromoEventWindow& onOpen, const OnFinishedDelegate& onFinished) {
  if (Time::LocalNow() < GetDoNotShowUntil()) return onFinished();
  WebClient::GetInstance()->RequestEventsList(
      [=](WebErrorCode, const auto& events) { ShowEvents(events.OrEmpty(), 0, onOpen, onFinished); });
}

void PromoEvents::ShowEvents(const Events& events, std::size_t eventIndex, const OnOpenPromoEventWindow& onOpen,
                             const OnFinishedDelegate& onFinished) {
  if (eventIndex >= events.size()) return onFinished();
  const NorvikGame::EventItem event = events[eventIndex].OrEmpty();
  onOpen(event.Image.OrEmpty(), event.Uri.OrEmpty(), [=](bool isEnough) {
    // The next window opens only when this one reports back. With two events the index goes 0, 1,
    // 2, and 2 ends the chain. The copies in the lambda keep the list alive meanwhile.
    if (!isEnough) return ShowEvents(events, eventIndex + 1, onOpen, onFinished);
    ResetDoNotShowUntil();
    onFinished();
  });
}

}  // namespace Norvik
