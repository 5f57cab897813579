/*
 * Checks a painted screen against layout rules and returns a line of text for each breach it
 * finds. A ruler is made for a single check: it works out the scale of the screen, matches
 * reachable controls with the marks that paint them as buttons, then judges these alone and in
 * pairs, and after them the badges, the lists and the popup. Sizes are measured on the screen and
 * divided by the scale, so the limits hold at any resolution.
 */
#include "window/ScreenRules.hpp"

#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/RecyclingList.hpp"
#include "engine/ui/ScrollView.hpp"
#include "engine/ui/Touches.hpp"
#include "window/Looks.hpp"
#include "window/MarkBox.hpp"

namespace {

// Heights of buttons, in units of a canvas that is 540 wide on a phone: small ones, usual ones, for what most players
// do next, and for the way into a match.
constexpr float ButtonHeights[] = {54, 60, 72, 90};
// In canvas units too. Two buttons in a row count as neighbours up to a gap of Beside; ToEdge is
// the least distance from a button to the edge of its card.
constexpr float LeastGreen = 72, LeastGap = 3.5f, Beside = 40, ToEdge = 11.5f;
constexpr float RowHeights[] = {60, 76, 92, 146}, RowGap = 8;  // the highest rows have buttons below each other
constexpr float HighestPopup = 880, CrossSize = 54, ToCross = 12, BadgeHeight = 26;
constexpr float Tolerance = 1.5f;

// The bound itself is outside: 58.6 passes for 60, but 58.5 does not.
bool isAbout(float is, float should) { return std::abs(is - should) < Tolerance; }

// Whether a button shows what the player would pay or get.
bool saysWhat(const SceneObject& button) {
  const auto isThing = [](const Ref<Image>& image) { return bool(image->Shown()); };
  const auto hasNumber = [](const Ref<Label>& label) {
    return std::ranges::any_of(label->Text(), [](char c) { return c >= '0' && c <= '9'; });
  };
  // One image that shows something or one digit in a label is enough.
  return std::ranges::any_of(button.All<Image>(), isThing) || std::ranges::any_of(button.All<Label>(), hasNumber);
}

// Keeps a reference to the marks and plain pointers to scene objects, so it must not outlive
// either.
class Ruler {
 public:
  Ruler(const Marks& marks, std::size_t front, const SceneObject* popup)
      : _marks(marks), _front(front), _screen(Canvas::ScreenSize()) {
    // The smaller ratio wins, so that the whole canvas fits: 1080 by 2400 gives min(2, 2.5) = 2
    // pixels per unit.
    const Vector2 shape = _screen.x > _screen.y ? Vector2{960, 540} : Vector2{540, 960};
    _unit = std::min(_screen.x / shape.x, _screen.y / shape.y);
    // A popup that fills the width of the screen is not a card, and the rules for cards are
    // skipped for it.
    if (popup != nullptr && areaOf(*popup).Size().x < _screen.x - 2) _card = popup;
  }

  std::vector<std::string> Broken() {
    findFaces();
    for (const Face& face : _faces) {
      judge(face);
      // Pairs are judged both ways round, since the rule on green and blue buttons looks for green
      // only in the first of the two.
      for (const Face& other : _faces) {
        // A button that scrolls may pass below one on a bar.
        const bool isBeside = face.Button->Above<ScrollView>() == other.Button->Above<ScrollView>();
        if (&other != &face && isBeside) judge(face, other);
      }
    }
    judgeBadges();
    judgeLists();
    if (_card != nullptr) judgeCard();
    // This empties the list, so a ruler can answer only once.
    return std::move(_broken);
  }

 private:
  // A button that is painted as one.
  struct Face {
    const SceneObject* Button;
    MarkBox Area;
    Color Top;
  };

