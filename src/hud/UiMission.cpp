/*
 * Shows the missions that a match carries, judges the player's shots by them and reports how they
 * ended. Missions reach the board through add, either one by one at the first turn or all at once
 * after a reconnect. Shot events then run the checks, which look up an open mission and hand its
 * result to decide; that records it and colours the board. Announce reads the same records and
 * puts into the alarm what belongs to its moment, so a check has to come before its announcement.
 */
#include "hud/UiMission.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/text/Text.hpp"
#include "hud/UiInGameCourseInfo.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "match/RoundNews.hpp"
#include "match/ShotNews.hpp"
#include "protocol/battle/RoomInfo.hpp"
#include "protocol/battle/ShotPackets.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "sim/BallFactors.hpp"
#include "sim/BallTrajectoryData.hpp"
#include "swing/GaugeImpact.hpp"
#include "swing/GaugePutting.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Missions.hpp"
#include "tables/rows/ShotBalance.hpp"
#include "ui/BackButton.hpp"
#include "ui/SceneControler.hpp"

COMPONENT(MissionView, "InGame/Mission")
COMPONENT(UiMissionClearAlarm, "InGame/MissionAlarm")
COMPONENT(UiMission, "InGame/Missions")

using PinewickRTNetClass::TERRAIN_TYPE;

// --- A line

void MissionView::Initialize(const std::string& description, const std::string& rewardGold) {
  descriptionText->SetText(GameText(description));
  rewardGoldText->SetText(rewardGold);
  star->SetActive(false);
  outcomeText->SetActive(false);
}

void MissionView::MissionClear() { decide({1, 0.92156863f, 0.015686275f, 1}, Cleared); }
void MissionView::MissionFail() { decide(Failed, Failed); }

void MissionView::decide(Color text, Color mark) {
  descriptionText->Color = rewardGoldText->Color = text;
  showStar(mark);
}

void MissionView::Tell(bool isClear) {
  outcomeText->SetActive(true);
  outcomeText->SetTerm(isClear ? "INGAME_MISSION_SUCCESS" : "INGAME_MISSION_FAILED");
  outcomeText->Color = isClear ? Color{1, 1, 0, 1} : Failed;
  if (isClear) showStar(Cleared);
}

void MissionView::showStar(Color color) {
  star->Color = color;
  star->SetActive(true);
  star->Object().SetLocalScale(Vector3::One() * 5);
  ScaleTo(star->Object(), Vector3::One(), 1).SetEase(Ease::OutCubic);
}

// --- The alarm

// More missions than the alarm has lines are not told.
void UiMissionClearAlarm::AddText(bool isClear, const golf::TbMission& mission, bool resetOnDisable) {
  _resets = resetOnDisable;
  // The alarm comes up even if there is no line left for the text. With false, showing the alarm
  // and clearing its lines are left to the caller.
  if (resetOnDisable) SetActive(true);
  if (_textCount >= textLines.size()) return;
  MissionView& line = *textLines[_textCount++];
  line.SetActive(true);
  line.Initialize(mission.MissionText.OrEmpty(), std::to_string(Math::ToInt(mission.MissionReward)));
  line.Tell(isClear);
}

void UiMissionClearAlarm::ResetBoard() {
  _textCount = 0;
  for (const Ref<MissionView>& line : textLines) {
    if (line) line->SetActive(false);  // the display may be going
  }
}

void UiMissionClearAlarm::OnDisable() {
  if (_resets) ResetBoard();
}

// --- The missions of a match

void UiMission::OnWake() {
  if (SceneControler::IsIn(SCENE_TYPE::REPLAY)) return SetActive(false);  // missions were decided in the match
  uiMissionBoard->Add<BackButtonHandler>().RegisterBackButtonEvent([this] { ChangeMissionBoardState(false); });
  ChangeMissionBoardState(false);
  for (const Ref<Image>& star : missionStars) star->SetActive(false);
  uiMissionClearAlarm->ResetBoard();
  uiMissionClearAlarm->SetActive(false);
  for (const Ref<MissionView>& row : missionList) row->SetActive(false);
  uiMissionButton->SetActive(false);
  Listen(uiMissionButton->Clicked, [this] { ChangeMissionBoardState(!uiMissionBoard->IsActiveSelf()); });
}

// The button of the mission board is dark as long as the board is open.
void UiMission::ChangeMissionBoardState(bool isShown) {
  constexpr Color dark{0.5f, 0.5f, 0.5f, 1}, white{1, 1, 1, 1};
  uiMissionBoard->SetActive(isShown);
  uiMissionButton->Image().Color = isShown ? dark : white;
}

