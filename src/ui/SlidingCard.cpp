#include "ui/SlidingCard.hpp"

#include <algorithm>
#include <cmath>

static Vector2 wayOf(const RectTransform& card) { return {std::max(card.Size().x, 1.0f) * 1.1f, 0}; }

void SlidingCard::Start(Component& card) {
  _card = RectTransform::Of(card);
  _place = _card->AnchoredPosition();
  _card->SetAnchoredPosition(_place + wayOf(*_card));
}

void SlidingCard::Slide(bool isIn, float seconds, std::function<void()> then) {
  _slide.Kill();
  if (!_card) return;
  if (isIn) _card->SetActive(true);
  const Vector2 way = wayOf(*_card);
  const Vector2 target = isIn ? _place : _place + way;
  const float left = std::abs(target.x - _card->AnchoredPosition().x) / way.x;
  _slide = MoveTo(*_card, target, seconds * left).SetEase(Ease::InOutCubic).OnComplete([this, isIn, then] {
    if (!isIn) _card->SetActive(false);
    if (then) then();
  });
}