  // Corners are counted from the middle of the screen; half its size is added to get the
  // coordinates of the marks.
  MarkBox areaOf(const SceneObject& object) const {
    const auto corners = RectTransform::Of(const_cast<SceneObject&>(object)).Corners();
    const Vector2 half = _screen * 0.5f;
    return {Vector2{corners[0].x, corners[0].y} + half, Vector2{corners[2].x, corners[2].y} + half};
  }
  template <class... More>
  void add(const char* what, const SceneObject& object, const More&... more) {
    _broken.push_back(std::string(what) + "  " + ShortPath(&object) + (... + ("  " + textOf(more))));
  }
  // Needed beside the template, because a fold over + does not compile for an empty pack.
  void add(const char* what, const SceneObject& object) {
    _broken.push_back(std::string(what) + "  " + ShortPath(&object));
  }
  static std::string textOf(float number) { return FormatText("{0:F0}", number); }
  static std::string textOf(const SceneObject* other) { return ShortPath(other); }

  void findFaces() {
    for (const Ref<Control>& control : SceneObject::FindAll<Control>()) {
      if (!Touches::CanReach(*control)) continue;
      // A sheet whose top and bottom colours differ marks a painted button. The first such mark
      // from _front on gives its colour; controls without one are no faces.
      const auto face = std::find_if(_marks.begin() + std::ptrdiff_t(_front), _marks.end(), [&](const Mark& mark) {
        return mark.Object == control->Object().Id() && IsSheet(mark) && !(mark.Top == mark.Bottom);
      });
      if (face != _marks.end()) _faces.push_back({&control->Object(), areaOf(control->Object()), face->Top});
    }
  }

  void judge(const Face& face) {
    const float height = face.Area.Size().y / _unit;
    const bool isUsual = std::ranges::any_of(ButtonHeights, [&](float one) { return isAbout(height, one); });
    // A green button of 60 has a usual height, but is still reported, as 60 is less than 72 - 1.5.
    const bool isLow = face.Top == NamedColor("grass") && height < LeastGreen - Tolerance;
    if (!isUsual || isLow) add("height", *face.Button, height);
    if (face.Top == NamedColor("gold") && !saysWhat(*face.Button)) add("gold for nothing", *face.Button);
    // Buttons in a scroll view are left out, as scrolling may carry them to the edge of the card
    // or past it.
    const bool isOnCard = _card != nullptr && face.Button->IsBelow(*_card) && !face.Button->Above<ScrollView>();
    if (!isOnCard) return;
    const MarkBox card = areaOf(*_card);
    const Vector2 low = (face.Area.Low - card.Low) / _unit, high = (card.High - face.Area.High) / _unit;
    const float closest = std::min({low.x, low.y, high.x, high.y});
    if (closest < ToEdge) add("at the edge", *face.Button, closest);
  }

  void judge(const Face& one, const Face& other) {
    const MarkBox both = one.Area.And(other.Area);
    // For columns from 0 to 100 and from 110 to 200 the overlap runs from 110 back to 100, which
    // makes a gap of 10 pixels.
    const Vector2 gap = (both.Low - both.High) / _unit;  // below 0 where both share a column or a row
    // A row needs a shared height of more than half the first button; the gap is turned back into
    // pixels to compare it with the area.
    const bool isRow = -gap.y * _unit > 0.5f * one.Area.Size().y;
    const bool isColumn = gap.x < 0 && gap.y > -20;
    if ((isRow && gap.x < LeastGap) || (isColumn && gap.y < LeastGap)) add("no gap", *one.Button, other.Button);
    // From here on only a green button with a blue one close beside it matters.
    if (!isRow || gap.x > Beside || !(one.Top == NamedColor("grass")) || !(other.Top == NamedColor("sky"))) return;
    // The limit is 1.8 rather than 2, which leaves room for the gap between them: 230 beside 120
    // passes.
    const bool isWide = one.Area.Size().x > 1.8f * other.Area.Size().x;
    if (!isWide || one.Area.Low.x < other.Area.Low.x) add("not first", *one.Button, other.Button);
  }

