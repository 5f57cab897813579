#include "ui/SlidingCard.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ui/Layout.hpp"

// How far the card moves to be past the right edge of its parent, with its shadow.
static Vector2 wayOut(const RectTransform& card) {
  constexpr float shadow = 12;
  SceneObject* holder = card.Object().Parent();
  const auto xOf = [&](Vector3 corner) { return holder->ToLocal(corner).x; };
  const float way = holder != nullptr ? xOf(RectTransform::Of(*holder).Corners()[2]) - xOf(card.Corners()[0]) : 0;
  return {std::max(way, card.Size().x) + shadow, 0};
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
  _place = _card->AnchoredPosition();
  _way = wayOut(*_card);
  _card->SetAnchoredPosition(_place + _way);
}

void SlidingCard::Slide(bool isIn, float seconds, std::function<void()> then, Ease ease) {
  _slide.Kill();
  if (!_card || (!isIn && _isOut)) return;
  if (isIn) comeBack();
  const Vector2 target = isIn ? _place : _place + _way;
  const float left = std::abs(target.x - _card->AnchoredPosition().x) / _way.x;
  _slide = MoveTo(*_card, target, seconds * left).SetEase(ease).OnComplete([this, isIn, then] {
    if (!isIn) {
      _card->SetAnchoredPosition(_place);
      _card->SetActive(false);
      _isOut = true;
    }
    if (then) then();
  });
}
