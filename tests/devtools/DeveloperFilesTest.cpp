/*
 * Drives developer tools on a stage and checks what they show, store or write. Input goes in as
 * the tool would get it: text files in the host's folder, values set on dropdowns, taps on
 * buttons. Results are read back from files, account ids, screen points or the live camera. Where
 * a tool works over several frames, the test runs the stage before it looks. A host is declared
 * before its stage, so it outlives everything on that stage.
 */
#include <gtest/gtest.h>

#include "devtools/EditorAccountManager.hpp"
#include "devtools/FlightViews.hpp"
#include "devtools/MultiEditorConfig.hpp"
#include "devtools/SwingResultCompare.hpp"
#include "devtools/TestCamera.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/Base64.hpp"
#include "engine/ui/Canvas.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/Account.hpp"
#include "serialization/Codec.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/Flight.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "view3d/OnTheTee.hpp"

namespace {

// Changes the folder from which relative paths start, for as long as this object lives.
struct WorkIn {
  // The initializer of Before runs ahead of this body, so the old folder is noted before it
  // changes.
  explicit WorkIn(const std::filesystem::path& folder) { std::filesystem::current_path(folder); }
  // Also runs when an ASSERT leaves the test early, so later tests start from the usual folder.
  ~WorkIn() { std::filesystem::current_path(Before); }
  std::filesystem::path Before = std::filesystem::current_path();
};

std::string readText(const std::filesystem::path& file) { return std::string(AsText(ReadFile(file))); }

}  // namespace

TEST(EditorAccountManager, KeepsAccountsInAFileThatPeopleEdit) {
  RecordingHost host;
  Stage stage;
  auto& accounts = EditorAccountManager::Instance();
  // With no file yet, loading must give an empty list and not an error.
  accounts.LoadAccountList();
  EXPECT_TRUE(accounts.availableAccountList.empty());
  const auto folder = host.Folder.Path / "UserData";
  std::filesystem::create_directories(folder);
  // Mixed on purpose: a name outside ASCII, a Windows line end, and no line end after the last
  // name. A name added next must still start on its own line.
  WriteFile(folder / "AccountsData.txt", AsBytes("Zoë\r\nbob"));
  accounts.LoadAccountList();
  // Already in the file, so it must not appear a second time.
  accounts.AddNewAccount("bob");
  accounts.AddNewAccount("eve");
  // Loading again shows that the additions reached the file and not just the list in memory.
  accounts.LoadAccountList();
  EXPECT_EQ(accounts.availableAccountList, (std::vector<std::string>{"Zoë", "bob", "eve"}));
}

TEST(MultiEditorConfig, GivesEachSlotItsOwnAccount) {
  using Norvik::Account;
  RecordingHost host;
  Norvik::ProjectSettings settings;
  const UseHost<Norvik::ProjectSettings> use(settings);
  Stage stage;
  auto& slots = stage.Make<MultiEditorConfig>();
  Account::SetAccountId("mine", Account::NorvikAccountType::Guest);
  // Server 1 and slot 3 together give the key GOLF_ID_QA_SLOT3.
  slots.Server->SetValue(1);
  slots.Slot->SetValue(3);
  EXPECT_EQ(slots.MakeAccountKey(), "GOLF_ID_QA_SLOT3");
  // Nothing has been kept for slot 3 yet, so the id for a new account is used.
  slots.selectButton->Tap();
  EXPECT_EQ(Account::GetAccountId(), settings.accountIdToCreate);
  // This id is set while slot 3 is in use, so slot 0 must still return "mine".
  Account::SetAccountId("another", Account::NorvikAccountType::Guest);
  slots.Slot->SetValue(0);
  slots.selectButton->Tap();
  EXPECT_EQ(Account::GetAccountId(), "mine");
  slots.Slot->SetValue(3);
  slots.removeButton->Tap();
  slots.selectButton->Tap();
  EXPECT_EQ(Account::GetAccountId(), settings.accountIdToCreate);
}

TEST(SwingResultCompare, FindsTheHoleInAFileName) {
  // The hole is the number between the last underscore and the extension: "A_B_1005.txt" gives
  // 1005. Without an underscore, or with something other than digits after it, the answer is -1.
  const std::pair<const char*, int> cases[] = {
      {"A_1012.txt", 1012}, {"A_B_1005.txt", 1005}, {"1005.txt", -1}, {"A_x.txt", -1}, {"", -1}, {".txt", -1}};
  for (const auto& [name, hole] : cases) EXPECT_EQ(SwingResultCompare::HoleFromFileName(name), hole) << name;
}