void UiMission::OnStart() {
  if (!TheMatch().hasMission()) return;
  Listen(RoundNews::Instance().WhenFirstTurn, [this] { StartMissionDirection({}, TheMatch().isNearPinMode()); });
  hearShots();
  if (const auto view = TheView()) {  // the board never covers a stroke
    Listen(view->mGaugeImpact->WhenBeginDrag, [this] { ChangeMissionBoardState(false); });
    Listen(view->mGaugePutting->WhenBeginDrag, [this] { ChangeMissionBoardState(false); });
  }
  if (!TheMatch().processReconnect) return;
  for (const auto& mission : TheMatch().roomInfo->arrInGameMission.OrEmpty()) {
    if (mission) add(*mission);  // a player who comes back has seen their introduction
  }
  uiMissionButton->SetActive(!TheMatch().isNearPinMode());
}

void UiMission::StartMissionDirection(Callback<> whenOver, bool isNearPin) {
  if (isNearPin || !TheMatch().hasMission()) return whenOver();
  _start.Start(*this, start(std::move(whenOver)));
}

Routine UiMission::start(Callback<> whenOver) {
  co_await Seconds(1.3f);
  ChangeMissionBoardState(true);
  const auto carried = TheMatch().roomInfo->arrInGameMission.OrEmpty();
  // Each entry takes 0.4 seconds, an empty one too: with three, the board stays open for 3 * 0.4 +
  // 0.1 = 1.3 seconds.
  for (const auto& mission : carried) {
    if (mission) add(*mission);
    co_await Seconds(0.4f);
  }
  co_await Seconds(0.1f);
  ChangeMissionBoardState(false);
  whenOver();
  co_await While([] {  // wide, the course stands in the button's place
    const auto course = UiInGameCourseInfo::Instance();
    return course && course->IsActive();
  });
  uiMissionButton->SetActive(true);
}

// Adds a mission to the board, one of each type, as long as there is room.
void UiMission::add(const PinewickRTNetClass::UserInGameMissionResult& mission) {
  const auto row = TheTables().GetMissionDatas(mission.MissionId);
  // The size of _missions is also the index of the next free line, so the lines fill without gaps:
  // with one mission on the board, the next takes missionList[1]. A type that is already there is
  // refused, so adding the same missions twice does no harm.
  if (!row || _missions.size() >= missionList.size() || _missions.contains(MissionType(row->MissionType))) return;
  const Ref<MissionView>& view = missionList[_missions.size()];
  view->SetActive(true);
  view->Initialize(row->MissionText.OrEmpty(), FormatText("{0:#,###}", Math::ToInt(row->MissionReward)));
  _missions[MissionType(row->MissionType)] = {row, view, {}, false};
  if (!mission.bSuccess) return;
  ClearMission(MissionType(row->MissionType));
  // A success that arrives with the mission is shown on the board but not announced. decide sets
  // IsTold to false, so this has to come after ClearMission.
  _missions[MissionType(row->MissionType)].IsTold = true;
}

// --- Judging

UiMission::Mission* UiMission::openMission(MissionType type) {
  const auto views = SimulatorManager::Instance();
  const auto mission = _missions.find(type);
  const bool isOpen = mission != _missions.end() && !mission->second.Outcome;
  // Null means that there is no mission of this type, that it already has an outcome, or that
  // another player is being watched. The pointer leads into a std::map, so missions added later
  // leave it valid.
  return isOpen && (!views || views->IsMyPlayerFocusing()) ? &mission->second : nullptr;
}

void UiMission::CheckHoleInMIssion(PinewickRTNetClass::ParResult result) {
  const Mission* mission = openMission(MissionType::HOLE_IN);
  // A result clears the mission when its number is at or below the mission's value: with a value
  // of 3, results 3 and 2 clear it and 4 leaves it open. Nothing fails the mission here.
  if (mission != nullptr && mission->Row->MissionValue >= float(Number(result))) ClearMission(MissionType::HOLE_IN);
}

Maybe<bool> UiMission::JudgeTerrain(std::int32_t missionValue, TERRAIN_TYPE surface) {
  // The cup has to be asked first: it is not among the short surfaces, so a fairway mission would
  // fail on a ball that went in.
  if (surface == TERRAIN_TYPE::HOLE) return true;
  const bool isShort =
      surface == TERRAIN_TYPE::FAIRWAY || surface == TERRAIN_TYPE::GREEN || surface == TERRAIN_TYPE::EDGE;
  const bool isRough = surface == TERRAIN_TYPE::ROUGH_HEAVY || surface == TERRAIN_TYPE::ROUGH_SEMI;
  // A range over the enumerators, which holds only while the surfaces that are out stand together
  // from OB_FAIRWAY to OB_WATERHAZARD.
  const bool isOut = surface >= TERRAIN_TYPE::OB_FAIRWAY && surface <= TERRAIN_TYPE::OB_WATERHAZARD;
  // A value of FAIRWAY says where the ball must lie, the other values where it must not.
  // ROUGH_HEAVY stands for both kinds of rough, and OB_FAIRWAY for the whole range. A ball on
  // ROUGH_SEMI thus fails a FAIRWAY or a ROUGH_HEAVY mission, but leaves a BUNKER mission
  // undecided.
  const bool fails = (missionValue == Number(TERRAIN_TYPE::FAIRWAY) && !isShort) ||
                     (missionValue == Number(TERRAIN_TYPE::BUNKER) && surface == TERRAIN_TYPE::BUNKER) ||
                     (missionValue == Number(TERRAIN_TYPE::ROUGH_HEAVY) && isRough) ||
                     (missionValue == Number(TERRAIN_TYPE::WATERHAZARD) && surface == TERRAIN_TYPE::WATERHAZARD) ||
                     (missionValue == Number(TERRAIN_TYPE::OB_FAIRWAY) && isOut);
  return fails ? Maybe<bool>(false) : Maybe<bool>();
}

