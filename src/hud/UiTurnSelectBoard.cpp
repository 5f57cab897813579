#include "hud/UiTurnSelectBoard.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/host/Haptics.hpp"
#include "engine/host/Host.hpp"
#include "engine/shows/Tween.hpp"
#include "gameclient/OptionData.hpp"
#include "match/MatchManager.hpp"
#include "match/RoundNews.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiSelectBoardCard)
COMPONENT(UiTurnSelectBoard, "InGame/TurnSelect")

// --- A card

void UiSelectBoardCard::OnWake() { selectFrame->SetActive(false); }

void UiSelectBoardCard::Initialize(Callback<int> onClick, int index) {
  Listen(button->Clicked, [onClick, index] { onClick(index); });
}

void UiSelectBoardCard::Reveal(bool isChosen, bool isFirstTurn) {
  constexpr float halfTurn = 0.25f, timeToRead = 0.4f, leave = 1, titleSize = 40;
  button->SetInteractable(false);
  selectFrame->SetActive(isChosen);
  // Of the two cards one says "first" and the other "second": the chosen one says what the player has drawn.
  const char* const text = isChosen == isFirstTurn ? "TURN_SELECT_FIRST" : "TURN_SELECT_SECOND";
  cardDescription->SetActive(false);  // letters don't turn with the card
  Sequence turn;
  turn.Append(ScaleTo(Object(), {0, 1, 1}, halfTurn)).AppendCallback([self = Ref(*this), text] {
    if (!self) return;
    self->cardImage->Sprite = self->cardFront;
    self->cardDescription->FontSize = titleSize;  // as large as the picture, a word would reach from edge to edge
    self->cardDescription->SetTerm(text);
  });
  turn.Append(ScaleTo(Object(), Vector3::One(), halfTurn)).AppendCallback([self = Ref(*this)] {
    if (self) self->cardDescription->SetActive(true);
  });
  turn.AppendInterval(timeToRead);
  if (isChosen) {
    Object().SetIndex(-1);  // the chosen card passes over the other one
    turn.Append(MoveTo(Object(), {0, Object().LocalPosition().y, 0}, leave));
  } else {
    turn.AppendCallback([self = Ref(*this)] {
      if (self) self->cardDescription->SetActive(false);
    });
    turn.Append(FadeTo(*cardImage, 0, leave));
  }
  turn.Run();
}

// --- The board

void UiTurnSelectBoard::OnStart() {
  for (std::size_t i = 0; i < cards.size(); ++i) cards[i]->Initialize([this](int card) { OnClickCard(card); }, int(i));
  if (OptionData::GetBoolValue(OptionData::OptionKey::Vibration)) Host<Haptics>().Play(HapticPattern::MediumImpact);
  Listen(RoundNews::Instance().WhenFirstTurn, [this] { SetActive(false); });
  SoundManager::Play("DECIDE_TURN_01");
  StartRoutine(chooseInTheEnd());
}

// Chooses for a player who doesn't. The card comes from a generator of its own, so that the game's dice stay as they
// are.
Routine UiTurnSelectBoard::chooseInTheEnd() {
  co_await RealSeconds(selectTime);
  Random dice(std::uint64_t(Time::LocalNow().Ticks));
  OnClickCard(dice.Range(0, int(cards.size())));
}

void UiTurnSelectBoard::OnClickCard(int selectedIdx) {
  if (std::exchange(_isSelected, true)) return;
  SoundManager::Play("DECIDE_TURN_02");
  const bool isFirst = TheMatch().isMyPlayerFirstTurn();
  for (std::size_t i = 0; i < cards.size(); ++i) cards[i]->Reveal(int(i) == selectedIdx, isFirst);
  description->SetTerm(isFirst ? "INGAME_TURNSELECT_DESCRIPTION_SELECTED_FIRST"
                               : "INGAME_TURNSELECT_DESCRIPTION_SELECTED_SECOND");
  Own(After(timeToRead, [this] { SetActive(false); }));
}
