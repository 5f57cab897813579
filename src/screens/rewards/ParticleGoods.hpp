#pragma once

#include <vector>

#include "engine/ui/Image.hpp"
#include "foundation/ObjectPool.hpp"
#include "ui/UiParticleEndPointSetter.hpp"

// Some pictures of a good that spring out of a place and, if it is counted somewhere, fly there.
class ParticleGoods : public PoolItem {
 public:
  static constexpr int particleCountMax = 10;

  std::vector<Ref<Image>> pictures{particleCountMax};
  Ref<UiParticleEndPointSetter> endPoint;  // stays where the counter is, also when that is gone
  float Reach = 90;                        // how far the pictures spring, in units
  float Spread = 360;                      // between the outermost pictures, in degrees; the middle is above
  float SpringSeconds = 0.35f;
  float FlightSeconds = 0.45f;
  float Interval = 0.03f;  // between two pictures
  FIELDS_OF(PoolItem, pictures, endPoint, Reach, Spread, SpringSeconds, FlightSeconds, Interval)

  // Without a picture nothing is to be seen, but it takes the same time. Pictures turn by so many degrees in a second.
  void Play(const Sprite& picture, int amount, Vector3 from, Ref<SceneObject> target, Vector3 turn = {});

  void OnFrame() override;

 private:
  bool place(int index);  // places one picture; false when it has arrived

  float _age = 0;
  int _count = 0;
  Vector3 _from, _turn;
  bool _isCounted = false;
};
