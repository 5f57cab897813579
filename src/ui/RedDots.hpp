#pragma once

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// A badge: a number or "new" on a red or green dot. It is on show while its number is above 0.
class UiBasicRedDot : public Component {
 public:
  Sprite redSprite{"reddot"};
  Sprite greenSprite{"greendot"};
  Ref<Image> bgFrame;
  Ref<Label> numText;
  FIELDS(redSprite, greenSprite, bgFrame, numText)

  void Initialize(int count, bool useNew = false, bool isGreenDot = false);
  bool ActiveCheck();
  void SetRedDotBg(bool isGreenDot) { bgFrame->Sprite = isGreenDot ? greenSprite : redSprite; }
  const Property<int>& whenCurrentRedDotNumChanged() const { return _currentRedDotNum; }
  int reddotNum = 0;

  void OnWake() override { bgFrame->TakesTouches = false; }  // the button below the badge takes them
  void OnStart() override { ActiveCheck(); }

 private:
  Property<int> _currentRedDotNum;
};

class UiBasicRedDotParticle : public Component {
 public:
  Ref<SceneObject> reddotParticle;
  bool useParticle = false;
  FIELDS(reddotParticle, useParticle)
  void OnEnable() override { reddotParticle->SetActive(useParticle); }
};
