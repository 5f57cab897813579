#include "window/ScreenFaults.hpp"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <map>

#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/Touches.hpp"
#include "window/Looks.hpp"
#include "window/MarkBox.hpp"
#include "window/ScreenRules.hpp"

namespace {

// The sizes below are in units of a canvas that is 540 wide on a phone.
constexpr float SmallestText = 16.9f;
// A touch up to 10 beside a button still counts, so that a thumb has 54.
constexpr float SmallestButton = 33.5f, LargestGap = 230;
constexpr float LeastContrast = 3.45f;
constexpr std::array Across{0.1f, 0.5f, 0.9f};  // where a thing is looked at, from its left end to its right

MarkBox seenOf(const Mark& mark, float height = 1) { return BoxOf(mark, height).And({mark.ClipLow, mark.ClipHigh}); }

bool isLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) != 0; }
bool isWritten(const Mark& mark) {
  const bool isThere = mark.Kind == Mark::Sort::Text && mark.Top.a > 0.3f && mark.Up.SqrMagnitude() > 2;
  return isThere && std::ranges::any_of(mark.Text, isLetter);
}

// Whether a text was meant for the program: "GOLD_CHEST", "goldChest" or "{0}".
bool isRaw(std::string_view text) {
  if (text.find('{') != text.npos || text.find("[0") != text.npos) return true;
  for (std::size_t i = 1; i + 1 < text.size(); ++i) {
    const auto at = [&](std::size_t index) { return static_cast<unsigned char>(text[index]); };
    if (text[i] == '_' && std::isalnum(at(i - 1)) && std::isalnum(at(i + 1))) return true;
    if (std::islower(at(i - 1)) && std::isupper(at(i))) return true;
  }
  return false;
}

float brightness(Color color) {
  const auto linear = [](float c) { return c <= 0.03928f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); };
  return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}
float contrast(Color one, Color other) {
  const float a = brightness(one) + 0.05f, b = brightness(other) + 0.05f;
  return std::max(a, b) / std::min(a, b);
}
Color over(Color top, Color below) {
  const auto mix = [&](float a, float b) { return a * top.a + b * (1 - top.a); };
  return {mix(top.r, below.r), mix(top.g, below.g), mix(top.b, below.b), top.a + below.a * (1 - top.a)};
}

class Critic {
 public:
  Critic(const Marks& marks, bool isMatch) : _marks(marks), _screen(Canvas::ScreenSize()), _isMatch(isMatch) {
    const Vector2 shape = _screen.x > _screen.y ? Vector2{960, 540} : Vector2{540, 960};
    _unit = std::min(_screen.x / shape.x, _screen.y / shape.y);
    for (const SceneObject* root : SceneObject::Roots()) name(*root);
    for (const Ref<SceneObject>& popup : Layout::Popups()) {
      if (popup && popup->IsActive()) _popup = popup.Get();
    }
    // Nothing is read behind a popup, or behind another sheet that darkens the screen: _front is the first mark that
    // counts.
    for (std::size_t i = 0; i < marks.size(); ++i) {
      if (IsSheet(marks[i]) && marks[i].Top.a > 0.45f && BoxOf(marks[i]).Area() > 0.98f * _screen.x * _screen.y) {
        _front = i;
      }
      // A hole darkens everything around the thing that is to be touched.
      if (marks[i].IsHole && marks[i].Top.a > 0.45f) _front = i;
    }
  }

  std::vector<std::string> Faults() {
    findTexts();
    for (std::size_t i = 0; i < _texts.size(); ++i) {
      judge(_texts[i]);
      for (std::size_t j = i + 1; j < _texts.size(); ++j) compare(_marks[_texts[i]], _marks[_texts[j]]);
    }
    judgeButtons();
    if (_isMatch) judgePanels();
    if (_popup != nullptr) judgeRoom(*_popup);
    if (!_isMatch) std::ranges::move(BrokenRules(_marks, _front, _popup), std::back_inserter(_faults));
    std::ranges::sort(_faults);
    _faults.erase(std::unique(_faults.begin(), _faults.end()), _faults.end());
    return std::move(_faults);
  }

