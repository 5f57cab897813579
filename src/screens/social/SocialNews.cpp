/*
 * Gathers news from two sources into one queue: lists in the game server's AliveRes, and single
 * alerts from the community server. Both paths drop news during practice and leave out what
 * already waits. They then make the model visible and raise a signal, which is how a card learns
 * that there is something to fetch with Dequeue.
 */
#include "screens/social/SocialNews.hpp"

#include <algorithm>

#include "battle/VedivNorvikNetwork.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/Replies.hpp"
#include "match/MatchManager.hpp"
#include "protocol/common/Social.hpp"
#include "protocol/game/Connection.hpp"
#include "screens/social/CommuicationPacketHandler.hpp"
#include "ui/SceneControler.hpp"

template <class News>
SocialNews<News>::SocialNews(List PinewickGame::AliveRes::*list, PinewickCommon::Communication::eSyncAlertType alert,
                             std::int64_t (*idOf)(const News&))
    : _idOf(idOf) {
  _subscriptions += Replies<PinewickGame::AliveRes>().Subscribe([this, list](const auto& reply) {
    // The member pointer picks the field of the answer that holds this kind of news. A failed
    // reply counts as having none.
    const std::vector<News> all = reply.IsOk() ? Present((*reply.Message).*list) : std::vector<News>();
    if (all.empty() || isUnwelcome()) return;
    for (const News& news : all) add(news);
    // Where no screen has a card, the news waits for one.
    const Maybe<News> next = Visible() && WhenNewCongrArrive.HasSubscribers() ? Dequeue() : Maybe<News>();
    if (next) WhenNewCongrArrive.Raise(*next);
    SetVisible(true);
  });
  _subscriptions +=
      CommuicationPacketHandler::Instance().WhenRecieveSyncAlert.Subscribe([this, alert](const auto& message) {
        // The type is compared first because isUnwelcome also empties the queue; an alert of
        // another kind must not set that off.
        if (message.AlertType != alert || isUnwelcome()) return;
        const Maybe<News> news = VedivNorvikNetwork::MessagePacketDeserialize<News>(message.Reserved);
        if (!news || !add(*news)) return;
        SetVisible(true);
        // Carries no news. The listener takes it from the queue, where add has put it.
        WhenNewCongrArriveFromCommuication.Raise();
      });
}

template <class News>
SocialNews<News>::~SocialNews() = default;

template <class News>
void SocialNews<News>::Dispose() {
  _subscriptions.Clear();
  _waiting.clear();
}

// Whether the player practises and mustn't be disturbed. Then news that waits is given up, too.
template <class News>
bool SocialNews<News>::isUnwelcome() {
  if (!SceneControler::IsIn(SCENE_TYPE::GAME) || !IsPractice(TheMatch().GetGameMode())) return false;
  _waiting.clear();
  SetVisible(false);
  return true;
}

template <class News>
bool SocialNews<News>::add(const News& news) {
  // Compares by id with waiting news only. An id that has been dequeued is no longer known and can
  // be queued again.
  const bool isKnown = std::ranges::find(_waiting, _idOf(news), _idOf) != _waiting.end();
  if (!isKnown) _waiting.push_back(news);
  return !isKnown;
}

template <class News>
Maybe<News> SocialNews<News>::Dequeue() {
  if (_waiting.empty()) return {};
  News next = std::move(_waiting.front());
  _waiting.pop_front();
  return next;
}

// The members are defined in this source file, so a further type of news needs a line here, or it
// won't link.
template class SocialNews<PinewickCommon::SocialCongratulation>;
template class SocialNews<PinewickCommon::UserSocialDetail>;
