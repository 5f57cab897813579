#pragma once

#include <map>
#include <string>
#include <string_view>

#include "foundation/SingletonMono.hpp"
#include "ui/SceneBase.hpp"

namespace NorvikGame {
struct Protocol;
}

// Changes between the states of the game, one change at a time. Every state exists once, for as long as this does.
class SceneControler : public SingletonMono<SceneControler> {
 public:
  struct SceneHolder {
    SCENE_TYPE mType = SCENE_TYPE::COUNT;  // COUNT: none
    std::string mName;                     // of the loaded scene in which the state plays
    Ptr<SceneBase> mScene;
    bool mComplete = false;  // entered and loaded
  };

  // The only way to another state. While a change runs this does nothing: wait for !IsChangeProcess() first.
  //
  // With `unload` the way leads through `loadType`, normally EMPTY, and a scene is loaded: the one named, or the one
  // that belongs to the type. Otherwise the loaded scene stays and the old state is not left.
  void SetNextScene(SCENE_TYPE type, std::string sceneName = "", SCENE_TYPE loadType = SCENE_TYPE::EMPTY,
                    bool unload = true, bool fadeEffectOn = true);
  bool IsChangeProcess() const { return _isChanging; }

  SCENE_TYPE curScene() const { return mCurSceneHolder.mType; }
  static bool IsIn(SCENE_TYPE type) { return Instance() && Instance()->curScene() == type; }
  // Empty for a type without a state, or with one of another class.
  Ptr<SceneBase> GetScene(SCENE_TYPE type) const;
  template <class T>
  Ptr<T> GetScene(SCENE_TYPE type) const {
    return GetScene(type).template As<T>();
  }
  template <class T>
  Ptr<T> GetSceneCurrent() const {
    return mCurSceneHolder.mScene.template As<T>();
  }
  // The scene that belongs to a type; empty for none.
  static std::string_view SceneNames(SCENE_TYPE type);

  // --- Battle packets go to the current state, and wait while there is a change
  using Packet = Ptr<PinewickRTNetClass::GolfDataBase>;
  bool CanProcess(const Packet& packet) const;
  void ProcessPacket(const Packet& packet);
  void OnDisconnect();

  // The common server can't be reached to hand out something that was paid for.
  void OnDisconnectWebServer(const Ptr<NorvikGame::Protocol>& request);

  // The last step on the way into a state.
  static void CallOnFinishReady(const Ptr<SceneBase>& scene);

  // --- A second state, loaded beside the current one and changed to later
  void MakeReserve(SCENE_TYPE type, std::string sceneName);
  void ActiveReserve();
  Routine DeleteReserve() { return unLoad(_reserveSceneHolder, true); }

  void OnWake() override;
  void OnStart() override;

  SceneHolder mCurSceneHolder;

 private:
  Routine changeScene(SCENE_TYPE type, std::string sceneName, SCENE_TYPE loadType, RoutineHandle before);
  Routine changeSceneWhithoutLoad(SCENE_TYPE type, std::string sceneName);
  Routine makeReady(SceneHolder& holder);
  Routine activateReserve();

  Routine loadAsync(SceneHolder& holder, SCENE_TYPE type, SceneMode mode, std::string name);
  Routine unLoad(SceneHolder& holder, bool needUnLoadScene);
  void enter(SceneHolder& holder, SCENE_TYPE type, std::string name);

  std::map<SCENE_TYPE, Ptr<SceneBase>> _scenes;
  SceneHolder _reserveSceneHolder;
  bool _isChanging = false;
  RoutineHandle _change;  // the last change; runs on until the mask is gone
};
