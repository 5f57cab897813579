#include "ui/SlidingCard.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ui/Layout.hpp"

// How far the card moves to be past the nearer side of its parent, with its shadow. From the middle that is the right.
static Vector2 wayOut(const RectTransform& card) {
  constexpr float shadow = 12;
  SceneObject* holder = card.Object().Parent();
  if (holder == nullptr) return {card.Size().x + shadow, 0};
  const auto xOf = [&](Vector3 corner) { return holder->ToLocal(corner).x; };
  const auto sides = RectTransform::Of(*holder).Corners(), edges = card.Corners();
  const float right = xOf(sides[2]) - xOf(edges[0]), left = xOf(edges[2]) - xOf(sides[0]);
  const float way = std::max(std::min(left, right), card.Size().x) + shadow;
  return {left < right - 1 ? -way : way, 0};
}

void SlidingCard::Start(Component& card) {
  _card = RectTransform::Of(card);
  _isOut = true;
  _card->SetActive(false);
}

// Slides the card to its place. The place is asked for only now: the screen may have been turned, or the card been
// given another place.
void SlidingCard::comeBack() {
  _card->SetActive(true);
  if (!std::exchange(_isOut, false)) return;
  if (const Ref<PlaceByShape> place = _card->Object().Get<PlaceByShape>()) place->OnFrame();
  _shown = _place = _card->AnchoredPosition();
  _way = wayOut(*_card);
  put(1);
}

void SlidingCard::put(float away) {
  constexpr float moved = 1;
  const Vector2 now = _card->AnchoredPosition();
  if (Distance(now, _shown) > moved) {  // the screen was turned meanwhile, where the card has another place
    _place = now;
    _way = wayOut(*_card);
  }
  _away = away;
  _shown = _place + _way * away;
  _card->SetAnchoredPosition(_shown);
}

void SlidingCard::Slide(bool isIn, float seconds, std::function<void()> then, Ease ease) {
  _slide.Kill();
  if (!_card || (!isIn && _isOut)) return;
  if (isIn) comeBack();
  const float target = isIn ? 0 : 1, left = std::abs(target - _away);
  _slide = Tween::Value(*_card, _away, target, seconds * left, [this](float away) { put(away); });
  _slide.SetEase(ease).OnComplete([this, isIn, then] {
    if (!isIn) {
      _card->SetAnchoredPosition(_place);
      _card->SetActive(false);
      _isOut = true;
    }
    if (then) then();
  });
}
