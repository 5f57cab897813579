#pragma once

#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/ui/Layout.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SlidingCard.hpp"
#include "ui/View.hpp"

// Shows news one after the other: each slides in, stays for a while and goes.
template <class News, class T>
class SocialNewsCard : public MonoView<T> {
 public:
  float inOutDurationSec = 0.4f;
  float displaySec = 6;

 protected:
  void OnAwake() override {
    _card.Start(*this);
    this->Listen(this->Model->WhenNewCongrArrive, [this](const News& news) {
      if (fill(news)) slideIn();
    });
    this->Listen(this->Model->WhenNewCongrArriveFromCommuication, [this] { showNext(); });
    this->Listen(this->Model->VisibleProperty(), [this](bool isVisible) {
      if (isVisible) showNext();
    });
  }

  virtual bool fill(const News& news) = 0;      // false for what can't be shown
  virtual bool isFree() const { return true; }  // for the next one

  void slideOut() {
    constexpr float pause = 0.3f;
    _card.Slide(false, inOutDurationSec);
    _next = After(pause, [this] {
      _turn.Leave();
      _next = EveryFrame([this] {
        if (!isFree()) return;
        _isBusy = false;
        _next.End();
        showNext();
      });
    });
  }

 private:
  void showNext() {
    while (!_isBusy) {
      const Maybe<News> news = this->Model->Dequeue();
      if (!news) return;
      if (fill(*news)) slideIn();
    }
  }
  void slideIn() {
    _isBusy = true;
    if (comeIn()) return;
    _next = EveryFrame([this] { comeIn(); });
  }
  bool comeIn() {
    if (Layout::IsPopupOpen() || !_turn.Take()) return false;
    NewsPlace::Put(this->Object());
    _card.Slide(true, inOutDurationSec);
    // Behind a popup nobody reads it, so its time stands still.
    _next = EveryFrame([this, left = inOutDurationSec + displaySec]() mutable {
      if (!Layout::IsPopupOpen()) left -= Time::UnscaledDelta();
      if (left <= 0 || !NewsPlace::IsQuiet()) slideOut();
    });
    return true;
  }

  bool _isBusy = false;
  SlidingCard _card;
  NewsPlace _turn;
  Subscription _next;
};

// Brings the card into a scene, with what has waited since the one before.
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
