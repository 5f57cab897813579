/*
 * Merges and reads protocol records. Bundles of rewards are joined list by list, after which gold
 * and gems are summed up; tournament figures are picked by step. The ends of drags are copied
 * field by field into drag records, through one template for what both kinds share.
 */
#include "foundation/PacketClassExtention.hpp"

#include "protocol/battle/CameraPackets.hpp"
#include "protocol/battle/SwingInfo.hpp"

namespace PinewickCommon {

namespace {

template <class Item>
using ItemList = Maybe<std::vector<Maybe<Item>>>;

template <class Item>
void append(ItemList<Item>& to, const ItemList<Item>& from) {
  // `to` must hold a list already, which CombineChestItem sees to; `from` may lack one and then
  // adds nothing.
  to->insert(to->end(), from.OrEmpty().begin(), from.OrEmpty().end());
}

template <class Currency>
void addUp(std::vector<Maybe<Currency>>& entries) {
  // An empty list stays empty, so a bundle without gold doesn't gain an entry of zero. Entries of
  // 100 and 50 become a single one of 150.
  if (entries.size() < 2) return;
  std::int64_t sum = 0;
  for (const auto& entry : entries) sum += entry.OrEmpty().Amount;
  entries = {Currency{std::int32_t(sum)}};
}

std::int32_t ofStep(std::int32_t step, bool isPreSeason, std::int32_t qualifying, std::int32_t opening,
                    std::int32_t final) {
  // Pre-season takes the final's figure whatever the step is. Otherwise step 2 gives the opening's
  // figure, and step 0 or 4 gives -1.
  if (isPreSeason || step == 3) return final;
  return step == 1 ? qualifying : step == 2 ? opening : -1;
}

}  // namespace

ChestItem CombineChestItem(const std::vector<Maybe<ChestItem>>& chests) {
  ChestItem all;
  const auto makeEmpty = [](auto&... lists) { (lists.Emplace(), ...); };
  // append writes through these lists, so each must exist before the first bundle is read, even if
  // no bundle brings anything for it.
  makeEmpty(all.Club, all.Ball, all.Gem, all.Gold, all.Ticket, all.DisplayBonusClub);
  for (const Maybe<ChestItem>& one : chests) {
    const ChestItem& chest = one.OrEmpty();
    append(all.Club, chest.Club);
    append(all.Ball, chest.Ball);
    append(all.Gem, chest.Gem);
    append(all.Gold, chest.Gold);
    append(all.Ticket, chest.Ticket);
    append(all.DisplayBonusClub, chest.DisplayBonusClub);
  }
  addUp(*all.Gold);
  addUp(*all.Gem);
  return all;
}

bool IsEmpty(const Maybe<ChestItem>& chest) {
  if (!chest) return true;
  const auto isEmpty = [](const auto&... lists) { return ((lists && lists->empty()) && ...); };
  // DisplayBonusClub isn't looked at: a bundle with entries only there counts as empty, provided
  // that these six lists are present.
  return isEmpty(chest->Club, chest->Ball, chest->Gem, chest->Gold, chest->Ticket, chest->Photo);
}

std::int32_t GetStepHole(const TournamentPlayerRank& rank, bool isPreSeason) {
  return ofStep(rank.Step, isPreSeason, rank.QualifyingHole, rank.OpeningHole, rank.FinalHole);
}

std::int32_t GetStepShotCount(const TournamentPlayerRank& rank, bool isPreSeason) {
  return ofStep(rank.Step, isPreSeason, rank.QualifyingShotCount, rank.OpeningShotCount, rank.FinalShotCount);
}

}  // namespace PinewickCommon

namespace PinewickRTNetClass {

namespace {

// Dest is a template parameter because the two drag records are different types, while both end
// records can be passed as a CameraStateImpactDrag.
template <class Dest>
void copyDrag(Dest& dest, const CameraStateImpactDrag& src) {
  dest.mDragState = src.mDragState;
  dest.mCast = src.mCast;
  dest.mDraged = src.mDraged;
  dest.mPower = src.mPower;
  dest.mCurlAngle = src.mCurlAngle;
  dest.mArrowAngle = src.mArrowAngle;
  dest.mDragBall = src.mDragBall;
  dest.mCamreaState = src.mCamreaState;
}

}  // namespace

void Copy(CameraStatePuttingDrag& dest, const CameraStatePuttingEndDrag& src) { copyDrag(dest, src); }

void Copy(CameraStateImpactDrag& dest, const CameraStateImpactEndDrag& src) {
  copyDrag(dest, src);
  dest.mArrowAngleClamped = src.mArrowAngleClamped;
  dest.mDragRate = src.mDragRate;
}

Vector3 NextPos(const SwingInfo& shot) { return shot.shotType == SHOT_TYPE::OB ? shot.srcPos : shot.resultPos; }

}  // namespace PinewickRTNetClass
