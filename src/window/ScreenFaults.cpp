#include "window/ScreenFaults.hpp"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <map>

#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/Touches.hpp"
#include "window/Looks.hpp"

namespace {

// In units of a canvas that is 540 wide on a phone.
constexpr float SmallestText = 16.9f;
// Touches count up to 10 beside it, so that a thumb has 54.
constexpr float SmallestButton = 33.5f, LargestGap = 230;
constexpr float LeastContrast = 3.45f;
// Small ones, usual ones, what most players do next, and the way into a match.
constexpr float ButtonHeights[] = {54, 60, 72, 90};
constexpr float RowHeights[] = {60, 76, 92}, RowGap = 8;
constexpr float HighestPopup = 880, CrossSize = 54, ToCross = 12, BadgeHeight = 26, LeastGap = 3.5f;

struct Box {
  Vector2 Low, High;
  float Area() const { return std::max(High.x - Low.x, 0.0f) * std::max(High.y - Low.y, 0.0f); }
  Box And(const Box& other) const {
    return {{std::max(Low.x, other.Low.x), std::max(Low.y, other.Low.y)},
            {std::min(High.x, other.High.x), std::min(High.y, other.High.y)}};
  }
  bool Has(Vector2 at) const { return at.x >= Low.x && at.x <= High.x && at.y >= Low.y && at.y <= High.y; }
};

Box boxOf(const Mark& mark, float height = 1) {
  const Vector2 reach{std::abs(mark.Right.x) + std::abs(mark.Up.x) * height,
                      std::abs(mark.Right.y) + std::abs(mark.Up.y) * height};
  return {mark.Middle - reach, mark.Middle + reach};
}
Box seenOf(const Mark& mark, float height = 1) { return boxOf(mark, height).And({mark.ClipLow, mark.ClipHigh}); }

bool isLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) != 0; }
bool isWritten(const Mark& mark) {
  const bool isThere = mark.Kind == Mark::Sort::Text && mark.Top.a > 0.3f && mark.Up.SqrMagnitude() > 2;
  return isThere && std::ranges::any_of(mark.Text, isLetter);
}
bool isSheet(const Mark& mark) {
  return mark.Kind == Mark::Sort::Box && mark.Blur <= 0 && !mark.IsHole && mark.Top.a > 0.02f;
}

// Of a button, or of a gauge.
bool isFace(const Mark& mark) { return isSheet(mark) && !(mark.Top == mark.Bottom); }

