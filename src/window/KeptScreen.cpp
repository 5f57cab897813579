/*
 * Splits the screen into tiles and paints again only those whose marks change. Look comes first in
 * a frame: it sums up the marks on each tile, and a tile with the same sum in two frames running
 * is painted into the kept picture. HideWorld then copies near depths to where solid marks cover
 * the world, so it belongs before the painting of the world. Draw comes last: it paints the
 * restless tiles from their marks and pastes the others from the picture. All three rely on the
 * tiles that Look has filled in.
 */
#include "window/KeptScreen.hpp"

#include <algorithm>
#include <bit>
#include <cmath>
#include <functional>

#include "engine/ui/Texture.hpp"

namespace {

constexpr int Side = 32;  // side of a tile, in pixels

// Adds a value to a checksum, and spreads every bit: no later value can undo an earlier one.
std::uint64_t mix(std::uint64_t sum, std::uint64_t value) {
  // The factor is odd, so this step can be reversed, as can the next: two different sums stay
  // different when the same value is added to both.
  sum = (sum ^ value) * 0x9E3779B97F4A7C15U;
  return sum ^ sum >> 32;
}

// Whatever changes the look of a mark must go in here, or its tiles would keep showing the old
// picture. A View counts only by its address, not by what it shows; count() makes up for that.
std::uint64_t sumOf(const Mark& mark) {
  std::uint64_t sum = std::uint64_t(mark.Kind) + 2 * std::uint64_t(mark.IsHole) + 4 * std::uint64_t(mark.Weight) + 99;
  const auto add = [&](auto... numbers) { ((sum = mix(sum, std::bit_cast<std::uint32_t>(float(numbers)))), ...); };
  for (const Vector2 one : {mark.Middle, mark.Right, mark.Up, mark.ClipLow, mark.ClipHigh, mark.UvLow, mark.UvHigh}) {
    add(one.x, one.y);
  }
  for (const Color one : {mark.Top, mark.Bottom, mark.Signs}) add(one.r, one.g, one.b, one.a);
  add(mark.Radius, mark.Blur);
  sum = mix(sum, std::hash<std::string>()(mark.Text));
  return mix(sum, std::hash<const void*>()(mark.View.Get()));
}

// The corners of the area on which a mark may be painted.
std::pair<Vector2, Vector2> reachOf(const Mark& mark, Vector2 screen) {
  // A hole paints everything around itself, so it starts with the whole screen. The result may be
  // empty, with low beyond high.
  Vector2 low, high = screen;
  if (!mark.IsHole) {
    // Parts of letters may stand out of their line.
    const float more = mark.Kind == Mark::Sort::Text ? mark.Up.Magnitude() : mark.Blur + 2;
    const Vector2 half{std::abs(mark.Right.x) + std::abs(mark.Up.x) + more,
                       std::abs(mark.Right.y) + std::abs(mark.Up.y) + more};
    low = mark.Middle - half, high = mark.Middle + half;
  }
  return {{std::max({low.x, mark.ClipLow.x, 0.0f}), std::max({low.y, mark.ClipLow.y, 0.0f})},
          {std::min({high.x, mark.ClipHigh.x, screen.x}), std::min({high.y, mark.ClipHigh.y, screen.y})}};
}

}  // namespace

