#include "app/Evening.hpp"

#include <cstdio>
#include <functional>
#include <map>

#include "app/Hands.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/ScreenText.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "screens/results/SceneResult.hpp"
#include "screens/rewards/OpenBoxRewardItemsView.hpp"
#include "screens/shop/IAPController.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"
#include "window/Renderer.hpp"

namespace {

constexpr float LongestMatch = 1800, LongestSearch = 300, Patience = 60;  // seconds

class Evening {
 public:
  explicit Evening(Show& show) : _hands(show) {
    _heard = TheMatch().WhenReceivedTakeShotComplete.Subscribe([this](const auto& shot) {
      const bool isSwing = shot->Data && shot->Data->shotType != PinewickRTNetClass::SHOT_TYPE::TIME_OVER;
      if (isSwing) ++_swings[shot->UID];
    });
  }

  bool Play(const std::function<bool()>& isRivalHome) {
    if (!_hands.PlayUntil(isRivalHome, LongestMatch)) {
      std::fputs("The rival doesn't come home.\n", stderr);
      return false;
    }
    return enter(duel()) && playMatch() && fillChest() && goHome() && openChest() && upgradeClub() && buyBalls() &&
           enter(duel()) && playMatch() && goHome() && enter(GameText("MODE_NAME_FREE_FOR_ALL_BATTLE")) &&
           playMatch() && goHome();
  }

 private:
  static std::string duel() { return GameText("MODE_NAME_ONE_VS_ONE"); }

  // Presses a button as soon as it can be reached. Until then it closes what is in the way, and looks elsewhere.
  // `isThere` tells that the player is where the button leads: what a new player is shown may have led him there
  // before.
  bool press(
      const std::string& button, const std::function<bool()>& isThere = [] { return false; }) {
    const auto isPressed = [&] { return isThere() || _hands.Tap(button); };
    constexpr float glance = 3;  // a screen that is still opening needs a moment, and isn't to be closed
    for (float waited = 0; waited < Patience; waited += glance) {
      if (_hands.PlayUntil(isPressed, glance)) {
        std::printf("%s\n", button.c_str());
        _hands.PlayUntil([] { return false; }, 1.5f);  // time to see what the press has done
        return true;
      }
      for (const char* way : {"targetImage", "closeButton", "okButton", "confirmButton", "getButton", "laterButton",
                              "backButton", "play"}) {
        if (_hands.Tap(way)) break;
      }
    }
    std::fprintf(stderr, "There is no %s on the screen: %s\n", button.c_str(), Printable(ScreenText()).c_str());
    return false;
  }

  // Goes into a match of this mode. What its course lacks is downloaded first, and then the player decides anew.
  bool enter(const std::string& mode) {
    const auto isOnTheWay = [] { return !Hands::IsAtHome(); };  // also when a busy server has answered late
    for (int tries = 0; tries < 3; ++tries) {
      for (const std::string& button : {std::string("Home"), std::string("play"), mode, GameText("HOME_PLAY")}) {
        if (!press(button, isOnTheWay)) return false;
      }
      if (_hands.PlayUntil(isOnTheWay, 10)) return true;
      if (_hands.Tap("yesButton")) _hands.Wait(10);
    }
    std::fprintf(stderr, "No match begins: %s\n", Printable(ScreenText()).c_str());
    return false;
  }

  static bool isIn(SCENE_TYPE scene) { return SceneControler::Instance()->curScene() == scene; }

  bool goHome() {
    const bool isThere = _hands.GoHome(Patience);
    if (!isThere) std::fprintf(stderr, "There is no way home: %s\n", Printable(Renderer::Screen()).c_str());
    return isThere;
  }

  bool playMatch() {
    const auto isOver = [] {
      const SceneResult::Packet& end = SceneResult::lastEndGame;
      return isIn(SCENE_TYPE::RESULT) && end && end->bReward;
    };
    _swings.clear();
    const bool hasBegun = _hands.PlayUntil([] { return isIn(SCENE_TYPE::GAME); }, LongestSearch);
    if (!hasBegun || !_hands.PlayUntil(isOver, LongestMatch)) {
      std::fprintf(stderr, "The match doesn't end: %s\n", Printable(Renderer::Screen()).c_str());
      return false;
    }
    bool haveAllPlayed = true;
    const SceneResult::Packet& end = SceneResult::lastEndGame;
    for (const auto& result : end->gameResults.OrEmpty()) {
      if (TheUser().IsMyID(result->UID)) {
        std::printf("Number %d, %d gold, %d trophies\n", result->rank, result->RewardGold, result->RewardTrophy);
      } else if (_swings[result->UID] == 0) {
        std::fprintf(stderr, "Player %lld never hit a ball\n", static_cast<long long>(result->UID));
        haveAllPlayed = false;
      }
    }
    return haveAllPlayed;
  }

  // Plays until a chest is full. A new player's first duel fills his first one; others need one more match.
  bool fillChest() {
    _hands.Wait(3);
    return TheUser().CanOpenTourChest(TheMatch().tourIdx) || (press("newGameButton") && playMatch());
  }

  // Opens the chest of the tour that was played. A tour that has just been unlocked comes to the front once, with its
  // own chest, and then the player asks again.
  bool openChest() {
    if (TheUser().KeyCount == 0) return std::puts("There is no key for a chest yet"), true;
    const auto isOpening = [] { return bool(SceneObject::FindFirst<OpenBoxRewardItemsView>()); };
    const auto isOver = [&] {
      _hands.TapAt(Canvas::ScreenSize() * 0.5f);
      return !isOpening();
    };
    for (int tries = 0; tries < 3; ++tries) {
      for (const std::string& button : {std::string("Home"), std::string("play"), duel(), std::string("chestWidget")}) {
        if (!press(button, isOpening)) return false;
      }
      if (_hands.PlayUntil(isOpening, 20)) return _hands.PlayUntil(isOver, Patience);
    }
    std::fprintf(stderr, "No chest opens: %s\n", Printable(ScreenText()).c_str());
    return false;
  }

  bool upgradeClub() {
    if (!press("Bag") || !press(GameText("BAG_TAB_CLUBS"))) return false;
    const auto isChosen = [this] { return _hands.Tap("canUpgradeImage"); };
    // This is no failure: what a chest holds is luck.
    if (!_hands.PlayUntil(isChosen, 10)) return std::puts("No club has cards enough yet"), true;
    return press("upgradeButton") && press("tapToClose") && press("closeButton");
  }

  // Buys balls. They may be sold out, as the same robot may have been in the shop before. Where there is no store,
  // their page is the only one.
  bool buyBalls() {
    const auto hasOnePage = [] { return !IAPController::Instance().IsInitialized(); };
    if (!press("Shop") || !press("toggleMain", hasOnePage)) return false;
    constexpr const char* price = "800";
    if (!_hands.PlayUntil([&] { return _hands.Tap(price); }, 5)) return std::puts("The balls are sold out"), true;
    return press("buyButton");
  }

  Hands _hands;
  std::map<std::int64_t, int> _swings;  // strokes in this match, by player
  Subscription _heard;
};

}  // namespace

bool PlayEvening(Show& show, const std::function<bool()>& isRivalHome) { return Evening(show).Play(isRivalHome); }
