/*
 * Lists the recorded match by rounds and shots, starts the replay of a chosen shot, and saves or
 * shares the film of it. What is shown comes from ReplayFullDataManager, which also keeps the
 * choice: UIReplaySelect sets up the rounds, each round its shot buttons, and a button selects its
 * shot there before the view popup opens. The popup then only says whether to film. A preset fits
 * the layout to the mode of the match.
 */
#include "round/UIReplaySelect.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Text.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/ScreensHost.hpp"
#include "gameclient/TournamentEx.hpp"
#include "match/MatchManager.hpp"
#include "match/ReplayFullDataManager.hpp"
#include "match/VideoRecordManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tournaments.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(UIReplayCourseInfo, "Replay/CourseInfo")
COMPONENT(UIReplayShotButton, "Replay/Shot")
COMPONENT(UIReplayRound, "Replay/Round")
COMPONENT(UIReplayView, "Replay/ViewPopup")
COMPONENT(ReplaySelectPreset)
COMPONENT(UIReplaySelect, "Replay/UIReplaySelect")
COMPONENT(UIReplayShare, "Replay/SharePopup")

using PinewickCommon::ZRGameMode;
using PinewickRTNetClass::ParResult;
using PinewickRTNetClass::PlayCompleteType;

static ReplayFullDataManager& replays() { return ReplayFullDataManager::Instance(); }

// --- The course

std::size_t UIReplayCourseInfo::ModeSpriteIndex(ZRGameMode mode) {
  // This index picks the sprite in mModeSprites and the text in InitCourse(), so both lists must
  // keep the order classic, rush, tournament. The tournament is asked for first and wins if a mode
  // is both.
  return IsTournament(mode) ? 2 : IsFreeForAll(mode) ? 1 : 0;
}

Sprite UIReplayCourseInfo::titleOf(ZRGameMode mode, std::int32_t tour) const {
  const auto& pictures = CommonResourceContainer::Instance();
  // Tournaments take their picture from another atlas, yet they need a row for the tour as well.
  // An empty sprite makes InitCourse() hide the title.
  const auto row = TheTables().TourDatas.Find(tour);
  if (!pictures || !row) return {};
  if (!IsTournament(mode)) {
    return pictures->GetSpriteFromAtlas(CommonAtlasType::Tour, row->TitleImageName.OrEmpty());
  }
  const auto room = replays().mData.RoomInfo();
  if (room && room->Tournament && room->Tournament->TournamentPreSeason) {
    return pictures->GetSpriteFromAtlas(CommonAtlasType::TournamentIcon, "banner_tournament_preseason_title");
  }
  const auto& tournament = TheUser().tournamentData;
  const auto name = tournament ? TheTables().TournamentName.Find(tournament->GetCurrentTournamentSeasonNo()) : nullptr;
  return name ? pictures->GetSpriteFromAtlas(CommonAtlasType::TournamentIcon, name->TitleImage.OrEmpty()) : Sprite();
}

void UIReplayCourseInfo::InitCourse() {
  constexpr const char* names[] = {"REPLAY_SEE_MODE_TAG_CLASSIC", "REPLAY_SEE_MODE_TAG_RUSH",
                                   "REPLAY_SEE_MODE_TAG_TOURNAMENT"};
  const auto room = replays().mData.RoomInfo();
  // Without a room the course is shown as FREE_FOR_ALL_BATTLE of tour 0.
  const ZRGameMode mode = room ? room->byGameMode : ZRGameMode::FREE_FOR_ALL_BATTLE;
  mCourseTitle->Sprite = titleOf(mode, room ? Number(room->byTourType) : 0);
  mCourseTitle->SetActive(bool(mCourseTitle->Sprite));
  const std::size_t index = ModeSpriteIndex(mode);
  mModeBG->Sprite = index < mModeSprites.size() ? mModeSprites[index] : Sprite();
  mModeText->SetText(GameText(names[index]));
}

