/*
 * Lights one of four lamps by the state of a player's camera. Follow sets the lamp for the current
 * state at once and then listens for changes.
 */
#include "hud/LeaderBoardUserStateView.hpp"

#include "engine/ComponentKind.hpp"
#include "match/Player.hpp"

COMPONENT(LeaderBoardUserStateView, "InGame/StateLamps")

using PinewickRTNetClass::CAMERA_STATE;

static constexpr Color Lit{1, 0, 0, 1}, Unlit{1, 1, 1, 1};

static std::size_t lampOf(CAMERA_STATE state) {
  using enum CAMERA_STATE;
  switch (state) {
    case AIM:
    case AIM_SECOND:
      return 0;
    case IMPACT_TEE:
    case IMPACT:
    case PUTTING:
    case PUTTING_AIM:
    case PUTTING_SUCCESS:
      return 1;
    case FLY:
    case FLY_SECOND:
    case FLY_SUCCESS:
      return 2;
    default:
      return 3;
  }
}

void LeaderBoardUserStateView::Follow(const Player& player) {
  UpdateState(Number(player.CameraState()));
  Listen(player.WhenSetCameraState, [this](CAMERA_STATE state) {
    if (!IsDestroyed()) UpdateState(Number(state));  // players are cleared while the board goes
  });
}

void LeaderBoardUserStateView::UpdateState(std::int32_t state) {
  // lampOf gives 0 to 3, so imageList needs at least four entries.
  const Ref<Image>& lamp = imageList[lampOf(CAMERA_STATE(state))];
  if (!lamp) return;  // the match is over
  // The old lamp goes out before the new one is lit; the other way round, a state with the same
  // lamp would leave it dark.
  if (_lastChangedImage) _lastChangedImage->Color = Unlit;
  lamp->Color = Lit;
  _lastChangedImage = lamp;
}
