/*
 * Lets the player choose a nation from a list and asks the server to change to it, free or for
 * gems. The list is made once, on waking. Each time the board opens, it selects the player's own
 * nation and asks how often it was changed; the button stays hidden until the reply has settled
 * the price. Cells pass a tap on to the board, which holds the one selected id and has the cells
 * drawn anew from it.
 */
#include "screens/home/UiNationChangeBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/Host.hpp"
#include "engine/text/Letters.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Profile.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiNationChangeViewCell, "Home/NationView")
COMPONENT(UiNationChangeBoard, "Home/NationPopup")

using PinewickGame::Result;

static Ptr<const golf::tb_Balance> balance() { return TheTables().Balance(); }

static bool isOwn(const golf::TbNationList& nation) {
  return EqualIgnoringCase(nation.NationCode.OrEmpty(), TheUser().CountryCode.OrEmpty());
}

// --- A nation

void UiNationChangeViewCell::OnWake() {
  Listen(button->Clicked, [this] {
    // The cell can be given another nation at any update, so the data is read at the time of the
    // tap. A cell that has none yet ignores the tap.
    if (_currentCellData) {
      _currentCellData->uiNationChangeBoard->SelectedCell(_currentCellData->nationTableData->NationIdX);
    }
  });
}

void UiNationChangeViewCell::UpdateItemData(const Ptr<UiNationChangeCellData>& data) {
  _currentCellData = data;
  const golf::TbNationList& nation = *data->nationTableData;
  if (const auto& pictures = CommonResourceContainer::Instance(); pictures && nation.NationCode) {
    flagIcon->Sprite = pictures->GetNationFlagIcon(*nation.NationCode);
  }
  nationName->SetTerm(nation.NameKey.OrEmpty());
  // The cell keeps no selection of its own but compares ids on each update. Whoever changes
  // currentSelectedIdx has to refresh the list afterwards.
  selectedFrame->SetActive(data->uiNationChangeBoard->currentSelectedIdx == nation.NationIdX);
}

// --- The board

void UiNationChangeBoard::OnWake() {
  makeDataView();
  Listen(changeButton->Clicked, &UiNationChangeBoard::OnClickNationChangeButton);
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(Replies<PinewickGame::CountryChangeCountRes>(), [this](const auto& reply) {
    // A reply that comes after the board was closed is dropped; the next opening asks again.
    if (!IsActive() || !reply.Result) return;
    if (!reply.IsOk()) return Host<GameHost>().Tell(EnumName(*reply.Result), EnumName(*reply.Result));
    changeButton->SetActive(true);
    selectOwn();
    // If NATION_CHANGE_FREE is 1, a count of 0 makes the change free and a count of 1 makes it
    // cost gems.
    showPrice(reply.Message->Count < balance()->NATION_CHANGE_FREE);
  });
  Listen(Replies<PinewickGame::ChangeCountryRes>(), [this](const auto& reply) {
    // Comes before the checks, so the button can be used again whatever the reply says, even if
    // the board has been closed meanwhile.
    changeButton->SetInteractable(true);
    if (!IsActive() || !reply.Result) return;
    if (*reply.Result == Result::LackGem) return tellTooFewGems();
    if (!reply.IsOk()) return Host<GameHost>().Tell(EnumName(*reply.Result), EnumName(*reply.Result));
    // The server's number replaces the local one before showPrice, which picks the colour of the
    // price by it.
    TheUser().Gem = reply.Message->Gem;
    showPrice(false);
    Host<GameHost>().Tell(GameText("OPTION_CHANGE_NATION_SUCCESS_POPUP_TITLE"),
                          GameText("OPTION_CHANGE_NATION_SUCCESS_POPUP_DESC"));
    SetActive(false);
  });
}

// Lists the nations in the order of their names.
void UiNationChangeBoard::makeDataView() {
  const auto nations = TheTables().TbNationList();
  // Without the table the loop runs over an empty one, and the list has no rows.
  for (const auto& [index, nation] : nations ? *nations : Table<golf::TbNationList>()) {
    if (nation->OpenCheck <= 0) continue;
    _nationCellDatas.push_back(Ptr<UiNationChangeCellData>::Make(nation, Ref(*this)));
  }
  // Sorted by the translated name, not by its key; nations that compare as equal keep the order of
  // the table. OnEnable takes a place in this sorted list as the row to jump to.
  std::ranges::stable_sort(_nationCellDatas, {}, [](const auto& data) {
    return OrderOf(GameText(data->nationTableData->NameKey.OrEmpty()));
  });
  infiniteScroll->Show(itemBase, _nationCellDatas);
}

