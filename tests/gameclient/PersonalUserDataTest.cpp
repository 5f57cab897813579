/*
 * Checks the player state behind TheUser(): what it keeps of a sign-in answer, and how it deals
 * with tours, star chests, bag slots, tickets and keys. The longest test numbers a whole answer,
 * lays the user's values over a copy of it and compares the two member by member, so a value that
 * got lost or mixed up is reported by name. The fixture builds its lobby before it reaches for the
 * user, as members are initialized in the order of their declaration.
 */
#include <gtest/gtest.h>

#include "gameclient/AnswerHandler.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/TournamentEx.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/UserDataLoad.hpp"
#include "serialization/Codec.hpp"
#include "support/Lobby.hpp"

using namespace PinewickCommon;

namespace {

struct PersonalUserDataTest : testing::Test {
  Lobby lobby;
  PersonalUserData& user = TheUser();
};

// Gives each value of a record another number, and each list one entry.
struct Numbering {
  // VisitFields calls this for the members of a record. The type of the member alone picks the
  // overload of Fill, so the name is ignored.
  void operator()(std::string_view, auto& member) { Fill(member); }

  void Fill(bool& value) { value = true; }
  void Fill(std::string& text) { text = "text " + std::to_string(++Last); }
  // Takes what no other overload fits: nested records, numbers and enums. A record is visited with
  // this same object, so the count runs on inside it. The choice is made at compile time, because
  // T(++Last) need not compile for a record.
  template <class T>
  void Fill(T& value) {
    if constexpr (HasFields<T>) {
      VisitFields(value, *this);
    } else {
      value = T(++Last);
    }
  }
  template <class T>
  void Fill(Maybe<T>& value) {
    // Emplace makes the value exist first, so that optional records are filled and compared too
    // instead of staying absent.
    Fill(value.Emplace());
  }
  template <class T>
  void Fill(std::vector<T>& list) {
    Fill(list.emplace_back());
  }
  void Fill(std::set<std::int32_t>& numbers) { numbers.insert(++Last); }
  template <class Value>
  void Fill(OrderedMap<std::int32_t, Value>& map) {
    // The key takes its number before the value does: with Last at 4 the key becomes 5, and the
    // first number inside the value 6.
    Fill(map[++Last]);
  }
  // Never set back, so a second record filled by the same object shares no number with the first.
  int Last = 0;
};

// The names of the members that differ.
template <class Record>
std::string differences(const Record& one, const Record& other) {
  // Holds the encoded members of one in visiting order. Both records have the same type, so i
  // finds the counterpart of a member of other. Comparing bytes spares the member types an
  // equality operator.
  std::vector<Bytes> members;
  VisitFields(one, [&](std::string_view, const auto& member) { members.push_back(Encode(member)); });
  std::string names;
  std::size_t i = 0;
  VisitFields(other, [&](std::string_view name, const auto& member) {
    if (members[i++] != Encode(member)) names += std::string(name) + " ";
  });
  return names;
}

}  // namespace

TEST_F(PersonalUserDataTest, HoldsAllThatIsToldAtSignIn) {
  PinewickGame::UserDataLoadRes answer;
  Numbering number;
  number.Fill(answer);
  // Set after the filling, which would overwrite it. The 13 is split into 3 slots and clan slot 1,
  // and 3 + 10 * 1 puts it together again below.
  answer.GolfBagSlot = GolfBagSlot{2, 13};
  user.UpdateUserData(answer);
  tblClan clan;
  number.Fill(clan);
  // The clan carries other numbers than the ClanInfo in the answer, yet user.ClanId and
  // user.myClanGrade must still match the answer afterwards.
  user.SetMyClanInfo(clan);

  // Members that don't belong to the player's state are taken as they are.
  PinewickGame::UserDataLoadRes held = answer;
  // From here on the copy takes over what the user holds. No two numbers or texts were filled
  // alike, so a member stored in the wrong place differs as well as one that was dropped.
  held.UserDetail->Nickname = user.Nickname();
  held.UserDetail->PhotoUrl = user.ProfileUrl;
  held.UserDetail->AuthPhotoUrl = user.BasePhotoUrl;
  held.UserDetail->Nation = user.CountryCode;
  held.UserDetail->PhotoFrameId = user.ProfileFrameIdx;
  held.UserDetail->ClanInfo->ClanId = user.ClanId;
  held.UserDetail->ClanInfo->Grade = user.myClanGrade;
  held.Gold = user.Gold;
  held.Gem = user.Gem;
  held.TrophyMax = user.TrophyMax;
  held.TourTrophys = user.TourTrophys;
  held.Inventory = user.Inventory;
  held.GolfBag = user.GolfBag;
  held.PinSlot = user.PinChest;
  held.League = PinewickGame::League{user.leagueModel.LSeason, user.leagueModel.LGrade, user.leagueModel.LViewRank,
                                     user.leagueModel.LDivisionRank, user.HasLeagueChange};
  held.ClubFittingOptions = user.ClubFittingOptions;
  held.Challenge = user.Challenge;
  held.Tournament = user.tournamentData->TournamentPacketData;
  held.HasTournamentReward = user.HasTournamentReward;
  held.ChoiceBall = user.ChoiceBall;
  held.NicknameChangeCount = user.NicknameChangeCount;
  held.TotalTourResultSummary = user.TotalTourResultSummary;
  held.TutorialStep = Number(user.TutorialStep());
  held.TourStars = user.TourStars;
  held.TourStarChestKey = user.ChestKey();
  held.ModeOpenDisplayNo = user.serverBitMaskFlag;
  held.ConnectCountry = user.ConnectCountry;
  held.GolfBagSlot = GolfBagSlot{user.BagSlot().SelectedSlot, user.BagSlot().SlotCount + 10 * user.ClanSlot};
  held.PiggyBank = user.PiggyBank;
  held.TicketItems = user.TicketItems;
  held.TourRouletteRedDotInfo = user.TourRouletteRedDotInfo;
  EXPECT_EQ(differences(held, answer), "");
  EXPECT_EQ(user.KeyCount, answer.TourStarChestKey->Count);
  EXPECT_EQ(differences(*user.clanInfo, clan), "");
}

