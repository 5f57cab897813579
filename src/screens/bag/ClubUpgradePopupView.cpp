#include "screens/bag/ClubUpgradePopupView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "screens/home/HomeParts.hpp"
#include "tables/TableManager.hpp"
#include "ui/AbilityKeys.hpp"

COMPONENT(ClubUpgradePopupView, "Bag/ClubUpgradePopup")
COMPONENT(ClubUpgradePopupViewLink)
HOME_POPUP(ClubUpgradePopupViewLink)

void ClubUpgradePopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->WhenUpgradeClub, [this](const ClubUpgradeInfo& info) { _show.Start(*this, play(info)); });
  Listen(skipFrame->Clicked, [this] { _show.Step(); });
  Listen(tapToClose->Clicked, [this] { Model->SetVisible(false); });
}

void ClubUpgradePopupView::OnDisable() {
  _show.Stop();
  for (Tween& tween : _tweens) tween.Kill();
  _tweens.clear();
}

Routine ClubUpgradePopupView::play(ClubUpgradeInfo info) {
  const Ptr<TbClubEx> row = TheTables().ClubDatas.Find(info.Index);
  if (!row) co_return;
  // The show has a club of its own: that of the player has its new level already.
  const auto club = Ptr<ItemClub>::Make(row);
  club->Update(info.LevelFrom, info.CountFrom);
  titleText->SetTerm(ClubTypeToStringKey::ToStringKey(row->ClubType));
  itemClubView->SetModel(club);
  tapToClose->SetActive(false);
  skipFrame->SetActive(true);
  abilities->SetModel(*club, 1);
  // All abilities have their room from the start, or the popup would grow with each of them.
  for (const Ref<AbilityView>& ability : abilities->rows) {
    ability->SetActive(bool(info.StatusFrom));
    ability->Object().SetLocalScale(Vector3());
  }
  co_await Seconds(0.3f);

  for (const Ref<AbilityView>& ability : abilities->rows) {
    ability->Object().SetLocalScale(Vector3::One());
    co_await Seconds(0.1f);
  }

  constexpr float spending = 0.8f;
  const Tween spends = Tween::Value(float(info.CountFrom), float(info.CountTo), spending, [club, info](float cards) {
    // A club without any cards would look as if the player had yet to find it.
    club->Update(info.LevelFrom, std::max(std::int32_t(cards), 1));
  });
  _tweens.push_back(spends);
  co_await Seconds(spending);
  _tweens.back().Kill();
  club->Update(info.LevelTo, info.CountTo);

  for (const Ref<AbilityView>& ability : abilities->rows) {
    grow(*ability);
    ability->abilValueText->SetText(AbilityView::GetAbilValueText(ability->abilType, ability->GetValue(info.StatusTo)));
    co_await Seconds(0.15f);
  }
  co_await Seconds(gaugeFillDelaySec + gaugeFilldurationSec);
  skipFrame->SetActive(false);
  tapToClose->SetActive(true);
}

void ClubUpgradePopupView::grow(const AbilityView& ability) {
  const float from = ability.curValueImage->Fill(), to = ability.nextValueImage->Fill();
  if (from >= to) return;
  ability.upgradeImage->SetFill(from);
  _tweens.push_back(FillTo(*ability.upgradeImage, to, gaugeFilldurationSec).SetDelay(gaugeFillDelaySec));
}
