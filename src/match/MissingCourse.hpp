#pragma once

#include <memory>
#include <string>

#include "downloads/TourPatchModel.hpp"
#include "engine/Ptr.hpp"
#include "engine/Routine.hpp"
#include "tables/TablesFwd.hpp"

// Whoever is invited to a match, or comes back into one on a new device, may lack its course.
class MissingCourse {
 public:
  // Ends when the hole's scene is here, or when the player doesn't want to wait for it any more.
  Routine Fetch(Ptr<const golf::TbTour> tour, std::string scene);

 private:
  enum class State { Asking, Here, Failed, Refused, Replaced };

  void download(const Ptr<const golf::TbTour>& tour);
  void askAgain();

  State _state = State::Asking;
  Ptr<TourPatchModel> _patch;
  Subscriptions _heard;
  std::shared_ptr<const bool> _alive = std::make_shared<bool>();  // the player may answer when the match is over
};
