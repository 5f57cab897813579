#pragma once

#include <functional>

#include "engine/shows/Tween.hpp"
#include "engine/ui/RectTransform.hpp"

// Lets a card slide in from the nearer side, to where its template has placed it, and out again.
class SlidingCard {
 public:
  ~SlidingCard() { _slide.Kill(); }

  // Puts the card out of sight.
  void Start(Component& card);
  // Starts where the card is now; `seconds` are for the whole way. An inactive card is shown, and one that is out is
  // hidden.
  void Slide(bool isIn, float seconds, std::function<void()> then = {}, Ease ease = Ease::InOutCubic);

 private:
  void comeBack();
  void put(float away);

  Ref<RectTransform> _card;
  Vector2 _place, _way;  // from there out of sight
  float _away = 1;       // how much of that way the card has gone
  Vector2 _shown;        // where that has put it
  bool _isOut = true;
  Tween _slide;
};
