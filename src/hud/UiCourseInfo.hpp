#pragma once

#include <cstdint>

#include "engine/RoutineSlot.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/SceneType.hpp"

class Animator;

// The picture and ribbon of a tour, or of a kind of match, on the banners that name it. Empty where it has none.
struct TourTheme {
  Sprite Picture, Ribbon;

  static TourTheme Of(PinewickCommon::ZRGameMode mode, std::int32_t tour);
};

// The banner of the matching and of the result screen: the tour, the prize, and after a match the hole.
class UiCourseInfo : public Component {
 public:
  Ref<Image> tourTheme, ribbon;
  Ref<Label> holeInfoText, parCountText;
  Ref<SceneObject> holeAndParParent;
  Ref<Label> prizeParam;
  Ref<Animator> directionAnimator;  // "NearPinEnter" when a tie leads there
  Sprite challengeSprite{"MODE_NAME_CHALLENGE"}, NearpinChallengeSprite{"MODE_NAME_NEARPIN_CHALLENGE"};
  float prizeDirectionTime = 1, prizeWaitTime = 1.5f;  // seconds in which the prize is counted, and before that
  bool useTournamentPositOption = false;               // stands lower in tournaments
  FIELDS(tourTheme, ribbon, holeInfoText, parCountText, holeAndParParent, prizeParam, directionAnimator,
         challengeSprite, NearpinChallengeSprite, prizeDirectionTime, prizeWaitTime, useTournamentPositOption)

  void Initialize(SCENE_TYPE scene, PinewickCommon::ZRGameMode mode, std::int32_t tour, std::int32_t hole,
                  std::int32_t par);
  void SetPrizeText(std::int32_t prize, bool useDirection);
  void SetAccumulatePrizeText(std::int32_t prize);
  Vector3 GetPrizeTextPos() const { return prizeParam->Object().Position(); }

 private:
  void showPrize(std::int32_t prize) const;
  Routine countPrize(std::int32_t prize);

  std::int32_t _totalPrize = 0;
  bool _isPaid = false;
  RoutineSlot _counting;
};
