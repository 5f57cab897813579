#pragma once

#include "engine/Component.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/maths/Gradient.hpp"
#include "engine/physics/MeshRenderer.hpp"

// Makes the curl of a shot out of the sideways angle of its drag, in degrees.
class CurlController : public Component {
 public:
  Curve curlCurv = Curve::Linear(0, 0, 1, 1);
  float maxCurl = 22;  // what the club allows to that side
  OptionalRef<MeshRenderer> curlIndicator;
  Gradient curlIndicatorColor;
  float impactCamXoffsetMax = -0.5f;        // how far the camera slides along with the drag
  float impactCamTargetXOffsetRate = 0.1f;  // and the point that it looks at
  FIELDS(curlCurv, maxCurl, curlIndicator, impactCamXoffsetMax, impactCamTargetXOffsetRate)

  // Whole degrees; halves go to the even neighbour.
  float Evaluate(float curl);

  void OnDisable() override { Evaluate(0); }
};
