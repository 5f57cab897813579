#include <gtest/gtest.h>

#include <map>
#include <set>
#include <sstream>

#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/Layout.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/OverPowerText.hpp"
#include "hud/TouchHints.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiEmoticonManager.hpp"
#include "hud/UiIngameOptionPopUp.hpp"
#include "round/TwoClients.hpp"
#include "swing/boards/UiClubInventory.hpp"
#include "swing/gauge/GaugeDisplay.hpp"
#include "ui/GameLanguage.hpp"
#include "window/ScreenFaults.hpp"
#include "window/ScreenPainter.hpp"

using PinewickCommon::ZRGameMode;

namespace {

// Looks at the display of a match as phones and tablets show it, upright and wide.
class Onlooker {
 public:
  // Judges the things that stand still and weren't seen before.
  void Watch() {
    constexpr float still = 1;  // seconds
    if (Time::SinceStart() < _next) return;
    _next = Time::SinceStart() + 0.2;
    const std::string now = thingsOnShow();
    if (std::exchange(_shown, now) != now) {
      _since = Time::SinceStart();
    } else if (Time::SinceStart() - _since > still && !_known.contains(now) && !slides()) {
      _known.insert(now);
      Judge(now.substr(0, now.find(' ')));
    }
  }

  // Judges the display. Things that move or grow may lie over others for a moment: news when they come, and again when
  // they go. But the rival who goes on with the match doesn't take away what has been seen twice.
  void Judge(const std::string& what) {
    ++Looks;
    const std::string things = thingsOnShow();
    std::map<std::string, std::string> faults = look();
    bool isSure = false;
    for (const double pause : {0.3, 0.7, 0.6}) {
      if (faults.empty()) return;
      for (const double end = Time::SinceStart() + pause; Time::SinceStart() < end;) {
        Runtime::Current().Frame(Stage::FrameLength);
        Layout::Arrange();
      }
      const bool isSame = thingsOnShow() == things;
      if (std::exchange(isSure, isSame) && !isSame) break;
      const std::map<std::string, std::string> now = look();
      std::erase_if(faults, [&](const auto& fault) { return !now.contains(fault.first); });
    }
    for (const auto& [fault, place] : faults) Faults << what << " " << place << '\n';
  }

  int Looks = 0;
  std::ostringstream Faults;

 private:
  // The texts on the display. They are compared by their words, since lengths and colours change from frame to frame.
  std::map<std::string, std::string> look() {
    std::map<std::string, std::string> faults;
    DeviceFacts& device = Host<DeviceFacts>();
    const DeviceFacts before = device;
    for (const auto& [width, height] :
         std::vector<std::pair<int, int>>{{450, 800}, {400, 860}, {1280, 720}, {1560, 720}, {768, 1024}, {1024, 768}}) {
      device.ScreenWidth = width;
      device.ScreenHeight = height;
      settle();
      for (const std::string& fault : FaultsOf(_painter.Paint(), true)) {
        std::string words;
        for (const char c : fault) words += std::isdigit(static_cast<unsigned char>(c)) ? '#' : c;
        faults[words] = FormatText("{0}x{1}  {2}", width, height, fault);
      }
    }
    device = before;
    settle();
    return faults;
  }
  // The names of the things on show, without numbers and words: those of the sample content are as long as any.
  static std::string thingsOnShow() {
    std::string names;
    bool isQuoted = false;
    for (const char c : ScreenText()) {
      isQuoted ^= c == '"';
      if (!isQuoted && !std::isdigit(static_cast<unsigned char>(c))) names += c;
    }
    return names;
  }
  // Whether a board is still on its way.
  bool slides() {
    std::string places;
    const Vector2 screen = Canvas::ScreenSize();
    Layout::Arrange();
    for (const Mark& mark : _painter.Paint()) {
      const bool isBoard = mark.Kind == Mark::Sort::Box && 2 * mark.Right.x > 0.3f * screen.x;
      if (isBoard) places += FormatText("{0:F0} {1:F0}, ", mark.Middle.x, mark.Middle.y);
    }
    return std::exchange(_places, places) != places;
  }
  // Lets the screens come to rest. The match hardly goes on meanwhile.
  static void settle() {
    for (int i = 0; i < 4; ++i) {
      Runtime::Current().Frame(TimeSpan::FromMilliseconds(0.1));
      Layout::Arrange();
    }
  }

  Fonts _fonts;
  ScreenPainter _painter{_fonts};
  UseHost<TextMetrics> _metrics{_painter};
  UseHost<PictureShapes> _shapes{_painter};
  std::string _shown, _places;
  std::set<std::string> _known;
  double _next = 0, _since = 0;
};

}  // namespace

