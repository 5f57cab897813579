#pragma once

#include <cstdint>
#include <string>

#include "engine/shows/Animator.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "match/MatchManager.hpp"

// A player's answer, which pops in under his name.
class UiOneOnOneDoubleUpText : public Component {
 public:
  Ref<Label> userName;
  Ref<Label> doubleupDescription;
  FIELDS(userName, doubleupDescription)

  void Initialize(const std::string& key);
};

// Offers both players of a tied match to double the stake before the contest near the pin, and shows their answers.
class UiBettingBoard : public Component {
 public:
  Ref<Label> offer;
  Ref<Button> okButton;
  Ref<UiOneOnOneDoubleUpText> myText, otherUserText;
  Ref<Animator> directionAnimator;  // draws attention to the offer
  FIELDS(offer, okButton, myText, otherUserText, directionAnimator)

  void ShowBettingBoard(bool show);
  void OkButtonSetActive(bool show) { okButton->SetActive(show); }
  // Accepts the double stake, if the player can pay for it.
  void OnClickOkButton();
  void SendBettingPacket(bool betting);
  bool SendbettingPacekt() const { return _sendBettingPacket; }  // whether the player has answered
  // Shows a player's answer. The match has noted it before.
  void ReceiveBettingPacket(const MatchManager::Bet& packet);

  void OnWake() override;

 private:
  bool _sendBettingPacket = false;
};
