#pragma once

#include <gtest/gtest.h>

#include "engine/ui/ScreenText.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "gameclient/ServiceGolf.hpp"
#include "gameclient/WebProcessors.hpp"
#include "peers/PlayerServer.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenu_Home.hpp"
#include "support/HttpAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/SampleContent.hpp"
#include "support/Stage.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneBases.hpp"
#include "ui/UIManager.hpp"
#include "ui/ViewModelContainer.hpp"

// The home screen as it is drawn, and a game server that knows the player. The server's clock stands still: its offers
// of the day would end in the midst of a test.
struct HomeTest : testing::Test {
  using SelectDepth = UiMenu_HomeModel::SelectDepth;
  using ZRGameMode = PinewickCommon::ZRGameMode;

  HomeTest() {
    host.Folders.Content = "content";
    host.Assets = ::Assets(host.Folders);
    UseSampleContent();
    http.Servers["http://game/"] = [this](const HttpQuestion& question) { return server.Server().Reply(question); };
    Pinewick::ServiceGolf::ServerUrl = "http://game/";
    stage.Make<UIManager>();
    stage.Make<PopupManager>();
    stage.Make<CommonResourceContainer>();
  }
  ~HomeTest() override { PlayerServer::StoppedAt = 0; }

  // Opens the home screen for a player as the server keeps him.
  void open(const KeptPlayer& player = {}) {
    server.SetPlayer(player);
    network.InitializeGameServer({});
    stage.Frames(5);
    if (_home) _home->Destroy();
    stage.Frames();
    _home = Copy(*Templates::Find("Home"), nullptr);
    stage.Seconds(1);
  }
  UiMenu_Home& tab() const { return *UiMenu_Home::Instance(); }
  UiHomeMenuSelector& menu() const { return *UiHomeMenuSelector::Instance(); }
  UiMenu_HomeModel& model() const { return *TheModels().SafeResolve<UiMenu_HomeModel>(); }
  // Finds a button by its text or the name of its object; the last one that is on show.
  Button& button(std::string_view name) const {
    Ref<Button> found;
    for (const Ref<Button>& one : SceneObject::FindAll<Button>()) {
      bool fits = one->Name() == name;
      for (const Ref<Label>& label : one->Object().All<Label>()) fits |= label->Text() == name;
      if (fits) found = one;
    }
    if (!found) throw std::runtime_error("no button " + std::string(name) + " on\n" + ScreenText());
    return *found;
  }
  bool sees(std::string_view text) const { return ScreenText().find(text) != std::string::npos; }
  void tap(std::string_view name) {
    button(name).OnTap();
    stage.Seconds(2);
  }

  RecordingHost host;
  Localization texts;
  UseHost<Localization> useTexts{texts};
  Stage stage;
  HttpAtHand http;
  const std::int64_t now = PlayerServer::StoppedAt = 1'800'000'000;
  PlayerServer server{"content", {}, 1234};
  ClientNetworkManager& network = TheNetwork();
  PersonalUserData& user = TheUser();
  golf::WebProcessorHome home;
  Subscription scene =
      network.RegisterWebClientProcessingEvent([this](const auto& one) { home.WebPacketProcess(one); });

 private:
  Ref<SceneObject> _home;
};
