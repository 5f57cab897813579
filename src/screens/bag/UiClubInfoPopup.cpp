/*
 * Fills a popup with a club's name, pictures and abilities straight from the club table.
 */
#include "screens/bag/UiClubInfoPopup.hpp"

#include "engine/ComponentKind.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/ItemClub.hpp"
#include "tables/TableManager.hpp"

COMPONENT(UiClubInfoPopup, "Popup/ClubInfoPopup")

void UiClubInfoPopup::OnWake() { Listen(closeButton->Clicked, &UiClubInfoPopup::ClosePopup); }

void UiClubInfoPopup::Initialize(std::int32_t clubIdx) {
  const Ptr<TbClubEx> row = TheTables().ClubDatas.Find(clubIdx);
  // Leaves before SetActive(), so a popup that is hidden stays hidden.
  if (!row) return;
  SetActive(true);
  clubName->SetTerm(row->ClubNameTerm);
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    clubIcon->Sprite = pictures->GetClubSprite(clubIdx);
    clubFrame->Sprite = pictures->GetClubSmallFramebyIdx(clubIdx);
    clubLevelFrame->Sprite = pictures->GetClubLevelFrameByGrade(row->GradeIdX);
  }
  // The club is made without a UID, options or Update(), so it stands at level 1.
  abilities->SetModel(ItemClub(row), 0);
}
