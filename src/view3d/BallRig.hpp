#pragma once

class BallRenderer;

// The parts of a view's ball where nobody has drawn any.
struct BallRig {
  static void Build(BallRenderer& ball);
};
