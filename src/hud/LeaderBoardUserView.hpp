#pragma once

#include <cstdint>
#include <string>

#include "engine/Callback.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

class LeaderBoardUserStateView;
class Player;
class UiGolfUserProfile;

// A player on the leaderboard of a match.
class LeaderBoardUserView : public Component {
 public:
  ENUM_MEMBER(UserState, std::int32_t, PLAING, HOLEOUT, LEAVEOUT, SPECTATING, DISCONNECT, END)

  Ref<Label> userIDText;
  Ref<Label> shotCountText;  // or the distance to the pin
  Ref<UiGolfUserProfile> userProfile;
  Ref<Image> shotResultFrameImage;  // what the player made of the par, once the ball is in
  Ref<SceneObject> emoticonPos;
  Ref<TouchArea> eventTrigger;              // may be none
  Ref<LeaderBoardUserStateView> stateView;  // of the others
  float shotCountEventTime = 1.1f;          // seconds in which a new number settles
  FIELDS(userIDText, shotCountText, userProfile, shotResultFrameImage, emoticonPos, eventTrigger, stateView,
         shotCountEventTime)

  std::int64_t UID() const { return _uid; }
  std::int32_t ShotCount() const { return _shotCount; }
  bool IsMine() const { return _isMine; }
  bool IsHoleOut() const { return _isHoleOut; }
  UserState State() const { return _state; }
  void SetState(UserState state);
  void RegisterTouchCallBack(Callback<std::int64_t> callback);

  virtual void Initialize(const Ptr<Player>& player, bool isMine);
  virtual void SetShotCount(std::int32_t count);
  virtual std::string GetShotCountText(std::int32_t count) const;
  // Ends with a final one.
  void UpdateDistanceToHole(float distance, bool isFinal);
  virtual void SetHoleOutIcon(std::int32_t shots);
  virtual void SetRetired() {}

  // Gold flies from one player's row to another's, unless that is this one.
  void ScratchDirectionStart(std::int64_t giver, std::int64_t getter) const;
  // A place on `parent` that goes where this row goes.
  Ref<SceneObject> GetEmoticonPos(const Ref<SceneObject>& parent);

  void OnWake() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  std::int64_t _uid = 0;
  std::int32_t _shotCount = 0;
  bool _isMine = false, _isHoleOut = false, _fixPosition = false;
  UserState _state{};
  Ref<SceneObject> _generatedEmoticonPos;
  Tween _settling;
};
