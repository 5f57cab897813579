#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/Ptr.hpp"
#include "engine/Routine.hpp"
#include "engine/Scenes.hpp"
#include "engine/Signal.hpp"
#include "protocol/SceneType.hpp"

namespace PinewickRTNetClass {
struct GolfDataBase;
}
namespace NorvikGame {
struct Protocol;
}
namespace golf {
class ISceneWebProcessor;
}

// A state of the game: title, home, a match. SceneControler makes each once, and calls its operations in the order in
// which they stand here every time the player comes by. A state registers itself in its own source file:
//
//   SCENE_STATE(SceneHome, HOME)
class SceneBase {
 public:
  virtual ~SceneBase() = default;

  virtual SCENE_TYPE GetSceneType() const = 0;
  virtual void OnInit() {}  // once
  virtual void OnEnter() { ChangeBg(); }
  virtual Routine LoadScene(std::string name, SceneMode mode);
  virtual void OnLoad() {}
  virtual Routine WaitReady();
  virtual void OnReady();
  virtual Routine WaitFinishReady();
  virtual void OnFinishReady() { WhenOnReadyFinished.Raise(); }
  virtual void OnExit();

  // Whether the state's screen stands already, so that nothing has to be covered on the way.
  virtual bool HasScreen() const { return true; }
  // The back key, when no screen has taken it. False when the state has no use for it either.
  virtual bool OnBackKey() { return false; }

  // Battle packets, one after the other. One that can't be processed yet waits.
  virtual bool CanProcess(const Ptr<PinewickRTNetClass::GolfDataBase>&) { return true; }
  virtual void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>&) {}
  // The connection to the battle server was lost.
  virtual void OnDisconnected();

  // An answer of the game server, by the number of its request, for states that don't want a processor of their own.
  virtual void ProcessWebPacket(std::int32_t) {}
  // A request to the common server has used up its attempts.
  virtual void OnDisconnectedWebServer(const Ptr<NorvikGame::Protocol>&) {}

  Signal<> WhenOnReady;
  Signal<> WhenOnReadyFinished;
  Signal<SCENE_TYPE> WhenSceneExit;

  // Whether the way to this state is covered by the mask. Otherwise a picture of the old screen stands still.
  bool ShowLoading() const;
  void ChangeBg() const;
  // Hears of the requests to the game server, from now until the exit.
  void SetWebClient(Ptr<golf::ISceneWebProcessor> processor);
  void RemoveWebClinet() { _webEvents.Clear(); }

  using Maker = Ptr<SceneBase> (*)();
  static std::map<SCENE_TYPE, Maker>& Registered();

 protected:
  // The battle server lets the player back into his match: first what its tour lacks is downloaded.
  static void PatchMatchToRejoin(const Ptr<PinewickRTNetClass::GolfDataBase>& packet);

  // Hears of answers from OnReady on, also when it is set while the state loads.
  Ptr<golf::ISceneWebProcessor> mWebProcessor;

 private:
  void addWebClient();

  Subscriptions _webEvents;
};

#define SCENE_STATE(Class, Type)                             \
  [[maybe_unused]] static const bool is##Class##Registered = \
      SceneBase::Registered().emplace(SCENE_TYPE::Type, []() -> Ptr<SceneBase> { return Ptr<Class>::Make(); }).second;