  void judgeBadges() {
    for (std::size_t i = _front; i < _marks.size(); ++i) {
      const Mark& mark = _marks[i];
      if (!IsSheet(mark) || !(mark.Top == NamedColor("coral")) || !(mark.Bottom == mark.Top)) continue;
      const MarkBox area = BoxOf(mark);
      const auto isOver = [&](const Mark& other) { return area.Has(other.Middle); };
      // Later marks lie on top, so the first one centred on the badge is taken as its content; it
      // has to be a text.
      const auto text = std::find_if(_marks.begin() + std::ptrdiff_t(i) + 1, _marks.end(), isOver);
      const bool saysSomething = text != _marks.end() && text->Kind == Mark::Sort::Text;
      const float height = area.Size().y / _unit;
      if (saysSomething && isAbout(height, BadgeHeight)) continue;
      for (const Ref<Image>& image : SceneObject::FindAll<Image>()) {
        // Other things may be painted in flat coral as well, so only marks of images with these
        // names are reported.
        const bool isBadge = image->Shown().Name == "reddot" || image->Shown().Name.starts_with("ribbon");
        if (isBadge && image->Object().Id() == mark.Object) add("badge", image->Object(), height);
      }
    }
  }

  void judgeLists() {
    for (const Ref<RecyclingList>& list : SceneObject::FindAll<RecyclingList>()) {
      // RowHeight includes the gap, so 68, 84, 100 and 154 are accepted, and without any
      // tolerance.
      const auto isUsual = [&](float height) { return list->RowHeight == height + RowGap; };
      const bool isShown = list->IsActive() && list->RowHeight > 0 && list->Count() > 0;
      if (isShown && std::ranges::none_of(RowHeights, isUsual)) add("rows", list->Object(), list->RowHeight);
    }
  }

  void judgeCard() {
    const MarkBox card = areaOf(*_card);
    if (card.Size().y / _unit > HighestPopup + Tolerance) add("high", *_card, card.Size().y / _unit);
    // One percent of the card may be cut off, which absorbs rounding.
    if (card.And({{}, _screen}).Area() < 0.99f * card.Area()) add("off the screen", *_card);
    std::vector<const SceneObject*> crosses;
    for (const Ref<Button>& button : _card->All<Button>()) {
      if (!Touches::CanReach(*button)) continue;
      const std::string name = ToLower(button->Name());
      const bool hasFace = std::ranges::count(_faces, &button->Object(), &Face::Button) > 0;
      // A cross is known by its name and by having no painted face; a painted button named "close"
      // counts as an answer.
      if (!hasFace && (name.starts_with("close") || name == "exit")) crosses.push_back(&button->Object());
    }
    const auto isOnCard = [&](const Face& face) { return face.Button->IsBelow(*_card); };
    const auto answers = std::ranges::count_if(_faces, isOnCard);
    if (crosses.empty() && answers < 2) return;  // the popup is a notice, or covered while the server is asked
    // Reached with several crosses, or with none although there are two or more answers.
    if (crosses.size() != 1) return add("crosses", *_card, float(crosses.size()));
    const MarkBox cross = areaOf(*crosses[0]);
    const Vector2 away = (card.High - cross.High) / _unit, size = cross.Size() / _unit;
    const bool isInPlace = isAbout(away.x, ToCross) && isAbout(away.y, ToCross);
    if (!isInPlace || !isAbout(size.x, CrossSize) || !isAbout(size.y, CrossSize)) {
      add("cross", *crosses[0], away.x, away.y, size.x, size.y);
    }
  }

  const Marks& _marks;
  std::size_t _front;
  Vector2 _screen;
  float _unit = 1;
  const SceneObject* _card = nullptr;
  std::vector<Face> _faces;
  std::vector<std::string> _broken;
};

}  // namespace

std::vector<std::string> BrokenRules(const Marks& marks, std::size_t front, const SceneObject* popup) {
  return Ruler(marks, front, popup).Broken();
}

// Takes up to four names, the object's own last, and cuts each at its first bracket, so "Row[3]"
// becomes "Row". A null object gives an empty path.
std::string ShortPath(const SceneObject* object) {
  std::string path;
  for (int i = 0; i < 4 && object != nullptr; ++i, object = object->Parent()) {
    path = object->Name().substr(0, object->Name().find('[')) + (path.empty() ? "" : "/") + path;
  }
  return path;
}
