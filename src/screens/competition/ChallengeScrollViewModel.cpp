/*
 * Keeps the challenge's stages for the map: MyDatas holds the open ones, CellDatas a cell for each
 * row of the table. An answer with the player's info rebuilds both through SetData, while a reward
 * answer only refreshes the cell of its stage. SetData replaces the cells, so one kept from before
 * gets no more updates. SaveMaxStageIndex and TakeNewlyOpened work as a pair to find what has
 * opened between two calls.
 */
#include "screens/competition/ChallengeScrollViewModel.hpp"

#include <algorithm>

#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "match/MatchManager.hpp"
#include "protocol/game/Challenge.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbCourseEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/MatchRewards.hpp"
#include "tables/rows/Tours.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(ChallengeScrollViewModel)

using PinewickGame::ChallengeStage;

// --- A stage

static std::string holeText(std::int32_t index) {
  const auto hole = TheTables().HoleDatas.Find(index);
  // Indexes from 9900 to 9999 belong to course 99; by the division alone 9900 would land in course
  // 9. Others carry their course in the thousands: 12003 gives 12.
  const bool isSpecial = index >= 9900 && index <= 9999;
  const auto course = TheTables().CourseDatas.Find(isSpecial ? 99 : index / 1000);
  if (!hole || !course || std::ranges::count(TbCourseEx::GetHoleIndexes(*course), index) == 0) return "";
  const std::string name = GameText("HOME_COURSE_NAME" + std::to_string(course->CourseNameIdX));
  return FormatText(GameText("CHALLENGE_STAGE_HOLE_INFO"), name, hole->HoleNameIdX);
}

// TbChallenge must stay declared before StageHoleInfoText: members are set in that order, and the
// text reads the row from the member because `row` has been moved from.
ChallengeCellData::ChallengeCellData(Ptr<golf::TbChallenge> row, ChallengeStage stage)
    : TbChallenge(std::move(row)), StageHoleInfoText(holeText(TbChallenge->HoleIdX)), MyData(stage) {}

void ChallengeCellData::Update(const ChallengeStage& stage) {
  MyData = stage;
  WhenMyDataChanged.Raise(MyData);
}

// --- All of them

static SpriteAtlas loadAtlas() {
  const auto file =
      Bundle::Service::Instance().TryLoadAsset("Default/Atlas/challenge_bundle/challengeCell.spriteatlas");
  return file ? SpriteAtlas(AsText(*file)) : SpriteAtlas();
}

ChallengeScrollViewModel::ChallengeScrollViewModel() : ChallengeAtlas(loadAtlas()) {
  const ClientNetworkManager& network = TheNetwork();
  _answers += network.WhenReceiveChallengePlayerInfo.Subscribe([this](const auto& answer) {
    if (answer->Info) SetData(answer->Info->Stages);
  });
  _answers += network.WhenReceiveChallengeReward.Subscribe([this](const auto& answer) {
    if (!answer->Stage) return;
    for (const auto& cell : CellDatas) {
      if (cell->TbChallenge->IdX == answer->Stage->Stage) return cell->Update(*answer->Stage);
    }
  });
}

void ChallengeScrollViewModel::SetData(const Maybe<std::vector<Maybe<ChallengeStage>>>& stages) {
  const auto table = TheTables().TbChallenge();
  // Without a table the old stages and cells stay as they were, and nobody is told.
  if (!table || table->empty()) return;
  const auto byKey = [](const auto& entry) { return entry.Key; };
  MyDatas.clear();
  for (const ChallengeStage& stage : Present(stages)) MyDatas.Add(stage.Stage, stage);
  if (MyDatas.empty()) {
    const std::int32_t first = std::ranges::min_element(*table, {}, byKey)->Key;
    MyDatas.Add(first, {first});
  } else {
    const ChallengeStage last = std::ranges::max_element(MyDatas, {}, byKey)->Value;
    const std::int32_t end = std::ranges::max_element(*table, {}, byKey)->Key;
    // Opens a single stage behind the last, and only if that one has a medal. Gaps in the numbers
    // are skipped: with a medal in 7 and rows 7 and 9, 8 is passed over and 9 opens.
    for (std::int32_t next = last.Stage + 1; last.Mission > 0 && next <= end; ++next) {
      if (!table->Contains(next)) continue;
      MyDatas.Add(next, {next});
      break;
    }
  }
  CellDatas.clear();
  for (const auto& [key, row] : *table) {
    const ChallengeStage* mine = MyDatas.Find(key);
    CellDatas.push_back(Ptr<ChallengeCellData>::Make(row, mine ? *mine : ChallengeStage{key}));
  }
  // MyDatas can't be empty here, since the first stage was added if there was none. The cells are
  // complete before listeners hear of the change.
  MaxStageIndex = std::ranges::max_element(MyDatas, {}, byKey)->Key;
  WhenSetMyDatas.Raise(MyDatas);
}

int ChallengeScrollViewModel::IndexOf(std::int32_t stage) const {
  const auto cell = std::ranges::find_if(CellDatas, [&](const auto& one) { return one->TbChallenge->IdX == stage; });
  return cell == CellDatas.end() ? 0 : int(cell - CellDatas.begin());
}

bool ChallengeScrollViewModel::TakeNewlyOpened(std::int32_t stage) {
  // With 4 saved and 5 the highest, stage 5 gives true and 5 is saved, so asking again gives
  // false. The initial -1 gives false for any stage.
  if (SavedMaxStageIndex <= 0 || stage <= SavedMaxStageIndex || stage > MaxStageIndex) return false;
  SaveMaxStageIndex();
  return true;
}
