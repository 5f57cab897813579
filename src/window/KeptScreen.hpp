#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "window/QuadBatch.hpp"

// For those who draw without a graphics chip: keeps what the marks look like, tile by tile, and draws only those again
// on which something changes.
class KeptScreen {
 public:
  explicit KeptScreen(QuadBatch& quads);
  ~KeptScreen();

  using Views = std::map<const Texture*, GLuint>;

  // First of all: finds out what has changed, and keeps a picture of what has come to rest. Upside down for a window;
  // see DrawTarget.
  void Look(const Marks& marks, Vector2 screen, const Views& views, bool isForWindow);
  // Copies what hides the world, and keeps the world from being painted there.
  void PutSolid();
  // All that is left to be drawn.
  void Draw(const Marks& marks, Vector2 screen, const Views& views);

 private:
  struct Tile {
    std::uint64_t Now = 0, Before = 0;  // all that lies on it in this frame and in the last one; 0 for nothing
    std::uint64_t Kept = 0;             // and what its picture shows
    bool IsSolid = false;               // nothing of the world is seen there
    bool IsKept() const { return Now != 0 && Now == Kept; }
  };
  struct Block {
    int Left, Low, Right, High;  // in tiles
  };

  void count(const Marks& marks, Vector2 screen);
  void drawBlock(const Block& block, const Marks& marks, Vector2 screen, const Views& views, bool isUpsideDown);
  std::vector<Block> blocksOf(bool (*isWanted)(const Tile&)) const;
  std::vector<DrawTarget::Part> partsOf(bool (*isWanted)(const Tile&)) const;
  void paste(const std::vector<Block>& blocks, Vector2 screen) const;

  QuadBatch& _quads;
  Shader _paste;
  GLuint _layout = 0, _buffer = 0;
  std::unique_ptr<DrawTarget> _picture;
  std::vector<Tile> _tiles;  // row by row
  int _columns = 0, _rows = 0;
  std::uint64_t _frame = 0;
  bool _isUpsideDown = false;
  bool _isSolidPut = false;
};
