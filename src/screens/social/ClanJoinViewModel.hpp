#pragma once

#include <vector>

#include "protocol/common/Clans.hpp"
#include "ui/ViewModel.hpp"

// Looks for a clan to join. A few of those that were found are shown, others the next time.
class ClanJoinViewModel : public ViewModel {
 public:
  static constexpr std::size_t ClanListVisibleCount = 20;

  ClanJoinViewModel();
  ~ClanJoinViewModel() override;

  const std::vector<PinewickCommon::tblClan>& ClanList() const { return _shown; }
  Signal<> WhenClanListChanged;
  Signal<> WhenSearchButtonClicked;  // the player has described a search
  const Property<bool>& RefreshButtonInteractive() const { return _isIdle; }

  // A search without a name finds any clan that takes the player.
  static PinewickCommon::ClanSearchParamter DefaultParam();
  void ResetSearchOption();  // the next refresh looks for any clan
  void OnClickRefresh();
  void OnClickSearchButton(const PinewickCommon::ClanSearchParamter& parameter);

  void Dispose() override { _subscriptions.Clear(); }

 private:
  void send();
  void shuffle();

  PinewickCommon::ClanSearchParamter _parameter;
  std::vector<PinewickCommon::tblClan> _found, _shown;
  bool _isOwnSearch = false;  // the player has described what was looked for last
  Property<bool> _isIdle{true};
  double _lastRefresh = -1000, _lastRequest = -1000;  // in seconds of Time::SinceStart
  Subscriptions _subscriptions;
};
