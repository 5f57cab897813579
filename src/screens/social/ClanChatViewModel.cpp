/*
 * Keeps the chat lines of the player's clan, newest first, and counts fresh ones for the red dot.
 * The replies to loading and to sending both end in take, which drops lines already held, stores
 * the newest time in the preferences and raises the signals. That stored time goes out with later
 * requests. Losing the clan empties the list and the count, but leaves the stored time.
 */
#include "screens/social/ClanChatViewModel.hpp"

#include <algorithm>

#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Clans.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(ClanChatViewModel)

using PinewickCommon::ClanChatSummary;

ClanChatViewModel::ClanChatViewModel() {
  _subscriptions += Replies<PinewickGame::GetClanChatRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    if (!reply.IsOk()) return ClanMainViewModel::MakeErrorPopup(*reply.Result);
    take(Present(reply.Message->ChatList), true);
  });
  // Lines that come with the answer to the player's own message are added without raising the red
  // dot. WhenSent follows take, so its listeners already find them in ChatList.
  _subscriptions += Replies<PinewickGame::ClanChatRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    if (!reply.IsOk()) return ClanMainViewModel::MakeErrorPopup(*reply.Result);
    take(Present(reply.Message->ChatList), false);
    WhenSent.Raise();
  });
  _subscriptions += TheUser().ClanId.SubscribeToChanges([this](std::int64_t clan) {
    if (clan != 0) return;
    _lines.clear();
    _unseen = 0;
    WhenChatChanged.Raise();
  });
}
ClanChatViewModel::~ClanChatViewModel() = default;

// The clan id comes first, so clan 42 has its mark under "42LastChatKey".
std::string ClanChatViewModel::lastChatKey() { return std::to_string(TheUser().ClanId.Get()) + "LastChatKey"; }
std::int64_t ClanChatViewModel::lastSeen() {
  return TryParseNumber<std::int64_t>(Host<Preferences>().GetText(lastChatKey())).ValueOr(0);
}

void ClanChatViewModel::ReqeustClanChatListData() const {
  // With no lines held it asks from 0, because the stored time alone would leave out the older
  // lines that the list still needs.
  ClientNetworkManager::RequestGetClanChatReq(_lines.empty() ? 0 : lastSeen());
}

void ClanChatViewModel::SendChat(const std::string& text) const {
  ClientNetworkManager::RequestClanChatReq(text, PinewickCommon::eClanMessageType::Chat, lastSeen());
}

void ClanChatViewModel::AddOneStoreNotice() {
  // The notice borrows the time of the newest line, so an empty list can't take one.
  if (_lines.empty()) return;
  ClanChatSummary notice;
  notice.Message = "ONE_STORE_NOTICE";
  notice.MessageType = Number(PinewickCommon::eClanMessageType::AlertKey);
  notice.TimeTick = _lines.front().TimeTick;  // lines that come after the last one still count as new
  _lines.insert(_lines.begin(), notice);
  WhenChatChanged.Raise();
}

// Takes new lines. When two requests were on their way at once, both answers bring the same ones.
void ClanChatViewModel::take(Lines lines, bool areOfOthers) {
  // Lines must come newest first. An equal time counts as known: with 500 as the newest held,
  // lines of 520, 500 and 480 leave only 520.
  const std::int64_t newest = _lines.empty() ? 0 : _lines.front().TimeTick;
  std::erase_if(lines, [newest](const ClanChatSummary& line) { return line.TimeTick <= newest; });
  if (!lines.empty()) {
    // Has to be read before SetText replaces it below.
    const std::int64_t seen = lastSeen();
    const auto known = std::ranges::find(lines, seen, &ClanChatSummary::TimeTick);
    // When lines were held already, all that remain are fresh. On a first load only those ahead of
    // the last seen one are: 500 seen among 530, 520, 500 and 480 gives 2. If none was seen, or it
    // isn't among them, the count is 0, so old talk isn't announced as new.
    const auto fresh = !_lines.empty()                     ? std::int32_t(lines.size())
                       : seen != 0 && known != lines.end() ? std::int32_t(known - lines.begin())
                                                           : 0;
    Host<Preferences>().SetText(lastChatKey(), std::to_string(lines.front().TimeTick));
    _lines.insert(_lines.begin(), lines.begin(), lines.end());
    if (areOfOthers && fresh > 0) {
      _unseen = _unseen + fresh;
      WhenNewChatUpdated.Raise();
    }
  }
  // Raised even when no line was added.
  WhenChatChanged.Raise();
}
