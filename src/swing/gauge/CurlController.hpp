#pragma once

#include "engine/Component.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/maths/Gradient.hpp"

class TwoPointTrailLinker;

// Makes the curl of a shot out of the sideways angle of its drag, in degrees.
class CurlController : public Component {
 public:
  Curve curlCurv = Curve::Linear(0, 0, 1, 1);
  float maxCurl = 22;  // the most that the club allows to the side of the drag
  OptionalRef<TwoPointTrailLinker> curlIndicator;
  // By the share of all the curl that there is.
  Gradient curlIndicatorColor{{{0, {0.97f, 0.67f, 0.12f, 1}}, {0.6f, {1, 0.42f, 0.37f, 1}}}};
  float impactCamXoffsetMax = -0.5f;        // how far the camera slides along with the drag
  float impactCamTargetXOffsetRate = 0.1f;  // the same for the point that the camera looks at
  FIELDS(curlCurv, maxCurl, curlIndicator, curlIndicatorColor, impactCamXoffsetMax, impactCamTargetXOffsetRate)

  // Whole degrees; halves go to the even neighbour.
  float Evaluate(float curl);

  void OnDisable() override { Evaluate(0); }
};
