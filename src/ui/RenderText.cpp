/*
 * Draws text into a texture of its own and shows that in a RawImage. ready builds a small scene
 * with a disabled canvas, a label and a camera aimed at a new texture; refresh renders it, and two
 * frames later the scene is destroyed. While mDirty is set, the camera is enabled instead and
 * refresh does nothing.
 */
#include "ui/RenderText.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Texture.hpp"

COMPONENT(RenderText)

void RenderText::OnStart() {
  ready();
  StartRoutine([this]() -> Routine {
    co_await NextFrame();
    refresh();
  });
}

void RenderText::SetText(std::string text) {
  Text = std::move(text);
  ready();
  refresh();
}

void RenderText::ready() {
  cleanUp();
  SceneObject& root = SceneObject::Create("RenderTextRoot");
  _root = root;
  root.Add<Canvas>().SetEnabled(false);  // the text is drawn for the texture only

  Label& label = SceneObject::Create("RenderChild", &root).Add<Label>();
  write(label);

  _camera = SceneObject::Create("RenderCamera", &root).Add<Camera>();
  _camera->Object().SetPosition({0, 0, -100});
  _camera->IsOrthographic = true;
  _camera->Only = root;
  _camera->SetEnabled(mDirty);
  _camera->Target = Ptr<Texture>::Make(Texture{Text, RenderTargetWidth, RenderTargetHeight});
  Object().GetOrAdd<RawImage>().Texture = _camera->Target;
}

void RenderText::write(Label& label) const {
  const Vector2 room{float(RenderTargetWidth), float(RenderTargetHeight)};
  label.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  label.Rect().SetSize(room);
  label.FontSize = FontSize;
  label.Color = Color;
  label.TakesTouches = RaycastTarget;
  if (Material) label.SetMaterial(Material);
  const std::string text = RichText ? Text : Verbatim(Text);
  label.SetText(IsBold ? "<b>" + text + "</b>" : text);
  // Measured at FontSize, before BestFit changes it. In a room of 200 by 50, a text of 400 by 40
  // gives factors 0.5 and 1.25; the smaller wins, so a size of 20 becomes 10, if MinSize and
  // MaxSize allow it.
  const Vector2 size{label.PreferredWidth(), label.PreferredHeight()};
  if (BestFit && size.x > 0 && size.y > 0) {
    label.FontSize = std::clamp(FontSize * std::min(room.x / size.x, room.y / size.y), MinSize, MaxSize);
  }
  const auto roomFor = [](TextFit fit, float room, float wanted) {
    return fit == TextFit::Overflow ? std::max(room, wanted) : room;
  };
  label.Rect().SetSize({roomFor(HorizonalOverflow, room.x, label.PreferredWidth()),
                        roomFor(VerticalOverflow, room.y, label.PreferredHeight())});
  // Places count three to a row: 5 is row 1, column 2, so Align becomes 1. With 30 units of height
  // free, rows 0, 1 and 2 shift the label by 15, 0 and -15 from the middle.
  const int place = Number(Alignment), row = place / 3;
  label.Align = float(place % 3) / 2;
  const float free = std::max(room.y - size.y * label.FontSize / FontSize, 0.0f);
  label.Rect().SetAnchoredPosition({0, float(1 - row) * free / 2});
}

void RenderText::refresh() {
  if (mDirty || !_camera) return;
  _camera->Render();
  _cleaning = AfterFrames(2, [self = Ref(*this)] {  // once it is drawn
    if (self) self->cleanUp();
  });
}

// The picture stays.
void RenderText::cleanUp() {
  if (_root) _root->Destroy();
}
