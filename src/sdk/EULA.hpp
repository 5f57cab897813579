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
  using OnConfirmEULA = Callback<bool, bool, bool>;  // which of the first three kinds of terms were accepted
  // Brings titles and contents, and whether each is accepted already.
  using OnOpenEULADialog =
      Callback<std::vector<std::string>, std::vector<std::string>, std::vector<bool>, OnConfirmEULA>;
  using OnFinishedDelegate = Callback<bool>;

  static void CheckEULA(const OnOpenEULADialog& onOpenDialog, const OnFinishedDelegate& onFinished);
  // Whether the player has accepted all terms that he must.
  static bool IsNotRequiredEULA(const TermsList& terms);
};

// Shows the server's events one after the other, until the player wants to see no more of them today.
class PromoEvents {
 public:
  using Events = std::vector<Maybe<NorvikGame::EventItem>>;
  using OnCloseWindow = Callback<bool>;  // true when the player wants to see no more today
  using OnOpenPromoEventWindow = Callback<std::string, std::string, OnCloseWindow>;  // the picture, and its page
  using OnFinishedDelegate = Callback<>;

  static void CheckPromoEvents(const OnOpenPromoEventWindow& onOpen, const OnFinishedDelegate& onFinished);
  static void ShowEvents(const Events& events, std::size_t eventIndex, const OnOpenPromoEventWindow& onOpen,
                         const OnFinishedDelegate& onFinished);

  // The time until which no event is shown, in local time.
  static DateTime GetDoNotShowUntil();
  static void ResetDoNotShowUntil();  // sets that time to the next midnight
};

}  // namespace Norvik