void UiMission::CheckTerrainMission(TERRAIN_TYPE surface) {
  const Mission* mission = openMission(MissionType::TERRAIN);
  if (mission == nullptr) return;
  const Maybe<bool> outcome = JudgeTerrain(Math::ToInt(mission->Row->MissionValue), surface);
  if (outcome) decide(MissionType::TERRAIN, *outcome);
}

void UiMission::CheckShotMission(golf::IMPACT_TYPE judgement) {
  const Mission* mission = openMission(MissionType::SHOT);
  const auto balance = TheTables().ShotBalance();
  if (mission == nullptr || !balance) return;
  using enum golf::IMPACT_TYPE;
  const float value = mission->Row->MissionValue;
  // The mission names the judgement it asks for by the same number as the balance row, and the two
  // are compared exactly. Judgements numbered below the one asked for count as well.
  const bool counts = (value == balance->SHOT_IMPACT_ANGLE_GOOD && judgement <= GOOD) ||
                      (value == balance->SHOT_IMPACT_ANGLE_NICE && judgement <= NICE) ||
                      (value == balance->SHOT_IMPACT_ANGLE_PERFECT && judgement <= PERFECT);
  // A stroke that doesn't count leaves the number as it is, so they needn't come in a row: with a
  // MissionCount of 3, hit, miss, hit, hit clears the mission on the fourth.
  if (counts) ++_judgementCount;
  if (_judgementCount == mission->Row->MissionCount) ClearMission(MissionType::SHOT);
}

void UiMission::decide(MissionType type, bool isClear) {
  const auto mission = _missions.find(type);
  if (mission == _missions.end()) return;
  mission->second.Outcome = isClear;
  mission->second.IsTold = false;
  isClear ? mission->second.View->MissionClear() : mission->second.View->MissionFail();
  // Stars and lines share their order, so the line's place in missionList finds its star. Where
  // there are fewer stars than lines, the outcome is still kept and shown on the board.
  const auto row = std::size_t(std::ranges::find(missionList, mission->second.View) - missionList.begin());
  if (row >= missionStars.size()) return;
  missionStars[row]->SetActive(true);
  missionStars[row]->Color = isClear ? MissionView::Cleared : MissionView::Failed;
}

void UiMission::Announce(Moment moment) {
  constexpr float timeToRead = 3;
  const auto views = SimulatorManager::Instance();
  // While a rival is watched nothing is marked as told, so an outcome waits for the next call with
  // its moment.
  if (views && !views->IsMyPlayerFocusing()) return;
  for (auto& [type, mission] : _missions) {
    if (!mission.Outcome || mission.IsTold || mission.Row->SuccessUiTiminG != Number(moment)) continue;
    mission.IsTold = true;
    uiMissionClearAlarm->AddText(*mission.Outcome, *mission.Row, true);
    _alarm = After(timeToRead, [alarm = uiMissionClearAlarm] {
      if (alarm) alarm->DirectionEnd();  // the alarm may have gone with the hole
    });
  }
}

// A swing is judged as it is made, and where the ball ends when that has been seen.
void UiMission::hearShots() {
  using namespace PinewickRTNetClass;
  Listen(golf::ShotNews::Instance().WhenShotFlown, [this](const golf::ShotFlown& shot) {
    const SwingInfo& swing = *shot.Packet.Data;
    // Takes away the last announcement before this stroke adds its own; hiding the alarm also sets
    // it back to its first line.
    MissionAlarmOff();
    const bool isSwing = swing.shotType == SHOT_TYPE::SHOT && !BallFactors::IsPutter(swing.club);
    if (isSwing && shot.IsNew) CheckShotMission(golf::IMPACT_TYPE(swing.shotPerfectType));
    Announce(Moment::Fly);
  });
  // Judges the ball when its flight has been seen. The server's word comes at another time: for a ball that lies, when
  // a rival is watched already, for whose shots nothing is judged; for a holed one, before it has dropped.
  Listen(golf::ShotNews::Instance().WhenFlightSeen, [this](const BallTrajectoryData& flight) {
    CheckTerrainMission(flight.ResultTerrainType());
    Announce(Moment::Terrain);
    const Ptr<Player> me = TheMatch().MyPlayerData();
    if (!me || !flight.IsHoleIn()) return;
    CheckHoleInMIssion(TheMatch().GetParResult(me->ShotCount()));
    Announce(Moment::Score);
  });
}