 private:
  void name(const SceneObject& object) {
    _objects[object.Id()] = &object;
    for (const Ref<SceneObject>& child : object.Children()) {
      if (child->IsActive()) name(*child);
    }
  }
  void add(const std::string& what, const Mark& mark, const std::string& more = "") {
    const auto found = _objects.find(mark.Object);
    const std::string path = found == _objects.end() ? "" : ShortPath(found->second);
    _faults.push_back(what + "  " + path + "  \"" + Printable(mark.Text) + "\"" + more);
  }

  // Finds the texts that can be read. A text is drawn several times for its shade and outline; the last one counts.
  void findTexts() {
    for (std::size_t i = _front; i < _marks.size(); ++i) {
      const Mark& mark = _marks[i];
      if (!isWritten(mark) || !seenOf(mark, 0.7f).Has(mark.Middle)) continue;  // the text may have scrolled away
      const auto isSame = [&](const Mark& other) {
        return other.Object == mark.Object && other.Text == mark.Text &&
               Distance(other.Middle, mark.Middle) < 0.3f * mark.Up.Magnitude();
      };
      bool isRim = false;
      for (std::size_t j = i + 1; j < std::min(i + 20, _marks.size()); ++j) isRim |= isSame(_marks[j]);
      if (!isRim && !isHidden(i)) _texts.push_back(i);
    }
  }
  // Whether a text is covered as a whole. One that sticks out is a fault.
  bool isHidden(std::size_t index) const {
    const MarkBox text = seenOf(_marks[index], 0.7f);
    return std::ranges::all_of(Across, [&](float share) {
      const Vector2 place{text.Low.x + share * text.Size().x, _marks[index].Middle.y};
      return std::any_of(_marks.begin() + std::ptrdiff_t(index) + 1, _marks.end(), [&](const Mark& mark) {
        return IsSheet(mark) && mark.Top.a > 0.8f && seenOf(mark).Has(place);
      });
    });
  }

  // Whether a mark is on a card that looks in from the side.
  bool isPeeking(const Mark& mark) const {
    const auto found = _objects.find(mark.Object);
    for (const SceneObject* one = found == _objects.end() ? nullptr : found->second; one != nullptr;
         one = one->Parent()) {
      if (!one->Get<RectTransform>() || !one->Get<Image>()) continue;
      const auto corners = RectTransform::Of(const_cast<SceneObject&>(*one)).Corners();
      const float width = corners[2].x - corners[0].x,
                  out = std::max(std::abs(corners[0].x), std::abs(corners[2].x)) - _screen.x / 2;
      if (out > 0.1f * width && width > 0.3f * _screen.x) return true;
    }
    return false;
  }

  // Whether a mark is on a board that somebody has opened over the course.
  bool isOpened(const Mark& mark) const {
    constexpr float least = 0.09f;  // a part of the screen
    const int board = boardOf(mark);
    return std::any_of(_marks.begin(), _marks.end(), [&](const Mark& other) {
      return other.Object == board && IsSheet(other) && BoxOf(other).Area() > least * _screen.x * _screen.y;
    });
  }
  // The number of the outermost panel on which a mark stands; 0 for none.
  int boardOf(const Mark& mark) const {
    const auto found = _objects.find(mark.Object);
    int board = 0;
    for (const SceneObject* one = found == _objects.end() ? nullptr : found->second; one != nullptr;
         one = one->Parent()) {
      const bool isPanel = std::any_of(_marks.begin(), _marks.end(), [&](const Mark& other) {
        return other.Object == one->Id() && IsSheet(other) && BoxOf(other).Area() < 0.9f * _screen.x * _screen.y;
      });
      if (isPanel) board = one->Id();
    }
    return board;
  }

