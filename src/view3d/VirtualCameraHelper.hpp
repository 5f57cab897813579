#pragma once

#include "engine/RoutineSlot.hpp"
#include "engine/SceneObject.hpp"
#include "engine/cameras/CameraBodies.hpp"
#include "protocol/BattleEnums.hpp"

// Says to which camera state a virtual camera belongs, and places it.
class VirtualCameraHelper : public Component {
 public:
  using CAMERA_STATE = PinewickRTNetClass::CAMERA_STATE;

  CAMERA_STATE mType = CAMERA_STATE::COUNT;  // COUNT: of none
  int mMixIndex = 0;                         // among the children of a mixing camera
  FIELDS(mType, mMixIndex)

  int MixIndex() const { return mMixIndex; }
  CAMERA_STATE CameraType() const { return mType; }
  Ref<VirtualCamera> Camera() const { return _camera; }
  Ref<::Transposer> Transposer() const { return Object().Get<::Transposer>(); }

  // --- Place. Both turn the offset to the target into the heading of a direction; one also goes to the source.
  void RotateTo(Vector3 source, Vector3 direction);
  void RotateAndMove(Vector3 source, Vector3 direction);
  void MoveToCamera(Vector3 position);
  void SetCameraOffset(Vector3 offset);
  void ChangeTransposerOffset(Vector3 offset);
  void SetPose(const CameraPose& pose);

  // The origin without a camera or a transposer.
  Vector3 FollowPos() const;
  Vector3 GetTargetPos() const;
  Vector3 GetFirstTargetOffset() const { return _firstTargetOffset; }

  // --- Field of view, in degrees
  float GetFov() const { return _camera ? _camera->Lens.FieldOfView : 0; }
  void ChangeFov(float value);
  // Narrows the angle of view from the first one to a share of it.
  void StartFovDecrease(float share, float seconds) { changeFov(_originFov, _originFov * share, seconds); }
  void ChangeFovToDefault(float seconds) { changeFov(GetFov(), _originFov, seconds); }
  void ChangeFovToDefault() { ChangeFov(_originFov); }

  void OnWake() override;

 private:
  void turnOffset(Vector3 direction);
  void changeFov(float from, float to, float seconds);
  Routine fovChange(float from, float to, float seconds);

  Ref<VirtualCamera> _camera;
  Vector3 _firstTargetOffset;  // of the camera from its target; all turns start from it
  float _originFov = 0;
  RoutineSlot _fovDirectionRoutine;
};

// Lifts the picture of a virtual camera over the ground.
class CameraOffsetter : public CameraCorrection {
 public:
  Vector3 m_Offset;  // in the camera's directions
  FIELDS(m_Offset)
  void Correct(CameraPose& pose) const override { pose.Position = pose.Position + pose.Rotation * m_Offset; }
};
