#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "engine/Callback.hpp"
#include "engine/Ptr.hpp"
#include "protocol/common/Clans.hpp"
#include "protocol/game/Clans.hpp"
#include "ui/ViewModel.hpp"

namespace PinewickGame {
struct AliveRes;
}

// The player's clan as the server last told, and everything that is asked of the server about it. PersonalUserData
// keeps the clan's id; 0 means that the player is in none.
class ClanMainViewModel : public ViewModel {
 public:
  using Member = PinewickCommon::CompatibleClanMember;
  using Result = PinewickGame::Result;

  ClanMainViewModel();
  ~ClanMainViewModel() override;

  // --- What is known
  const Ptr<PinewickGame::GetClanInfoRes>& MyClanInfo() const { return _clan; }  // none before the server has told
  Signal<> WhenClanInfoChanged;  // also for changes of members and requests
  const Member* Me() const;      // the player in the list; null when he isn't there
  bool IsConnectMember(std::int64_t player) const { return _online.contains(player); }
  Signal<> WhenKickFromClan;
  bool IsJustMade = false;  // the player has made the clan, and hasn't seen it yet

  // --- What is asked
  static void SendGetClanInfoReq(std::int64_t clan);  // asks nothing for clan 0, or where nobody could see the answer
  static void SendLeaveClanReq();
  void AskToLeave(Callback<> left = {}) const;  // asks the player whether to leave: he loses his points
  static void SendKickReq(std::int64_t player);
  static void SendRequireClanJoinAccpetReq(std::int64_t player, bool isAccept);
  static void SendGradeReq(const Member& member, int change);
  static void SendApplyReq(std::int64_t clan);
  void OnClanCreateButtonClicked(const PinewickCommon::CreateClanParameter& parameter) const;

  // Tells the player why the server refused. If he is in no clan any more he learns that.
  static void MakeErrorPopup(Result result, Callback<> confirmed = {});

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void listen();
  void takeAlive(const PinewickGame::AliveRes& answer);
  void takeInfo(const Ptr<PinewickGame::GetClanInfoRes>& answer);
  void takeCreated(const PinewickGame::CreateClanRes& answer);
  void takeApplied(const PinewickGame::ApplyClanRes& answer);
  void takeAccepted(const PinewickGame::ClanRequireJoinAcceptRes& answer);
  template <class Answer>
  void update(const Answer& answer);
  void tellKicked();

  Ptr<PinewickGame::GetClanInfoRes> _clan;
  std::set<std::int64_t> _online;
  bool _leavedClan = false;  // whether the player has left of his own accord
  Subscriptions _subscriptions;
};
