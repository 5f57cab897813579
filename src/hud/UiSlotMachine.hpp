#pragma once

#include <cstdint>
#include <vector>

#include "engine/Template.hpp"
#include "engine/maths/Curve.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Sprite.hpp"

class UiGolfUserProfile;
namespace PinewickRTNetClass {
struct ZRPlayerInfo;
}

// One place of the reel, with a player's picture.
class SlotMachineSlot : public Component {
 public:
  Ref<UiGolfUserProfile> uiGolfUserProfile;
  FIELDS(uiGolfUserProfile)

  void SetSprite(const Sprite& face);
  float Height() const;
};

// A reel of players' pictures. It rolls down without end until it stops on a player.
class UiSlotMachine : public Component {
 public:
  ENUM_MEMBER(State, std::int32_t, Init, Moveing, Stop, StopStart)

  Ref<SceneObject> slotParents;
  Template<SlotMachineSlot> slotTemplate;
  Ref<Label> nameText, trophyText;  // of the player
  Ref<Image> trophyFrame;           // beside the player's trophies
  Ref<SceneObject> entreeFeeObject;
  Ref<Label> entreeFeeText;
  float rotateSpeed = 1100;  // units a second
  FIELDS(slotParents, slotTemplate, nameText, trophyText, trophyFrame, entreeFeeObject, entreeFeeText, rotateSpeed)

  void Initialize(const std::vector<Sprite>& faces);
  // The reel rolls on until the uppermost picture, which becomes the player's, has come down to the middle. Nothing for
  // a player of whom nothing is known.
  void StopSlotMachine(const PinewickRTNetClass::ZRPlayerInfo& player);
  void InstantStop();
  void SetEntreeFee(std::int32_t value);
  void SetRandomProfile();  // gives each slot another computer player's picture
  static void ShuffleList(std::vector<Sprite>& faces, std::int32_t seed);
  // The slot that comes down to the middle next.
  Ref<SlotMachineSlot> FindNextSlot() const;

  State state() const { return _state; }

  void OnFrame() override;

 private:
  void place();

  State _state = State::Stop;
  std::vector<Ref<SlotMachineSlot>> _slotList;  // from the lowest up
  Ref<SlotMachineSlot> _stopSlot;
  float _rolled = 0;  // since the lowest one stood in the middle
};

// The place of a player on a matching board, with the pictures that its reel shows meanwhile.
class UiSlotMachineController : public Component {
 public:
  Ref<UiSlotMachine> slotMachine;
  // Only the times of its keys count. Up to the second one the reel shows the picture of a league, up to the third one
  // that of a guest, and up to the last one that of a computer player.
  Curve profilePictureRandomRate{{{0, 0}, {0.03f, 0}, {0.1f, 0}, {1, 0}}};
  FIELDS(slotMachine, profilePictureRandomRate)

  // Places that start in the same second show different pictures, if their numbers differ.
  void StartSlotMachine(std::int32_t slotIdx);
  void SetRandomProfile() { slotMachine->SetRandomProfile(); }

  ENUM_MEMBER(Face, std::int32_t, League, Guest, Computer)
  static Face FaceFor(float roll, const Curve& rate);
};