  // Whether a mark is on something that may lie over others for a while: a menu that unfolds, a bubble, a notice.
  bool comesAndGoes(const Mark& mark) const {
    if (_isMatch) return isOpened(mark);
    const auto found = _objects.find(mark.Object);
    const SceneObject* one = found == _objects.end() ? nullptr : found->second;
    for (int i = 0; i < 4 && one != nullptr && one != _popup; ++i, one = one->Parent()) {
      if (one->WasHidden()) return true;
    }
    return false;
  }

  void judge(std::size_t index) {
    const Mark& mark = _marks[index];
    if (isPeeking(mark)) return;
    const MarkBox all = BoxOf(mark, 0.7f), seen = seenOf(mark, 0.7f);
    const float size = 2 * mark.Up.Magnitude() / _unit;
    if (isRaw(mark.Text)) add("raw", mark);
    if (mark.IsCut) add("no room", mark);
    const bool grows = _isMatch && mark.Weight == Fonts::Weight::Title;
    if (size < SmallestText && !grows) add("small", mark, FormatText(" {0:F1}", size));
    const float aside = std::max(seen.Low.x - all.Low.x, all.High.x - seen.High.x);
    const MarkBox screen{{}, _screen};
    if (aside > 2 || (mark.ClipLow == Vector2{} && all.And(screen).Area() < 0.97f * all.Area())) add("cut", mark);
    for (std::size_t i = index + 1; i < _marks.size(); ++i) {
      const Mark& above = _marks[i];
      if (IsSheet(above) && above.Top.a > 0.8f && !comesAndGoes(above) &&
          seenOf(above).And(seen).Area() > 0.08f * seen.Area()) {
        add("covered", mark, " by " + ShortPath(_objects[above.Object]));
        break;
      }
    }
    if (_isMatch) judgePictures(index, seen);
    const bool isFading = _isMatch && (mark.Top.a < 0.9f || size < SmallestText);
    if (!isFading) judgeContrast(index);
  }

  void judgePictures(std::size_t index, const MarkBox& seen) {
    const Mark& mark = _marks[index];
    for (std::size_t i = index + 1; i < _marks.size(); ++i) {
      const Mark& above = _marks[i];
      const bool isPicture = above.Kind == Mark::Sort::Text && !isWritten(above) && above.Signs.a > 0.5f;
      if (!isPicture || above.Object == mark.Object || isOpened(above)) continue;
      if (seenOf(above, 0.7f).And(seen).Area() < 0.15f * seen.Area()) continue;
      return add("covered", mark, " by " + ShortPath(_objects[above.Object]) + " " + Printable(above.Text));
    }
  }

  // Whether a text has an outline: the same letters all around it, in a colour that is far from its own.
  bool hasRim(std::size_t index) const {
    constexpr int sides = 6;
    const Mark& mark = _marks[index];
    int around = 0;
    for (std::size_t i = index; i-- > 0 && index - i <= 12;) {
      const Mark& other = _marks[i];
      const bool isSame = other.Object == mark.Object && other.Text == mark.Text && other.Kind == mark.Kind;
      around += isSame && other.Top.a > 0.6f * mark.Top.a && contrast(other.Top, mark.Top) > LeastContrast;
    }
    return around >= sides;
  }

  // Looks whether a text can be told from its ground. The course may have any colour; where it shines through, it
  // counts as bright.
  void judgeContrast(std::size_t index) {
    const Mark& mark = _marks[index];
    Color ground{0.6f, 0.8f, 0.75f, 0};
    for (std::size_t i = 0; i < index; ++i) {
      const Mark& below = _marks[i];
      if (below.Kind == Mark::Sort::View && seenOf(below).Has(mark.Middle)) ground.a = 0;
      if (!IsSheet(below) || !seenOf(below).Has(mark.Middle)) continue;
      const float height = std::max(2 * below.Up.Magnitude(), 1.0f);
      const float share = std::clamp((mark.Middle.y - below.Middle.y) / height + 0.5f, 0.0f, 1.0f);
      const auto mix = [&](float low, float high) { return low + (high - low) * share; };
      ground = over({mix(below.Bottom.r, below.Top.r), mix(below.Bottom.g, below.Top.g),
                     mix(below.Bottom.b, below.Top.b), mix(below.Bottom.a, below.Top.a)},
                    ground);
    }
    const float size = 2 * mark.Up.Magnitude() / _unit;
    if (ground.a < 0.3f) {
      if (!hasRim(index)) add("on nothing", mark, FormatText(" {0:F0}", size));
      return;
    }
    const float is = contrast(over(mark.Top, ground), ground);
    if (is < LeastContrast) add("pale", mark, FormatText(" {0:F1}", is));
  }

