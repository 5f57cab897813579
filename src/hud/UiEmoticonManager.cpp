/*
 * Runs the window in which a player picks an emoticon, and the bubbles that show what was sent. A
 * click passes a guard, shows the bubble here and then sends the number to the match. Bubbles for
 * pictures end up in show, which remembers them by sender in _currentActivatedEmoticons. The
 * window can also open by itself: OfferEmoticonWindow tries again each second until the screen is
 * free, and PutOffOffer takes an offered window back. ShowEmoticonWindow resets the flags, the
 * pending offer and the running animation together, so other paths build on it.
 */
#include "hud/UiEmoticonManager.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LogOut.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/OptionData.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "hud/IngameLeaderBoard.hpp"
#include "hud/TimeLineTurnOver.hpp"
#include "hud/UIInGameBase.hpp"
#include "hud/UiInGameHoleRankingView.hpp"
#include "hud/UiStrokeEffectMaker.hpp"
#include "match/MatchManager.hpp"
#include "match/Player.hpp"
#include "shot/Simulator.hpp"
#include "shot/SimulatorManager.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/BackButton.hpp"
#include "ui/InputWidgets.hpp"
#include "ui/NewsPlace.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(UiEmoticonBoard_Icon, "Match/EmoticonButton")
COMPONENT(UiEmoticonBoard_Text, "Match/EmoticonWords")
COMPONENT(UiEmoticon, "Match/Emoticon")
COMPONENT(UiEmoticonOnOffToggle)
COMPONENT(UiEmoticonManager, "Match/Emoticons")

static bool isScene(SCENE_TYPE scene) {
  return SceneControler::Instance() && SceneControler::Instance()->curScene() == scene;
}

static bool isPlayingAlone() {
  // Without a room there is no mode to judge by, and the button stays.
  if (!TheMatch().roomInfo) return false;
  const PinewickCommon::ZRGameMode mode = TheMatch().GetGameMode();
  return IsPractice(mode) || IsNearPinChallenge(mode) || mode == PinewickCommon::ZRGameMode::CHALLENGE;
}

// Words and gold are told elsewhere.
static Ptr<golf::TbEmoticon> pictureRow(std::int32_t emoticon) {
  const auto row = TheTables().GetEmoticonDatas.Find(emoticon);
  return row && row->Type == 0 ? row : nullptr;
}

// --- The parts

void UiEmoticonBoard_Icon::Initialize(const Sprite& sprite, std::int16_t index) {
  emoticonidx = index;
  image->Sprite = sprite;
  Listen(OptionData::WhenChatOptionChanged(), [this](bool isOn) {
    btn->SetInteractable(isOn);
    image->Color = isOn ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1};
  });
}

void UiEmoticonBoard_Text::Initialize(const std::string& words, std::int16_t index) {
  emoticonidx = index;
  text->SetText(words);
}

void UiEmoticon::ShowEmoticon(const std::string& term, bool isMirrored) {
  image->SetActive(false);
  nameText->SetActive(false);
  text->SetActive(true);
  text->SetTerm(term);
  if (isMirrored) {
    constexpr Vector3 half{0, 180, 0};
    Object().SetLocalRotation(Quaternion::Euler(half));
    // Half a turn mirrors the whole bubble; the same turn again on the text makes 360 degrees, so
    // the words stay readable.
    text->Object().SetLocalRotation(Quaternion::Euler(half));
  }
  live();
}

void UiEmoticon::ShowEmoticon(const Sprite& sprite, const std::string& name, bool isAutomatic) {
  text->SetActive(false);
  image->Sprite = sprite;
  // The frame sets emoticons sent by the game apart from those a player chose.
  frame->SetActive(isAutomatic);
  nameText->SetActive(!name.empty());
  nameText->SetText(Verbatim(name));
  live();
}

void UiEmoticon::live() {
  // Starts at nothing, grows for 0.5 seconds, stays for 2.2 and shrinks for 0.3: a bubble lives 3
  // seconds and then destroys its object.
  Object().SetLocalScale({});
  _life = Sequence()
              .Append(ScaleTo(Object(), Vector3::One(), 0.5f))
              .AppendInterval(2.2f)
              .Append(ScaleTo(Object(), {}, 0.3f))
              .AppendCallback([self = Ref(*this)] {
                // The bubble may have gone before its sequence ends, so the callback goes through
                // a reference it can test.
                if (self) self->Object().Destroy();
              })
              .Run();
}

void UiEmoticonOnOffToggle::OnStart() {
  // Shows the stored choice before the callbacks are attached, so that showing it isn't taken for
  // a change.
  toggleSlider->ViewOnOff(OptionData::IsChatOnOff());
  toggleSlider->SetCallBack([] { OptionData::SetOption(OptionData::OptionKey::ChatOnOff, 1); },
                            [] { OptionData::SetOption(OptionData::OptionKey::ChatOnOff, 0); });
}

// --- The window

