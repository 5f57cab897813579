#pragma once

#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/DateTime.hpp"
#include "engine/Maybe.hpp"

namespace NorvikGame {
struct EventItem;
struct Terms;
}  // namespace NorvikGame

namespace Norvik {

// Makes sure that the player has accepted the terms of the service.
class EULA {
 public:
  using TermsList = Maybe<std::vector<Maybe<NorvikGame::Terms>>>;
  using OnConfirmEULA = Callback<bool, bool, bool>;  // what was accepted of the first three kinds
  // Titles, contents, and whether each is accepted already.
  using OnOpenEULADialog =
      Callback<std::vector<std::string>, std::vector<std::string>, std::vector<bool>, OnConfirmEULA>;
  using OnFinishedDelegate = Callback<bool>;

  static void CheckEULA(const OnOpenEULADialog& onOpenDialog, const OnFinishedDelegate& onFinished);
  // Whether all that have to be accepted are.
  static bool IsNotRequiredEULA(const TermsList& terms);
};

// Shows the server's events one after the other, until the player has seen enough of them for today.
class PromoEvents {
 public:
  using Events = std::vector<Maybe<NorvikGame::EventItem>>;
  using OnCloseWindow = Callback<bool>;                                              // enough for today
  using OnOpenPromoEventWindow = Callback<std::string, std::string, OnCloseWindow>;  // picture, where it leads
  using OnFinishedDelegate = Callback<>;

  static void CheckPromoEvents(const OnOpenPromoEventWindow& onOpen, const OnFinishedDelegate& onFinished);
  static void ShowEvents(const Events& events, std::size_t eventIndex, const OnOpenPromoEventWindow& onOpen,
                         const OnFinishedDelegate& onFinished);

  // In local time.
  static DateTime GetDoNotShowUntil();
  static void ResetDoNotShowUntil();  // to the next midnight
};

}  // namespace Norvik