  void compare(const Mark& one, const Mark& other) {
    if (one.Object == other.Object || comesAndGoes(other) || isPeeking(one) || isPeeking(other)) return;
    const MarkBox a = seenOf(one, 0.7f), b = seenOf(other, 0.7f);
    if (a.And(b).Area() > 0.06f * std::min(a.Area(), b.Area()))
      add("overlap", one, " \"" + Printable(other.Text) + '"');
  }

  // Finds panels that have nothing to do with each other, when one is partly behind the other.
  void judgePanels() {
    constexpr float least = 0.04f;  // a part of the smaller panel
    std::vector<std::pair<const Mark*, int>> panels;
    for (std::size_t i = _front; i < _marks.size(); ++i) {
      const Mark& mark = _marks[i];
      const MarkBox box = seenOf(mark);
      const Vector2 size = (box.High - box.Low) / _unit;
      const bool isPanel =
          IsSheet(mark) && mark.Top.a > 0.5f && std::min(size.x, size.y) > 20 && size.x < 0.95f * _screen.x / _unit;
      if (isPanel && boardOf(mark) == mark.Object) panels.emplace_back(&mark, mark.Object);
    }
    for (std::size_t i = 0; i < panels.size(); ++i) {
      for (std::size_t j = i + 1; j < panels.size(); ++j) {
        if (panels[i].second == panels[j].second || isOpened(*panels[i].first) || isOpened(*panels[j].first)) continue;
        const MarkBox a = seenOf(*panels[i].first), b = seenOf(*panels[j].first);
        const float share = a.And(b).Area() / std::max(std::min(a.Area(), b.Area()), 1.0f);
        // A panel that is covered nearly as a whole stands on the other one.
        if (share < least || share > 0.98f) continue;
        _faults.push_back("crossed  " + ShortPath(_objects[panels[i].second]) + "  by " +
                          ShortPath(_objects[panels[j].second]));
      }
    }
  }

  void judgeButtons() {
    const Color green = NamedColor("grass");
    std::string greens;
    int count = 0;
    for (const Ref<Control>& control : SceneObject::FindAll<Control>()) {
      judgeReach(*control);
      if (!Touches::CanReach(*control)) continue;
      const auto corners = control->Rect().Corners();
      const Vector2 size = Vector2{Distance(corners[0], corners[3]), Distance(corners[0], corners[1])} / _unit;
      const std::string path = ShortPath(&control->Object());
      if (std::min(size.x, size.y) < SmallestButton) {
        _faults.push_back("thin  " + path + FormatText("  {0:F0} x {1:F0}", size.x, size.y));
      }
      const bool isGreen = std::any_of(_marks.begin() + std::ptrdiff_t(_front), _marks.end(), [&](const Mark& mark) {
        return mark.Object == control->Object().Id() && IsSheet(mark) && mark.Top == green && !(mark.Bottom == green);
      });
      if (!isGreen) continue;
      ++count;
      greens += "  " + path;
    }
    if (count > 1) _faults.push_back("greens" + greens);
  }

