#pragma once

#include "engine/Callback.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Carousel.hpp"
#include "engine/ui/Image.hpp"

class UiObservingViewCell;

struct ObservingViewCellData {
  std::int32_t slotIdx = 0;  // of a player
};

struct ObservingcrollViewContext {
  Callback<Ref<UiObservingViewCell>> OnPressedCell;
  int SelectedIndex = 0;
};

// The picture of a player, darker while there is nothing to watch.
class UiObservingView : public Component {
 public:
  Ref<Image> profileImage;
  FIELDS(profileImage)

  void Initialize(std::int32_t slot);
};

class UiObservingViewCell : public CarouselCell<ObservingViewCellData, ObservingcrollViewContext> {
 public:
  Ref<Button> button;
  Ref<UiObservingView> observingView;
  float width = 480;  // of the way that a cell takes from one edge to the other
  FIELDS(button, observingView, width)

  void SetContext(const Ptr<ObservingcrollViewContext>& shared) override { _context = shared; }
  void UpdateContent(const ObservingViewCellData& data) override { observingView->Initialize(data.slotIdx); }
  void UpdatePosition(float position) override { Object().SetLocalPosition({(position - 0.5f) * width, 0, 0}); }

  void OnWake() override;

 private:
  Ptr<ObservingcrollViewContext> _context;
};

// The players who can be watched, one of them in the middle.
class UiObservingScrollView : public Carousel<UiObservingViewCell> {
 public:
  Ref<ScrollPositionController> scrollPositionController;
  float moveSpeed = 0.4f;  // seconds to a player who was tapped
  FIELDS_OF(Carousel<UiObservingViewCell>, scrollPositionController, moveSpeed)

  Signal<std::int32_t> PlayerSelected;  // with the slot

  void UpdateData(std::vector<ObservingViewCellData> data);
  void Show(std::int32_t slot);  // in the middle, without a word to anybody

  void OnWake() override;

 private:
  void select(int index);
};