TEST_F(PersonalUserDataTest, TakesWhatAnAnswerWithoutItsRecordsHas) {
  PinewickGame::UserDataLoadRes answer;
  // Only these two values are set, so UpdateUserData has to take them without relying on
  // UserDetail or the other records.
  answer.Gold = 500;
  answer.HasTournamentReward = true;
  user.UpdateUserData(answer);
  EXPECT_EQ(user.Gold, 500);
  EXPECT_TRUE(user.HasTournamentReward);
}

TEST_F(PersonalUserDataTest, OpensToursByTrophies) {
  const std::int32_t lowest = user.GetMaxTourIdx(0);
  // Tour numbers and ZRTourType share one range, so even a billion trophies must not lead up to
  // TUTORIAL.
  const std::int32_t highest = user.GetMaxTourIdx(1'000'000'000);
  EXPECT_EQ(lowest, 1);
  EXPECT_GT(highest, lowest);
  EXPECT_LT(highest, Number(ZRTourType::TUTORIAL));
}

TEST_F(PersonalUserDataTest, OpensOnlyChestsThatThereAre) {
  constexpr std::int32_t tour = 1, challenge = Number(ZRTourType::CHALLENGE);
  user.AddTourStar(challenge, 0);
  EXPECT_FALSE(user.CanOpenTourChest(challenge)) << "it has none";
  // These stars are one short of a chest, and the single one added next fills it.
  user.AddTourStar(tour, 19);
  EXPECT_FALSE(user.CanOpenTourChest(tour));
  user.AddTourStar(tour, 1);
  EXPECT_TRUE(user.CanOpenTourChest(tour));
}

TEST_F(PersonalUserDataTest, UnpacksTheBagsOfTheClan) {
  // Split into 3 slots and clan slot 1; the 0 that follows must change neither.
  user.SetGolfBagSlotCount(13);
  user.SetGolfBagSlotCount(0);
  EXPECT_EQ(user.BagSlot().SlotCount, 3);
  EXPECT_EQ(user.ClanSlot, 1);
}

TEST_F(PersonalUserDataTest, PutsTheClansBagDownWithTheClan) {
  // Slot 4 lies beyond the 3 slots of the player's own, so the clan's bag is the selected one.
  // Grade 0 takes it away: the choice falls back to 1, and the server is told so.
  user.SetGolfBagSlot(GolfBagSlot{4, 13});
  user.SetMyClanGrade(0);
  lobby.stage.Frames();
  EXPECT_EQ(user.BagSlot().SelectedSlot, 1);
  EXPECT_EQ(lobby.Sent<PinewickGame::ChoiceGolfBagSlotReq>().GolfBagSlot, 1);
}

TEST_F(PersonalUserDataTest, HoldsOneTicketOfEachKind) {
  int told = 0;
  const Subscription listening = user.WhenUpdateTicketItem.Subscribe([&](const TicketItem&) { ++told; });
  TicketItem ticket{TicketKind::FittingScrewRare, 3};
  // SetTicketItem changes nothing for a kind that isn't held yet and raises no event.
  // AddTicketItem puts the ticket in, and the second time replaces the count: 3 becomes 5, not 8.
  EXPECT_FALSE(user.SetTicketItem(ticket));
  EXPECT_TRUE(user.AddTicketItem(ticket));
  ticket.Count = 5;
  EXPECT_TRUE(user.AddTicketItem(ticket));
  EXPECT_EQ(user.TicketItems->size(), 1u);
  EXPECT_EQ(user.GetTicketItem(ticket.TicketId)->Count, 5);
  EXPECT_EQ(told, 2);
}

TEST_F(PersonalUserDataTest, TakesKeysOnlyFromTheirOwnTicket) {
  user.GetTourChestKeyFromChest(TicketItem{TicketKind::ChallengeTicket, 9});
  EXPECT_EQ(user.KeyCount, 0);
  TicketItem keys{TicketKind::TourStarChestKey, 2};
  // A negative rest must reach ChestKey() as 0 seconds.
  keys.ResetRemainSec = -1;
  user.GetTourChestKeyFromChest(keys);
  EXPECT_EQ(user.KeyCount, 2);
  EXPECT_EQ(user.ChestKey()->NextRefreshRemainSec, 0);
}

TEST_F(PersonalUserDataTest, LosesNoAnswerToAnotherHandler) {
  // A handler for this answer exists already, so a second one has to fail when it is made rather
  // than take the answers over unnoticed.
  const auto another = [](const auto&, const auto&) {};
  EXPECT_THROW(AnswerHandler<PinewickGame::ChangeCountryRes>{another}, std::logic_error);
}