  // Finds buttons of which another one takes the taps on at least a third. A button that can't be touched at all lies
  // behind something, which is no fault unless both are in one list.
  void judgeReach(const Control& control) {
    if (_popup != nullptr && !control.Object().IsBelow(*_popup)) return;
    const auto corners = control.Rect().Corners();
    std::map<const Control*, int> places;
    int seen = 0;
    for (const float up : Across) {
      const Vector3 left = Lerp(corners[0], corners[1], up), right = Lerp(corners[3], corners[2], up);
      for (const float share : Across) {
        const Vector3 place = Lerp(left, right, share);
        if (!isInSight(control, place)) continue;
        ++seen;
        const Ref<SceneObject> touched = Touches::At(Vector2{place.x, place.y} + _screen * 0.5f);
        if (const Ref<Control> found = touched ? touched->Above<Control>() : nullptr) ++places[found.Get()];
      }
    }
    const Ref<ScrollView> list = control.Object().Above<ScrollView>();
    for (const auto& [other, count] : places) {
      if (other == &control || 3 * count < seen || standsOn(*other, control)) continue;
      if (!places.contains(&control) && (!list || other->Object().Above<ScrollView>() != list)) continue;
      _faults.push_back("covered  " + ShortPath(&control.Object()) + "  by " + ShortPath(&other->Object()));
    }
  }
  static bool standsOn(const Control& one, const Control& other) {
    if (one.Object().IsBelow(other.Object())) return true;
    const auto corners = one.Rect().Corners();
    const Vector3 middle = Lerp(corners[0], corners[2], 0.5f);
    return std::ranges::all_of(corners, [&](const Vector3& corner) {
      return other.Rect().Contains(Lerp(corner, middle, Across[0]));  // the button may stick out a little
    });
  }
  // Whether a place of a button can be seen. Lists go on beyond their own edge, and beyond that of the screen.
  bool isInSight(const Control& control, const Vector3& place) const {
    const Ref<ScrollView> list = control.Object().Above<ScrollView>();
    const bool isOnScreen = 2 * std::abs(place.x) < _screen.x && 2 * std::abs(place.y) < _screen.y;
    return isOnScreen && (!list || list->Rect().Contains(place));
  }

  // Finds popups that are mostly empty, by the highest stripe with nothing in it.
  void judgeRoom(const SceneObject& popup) {
    const auto corners = RectTransform::Of(const_cast<SceneObject&>(popup)).Corners();
    const Vector2 half = _screen * 0.5f;
    const MarkBox card{Vector2{corners[0].x, corners[0].y} + half, Vector2{corners[2].x, corners[2].y} + half};
    if (card.High.x - card.Low.x > _screen.x - 2) return;  // a popup as wide as the screen is no card
    std::vector<std::pair<float, float>> used;
    for (std::size_t i = _front + 1; i < _marks.size(); ++i) {
      const MarkBox seen = seenOf(_marks[i]);
      const bool isGround = seen.High.y - seen.Low.y > 0.9f * (card.High.y - card.Low.y);
      if (!isGround && _marks[i].Blur <= 0 && seen.Area() > 0) used.emplace_back(seen.Low.y, seen.High.y);
      const MarkBox inside = seen.And(card);
      if (isWritten(_marks[i]) && seen.Area() > 0 && inside.Area() < 0.95f * seen.Area()) add("out of card", _marks[i]);
    }
    used.emplace_back(card.High.y, card.High.y);
    std::ranges::sort(used);
    float until = card.Low.y, gap = 0;
    for (const auto& [low, high] : used) {
      gap = std::max(gap, low - until);
      until = std::max(until, high);
    }
    if (gap / _unit > LargestGap)
      _faults.push_back("empty  " + ShortPath(&popup) + FormatText("  {0:F0}", gap / _unit));
  }

  const Marks& _marks;
  Vector2 _screen;
  float _unit = 1;
  std::size_t _front = 0;
  bool _isMatch;
  const SceneObject* _popup = nullptr;
  std::map<int, const SceneObject*> _objects;
  std::vector<std::size_t> _texts;
  std::vector<std::string> _faults;
};

}  // namespace

std::vector<std::string> FaultsOf(const Marks& marks, bool isMatch) { return Critic(marks, isMatch).Faults(); }
