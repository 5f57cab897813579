#pragma once

#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Carousel.hpp"
#include "screens/home/CourseViewCellData.hpp"

class CourseView;
class UiCourseViewCell;

struct CoursescrollViewContext {
  Callback<Ref<UiCourseViewCell>> OnPressedCell;
  int SelectedIndex = 0;
};

class UiCourseViewCell : public CarouselCell<Ptr<CourseViewCellData>, CoursescrollViewContext> {
 public:
  Ref<Button> button;  // brings the card to the middle
  Template<CourseView> courseViewTemplate;
  float interval = 0.25f;  // distance between cards, the same as in the carousel
  FIELDS(button, courseViewTemplate, interval)

  void SetContext(const Ptr<CoursescrollViewContext>& shared) override { _context = shared; }
  void UpdateContent(const Ptr<CourseViewCellData>& data) override;
  void UpdatePosition(float position) override;

  void OnWake() override;
  void OnFrame() override { place(); }  // places the card anew, as the screen may have turned

 private:
  void place();

  float _fromMiddle = 0;  // distance from the middle, in cards
  Ref<CourseView> _courseView;
  Ptr<CourseViewCellData> _data;
  Ptr<CoursescrollViewContext> _context;
};

// The cards of the tours, one of them in the middle.
class UiCourseScrollView : public Carousel<UiCourseViewCell> {
 public:
  Ref<ScrollPositionController> scrollPositionController;
  float moveSpeed = 0.4f;  // seconds to a card that was tapped
  FIELDS_OF(Carousel<UiCourseViewCell>, scrollPositionController, moveSpeed)

  void UpdateData(std::vector<Ptr<CourseViewCellData>> data);
  void OnPressedCell(const Ref<UiCourseViewCell>& cell);
  void CellSelected(int index);

  void OnWake() override;
  void OnEnable() override;

 private:
  int indexToShow() const;
  void focusFirst();

  int _maxIndex = 0;  // the card to begin with
  Subscription _focus;
};
