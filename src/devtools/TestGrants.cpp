/*
 * Asks the game server for balls, chests, clubs, gold and gems from three separate panels. On
 * waking, a panel fills its lists from the tables, takes over the entry shown first and attaches
 * its listeners. These keep the chosen index in a member, and a click on a button sends it. Balls
 * and chests go through the same request in ask(), while clubs, gold and gems have calls of their
 * own on the network manager. For balls and clubs, a position in the list is also a position in a
 * vector, so both have to be filled in the same order.
 */
#include "devtools/TestGrants.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/host/Log.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Chests.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/lookups/TbBallEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AbilityKeys.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(BallBuyForTest)
COMPONENT(ChestBuyForTest)
COMPONENT(UiClubBuyForTest)

using namespace PinewickGame;

static void ask(const BuyItem& item) {
  BuyItemReq request;
  request.Item = item;
  TheNetwork().RequestProtocolToGameServer(request);
}

// A text that can't be read as a number counts as 0, and the callers still send their request with
// that 0.
static std::int32_t numberIn(const InputField& field) { return TryParseNumber<std::int32_t>(field.Text()).ValueOr(0); }

// Writes every number that is typed into the field to the log, as an error, so that it is seen among all the rest.
static void logNumbers(Component& tool, InputField& field, const char* pattern) {
  // The listener keeps `pattern` as a bare pointer, so the text must live as long as the listener.
  // The string literals passed by OnWake do.
  tool.Listen(field.Changed, [pattern](const std::string& text) {
    if (const auto number = TryParseNumber<std::int32_t>(text)) Log::Error(FormatText(pattern, *number));
  });
}

// --- Balls

void BallBuyForTest::OnWake() {
  // Without the pictures the balls are still listed, with an empty sprite as their icon.
  const auto& pictures = CommonResourceContainer::Instance();
  if (const auto balls = TheTables().BallDatas()) {
    for (const auto& [index, ball] : *balls) {
      if (TbBallExtension::IsBasicBall(*ball)) continue;
      _ballItems.push_back(
          {GameText(ball->BallName.OrEmpty()), pictures ? pictures->GetBallSprite(index) : Sprite(), index});
    }
  }
  // Sorted before the options are built, because OnValueChanged uses the option as a position in
  // _ballItems. Balls 7, 3 and 5 become 3, 5 and 7, so option 1 means ball 5.
  std::ranges::sort(_ballItems, {}, &BallOptionData::Index);
  std::vector<std::string> options;
  for (const BallOptionData& ball : _ballItems) options.push_back(std::to_string(ball.Index));
  dropdown->SetOptions(std::move(options));
  // Called by hand, so that the icon, the name and _ball fit the first entry before anybody
  // touches the list.
  OnValueChanged(dropdown->Value());
  Listen(dropdown->Changed, &BallBuyForTest::OnValueChanged);
  Listen(countInput->Changed, &BallBuyForTest::OnTextChanged);
  Listen(okButton->Clicked, &BallBuyForTest::OnButtonClick);
}

void BallBuyForTest::OnValueChanged(int option) {
  if (option >= int(_ballItems.size())) return;
  const BallOptionData& ball = _ballItems[std::size_t(option)];
  icon->Sprite = ball.Icon;
  selectedName->SetText(ball.Name);
  _ball.GolfBallIdx = ball.Index;
}

void BallBuyForTest::OnTextChanged(const std::string& text) {
  _ball.Amount = TryParseNumber<std::int32_t>(text).ValueOr(_ball.Amount);
}

void BallBuyForTest::OnButtonClick() {
  BuyItem item;
  item.Ball = {_ball};
  ask(item);
}

// --- Chests

void ChestBuyForTest::OnWake() {
  std::vector<std::string> options;
  if (const auto chests = TheTables().ChestDatas()) {
    for (const auto& [index, chest] : chests->ChestsByIndex()) options.push_back(std::to_string(index));
  }
  boxIndexDropdown->SetOptions(std::move(options));
  Listen(boxIndexInput->Changed, &ChestBuyForTest::OnTextChanged);
  Listen(boxIndexDropdown->Changed, &ChestBuyForTest::OnValueChanged);
  Listen(okButton->Clicked, &ChestBuyForTest::OnButtonClick);
  // Comes after the listeners are attached, because this only writes the index into the input
  // field. The chest itself is looked up and kept by OnTextChanged, which listens to that field.
  OnValueChanged(boxIndexDropdown->Value());
}

void ChestBuyForTest::OnValueChanged(int option) {
  const auto& options = boxIndexDropdown->Options();
  if (option < int(options.size())) boxIndexInput->SetText(options[std::size_t(option)]);
}

