/*
 * Shows the player who is being watched, and lets the shots of others be heard. The sound player
 * listens for completed shots only in modes where all play at once. Each struck shot goes to hear,
 * which measures how far from the watched ball it was struck, turns that into a volume with
 * VolumeAt and leaves the choice of sound to PlayClubHitSound.
 */
#include "hud/SpectatingViews.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/PlayerFace.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/BallRenderer.hpp"

COMPONENT(SpectatingUserView)
COMPONENT(SpectatingView)
COMPONENT(ObservingUserShotSoundPlayer)

using PinewickRTNetClass::CLUB_TYPE;

void SpectatingUserView::SetUserIdText(const std::string& name) { userIDText->SetText(Verbatim(name)); }

void SpectatingUserView::SetUserData(const Player& player) {
  SetShotCount(player.ShotCount());
  SetUserIdText(player.Name());
  SetProfileSprite(FaceOf(player));
}

void SpectatingView::SetSprite(const Sprite& picture) {
  image->Sprite = picture;
  // Each of the two setters shows its own image and hides the other, so they can follow each other
  // in any order.
  image->SetActive(true);
  rawImage->SetActive(false);
}

void SpectatingView::SetTexture(const Ptr<Texture>& picture) {
  rawImage->Texture = picture;
  rawImage->SetActive(true);
  image->SetActive(false);
}

// --- Shots of others

void ObservingUserShotSoundPlayer::OnStart() {
  MatchManager& match = TheMatch();
  if (!IsAllAtOnce(match.GetGameMode())) return;
  Listen(match.WhenReceivedTakeShotComplete, [this](const auto& shot) {
    // A shot that ran out of time was never struck. The check for Data belongs here too, because
    // hear dereferences it unchecked.
    const bool isStruck = shot && shot->Data && shot->Data->shotType != PinewickRTNetClass::SHOT_TYPE::TIME_OVER;
    if (isStruck) hear(*shot);
  });
}

void ObservingUserShotSoundPlayer::hear(const PinewickRTNetClass::NtTakeShotComplete& shot) const {
  const auto views = SimulatorManager::Instance();
  // The shot of the watched player is heard as it is struck.
  if (!views || !views->mFocusing->mBallRenderer || views->IsFocusingPlayer(shot.UID)) return;
  // What counts is where the shot was struck, not where its ball came down.
  const float volume = VolumeAt(Distance(views->mFocusing->mBallRenderer->BallPos(), shot.Data->srcPos));
  if (volume != 0) PlayClubHitSound(shot.Data->club, volume);
}

float ObservingUserShotSoundPlayer::VolumeAt(float distance) const {
  // Both lists are fields that can be set apart from each other. Lists of different length mute
  // the shots instead of reading past the end.
  if (soundPlayDistances.size() != soundPlayVolumes.size()) return 0;
  // The first limit that isn't exceeded wins, which is why the distances must rise. With the
  // defaults, 15 gives 0.8, 16 gives 0.5 and anything beyond 90 gives 0.
  const auto near = std::ranges::find_if(soundPlayDistances, [=](float most) { return distance <= most; });
  return near == soundPlayDistances.end() ? 0 : soundPlayVolumes[std::size_t(near - soundPlayDistances.begin())];
}

void ObservingUserShotSoundPlayer::PlayClubHitSound(CLUB_TYPE club, float volume) const {
  // Only the 1W and the putters have sounds of their own; all other clubs share the last one.
  const char* const key = club == CLUB_TYPE::TYPE_1W    ? "CLUB_SHOT_02"
                          : BallFactors::IsPutter(club) ? "CLUB_SHOT_03"
                                                        : "CLUB_SHOT_01";
  if (const auto sounds = SoundManager::Instance()) sounds->PlayEffectSound(key, false, false, volume);
}
