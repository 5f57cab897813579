#include <cstdlib>
#include <deque>
#include <fstream>
#include <msgpack.hpp>
#include <set>
#include <sstream>

#include "engine/TypeName.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Files.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "home/HomeTest.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/ProtocolId.hpp"
#include "screens/home/SceneHome.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "serialization/Codec.hpp"
#include "serialization/Union.hpp"
#include "support/CurrentScene.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/BackButton.hpp"
#include "ui/SceneParts.hpp"
#include "ui/ServerConnectingMask.hpp"
#include "window/ScreenFaults.hpp"
#include "window/ScreenPainter.hpp"

// Presses every button that can be reached from home, and tells what each of them asks the game server for and opens. A
// button that has lost its purpose, or another price, is a changed line in buttons.txt. After a change that was meant
// write the file anew: BUTTONS=write build/check/test_home --gtest_filter=*EveryButton*
//
// Each screen of the file is a test of its own, so that several processors share them. The first "=>" leads to the
// second screen, the next one to the third, and so on.
namespace {

constexpr const char* File = "tests/home/buttons.txt";

using Path = std::vector<std::string>;  // the buttons that lead to a screen

// Runs the program anew to press one button.
struct Try : HomeTest {
  Try() {
    PlayerServer::StoppedAt = 1'800'000'000;
    ThreadSafeRandom::ThisThreadsRandom() = Random(5);  // always the same luck, whatever test has run before
    SceneObject& masks = SceneObject::Create("masks", nullptr, false);
    masks.Add<Canvas>().SortingOrder = 18;
    masks.Add<ServerConnectingMask>().maskObjects = Copy(*Templates::Find("TouchMask"), &masks);
    masks.SetActive(true);
    PopupManager::Instance()->Object().GetOrAdd<Canvas>().SortingOrder = 5;
    Norvik::ThreadSafeDispatcher::Initialize();
    stage.Add<AndroidLastBackButton>();
  }
  ~Try() override { PlayerServer::StoppedAt = 0; }
  void TestBody() override {}

