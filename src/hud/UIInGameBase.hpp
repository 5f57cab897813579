#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/Operations.hpp"
#include "engine/Ptr.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"

class Button;
class HoleInfoAndMiniMap;
class IngameLeaderBoard;
class ObservingPlayerInfoUIController;
class ObservingPlayerIntoTextView;
class OverPowerTextControllerV2;
class PracticeResetButtonView;
class UIBallSpin;
class UICarryInfo;
class UIHoleIcon;
class UIIngameTimer;
class UINotReactionInObserving;
class ObservingUserShotSoundPlayer;
class UiAimAlarm;
class UiBallDistIndicator;
class UiBallMarkController;
class UiBallMarks;
class UiClubInfo;
class UiClubInventory;
class UiDragAlarm;
class UiDragSensor;
class UiEmoticonManager;
class UiHoleDistanceIndicator;
class UiInGameCourseInfo;
class UiInGameHoleRankingView;
class UiIngameBallBasket;
class UiIngameBallPowerIndicator;
class UiIngameOptionBoard;
class UiIngameOptionPopUp;
class UiMission;
class UiNetworkDisconnectChecker;
class UiNetworkIcon;
class UiObservingInfo;
class UiResultComboMissionAlarm;
class UiTurnAlarm;
class UiTurnSelectBoard;
class UiViewButton;
class UiWindInfo;
class Player;
class WatchCamera;
class WatchScreenController;

// The root of what lies over the course during a match. It holds every widget, and shows and hides them for the phases
// of a shot. Whoever knows the phase calls it: the scene, the gauges, the cameras.
class UIInGameBase : public SingletonMono<UIInGameBase> {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;
  using Objects = std::vector<Ref<SceneObject>>;

  Ref<Canvas> mainUiMask;  // holds all but notices; switched off, it hides that
  // --- What the next shot depends on
  Ref<UiWindInfo> mWindText;
  Ref<UiClubInfo> clubInfoUi;
  Ref<UICarryInfo> uiCarryInfo;
  Ref<UIHoleIcon> holeIcon;
  Ref<UiHoleDistanceIndicator> holeDistance;
  Ref<HoleInfoAndMiniMap> holeMap;  // comes when that is touched
  Ref<UiIngameBallPowerIndicator> uiIngameBallPowerIndicator;
  Ref<UiBallDistIndicator> uiBallDistIndicator;  // of the ball that flies
  // --- What the player can do
  Ref<Button> uiBallSpin;  // opens the board of spin and ball
  Ref<UIBallSpin> spin;
  Ref<UiViewButton> uiViewButton;
  Ref<UiClubInventory> uiClubInventory;
  Ref<Button> bagButton;  // opens it
  Ref<UiEmoticonManager> emoticons;
  Ref<PracticeResetButtonView> resetButton;
  Ref<Button> optionButton;
  Ref<UiIngameOptionBoard> optionsPopup;
  Ref<UiIngameOptionPopUp> wayOut;
  // --- How the match goes
  Ref<IngameLeaderBoard> leaderBoard;
  Ref<UIIngameTimer> uiIngameTimer;
  Ref<UiNetworkIcon> mNetworkIcon;
  Ref<UiObservingInfo> observingUi;  // of the player whom this one watches
  Ref<SceneObject> observerSpeedCamDesc;
  Ref<WatchScreenController> watchScreen;  // of whoever is done with the hole
  Ref<ObservingPlayerIntoTextView> watchText;
  Ref<UiMission> missions;
  Ref<UiResultComboMissionAlarm> comboMission;
  Ref<UiInGameHoleRankingView> holeRanking;
  Ref<UiBallMarkController> ballMarks;
  Ref<ObservingPlayerInfoUIController> nameTags;
  Ref<UiBallMarks> pairOfMarks;  // between two players
  Ref<ObservingUserShotSoundPlayer> shotSounds;
  // --- Notices
  Ref<UiTurnAlarm> turnAlarm;
  Ref<UiTurnSelectBoard> turnSelect;
  Ref<UiInGameCourseInfo> courseInfo;
  Ref<UiAimAlarm> uiAimAlarm;
  Ref<UiDragAlarm> dragAlarm;
  Ref<OverPowerTextControllerV2> overPower;
  Ref<UiDragSensor> notYourTurn;
  Ref<UiNetworkDisconnectChecker> offline;
  Ref<UiIngameBallBasket> ballBasket;
  Ref<SceneObject> uiLoadingBoard;  // until the game starts
  Template<Button> practiceRuleIntroduceOriginTemplate = nullptr;
  // --- Objects that go while the player aims, draws the club back, putts, or watches the ball fly
  Objects hidingUIList, impactDragHidingList, puttingDragHidingList, ballFlyHidingList;
  // In the order in which they are drawn: what a player opens lies over what passes by.
  FIELDS(mainUiMask, turnAlarm, turnSelect, courseInfo, ballBasket, mWindText, clubInfoUi, uiCarryInfo, holeIcon,
         holeDistance, uiIngameBallPowerIndicator, uiBallDistIndicator, uiBallSpin, spin, uiViewButton, uiClubInventory,
         bagButton, emoticons, resetButton, optionButton, optionsPopup, wayOut, leaderBoard, uiIngameTimer,
         mNetworkIcon, observingUi, observerSpeedCamDesc, watchScreen, watchText, holeMap, missions, comboMission,
         holeRanking, ballMarks, nameTags, pairOfMarks, shotSounds, uiAimAlarm, dragAlarm, overPower, notYourTurn,
         offline, uiLoadingBoard, practiceRuleIntroduceOriginTemplate, hidingUIList, impactDragHidingList,
         puttingDragHidingList, ballFlyHidingList)

