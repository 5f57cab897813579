#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/maths/Vector.hpp"
#include "engine/physics/MeshRenderer.hpp"
#include "engine/shows/TrailRenderer.hpp"
#include "engine/ui/Camera.hpp"

// Things on the course that are to look equally large from everywhere. Where no camera is set, that of the view on the
// full screen counts.

class SizedByCamera : public Component {
 public:
  OptionalRef<Camera> cam;
  FIELDS(cam)

 protected:
  Ref<Camera> camera() const;  // none before there is a view
  float away() const;          // from the camera
};

// Keeps the points of a guide as wide as they are at a distance.
class BallGuideThicknessUpdater : public SizedByCamera {
 public:
  float mMinDistance = 50;  // points nearer than that stay as they are
  float mMostWide = 0;      // as a share of the distance, so to the eye; 0: no limit
  // Nearer ones grow sheer, so that nothing hides the view of a camera that passes; 0: none do.
  float mFadeDistance = 0;
  OptionalRef<TrailRenderer> mGuide;
  FIELDS_OF(SizedByCamera, mMinDistance, mMostWide, mFadeDistance, mGuide)

  void OnEnable() override;
  void OnDisable() override { _points.End(); }

 private:
  void resize() const;
  Subscription _points;
};

// Fills a constant share of the screen's width.
class FixedScaler : public SizedByCamera {
 public:
  OptionalRef<MeshFilter> mMeshFilter;
  float mDefaultScreenWidthRate = 0.1f;
  FIELDS_OF(SizedByCamera, mMeshFilter, mDefaultScreenWidthRate)

  void SetMeshFilter(const Ref<MeshFilter>& filter);
  void OnWake() override { SetMeshFilter(mMeshFilter); }
  void OnFrame() override;

 private:
  Vector3 _bound;  // the scale that the object had at first
};

// A line whose ends are as thick to the eye as near by.
class LineWidthRelativeToCamera : public SizedByCamera {
 public:
  OptionalRef<TrailRenderer> line;
  float width = 1;  // hundredths of the distance
  FIELDS_OF(SizedByCamera, line, width)

  void OnLateFrame() override;
};

class ScalerByCameraDistance : public SizedByCamera {
 public:
  float FixedSize = 0.0003f;  // a metre away
  float minSize = 0.002644331f;
  FIELDS_OF(SizedByCamera, FixedSize, minSize)

  void OnLateFrame() override;
};

// Grows with the distance from the plane in which the camera stands; behind it nothing changes.
class ScaleRelativeToCamera : public SizedByCamera {
 public:
  float objectScale = 1;
  FIELDS_OF(SizedByCamera, objectScale)

  void SetScale(float scale);
  void OnWake() override;
  void OnLateFrame() override;

 private:
  Vector3 _initialScale = Vector3::One();
};
