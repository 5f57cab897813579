#pragma once

#include <cstdint>

#include "battle/PacketHandlers.hpp"
#include "engine/Template.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"
#include "foundation/SingletonMono.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/ImgFontKeys.hpp"

class Player;
class SwingInfoEx;
class UiFollowingTarget;

// What is shown over the ball of another player whom this one watches from above: that he aims, how hard and how well
// he strikes.
class ObservingPlayerInfoView : public Component {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  Ref<UiFollowingTarget> place;
  Ref<SceneObject> aimTarget;  // the player draws the ball back
  Ref<SceneObject> drone;      // the player looks over the hole
  Ref<Image> judgementText;
  Ref<Image> terrainInfoText;  // the score in words; the ground under the ball stands on the name tag
  Ref<Image> arrow;            // as long as the stroke is hard
  float wordScale = 0.3f;
  FIELDS(place, aimTarget, drone, judgementText, terrainInfoText, arrow, wordScale)

  void SetPlayer(const Ptr<Player>& player);
  void UpdateCameraState(CAMERA_STATE state);
  void UpdateShotInfo(const SwingInfoEx& shot);
  void AllHide();

  void OnWake() override { AllHide(); }
  void OnLateFrame() override;

  // What the shots mean against the par of the hole. END for more than three over it.
  static ImgFontKeys GetImgFontFromShotIntervalToPar(std::int32_t shots, std::int32_t par);
  // Writes in a word what a player made of the hole. Where there is none, his shots are counted.
  static void ShowScore(Image& word, Label& count, std::int32_t shots);
  // Where a ball has come to rest. END where nothing is said.
  static ImgFontKeys GetImgFontFromTerrain(PinewickRTNetClass::TERRAIN_TYPE terrain);

 private:
  bool isObserving() const;
  void hideShot();
  void listen();
  void judge(ImgFontKeys word);
  void show(Image& text, ImgFontKeys word) const;
  void showArrow(float size, float angle);
  static void makeWay(Image& word, float height);

  Ptr<Player> _player;
  PinewickRTNetClass::PacketHandlers _handlers;
  Subscription _judgement, _score;
  float _judgementHeight = 0, _scoreHeight = 0;  // of the words over the ball
};

// One line that runs through its box again and again.
class ObservingPlayerIntoTextView : public Component {
 public:
  Ref<ScrollView> scroll;
  Ref<Label> infoText;
  Property<float> scrollSpeed{1};  // seconds from one end to the other
  FIELDS(scroll, infoText)

  void SetText(const std::string& text);

  void OnStart() override;
  void OnLateFrame() override;

 private:
  Tween _scrollTween;
};

// In matches of four: makes an ObservingPlayerInfoView for each other player.
class ObservingPlayerInfoController : public SingletonMono<ObservingPlayerInfoController> {
 public:
  Template<ObservingPlayerInfoView> baseItem;
  FIELDS(baseItem)

  void OnStart() override;
};
