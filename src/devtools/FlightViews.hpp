#pragma once

#include <vector>

#include "engine/ui/Dropdown.hpp"

class BoundMarker;
class TrajectoryRenderer;
namespace golf {
class CameraManager;
}

// Looks at the latest flight of the view in focus from aside or from above, with its whole way and its bounces. The
// view stays so while the tools' board is closed, which would hide it.
class FlightViews : public Component {
 public:
  Ref<Dropdown> from;
  FIELDS(from)

  void Look(int from);

  void OnWake() override;
  void OnEnable() override;
  void OnDestroyed() override { clear(); }

 private:
  void mark();
  void clear();

  Ref<TrajectoryRenderer> _way;
  std::vector<Ref<BoundMarker>> _bounces;
};
