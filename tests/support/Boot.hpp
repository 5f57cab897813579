#pragma once

#include "engine/text/Localization.hpp"
#include "engine/ui/Button.hpp"
#include "foundation/config/GlobalConfig.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "peers/AccountServer.hpp"
#include "peers/Store.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "sdk/CommonDialogs.hpp"
#include "sdk/TextFile.hpp"
#include "startup/BootScene.hpp"  // the files of the first scenes name classes of startup
#include "support/HttpAtHand.hpp"
#include "support/PatchServerAtHand.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"
#include "tables/text/ContentPack.hpp"
#include "ui/SceneControler.hpp"

// The program from its first scene on, with all servers that it meets on its way:
//
//   Boot boot;
//   boot.Until([&] { return boot.IsIn(SCENE_TYPE::HOME); });
class Boot {
 public:
  explicit Boot(const std::string& firstScene = "ExpansionFile") {
    settings.firstScene = firstScene;
    player.ClientBitFlags = Number(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
    host.Folders.Content = "content";
    host.Assets = ::Assets(host.Folders);
    Norvik::TextFile::BuildIn("content");
    static const ContentPack pack("content");
    patches.Publish({pack.Bundles.begin(), pack.Bundles.end() - 1});
    Announce({});
    http.Servers[accounts.Url()] = [this](const HttpQuestion& question) { return accounts.Server().Reply(question); };
    http.Servers["http://game/"] = [this](const HttpQuestion& question) { return game.Reply(question); };
    game.On<PinewickGame::HandshakeReq>([this](const auto&) {
      const auto answer = Ptr<PinewickGame::HandshakeRes>::Make();
      game.GiveKey(*answer);
      return answer;
    });
    game.On<PinewickGame::AliveReq>([](const auto&) { return Ptr<PinewickGame::AliveRes>::Make(); });
    game.On<PinewickGame::ShortUserDataLoadReq>(
        [this](const auto&) { return Ptr<PinewickGame::ShortUserDataLoadRes>::Make(player); });
    game.On<PinewickGame::ShopCashProductsToReceiveReq>(
        [](const auto&) { return Ptr<PinewickGame::ShopCashProductsToReceiveRes>::Make(); });
    game.On<PinewickGame::UserDataLoadReq>([](const auto&) { return Ptr<PinewickGame::UserDataLoadRes>::Make(); });
    Scenes::Load(firstScene);
    stage.Frames(3);
    GlobalConfig::Instance()->GameServer.Address = accounts.GateUrl();
  }

  // Sets what the gate says of the service; the addresses are filled in.
  void Announce(AccountServer::Service service) {
    service.GameUrl = "http://game/";
    service.PatchUrl = PatchServerAtHand::Address;
    accounts.Announce(std::move(service));
  }
  // Runs the program until something has happened. False when that takes more than a minute.
  bool Until(const std::function<bool()>& happened) {
    for (int i = 0; i < 3000 && !happened(); ++i) stage.Frames();
    return happened();
  }
  bool IsIn(SCENE_TYPE scene) const {
    const auto& scenes = SceneControler::Instance();
    return scenes && scenes->curScene() == scene && !scenes->IsChangeProcess();
  }
  void Tap(std::string_view button) { SceneObject::Find(button)->Get<Button>()->OnTap(); }
  // Taps the last button that can be pressed, as a player does who wants to go on. False when there is none.
  bool TapAnything() {
    Ref<Button> last;
    for (const Ref<Button>& button : SceneObject::FindAll<Button>()) {
      if (button->IsInteractable()) last = button;
    }
    if (!last) return false;
    last->OnTap();
    return true;
  }

  RecordingHost host;
  Norvik::ProjectSettings settings;
  UseHost<Norvik::ProjectSettings> useSettings{settings};
  Localization texts;
  UseHost<Localization> useTexts{texts};
  Stage stage;
  HttpAtHand http;
  Store store{{{"golf.gem.1", 0.99f}}};
  UseHost<InAppBilling> useStore{store};
  AccountServer accounts;
  GameServer game;
  PinewickGame::ShortUserDataLoadRes player;
  PatchServerAtHand patches;
};
