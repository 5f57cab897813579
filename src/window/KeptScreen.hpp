#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "window/Paster.hpp"
#include "window/QuadBatch.hpp"

// Saves work when there is no graphics chip: keeps what the marks look like, tile by tile, and draws only those again
// on which something changes.
class KeptScreen {
 public:
  explicit KeptScreen(QuadBatch& quads) : _quads(quads) {}

  using Views = std::map<const Texture*, GLuint>;

  // Called before anything else: finds out what has changed, and keeps a picture of the tiles that have come to rest.
  void Look(const Marks& marks, Vector2 screen, const Views& views);
  // Keeps the world from being painted where it will be hidden. `scale` is its size, as a part of the screen's.
  void HideWorld(float scale) const;
  // Draws the marks, upside down for a window; see DrawTarget.
  void Draw(const Marks& marks, Vector2 screen, const Views& views, bool isUpsideDown = false);

 private:
  struct Tile {
    std::uint64_t Now = 0, Before = 0;  // checksum of what lies on the tile now and in the last frame; 0 for nothing
    std::uint64_t Kept = 0;             // checksum of what the kept picture shows
    bool IsSolid = false;               // nothing of the world is seen behind the tile
    bool IsKept() const { return Now != 0 && Now == Kept; }
  };
  struct Block {
    int Left, Low, Right, High;  // in tiles
  };

  void count(const Marks& marks, Vector2 screen);
  void drawBlock(const Block& block, const Marks& marks, Vector2 screen, const Views& views, bool isUpsideDown);
  std::vector<Block> blocksOf(bool (*isWanted)(const Tile&)) const;

  QuadBatch& _quads;
  Paster _paster;
  std::unique_ptr<DrawTarget> _picture;
  std::vector<Tile> _tiles;  // row by row
  int _columns = 0, _rows = 0;
  std::uint64_t _frame = 0;
};
