#include "app/Rival.hpp"

#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <ctime>
#include <sstream>

#include "app/Hands.hpp"
#include "app/Show.hpp"
#include "engine/Runtime.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "screens/results/SceneResult.hpp"
#include "shot/SimulatorManager.hpp"
#include "ui/SceneControler.hpp"

void Rival::wake(const std::string& gateUrl) {
  if (_process && _process->IsRunning()) return;
  _process.emplace(std::vector<std::string>{"--rival", "--server", gateUrl, "--pace", std::to_string(_pace)},
                   "rival.txt");
}

void Rival::Wake(const std::string& gateUrl) {
  const std::scoped_lock lock(_lock);
  wake(gateUrl);
}

bool Rival::Is(std::int64_t player) {
  const std::scoped_lock lock(_lock);
  return isKnown() && player == _player;
}

bool Rival::IsHome() {
  const std::scoped_lock lock(_lock);
  return isKnown();
}

bool Rival::isKnown() {
  if (_player == 0 && _process && _process->HasSaid()) _process->Receive(&_player, sizeof _player);
  return _player != 0;
}

bool Rival::Invite(std::int32_t mode, std::int32_t tour, const std::string& gateUrl) {
  const std::scoped_lock lock(_lock);
  wake(gateUrl);
  if (!isKnown()) return false;
  const std::string order =
      std::to_string(mode) + " " + std::to_string(tour) + " " + std::to_string(std::time(nullptr)) + "\n";
  return _process->Send(order.data(), order.size());
}

// --- In the other process

namespace {

// Takes the next order that has come in, without waiting for one.
bool takeOrder(std::string& line) {
  static std::string text;
  pollfd input{OtherProcess::Line, POLLIN, 0};
  std::array<char, 64> bytes{};
  while (::poll(&input, 1, 0) > 0) {
    const auto count = ::read(OtherProcess::Line, bytes.data(), bytes.size());
    if (count <= 0) return false;
    text.append(bytes.data(), std::size_t(count));
  }
  const std::size_t end = text.find('\n');
  if (end == text.npos) return false;
  line = text.substr(0, end);
  text.erase(0, end + 1);
  return true;
}

constexpr std::array Names{"Robin", "Kim", "Alex", "Sasha", "Jamie", "Charlie", "Toni", "Noor"};

bool hasName() { return std::ranges::find(Names, TheUser().Nickname().OrEmpty()) != Names.end(); }

// Gives the rival a name and a face before anybody meets him, and that may be in his first match. He keeps them for
// good.
void introduce() {
  static bool isDone = false;
  if (isDone || TheUser().Nickname().OrEmpty().empty()) return;
  isDone = true;
  if (hasName()) return;
  const std::int32_t chosen = Random(std::uint64_t(std::time(nullptr))).Range(0, std::int32_t(Names.size()));
  ClientNetworkManager::RequestChangePhotoReq(chosen + 1);
  ClientNetworkManager::SendChangeNickName(Names[std::size_t(chosen)]);
}

}  // namespace

Subscription Rival::KeepPace(Show& show) {
  return Runtime::Current().Input.Subscribe([&show, pace = show.Pace(), fast = std::max(show.Pace(), 10)] {
    const auto& scenes = SceneControler::Instance();
    if (!scenes) return show.SetPace(fast);
    if (scenes->curScene() == SCENE_TYPE::TUTORIAL_SINGLE || Hands::IsAtHome()) introduce();
    const SceneResult::Packet& end = SceneResult::lastEndGame;
    const bool isTied = scenes->curScene() == SCENE_TYPE::RESULT && end && !end->bReward;
    if (isTied) return show.SetPace(pace);  // the rival thinks about the stake
    if (scenes->curScene() != SCENE_TYPE::GAME) return show.SetPace(Hands::IsAtHome() ? 1 : fast);
    // The rival sees another player's shot later than that player himself. He watches it faster, or he would keep him
    // waiting.
    const auto views = SimulatorManager::Instance();
    const bool isWatching = views && !views->IsMyPlayerFocusing();
    show.SetPace(isWatching ? std::min(2 * pace, fast) : pace);
  });
}

void Rival::Play(Show& show) {
  constexpr float longestSearch = 60, longestMatch = 3600;
  // Seconds that a player waits for the rival whom he has invited.
  constexpr std::time_t longestWait = 2;
  ClientNetworkManager& network = TheNetwork();
  PersonalUserData& user = TheUser();
  Random moods(std::uint64_t(std::time(nullptr)));  // otherwise the rival would play each evening as the one before
  Hands hands(show, std::uint64_t(std::time(nullptr)));
  hands.PlayUntil([&] { return bool(user.GolfBag); }, longestSearch);  // the home screen asks for the bag
  const std::int64_t player = user.UID();
  SendAll(OtherProcess::Line, &player, sizeof player);
  hands.PlayUntil(&hasName, longestSearch);
  while (true) {
    std::string order;
    if (!takeOrder(order)) {
      show.NextFrame();
      continue;
    }
    std::int32_t mode = 0, tour = 0;
    std::time_t sent = 0;
    std::istringstream(order) >> mode >> tour >> sent;
    if (std::time(nullptr) - sent > longestWait) continue;  // the match has begun without the rival
    hands.Clumsiness = moods.Range(1.5f, 3.5f);             // a rival who never misses is no fun to play with
    network.gameMode = PinewickCommon::ZRGameMode(mode);
    network.RequestBattleServerConnect(tour);
    const auto hasLeft = [&] {
      hands.Tap("yesButton");  // agrees to the download of a course
      return !Hands::IsAtHome();
    };
    hands.PlayUntil(hasLeft, longestSearch);
    hands.GoHome(longestMatch);
  }
}
