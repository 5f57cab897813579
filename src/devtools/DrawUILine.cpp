#include "devtools/DrawUILine.hpp"

#include <cmath>
#include <vector>

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/RectTransform.hpp"

// Holds the lines, and hides those that nobody draws any more.
class LinesOnScreen : public Component {
 public:
  Image& Next() {
    std::size_t free = 0;
    while (free < _lines.size() && _lines[free].Frame >= Time::Frame()) ++free;
    if (free == _lines.size()) {
      Image& line = SceneObject::Create("Line", &Object()).Add<Image>();
      line.TakesTouches = false;
      line.Rect().SetAnchors({}, {});
      line.Rect().SetPivot({0, 0.5f});
      _lines.push_back({line});
    }
    _lines[free].Frame = Time::Frame();
    _lines[free].Image->SetActive(true);
    return *_lines[free].Image;
  }

  void OnLateFrame() override {
    for (const Line& line : _lines) {
      if (line.Frame < Time::Frame()) line.Image->SetActive(false);
    }
  }

 private:
  struct Line {
    Ref<::Image> Image;
    std::int64_t Frame = 0;  // the frame in which the line was drawn last
  };
  std::vector<Line> _lines;
};
COMPONENT(LinesOnScreen)

static LinesOnScreen& lines() {
  static PerRuntime<Ref<LinesOnScreen>> known;
  if (!*known) {
    constexpr int aboveTools = 1001;
    SceneObject& canvas = SceneObject::Create("Lines");
    canvas.Add<Canvas>().SortingOrder = aboveTools;
    *known = Ref(canvas.Add<LinesOnScreen>());
  }
  return **known;
}

void DrawUILine::DrawLine(Vector2 a, Vector2 b, Color color, float width) {
  const Vector2 way{b.x - a.x, a.y - b.y};  // on a canvas y grows upwards, in the arguments downwards
  if (way.Magnitude() <= 0) return;
  Image& line = lines().Next();
  const float scale = line.Object().Parent()->Get<Canvas>()->ScaleFactor();
  // Plain white counts as "not coloured", and such an image isn't drawn. So a white line is slightly transparent.
  line.Color = color == ContentColor ? Color{1, 1, 1, 0.99f} : color;
  line.Rect().SetSize(Vector2{way.Magnitude(), width} / scale);
  line.Rect().SetAnchoredPosition(Vector2{a.x, Canvas::ScreenSize().y - a.y} / scale);
  line.Object().SetLocalRotation(Quaternion::Euler(0, 0, std::atan2(way.y, way.x) * Math::ToDegrees));
}
