/*
 * Fills a small board with the club of the next shot and keeps it at a followed target. OnStart
 * gives the simulator's target to the follower, and OnEnable loads the current club through
 * Initialize, which also serves for later changes. UpdateFr moves the board and reports whether it
 * is still on screen.
 */
#include "swing/boards/UiClubInfo.hpp"

#include "engine/ui/Canvas.hpp"
#include "engine/ui/RectTransform.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "shot/Simulator.hpp"
#include "swing/boards/BoardRelay.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "ui/AbilityKeys.hpp"
#include "ui/SoundManager.hpp"
#include "view3d/UiFollowingTarget.hpp"

COMPONENT(UiClubInfo)

void UiClubInfo::OnStart() {
  if (const Ref<golf::Simulator> view = BoardRelay::View()) uiFollowingTarget->Initialize(view->mTargetTr);
}

bool UiClubInfo::UpdateFr() {
  constexpr float toEdge = 8;  // pixels
  const auto corners = RectTransform::Of(*this).Corners();
  // Half the board's own width plus the margin: a board 200 wide is clamped at 108.
  uiFollowingTarget->SetClamp((corners[2].x - corners[0].x) / 2 + toEdge);
  // The corners are read again because following may have moved the board. The origin is
  // mid-screen, so at a height of 1000 the lower edge must be above -500.
  return uiFollowingTarget->FollowingUpdate() && RectTransform::Of(*this).Corners()[0].y > -Canvas::ScreenSize().y / 2;
}

void UiClubInfo::OnEnable() {
  if (const Ref<golf::Simulator> view = BoardRelay::View()) Initialize(view->currentSimulatorClubType());
}

void UiClubInfo::Initialize(CLUB_TYPE type) {
  // The exchange stores the new type and yields the old one, so a repeated type skips the effect
  // but still refreshes the texts below.
  if (std::exchange(_lastType, type) != type) {
    effectAnimator->SetTrigger("Play");
    BoardRelay::Grow(clubImage->Object());
    // While others of four play, the board is hidden, and nobody would know what has sounded.
    if (!_firstInitialize && IsActive()) SoundManager::Play("INGAME_AIM_MOVE_CLUB_CHANGE");
  }
  _firstInitialize = false;
  const Ref<golf::Simulator> view = BoardRelay::View();
  const Ptr<TbClubEx> club = view ? view->GetPlayerClubDataEx(type) : nullptr;
  if (!club) return;
  clubType->SetTerm(ClubTypeToStringKey::ToStringKey(type));
  clubName->SetTerm(club->ClubNameTermNoLineBreak);
  levelText->SetText(std::to_string(view->GetPlayerClubState(type)->Level));
  const Color* grades[] = {&commonColor, &rareColor, &epicColor};
  // Grades count from 1; with one outside 1 to 3 the label keeps the colour it had.
  if (club->GradeIdX >= 1 && club->GradeIdX <= 3) clubType->Color = *grades[club->GradeIdX - 1];
  if (fullGuideObject) {
    using enum PinewickCommon::ClubFittingOptionType;
    fullGuideObject->SetActive(view->GetCastClubRandomOption(FullGuide));
  }
  const auto pictures = CommonResourceContainer::Instance();
  if (!pictures) return;
  clubImage->Sprite = pictures->GetSpriteFromAtlas(CommonAtlasType::Club, club->ClubResourceId.OrEmpty());
  clubGradeFrame->Sprite = pictures->GetClubLevelFrameByGrade(club->GradeIdX);
}