// Finds out what lies on each tile.
void KeptScreen::count(const Marks& marks, Vector2 screen) {
  const int width = int(screen.x), height = int(screen.y);
  if (!_picture || !_picture->Has(width, height)) {
    _picture = std::make_unique<DrawTarget>(width, height);
    _picture->ShowStretched(false);
    // Rounded up, so that a strip at the edge gets tiles, too: a width of 100 makes 4 columns.
    _columns = (width + Side - 1) / Side;
    _rows = (height + Side - 1) / Side;
    // Fresh tiles have Kept = 0, as the new picture shows nothing yet.
    _tiles.assign(std::size_t(_columns * _rows), {});
    _picture->GoOn();
    // This depth is nearer than everything in the world.
    glClearDepthf(0);
    glClear(GL_DEPTH_BUFFER_BIT);
    glClearDepthf(1);
  }
  ++_frame;
  // Moves the sums on by one frame, so Look may run only once in each: a second run with the same
  // marks would take moving tiles for resting ones.
  for (Tile& tile : _tiles) tile.Before = std::exchange(tile.Now, 0), tile.IsSolid = false;
  for (const Mark& mark : marks) {
    const auto [low, high] = reachOf(mark, screen);
    if (low.x >= high.x || low.y >= high.y) continue;
    std::uint64_t sum = sumOf(mark);
    const bool isFilm =
        mark.Kind == Mark::Sort::View && mark.View != nullptr && !mark.View->IsStill && mark.View->File.empty();
    // The content of such a view can change while its mark stays the same. The number of the frame
    // makes the sum a new one each time, so its tiles don't come to rest.
    if (isFilm) sum = mix(sum, _frame);
    for (int row = int(low.y) / Side; row < _rows && float(row * Side) < high.y; ++row) {
      for (int column = int(low.x) / Side; column < _columns && float(column * Side) < high.x; ++column) {
        std::uint64_t& now = _tiles[std::size_t(row * _columns + column)].Now;
        // Mixing one mark after the other makes their order count. The lowest bit is set because 0
        // stands for an empty tile.
        now = mix(now, sum) | 1;
      }
    }
    // Here a tile must be covered completely by one part, or the world would be missing beside it.
    // A part from 10 to 100 makes tiles 1 and 2 solid, which span 32 to 96.
    for (const auto& [from, to] : QuadBatch::SolidPartsOf(mark)) {
      for (int row = int(std::ceil(std::max(from.y, 0.0f) / Side)); row < _rows && float(row * Side + Side) <= to.y;
           ++row) {
        for (int column = int(std::ceil(std::max(from.x, 0.0f) / Side));
             column < _columns && float(column * Side + Side) <= to.x; ++column) {
          _tiles[std::size_t(row * _columns + column)].IsSolid = true;
        }
      }
    }
  }
}

// Covers all tiles of a kind with few rectangles.
std::vector<KeptScreen::Block> KeptScreen::blocksOf(bool (*isWanted)(const Tile&)) const {
  std::vector<Block> blocks;
  std::size_t above = 0;  // index of the first block in the row before
  for (int row = 0; row < _rows; ++row) {
    const std::size_t first = blocks.size();
    const auto wants = [&](int column) { return isWanted(_tiles[std::size_t(row * _columns + column)]); };
    for (int left = 0; left < _columns; ++left) {
      if (!wants(left)) continue;
      int right = left + 1;
      while (right < _columns && wants(right)) ++right;
      // A run of tiles as wide as a block that ended just below makes that block higher: columns 1
      // to 3 in rows 0 and 1 become the single block {1, 0, 4, 2}.
      const auto same = std::find_if(blocks.begin() + std::ptrdiff_t(above), blocks.end(), [&](const Block& block) {
        return block.High == row && block.Left == left && block.Right == right;
      });
      same != blocks.end() ? void(same->High = row + 1) : blocks.push_back({left, row, right, row + 1});
      // The tile at `right` is known to be unwanted or outside, so the loop may step over it.
      left = right;
    }
    while (above < first && blocks[above].High <= row) ++above;
  }
  return blocks;
}

void KeptScreen::drawBlock(const Block& block, const Marks& marks, Vector2 screen, const Views& views,
                           bool isUpsideDown) {
  const Vector2 low{float(block.Left * Side), float(block.Low * Side)};
  const Vector2 high{std::min(float(block.Right * Side), screen.x), std::min(float(block.High * Side), screen.y)};
  Marks part;
  for (const Mark& mark : marks) {
    const auto [from, to] = reachOf(mark, screen);
    if (from.x >= high.x || from.y >= high.y || to.x <= low.x || to.y <= low.y) continue;
    Mark& cut = part.emplace_back(mark);
    // The blocks begin at whole pixels, or there would be gaps between them.
    const Vector2 size = mark.ClipHigh - mark.ClipLow;
    const float x = std::floor(mark.ClipLow.x), y = std::floor(mark.ClipLow.y);
    cut.ClipLow = {std::max(x, low.x), std::max(y, low.y)};
    // The size is rounded apart from the place, so a mark that moves by parts of a pixel doesn't
    // change its width.
    cut.ClipHigh = {std::min(x + std::floor(size.x), high.x), std::min(y + std::floor(size.y), high.y)};
  }
  _quads.Draw(part, screen, views, isUpsideDown);
}