void UiEmoticonManager::OnWake() {
  // canPlay holds bubbles back until the game has started; after a reconnect it already has.
  IsGameStart = TheUser().modeInfo.isReconnect;
  makeWindow();
  emoticonMainBg->Add<BackButtonHandler>().RegisterBackButtonEvent([this] { ShowEmoticonWindow(false); });
  ShowEmoticonWindow(false);
  if (isPlayingAlone()) ShowEmoticonButton(false);
  Listen(OptionData::WhenChatOptionChanged(), [this](bool isOn) { chatOffIcon->SetActive(!isOn); });
  Listen(openButton->Clicked, &UiEmoticonManager::EmoticonWindowOnOff);
}

void UiEmoticonManager::makeWindow() {
  const auto table = TheTables().GetEmoticonDatas();
  for (const auto& [index, row] : table ? *table : Table<golf::TbEmoticon>()) {
    // Automatic emoticons can't be picked here, though show still draws them when they are sent.
    if (row->AutoAnnoUnce || row->Type != 0) continue;
    UiEmoticonBoard_Icon& board = iconTemplate.Make(iconParent.Get());
    board.Initialize({row->Value.OrEmpty()}, std::int16_t(index));
    // The number is copied into the handler, since the loop variable is gone by the time of a
    // click.
    Listen(board.btn->Clicked, [this, index = std::int16_t(index)] { OnClickEmoticon(index); });
  }
}

void UiEmoticonManager::ShowEmoticonWindow(bool show) {
  // A pending offer would otherwise open the window again after it was closed, or act on one
  // already open.
  _offer.End();
  _isOffered = false;
  _isEmoticonWindowOn = show;
  ShowEmoticonWindowWithoutSetFlag(show);
}

void UiEmoticonManager::ShowEmoticonWindowWithoutSetFlag(bool show) {
  _window.Kill();
  // An animation killed halfway leaves the window partly flat, so the full size is restored for
  // whoever shows it next.
  emoticonMainBg->SetLocalScale(Vector3::One());
  emoticonMainBg->SetActive(show);
  // Each closing brings a fresh guard, so what it has let through doesn't count against the next
  // opening.
  if (!show) _sending = TapGuard(1);
}

// By a banner, the hole's ranking, which may also be to come, or the gold that passes between four players.
static bool isMiddleTaken() {
  const auto& banner = TimeLineTurnOver::Instance();
  const auto& board = IngameLeaderBoard::Instance();
  const auto& display = UIInGameBase::Instance();
  const auto ranking = display ? display->holeRanking : nullptr;
  // A ranking still to be read blocks the window as much as one on show, or the two would meet a
  // moment later.
  const bool isRanked = ranking && (ranking->IsToBeRead() || ranking->mainObject->IsActive());
  return isRanked || (banner && banner->text->IsActive()) || (board && board->strokeEffect->IsPlaying());
}

// Where all play at once, the hole is over with its last player, and nobody can choose a greeting any more.
static bool isTimeToChoose() {
  return IsAllAtOnce(TheMatch().GetGameMode()) ? NewsPlace::HasTime() : NewsPlace::IsQuiet();
}

void UiEmoticonManager::OfferEmoticonWindow() {
  // Also ends the retries once the player has opened the window himself.
  if (_isEmoticonWindowOn) return;
  if (NewsPlace::IsTaken() || isMiddleTaken() || !isTimeToChoose()) return offerLater();
  Layout::Place(*emoticonMainBg, offeredPlace);
  EmoticonWindowOnOff();
  // Has to come last: opening goes through ShowEmoticonWindow, which clears this flag.
  _isOffered = true;
}

void UiEmoticonManager::offerLater() {
  _offer = After(1, [this] { OfferEmoticonWindow(); });
}

void UiEmoticonManager::PutOffOffer() {
  if (!_isEmoticonWindowOn || !_isOffered) return;  // whoever has opened it himself keeps it
  ShowEmoticonWindow(false);
  // Has to follow the closing, which ends any pending offer and would cancel this one.
  offerLater();
}

void UiEmoticonManager::EmoticonWindowOnOff() {
  constexpr Vector3 flat{1, 0, 1};
  constexpr float time = 0.2f;
  if (IsEmoticonWindowOn()) {
    _window.Kill();  // or its end would hide a window that was opened again
    // Falls as soon as closing begins, so a click within those 0.2 seconds opens the window again.
    // The window itself is hidden when the animation is complete.
    _isEmoticonWindowOn = false;
    _window = ScaleTo(*emoticonMainBg, flat, time).OnComplete([this] { ShowEmoticonWindow(false); });
  } else {
    ShowEmoticonWindow(true);
    // Flattened after the call above, which sets the full size; the other way round the window
    // would appear without unfolding.
    emoticonMainBg->SetLocalScale(flat);
    _window = ScaleTo(*emoticonMainBg, Vector3::One(), time);
  }
}

