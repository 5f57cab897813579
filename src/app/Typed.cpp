/*
 * Plays the game by orders typed on standard input, one to a line. While no line is there, frames
 * go on; then the first word picks the function that carries the order out, and what follows it is
 * that function's argument. The functions act through Hands, Touches and the game's own
 * singletons, and run frames so that the game can react. Each order yields whether it was done;
 * one that wasn't is named on stderr, and the next is still read. What must outlast an order, such
 * as the sounds heard or the lost network, lives in FollowOrders and is handed down by reference.
 */
#include "app/Typed.hpp"

#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <optional>
#include <sstream>
#include <thread>

#include "app/FlightWatch.hpp"
#include "app/FrameTimes.hpp"
#include "app/Hands.hpp"
#include "app/PressAll.hpp"
#include "app/Servers.hpp"
#include "battle/BattleClient.hpp"
#include "engine/Runtime.hpp"
#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Keys.hpp"
#include "engine/shows/Audio.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Gestures.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/ShotNews.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/FlightHost.hpp"
#include "sim/Terrain.hpp"
#include "ui/GameLanguage.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "view3d/BallRenderer.hpp"
#include "view3d/CameraManager.hpp"

namespace {

// Notes the sounds that would be played, where there is no speaker.
struct Ears : AudioDevice {
  void Play(const AudioSource& source) override { Heard += source.Clip.Name + " "; }
  // Names in the order of playing, each followed by a space. The order "heard" prints them and
  // empties the string.
  std::string Heard;
};

// Covers the way in fifteen equal steps, one to a frame: from x = 0 to x = 300 the finger is at
// 20, 40 and so on up to 300. The division must be done in floats, since whole numbers would give
// 0 until the last step. The frame at the end lets the game see the final place.
bool move(Show& show, Vector2 from, Vector2 to) {
  constexpr int frames = 15;
  for (int i = 1; i <= frames && show.NextFrame(); ++i) Touches::Move(from + (to - from) * (float(i) / frames));
  return show.NextFrame();
}

// Goes on from where the finger is now, so the order "move" names only the goal.
bool move(Show& show, std::istream& words) {
  Vector2 to;
  return words >> to.x >> to.y && move(show, Touches::Position(), to);
}

// Moves a finger that stays down at the end.
bool hold(Show& show, Vector2 from, Vector2 to) {
  // The first frame in `move` runs before its first step, so the game sees the finger go down at
  // `from` before it moves.
  Touches::Press(from);
  return move(show, from, to);
}

// A second finger; without a place it goes up.
bool touchToo(Show& show, std::istream& words) {
  constexpr int finger = 1;
  Vector2 place;
  if (words >> place.x >> place.y) {
    Touches::Press(place, finger);
  } else {
    Touches::Release(finger);
  }
  return show.NextFrame();
}

// The frame after the release is needed for the game to notice it before the next order.
bool letGo(Show& show) {
  Touches::Release();
  return show.NextFrame();
}

// With a number, the release is left to Hands::LetGoInTime; without one, the finger goes up at
// once.
bool letGo(Show& show, Hands& hands, std::istream& words) {
  float most = 0;
  return words >> most ? hands.LetGoInTime(most) : letGo(show);
}

bool drag(Show& show, Vector2 from, Vector2 to) { return hold(show, from, to) && letGo(show); }

bool hold(Show& show, std::istream& words) {
  Vector2 from, to;
  return words >> from.x >> from.y >> to.x >> to.y && hold(show, from, to);
}

// Two numbers are a tap, four are a drag: "touch 100 200" taps there, "touch 100 200 100 500"
// pulls from there to y = 500. Fewer than two do nothing.
bool touch(Show& show, Hands& hands, std::istream& words) {
  Vector2 from, to;
  if (!(words >> from.x >> from.y)) return false;
  return words >> to.x >> to.y ? drag(show, from, to) : hands.TapAt(from);
}

// Tells what a touch at this place would reach.
bool tellPlace(std::istream& words) {
  Vector2 place;
  if (!(words >> place.x >> place.y)) return false;
  const Ref<SceneObject> touched = Touches::At(place);
  // Goes from the touched object up to its topmost parent, as in "Label < Button < Panel < ".
  // Where nothing is touched, the line is empty and the order still counts as done.
  for (const SceneObject* one = touched.Get(); one != nullptr; one = one->Parent()) std::cout << one->Name() << " < ";
  std::cout << std::endl;
  return true;
}

// Writes into the field that was tapped. False when there is none.
bool write(const std::string& text) {
  const Ref<InputField> field = InputField::Focused();
  if (field) field->Write(text);
  return bool(field);
}

// Tries 30 times with a tenth of a second between, about three seconds in all, since the control
// may only be on its way to the screen.
bool tap(Hands& hands, const std::string& word) {
  for (int tries = 0; tries < 30; ++tries) {
    if (hands.Tap(word)) return true;
    if (!hands.Wait(0.1f)) return false;
  }
  return false;
}

bool lookForMatch(Hands& hands, std::istream& words) {
  int mode = 0, tour = 0;
  if (!(words >> mode >> tour)) return false;
  // Home tells the rules of a mode once, when the curtain rises. A player can't get past them to a tour.
  const auto& curtain = UiSceneChangeMask::Instance();
  // The outcome isn't looked at: after 30 seconds the order goes on even if the curtain is still
  // there. A missing curtain counts as risen.
  hands.PlayUntil([&] { return !curtain || !curtain->MaskObject().IsActive(); }, 30);
  hands.CloseWindow();
  // The number is cast unchecked, so whoever types it must give a valid mode. Mode and tour are
  // set before the connection is asked for.
  TheNetwork().gameMode = PinewickCommon::ZRGameMode(mode);
  TheUser().modeInfo.selectedTourNo = tour;
  TheNetwork().RequestBattleServerConnect(tour);
  return true;
}

// My turn means more than being watched: the match scene is on, touches are taken, and my ball
// isn't in the hole yet. The view and the player are checked before they are used. The
// SceneControler must exist already; waitUntil makes sure of that before it asks.
bool isMyTurn() {
  const auto view = TheView();
  const Ptr<Player> me = TheMatch().MyPlayerData();
  return SceneControler::Instance()->curScene() == SCENE_TYPE::GAME && view && me && GestureRecognizer::TakesTouches &&
         view->CurrentWatchPlayerUID() == me->UserUID && !me->HoleOut();
}

// The place is counted from the hole, not from the world's origin: "cup 0 5" puts the ball 5 along
// z from it, snapped to the terrain. Without two numbers the ball is reset by ResetBallToHole.
bool putBall(std::istream& words) {
  if (!isMyTurn()) return false;
  golf::Simulator& view = *TheView();
  Vector3 from;
  if (!(words >> from.x >> from.z)) return view.ResetBallToHole(), true;
  const Terrain& terrain = TheTerrain();
  const Vector3 cup = terrain.GetHolePos(), place = terrain.GetSnappedPos(cup + from, true);
  SurfaceInfo below;
  const Ptr<Player> me = TheMatch().MyPlayerData();
  // No shot is played from such ground.
  if (!terrain.GetPosInfo(place, below) || !Host<FlightHost>().Clubs(below.Type)) return false;
  // Must be read before SetCurPos, which on the tee adds an entry to this list. That entry is the
  // one taken as `kept` below.
  const bool isOnTee = me->ShotList().Items().empty();
  me->SetCurPos(place, below.Type);
  if (isOnTee) {
    // On the tee the place is kept as that of a shot, which mustn't count.
    view.Own(golf::ShotNews::Instance().WhenShotFlown.Subscribe([me, kept = me->ShotList().Items().front()](auto&) {
      // Called for every shot that has flown, so it first looks whether the kept entry is still in
      // the list. Once that is gone, the list is left alone.
      if (std::ranges::count(me->ShotList().Items(), kept) > 0) me->MakeShotList(1, nullptr);
    }));
  }
  view.RefreshBall(place, view.FindWayPoint(place), nullptr, golf::REFRESH_TYPE::ASYNC, true);
  return true;
}

// isMyTurn comes first because it also makes sure that there is a view.
bool isMyPutt() { return isMyTurn() && TheView()->mCameraManager->IsPuttingCamera(); }

bool isFlying() {
  const auto views = SimulatorManager::Instance();
  return views && views->mFocusing->mBallRenderer->IsRender() && views->IsMyPlayerFocusing();
}

bool isOnTheWay() { return SceneControler::Instance()->IsChangeProcess(); }

// Looks once in each frame, for at most 300 seconds. `what` is a path that starts with a slash, or
// "room", "flight", "turn", or the name of a scene.
bool waitUntil(Show& show, const std::string& what) {
  constexpr float longest = 300;
  const auto& scenes = SceneControler::Instance();
  for (const double end = Time::SinceStart() + longest; Time::SinceStart() < end && show.NextFrame();) {
    // Stands before the check for scenes, so that a file can be waited for even in the first
    // scene.
    if (what.starts_with('/') && std::filesystem::exists(what)) return true;
    if (!scenes) continue;  // the game is still in its first scene
    if (what == "room" && TheMatch().roomInfo) return true;
    if (what == "flight" && isFlying()) return true;
    // A scene counts only when the change to it is over, since its name may be current before
    // that.
    if (what == "turn" ? isMyTurn() : EnumName(scenes->curScene()) == what && !scenes->IsChangeProcess()) return true;
  }
  return false;
}

// Plays for so many seconds, or until the game is in that scene.
bool play(Hands& hands, const std::string& howLong) {
  // "play 20" plays for 20 seconds. The condition never holds, so the time always runs out, and
  // that is what was ordered; hence true whatever PlayUntil says.
  if (std::isdigit(howLong.front())) return hands.PlayUntil([] { return false; }, std::stof(howLong)), true;
  const auto& scenes = SceneControler::Instance();
  return hands.PlayUntil([&] { return EnumName(scenes->curScene()) == howLong && !scenes->IsChangeProcess(); }, 900);
}

void tellState() {
  if (!SceneControler::Instance()) return void(std::puts("The game has just begun."));
  const MatchManager& match = TheMatch();
  const auto view = TheView();
  // Without a view, the focus is given as 0 and the camera in its default state.
  std::cout << FormatText("{0:F1} scene {1} hole {2} gold {3} focus {4} camera {5} touches {6}\n", Time::SinceStart(),
                          SceneControler::Instance()->curScene(), match.holeIdx, TheUser().Gold.Get(),
                          view ? view->CurrentWatchPlayerUID() : 0,
                          view ? view->mCameraManager->CurState() : PinewickRTNetClass::CAMERA_STATE{},
                          bool(GestureRecognizer::TakesTouches));
  // There is no room before a match has been found, so this line may be missing.
  if (match.roomInfo) {
    std::cout << FormatText("  {0} {1} round {2} {3} {4}\n", match.roomInfo->byGameMode, match.roomInfo->byTourType,
                            match.roomInfo->Round, match.roomInfo->byCreateMode, match.roomInfo->RoomState);
  }
  for (const Ptr<Player>& player : match.Players()) {
    std::cout << FormatText("  {0} {1} shot {2} in {3} here {4}\n", player->UserUID, Printable(player->Name()),
                            player->ShotCount(), player->HoleIn(), bool(player->mConnected));
  }
  // A logged packet can be long, so only its first 300 characters are shown.
  for (const std::string& line : match.PacketLogAll()) std::cout << "  " << Printable(line.substr(0, 300)) << '\n';
  std::cout << std::flush;
}

// "silence common 3" passes true and 3 to the servers; with another word than "common" the first
// is false. Where this game has no servers of its own, the order isn't done.
bool silence(Servers* servers, std::istream& words) {
  std::string which;
  int answers = 0;
  if (servers == nullptr || !(words >> which >> answers)) return false;
  servers->Silence(which == "common", answers);
  return true;
}

bool goHome(Hands& hands) {
  constexpr float patience = 60;
  const bool isResult = SceneControler::Instance()->curScene() == SCENE_TYPE::RESULT;
  if (isResult) {
    // Neither result matters here, because IsAtHome decides further down whether the way home
    // worked.
    hands.Tap("goHomeButton");
    hands.GoHome(patience);
  }
  constexpr int most = 8;  // popups that may lie over each other
  // none_of stops at the first button that could be tapped, so one call closes one popup at most.
  // The list is in order of preference: where both "noButton" and "okButton" are there, the answer
  // is no. True means that nothing was left to tap.
  const auto isClosed = [&] {
    return std::ranges::none_of(std::initializer_list<const char*>{"closeButton", "Exit", "noButton", "cancelButton",
                                                                   "okButton", "confirmButton"},
                                [&](const char* button) { return hands.Tap(button); });
  };
  // The half second gives a closed popup time to go and the next one time to come.
  for (int i = 0; i < most && !isClosed(); ++i) hands.Wait(0.5f);
  if (!Hands::IsAtHome()) return false;
  // The menu is touched only after the check that the game is at home. Both calls bring it back to
  // its start, so that every way from home begins at the same place.
  UiHomeMenuSelector::Instance()->OnMenuItemSelected(MenuType::Home);
  UiMenu_Home::Instance()->SelectOrder(UiMenu_HomeModel::SelectDepth::Start, false);
  return hands.Wait(1);
}

bool pressAll(Hands& hands, std::string& heard, const std::string& way) {
  std::cout << "from home " << way << std::endl;
  // The way to the screen is handed over as a function, so that PressAll can walk it again when it
  // needs to. "here" stays on the present screen; otherwise the words are buttons to tap one after
  // the other, starting from home.
  PressAll(hands, heard, [&] {
    if (way == "here") return true;
    constexpr int most = 5;  // pieces of news that may wait at home
    // goHome closes what is open, but another piece of news may come up in the second after it. So
    // this repeats until no popup is open, five times at most.
    for (int i = 0; i < most; ++i) {
      if (!goHome(hands) || !hands.Wait(1)) return false;
      if (!Layout::IsPopupOpen()) break;
    }
    std::istringstream words(way);
    for (std::string word; words >> word;) {
      if (!tap(hands, word) || !hands.Wait(1)) return false;
    }
    return true;
  });
  return true;
}

// Reads "450x800" as a number, one character and a number. The character isn't checked, but a side
// of zero or less is refused.
bool turn(Show& show, const std::string& shape) {
  int width = 0, height = 0;
  char by = 0;
  if (!(std::istringstream(shape) >> width >> by >> height) || width <= 0 || height <= 0) return false;
  return show.Turn(width, height), show.NextFrame();
}

// Done as soon as the faults are told: finding some doesn't make the order fail.
bool tellFaults(Show& show, const std::string& shape = "") {
  for (const std::string& fault : show.Faults()) std::cout << "fault " << shape << "  " << fault << '\n';
  return std::cout << std::flush, true;
}

// Tells what is wrong with the screen in each shape, and gives it its own shape back.
bool tellOfAllShapes(Show& show, const std::string& name) {
  constexpr int framesToSettle = 12;
  const Vector2 before = Canvas::ScreenSize();
  const auto turnTo = [&](const std::string& shape) {
    bool isDone = turn(show, shape);
    // A new shape needs some frames until everything has found its place; faults told earlier
    // could be those of the change itself.
    for (int i = 0; i < framesToSettle && isDone; ++i) isDone = show.NextFrame();
    return isDone;
  };
  // Held still, the game shows nearly the same moment in each shape, so the pictures can be
  // compared.
  show.HoldStill(true);
  for (const char* shape : {"450x800", "400x860", "1280x720", "1560x720", "768x1024", "1024x768"}) {
    if (!turnTo(shape)) return false;
    tellFaults(show, name + " " + shape);
    show.Save(name + " " + shape);
    // Save takes the next frame, so one must pass before the screen is turned again.
    show.NextFrame();
  }
  const bool isBack = turnTo(FormatText("{0}x{1}", int(before.x), int(before.y)));
  show.HoldStill(false);
  return isBack;
}

bool lookAway(Show& show, float seconds) {
  // The real pause is shortened by the pace: "away 60" at pace 4 sleeps 15 seconds. Off-screen the
  // runtime is then told of the full 60.
  std::this_thread::sleep_for(std::chrono::duration<float>(seconds / float(show.Pace())));  // the servers go on
  if (show.IsOffScreen()) Runtime::Current().Sleep(TimeSpan::FromSeconds(seconds));
  return show.NextFrame();
}

bool beLate(Servers* servers, float seconds) {
  if (servers != nullptr) servers->BeLate(TimeSpan::FromSeconds(seconds));
  return servers != nullptr;
}

// Waits for the next order. The game goes on while somebody thinks about what to type.
bool awaitOrder(Show& show) {
  pollfd orders{STDIN_FILENO, POLLIN, 0};
  // With a timeout of 0, poll returns at once, and 0 means that nothing is typed yet. The end of
  // the input also ends this loop; std::getline in FollowOrders then fails and stops the reading.
  // False means only that the window was closed.
  while (poll(&orders, 1, 0) == 0) {
    if (!show.NextFrame()) return false;
  }
  return true;
}

// From now on there is no network. The device looks for itself in each frame, and this comes after it.
Subscription loseNetwork() {
  return Runtime::Current().Input.Subscribe([] { Host<DeviceFacts>().Internet = InternetReach::None; });
}

bool follow(Show& show, Hands& hands, Servers* servers, Ears& ears, std::optional<FlightWatch>& watch,
            Subscription& offline, FrameTimes& frames, const std::string& line) {
  std::istringstream words(line);
  std::string order, rest;
  words >> order;
  if (order == "touch") return touch(show, hands, words);
  if (order == "hold") return hold(show, words);
  if (order == "move") return move(show, words);
  if (order == "release") return letGo(show, hands, words);
  if (order == "second") return touchToo(show, words);
  if (order == "what") return tellPlace(words);
  if (order == "match") return lookForMatch(hands, words);
  if (order == "cut") return BattleClient::Instance().Disconnect(), true;
  if (order == "offline") return offline = loseNetwork(), true;
  // Sets nothing itself. While FollowNetwork is at work, its next look, at most about two seconds
  // later, puts the true state back.
  if (order == "online") return offline.End(), true;
  // Ends the process on the spot, without destructors or flushing, as a crash would.
  if (order == "die") std::_Exit(1);
  if (order == "silence") return silence(servers, words);
  if (order == "cup") return putBall(words);
  // A second "watch" ends the first one and begins anew.
  if (order == "watch") return watch.emplace(), true;
  if (order == "frames") return std::cout << frames.Take() << std::flush, true;
  if (order == "state") return tellState(), true;
  // With a speaker the ears aren't in use, so on-screen the order counts as not done.
  if (order == "heard") return std::cout << std::exchange(ears.Heard, {}) << std::endl, show.IsOffScreen();
  if (order == "asked") return servers != nullptr && (std::cout << servers->Asked() << std::endl, true);
  // The orders above read their arguments word by word and must come before this, which takes all
  // that is left. The rest may hold spaces: "picture main menu" saves "main menu".
  std::getline(words >> std::ws, rest);
  if (order == "tap") return tap(hands, rest);
  if (order == "press") return pressAll(hands, ears.Heard, rest);
  if (order == "home") return goHome(hands);
  if (order == "turn") return turn(show, rest);
  if (order == "faults") return tellFaults(show);
  if (order == "shapes") return tellOfAllShapes(show, rest);
  // The second tap goes where the first one left the finger, even if the control has moved or gone
  // by then.
  if (order == "twice") return tap(hands, rest) && hands.TapAt(Touches::Position());
  if (order == "strength") return hands.Strength = std::stof(rest), true;
  if (order == "language") return GameLanguage::Choose(rest);
  if (order == "late") return beLate(servers, std::stof(rest));
  if (order == "away") return lookAway(show, std::stof(rest));
  if (order == "until") return waitUntil(show, rest);
  if (order == "write") return write(rest);
  if (order == "back") return Keys::Press(Key::Back), show.NextFrame();
  if (order == "wait") return hands.Wait(std::stof(rest));
  // These three words must be caught before the plain "play", which would take them for names of
  // scenes.
  if (order == "play" && rest == "putt") return hands.PlayUntil(isMyPutt, 300);
  if (order == "play" && rest == "flight") return hands.PlayUntil(isFlying, 300);
  if (order == "play" && rest == "hole") return hands.PlayUntil(isOnTheWay, 300);
  if (order == "play") return play(hands, rest);
  if (order == "film") return show.Film(std::stof(rest)), true;
  // The picture is taken of the next frame, so that frame is run at once, before another order can
  // change the screen.
  if (order == "picture") return show.Save(rest), show.NextFrame();
  if (order == "text") return std::cout << Printable(ScreenText()) << std::flush, true;
  return false;
}

}  // namespace

// Returns true only if each order was done. The end of the input and the closing of the window
// both end the loop, and neither counts as a failure by itself.
bool FollowOrders(Show& show, Servers* servers) {
  Hands hands(show);
  Ears ears;
  // Declared after `ears`, so it is destroyed first and the host never keeps a device that is
  // gone.
  std::optional<UseHost<AudioDevice>> listening;
  if (show.IsOffScreen()) listening.emplace(ears);
  std::optional<FlightWatch> watch;
  Subscription offline;
  FrameTimes frames;
  bool allDone = true;
  std::setvbuf(stdin, nullptr, _IONBF, 0);  // otherwise the wait doesn't see what has been read ahead
  for (std::string line; awaitOrder(show) && std::getline(std::cin, line);) {
    // An empty line counts as done, so it can be used to space out a script.
    const bool isDone = line.empty() || follow(show, hands, servers, ears, watch, offline, frames, line);
    if (!isDone) std::cerr << "Not done: " << line << '\n';
    allDone = allDone && isDone;
  }
  return allDone;
}
