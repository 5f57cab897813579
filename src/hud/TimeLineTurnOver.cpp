/*
 * Shows banners about the end of a turn or a hole. The first Play turns a PlayCompleteType into a
 * PLAY_TYPE, and the second starts the request, or lets it wait while a banner is playing. When a
 * banner stops, its text is hidden if the type asks for that, then the request's own action runs,
 * and then what has waited is started.
 */
#include "hud/TimeLineTurnOver.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "hud/ImageFontManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PinDistance.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(TimeLineTurnOver, "InGame/TurnOver")

using PinewickRTNetClass::PlayCompleteType;

void TimeLineTurnOver::Play(PlayCompleteType type, Action whenOver) {
  switch (type) {
    case PlayCompleteType::MAX_PAR_OF_SHOT_TIMEOVER:
      return Play(PLAY_TYPE::SHOT_LIMIT_BY_TIME_OVER, 0, std::move(whenOver));
    case PlayCompleteType::MAX_PAR_OF_SHOT_COMPLETE:
      return Play(PLAY_TYPE::SHOT_LIMIT_BY_SHOT, 0, std::move(whenOver));
    case PlayCompleteType::TIME_ATTACK_TIMEOVER:
      return Play(PLAY_TYPE::TIME_OVER_HOLE, 0, std::move(whenOver));
    case PlayCompleteType::FORCE_PLAYEND_OF_TIMEOVER_SHOTCOUNT:
      return Play(PLAY_TYPE::TIME_OVER_DISQUALIFIED, 0, std::move(whenOver));
    // The other types have no banner, and whenOver isn't called for them.
    default:
      return;
  }
}

void TimeLineTurnOver::Play(PLAY_TYPE type, std::int32_t round, Action whenOver) {
  const Request request{type, round, std::move(whenOver)};
  IsPlay() ? _waiting.push_back(request) : start(request);
}

void TimeLineTurnOver::AddStopEvent(Action action) {
  if (!IsPlay()) return action();
  _director->WhenStopped(std::move(action));
}

void TimeLineTurnOver::Stop() {
  // The list must be empty before the director stops, because the action at a banner's end starts
  // whatever still waits.
  _waiting.clear();
  if (_director) _director->Stop();
  if (text) text->SetActive(false);
}

void TimeLineTurnOver::start(const Request& request) {
  const MatchManager& match = TheMatch();
  // The number of the type is the index into both mDirectors and mDirectorTexts, so a change to
  // the order of PLAY_TYPE has to be made in those lists as well.
  const auto index = std::size_t(Number(request.Type));
  const Ref<Director> banner = index < mDirectors.size() ? mDirectors[index] : nullptr;
  if (!banner || (request.Type == PLAY_TYPE::TIME_OVER && IsNearPinChallenge(match.GetGameMode()))) return;
  if (const auto& words = ImageFontManager::Instance()) words->DisableAllObjects();  // a score has been read by then
  text->SetText(textOf(request));
  text->SetActive(true);
  _director = banner;
  // That the hole's time is up has been heard by then.
  using enum PLAY_TYPE;
  const bool wasSlow = request.Type == TIME_OVER || request.Type == TIME_OVER_DISQUALIFIED;
  if (!match.processReconnect && (wasSlow || request.Type == SHOT_LIMIT_BY_TIME_OVER)) SoundManager::Play("TIMEOVER");
  // The action is registered before Play, since a reconnect stops the banner right after that. It
  // holds a copy of the request, because it runs long after the caller's own is gone.
  banner->WhenStopped([this, request] {
    // "The hole is over" stays until the next hole or the results. The text may be gone already when the scene changes.
    if (text && request.Type < PLAY_TYPE::HOLE_OUT) text->SetActive(false);
    if (request.WhenOver) request.WhenOver();
    // The exchange empties the list before the loop, so a request that is added meanwhile goes
    // into a new list and doesn't disturb the iteration.
    for (const Request& next : std::exchange(_waiting, {})) start(next);
  });
  banner->Play();
  // While a reconnect catches up with the match nobody should wait for banners, but the actions at
  // their end are still needed.
  if (match.processReconnect) banner->Stop();
}

// The way that is measured before the first stroke is the one that the player aims at.
static bool hasStruck() {
  const Ptr<Player> me = TheMatch().MyPlayerData();
  // The list is compared with the turns lost to the clock: two entries with two time-overs mean no
  // stroke yet, two with one mean that he has struck.
  return me && std::int32_t(me->ShotList().Items().size()) > me->TimeOverCount();
}

std::string TimeLineTurnOver::textOf(const Request& request) const {
  if (IsNearPinChallenge(TheMatch().GetGameMode())) {
    const auto view = TheView();
    // -1 stands for no distance, whether there is no view or no stroke yet, and leaves the text
    // empty.
    const float distance = view && hasStruck() ? view->mBallRenderer->GetHoleLength() : -1;
    return distance < 0 ? "" : FormatText(GameText("INGAME_RESULT_NEAR_PIN_SCORE"), PinDistance(distance));
  }
  const auto index = std::size_t(Number(request.Type));
  // A type beyond the end of the list gets an empty text.
  return index < mDirectorTexts.size() ? FormatText(GameText(mDirectorTexts[index]), request.Round) : "";
}