void UiNationChangeBoard::OnEnable() {
  selectOwn();
  const auto isChosen = [this](const auto& data) { return data->nationTableData->NationIdX == currentSelectedIdx; };
  const auto at = std::ranges::find_if(_nationCellDatas, isChosen);
  const int position = at == _nationCellDatas.end() ? 0 : int(at - _nationCellDatas.begin());
  // The first jump reckons with a page of nine rows. Three frames later, if part of the list is
  // hidden, the second goes to the chosen row itself.
  infiniteScroll->JumpTo(FirstRowFor(position, int(_nationCellDatas.size())));
  infiniteScroll->StopMovement();
  infiniteScroll->Refresh();
  constexpr int untilArranged = 3;
  _jump = AfterFrames(untilArranged, [this, position] {
    if (infiniteScroll->HiddenSize().y > 0) infiniteScroll->JumpTo(position);
  });
  changeButton->SetActive(false);
  laterPriceText->SetParameter("0", balance()->NATION_CHANGE_GEM);
  ClientNetworkManager::RequestChangeCountryCount();
}

int UiNationChangeBoard::FirstRowFor(int chosen, int count) {
  constexpr int page = 9;
  // With 30 nations, row 25 gives min(25, 21) = 21, so the last page is full. With 5 nations count
  // - page is -4, and the result is 0.
  return std::max(std::min(chosen, count - page), 0);
}

// If the player's nation isn't in the list, the selection stays as it was and nothing is redrawn.
void UiNationChangeBoard::selectOwn() {
  for (const auto& data : _nationCellDatas) {
    if (!isOwn(*data->nationTableData)) continue;
    currentSelectedIdx = data->nationTableData->NationIdX;
    return infiniteScroll->Refresh();
  }
}

void UiNationChangeBoard::SelectedCell(std::int32_t nation) {
  currentSelectedIdx = nation;
  infiniteScroll->Refresh();
}

// Gives null if the selected id isn't in the list. The row belongs to the cell data that the board
// holds, so the caller must not keep it longer than that.
const golf::TbNationList* UiNationChangeBoard::chosen() const {
  for (const auto& data : _nationCellDatas) {
    if (data->nationTableData->NationIdX == currentSelectedIdx) return data->nationTableData.Get();
  }
  return nullptr;
}

void UiNationChangeBoard::showPrice(bool isFree) {
  const std::int32_t price = balance()->NATION_CHANGE_GEM;
  _isNationChangeFree = isFree;
  freeButtonText->SetActive(isFree);
  notFreeButtonText->SetActive(!isFree);
  notFreeButtonText->SetParameter("0", price);
  // White if the gems just reach the price, red if even one is missing.
  notFreeButtonText->Color = TheUser().Gem >= price ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
}

void UiNationChangeBoard::tellTooFewGems() const {
  Host<GameHost>().Tell(
      GameText("OPTION_NICKNAME_POPUP_NOMONEY_TITLE"),
      FormatText(GameText("OPTION_NATIONCHANGE_POPUP_NOMONEY_DESCRIPTION"), balance()->NATION_CHANGE_GEM));
}

void UiNationChangeBoard::OnClickNationChangeButton() {
  // Spares the server a request that can't be paid; its LackGem reply leads to the same message.
  if (!_isNationChangeFree && TheUser().Gem < balance()->NATION_CHANGE_GEM) return tellTooFewGems();
  const golf::TbNationList* nation = chosen();
  if (nation == nullptr) return;
  if (isOwn(*nation)) {
    return Host<GameHost>().Tell(GameText("OPTION_CHANGE_NATION_SUCCESS_POPUP_TITLE"),
                                 GameText("OPTION_CHANGE_NATION_FAIL_POPUP_DESC"));
  }
  PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                           GameText("PERSONAL_INFO_CHANGE_ALERT"), {},
                                           [self = Ref(*this), code = nation->NationCode.OrEmpty()] {
                                             // The board may be gone when the player says yes. The
                                             // code was copied into the answer, so the request can
                                             // be sent without the board; if it is still there,
                                             // its button stays locked until the reply.
                                             if (self) self->changeButton->SetInteractable(false);
                                             ClientNetworkManager::RequestChangeCountryReq(code);
                                           });
}