void ChestBuyForTest::OnTextChanged(const std::string& text) {
  const auto chest = TheTables().ChestDatas.Find(TryParseNumber<std::int32_t>(text).ValueOr(0));
  if (!chest) return boxDescriptionText->SetText("에러");
  boxDescriptionText->SetText(FormatText("[{0}] Tour {1} Grade {2}", chest->IdX, chest->Tour, chest->ChestGrade));
  _chest = chest->IdX;
}

void ChestBuyForTest::OnButtonClick() {
  BuyItem item;
  item.Chest = _chest;
  ask(item);
}

// --- Clubs, gold and gems

void UiClubBuyForTest::OnWake() {
  std::vector<std::string> types;
  if (const auto clubs = TheTables().ClubDatas()) {
    for (const auto& [index, club] : *clubs) {
      // Many clubs share a type, but a type is listed once, where it first appears: rows of types
      // 1, 2, 1 give two entries.
      if (std::ranges::find(_selectableClubList, club->ClubType) != _selectableClubList.end()) continue;
      _selectableClubList.push_back(club->ClubType);
      types.push_back(ClubTypeToStringKey::ToTerms(club->ClubType));
    }
  }
  selectClubType->SetOptions(std::move(types));
  WhenClubTypeChanged(selectClubType->Value());
  Listen(selectClubType->Changed, &UiClubBuyForTest::WhenClubTypeChanged);
  Listen(selectClub->Changed, &UiClubBuyForTest::WhenClubChanged);
  Listen(okButton->Clicked, &UiClubBuyForTest::OnClickOkButton);
  Listen(soundButton->Clicked, &UiClubBuyForTest::OnClickSoundButton);
  logNumbers(*this, *cards, "Buy Amount = {0}");
  logNumbers(*this, *money, "SettingMoney = {0}");
  // The amount is read at the click and not here, so that one field can serve both buttons.
  Listen(goldButton->Clicked, [this] { TheNetwork().GetGoodsCheat(REWARD_TYPE::GOLD, numberIn(*money)); });
  Listen(gemButton->Clicked, [this] { TheNetwork().GetGoodsCheat(REWARD_TYPE::GEM, numberIn(*money)); });
}

// Builds the lists when a type is first asked for and keeps them in the map. The returned
// reference stays valid when further types are added, since a std::map doesn't move its entries.
const UiClubBuyForTest::ClubsOfType& UiClubBuyForTest::clubsOf(CLUB_TYPE type) {
  static constexpr const char* gradeColors[] = {"", "", "<color=#EA8C0E>", "<color=#C54FC6>"};
  const auto [known, isNew] = _clubOptions.try_emplace(type);
  const auto clubs = TheTables().ClubDatas();
  const auto levels = TheTables().ClubStatusDatas();
  if (!isNew || !clubs || !levels) return known->second;
  for (const auto& [index, club] : *clubs) {
    // A club counts as one that can be upgraded if the status table has a row for it at level 2.
    if (club->ClubType != type || !levels->TryGetValue(index, 2)) continue;
    // Grades 0 and 1 have an empty prefix, 2 and 3 a colour. The check keeps a grade outside 0 to
    // 3 from reading past the array; such a club gets its plain name.
    const bool isColored = club->GradeIdX >= 0 && club->GradeIdX < int(std::size(gradeColors));
    known->second.Indexes.push_back(index);
    known->second.Names.push_back((isColored ? gradeColors[club->GradeIdX] : "") + GameText(club->ClubNameTerm));
  }
  return known->second;
}

void UiClubBuyForTest::WhenClubTypeChanged(int option) {
  if (option < 0 || option >= int(_selectableClubList.size())) return;
  _selectedClubType = _selectableClubList[std::size_t(option)];
  selectClub->SetOptions(clubsOf(_selectedClubType).Names);
  selectClub->SetValue(0);
  // Called directly, because during OnWake the club list has no listener yet. Without it,
  // _selectedClubIdx would still belong to the type chosen before.
  WhenClubChanged(0);
}

void UiClubBuyForTest::WhenClubChanged(int option) {
  const std::vector<std::int32_t>& clubs = clubsOf(_selectedClubType).Indexes;
  if (option >= 0 && option < int(clubs.size())) _selectedClubIdx = clubs[std::size_t(option)];
}

void UiClubBuyForTest::OnClickOkButton() {
  TheNetwork().SendClubBuyPacket(Number(_selectedClubType), _selectedClubIdx, numberIn(*cards));
}

void UiClubBuyForTest::OnClickSoundButton() {
  const auto club = TheTables().ClubDatas.Find(_selectedClubIdx);
  const auto& sounds = SoundManager::Instance();
  if (club && sounds) sounds->PlayEffectSound(club->ShotSound.OrEmpty(), false, false, club->ShotSoundVolume);
}