// --- Rounds and shots

void UIReplayShotButton::Init(std::int32_t round, std::int32_t shot) {
  mShotText->SetText(FormatText(GameText("SHOT_COUNTS"), shot));
  mBackText->SetText(std::to_string(shot));
  Listen(mSelectButton->Clicked, [round, shot] {
    // The popup names no shot of its own when it starts the replay, so it opens only if the
    // manager took this one.
    if (replays().SelectShot(round, shot)) UIReplaySelect::Instance()->ShowViewPopup(true);
  });
  const auto played = replays().GetRound(round);
  const auto record = played ? played->Shot(shot) : nullptr;
  const auto over = played ? played->mPlayComplete : nullptr;
  // Up to one shot over par gets a number: on a par 4 these are buttons 1 to 5, and the sixth
  // stays bare. In a round that wasn't recorded every button has its number.
  const bool isPossible = !played || shot <= played->Par() + 1;
  mBackImage->SetActive(isPossible);
  mBackText->SetActive(isPossible);
  // Shots beyond ShotCount weren't played, but the first counts as played at any count. With
  // ShotCount 3, shot 4 gets neither the button nor the disabled sign. While the round has no end,
  // each shot counts as played, so one without a record shows the sign.
  const bool wasPlayed = played && !(over && shot > 1 && over->ShotCount < shot);
  // A shot that went in is offered only when the end of its round is known, too.
  const bool canPlay = wasPlayed && record && record->CanPlay() && (over || !record->IsHoleIn());
  mSelectButton->SetActive(canPlay);
  mShotText->SetActive(canPlay);
  mDisableImage->SetActive(wasPlayed && !canPlay);
}

// A round without an end has an empty score. The two special ends are sorted out first; of the
// others, only a completed hole is measured against par.
static std::string scoreOf(const golf::ReplayFullRoundData& round) {
  if (!round.mPlayComplete) return "";
  const auto& over = *round.mPlayComplete;
  if (over.FinishType == PlayCompleteType::WIN_BY_DEFAULT) return GameText("USERPROFILE_GRID_WIN");
  // Somebody else's last stroke ended the hole, so that there is no score.
  if (over.FinishType == PlayCompleteType::LOSE_SCORE_OF_WINNER_PAR) return GameText("GAME_RESULT_NOT_FINISHED");
  const bool isHoled = over.FinishType == PlayCompleteType::HOLE_COMPLETE;
  const ParResult result = isHoled ? MatchManager::GetParResult(over.ShotCount, round.Par()) : ParResult::NOT_COMPLETE;
  return tblStringEx::GetParResutString(Number(result)).OrEmpty();
}

// The holes that a match of this mode has, whether they were recorded or not.
static std::int32_t roundsOfMode() {
  // Gives 0 without a room or a row for its mode, and then only recorded rounds are listed.
  const auto room = replays().mData.RoomInfo();
  const auto mode = room ? TheTables().ModeDatas.Find(Number(room->byGameMode)) : nullptr;
  return mode ? mode->RoundCount : 0;
}

// Also of a hole that wasn't recorded.
static std::int32_t parOf(std::int32_t round) {
  const auto room = replays().mData.RoomInfo();
  const std::vector<std::int32_t> pars = room ? room->RoundHolePar.OrEmpty() : std::vector<std::int32_t>();
  // A round past the end of the list has par 0. So has a negative one, since the cast turns it
  // into a huge number.
  return std::size_t(round) < pars.size() ? pars[std::size_t(round)] : 0;
}

