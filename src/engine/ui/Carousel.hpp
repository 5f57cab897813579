#pragma once

#include <vector>

#include "engine/Ptr.hpp"
#include "engine/Template.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/TouchArea.hpp"

// Where a carousel stands, in items. A drag moves it and lets it snap to the nearest one.
class ScrollPositionController : public TouchArea {
 public:
  Event<float> PositionChanged;
  Event<int> ItemSelected;  // the carousel has come to rest on this item

  // The item next to the middle.
  const Property<int>& FocusedIndex() const { return _focused; }
  float Position() const { return _position; }
  float Velocity = 0;  // in items a second

  int Count() const { return _count; }
  void SetCount(int count) { _count = count; }
  // At once, and within the items.
  void SetPosition(float position);
  void ScrollTo(int index, float seconds);

  void OnWake() override;
  bool TakesTaps() const override { return false; }
  bool TakesDrags() const override { return true; }

 private:
  void moveTo(float position);
  void snap();
  void select(int index);

  Subscription _release;
  double _lastMove = 0;
  int _count = 0;
  float _position = 0;
  Property<int> _focused;
  Tween _scroll;
};

// A card of a carousel. `position` says where it stands between one edge (0) and the other (1).
template <class Data, class Context>
class CarouselCell : public Component {
 public:
  using Item = Data;
  using Shared = Context;
  int DataIndex = -1;

  virtual void SetContext([[maybe_unused]] const Ptr<Context>& context) {}
  virtual void UpdateContent(const Data& data) = 0;
  virtual void UpdatePosition([[maybe_unused]] float position) {}
};

// Cards on a curve, of which only those in sight exist. Its owner moves it with UpdatePosition, most often when a
// ScrollPositionController says so.
template <class Cell>
class Carousel : public Component {
 public:
  using Data = typename Cell::Item;
  using Context = typename Cell::Shared;

  Template<Cell> cellBase;
  Ref<SceneObject> cellContainer;
  float cellInterval = 0.2f;  // between two cards
  float cellOffset = 0.5f;    // of the card that the position means
  FIELDS(cellBase, cellContainer, cellInterval, cellOffset)

  void SetContext(Ptr<Context> context) {
    _context = std::move(context);
    for (const Ref<Cell>& cell : _cells) cell->SetContext(_context);
  }
  void UpdateContents(std::vector<Data> data) {
    cellData = std::move(data);
    UpdateContents();
  }
  void UpdateContents() { layOut(true); }
  void UpdatePosition(float position) {
    _position = position;
    layOut(false);
  }

  const std::vector<Data>& Items() const { return cellData; }
  const std::vector<Ref<Cell>>& Cells() const { return _cells; }
  const Ptr<Context>& SharedContext() const { return _context; }

 protected:
  std::vector<Data> cellData;

 private:
  void layOut(bool again) {
    const int first = Math::CeilToInt(_position - cellOffset / cellInterval);
    const int count = Math::CeilToInt(1 / cellInterval) + 1;
    while (int(_cells.size()) < count) {
      Cell& cell = cellBase.Make(cellContainer ? cellContainer.Get() : &Object());
      if (int(_cells.size()) == count) {  // the first card may wake its carousel, which makes all of them then
        cell.Object().Destroy();
        break;
      }
      cell.SetContext(_context);
      _cells.push_back(cell);
    }
    for (int index = first; index < first + count; ++index) {
      Cell& cell = *_cells[std::size_t(((index % count) + count) % count)];
      const float place = (float(index) - _position) * cellInterval + cellOffset;
      const bool visible = index >= 0 && index < int(cellData.size()) && place <= 1;
      cell.Object().SetActive(visible);
      if (!visible) continue;
      const bool isNew = std::exchange(cell.DataIndex, index) != index;
      const Data data = cellData[std::size_t(index)];  // the cell may give the carousel others
      if (isNew || again) cell.UpdateContent(data);
      cell.UpdatePosition(place);
    }
  }

  Ptr<Context> _context;
  std::vector<Ref<Cell>> _cells;
  float _position = 0;
};