  static std::string nameOf(const SceneObject& object) {
    const std::string& name = object.Name();
    return name.substr(0, name.find('['));  // without the number of one of several buttons that are alike
  }
  // The name of a button behind those of the two nearest objects above it.
  static std::string nameOf(const Button& button) {
    std::string name = nameOf(button.Object());
    const SceneObject* above = button.Object().Parent();
    for (int i = 0; i < 2 && above != nullptr; ++i, above = above->Parent()) name = nameOf(*above) + "/" + name;
    return name;
  }
  static Ref<SceneObject> popup() {
    Ref<SceneObject> front;
    for (const Ref<SceneObject>& one : Layout::Popups()) {
      if (one && one->IsActive()) front = one;
    }
    return front;
  }
  // The buttons that a player could press now, one of each sort.
  static std::vector<std::pair<std::string, Ref<Button>>> buttons() {
    std::vector<std::pair<std::string, Ref<Button>>> all;
    std::set<std::string> known;
    const Ref<SceneObject> front = popup();
    for (const Ref<Button>& button : SceneObject::FindAll<Button>()) {
      if (!button->IsActive() || !button->IsInteractable()) continue;
      if (front && !button->Object().IsBelow(*front)) continue;
      if (known.insert(nameOf(*button)).second) all.emplace_back(nameOf(*button), button);
    }
    return all;
  }
  std::string screen() const {
    std::string name = EnumName(menu().CurrentMenu());
    if (menu().CurrentMenu() == MenuType::Home) name += " " + EnumName(tab().CurrentSelectDepth());
    if (const Ref<SceneObject> front = popup()) name = front->Name();
    return name;
  }
  // The tabs are left out, as they are the same on all screens.
  static bool isTab(const std::string& name) { return name.starts_with("bottom/"); }
  // Tells two states of a screen apart by what can be pressed: an open tab, a list that has unfolded.
  static std::string choice() {
    std::string names;
    for (const auto& [name, button] : buttons()) names += isTab(name) ? "" : name + " ";
    return names;
  }
  void settle() {
    stage.Seconds(1);
    Layout::Arrange();
  }
  bool press(const std::string& name) {
    const auto all = buttons();
    const auto found = std::ranges::find(all, name, [](const auto& one) { return one.first; });
    if (found == all.end()) return false;
    found->second->OnTap();
    settle();
    return true;
  }
  bool goTo(const Path& path) {
    KeptPlayer player;
    player.Gold = 100'000;
    player.Gem = 5'000;
    player.Keys = 5;
    player.TrophyMax = 2'000;
    open(player);
    using Flag = ServerBitMaskFlagType;
    for (const Flag mode : {Flag::CHLLENGE, Flag::TOURNAMENT, Flag::FRIEND, Flag::RUSHMODE}) user.AddBitMaskFlag(mode);
    settle();
    scene.End();  // the test follows no button into a match
    return std::ranges::all_of(path, [this](const std::string& name) { return press(name); });
  }
  // The texts and buttons here that nobody could read or touch, on phones and tablets, upright and wide.
  std::string faults() {
    static Fonts fonts;
    ScreenPainter painter(fonts);
    const UseHost<TextMetrics> metrics(painter);
    DeviceFacts& device = Host<DeviceFacts>();
    const DeviceFacts before = device;
    std::string all;
    for (const auto& [width, height] :
         std::vector<std::pair<int, int>>{{450, 800}, {400, 860}, {1280, 720}, {1560, 720}, {768, 1024}, {1024, 768}}) {
      device.ScreenWidth = width;
      device.ScreenHeight = height;
      for (int i = 0; i < 3; ++i) stage.Frames(), Layout::Arrange();
      for (const std::string& fault : FaultsOf(painter.Paint()))
        all += FormatText("{0}x{1}  {2}\n", width, height, fault);
    }
    device = before;
    return all;
  }
  // Presses a button twice, as a hasty finger does, while each answer takes a second.
  bool pressTwice(const std::string& name) {
    const auto all = buttons();
    const auto found = std::ranges::find(all, name, [](const auto& one) { return one.first; });
    if (found == all.end() || !Touches::CanReach(*found->second)) return false;
    const Vector2 place = Touches::MiddleOf(*found->second);
    http.Delay = 1;
    for (int i = 0; i < 2; ++i) {
      Touches::Press(place);
      stage.Frames(5);
      Touches::Release();
      stage.Frames(5);
      Layout::Arrange();
    }
    stage.Seconds(4);
    return true;
  }
  // Whether the back key leads from here to the question whether to quit.
  bool leadsOut() {
    const std::string question = GameText("BACKBUTTON_APPLICATION_QUIT");
    constexpr int most = 20;  // in a chest the back key takes the next card
    for (int presses = 0; presses < most && !sees(question); ++presses) {
      Keys::Press(Key::Back);
      settle();
    }
    return sees(question);
  }
  // The requests after the first `since` ones, with what they carry.
  std::string asked(std::size_t since) {
    std::ostringstream text;
    const auto questions = server.Server().Questions();
    for (std::size_t i = std::min(since, questions.size()); i < questions.size(); ++i) {
      const auto& request = questions[i].Req.Protocol;
      if (request->ProtocolId == PinewickGame::ProtocolId::Alive) continue;
      const Bytes bytes = Encode(request);
      text << " " << EnumName(request->ProtocolId) << " "
           << msgpack::unpack(reinterpret_cast<const char*>(bytes.data()), bytes.size()).get().via.array.ptr[1];
    }
    return text.str();
  }
};

// One of the looks that a screen can have after some taps.
struct Look {
  Path Way;
  std::string Screen, Choice;
  std::string Text;  // what buttons.txt tells of this look
};

bool isWriting() { return std::getenv("BUTTONS") != nullptr; }

std::vector<Look> knownLooks() {
  std::vector<Look> looks;
  std::deque<Path> ways{{}};
  std::ifstream file(File);
  for (std::string line; !isWriting() && std::getline(file, line);) {
    if (!line.starts_with("  ")) {
      looks.push_back({ways.empty() ? Path() : ways.front(), line, "", ""});
      if (!ways.empty()) ways.pop_front();
    } else {
      const std::string button = line.substr(2, line.find(' ', 2) - 2);
      if (!Try::isTab(button)) looks.back().Choice += button + " ";
      if (line.find(" => ") != line.npos) ways.push_back(looks.back().Way), ways.back().push_back(button);
    }
    looks.back().Text += line + '\n';
  }
  if (looks.empty()) looks.emplace_back();
  return looks;
}

// The name of the screen to which the last button of a way has led. A look that is new joins the others.
std::string target(const Path& way, const std::string& from, const Try& now, std::vector<Look>& looks) {
  constexpr int most = 5;  // looks of one screen that are followed
  constexpr std::size_t furthest = 4;
  const std::string screen = now.screen(), choice = Try::choice();
  auto found = std::ranges::find(looks, choice, &Look::Choice);
  const bool isNear = way.size() <= furthest && std::ranges::count(looks, screen, &Look::Screen) < most;
  if (found == looks.end() && isNear) found = looks.insert(found, {way, screen, choice, ""});
  if (found != looks.end() && found->Way == way) return " => " + screen;
  return screen != from ? " -> " + screen : "";
}

void expectTheSameForTwoTaps(const Path& way, const std::string& button, const std::string& asked) {
  Try one;
  one.goTo(way);
  const std::size_t before = one.server.Server().Questions().size();
  if (one.pressTwice(button)) {
    EXPECT_EQ(one.asked(before), asked) << "two taps on " << button << " of " << one.screen();
  }
}

// What buttons.txt should say of a look.
std::string tell(std::size_t index, std::vector<Look>& looks) {
  const Path way = looks[index].Way;
  std::string here;
  std::vector<std::string> names;
  {
    Try start;
    EXPECT_TRUE(start.goTo(way));
    looks[index].Screen = here = start.screen();
    looks[index].Choice = Try::choice();
    for (const auto& [name, button] : Try::buttons()) names.push_back(name);
    EXPECT_EQ(start.faults(), "") << here;
    CurrentScene scene;
    scene = SCENE_TYPE::HOME;
    EXPECT_TRUE(start.leadsOut()) << "from " << here << " to\n" << ScreenText();
  }
  {
    Try german;
    german.texts.SetLanguage("German");
    german.goTo(way);
    EXPECT_EQ(german.faults(), "") << here << " in German";
  }
  const bool knowsTabs = std::any_of(looks.begin(), looks.begin() + std::ptrdiff_t(index),
                                     [](const Look& look) { return look.Text.find("  bottom/") != look.Text.npos; });
  std::string text = here + '\n';
  for (const std::string& name : names) {
    if (knowsTabs && Try::isTab(name)) continue;
    std::string asked;
    {
      Try one;
      one.goTo(way);
      const std::size_t before = one.server.Server().Questions().size();
      if (!one.press(name)) continue;
      Path on = way;
      on.push_back(name);
      const std::string where = target(on, here, one, looks);
      asked = one.asked(before);
      text += "  " + name + asked + where + '\n';
    }
    if (!asked.empty()) expectTheSameForTwoTaps(way, name, asked);
  }
  return text;
}

class EveryButton : public testing::TestWithParam<std::size_t> {};

}  // namespace

TEST_P(EveryButton, DoesWhatItIsThereFor) {
  std::vector<Look> looks = knownLooks();
  if (!isWriting()) {
    const std::string known = looks[GetParam()].Text;
    EXPECT_EQ(tell(GetParam(), looks), known);
    return;
  }
  for (std::size_t i = 0; i < looks.size(); ++i) {
    const std::string text = tell(i, looks);  // this may find more looks
    looks[i].Text = text;
  }
  std::ofstream file(File);
  for (const Look& look : looks) file << look.Text;
}
INSTANTIATE_TEST_SUITE_P(Looks, EveryButton, testing::Range(std::size_t(0), knownLooks().size()));