  void WhenStartGame();
  void ReceiveSetUpShot();  // a player begins another shot
  void SetTutorialLayout();

  // --- Groups
  void ShowMainUi(bool show);
  void ShowHidingUi(bool show);
  void ShowForWatching();
  void ShowImpactDragUI(bool show) { showAll(impactDragHidingList, show); }
  void ShowPuttingDragUI(bool show) { showAll(puttingDragHidingList, show); }
  void ShowBallFlyUI(bool show);
  void AddObjectToPuttingHideList(SceneObject& object);

  // --- Single widgets. One that isn't there changes nothing.
  void ShowBallSpinUi(bool show);
  void ShowClubInfoUI(bool show);
  void ShowSelectBagButton(bool show);
  void ShowWindInfo(bool show);
  void ShowViewButton(bool show);
  void ShowBallDistance(bool show);
  void ShowOptionButton(bool show);
  void ShowObserverSpeedCamDesc(bool show);
  void ShowNetworkIcon(bool show);
  void ShowEmoticonButton(bool show);
  void ShowObservingUi(bool show);

  // Whether the player has opened the board of spin, clubs or greetings.
  bool IsBoardOpen() const;
  void CloseBoards();  // of clubs and of spin
  bool CloseMap();     // of the hole; false when it wasn't open

  // --- Controls that don't react while another player is watched
  void RegisterNotReactionInObservingUi(UINotReactionInObserving& element);
  void CantUseInObserveButton(bool use);

  // --- What they tell
  Property<CLUB_TYPE> WhenClubTypeChanged{CLUB_TYPE::TYPE_COUNT};
  void SetClubInfoUi(CLUB_TYPE type);
  void SetEndPosition();
  void SetInventoryTarget(std::int64_t player);
  void UpdateWindText(float power, float resistance);
  void UpdateDecreaseRatio(int ballResistance);
  void UpdateBallPower(int value, int level);

  // The rules of practice, which go when they are touched. None where there is nothing to show.
  Ref<Button> InstantiatePracticeRuleIntroduce();

  void OnGoHomeButtonClick();
  void OnNewGameButtonClick();
  OPERATIONS(OnGoHomeButtonClick, OnNewGameButtonClick)

  void OnWake() override;
  void OnFrame() override;
  void OnLateFrame() override { updateClubinfoPos(); }
  void OnStart() override;
  void OnDestroyed() override;

 private:
  void clearForBoard();
  void closeGreetings();
  void letWatch();
  void followWatched(std::int64_t player);
  void updateClubinfoPos();
  bool filmsOthers();
  void film(const Ptr<Player>& player);
  static void showAll(const Objects& objects, bool show);
  void removeWhatTheModeLacks();

  std::vector<Ref<UINotReactionInObserving>> _notReactionInObserving;
  bool _choosesWatched = false;
  Ref<WatchCamera> _watchCamera;  // where all play at once
  bool _nowObserving = false;
};
