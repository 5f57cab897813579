#pragma once

#include <cstdint>
#include <vector>

#include "engine/Ptr.hpp"
#include "tables/Table.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickRTNetClass {
struct RsGameRoomInfo;
struct ZRBagItemInfo;
struct ZRPlayerInfo;
struct ZRUserItem;
}  // namespace PinewickRTNetClass

// Practice: the player chooses a hole of a tour and plays it alone. No battle server is asked, so this model makes the
// room that it would have told of.
//
// Every model of this class answers a successful request for practice: Dispose one that isn't the container's.
class TrainingSelectHolePopupViewModel : public ViewModel {
 public:
  TrainingSelectHolePopupViewModel();
  ~TrainingSelectHolePopupViewModel() override;

  // Opens the choice, if the tour has any holes.
  void SetTour(std::int32_t tour);

  struct Course {
    golf::TbCourse Row;
    Table<golf::TbHole> Holes;  // in order of their numbers
  };
  const std::vector<Course>& Courses() const { return _courses; }
  const golf::TbTour& Tour() const { return _tour; }
  std::int32_t EntryFee = 0;

  void OnClickEnterButton(std::int32_t hole);  // asks for practice that is paid with gold
  void MoveToTrainingScene(std::int32_t hole);
  void MoveToTrainingSceneByAd(std::int32_t hole);  // asks for practice that was paid by watching a video

  Ptr<PinewickRTNetClass::RsGameRoomInfo> MakeRoomInfo(std::int32_t hole) const;

  void Dispose() override { _answers.End(); }

 private:
  void prepare(std::int32_t hole);
  static PinewickRTNetClass::ZRPlayerInfo makePlayer();
  static std::vector<PinewickRTNetClass::ZRUserItem> makeInventory();
  static std::vector<PinewickRTNetClass::ZRBagItemInfo> makeBags();

  golf::TbTour _tour;
  std::vector<Course> _courses;
  Subscription _answers;
};