// "GOLD_CHEST", "goldChest" and "{0}" were meant for the program.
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
  explicit Critic(const Marks& marks) : _marks(marks), _screen(Canvas::ScreenSize()) {
    const Vector2 shape = _screen.x > _screen.y ? Vector2{960, 540} : Vector2{540, 960};
    _unit = std::min(_screen.x / shape.x, _screen.y / shape.y);
    for (const SceneObject* root : SceneObject::Roots()) name(*root);
    for (const Ref<SceneObject>& popup : Layout::Popups()) {
      if (popup && popup->IsActive()) _popup = popup.Get();
    }
    // Behind a popup, or what else darkens the screen, nothing is read.
    for (std::size_t i = 0; i < marks.size(); ++i) {
      if (isSheet(marks[i]) && marks[i].Top.a > 0.45f && boxOf(marks[i]).Area() > 0.98f * _screen.x * _screen.y) {
        _front = i;
      }
    }
  }

  std::vector<std::string> Faults() {
    findTexts();
    for (std::size_t i = 0; i < _texts.size(); ++i) {
      judge(_texts[i]);
      for (std::size_t j = i + 1; j < _texts.size(); ++j) compare(_marks[_texts[i]], _marks[_texts[j]]);
    }
    judgeButtons();
    judgeBadges();
    judgeRows();
    if (_popup != nullptr) judgeRoom(*_popup), judgeCross(*_popup);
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
  static std::string pathOf(const SceneObject* object) {
    std::string path;
    for (int i = 0; i < 4 && object != nullptr; ++i, object = object->Parent()) {
      path = object->Name().substr(0, object->Name().find('[')) + (path.empty() ? "" : "/") + path;
    }
    return path;
  }
  void add(const std::string& what, const Mark& mark, const std::string& more = "") {
    const auto found = _objects.find(mark.Object);
    const std::string path = found == _objects.end() ? "" : pathOf(found->second);
    _faults.push_back(what + "  " + path + "  \"" + Printable(mark.Text) + "\"" + more);
  }

  // Of a text that is written several times, for its shade and outline, the last one counts.
  void findTexts() {
    for (std::size_t i = _front; i < _marks.size(); ++i) {
      const Mark& mark = _marks[i];
      if (!isWritten(mark) || !seenOf(mark, 0.7f).Has(mark.Middle)) continue;  // it may have scrolled away
      const auto isSame = [&](const Mark& other) {
        return other.Object == mark.Object && other.Text == mark.Text &&
               Distance(other.Middle, mark.Middle) < 0.3f * mark.Up.Magnitude();
      };
      bool isRim = false;
      for (std::size_t j = i + 1; j < std::min(i + 20, _marks.size()); ++j) isRim |= isSame(_marks[j]);
      if (!isRim && !isHidden(i)) _texts.push_back(i);
    }
  }
  bool isHidden(std::size_t index) const {
    const Vector2 middle = _marks[index].Middle;
    return std::any_of(_marks.begin() + std::ptrdiff_t(index) + 1, _marks.end(), [&](const Mark& mark) {
      return isSheet(mark) && mark.Top.a > 0.8f && seenOf(mark).Has(middle);
    });
  }

  // On a card that looks in from the side.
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

  // A menu that unfolds, a bubble, a notice: it may lie over others for a while.
  bool comesAndGoes(const Mark& mark) const {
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
    const Box all = boxOf(mark, 0.7f), seen = seenOf(mark, 0.7f);
    const float size = 2 * mark.Up.Magnitude() / _unit;
    if (isRaw(mark.Text)) add("raw", mark);
    if (mark.IsCut) add("no room", mark);
    if (size < SmallestText) add("small", mark, FormatText(" {0:F1}", size));
    const float aside = std::max(seen.Low.x - all.Low.x, all.High.x - seen.High.x);
    const Box screen{{}, _screen};
    if (aside > 2 || (mark.ClipLow == Vector2{} && all.And(screen).Area() < 0.97f * all.Area())) add("cut", mark);
    for (std::size_t i = index + 1; i < _marks.size(); ++i) {
      const Mark& above = _marks[i];
      if (isSheet(above) && above.Top.a > 0.8f && !comesAndGoes(above) &&
          seenOf(above).And(seen).Area() > 0.08f * seen.Area()) {
        add("covered", mark, " by " + pathOf(_objects[above.Object]));
        break;
      }
    }
    judgeContrast(index);
  }

  // The course may have any colour; where it shines through, it counts as bright.
  void judgeContrast(std::size_t index) {
    const Mark& mark = _marks[index];
    Color ground{0.6f, 0.8f, 0.75f, 0};
    for (std::size_t i = 0; i < index; ++i) {
      const Mark& below = _marks[i];
      if (below.Kind == Mark::Sort::View && seenOf(below).Has(mark.Middle)) ground.a = 0;
      if (!isSheet(below) || !seenOf(below).Has(mark.Middle)) continue;
      const float height = std::max(2 * below.Up.Magnitude(), 1.0f);
      const float share = std::clamp((mark.Middle.y - below.Middle.y) / height + 0.5f, 0.0f, 1.0f);
      const auto mix = [&](float low, float high) { return low + (high - low) * share; };
      ground = over({mix(below.Bottom.r, below.Top.r), mix(below.Bottom.g, below.Top.g),
                     mix(below.Bottom.b, below.Top.b), mix(below.Bottom.a, below.Top.a)},
                    ground);
    }
    const float size = 2 * mark.Up.Magnitude() / _unit;
    if (ground.a < 0.3f) {
      if (size < 36) add("on nothing", mark);
      return;
    }
    const float is = contrast(over(mark.Top, ground), ground);
    if (is < LeastContrast) add("pale", mark, FormatText(" {0:F1}", is));
  }

  void compare(const Mark& one, const Mark& other) {
    if (one.Object == other.Object || comesAndGoes(other) || isPeeking(one) || isPeeking(other)) return;
    const Box a = seenOf(one, 0.7f), b = seenOf(other, 0.7f);
    if (a.And(b).Area() > 0.06f * std::min(a.Area(), b.Area()))
      add("overlap", one, " \"" + Printable(other.Text) + '"');
  }

  // A button with a face of its own.
  struct Face {
    const Control* Button;
    Box Area;
    Color Top;
    std::string Path;
  };

  Box areaOf(const SceneObject& object) const {
    const auto corners = RectTransform::Of(const_cast<SceneObject&>(object)).Corners();
    const Vector2 half = _screen * 0.5f;
    return {Vector2{corners[0].x, corners[0].y} + half, Vector2{corners[2].x, corners[2].y} + half};
  }

  // One height for each rank; gold has a price or a reward on it.
  void judgeFace(const Face& face) {
    const float height = (face.Area.High.y - face.Area.Low.y) / _unit;
    const bool isUsual = std::ranges::any_of(ButtonHeights, [&](float one) { return std::abs(height - one) < 1.5f; });
    const bool isLow = height < 70 && face.Top == NamedColor("grass");
    if (!isUsual || isLow) _faults.push_back("height  " + face.Path + FormatText("  {0:F0}", height));
    const SceneObject& object = face.Button->Object();
    const bool saysWhat =
        std::ranges::any_of(object.All<Image>(), [](const auto& image) { return bool(image->Shown()); }) ||
        std::ranges::any_of(object.All<Label>(), [](const auto& label) {
          return std::ranges::any_of(label->Text(), [](char c) { return c >= '0' && c <= '9'; });
        });
    if (face.Top == NamedColor("gold") && !saysWhat) _faults.push_back("gold for nothing  " + face.Path);
    if (_popup == nullptr || !object.IsBelow(*_popup) || object.Above<ScrollView>()) return;
    if (face.Area.And(areaOf(*_popup)).Area() < 0.99f * face.Area.Area())
      _faults.push_back("out of card  " + face.Path);
  }

  // What most players do next is at the right, and twice as wide as the other way.
  void judgeRow(const Face& one, const Face& other) {
    const Box both = one.Area.And(other.Area);
    const float high = both.High.y - both.Low.y, gap = (both.Low.x - both.High.x) / _unit;
    const float beside = one.Area.High.y - one.Area.Low.y;
    if (high > 0.5f * beside) {
      if (gap < LeastGap) _faults.push_back("no gap  " + one.Path + "  " + other.Path + FormatText("  {0:F0}", gap));
      if (one.Top == NamedColor("grass") && other.Top == NamedColor("sky") && gap < 40) {
        const float share = (one.Area.High.x - one.Area.Low.x) / (other.Area.High.x - other.Area.Low.x);
        if (share < 1.8f || one.Area.Low.x < other.Area.Low.x)
          _faults.push_back("not first  " + one.Path + "  " + other.Path + FormatText("  {0:F1}", share));
      }
    }
    const float below = (both.Low.y - both.High.y) / _unit;
    if (both.High.x - both.Low.x > 0 && below > -20 && below < LeastGap)
      _faults.push_back("no gap  " + one.Path + "  " + other.Path + FormatText("  {0:F0} below", below));
  }

  void judgeCross(const SceneObject& popup) {
    const Box card = areaOf(popup);
    if (card.High.x - card.Low.x > _screen.x - 2) return;  // it isn't a card
    if ((card.High.y - card.Low.y) / _unit > HighestPopup + 1) _faults.push_back("high  " + pathOf(&popup));
    // A notice has one answer and nothing else to press.
    const auto buttons = popup.All<Button>();
    if (std::ranges::count_if(buttons, [](const auto& one) { return one->IsActive(); }) == 1 &&
        areaOf(buttons[0]->Object()).Low.y < (card.Low.y + card.High.y) / 2) {
      return;
    }
    int count = 0;
    for (const Ref<Button>& control : buttons) {
      const std::string name = ToLower(control->Name());
      if ((!name.starts_with("close") && name != "exit") || !Touches::CanReach(*control)) continue;
      ++count;
      const Box cross = areaOf(control->Object());
      const Vector2 away = (card.High - cross.High) / _unit, size = (cross.High - cross.Low) / _unit;
      const auto isOff = [](float is, float should) { return std::abs(is - should) > 1.5f; };
      if (isOff(away.x, ToCross) || isOff(away.y, ToCross) || isOff(size.x, CrossSize) || isOff(size.y, CrossSize)) {
        _faults.push_back("cross  " + pathOf(&control->Object()) +
                          FormatText("  {0:F0} {1:F0} {2:F0} x {3:F0}", away.x, away.y, size.x, size.y));
      }
    }
    if (count != 1) _faults.push_back("crosses  " + pathOf(&popup) + FormatText("  {0}", count));
  }

  void judgeBadges() {
    for (std::size_t i = _front; i < _marks.size(); ++i) {
      const Mark& mark = _marks[i];
      if (!isSheet(mark) || !(mark.Top == NamedColor("coral")) || !(mark.Bottom == mark.Top) || isHidden(i)) continue;
      const Box area = boxOf(mark);
      const float height = (area.High.y - area.Low.y) / _unit;
      const bool saysWhat = std::any_of(_marks.begin() + std::ptrdiff_t(i), _marks.end(), [&](const Mark& other) {
        return other.Kind == Mark::Sort::Text && !other.Text.empty() && area.Has(other.Middle);
      });
      const auto found = _objects.find(mark.Object);
      const std::string path = found == _objects.end() ? "" : pathOf(found->second);
      if (std::abs(height - BadgeHeight) > 1.5f) _faults.push_back("badge  " + path + FormatText("  {0:F0}", height));
      if (!saysWhat) _faults.push_back("blank badge  " + path);
    }
  }

  void judgeRows() {
    for (const Ref<RecyclingList>& list : SceneObject::FindAll<RecyclingList>()) {
      const auto isUsual = [&](float height) { return list->RowHeight == height + RowGap; };
      if (list->IsActive() && list->RowHeight > 0 && list->Count() > 0 && std::ranges::none_of(RowHeights, isUsual))
        _faults.push_back("rows  " + pathOf(&list->Object()) + FormatText("  {0:F0}", list->RowHeight));
    }
  }

  void judgeButtons() {
    std::string greens;
    const std::vector<Face> faces = findFaces();
    for (const Face& face : faces) {
      judgeFace(face);
      if (face.Top == NamedColor("grass")) greens += "  " + face.Path;
      for (const Face& other : faces) {
        // What scrolls may pass below a bar.
        const bool isBeside = face.Button->Object().Above<ScrollView>() == other.Button->Object().Above<ScrollView>();
        if (&other != &face && isBeside) judgeRow(face, other);
      }
    }
    if (greens.find("  ", 2) != greens.npos) _faults.push_back("greens" + greens);
  }

  std::vector<Face> findFaces() {
    std::vector<Face> faces;
    for (const Ref<Control>& control : SceneObject::FindAll<Control>()) {
      if (!Touches::CanReach(*control)) continue;
      const auto corners = control->Rect().Corners();
      const Vector2 size = Vector2{Distance(corners[0], corners[3]), Distance(corners[0], corners[1])} / _unit;
      const std::string path = pathOf(&control->Object());
      if (std::min(size.x, size.y) < SmallestButton) {
        _faults.push_back("thin  " + path + FormatText("  {0:F0} x {1:F0}", size.x, size.y));
      }
      const auto face = std::find_if(_marks.begin() + std::ptrdiff_t(_front), _marks.end(), [&](const Mark& mark) {
        return mark.Object == control->Object().Id() && isFace(mark);
      });
      if (face != _marks.end()) faces.push_back({control.Get(), areaOf(control->Object()), face->Top, path});
    }
    return faces;
  }

  // The highest stripe of a popup with nothing in it.
  void judgeRoom(const SceneObject& popup) {
    const Box card = areaOf(popup);
    if (card.High.x - card.Low.x > _screen.x - 2) return;  // it isn't a card
    std::vector<std::pair<float, float>> used;
    for (std::size_t i = _front + 1; i < _marks.size(); ++i) {
      const Box seen = seenOf(_marks[i]);
      const bool isGround = seen.High.y - seen.Low.y > 0.9f * (card.High.y - card.Low.y);
      if (!isGround && _marks[i].Blur <= 0 && seen.Area() > 0) used.emplace_back(seen.Low.y, seen.High.y);
      const Box inside = seen.And(card);
      if (isWritten(_marks[i]) && seen.Area() > 0 && inside.Area() < 0.95f * seen.Area()) add("out of card", _marks[i]);
    }
    used.emplace_back(card.High.y, card.High.y);
    std::ranges::sort(used);
    float until = card.Low.y, gap = 0;
    for (const auto& [low, high] : used) {
      gap = std::max(gap, low - until);
      until = std::max(until, high);
    }
    if (gap / _unit > LargestGap) _faults.push_back("empty  " + pathOf(&popup) + FormatText("  {0:F0}", gap / _unit));
  }

  const Marks& _marks;
  Vector2 _screen;
  float _unit = 1;
  std::size_t _front = 0;
  const SceneObject* _popup = nullptr;
  std::map<int, const SceneObject*> _objects;
  std::vector<std::size_t> _texts;
  std::vector<std::string> _faults;
};

}  // namespace

std::vector<std::string> FaultsOf(const Marks& marks) { return Critic(marks).Faults(); }
