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

  void Draw(const Marks& marks, Vector2 screen, const std::map<const Texture*, GLuint>& views);

 private:
  struct Tile {
    std::uint64_t Now = 0, Before = 0;  // all that lies on it in this frame and in the last one; 0 for nothing
    std::uint64_t Kept = 0;             // and what its picture shows
  };
  struct Block {
    int Left, Low, Right, High;  // in tiles
  };

  void look(const Marks& marks, Vector2 screen);
  std::vector<Block> blocksOf(bool (*isWanted)(const Tile&)) const;
  void paste(const std::vector<Block>& blocks, Vector2 screen) const;

  QuadBatch& _quads;
  Shader _paste;
  GLuint _layout = 0, _buffer = 0;
  std::unique_ptr<DrawTarget> _picture;
  std::vector<Tile> _tiles;  // row by row
  int _columns = 0, _rows = 0;
  std::uint64_t _frame = 0;
};
