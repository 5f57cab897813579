#pragma once

#include <cstdint>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/ui/Image.hpp"

// Where the tees lie on the preview pictures of the holes.
struct HolePreviewTeePosData {
  struct Hole {
    std::int32_t holeNo = 0;
    float scale = 0;           // of the marker; 0 for its own size
    std::vector<Vector2> pos;  // of the tees, from the upper left corner of the picture
    FIELDS(holeNo, scale, pos)
  };
  std::vector<Hole> holeList;
  FIELDS(holeList)

  struct Marker {
    Vector2 Position;
    float Scale = 1;
  };
  // Of the tee that the tour plays from.
  Maybe<Marker> TryGetValue(std::int32_t tour, std::int32_t hole) const;
};

// Marks the tee of a tour on a hole's preview picture.
class HolePreviewTeePosView : public Component {
 public:
  Ref<Image> pin;
  HolePreviewTeePosData dataObject;
  FIELDS(pin, dataObject)

  void Init();
  void SetTourAndHole(std::int32_t tour, std::int32_t hole);
  void OnWake() override;

 private:
  Maybe<HolePreviewTeePosData::Marker> drawnTee(std::int32_t tour, std::int32_t hole) const;
  void followPicture();

  std::int32_t _tour = 0, _hole = 0;
  Vector2 _room;  // of the picture, when the tee was marked
};
