#pragma once

#include "hud/ImageFontManager.hpp"
#include "hud/TimeLineHoleIn.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "round/TimeLineHoleIntro.hpp"
#include "shot/ShotReports.hpp"
#include "sim/BallPhysics.hpp"
#include "sim/FactorModelREF.hpp"
#include "view3d/ParticleManager.hpp"

// What a match brings to every hole: the flight of balls, effects, cut scenes, banners, large words.
class MatchStage : public Component {
 public:
  Ref<BallPhysics> flight;
  Ref<FactorModelREF> referenceFactors;
  Ref<ParticleManager> particles;
  Ref<TimeLineHoleIntro> holeIntro;
  Ref<TimeLineHoleIntroOneOnOne> holeIntroOneOnOne;
  Ref<TimeLineHoleIntroBrisaen> holeIntroBrisaen;
  Ref<TimeLineHoleIn> holeIn;
  Ref<TimeLineTurnOver> turnOver;
  Ref<ImageFontManager> imageFonts;
  Ref<NtSetupLogger> setupLog;
  FIELDS(flight, referenceFactors, particles, holeIntro, holeIntroOneOnOne, holeIntroBrisaen, holeIn, turnOver,
         imageFonts, setupLog)
};
