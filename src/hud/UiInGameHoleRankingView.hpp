#pragma once

#include <cstdint>
#include <vector>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/battle/HoleInfo.hpp"

class UiClanIconView;
class UiGolfUserProfile;

// The row of one of the best players of a hole.
class UiInGameBestUserView : public Component {
 public:
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Label> userName, parResultText, rankedTimeText;
  Ref<SceneObject> myFrame, otherFrame;
  Ref<SceneObject> newRedDot;  // on a result that is new
  Ref<UiClanIconView> uiClanIconView;
  FIELDS(uiGolfUserProfile, userName, parResultText, rankedTimeText, myFrame, otherFrame, newRedDot, uiClanIconView)

  void Initialize(const Maybe<PinewickRTNetClass::HoleBestPlayer>& best, bool isNearPin);
  // How long ago that was, in its largest unit.
  static std::string AgeText(std::int64_t utcTicks);
};

// How often each kind of score was played on the hole.
class UiHoleStatisticsBoard : public Component {
 public:
  std::vector<Ref<Label>> cells{5};
  std::vector<Ref<Image>> cellFrames{5};  // the most frequent one stands out
  Sprite normalFrame{"stat_normal"}, topFrame{"stat_top"};
  FIELDS(cells, cellFrames, normalFrame, topFrame)

  // From this class of scores on.
  void Initialize(const Maybe<PinewickRTNetClass::HoleStatistics>& statistics, std::size_t firstLevel);
};

// The names of the five classes of results, where the nearest to the pin wins.
class UiHoleRankNearPinTexts : public Component {
 public:
  std::vector<Ref<Label>> texts{5};
  FIELDS(texts)

  void OnStart() override;
};

// The best players of this hole. Who joins them sees it.
class UiInGameHoleRankingView : public Component {
 public:
  using BestPlayer = PinewickRTNetClass::HoleBestPlayer;
  using BestPlayers = std::vector<Maybe<BestPlayer>>;

  std::vector<Ref<UiInGameBestUserView>> userViweList{5};
  Ref<SceneObject> mainObject;
  Ref<UiHoleStatisticsBoard> statistics;      // of holes with a par of 4 and more
  Ref<UiHoleStatisticsBoard> statisticsPar3;  // of holes with a par of 3, where the best class can't be had
  Ref<SceneObject> normalPinTextObject, nearPinTextObject;
  Ref<SceneObject> topPos, bottomPos;  // where the ranking slides to, and from
  FIELDS(userViweList, mainObject, statistics, statisticsPar3, normalPinTextObject, nearPinTextObject, topPos,
         bottomPos)

  void Initialize(const Ptr<PinewickRTNetClass::NtHoleInfo>& rankInfo);
  // Opens the ranking on the player's wish. The next touch closes it.
  void Show();
  // Tells that the player is done with the hole.
  void RenewalRank();
  // Whether he is among the best, and hasn't seen it yet. Other news come after that.
  bool IsToBeRead() const { return _renewal.IsRunning(); }
  // Gives up a ranking that couldn't be read before the next hole begins.
  void GiveWay();

  // Puts a result where it belongs: before those that are as good. Nobody is listed twice. False when it isn't good
  // enough, or the player already has a better one.
  static bool Insert(BestPlayers& players, const BestPlayer& mine, bool isNearPin, std::size_t most);

  void OnWake() override;
  void OnFrame() override;

 private:
  bool _isAskedFor = false;
  static BestPlayer myRecord();
  Routine slide();
  RoutineSlot _renewal;
};
