#include "ui/SlidingCard.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ui/Layout.hpp"

static Vector2 wayOf(const RectTransform& card) { return {std::max(card.Size().x, 1.0f) * 1.1f, 0}; }

void SlidingCard::Start(Component& card) {
  _card = RectTransform::Of(card);
  _isOut = true;
  _card->SetActive(false);
}

// Where it belongs is asked as late as this: the screen may have been turned, or the card been given another place.
void SlidingCard::comeBack() {
  _card->SetActive(true);
  if (!std::exchange(_isOut, false)) return;
  if (const Ref<PlaceByShape> place = _card->Object().Get<PlaceByShape>()) place->OnFrame();
  _place = _card->AnchoredPosition();
  _card->SetAnchoredPosition(_place + wayOf(*_card));
}

void SlidingCard::Slide(bool isIn, float seconds, std::function<void()> then) {
  _slide.Kill();
  if (!_card || (!isIn && _isOut)) return;
  if (isIn) comeBack();
  const Vector2 way = wayOf(*_card);
  const Vector2 target = isIn ? _place : _place + way;
  const float left = std::abs(target.x - _card->AnchoredPosition().x) / way.x;
  _slide = MoveTo(*_card, target, seconds * left).SetEase(Ease::InOutCubic).OnComplete([this, isIn, then] {
    if (!isIn) {
      _card->SetAnchoredPosition(_place);
      _card->SetActive(false);
      _isOut = true;
    }
    if (then) then();
  });
}
