#pragma once

#include <deque>

#include "engine/shows/Animator.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/UiChestMeshObject.hpp"
#include "screens/rewards/UiChestOpenInfoBoard.hpp"
#include "screens/rewards/UiOpenBoxItemGrid.hpp"
#include "ui/View.hpp"

// Opens the chests of the queue, one after the other, over whatever is on the screen. Each tap reveals a card; then
// come all of them together, and the last tap sends the chest away. A tap during an animation only hurries it.
class OpenBoxRewardItemsView : public MonoView<OpenBoxRewardItemsViewModel> {
 public:
  static constexpr float newClubTouchDelay = 2;  // to look at something new

  Ref<Image> veil;  // over the screen behind
  Ref<UiChestMeshObject> uiChestMeshObject;
  Ref<Label> titleText;  // the name of the chest
  Ref<Label> tapToOpen, bonusText;
  Ref<UiChestOpenInfoBoard> uiChestOpenInfoBoard;
  Ref<UiOpenBoxItemGrid> uiOpenBoxItemGrid;
  Ref<Animator> boxAnimator;  // has a state for each step of the show
  Ref<ChestSoundPlayer> chestSoundPlayer;
  FIELDS(veil, uiChestMeshObject, titleText, tapToOpen, bonusText, uiChestOpenInfoBoard, uiOpenBoxItemGrid, boxAnimator,
         chestSoundPlayer)

  // After a club has come, a new player is shown the way to his bag. True when that begins.
  static bool CheckBagMoveTutorial();

  void OnAwake() override;
  void OnFrame() override;

 private:
  void startNext();
  void tap();
  void play(const char* state);
  void whenPlayed(const std::string& state);
  void openEmpty();
  void showCard(std::size_t place);
  void deal();
  void showGrid();
  void close();
  void flyHome(const std::vector<Reward>& rewards);

  std::deque<Ptr<ChestShow>> _waiting;
  Ptr<ChestShow> _show;       // the chest on the screen
  std::vector<Reward> _came;  // the rewards of all chests that were shown in a row
  std::size_t _taps = 0;
  bool _canTap = false;
  bool _isPlaying = false;
  TimeSpan _heldUntil;
  Tween _deal;
};

class OpenBoxRewardItemsViewLink : public ViewLinker<OpenBoxRewardItemsViewModel, OpenBoxRewardItemsView> {};