TEST(MatchDisplay, DISABLED_Client) {
  MatchClient client(101, std::uint16_t(ToldNumber("GOLF_PORT")));
  Onlooker onlooker;
  ASSERT_TRUE(GameLanguage::Choose(Told("GOLF_LANGUAGE")));
  client.LookForMatch(ZRGameMode(ToldNumber("GOLF_MODE")));
  Stage& stage = client.boot.stage;
  const auto watch = [&](float seconds) {
    for (const double end = Time::SinceStart() + seconds; Time::SinceStart() < end;) stage.Frames(), onlooker.Watch();
  };
  ASSERT_TRUE(RunUntil(
      stage, [&] { return onlooker.Watch(), client.isMyTurn && GestureRecognizer::TakesTouches; }, Stage::FrameLength,
      60, std::chrono::microseconds(100)))
      << client.Waiting();
  // These can be opened while the turn is still being announced.
  for (const char* board : {"uiBallSpin", "bagButton", "openButton"}) {
    client.boot.Tap(board);
    Layout::Arrange();
    stage.Seconds(0.5f);
    onlooker.Judge(board);
    client.boot.Tap(board);
  }
  const UIInGameBase& display = *UIInGameBase::Instance();
  client.boot.Tap("bagButton");
  client.boot.Tap("openButton");
  EXPECT_FALSE(display.uiClubInventory->IsActive());
  client.boot.Tap("holeDistance");
  EXPECT_FALSE(display.emoticons->IsEmoticonWindowOn());
  client.boot.Tap("holeDistance");
  watch(6);
  client.boot.Tap("holeDistance");
  EXPECT_TRUE(display.holeMap->IsActive());
  Keys::Press(Key::Back);
  stage.Frames(2);
  EXPECT_FALSE(display.holeMap->IsActive());
  EXPECT_FALSE(UiIngameOptionPopUp::Instance()->IsOpen()) << "nobody asked to give up";
  client.boot.Tap("optionButton");
  Layout::Arrange();
  stage.Seconds(0.5f);
  onlooker.Judge("options");
  display.optionsPopup->closeButton->Tap();
  client.boot.Tap("uiViewButton");
  client.boot.Tap("openButton");
  watch(4);
  EXPECT_TRUE(display.IsBoardOpen());
  EXPECT_FALSE(display.dragAlarm->uiObject->IsActive());
  client.boot.Tap("openButton");
  Host<GaugeDisplay>().PuttBegins();
  EXPECT_FALSE(display.leaderBoard->UserViewParent()->IsActive()) << "the line of the putt ends there";
  Host<GaugeDisplay>().PuttCancelled();
  EXPECT_TRUE(display.leaderBoard->UserViewParent()->IsActive());
  const OverPowerTextControllerV2& warnings = *display.overPower;
  for (const auto& warning : {warnings.mOverPowerTextImpact, warnings.mOverPowerTextPutting}) {
    warning->SetRate(1);
    onlooker.Judge("too much power");
    warning->SetRate(0);
  }
  EXPECT_TRUE(client.PlayUntil([&] {
    onlooker.Watch();
    const SceneResult::Packet& end = SceneResult::lastEndGame;
    return client.boot.IsIn(SCENE_TYPE::RESULT) && end && end->bReward;
  })) << client.Waiting();
  watch(6);
  EXPECT_GT(onlooker.Looks, 8);
  WriteFile(Told("GOLF_STORY"), AsBytes(onlooker.Faults.str()));
}

struct MatchDisplayIn : testing::TestWithParam<std::tuple<const char*, ZRGameMode>> {};
INSTANTIATE_TEST_SUITE_P(Languages, MatchDisplayIn,
                         testing::Combine(testing::Values("English", "German"),
                                          testing::Values(ZRGameMode::ONE_VS_ONE, ZRGameMode::FREE_FOR_ALL_BATTLE)));

TEST_P(MatchDisplayIn, CanBeReadAndTouchedOnAllDevices) {
  const char* const language = std::get<0>(GetParam());
  const ZRGameMode mode = std::get<1>(GetParam());
  const TemporaryFolder folder;
  BattleServer server(RoomsForTwo(0.3, 6));  // the player has time to look around before he strikes
  const auto player = [&](const char* test, const char* id) {
    return ClientOf(server, mode, test, id, folder.Path / id, {{"GOLF_LANGUAGE", language}});
  };
  TestProcess one = player("MatchDisplay.DISABLED_Client", "101");
  TestProcess other = player("WholeMatch.DISABLED_Client", "102");
  EXPECT_TRUE(one.Passes());
  EXPECT_TRUE(other.Passes());
  EXPECT_EQ(AsText(ReadFile(folder.Path / "101")), "") << EnumName(mode) << " in " << language;
}
