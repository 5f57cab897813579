/*
 * Compares pictures pixel by pixel to check two ways of saving work while painting. The first test
 * draws lists of marks directly and then through a KeptScreen with a world beneath, and wants the
 * same result. The second draws one faded picture with different targets and texture kinds. Both
 * read the pixels back from OpenGL, so a window has to be open before any target, font or batch is
 * made.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/ui/Texture.hpp"
#include "window/KeptScreen.hpp"
#include "window/PlainPainter.hpp"
#include "window/Window.hpp"

namespace {

constexpr int Side = 160;  // side of the screen, in pixels

// A square of twice the given half, so half 50 around 70 reaches from 20 to 120. The clip covers
// the whole screen and cuts nothing off inside it.
Mark box(Vector2 middle, float half, Color color) {
  Mark mark;
  mark.Middle = middle;
  mark.Right = {half, 0};
  mark.Up = {0, half};
  mark.ClipHigh = {Side, Side};
  mark.Top = mark.Bottom = color;
  mark.Radius = 6;
  return mark;
}

// The static makes both tests share one window, whichever of them runs first.
void openWindow() {
  [[maybe_unused]] static const Window& window = *new Window(Side, Side, true);  // never closed, as some drivers leak
}

// Clears, draws and reads whatever target is bound, so the caller binds one first. If draw binds
// another, the pixels come from that one.
std::vector<std::uint8_t> pictureOf(const auto& draw) {
  glClearColor(0.2f, 0.5f, 0.3f, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  draw();
  std::vector<std::uint8_t> pixels(Side * Side * 4);
  glReadPixels(0, 0, Side, Side, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  return pixels;
}

}  // namespace

// Things come, go, move and rest on the screen. The world is painted in between, where it can be seen.
TEST(KeptScreen, ShowsWhatIsThereNow) {
  DeviceFacts facts;
  const UseHost<DeviceFacts> use(facts);
  openWindow();
  const DrawTarget target(Side, Side), flat(Side, Side, 0, false);
  Fonts fonts;
  QuadBatch quads(fonts);
  KeptScreen kept(quads);
  const Paster paster;
  const PlainPainter plain;
  // The same colour that pictureOf clears to. The wanted picture can therefore do without a world
  // and still match.
  const Color green{0.2f, 0.5f, 0.3f, 1};
  // One triangle that reaches past the screen, to 3 where the screen ends at 1, and so covers all
  // of it.
  const std::vector<PlainVertex> world{{{-1, -1, 0}, green}, {{3, -1, 0}, green}, {{-1, 3, 0}, green}};
  const Vector2 screen{Side, Side};
  const Mark card = box({70, 70}, 50, {1, 0.9f, 0.8f, 1}), glass = box({90, 60}, 30, {0.1f, 0.2f, 0.9f, 0.5f});
  const Mark moved = box({104, 100}, 30, {0.1f, 0.2f, 0.9f, 0.5f});
  // The shade of a guide, with counters that change in it.
  Mark shade = box({30, 20}, 10, {0, 0, 0, 0.5f});
  shade.IsHole = true;
  // Both have the same middle but not the same size or colour, so a stale picture of the first
  // would show around the second.
  const Mark counter = box({120, 130}, 14, {1, 0.9f, 0.2f, 1}), other = box({120, 130}, 12, {1, 0.2f, 0.2f, 1});
  int frame = 0;
  for (const Marks& marks : {Marks{card, glass},
                             {card, moved},
                             {card},
                             {glass, card},
                             {},
                             {card, glass},
                             {shade},
                             {counter, shade},
                             {other, shade}}) {
    // The frame number runs on through all lists, four to a list: frame 30 is the third frame of
    // the list at index 7, counter and shade.
    for (int i = 0; i < 4; ++i, ++frame) {  // the picture is first drawn, then kept, then pasted
      target.Use();
      const auto wanted = pictureOf([&] { quads.Draw(marks, screen, {}); });
      kept.Look(marks, screen, {});
      target.Use();
      const auto shown = pictureOf([&] {
        // This comes before the world, so that the depth test can leave out what the marks hide.
        // The world goes to the target with depth, is then pasted onto the flat one, and the marks
        // come last.
        kept.HideWorld(1);
        glEnable(GL_DEPTH_TEST);
        glDepthFunc(GL_LEQUAL);
        glDisable(GL_BLEND);
        plain.Draw(world, GL_TRIANGLES, {});
        flat.GoOn();
        paster.Put(target.Texture(), {{{0, 0}, {1, 1}}}, false);
        kept.Draw(marks, screen, {});
      });
      int most = 0;
      for (std::size_t j = 0; j < shown.size(); ++j) most = std::max(most, std::abs(shown[j] - wanted[j]));
      // A difference of 3 out of 255 allows for rounding when colours are blended in another
      // order.
      EXPECT_LE(most, 3) << "in frame " << frame;
    }
  }
}

// Without a graphics chip there are several ways to draw a picture, and some take its colours for others.
TEST(KeptScreen, FadesAPictureAlikeInAllWays) {
  DeviceFacts facts;
  const UseHost<DeviceFacts> use(facts);
  openWindow();
  const DrawTarget deep(Side, Side), flat(Side, Side, 0, false), seen(Side, Side, 0, false);
  Fonts fonts;
  QuadBatch quads(fonts);
  seen.Use();
  pictureOf([&] { quads.Draw({box({80, 80}, 60, {0.9f, 0.6f, 0.3f, 1})}, {Side, Side}, {}); });
  seen.ShowStretched(false);
  std::vector<std::vector<std::uint8_t>> pictures;
  for (const bool isOpaque : {false, true}) {
    const auto texture = Ptr<Texture>::Make(Texture{.IsOpaque = isOpaque});
    Mark fading = box({80, 80}, 80, {1, 1, 1, 0.6f});
    fading.Kind = Mark::Sort::View;
    fading.View = texture;
    for (const DrawTarget* target : {&deep, &flat}) {
      target->Use();
      // The map leads from the mark's texture to what was drawn into seen. This gives four
      // pictures, and the first is the measure for the others.
      pictures.push_back(pictureOf([&] { quads.Draw({fading}, {Side, Side}, {{texture.Get(), seen.Texture()}}); }));
    }
  }
  int most = 0;
  for (const auto& picture : pictures) {
    for (std::size_t i = 0; i < picture.size(); ++i) most = std::max(most, std::abs(picture[i] - pictures[0][i]));
  }
  EXPECT_LE(most, 3);
}
