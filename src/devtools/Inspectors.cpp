/*
 * Writes records as text and shows them with a label for each line. listed makes the text from a
 * record's fields, and showLines puts it in place of the labels that were there. ClubTester does
 * this anew when the club in hand or the equipment changes, TableDataTester when another table is
 * chosen.
 */
#include "devtools/Inspectors.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Json.hpp"
#include "foundation/StringEx.hpp"
#include "match/MatchManager.hpp"
#include "shot/Simulator.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/ShotBalance.hpp"

COMPONENT(ClubTester)
COMPONENT(TableDataTester)

// The record as text, with a line for each member. Long lines break.
template <class Record>
static std::string listed(const Record& record) {
  std::string text;
  VisitFields(record, [&](std::string_view name, const auto& member) {
    JsonWriter value;
    value.Write(member);
    text += std::string(name) + ": ";
    // The space behind each comma gives a long value places to break: [1,2,3] becomes [1, 2, 3].
    for (const char c : value.Take()) text += c == ',' ? std::string(", ") : std::string(1, c);
    text += "\n";
  });
  return text;
}

// Gives each line a label of its own: a single one with so many lines would shrink them.
static void showLines(SceneObject& place, const Template<Label>& line, const std::string& text) {
  for (const Ref<SceneObject>& old : place.Children()) old->Destroy();
  for (const std::string_view one : G::Util::StringEx::Split('\n', text)) {
    if (!one.empty()) line.Make(&place).SetText(std::string(one));
  }
}

void ClubTester::OnStart() {
  _player = TheMatch().MyPlayerData();
  const Ref<golf::Simulator> simulator = TheView();
  // Without a player or a view nothing is listened to, so show, which uses _player unchecked, is
  // not called.
  if (!_player || !simulator) return;
  _clubType = simulator->currentSimulatorClubType();
  Own(simulator->WhenCurrentSimulatorClubTypeChanged([this](Player::CLUB_TYPE type) {
    _clubType = type;
    show();
  }));
  Listen(_player->equipModel.WhenChangedEquipIndex, [this](std::int32_t) { show(); });
}

void ClubTester::show() {
  std::string text;
  for (const auto& [type, uid] : _player->equipModel.CurrentEquipClubUids()) {
    const Ptr<TbClubStatusEx> club = _player->TryGetClubStatus(type);
    if (!club) continue;
    const std::string lines = EnumName(type) + "\n" + listed<golf::TbClubStatus>(*club) + "\n";
    // The club in hand goes before the text so far, the others behind it: with B in hand, A, B and
    // C come out as B, A, C.
    text = type == _clubType ? lines + text : text + lines;
  }
  showLines(*clubs, line, text);
}

void TableDataTester::OnWake() {
  table->SetOptions({"tb_Shot_Balance", "FactorModel"});
  Listen(table->Changed, &TableDataTester::show);
  show(table->Value());
}

void TableDataTester::show(int option) {
  TableManager& tables = TheTables();
  // If the chosen table is missing, the lines shown before stay.
  if (const auto shots = tables.ShotBalance(); shots && option == 0) showLines(*values, line, listed(*shots));
  if (const auto factors = tables.FactorModel(); factors && option == 1) showLines(*values, line, listed(*factors));
}