// A greeting sent while another player is watched goes to that player alone.
void UiEmoticonManager::OnClickEmoticon(std::int16_t emoticon) {
  if (!_sending.Accept()) return;
  const std::int64_t me = TheUser().UID();
  const bool isWaitingRoom = isScene(SCENE_TYPE::HOME);
  // The player's own bubble is shown here, before anything is sent. The waiting room has its own
  // path because canPlay would refuse there until a game has started.
  isWaitingRoom ? ShowEmoticonInFriendWaitingRoom(me, emoticon) : ShowEmoticon(me, emoticon);
  const auto views = SimulatorManager::Instance();
  const bool isForAll = isWaitingRoom || !views || views->IsMyPlayerFocusing();
  const Ptr<Player> watched = isForAll ? nullptr : views->mFocusing->CurrentWatchPlayer();
  // -1 stands for everybody, and is also sent when no watched player is found.
  TheMatch().SendEmoticonData(emoticon, watched ? watched->UserUID : -1);
}

// --- Bubbles

bool UiEmoticonManager::canPlay() const {
  // The result screen needs no started game, but switching chat off silences both, sounds
  // included.
  return (isScene(SCENE_TYPE::RESULT) || IsGameStart) && OptionData::IsChatOnOff();
}

void UiEmoticonManager::ShowEmoticon(std::int64_t sender, std::int16_t emoticon) {
  if (!canPlay()) return;
  // The sound comes before the checks on sender and picture, so an emoticon without a picture is
  // still heard.
  if (const auto row = TheTables().GetEmoticonDatas.Find(std::int32_t(emoticon))) {
    SoundManager::Play(row->Sound.OrEmpty());
  }
  const MatchManager& match = TheMatch();
  if (!match.GetPlayerByUID(sender)) return;
  const Ref<SceneObject> own = WhereIs ? WhereIs(sender) : nullptr;
  // A place from WhereIs goes before the fixed ones. It belongs to the sender, so no name is
  // needed.
  if (own) return show(sender, emoticon, own, "");
  const bool isMe = TheUser().IsMyID(sender);
  if (IsOneVsOne(match.GetGameMode())) {
    return show(sender, emoticon, isMe ? leftProfileTopPosit : rightProfileTopPosit, "");
  }
  // Here the senders share one place, so the bubble carries the name.
  show(sender, emoticon, whenLeaderboardOffSpawnTr, match.GetPlayerNameByUID(sender));
}

void UiEmoticonManager::ShowEmoticonInFriendWaitingRoom(std::int64_t sender, std::int16_t emoticon) {
  const Ref<SceneObject> place = WhereIs ? WhereIs(sender) : nullptr;
  if (!place) return LogOut::LogError("GetEmoticonInFriendWaitingRoom parent is null");
  show(sender, emoticon, place, "");
}

// Several players may share a place: each new bubble stands above those that are there.
float UiEmoticonManager::freeHeight(const SceneObject& place) const {
  constexpr float step = 118;
  const auto isTaken = [&](float height) {
    return std::ranges::any_of(_currentActivatedEmoticons, [&](const auto& one) {
      const Ref<UiEmoticon>& bubble = one.second;
      // Comparing floats exactly works because show sets nothing but whole multiples of the step.
      // With 0 and 118 taken the next bubble stands at 236; once the one at 0 is gone, that height
      // is used again.
      return bubble && bubble->Object().Parent() == &place && bubble->Object().LocalPosition().y == height;
    });
  };
  float height = 0;
  while (isTaken(height)) height += step;
  return height;
}

// Each sender has one greeting on show: a new one ends the last.
void UiEmoticonManager::show(std::int64_t sender, std::int16_t emoticon, const Ref<SceneObject>& place,
                             const std::string& name) {
  const auto row = pictureRow(emoticon);
  // Returns before the last bubble is touched, so an emoticon without a picture doesn't end the
  // one on show.
  if (!row || !place) return;
  // A reference into the map: assigning to it below also registers the new bubble. For a new
  // sender it starts out empty, which freeHeight passes over.
  Ref<UiEmoticon>& current = _currentActivatedEmoticons[sender];
  if (current) current->End();
  const float height = freeHeight(*place);
  current = iconEmoticonTemplate.Make(place.Get());
  current->Object().SetLocalPosition({0, height, 0});
  current->ShowEmoticon({row->Value.OrEmpty()}, name, row->AutoAnnoUnce);
}

void UiEmoticonManager::DestroyAllActivatedEmoticons() {
  // The map is emptied first and the loop runs over the old contents, so ending a bubble can't
  // disturb the iteration.
  for (const auto& [sender, bubble] : std::exchange(_currentActivatedEmoticons, {})) {
    if (bubble) bubble->End();
  }
}

void UiEmoticonManager::OnDisable() {
  // The end of a closing animation calls back into this object, which shouldn't happen once it is
  // disabled.
  _window.Kill();
  // Elsewhere the bubbles are left to run out their 3 seconds.
  if (isScene(SCENE_TYPE::HOME)) DestroyAllActivatedEmoticons();
}
