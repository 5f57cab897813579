#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "protocol/common/Clans.hpp"
#include "ui/ViewModel.hpp"

// What the members of the clan tell each other. This model asks the server for new lines; which one was seen last is
// remembered for each clan.
class ClanChatViewModel : public ViewModel {
 public:
  ClanChatViewModel();
  ~ClanChatViewModel() override;

  const std::vector<PinewickCommon::ClanChatSummary>& ChatList() const { return _lines; }  // newest first
  Signal<> WhenChatChanged;
  Signal<> WhenSent;
  Signal<> WhenNewChatUpdated;  // others have written
  const Property<std::int32_t>& ChatRedDotCount() const { return _unseen; }
  void ResetChatRedDotCount() { _unseen = 0; }

  void ReqeustClanChatListData() const;
  void SendChat(const std::string& text) const;
  void AddOneStoreNotice();  // adds a line that only this player sees

  void Dispose() override { _subscriptions.Clear(); }

 private:
  using Lines = std::vector<PinewickCommon::ClanChatSummary>;
  static std::string lastChatKey();
  static std::int64_t lastSeen();  // time of the line that was seen last; 0 for none
  void take(Lines lines, bool areOfOthers);

  Lines _lines;
  Property<std::int32_t> _unseen;
  Subscriptions _subscriptions;
};
