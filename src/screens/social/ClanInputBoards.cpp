/*
 * Boards on which a clan's name or a longer text is written, and the button that opens them for an
 * input field. The button makes its board at the first tap and passes it the field, whose text the
 * board copies. On confirming, the board raises a signal, and the button writes the text back.
 * Until then the field keeps its old text.
 */
#include "screens/social/ClanInputBoards.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/social/ClanOptionsBoard.hpp"

COMPONENT(ClanNameInputBoard, "Clan/NamePopup")
COMPONENT(ClanDescInputBoard, "Clan/NoticePopup")
COMPONENT(ClanInputButton)

// --- A name

ClanNameInputBoard::ClanNameInputBoard() {
  noWhiteSpace = false;
  characterMinLimit = 3;
}

void ClanNameInputBoard::OnWake() {
  description->SetParameter("0", characterMinLimit);
  description->SetParameter("1", characterLimit());
  UiNickNameInputBoard::OnWake();
}

void ClanNameInputBoard::Show(const InputField& field) {
  SetActive(true);
  inputField->SetText(field.Text());
}

void ClanNameInputBoard::ActiveConfirmButton(bool active, bool) {
  confirmButton->SetInteractable(active);
  checkIcon->Sprite = active ? okIcon : failIcon;
}

void ClanNameInputBoard::OnClickConfirmButtonImple() {
  const std::string text = inputField->Text();
  // A refused text leaves the board open, so the player can change it.
  if (!ClanOptionsBoard::IsDecent(text)) return;
  SetActive(false);
  WhenConfirmButtonClicked.Raise(text);
}

// --- A longer text

void ClanDescInputBoard::Show(const InputField& field) {
  // Has to be set before the text goes in, since characterLimit and the counter both read it.
  _longest = field.CharacterLimit;
  inputField->CharacterLimit = _longest + 1;
  title->SetTerm(field.Hint);
  ClanNameInputBoard::Show(field);
  ActiveConfirmButton(true, true);  // the field tells nothing when its text stays
}

void ClanDescInputBoard::ActiveConfirmButton(bool, bool) {
  // Both arguments are ignored: the button stays enabled, even for an empty text, and each call
  // renews the counter.
  ClanNameInputBoard::ActiveConfirmButton(true, true);
  textLength->SetText(FormatText("{0}/{1}", TextLength(inputField->Text()), _longest));
}

void ClanDescInputBoard::OnClickConfirmButtonImple() {
  // The filtered text goes back into the field first, because the base class reads it from there
  // to check and send it.
  inputField->SetText(FilterEmoji(inputField->Text(), true));
  ClanNameInputBoard::OnClickConfirmButtonImple();
}

// --- The way there

void ClanInputButton::OnWake() { Listen(button->Clicked, &ClanInputButton::open); }

void ClanInputButton::open() {
  const auto field = Object().Above<InputField>();
  if (!field) return;
  // Made and listened to just once; listening at each tap would write the text back several times.
  if (!_board) {
    _board = inputBoard.Make(UIHomeBase::AboveTabs(*this));
    Listen(_board->WhenConfirmButtonClicked, [field](const std::string& text) { field->SetText(text); });
  }
  _board->Show(*field);
}

void ClanInputButton::OnDisable() {
  // The board hangs where AboveTabs puts it, not under this button, so it has to be hidden
  // separately.
  if (_board) _board->SetActive(false);
}