TEST(SwingResultCompare, TellsWhichDevicesFlyTheSame) {
  RecordingHost host;
  Stage stage;
  flight::World world;
  UseSampleContent();
  const WorkIn work(host.Folder.Path);
  stage.Add<BallPhysics>();
  auto& simulator = stage.Make<golf::Simulator>();
  golf::Simulator::SetViewer(simulator, nullptr);
  SwingInfoEx swing;
  world.Aim(swing, 120);
  // The shot has to come first, because the record below takes its end position from the
  // trajectory this fills.
  simulator.Shot(swing);
  PinewickRTNetClass::SwingInfo record = swing;
  record.resultPos = simulator.mTrajectoryData->ResultPos();
  const std::string same = ToBase64(Encode(record));
  // A shift of 0.0001 is enough to count as another flight, so the tablet gets no result file.
  record.resultPos.x += 0.0001f;
  const std::string other = ToBase64(Encode(record));
  // The last device's name leads out of the folder; the last swing has none.
  const std::string text = same + "\nphone\n" + other + "\ntablet\nrubbish\nphone\n" + same + "\nphone\n" + same +
                           "\n/../../../stolen\n" + same;
  std::filesystem::create_directories("Diff");
  WriteFile("Diff/1001.txt", AsBytes(text));

  const auto infos = SwingResultCompare::ReadData("Diff/1001.txt");
  // Lines alternate between a swing and its device. Of six swings, the last has no device and is
  // dropped; the unreadable one is still among the five.
  ASSERT_EQ(infos.size(), 5);
  simulator.StartRoutine(SwingResultCompare::CompareSwing(infos, 1001));
  stage.Frames(10);
  // The phone has three entries, but the unreadable one is left out, which leaves two lines.
  EXPECT_EQ(readText("Diff/RESULT/1001_phone.txt"), same + "\n" + same + "\n");
  // Each slash of the device's name becomes an underscore, which keeps the file inside RESULT.
  EXPECT_TRUE(std::filesystem::exists("Diff/RESULT/1001__.._.._.._stolen.txt"));
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator("Diff/RESULT"), {}), 2);
}

// Each framing has both ends of the way on the screen.
TEST(TestCamera, ShowsBothEndsOfTheWay) {
  RecordingHost host;
  host.Facts.ScreenWidth = 720;
  host.Facts.ScreenHeight = 1280;
  Stage stage;
  auto& test = stage.Make<TestCamera>();
  test.mCamera = stage.Add<Camera>();
  test.mSrc = SceneObject::Create("ball");
  test.mDst = SceneObject::Create("pin");
  test.mSrc->SetPosition({10, 2, 20});
  test.mDst->SetPosition({10, 2, 220});
  test.mTopLeft = {0.5f, 0.1f};
  for (int i = 1; i < int(test.framing->Options().size()); ++i) {
    const std::string& framing = test.framing->Options()[std::size_t(i)];
    test.framing->SetValue(i);
    for (const auto& end : {test.mSrc, test.mDst}) {
      const Vector3 seen = test.mCamera->WorldToScreenPoint(end->Position());
      // A point behind the camera can still have x and y within the screen, so depth is checked
      // first.
      EXPECT_GT(seen.z, 0) << framing << ' ' << end->Name();
      // The limits are the host's 720 by 1280 screen, with one pixel of tolerance in height.
      EXPECT_TRUE(seen.x >= 0 && seen.x <= 720 && seen.y >= -1 && seen.y <= 1281)
          << framing << ' ' << end->Name() << ' ' << seen.x << ' ' << seen.y;
    }
  }
}

TEST(FlightViews, ShowTheFlightAgainWhenTheBoardIsOpenedAgain) {
  OnTheTee tee;
  auto& panel = tee.stage.Make<FlightViews>();
  // Lets two frames pass so that a change of state has reached the live camera before it is read.
  const auto shown = [&] {
    tee.stage.Frames(2);
    return tee.cameras.mStateDrivenCamera->Live();
  };
  panel.from->SetValue(1);
  const auto aside = shown();
  panel.SetActive(false);
  // Moves the cameras elsewhere while the panel is hidden, so the view at the end must come from
  // opening it again.
  tee.cameras.Play(OnTheTee::CAMERA_STATE::PUTTING);
  EXPECT_NE(shown(), aside);
  panel.SetActive(true);
  EXPECT_EQ(shown(), aside);
}
