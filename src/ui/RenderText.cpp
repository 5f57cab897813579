#include "ui/RenderText.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/ui/Canvas.hpp"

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
  root.Add<Canvas>();

  Label& label = SceneObject::Create("RenderChild", &root).Add<Label>();
  label.Rect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  label.Rect().SetSize({float(RenderTargetWidth), float(RenderTargetHeight)});
  label.FontSize = FontSize;
  label.Color = Color;
  label.SetText(Text);

  mCamera = SceneObject::Create("RenderCamera", &root).Add<Camera>();
  mCamera->Object().SetPosition({0, 0, -100});
  mCamera->IsOrthographic = true;
  mCamera->Target = Ptr<Texture>::Make(Texture{Text, RenderTargetWidth, RenderTargetHeight});
  Object().GetOrAdd<RawImage>().Texture = mCamera->Target;
}

void RenderText::refresh() {
  if (mDirty || !mCamera) return;
  mCamera->Render();
  cleanUp();
}

// The picture stays.
void RenderText::cleanUp() {
  if (_root) _root->Destroy();
}
