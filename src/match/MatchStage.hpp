/*
 * Bundles references to the cut scenes, banners and image fonts of a hole in one component, so
 * that match code can reach them together.
 */
#pragma once

#include "match/ImageFontManager.hpp"
#include "match/ShotReports.hpp"
#include "match/TimeLineHoleIn.hpp"
#include "match/TimeLineHoleIntro.hpp"
#include "match/TimeLineTurnOver.hpp"

// What a match brings to every hole: cut scenes, banners, large words.
class MatchStage : public Component {
 public:
  Ref<TimeLineHoleIntro> holeIntro;
  Ref<TimeLineHoleIntroOneOnOne> holeIntroOneOnOne;
  Ref<TimeLineHoleIntroBrisaen> holeIntroBrisaen;
  Ref<TimeLineHoleIn> holeIn;
  Ref<TimeLineTurnOver> turnOver;
  Ref<ImageFontManager> imageFonts;
  Ref<NtSetupLogger> setupLog;
  // Repeats each reference above; a new field doesn't enter this list by itself.
  FIELDS(holeIntro, holeIntroOneOnOne, holeIntroBrisaen, holeIn, turnOver, imageFonts, setupLog)
};
