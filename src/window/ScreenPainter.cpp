#include "window/ScreenPainter.hpp"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/physics/Material.hpp"
#include "engine/shows/Breeze.hpp"
#include "engine/text/Localization.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Overflow.hpp"
#include "engine/ui/PageScroller.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/SwitchArea.hpp"
#include "engine/ui/Texture.hpp"
#include "engine/ui/Toggle.hpp"
#include "engine/ui/Touches.hpp"
#include "engine/ui/UiEffect.hpp"
#include "window/MarkBox.hpp"
#include "window/Photos.hpp"

namespace {

// The sizes below are in units of a canvas that is 540 wide on a phone.
constexpr float CardRadius = 24, ButtonRadius = 20, ButtonEdge = 6, TextOfButton = 24, SmallText = 17;
constexpr float SizeOfTitle = 38;
constexpr float SmallestShare = 0.45f;  // a text shrinks to this part of its size before it is cut off
constexpr Color NoChoice{1, 1, 1, 1};   // the colour of a graphic to which nobody has given one

bool isClear(Color color) { return color.a <= 0.003f; }
Color faded(Color color, float opacity) { return {color.r, color.g, color.b, color.a * opacity}; }
Color times(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

}  // namespace

Marks ScreenPainter::Paint() {
  _marks.clear();
  const Vector2 screen = Canvas::ScreenSize();
  const Ground all{{screen * 0.5f}, {{}, screen}};
  std::vector<const SceneObject*> popups;
  for (const Ref<SceneObject>& popup : Layout::Popups()) {
    if (popup && popup->IsActive()) popups.push_back(popup.Get());
  }
  const auto paintCanvases = [&](bool aboveThem) {
    for (const SceneObject* root : Canvas::RootsAsDrawn()) {
      if (root->First<Canvas>() && Layout::IsAbovePopups(*root) == aboveThem) paint(*root, all);
    }
  };
  paintCanvases(false);
  for (const SceneObject* popup : popups) {
    // Everything behind the popup in front is dimmed once, however many there are.
    if (popup == popups.back()) box({{}, screen}, 0, faded(NamedColor("night"), 0.62f), {{}, {{}, screen}});
    paintPopup(*popup);
  }
  paintCanvases(true);
  return std::move(_marks);
}

Marks ScreenPainter::PaintAlone(const SceneObject& root, Vector2 size) {
  _marks.clear();
  for (const Ref<SceneObject>& child : root.Children()) paint(*child, {{size * 0.5f}, {{}, size}});
  return std::move(_marks);
}

// The place of an object's children, when `ground` is that of its parent.
ScreenPainter::Ground ScreenPainter::below(const SceneObject& object, Ground ground) {
  const Vector3 at = object.LocalPosition(), scale = object.LocalScale();
  const Vector3 x = object.LocalRotation() * Vector3{scale.x, 0, 0},
                y = object.LocalRotation() * Vector3{0, scale.y, 0};
  const Spot above = ground.Place;
  ground.Place = {above.At({at.x, at.y}), above.X * x.x + above.Y * x.y, above.X * y.x + above.Y * y.y};
  return ground;
}

ScreenPainter::Ground ScreenPainter::clipped(Ground ground, const Area& area) {
  // An area that is turned is clipped to the upright box around it.
  const Vector2 middle = ground.Place.At(area.Middle()), half = area.Size() * 0.5f;
  const Vector2 right = ground.Place.X * half.x, up = ground.Place.Y * half.y;
  const Vector2 reach{std::abs(right.x) + std::abs(up.x), std::abs(right.y) + std::abs(up.y)};
  const Vector2 a = middle - reach, b = middle + reach;
  // Only whole pixels can be left out. Those at the edges are seen, or corners would lose a sliver.
  ground.Clip.Low = {std::max(ground.Clip.Low.x, std::floor(a.x)), std::max(ground.Clip.Low.y, std::floor(a.y))};
  ground.Clip.High = {std::min(ground.Clip.High.x, std::ceil(b.x)), std::min(ground.Clip.High.y, std::ceil(b.y))};
  return ground;
}

// Whether a thing is far above or below the visible part of its list. Things that stick out of a row are still drawn.
bool ScreenPainter::isBeyond(const Area& area, const Ground& ground) {
  constexpr float margin = 80;
  const float room = margin * ground.Place.Scale(), low = ground.Place.At(area.Low).y,
              high = ground.Place.At(area.High).y;
  return std::max(low, high) + room < ground.Clip.Low.y || std::min(low, high) - room > ground.Clip.High.y;
}

void ScreenPainter::paint(const SceneObject& object, Ground ground) {
  if (!object.IsActive() || Layout::IsPopup(object)) return;
  if (const Ref<Canvas> canvas = object.Get<Canvas>(); canvas && !canvas->IsEnabled()) return;
  ground = below(object, ground);
  Area area;
  if (const Ref<RectTransform> rect = object.Get<RectTransform>()) {
    const Vector2 size = rect->Size(), pivot = rect->Pivot();
    area.Low = {-size.x * pivot.x, -size.y * pivot.y};
    area.High = area.Low + size;
    if (ground.UntilRows > 0 && --ground.UntilRows == 0 && isBeyond(area, ground)) return;
    _object = object.Id();
    if (rect->IsOnScreen()) paintSelf(object, area, ground);
  }
  if (const Ref<Image> image = object.Get<Image>(); image && image->IsEnabled() && !image->Shown()) {
    // An image without a picture is a coloured sheet, for instance one that hides the screen for a moment.
    const Color color = image->Color;
    const bool isSheet = image->Rect().HasRoom() ? false : !(color == NoChoice) && !isClear(color);
    if (isSheet) box(area, 0, color, ground);
  }
  const Ref<ScrollView> list = object.Get<ScrollView>();
  if (list && list->Rect().IsOnScreen()) {
    ground = clipped(ground, area);
    ground.UntilRows = 2;  // the rows of the list lie two levels below, in its content
  }
  if (const Ref<PageScroller> pages = object.Get<PageScroller>(); pages && pages->IsMoving()) {
    ground = clipped(ground, area);
  }
  if (const Ref<ParticleSystem> sparks = object.Get<ParticleSystem>()) paintSparks(*sparks, ground);
  for (const Ref<SceneObject>& child : object.Children()) paint(*child, ground);
  if (list && list->Rect().IsOnScreen()) paintScrollBar(object, area, ground);
}

void ScreenPainter::paintPopup(const SceneObject& object) {
  const Vector2 screen = Canvas::ScreenSize();
  Ground ground{{screen * 0.5f}, {{}, screen}};
  _object = object.Id();
  std::vector<const SceneObject*> above;
  for (const SceneObject* one = object.Parent(); one != nullptr; one = one->Parent()) above.push_back(one);
  for (auto one = above.rbegin(); one != above.rend(); ++one) ground = below(**one, ground);
  const Ref<RectTransform> rect = object.Get<RectTransform>();
  const Vector2 size = rect->Size(), low{-size.x * rect->Pivot().x, -size.y * rect->Pivot().y};
  const bool fillsScreen = size.x * ground.Place.Scale() >= screen.x - 1;  // as soon as the popup has grown
  ground = below(object, ground);
  if (!fillsScreen) paintCard({low, low + size}, ground, CardRadius);
  if (object.Get<Overflow>()) ground = clipped(ground, {low, low + size});
  for (const Ref<SceneObject>& child : object.Children()) paint(*child, ground);
}

// --- Shapes

Mark& ScreenPainter::box(const Area& area, float radius, Color color, const Ground& ground) {
  const Vector2 half = area.Size() * 0.5f;
  Mark mark;
  mark.Middle = ground.Place.At(area.Middle());
  mark.Right = ground.Place.X * half.x;
  mark.Up = ground.Place.Y * half.y;
  mark.ClipLow = ground.Clip.Low;
  mark.ClipHigh = ground.Clip.High;
  mark.Top = mark.Bottom = faded(color, ground.Opacity);
  // A box that fills the screen is a sheet, and covers the corners of the screen, too.
  const Vector2 screen = Canvas::ScreenSize();
  const bool isSheet = 2 * mark.Right.x >= screen.x - 1 && 2 * mark.Up.y >= screen.y - 1;
  mark.Radius = isSheet ? 0 : std::min({radius, half.x, half.y}) * ground.Place.Scale();
  mark.Object = _object;
  return _marks.emplace_back(std::move(mark));
}

void ScreenPainter::paintShadow(const Area& area, const Ground& ground, float radius) {
  const Vector2 down{0, -5};
  box({area.Low + down, area.High + down}, radius, {0.03f, 0.09f, 0.16f, 0.30f}, ground).Blur =
      12 * ground.Place.Scale();
}

void ScreenPainter::paintCard(const Area& area, Ground& ground, float radius) {
  paintShadow(area, ground, radius);
  box(area, radius, NamedColor("cream"), ground);
  ground.IsLight = true;
  ground.Text = NamedColor("ink");
}

void ScreenPainter::paintPanel(const PanelLook& look, Color tint, const Area& area, Ground& ground) {
  if (isClear(look.color)) return;
  if (look.around) {
    box(area, look.radius, times(look.color, tint), ground).IsHole = true;
    return;
  }
  if (look.shadow) {
    Ground shade = ground;
    shade.Opacity *= tint.a;
    paintShadow(area, shade, look.radius);
  }
  box(area, look.radius, times(look.color, tint), ground);
  ground.IsLight = !(look.text == NoChoice);
  ground.IsButton = false;
  ground.Text = look.text;
}

void ScreenPainter::paintSelf(const SceneObject& object, const Area& area, Ground& ground) {
  if (const Ref<UiEffect> effect = object.Get<UiEffect>(); effect && effect->IsEnabled()) {
    ground.Opacity *= 0.4f + 0.6f * Math::Clamp01(effect->Strength);
  }
  if (Layout::IsCard(object)) paintCard(area, ground, CardRadius * 0.8f);
  // The object's own text, which is drawn after its panel.
  const Label* text = nullptr;
  for (const auto& component : object.Components()) {
    const auto* widget = dynamic_cast<const Widget*>(component.get());
    if (widget == nullptr || !widget->IsEnabled()) continue;
    if (const auto* slider = dynamic_cast<const Slider*>(widget)) {
      paintSlider(*slider, area, ground);
    } else if (dynamic_cast<const InputField*>(widget) || dynamic_cast<const Dropdown*>(widget)) {
      paintField(static_cast<const Control&>(*widget), area, ground);
    } else if (const auto* control = dynamic_cast<const Control*>(widget)) {
      paintPress(*control, area, ground);
    } else if (const auto* choice = dynamic_cast<const SwitchArea*>(widget)) {
      paintSwitch(choice->KnobPlace(), area, ground);
    } else if (const auto* label = dynamic_cast<const Label*>(widget)) {
      text = label;
    } else if (const auto* image = dynamic_cast<const Image*>(widget)) {
      const PanelLook* panel = _panels.Find(image->Shown().Name);
      panel != nullptr ? paintPanel(*panel, image->Color, area, ground) : paintImage(*image, area, ground);
    } else if (const auto* raw = dynamic_cast<const RawImage*>(widget); raw != nullptr && raw->Texture) {
      const PictureLook& look = _pictures.Of(raw->Texture->Name);
      const bool hasPixels = raw->Texture->IsStill || !raw->Texture->File.empty();
      if (!hasPixels && (!look.sign.empty() || !isClear(look.color))) {
        paintPicture(raw->Texture->Name, area, raw->Color, ground);
        continue;
      }
      Mark& view = box(area, CardRadius / 2, raw->Color, ground);
      view.Kind = Mark::Sort::View;
      view.View = raw->Texture;
      view.UvLow = raw->UvPosition;
      view.UvHigh = raw->UvPosition + raw->UvSize;
    }
  }
  if (text != nullptr) paintLabel(*text, area, ground);
}

// --- What is pressed

static bool isMarkedOff(const Control& control) {
  const Ref<ButtonRole> role = control.Object().Get<ButtonRole>();
  return role && role->IsOff;
}

// Whether a tab is the open one: it can't be pressed, and it is the only such tab of its row, apart from those that are
// marked as off.
static bool isOpen(const Control& tab) {
  const auto rests = [](const Control& one) { return !one.IsInteractable() && !isMarkedOff(one); };
  if (!rests(tab) || tab.Object().Parent() == nullptr) return false;
  const std::string row = tab.Name().substr(0, tab.Name().find('['));
  return std::ranges::count_if(tab.Object().Parent()->Children(), [&](const Ref<SceneObject>& other) {
           const Ref<Control> control = other->Get<Control>();
           return control && other->IsActiveSelf() && control->Name().starts_with(row) && rests(*control);
         }) == 1;
}

// Whether a button shows a price, in money, gems or gold. Prices always look the same.
static bool hasPrice(const Control& control) {
  const auto isPrice = [](const Ref<Label>& label) {
    const std::string& text = label->Text();
    return std::ranges::any_of(
        std::initializer_list<const char*>{"€", "$", "£", "¥", "₩", "\"coin\"", "\"gem\"", "=coin>", "=gem>"},
        [&](const char* sign) { return text.find(sign) != text.npos; });
  };
  const auto isMoney = [](const Ref<Image>& image) {
    return image->Shown().Name == "coin" || image->Shown().Name == "gem";
  };
  return std::ranges::any_of(control.Object().All<Label>(), isPrice) ||
         std::ranges::any_of(control.Object().All<Image>(), isMoney);
}

// Whether a button shows what the player would pay or get.
static bool saysWhat(const Control& control) {
  const auto hasNumber = [](const Ref<Label>& label) {
    return std::ranges::any_of(label->Text(), [](char c) { return c >= '0' && c <= '9'; });
  };
  const auto isThing = [](const Ref<Image>& image) { return bool(image->Shown()); };
  return std::ranges::any_of(control.Object().All<Label>(), hasNumber) ||
         std::ranges::any_of(control.Object().All<Image>(), isThing);
}

// Whether a button is in each row of a list.
static bool isOneOfMany(const Control& control) {
  const auto baseOf = [](const SceneObject& object) { return object.Name().substr(0, object.Name().find('[')); };
  constexpr int near = 3;
  const SceneObject* one = &control.Object();
  for (int i = 0; i < near && one->Parent() != nullptr; ++i, one = one->Parent()) {
    const auto isAlike = [&](const Ref<SceneObject>& other) {
      return other->IsActive() && baseOf(*other) == baseOf(*one);
    };
    if (std::ranges::count_if(one->Parent()->Children(), isAlike) > 1) return true;
  }
  return false;
}

// The look of a button. It goes by the role that the button was given, if any, or else by its name.
const ButtonLook& ScreenPainter::ownLookOf(const Control& control) const {
  const Ref<ButtonRole> role = control.Object().Get<ButtonRole>();
  return _buttons.Of(role && !role->Role.empty() ? role->Role : control.Name());
}

const ButtonLook& ScreenPainter::lookOf(const Control& control) const {
  const ButtonLook& own = ownLookOf(control);
  const auto* toggle = dynamic_cast<const Toggle*>(&control);
  if (own.tab && isOpen(control)) return own;
  if (!control.IsInteractable() || isMarkedOff(control)) return _buttons.Of("(off)");
  const bool isQuiet = toggle != nullptr ? !toggle->IsOn() : own.tab;
  if (isQuiet) return _buttons.Of("(quiet)");
  if (!own.tab && hasPrice(control)) return _buttons.Of("buyButton");
  if (!(own.top == NamedColor("gold")) || saysWhat(control)) return own;
  return _buttons.Of(isOneOfMany(control) ? "infoButton" : "startButton");
}

void ScreenPainter::paintPress(const Control& control, const Area& area, Ground& ground) {
  const Ref<Image> own = control.Object().Get<Image>();
  if (own && _panels.Find(own->Shown().Name)) {
    // A card as high as this would darken half of the screen at each swipe.
    constexpr float page = 300;
    if (area.Size().y < page && Touches::Holds(control)) ground.Opacity *= 0.7f;
    return;  // the panel is the face of the button
  }
  if (Layout::IsCross(control.Object())) return paintCross(area, ground);
  const bool isDown = Touches::Holds(control);
  const auto* toggle = dynamic_cast<const Toggle*>(&control);
  if (toggle != nullptr && toggle->IsBox() && !toggle->IsOn()) {
    ground.IsLight = true;
    ground.Text = NamedColor("ink");
    return paintRim(area, NamedColor(isDown ? "sky" : "slate"), ground);
  }
  const ButtonLook& look = lookOf(control);
  Area face{area.Low + Vector2{0, ButtonEdge}, area.High};
  box({area.Low + Vector2{0, -4}, area.High + Vector2{0, -4}}, ButtonRadius, {0.03f, 0.09f, 0.16f, 0.25f}, ground)
      .Blur = 8 * ground.Place.Scale();
  box({area.Low, area.High - Vector2{0, isDown ? ButtonEdge : 0}}, ButtonRadius, look.edge, ground);
  if (isDown) {
    face = {area.Low, area.High - Vector2{0, ButtonEdge}};
    ground.Place.Origin -= ground.Place.Y * ButtonEdge;
  }
  Mark& front = box(isDown ? Area{face.Low + Vector2{0, ButtonEdge}, face.High + Vector2{0, ButtonEdge}} : face,
                    ButtonRadius, look.top, ground);
  front.Bottom = faded(look.bottom, ground.Opacity);
  ground.IsLight = !(look.text == NoChoice);
  ground.IsButton = true;
  ground.Text = look.text;
  // The contents of the button are in the middle of its face.
  ground.Place.Origin += ground.Place.Y * (ButtonEdge / 2);
  const auto says = [toggle](const SceneObject& object) {
    for (const Ref<Label>& label : object.All<Label>(toggle != nullptr)) {  // a toggle that is off hides its mark
      if (!label->Text().empty()) return true;
    }
    for (const Ref<Image>& image : object.All<Image>()) {
      if (image->Shown()) return true;
    }
    return false;
  };
  if (says(control.Object())) return;
  paintText(Layout::CaptionOf(control.Name()), TextOfButton, Fonts::Weight::Text,
            {area.Low + Vector2{8, 0}, area.High - Vector2{8, 0}}, look.text, ground, !ground.IsLight);
}

// Draws the cross that closes a popup. It is plain, as a player never looks for it first.
void ScreenPainter::paintCross(const Area& area, Ground& ground) {
  paintPanel(_panels.Of("soft"), NoChoice, area, ground);
  paintText("✕", 22, Fonts::Weight::Text, area, NamedColor("ink"), ground, false);
}

// Draws the outline of a place that waits to be filled.
void ScreenPainter::paintRim(const Area& area, Color color, const Ground& ground) {
  box(area, ButtonRadius, color, ground);
  box(area.Grown(-3), ButtonRadius - 3, {1, 1, 1, 1}, ground);
}

// The end of a text that is being written. When all of it would get too small to be read, the beginning is left out.
std::string ScreenPainter::endOfText(const std::string& text, Vector2 room) const {
  const auto from = [&text](std::size_t at) {
    while (at < text.size() && (text[at] & 0xC0) == 0x80) ++at;
    return Verbatim(text.substr(at));
  };
  const auto isTooLong = [&](std::size_t at) {
    const auto lines = BreakText(_fonts, from(at) + "|", Fonts::Weight::Text, room.x / SmallText);
    return Fonts::HeightOf(lines.size()) * SmallText > room.y || std::ranges::any_of(lines, &TextLine::EndsInWord);
  };
  const auto starts = std::views::iota(std::size_t{0}, text.size());
  return from(std::size_t(std::ranges::partition_point(starts, isTooLong) - starts.begin()));
}

void ScreenPainter::paintField(const Control& control, const Area& area, const Ground& ground) {
  constexpr Vector2 margin{12, 4};
  const Area inside{area.Low + margin, area.High - margin};
  const auto* field = dynamic_cast<const InputField*>(&control);
  const auto* choice = dynamic_cast<const Dropdown*>(&control);
  const bool isFocused = field != nullptr && field->IsFocused();
  paintRim(area, NamedColor(isFocused ? "sky" : "mist"), ground);
  std::string text = field != nullptr ? endOfText(field->Text(), inside.Size()) : "";
  if (choice != nullptr && !choice->Options().empty()) text = choice->Options()[std::size_t(choice->Value())];
  const bool isEmpty = text.empty() && !isFocused;
  if (isEmpty) {
    const Maybe<std::string> hint =
        field != nullptr ? Host<Localization>().Translation(field->Hint) : Maybe<std::string>();
    text = hint ? *hint : Layout::CaptionOf(control.Name());
  }
  if (isFocused) text += "|";
  if (choice != nullptr) text += "  ▾";
  paintText(text, TextOfButton, Fonts::Weight::Text, inside, NamedColor(isEmpty ? "slate" : "ink"), ground, false);
}

void ScreenPainter::paintSlider(const Slider& slider, const Area& area, const Ground& ground) {
  const float share = Math::InverseLerp(slider.Min(), slider.Max(), slider.Value());
  const float middle = area.Middle().y, knob = std::min(area.Size().y * 0.5f, 22.0f);
  paintGauge({{area.Low.x + knob, middle - 7}, {area.High.x - knob, middle + 7}}, share, ground);
  if (!slider.IsInteractable()) return;  // a slider without a knob only shows how far something is
  const Vector2 at{Math::Lerp(area.Low.x + knob, area.High.x - knob, share), middle};
  const Area round{at - Vector2{knob, knob}, at + Vector2{knob, knob}};
  box(round, knob, {0.03f, 0.09f, 0.16f, 0.35f}, ground).Blur = 6 * ground.Place.Scale();
  box(round.Grown(-2), knob, {1, 1, 1, 1}, ground);
}

void ScreenPainter::paintSwitch(float knobPlace, const Area& area, const Ground& ground) {
  const float radius = area.Size().y / 2;
  box(area, radius, knobPlace > 0.5f ? NamedColor("grass") : NamedColor("mist"), ground);
  const Vector2 at{std::lerp(area.Low.x + radius, area.High.x - radius, knobPlace), area.Middle().y};
  const Area knob = Area{at, at}.Grown(radius - 5);
  box(knob, radius, {0.03f, 0.09f, 0.16f, 0.3f}, ground).Blur = 5 * ground.Place.Scale();
  box(knob, radius, {1, 1, 1, 1}, ground);
}

void ScreenPainter::paintGauge(const Area& area, float share, const Ground& ground) {
  const float radius = area.Size().y / 2;
  box(area, radius, ground.IsLight ? NamedColor("mist") : faded(NamedColor("night"), 0.55f), ground);
  if (share <= 0) return;
  const float end = std::max(area.Size().x * share, 2 * radius);
  Mark& bar = box({area.Low, {area.Low.x + end, area.High.y}}, radius, NamedColor("gold"), ground);
  bar.Bottom = faded(NamedColor("gold-edge"), ground.Opacity);
}

// Draws a gauge that lies on another one: only its filled part, in the colour of its picture.
void ScreenPainter::paintLayer(const Image& image, const Area& area, const Ground& ground) {
  if (image.Fill() <= 0) return;
  const PictureLook& look = _pictures.Of(image.Shown().Name);
  const Color color = times(look.color, image.Color);
  const float radius = area.Size().y / 2, end = std::max(area.Size().x * image.Fill(), 2 * radius);
  if (look.round) return paintRing(area.Middle(), radius, image.Fill(), color, ground);
  box({area.Low, {area.Low.x + end, area.High.y}}, radius, color, ground);
}

// Draws a ring that fills from the top to the right.
void ScreenPainter::paintRing(Vector2 middle, float radius, float share, Color color, const Ground& ground) {
  constexpr int dots = 40;
  const float dot = radius * 0.08f;
  for (int i = 0; i < int(share * dots + 0.5f); ++i) {
    const float angle = 360.0f * float(i) / dots * Math::ToRadians;
    const Vector2 at = middle + Vector2{Math::Sin(angle), Math::Cos(angle)} * (radius - dot);
    box(Area{at, at}.Grown(dot), dot, color, ground);
  }
}

// --- What is shown

void ScreenPainter::paintImage(const Image& image, const Area& area, const Ground& ground) {
  const std::string& name = image.Shown().Name;
  const bool isGround = !image.Object().Children().empty();
  if (Layout::IsGauge(image) && !isClear(_pictures.Of(name).color)) return paintLayer(image, area, ground);
  if (Layout::IsGauge(image) || (name.empty() && image.Rect().HasRoom())) return paintGauge(area, image.Fill(), ground);
  if (name.empty() || isGround) return;
  paintGlow(image, area, ground);
  paintPicture(name, area, image.Color, ground);
}

void ScreenPainter::paintGlow(const Image& image, const Area& area, const Ground& ground) {
  constexpr float reach = 5;
  const Ptr<Material>& material = image.SharedMaterial();
  if (!material || !material->Colors.contains("_GlowColor")) return;
  const std::size_t first = _marks.size();
  paintDrawing(_drawings.Of(image.Shown().Name), area, image.Color, ground);
  for (std::size_t i = first; i < _marks.size(); ++i) {
    Mark& light = _marks[i];
    light.Top = light.Bottom = faded(material->Colors.find("_GlowColor")->second, ground.Opacity * image.Color.a);
    light.Blur = reach * ground.Place.Scale();
    light.ClipLow = ground.Clip.Low;
    light.ClipHigh = ground.Clip.High;
  }
}

void ScreenPainter::paintPicture(const std::string& name, const Area& area, Color tint, const Ground& ground) {
  const PictureLook& look = _pictures.Of(name);
  const float least = std::min(area.Size().x, area.Size().y);
  if (!isClear(look.color)) box(area, look.round ? least / 2 : CardRadius / 2, times(look.color, tint), ground);
  if (const auto& strokes = _drawings.Of(name); !strokes.empty()) return paintDrawing(strokes, area, tint, ground);
  if (look.title) {
    const std::string word = Host<Localization>().Translation(name).ValueOr(name);
    return paintText(word, least * 0.82f, Fonts::Weight::Title, area, times(look.ink, tint), ground, true, 0.5f,
                     {1, 1, 1, 1}, isOnNothing(area, ground) ? Backing::Rim : Backing::None);
  }
  if (!look.sign.empty()) {
    const float high = least * (isClear(look.color) ? 0.82f : 0.6f);
    return paintText(look.sign, high, Fonts::Weight::Text, area.Grown(high), tint, ground, false, 0.5f,
                     {tint.r, tint.g, tint.b, 1});
  }
  if (_pictures.Find(name) != nullptr) return;
  // A picture without a look is drawn as a plain box with its name.
  const Color quiet = ground.IsLight ? NamedColor("mist") : Color{1, 1, 1, 0.16f};
  box(area, std::min(CardRadius / 2, least / 2), quiet, ground);
  paintText(name, std::min(SmallText, least * 0.3f), Fonts::Weight::Text, area.Grown(-3),
            ground.IsLight ? NamedColor("slate") : Color{1, 1, 1, 0.7f}, ground, false);
}

void ScreenPainter::paintDrawing(const std::vector<Stroke>& strokes, const Area& area, Color tint,
                                 const Ground& ground) {
  const Vector2 size = area.Size();
  const float unit = std::min(size.x, size.y) / 100;
  const Spot& place = ground.Place;
  Ground turned = clipped(ground, area);
  for (const Stroke& stroke : strokes) {
    const float cos = Math::Cos(stroke.Turn * Math::ToRadians), sin = Math::Sin(stroke.Turn * Math::ToRadians);
    turned.Place = {place.At(area.Middle() + stroke.Middle * unit), place.X * cos - place.Y * sin,
                    place.X * sin + place.Y * cos};
    const Vector2 half{stroke.Half.x > 0 ? stroke.Half.x * unit : size.x / 2, stroke.Half.y * unit};
    Mark& mark = box({-half, half}, stroke.Radius * unit, times(stroke.Top, tint), turned);
    mark.Bottom = faded(times(stroke.Bottom, tint), ground.Opacity);
  }
}

void ScreenPainter::paintRim(const Label& label, float size, Fonts::Weight weight, const Area& area,
                             const Ground& ground, float align) {
  constexpr float widest = 0.12f;  // a part of the size, for a thickness of 1
  const Ptr<Material>& material = label.SharedMaterial();
  if (!material) return;
  const auto write = [&](Vector2 away, const char* color) {
    const auto found = material->Colors.find(color);
    if (found == material->Colors.end()) return;
    const Color ink = faded(found->second, label.Color.a);
    paintText(label.Text(), size, weight, {area.Low + away, area.High + away}, ink, ground, false, align, {1, 1, 1, 0});
  };
  const Vector2 shadow{material->Float("_UnderlayOffsetX"), material->Float("_UnderlayOffsetY")};
  const bool hasShadow = material->Float("_UnderlayDilate") > -1 && shadow.SqrMagnitude() > 0;
  if (hasShadow) write(shadow * (size * widest), "_UnderlayColor");
  const float width = material->Float("_OutlineWidth") * size * widest;
  for (int i = 0; i < 8 && width > 0; ++i) {
    const float turn = float(i) * Math::Pi / 4;
    write({width * Math::Cos(turn), width * Math::Sin(turn)}, "_OutlineColor");
  }
}

// The colour for letters. Gradients are made for a dark ground. On a card they are darker, or gold and silver would be
// lost on it.
static Color inkOf(Color color, bool isOnCard) {
  constexpr float lightest = 0.18f;
  const float light = 0.21f * color.r * color.r + 0.72f * color.g * color.g + 0.07f * color.b * color.b;
  if (!isOnCard || light <= lightest) return color;
  const float share = std::sqrt(lightest / light);
  return {color.r * share, color.g * share, color.b * share, color.a};
}

// Red and green, as for a price that is too high or a clan that has risen, are changed so that they can be read on
// every ground.
static Color readable(Color color, bool isGroundLight) {
  constexpr Color red{1, 0, 0, 1}, darkRed{0.62f, 0.1f, 0.07f, 1}, lightRed{1, 0.45f, 0.4f, 1};
  constexpr Color green{0, 1, 0, 1}, darkGreen{0, 0.5f, 0.08f, 1}, lightGreen{0.45f, 0.9f, 0.45f, 1};
  if (color == red) return isGroundLight ? darkRed : lightRed;
  if (color == green) return isGroundLight ? darkGreen : lightGreen;
  return color;
}

// Whether a text still waits for its value, such as "{[0]} gold to be won" before the server has said how much.
static bool waitsForValue(const Label& label) {
  const std::string& text = label.Text();
  return !label.Term().empty() && (text.find("{[") != text.npos || text.find("{0}") != text.npos);
}

void ScreenPainter::paintLabel(const Label& label, const Area& area, const Ground& ground) {
  if (label.Text().empty() || waitsForValue(label)) return;
  const TextLook& look = lookOf(label);
  const bool isChosen = !(label.Color == NoChoice);
  Color color = isChosen ? label.Color : ground.Text;
  if (!isChosen && ground.IsLight && !isClear(look.color) && ground.Text == NamedColor("ink")) color = look.color;
  color = readable(color, ground.IsLight);
  color.a *= label.Color.a;
  const Fonts::Weight weight = look.title ? Fonts::Weight::Title : Fonts::Weight::Text;
  float size = sizeOf(look, label);
  if (ground.IsButton) size = sizeForOneLine(label.Text(), size, weight, area.Size().x);
  const float align = look.align >= 0 ? look.align : label.Align;
  const bool isRead = !look.title && size < SizeOfTitle && std::ranges::any_of(label.Text(), [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9');
  });
  const bool isOnCourse = !ground.IsLight && isOnNothing(area, ground);
  const Backing backing = !isOnCourse ? Backing::None : isRead ? Backing::Plate : Backing::Rim;
  paintRim(label, size, weight, area, ground, align);
  const std::size_t first = _marks.size();
  paintText(label.Text(), size, weight, area, color, ground, !ground.IsLight, align, {1, 1, 1, 1}, backing);
  if (!label.Gradient) return;
  for (std::size_t i = first; i < _marks.size(); ++i) {
    Mark& mark = _marks[i];
    if (mark.Kind != Mark::Sort::Text || !(mark.Top == faded(color, ground.Opacity))) continue;
    mark.Top = faded(inkOf(label.Gradient->TopLeft, ground.IsLight), mark.Top.a);
    mark.Bottom = faded(inkOf(label.Gradient->BottomLeft, ground.IsLight), mark.Bottom.a);
  }
}

// The size for the text of a button, which is read at a glance: one line that is a bit smaller is better than two.
float ScreenPainter::sizeForOneLine(std::string_view text, float size, Fonts::Weight weight, float width) const {
  constexpr float least = 0.7f;
  const std::vector<TextLine> lines = BreakText(_fonts, text, weight, 1000, 2);
  const float fitting = lines.size() == 1 && lines[0].Width > 0 ? width / lines[0].Width : 0;
  return fitting >= std::max(size * least, SmallText) ? std::min(size, fitting) : size;
}

// The look of a label. The title of a row is a text like others; the label's font size tells them apart.
const TextLook& ScreenPainter::lookOf(const Label& label) const {
  constexpr float leastTitle = 23;
  const TextLook& look = _texts.Of(label.Name());
  return look.title && look.size > 0 && label.FontSize < leastTitle ? _texts.Of("text") : look;
}

// The size of a text. Four sizes are enough: for captions, texts, titles and moments. A text that has no room at its
// size shrinks.
float ScreenPainter::sizeOf(const TextLook& look, const Label& label) {
  // The largest wanted size for each, and the size that it gets.
  constexpr std::pair<float, float> sizes[] = {{20.5f, 18}, {31, 24}, {54, 40}};
  const float wanted = look.size > 0 ? look.size : label.FontSize;
  for (const auto& [most, size] : sizes) {
    if (wanted <= most) return size;
  }
  return 69;
}

// Whether only the course or the sky is behind the middle of an area.
bool ScreenPainter::isOnNothing(const Area& area, const Ground& ground) const {
  const Vector2 at = ground.Place.At(area.Middle());
  const bool isSeen = MarkBox{ground.Clip.Low, ground.Clip.High}.Has(at);
  if (!isSeen) return false;  // the menu may have moved off the screen
  return std::none_of(_marks.rbegin(), _marks.rend(), [&](const Mark& mark) {
    const Vector2 away = at - mark.Middle;
    const bool isSolid = mark.Kind != Mark::Sort::Text && mark.Blur <= 0 && mark.Top.a > 0.3f;
    const bool isThere = MarkBox{mark.ClipLow, mark.ClipHigh}.Has(at);  // and not scrolled away
    return isSolid && isThere && std::abs(away.x) <= mark.Right.Magnitude() && std::abs(away.y) <= mark.Up.Magnitude();
  });
}

// Draws a dark plate behind a text on the course: white letters would be lost on clouds and trees.
void ScreenPainter::paintTextGround(const std::vector<TextLine>& lines, float size, const Area& area, float opacity,
                                    float align, const Ground& ground) {
  float widest = 0;
  for (const TextLine& line : lines) widest = std::max(widest, line.Width * size);
  const float x = area.Low.x + (area.Size().x - widest) * align;
  const float half = float(lines.size()) * Fonts::LineHeight * size / 2, middle = area.Middle().y;
  box({{x - 10, middle - half - 2}, {x + widest + 10, middle + half + 2}}, 14,
      faded(NamedColor("night"), 0.62f * opacity), ground);
}

// Draws a text, which shrinks until it fits its area.
void ScreenPainter::paintText(std::string_view text, float size, Fonts::Weight weight, const Area& area, Color color,
                              const Ground& ground, bool isShaded, float align, Color signs, Backing backing) {
  const Vector2 room = area.Size();
  const float least = size * SmallestShare;
  std::vector<TextLine> lines;
  bool isCut = false;
  float broken = 0;  // the size at which there is room for the text when a word of it is broken
  // The text shrinks in steps, one of which is the size of a small text: nobody wants to read less.
  const auto smaller = [](float from) { return from > SmallText ? std::max(from * 0.93f, SmallText) : from * 0.93f; };
  for (;; size = smaller(size)) {
    const auto most = 2 + std::size_t(std::max(room.y, 0.0f) / (Fonts::LineHeight * size));
    lines = BreakText(_fonts, text, weight, (room.x + 1) / size, most);
    const bool endsInWord = std::ranges::any_of(lines, &TextLine::EndsInWord);
    const bool isTooHigh = Fonts::HeightOf(lines.size()) * size > room.y + 1;
    isCut = endsInWord || isTooHigh;
    if (size <= SmallText && !isTooHigh) broken = std::max(broken, size);
    if (size < least || !isCut) break;
  }
  // A word that would be too small to read in one piece, as somebody may write it in a chat, is broken. A name or a
  // number never is: none fills a place that is so wide.
  if (size < SmallText * 0.85f && size < broken && room.x > SmallText * 15) {
    size = broken;
    lines = BreakText(_fonts, text, weight, (room.x + 1) / size);
    isCut = false;
  }
  if (backing == Backing::Plate) paintTextGround(lines, size, area, color.a, align, ground);
  float y = area.Middle().y + (float(lines.size()) / 2 - 0.5f) * Fonts::LineHeight * size;
  for (const TextLine& line : lines) {
    float x = area.Low.x + (room.x - line.Width * size) * align;
    for (const TextPiece& piece : line.Pieces) {
      const float width = piece.Width * size, high = size * piece.Scale;
      const Area place{{x, y - high / 2}, {x + width, y + high / 2}};
      x += width;
      if (piece.IsPicture) {
        paintPicture(piece.Text, place, {1, 1, 1, 1}, ground);
        continue;
      }
      const auto write = [&](Vector2 away, Color ink, Color signs) {
        Mark& mark = box({place.Low + away, place.High + away}, 0, ink, ground);
        mark.Kind = Mark::Sort::Text;
        mark.Text = piece.Text;
        mark.IsCut = isCut;
        mark.Signs = faded(signs, ground.Opacity);
        mark.Weight = piece.IsBold ? Fonts::Weight::Title : weight;
      };
      const Color shade{0.03f, 0.09f, 0.16f, 0.45f * color.a};
      if (backing == Backing::Rim) {
        constexpr int sides = 12;
        const Color rim{0.06f, 0.14f, 0.23f, color.a * color.a};
        for (int i = 0; i < sides; ++i) {
          const float turn = float(i) * 2 * Math::Pi / sides;
          write(Vector2{Math::Cos(turn), Math::Sin(turn) - 0.5f} * (high * 0.055f), rim, {1, 1, 1, 0});
        }
      } else if (isShaded) {
        write({0, -1 - high * 0.05f}, shade, shade);
      }
      write({}, piece.Color ? readable(*piece.Color, ground.IsLight) : color, faded(signs, color.a));
    }
    y -= Fonts::LineHeight * size;
  }
}

void ScreenPainter::paintSparks(const ParticleSystem& system, const Ground& ground) {
  const float strength = system.Loops ? Host<Breeze>().Strength() : 1;
  // The picture may shrink as it is stamped onto the screen; that doesn't make its sparks larger.
  const float grown = system.Object().LocalScale().x;
  if (strength <= 0 || grown <= 0) return;
  const std::string& picture = _sprays.LookOf(system).picture;
  for (Spark& spark : _sprays.Of(system)) {
    spark.Color.a *= strength;
    const Vector2 at = Vector2{spark.Away.x, spark.Away.y} / grown;
    const Area area = Area{at, at}.Grown(spark.Size / grown / 2);
    picture.empty() ? void(box(area, spark.Size / grown / 2, spark.Color, ground))
                    : paintPicture(picture, area, spark.Color, ground);
  }
}

void ScreenPainter::paintScrollBar(const SceneObject& object, const Area& area, const Ground& ground) {
  const Ref<ScrollView> list = object.Get<ScrollView>();
  const float hidden = list->HiddenSize().y, height = area.Size().y;
  if (hidden <= 0 || height <= 0) return;
  const float length = std::max(height * height / (height + hidden), 30.0f);
  const float top = area.High.y - (1 - list->VerticalPosition()) * (height - length);
  box({{area.High.x - 5, top - length}, {area.High.x, top}}, 2.5f, {0.5f, 0.55f, 0.6f, 0.55f}, ground);
}

// --- For the layout

Vector2 ScreenPainter::roomFor(const Label& label, std::string_view text, float width) const {
  const TextLook& look = lookOf(label);
  const float size = sizeOf(look, label);
  const auto lines = BreakText(_fonts, text, look.title ? Fonts::Weight::Title : Fonts::Weight::Text, width / size);
  float widest = 0;
  for (const TextLine& line : lines) widest = std::max(widest, line.Width);
  return {widest * size, float(lines.size()) * Fonts::LineHeight * size};
}

Vector2 ScreenPainter::SizeOf(const Label& label, float width) const { return roomFor(label, label.Text(), width); }

float ScreenPainter::WidthOf(const Label& label, std::string_view text) const {
  constexpr float endless = 100'000;
  return roomFor(label, text, endless).x;
}

float ScreenPainter::WidthOfCaption(std::string_view caption) const {
  return _fonts.Line(caption, Fonts::Weight::Text).Width * TextOfButton;
}

bool ScreenPainter::IsFirstChoice(const Control& control) const {
  const ButtonLook& look = control.IsInteractable() ? lookOf(control) : ownLookOf(control);
  return !look.tab && look.top == NamedColor("grass");
}

static bool covers(const Mark& mark, Vector2 point) {
  const float right = mark.Right.Magnitude(), up = mark.Up.Magnitude();
  if (right <= 0 || up <= 0 || mark.Blur > 0) return false;  // a shadow isn't the thing itself
  const Vector2 way = point - mark.Middle;
  const Vector2 over{std::abs(Dot(way, mark.Right)) / right - right + mark.Radius,
                     std::abs(Dot(way, mark.Up)) / up - up + mark.Radius};
  return Vector2{std::max(over.x, 0.0f), std::max(over.y, 0.0f)}.Magnitude() <= mark.Radius;
}

Vector2 ScreenPainter::SizeOf(const Texture& texture) { return Photos::SizeOf(texture.File); }

// How opaque an image is at a point. Draws the picture by itself to find that out.
float ScreenPainter::AlphaAt(const Image& image, Vector2 point) {
  const Vector2 size = image.Rect().Size(), pivot = image.Rect().Pivot();
  const Area area{{-size.x * pivot.x, -size.y * pivot.y}, {size.x * (1 - pivot.x), size.y * (1 - pivot.y)}};
  Ground ground{{}, area};
  _marks.clear();
  paintSelf(image.Object(), area, ground);
  float alpha = 0;
  for (const Mark& mark : std::exchange(_marks, {})) {
    if (covers(mark, point)) alpha = std::max(alpha, mark.Top.a);
  }
  return alpha;
}
