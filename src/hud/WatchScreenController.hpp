#pragma once

#include <cstdint>
#include <vector>

#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/TouchArea.hpp"
#include "hud/SpectatingViews.hpp"

class LeaderBoardUserView;

// Flashes over the picture when it changes.
class WatchScreenNoiseImage : public Component {
 public:
  Ref<Image> noiseImage, frameImage;
  FIELDS(noiseImage, frameImage)

  void ShowNoise(bool on, float fadeTime);

 private:
  Tween _noise, _frame;
};

// Lets the player look from one of the others to the next: they stand on a drum that a finger turns. In front is what
// is seen of the watched one right now.
class WatchScreenController : public TouchArea {
 public:
  static constexpr int Panels = 8;

  Template<SpectatingView> viewTemplate;
  Ref<SpectatingUserView> userView;
  Ref<WatchScreenNoiseImage> noiseObject;
  float radius = 45;
  float moveTime = 0.2f;          // seconds of a turn
  float activeMoveDistance = 20;  // pixels that a finger moves before it turns
  FIELDS(viewTemplate, userView, noiseObject, radius, moveTime, activeMoveDistance)

  Callback<std::int32_t> selectSlotCallBack;             // after a turn
  Callback<std::int64_t> leaderBoardViewTargetCallBack;  // with the player whom the drum turns to

  void WatchPlayer(std::int64_t uid);
  void SetObservingTexture(const Ptr<Texture>& picture);
  void ChangeWatchViewUserInfo(const LeaderBoardUserView& row);

  // The next slot in a direction, over the player's own.
  static std::int32_t Neighbour(std::int32_t slot, int step, std::int32_t highest, std::int32_t mine);
  std::int32_t NowIndex() const { return _nowIndex; }

  void OnStart() override;
  void OnFrame() override;

 private:
  void drag(const PointerEvent& event);
  std::int32_t next(int step) const;
  void turn(int step);
  void place();
  void refresh() const;
  void showNeighbours() const;
  void showLive() const;
  Sprite faceAt(std::int32_t slot) const;

  std::vector<Ref<SpectatingView>> _originList, _sortedData;  // the second from front to back
  Ref<SpectatingView> _topView, _centerView, _bottomView;
  Ptr<Texture> _spectatingTexture;
  std::int32_t _highestSlot = 0, _nowIndex = -1, _mySlotIndex = -1;
  float _rotateAngle = 180;  // degrees
  Vector2 _startPoint;
  bool _isDragged = false;
  Tween _turning;
};
