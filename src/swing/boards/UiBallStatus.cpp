/*
 * Shows a ball's abilities as icons and explains the one that is touched. UpdateContents looks up
 * the ball, takes each view's place in the list as its ability type, and fetches level and value
 * for it. A click passes from the view's button through WhenButtonClicked to the one description
 * that all views share. The ball also goes to the HUD, with its power picture.
 */
#include "swing/boards/UiBallStatus.hpp"

#include "engine/host/Host.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/Touches.hpp"
#include "match/HudHost.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AbilityKeys.hpp"

COMPONENT(UiBallStatusView)
COMPONENT(UiBallStatus)

// --- One thing

void UiBallStatusView::OnWake() {
  Listen(button->Clicked, [this] { WhenButtonClicked.Raise(this); });
}

void UiBallStatusView::SetInfo(BallStatusType type, int newLevel, int newValue, const SpriteAtlas& atlas) {
  _statusType = type;
  _level = newLevel;
  _value = newValue;
  // The picture's name is the type's name followed by the level: POWER at level 3 asks for POWER3.
  icon->Sprite = atlas.Find(EnumName(type) + std::to_string(_level));
  title->SetTerm(std::string(BallAbilNameToStringKey::ToTerm(type)));
}

std::string UiBallStatusView::ToolTipText() const {
  return FormatText(GameText(BallAbilNameToStringKey::ToDescriptionTerm(_statusType)), _value);
}

// --- All of them

namespace {

struct Column {
  std::int32_t golf::TbBall::*Level;
  std::int32_t golf::TbBall::*Value;
};
// The type's number is the index into this table, so the order here must match the order of
// BallStatusType.
constexpr Column columns[] = {{&golf::TbBall::PowerLevel, &golf::TbBall::PowerLevelValue},
                              {&golf::TbBall::WindResistanceLevel, &golf::TbBall::WindResistanceValue},
                              {&golf::TbBall::SidESpinLevel, &golf::TbBall::SidESpinValue},
                              {&golf::TbBall::ImpActLevel, &golf::TbBall::ImpActValue}};

}  // namespace

int UiBallStatus::GetAbilLevel(const golf::TbBall& ball, BallStatusType type) {
  // This type has no level column. The fixed 1 keeps its icon in sight, and its value comes from
  // the needle speed.
  if (type == BallStatusType::IMPACT_OP) return 1;
  const auto index = static_cast<std::size_t>(type);
  // A type beyond the table gets level 0, which hides its view.
  return index < std::size(columns) ? ball.*columns[index].Level : 0;
}

int UiBallStatus::GetAbilValue(const golf::TbBall& ball, BallStatusType type) {
  if (type == BallStatusType::IMPACT_OP) return Math::ToInt(ball.OverPowerNeedleSpeed);
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(columns) ? ball.*columns[index].Value : 0;
}

void UiBallStatus::OnWake() {
  OffStatusDescription();
  for (const Ref<UiBallStatusView>& view : views) {
    Listen(view->WhenButtonClicked, [this](UiBallStatusView* touched) {
      descriptionText->SetText(touched->ToolTipText());
      descriptionObject->SetActive(true);
      // Beside the icon that is touched, the description would reach over the edge of the screen.
      Vector3 place = descriptionObject->Position();
      place.y = touched->Object().Position().y;
      descriptionObject->SetPosition(place);
    });
  }
}

void UiBallStatus::OnFrame() {
  // Any new touch closes the description, even one on the description itself.
  if (descriptionObject->IsActive() && Touches::WentDown()) OffStatusDescription();
}

void UiBallStatus::UpdateContents(std::int32_t index) {
  const auto ball = TheTables().BallDatas.Find(index);
  // An unknown ball leaves the previous icons standing.
  if (!ball) return;
  for (std::size_t i = 0; i < views.size(); ++i) {
    const auto type = static_cast<BallStatusType>(i);
    const int level = GetAbilLevel(*ball, type);
    views[i]->SetActive(level > 0);
    if (level > 0) views[i]->SetInfo(type, level, GetAbilValue(*ball, type), ballStatusAtlas);
  }
  Host<HudHost>().ShowBall(*ball, ballStatusAtlas.Find("POWER" + std::to_string(ball->PowerLevel)));
}
