/*
 * Looks up clans for the join page and hands the view a random sample of what was found. A refresh
 * or a search described by the player sends a request; the reply arrives through the constructor's
 * subscription, replaces the found clans and draws a new sample.
 */
#include "screens/social/ClanJoinViewModel.hpp"

#include <algorithm>
#include <utility>

#include "engine/Time.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Clans.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Leagues.hpp"
#include "ui/SceneParts.hpp"

SCENE_MODEL(ClanJoinViewModel)

ClanJoinViewModel::ClanJoinViewModel() {
  ResetSearchOption();
  _subscriptions += Replies<PinewickGame::ClanSearchRes>().Subscribe([this](const auto& reply) {
    _isIdle = true;
    if (reply.Message) _found = Present(reply.Message->ClanList);
    shuffle();
  });
}
ClanJoinViewModel::~ClanJoinViewModel() = default;

PinewickCommon::ClanSearchParamter ClanJoinViewModel::DefaultParam() {
  PinewickCommon::ClanSearchParamter any;
  any.Name = "";
  any.Country = "all";
  const auto leagues = TheTables().LeagueDatas();
  any.JoinCondition = std::uint8_t(leagues ? std::max(leagues->lastLeagueIdx(), 1) : 1);
  any.MinLeageGrade = 1;
  return any;
}

void ClanJoinViewModel::ResetSearchOption() {
  _parameter = DefaultParam();
  if (std::exchange(_isOwnSearch, false)) _lastRefresh = _lastRequest = -1000;  // what was found then isn't any clan
}

void ClanJoinViewModel::OnClickRefresh() {
  // Taps less than 1 second after the last accepted one are ignored, and within 10 seconds of the
  // last request a refresh only draws again. After a request at 0, a tap at 0.5 does nothing, one
  // at 5 reshuffles and one at 10 sends.
  constexpr double pause = 1, freshness = 10;
  const double now = Time::SinceStart();
  if (now - _lastRefresh < pause) return;
  _lastRefresh = now;
  if (now - _lastRequest < freshness) return shuffle();
  _lastRequest = now;
  send();
}

void ClanJoinViewModel::OnClickSearchButton(const PinewickCommon::ClanSearchParamter& parameter) {
  _parameter = parameter;
  _isOwnSearch = true;
  WhenSearchButtonClicked.Raise();
  send();
}

void ClanJoinViewModel::send() {
  _isIdle = false;
  PinewickGame::ClanSearchReq request;
  request.Parameter = _parameter;
  TheNetwork().RequestProtocolToGameServer(request);
}

void ClanJoinViewModel::shuffle() {
  _shown = _found;
  Shuffle(_shown);
  // Of 50 clans 20 stay, while 7 are all shown.
  _shown.resize(std::min(_shown.size(), ClanListVisibleCount));
  WhenClanListChanged.Raise();
}
