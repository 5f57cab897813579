/*
 * Runs a challenge stage's display during a match and holds the rules for the shots it allows and
 * counts. Waking, changed room info and newly set stage data lead to the same refresh, which picks
 * the mission of the next medal, works out its shots and subscribes to the player's shot list.
 * From then on each added shot closes the panels, updates the shots left and, if the rules accept
 * it, raises the progress. The title written last is also kept in a view model. A separate routine
 * uncovers the screen after the scene change.
 */
#include "screens/competition/InGameChallenge.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/MissionGroupExtension.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "screens/competition/ChallengeScrollViewModel.hpp"
#include "screens/competition/ChallengeViewModel.hpp"
#include "shot/Simulator.hpp"
#include "sim/SwingInfoEx.hpp"
#include "swing/GaugeImpact.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Missions.hpp"
#include "ui/SceneControler.hpp"
#include "ui/UiSceneChangeMask.hpp"
#include "ui/ViewModelContainer.hpp"
#include "view3d/CameraManager.hpp"

COMPONENT(InGameChallengeView, "InGame/LeaderBoardChallenge")
COMPONENT(InGameChallengeShotCounterView, "InGame/ShotMarks")
COMPONENT(InGameChallengeShotCounterElement, "InGame/ShotMark")

using PinewickRTNetClass::MissionGroup;

// --- The rules

std::int32_t ChallengeRules::MakeShotCount(std::int32_t missionType, const golf::TbChallenge& row, std::size_t medal) {
  // The medal is an index from 0, so medal 1 reads MaxShotCount2. An index past the table gives 1
  // instead of reading beyond the array.
  const std::int32_t shots[] = {row.MaxShotCount1, row.MaxShotCount2, row.MaxShotCount3};
  const auto group = MissionGroup(missionType);
  const bool isOneShot = group == MissionGroup::GROUP_DISTANCE || group == MissionGroup::GROUP_HOLE_APPROACH;
  return isOneShot || medal >= std::size(shots) ? 1 : shots[medal];
}

// Whether the shot was struck well enough. Better judgements have smaller numbers; 0 is none.
bool ChallengeRules::Advances(const golf::TbMission& mission, const SwingInfoEx& shot) {
  constexpr std::uint8_t fullOverPower = 2;
  const auto group = MissionGroup(mission.MissionType);
  if (!IsMissionCheckType(group) || shot.shotType == PinewickRTNetClass::SHOT_TYPE::TIME_OVER) return false;
  // An infinite value has to be sorted out here, before the next line turns it into an integer.
  if (shot.shotPerfectType == 0 || std::isinf(mission.MissionValue)) return false;
  // The mission's value is the worst judgement that still counts: with 2, shots judged 1 and 2
  // pass and 3 doesn't.
  if (Math::ToInt(mission.MissionValue) < shot.shotPerfectType) return false;
  return group != MissionGroup::GROUP_SHOT_FULL_OVER || shot.shotOverPower >= fullOverPower;
}

// --- The cover

static Routine uncover() {
  // The routine asks for the instance anew on each check, so the wait also ends when the scene
  // controller is gone.
  co_await While([] { return SceneControler::Instance() && SceneControler::Instance()->IsChangeProcess(); });
  const Ref<UiSceneChangeMask>& mask = UiSceneChangeMask::Instance();
  if (mask && mask->MaskObject().IsActive()) co_await mask->ShowSceneChangeDirection(false, SCENE_TYPE::GAME);
  if (const auto& picture = UISceneChangeEffectMaker::Instance()) picture->OffCapturedTexture();
}

void UncoverChallenge() {
  // The scene controller runs the routine, not the view that asks for it. Without a controller
  // nothing is uncovered.
  if (const Ref<SceneControler>& scenes = SceneControler::Instance()) scenes->StartRoutine(uncover());
}

// --- The shots

void InGameChallengeShotCounterElement::SetIndex(std::int32_t index, std::int32_t current) {
  // Both numbers count from 1. With `current` 2, mark 1 is plain white, mark 2 is highlighted and
  // mark 3 stays covered in the colour of a shot to come.
  indexText->SetText(std::to_string(index));
  indexText->Color = index > current ? fontColor : Color{1, 1, 1, 1};
  coverImage->SetActive(index > current);
  currentImage->SetActive(index == current);
}

void InGameChallengeShotCounterView::Show(std::int32_t shots, std::int32_t current) {
  constexpr std::int32_t width = 24;
  while (std::ssize(_marks) < shots) _marks.push_back(baseElement.Make(&Object()));
  // Marks are made once and kept. Those beyond `shots` are only hidden, so a later call that
  // allows more shots can use them again.
  for (std::int32_t i = 0; i < std::ssize(_marks); ++i) {
    _marks[i]->Object().SetActive(i < shots);
    _marks[i]->SetIndex(i + 1, current);
    // Centres the row, one mark every 24 units: three shots stand at -24, 0 and 24, two at -12 and
    // 12.
    Layout::Place(_marks[i]->Object(), FormatText("center {0} 0 22 22", (2 * i + 1 - shots) * width / 2));
  }
}

// --- The display

static Ptr<ChallengeScrollViewModel> stages() { return TheModels().SafeResolve<ChallengeScrollViewModel>(); }