void KeptScreen::Look(const Marks& marks, Vector2 screen, const Views& views) {
  count(marks, screen);  // may begin a new picture, when the screen has changed its size
  // A tile that gets the sum A is left to Draw in the first frame. In the second, Now and Before
  // are both A and Kept isn't, so it is painted here; from then on it is only pasted.
  const std::vector<Block> fresh =
      blocksOf([](const Tile& tile) { return tile.Now != 0 && tile.Now == tile.Before && tile.Now != tile.Kept; });
  if (!fresh.empty()) _picture->GoOn();
  glClearColor(0, 0, 0, 0);
  for (const Block& block : fresh) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(block.Left * Side, block.Low * Side, (block.Right - block.Left) * Side, (block.High - block.Low) * Side);
    // Clears just the block, because of the scissors. Old colours would otherwise show through
    // marks that aren't solid.
    glClear(GL_COLOR_BUFFER_BIT);
    drawBlock(block, marks, screen, views, false);
  }
  glDisable(GL_SCISSOR_TEST);
  for (Tile& tile : _tiles) {
    // A restless tile leaves Kept alone, since the picture still has its old look: if that comes
    // back, the tile can be pasted at once.
    if (tile.Now == tile.Before) tile.Kept = tile.Now;
  }
}

// Everywhere in the kept picture the depth is nearer than the world, so any part of that size can be copied.
void KeptScreen::HideWorld(float scale) const {
  // When the world is stretched, the pixels beside a visible one are mixed into it: they must be painted, too.
  const int rim = scale < 1 ? 2 : 0;
  const auto scaled = [&](int place, int most) { return int(float(std::min(place, most)) * scale); };
  std::vector<DrawTarget::Part> parts;
  for (const auto& [left, low, right, high] : blocksOf([](const Tile& tile) { return tile.IsSolid; })) {
    const int width = _picture->Width(), height = _picture->Height();
    parts.push_back({scaled(left * Side, width) + rim, scaled(low * Side, height) + rim,
                     scaled(right * Side, width) - rim, scaled(high * Side, height) - rim});
  }
  // Goes into the target that is in use now, which must be the world's. Clearing its depths
  // afterwards would undo this.
  _picture->CopyDepthsTo(DrawTarget::Current(), parts);
}

void KeptScreen::Draw(const Marks& marks, Vector2 screen, const Views& views, bool isUpsideDown) {
  _quads.IsPassing = true;
  for (const Block& block : blocksOf([](const Tile& tile) { return tile.Now != 0 && !tile.IsKept(); })) {
    drawBlock(block, marks, screen, views, isUpsideDown);
  }
  _quads.IsPassing = false;
  const auto paste = [&](bool (*isWanted)(const Tile&)) {
    std::vector<Paster::Part> parts;
    for (const auto& [left, low, right, high] : blocksOf(isWanted)) {
      parts.push_back(
          {{float(left * Side) / screen.x, float(low * Side) / screen.y},
           {std::min(float(right * Side) / screen.x, 1.0f), std::min(float(high * Side) / screen.y, 1.0f)}});
    }
    _paster.Put(_picture->Texture(), parts, isUpsideDown);
  };
  // Nothing shows through solid tiles, so they simply replace what is there.
  glDisable(GL_BLEND);
  paste([](const Tile& tile) { return tile.IsKept() && tile.IsSolid; });
  glEnable(GL_BLEND);
  // The kept colours count as already weighed by their alpha; weighing them again would darken
  // soft edges.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  paste([](const Tile& tile) { return tile.IsKept() && !tile.IsSolid; });
}
