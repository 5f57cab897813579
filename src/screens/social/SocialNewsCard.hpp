#pragma once

#include <utility>

#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Layout.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SlidingCard.hpp"
#include "ui/View.hpp"

// Shows news piece by piece: each slides in, stays for a while and goes. News that has no room yet stays with the
// model, which outlives the scene.
template <class News, class T>
class SocialNewsCard : public MonoView<T> {
 public:
  float inOutDurationSec = 0.4f;
  float displaySec = 6;

 protected:
  void OnAwake() override {
    _card.Start(*this);
    this->Listen(this->Model->WhenNewCongrArrive, [this](const News& news) { showAtOnce(news); });
    this->Listen(this->Model->WhenNewCongrArriveFromCommuication, [this] { showNext(); });
    this->Listen(this->Model->VisibleProperty(), [this](bool isVisible) {
      if (isVisible) showNext();
    });
  }
  void OnFrameDestroy() override {
    const Maybe<News> unread = std::exchange(_unread, {});
    if (unread && !isRead()) this->Model->PutBack(*unread);
  }

  virtual bool fill(const News& news) = 0;  // false for news that can't be shown

  void slideOut() {
    _unread.Reset();
    leave();
  }

 private:
  void showAtOnce(const News& news) {
    if (!_isThere) {
      this->Model->PutBack(news);
      return showNext();
    }
    const Maybe<News> before = _unread;
    if (begin(news) && before) this->Model->PutBack(*before);
  }
  void showNext() {
    const bool isAny = _unread || this->Model->CountDataQueue() > 0;
    if (_isBusy || !isAny) return;
    _next = EveryFrame([this] { comeIn(); });
    comeIn();
  }
  void comeIn() {
    // The scene may have ended in this frame. News that was taken now would be lost with the card.
    if (this->IsDestroyed() || !isQuiet() || Layout::IsPopupOpen() || !_turn.Take()) return;
    _next.End();
    if (!_unread && !takeNext()) return _turn.Leave();
    _isBusy = _isThere = true;
    NewsPlace::Put(this->Object());
    _card.Slide(true, inOutDurationSec);
    // Behind a popup nobody reads the card, so its time stands still. After a shot it comes back for the rest.
    _next = EveryFrame([this] {
      if (!Layout::IsPopupOpen()) _left -= Time::UnscaledDelta();
      if (_left <= 0) return slideOut();
      if (!isQuiet()) isRead() ? slideOut() : leave();
    });
  }
  // Whether there is room for a card. While an opponent is looked for, home is covered; in the first lesson the card
  // would lie between the ball and the hole.
  static bool isQuiet() {
    return NewsPlace::HasTime() && !SceneControler::IsIn(SCENE_TYPE::MATCHING) &&
           !SceneControler::IsIn(SCENE_TYPE::TUTORIAL_SINGLE);
  }
  // Whether too little time is left to come back for. Otherwise the same news would come and go after each shot.
  bool isRead() const {
    constexpr float glance = 2;
    return _left < glance;
  }
  bool takeNext() {
    while (const Maybe<News> news = this->Model->Dequeue()) {
      if (begin(*news)) return true;
    }
    return false;
  }
  bool begin(const News& news) {
    if (!fill(news)) return false;
    _unread = news;
    _left = inOutDurationSec + displaySec;
    return true;
  }
  void leave() {
    constexpr float pause = 0.3f;
    _isThere = false;
    _card.Slide(false, inOutDurationSec);
    _next = After(pause, [this] {
      _turn.Leave();
      _isBusy = false;
      showNext();
    });
  }

  Maybe<News> _unread;  // the news on the card, until it is answered or was there for its whole time
  float _left = 0;      // seconds of that time that are left
  bool _isThere = false;
  bool _isBusy = false;  // whether the card is on show, or on its way out
  SlidingCard _card;
  NewsPlace _turn;
  Subscription _next;
};

// Brings the card into a scene, with the news that has waited since the last one.
template <class T, class V>
class SocialNewsLink : public ViewLinker<T, V> {
 public:
  void OnWake() override {
    ViewLinker<T, V>::OnWake();
    this->Own(After(1, [this] {
      if (this->Model->CountDataQueue() == 0) return;
      this->Model->SetVisible(false);
      this->Model->SetVisible(true);
    }));
  }
  void OnDestroyed() override { this->Model->SetVisible(false); }
};