static PinewickGame::ChallengeStage stageOf(std::int32_t stage) {
  // A stage without an entry among the player's data gets a fresh record that holds just its
  // number, so callers needn't deal with null.
  const auto* mine = stages()->MyDatas.Find(stage);
  return mine ? *mine : PinewickGame::ChallengeStage{stage};
}

void InGameChallengeView::OnWake() {
  Listen(missionButton->Clicked, [this] { infoRoot->SetActive(true); });
  Listen(infoCloseButton->Clicked, [this] { infoRoot->SetActive(false); });
  Listen(TheMatch().WhenRoomInfoChanged, [this](const auto&) { onMyStageInfoChanged(); });
  Listen(stages()->WhenSetMyDatas, [this](const auto&) { onMyStageInfoChanged(); });
  // A player who has started the program anew into a match hasn't been told of his medals yet.
  if (stages()->MyDatas.empty()) ClientNetworkManager::SendChallengePlayerInfoReq();
  // The signals above tell only of later changes, so the first state is fetched by hand.
  onMyStageInfoChanged();
  const bool isStage = bool(TheMatch().ChallengeStage());
  infoRoot->SetActive(isStage);
  introduction->SetActive(false);
  // The timer lives in a member so that leave() can drop it before it fires.
  _introduction = After(introductionDelay, [this, isStage] { introduction->SetActive(isStage); });
  const auto view = TheView();
  if (!view) return;
  // Dragging the gauge is the earliest sign of a stroke. The camera states below catch strokes and
  // putts that come without it, and onShot() closes the panels once more.
  Listen(view->mGaugeImpact->WhenBeginDrag, [this] { leave(); });
  Listen(view->mCameraManager->WhenCameraStateChanged, [this](PinewickRTNetClass::CAMERA_STATE state) {
    using enum PinewickRTNetClass::CAMERA_STATE;
    if (state == IMPACT_TEE || state == IMPACT || state == PUTTING) leave();
  });
}

// Closes what lies over the course, so that it never covers a stroke.
void InGameChallengeView::leave() {
  // Dropping the timer matters as much as hiding the panels: otherwise the introduction could
  // still appear during the stroke.
  _introduction = {};
  infoRoot->SetActive(false);
  introduction->SetActive(false);
}

// May run several times in a match. It leaves _progressValue alone, so shots already counted
// survive a refresh.
void InGameChallengeView::onMyStageInfoChanged() {
  MatchManager& match = TheMatch();
  const auto row = match.ChallengeStage();
  missionButton->SetActive(bool(row));
  marks->Object().SetActive(bool(row));
  if (!row) return;
  const PinewickGame::ChallengeStage mine = stageOf(row->IdX);
  const auto missions = ChallengeMission::Of(*row, mine);
  ShowMedals(medals, *row, mine);
  // The clamp keeps a player who already has all medals on the last mission: 3 becomes 2, which is
  // also the last valid index of the shot table.
  _medal = std::size_t(std::clamp(mine.Mission, 0, 2));
  _current = missions[_medal];
  // The goal comes from the last mission, whichever medal is being played for.
  _goal = missions.back().Mission ? std::to_string(missions.back().Mission->MissionCount) : "";
  _allowed = ChallengeRules::MakeShotCount(_current.Mission ? _current.Mission->MissionType : 0, *row, _medal);
  descText->SetText(_current.Text.DescText);
  shotCount->SetParameter("1", row->Par, false);
  showShots();
  refreshProgressTitle();
  const auto player = match.MyPlayerData();
  // Assigning replaces the subscription of an earlier refresh. If both stayed alive, one shot
  // would be counted twice.
  if (player) _shots = player->ShotList().Added.Subscribe([this](const Player::Shot& shot) { onShot(*shot); });
}

void InGameChallengeView::onShot(const SwingInfoEx& shot) {
  leave();
  showShots();
  // A shot that doesn't count has still been used up, so the shots left are updated before this
  // test.
  if (!_current.Mission || !ChallengeRules::Advances(*_current.Mission, shot)) return;
  ++_progressValue;
  refreshProgressTitle();
}

void InGameChallengeView::showShots() {
  const auto player = TheMatch().MyPlayerData();
  // With 3 shots allowed and 1 in the list, 2 are left. Before there is a player, all of them are
  // left and the first mark is current.
  shotCount->SetParameter("0", _allowed - (player ? std::int32_t(player->ShotList().Items().size()) : 0));
  marks->Show(_allowed, player ? player->ShotCount() : 1);
}

// Shows how the mission goes. The results tell it again when the mission has failed.
void InGameChallengeView::refreshProgressTitle() {
  const std::int32_t value = _current.Mission ? Math::ToInt(_current.Mission->MissionValue) : 0;
  const std::string judgement = MissionText::MissionValueToJugementTerm(value);
  // The text takes its values in this order: the judgement's name, the shots that counted, the
  // goal.
  const std::string progress = _current.Text.GetInGameProgress(
      {judgement.empty() ? "" : GameText(judgement), std::to_string(_progressValue), _goal});
  // Missions without a progress text show their plain description instead.
  title->SetText(progress.empty() ? _current.Text.DescText : progress);
  // Copied from the label, so the title has to be set first.
  TheModels().SafeResolve<ChallengeViewModel>()->ChallengeMissionTitle = title->Text();
}