void UIReplayRound::Init(std::int32_t round) {
  const auto played = replays().GetRound(round);
  const bool isNearPin = round == ReplayFullDataManager::NearPinRound;
  // In a mode with 3 holes of which one was recorded, rows 1 to 3 show, and a fourth stays hidden
  // unless it was recorded. The near-pin row shows only with a record.
  SetActive(played || (!isNearPin && round <= roundsOfMode()));
  if (isNearPin) {
    mRoundTitle->SetText(GameText("REPLAY_LIST_NEAR_PIN"));
  } else {
    mRoundTitle->SetText(FormatText(GameText("REPLAY_LIST_HOLE_PAR"), round, parOf(round)));
    mRoundScoreInfo->SetText(played ? scoreOf(*played) : "");
  }
  // Shots count from 1, the buttons from 0.
  for (std::size_t i = 0; i < mShotButtons.size(); ++i) mShotButtons[i]->Init(round, std::int32_t(i) + 1);
}

// --- The screen

void UIReplaySelect::OnWake() {
  viewPopup->SetActive(false);
  Listen(homeButton->Clicked, &UIReplaySelect::GotoHome);
}

void UIReplaySelect::OnStart() {
  for (std::size_t i = 0; i < mRoundDatas.size(); ++i) mRoundDatas[i]->Init(std::int32_t(i) + 1);
  golf::VideoRecordManager::Instance().Initialise();
  const auto room = replays().mData.RoomInfo();
  if (room) SetPresets(room->byGameMode, replays().IsNearPinMode());
}

void UIReplaySelect::SetPresets(ZRGameMode mode, bool nearPin) {
  const auto preset = std::ranges::find_if(modePresets, [=](const Ref<ReplaySelectPreset>& one) {
    return one->gameMode == mode && one->Nearpin == nearPin;
  });
  if (preset != modePresets.end()) (*preset)->SetMode();
}

// Hides before it shows, so an object in both lists ends up visible.
void ReplaySelectPreset::SetMode() {
  _isChosen = true;
  for (const Ref<SceneObject>& object : hideObjects) object->SetActive(false);
  for (const Ref<SceneObject>& object : showObjects) object->SetActive(true);
}

// Gives the sizes again after each frame: a screen that is turned places everything anew.
void ReplaySelectPreset::OnLateFrame() {
  // One index walks both lists, so with unequal lengths no size is set at all.
  if (!_isChosen || sizeObjects.size() != sizeVector2s.size()) return;
  for (std::size_t i = 0; i < sizeObjects.size(); ++i) sizeObjects[i]->SetSize(sizeVector2s[i]);
}

void UIReplaySelect::GotoHome() {
  Host<ScreensHost>().ReturnToChoice();
  TheNetwork().MoveHomeScene();
}

void UIReplayView::OnWake() {
  Listen(viewButton->Clicked, [this] { play(false); });
  Listen(recordButton->Clicked, [this] { play(true); });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void UIReplayView::play(bool withRecord) {
  // A replay that can't start closes the popup, and the player is back at the list.
  if (!replays().Replay(withRecord)) SetActive(false);
}

// --- The film

void UIReplayShare::OnWake() {
  Listen(mSaveButton->Clicked, &UIReplayShare::SaveFile);
  Listen(shareButton->Clicked, [] { golf::VideoRecordManager::Instance().Share(); });
  Listen(backButton->Clicked, &UIReplayShare::GotoSelct);
}

void UIReplayShare::SaveFile() {
  // Keeps a second save from starting while one runs. Only an error frees the button again, so a
  // film that was saved isn't saved twice from here.
  mSaveButton->SetInteractable(false);
  golf::VideoRecordManager::Instance().Save([self = Ref(*this)](const Maybe<std::string>& error) {
    // The answer can come after the screen has gone, so self is tested before its button is used.
    // The message appears either way.
    if (error && self) self->mSaveButton->SetInteractable(true);
    PopupManager::Instance()->ShowConfirmPopUp(
        GameText("CHALLENGE_RESULT_TITLE"),
        GameText(error ? "REPLAY_SAVE_FAIL_MESSAGE" : "REPLAY_SAVE_SUCCESS_MESSAGE"));
  });
}

void UIReplayShare::GotoSelct() { SceneControler::Instance()->SetNextScene(SCENE_TYPE::REPLAY_SELECT); }
