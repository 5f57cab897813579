#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

class Player;
class SwingInfoEx;
class TakenRoom;
class UiFollowingTarget;
class UiGolfUserProfile;

// The name over another player's ball, and for a moment the ground on which a shot of his has ended.
class ObservingPlayerInfoUIView : public Component {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  Ref<UiFollowingTarget> place;
  Ref<SceneObject> tag;
  Ref<Image> nameBg, nameLine, circle;  // in the colour of the player; the circle is around his ball
  Ref<Label> playerName;
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Image> terrainInfoText;
  float baseAlpha = 0.6f;
  float aimTouchedAlpha = 0.1f;  // while the player aims between the balls
  float terrainInfoTextScale = 0.3f;
  float terrainInfoTweenTime = 0.3f;
  FIELDS(place, tag, nameBg, nameLine, circle, playerName, uiGolfUserProfile, terrainInfoText, baseAlpha,
         aimTouchedAlpha, terrainInfoTextScale, terrainInfoTweenTime)

  // Turn by turn the tag takes the second colour when the player has played.
  void SetPlayer(const Ptr<Player>& player, Ref<SceneObject> ball, Color color, Color played);
  void Acitve(bool active) { _isActive = active; }
  void Show(bool show) { _isShown = show; }
  void AimTouch(bool down);
  static bool IsVisibleByCameraState(CAMERA_STATE state);

  // Moves it over the ball. Where several lie together, the first that asks has the room, also for its word.
  void Place(std::vector<Vector3>& taken, TakenRoom& display);
  double LastShot() const { return _lastShot; }

  void OnWake() override;

 private:
  void follow(CAMERA_STATE state);
  void colour(Color color);
  bool isShooting() const;
  void whenShot(const SwingInfoEx& shot);

  Ptr<Player> _player;
  Color _played;
  bool _isActive = false, _isShown = true;
  double _lastShot = 0;  // when
  Tween _grows;
  Subscription _word;
};

// The name tags of the other players' balls, in matches in which all of them are on the course together.
class ObservingPlayerInfoUIController : public SingletonMono<ObservingPlayerInfoUIController> {
 public:
  Template<ObservingPlayerInfoUIView> baseObject;
  // For the players in the order of their seats; the last two are the player himself, and whoever has played.
  std::vector<Color> lineColors{{0, 0.49f, 0.99f, 1},
                                {0.85f, 0.16f, 0.59f, 1},
                                {0.9f, 0.45f, 0, 1},
                                {0.06f, 0.73f, 0.03f, 1},
                                {0.31f, 0.31f, 0.31f, 1}};
  float nameTagShowDelaySec = 2;  // after an aim between the balls
  FIELDS(baseObject, lineColors, nameTagShowDelaySec)

  void AllShow(bool show);
  void AllInactive();
  void Show(std::int64_t player, bool show);
  void AimTouch(bool down);
  // Balls whose names would lie on the aim circle or the flag while this player aims or swings, from the middle of the
  // screen.
  static std::vector<Vector3> AimedPlaces();
  // White for whoever is one too many.
  Color ColorOf(const Player& player) const;

  Signal<bool> WhenEnableChanged;

  void OnStart() override;
  void OnLateFrame() override;
  void OnEnable() override { changeEnabled(true); }
  void OnDisable() override { changeEnabled(false); }

 private:
  void aim(PinewickRTNetClass::DRAG_STATE state);
  void changeEnabled(bool enabled);

  std::map<std::int64_t, Ref<ObservingPlayerInfoUIView>> _uiViews;
  PinewickRTNetClass::DRAG_STATE _lastDrag = PinewickRTNetClass::DRAG_STATE::COUNT;
  Subscription _return;
};
