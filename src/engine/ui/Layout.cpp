/*
 * Places objects by short descriptions in words and answers what size an object asks for.
 * Layout::Place splits the words at the bars, keeps the variants in a PlaceByShape and places the
 * object; that component then checks in each frame which variant the screen calls for, and places
 * again when the words to show have changed. The static place turns one variant into anchors and
 * offsets of the RectTransform.
 */
#include "engine/ui/Layout.hpp"

#include <algorithm>
#include <array>
#include <sstream>

#include "engine/ComponentKind.hpp"
#include "engine/SceneObject.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/WideTablet.hpp"

COMPONENT(LayoutElement)
COMPONENT(PlaceByShape)
COMPONENT(UprightOnTablets)

namespace {

constexpr float CellGap = 6, ColumnGap = 4;

int rebuilds = 0;

float preferred(const SceneObject& object, float (LayoutElement::*ask)() const, float (Label::*askLabel)() const) {
  const Ref<Label> label = object.Get<Label>();
  float size = label ? (*label.*askLabel)() : 0;
  int best = 0;
  for (const auto& component : object.Components()) {
    const auto* element = dynamic_cast<const LayoutElement*>(component.get());
    // A label's own size stands until an element answers. Among equal priorities the later
    // component wins, and an element that answers below 0 leaves the earlier answer and its
    // priority in force.
    if (element == nullptr || !element->IsEnabled() || element->Priority() < best) continue;
    const float asked = (element->*ask)();
    if (asked < 0) continue;
    best = element->Priority();
    size = asked;
  }
  return size;
}

}  // namespace

float Layout::PreferredWidth(const SceneObject& object) {
  return preferred(object, &LayoutElement::PreferredWidth, &Label::PreferredWidth);
}
float Layout::PreferredHeight(const SceneObject& object) {
  return preferred(object, &LayoutElement::PreferredHeight, &Label::PreferredHeight);
}

static bool place(SceneObject& object, std::string_view words);

void PlaceByShape::apply() {
  const Vector2 screen = Canvas::ScreenSize();
  if (!(std::exchange(_screen, screen) == screen)) {
    const bool isWide = screen.x > screen.y, isTablet = IsWideTablet(screen);
    const bool isUpright = !isWide || (isTablet && Object().Above<UprightOnTablets>());
    // Points at the member, not at its words, so that words set later are seen while the screen
    // stays as it is.
    _words = isTablet && !Tablet.empty() ? &PlaceByShape::Tablet
             : isUpright                 ? &PlaceByShape::Upright
                                         : &PlaceByShape::Wide;
  }
  const std::string& words = this->*_words;
  if (std::exchange(_shown, words) != words) place(Object(), words);
}

bool Layout::Place(SceneObject& object, std::string_view words) {
  const std::size_t bar = words.find('|');
  const bool hasTwo = bar != words.npos;
  const Ref<PlaceByShape> both = hasTwo ? Ref(object.GetOrAdd<PlaceByShape>()) : object.Get<PlaceByShape>();
  if (both) {  // else the next frame would bring back the places of before
    const std::string_view wide = hasTwo ? words.substr(bar + 1) : words;
    // Without a bar the same words go to Upright and Wide, and Tablet is emptied, which falls back
    // on those two.
    const std::size_t second = wide.find('|');
    both->Upright = words.substr(0, bar);
    both->Wide = wide.substr(0, second);
    both->Tablet = second == wide.npos ? "" : wide.substr(second + 1);
  }
  const bool isUnderstood = place(object, words.substr(0, bar));
  if (both) both->PlaceAgain();  // places it even when the words are those of before
  return isUnderstood;
}

static bool place(SceneObject& object, std::string_view words) {
  std::istringstream input{std::string(words)};
  std::vector<std::string> at;
  std::vector<float> numbers;
  for (std::string word; input >> word;) {
    const Maybe<float> number = TryParseNumber<float>(word);
    number ? numbers.push_back(*number) : at.push_back(word);
  }
  if (at.size() == 1 && at[0] == "column" && numbers.size() == 2) {
    // "column 2 5" spans 0.2 to 0.4 of the parent's width.
    RectTransform::Of(object).SetAnchors({(numbers[0] - 1) / numbers[1], 0}, {numbers[0] / numbers[1], 1});
    RectTransform::Of(object).SetOffsets({ColumnGap, 0}, {-ColumnGap, 0});
    return true;
  }
  if (at.size() == 1 && at[0] == "cell" && numbers.size() == 3) {
    // "cell 4 3 90" has index 3: row 1, column 0, so it lies between 96 and 174 below the upper
    // edge, with the gaps taken off. At least one column avoids a division by zero.
    const int index = int(numbers[0]) - 1, columns = std::max(int(numbers[1]), 1);
    const float top = float(index / columns) * -numbers[2], left = float(index % columns) / float(columns);
    RectTransform::Of(object).SetAnchors({left, 1}, {left + 1 / float(columns), 1});
    RectTransform::Of(object).SetOffsets({CellGap, top - numbers[2] + CellGap}, {-CellGap, top - CellGap});
    return true;
  }
  if (at.size() == 1 && at[0] == "fill" && numbers.size() == 3) {
    RectTransform::Of(object).SetAnchors({0.5f, 0}, {0.5f, 1});
    RectTransform::Of(object).SetOffsets({numbers[0] * -0.5f, numbers[2]}, {numbers[0] * 0.5f, -numbers[1]});
    return true;
  }
  if (at.empty() || numbers.size() != 4) return false;
  RectTransform& rect = RectTransform::Of(object);
  if (at[0] == "fill") {
    rect.SetAnchors({0, 0}, {1, 1});
    // The words go left, top, right, bottom, the offsets lower left and then upper right; what
    // lies at the right or top counts inwards as negative.
    rect.SetOffsets({numbers[0], numbers[3]}, {-numbers[2], -numbers[1]});
    return true;
  }
  // Of one axis: 0 the left or lower end, 1 the other, between them the middle.
  const auto sideOf = [&](std::string_view low, std::string_view high) {
    const auto says = [&](std::string_view side) { return std::ranges::find(at, side) != at.end(); };
    return says(low) ? 0.0f : says(high) ? 1.0f : 0.5f;
  };
  const auto span = [](float side, float distance, float size) {
    // Answers the low and high anchor, then the offsets from them. At the right, 12 away and 160
    // wide, gives -172 and -12; in the middle, at 0, -80 and 80.
    if (size <= 0) return std::array{0.0f, 1.0f, distance, -distance};
    const float start = side == 1 ? -distance - size : distance - size * side;
    return std::array{side, side, start, start + size};
  };
  const auto x = span(sideOf("left", "right"), numbers[0], numbers[2]);
  const auto y = span(sideOf("bottom", "top"), numbers[1], numbers[3]);
  rect.SetAnchors({x[0], y[0]}, {x[1], y[1]});
  rect.SetOffsets({x[2], y[2]}, {x[3], y[3]});
  return true;
}

void Layout::Rebuild(SceneObject&) { ++rebuilds; }
int Layout::Rebuilds() { return rebuilds; }
