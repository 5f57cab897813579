#pragma once

#include <string>

#include "engine/SceneObject.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/PictureShapes.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/TextMetrics.hpp"
#include "window/Drawings.hpp"
#include "window/Looks.hpp"
#include "window/Mark.hpp"
#include "window/Spray.hpp"
#include "window/TextBlock.hpp"

// What is drawn for a sprite; content/resources/Look/pictures.txt tells what the members mean.
struct PictureLook {
  std::string sign;
  ::Color color{0, 0, 0, 0};
  bool round = false;
  ::Color ink{1, 1, 1, 1};
  bool title = false;
  FIELDS(sign, color, round, ink, title)
};

// The look of a panel, by the name of its sprite; content/resources/Look/panels.txt tells what the members mean.
struct PanelLook {
  ::Color color{0, 0, 0, 0};
  ::Color text{1, 1, 1, 1};
  float radius = 0;
  bool shadow = false;
  bool around = false;  // the panel is a hole in something that covers the rest of the screen
  FIELDS(color, text, radius, shadow, around)
};

struct ButtonLook {
  ::Color top, bottom, edge, text;
  bool tab = false;
  FIELDS(top, bottom, edge, text, tab)
};

struct TextLook {
  float size = 0;  // 0 takes the size of the label
  bool title = false;
  ::Color color{0, 0, 0, 0};  // the colour on a card
  float align = -1;           // below 0 takes the alignment of the label
  FIELDS(size, title, color, align)
};

// Turns the widgets on show into a list of marks.
class ScreenPainter : public TextMetrics, public PictureShapes {
 public:
  explicit ScreenPainter(Fonts& fonts) : _fonts(fonts) {}

  Marks Paint();
  // Draws only one object with everything below it, for a picture of that size.
  Marks PaintAlone(const SceneObject& root, Vector2 size);

  float WidthOf(const Label& label, std::string_view text) const override;
  Vector2 SizeOf(const Label& label, float width) const override;
  float WidthOfCaption(std::string_view caption) const override;
  bool IsFirstChoice(const Control& control) const override;
  float AlphaAt(const Image& image, Vector2 point) override;
  Vector2 SizeOf(const Texture& texture) override;

 private:
  // Places an object's units on the screen.
  struct Spot {
    Vector2 Origin, X{1, 0}, Y{0, 1};
    Vector2 At(Vector2 point) const { return Origin + X * point.x + Y * point.y; }
    float Scale() const { return Y.Magnitude(); }
  };
  struct Area {
    Vector2 Low, High;
    Vector2 Size() const { return High - Low; }
    Vector2 Middle() const { return (Low + High) * 0.5f; }
    Area Grown(float by) const { return {Low - Vector2{by, by}, High + Vector2{by, by}}; }
  };
  // What makes a text readable on the course.
  enum class Backing : std::uint8_t { None, Plate, Rim };
  // What is known of the ground on which a thing is drawn.
  struct Ground {
    Spot Place;
    Area Clip;
    bool IsLight = false;
    bool IsButton = false;
    int UntilRows = 0;  // levels down to the rows of a list; 0 elsewhere
    Color Text{1, 1, 1, 1};
    float Opacity = 1;
  };

  void paint(const SceneObject& object, Ground ground);
  void paintSelf(const SceneObject& object, const Area& area, Ground& ground);
  void paintPopup(const SceneObject& object);
  void paintShadow(const Area& area, const Ground& ground, float radius);
  void paintCard(const Area& area, Ground& ground, float radius);
  void paintPanel(const PanelLook& look, Color tint, const Area& area, Ground& ground);
  const ButtonLook& ownLookOf(const Control& control) const;
  const ButtonLook& lookOf(const Control& control) const;
  void paintPress(const Control& control, const Area& area, Ground& ground);
  void paintCross(const Area& area, Ground& ground);
  void paintRim(const Area& area, Color color, const Ground& ground);
  void paintField(const Control& control, const Area& area, const Ground& ground);
  void paintSlider(const Slider& slider, const Area& area, const Ground& ground);
  void paintSwitch(float knobPlace, const Area& area, const Ground& ground);
  void paintLayer(const Image& image, const Area& area, const Ground& ground);
  void paintRing(Vector2 middle, float radius, float share, Color color, const Ground& ground);
  void paintGauge(const Area& area, float share, const Ground& ground);
  void paintImage(const Image& image, const Area& area, const Ground& ground);
  // Draws light around the strokes of an image, if its material asks for it.
  void paintGlow(const Image& image, const Area& area, const Ground& ground);
  void paintPicture(const std::string& name, const Area& area, Color tint, const Ground& ground);
  void paintDrawing(const std::vector<Stroke>& strokes, const Area& area, Color tint, const Ground& ground);
  // Draws the outline and the drop shadow of a text, if the label's material asks for them.
  void paintRim(const Label& label, float size, Fonts::Weight weight, const Area& area, const Ground& ground,
                float align);
  void paintLabel(const Label& label, const Area& area, const Ground& ground);
  void paintText(std::string_view text, float size, Fonts::Weight weight, const Area& area, Color color,
                 const Ground& ground, bool isShaded, float align = 0.5f, Color signs = {1, 1, 1, 1},
                 Backing backing = Backing::None);
  void paintTextGround(const std::vector<TextLine>& lines, float size, const Area& area, float opacity, float align,
                       const Ground& ground);
  std::string endOfText(const std::string& text, Vector2 room) const;
  float sizeForOneLine(std::string_view text, float size, Fonts::Weight weight, float width) const;
  bool isOnNothing(const Area& area, const Ground& ground) const;
  const TextLook& lookOf(const Label& label) const;
  static float sizeOf(const TextLook& look, const Label& label);
  Vector2 roomFor(const Label& label, std::string_view text, float width) const;
  void paintSparks(const ParticleSystem& system, const Ground& ground);
  void paintScrollBar(const SceneObject& object, const Area& area, const Ground& ground);

  Mark& box(const Area& area, float radius, Color color, const Ground& ground);
  static bool isBeyond(const Area& area, const Ground& ground);
  static Ground clipped(Ground ground, const Area& area);
  static Ground below(const SceneObject& object, Ground ground);

  Fonts& _fonts;
  Looks<PictureLook> _pictures{"Look/pictures"};
  Drawings _drawings;
  Sprays _sprays;
  Looks<PanelLook> _panels{"Look/panels"};
  Looks<ButtonLook> _buttons{"Look/buttons"};
  Looks<TextLook> _texts{"Look/texts"};
  Marks _marks;
  int _object = 0;
};
