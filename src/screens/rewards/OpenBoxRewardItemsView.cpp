/*
 * Runs the show of opened chests as a small state machine, moved on by taps and by the ends of
 * animator states. A chest that the model raises waits in _waiting until startNext makes it _show;
 * from then on _taps decides whether a tap reveals a card, the grid or the farewell. Each step
 * goes through play, and whenPlayed answers the end of its state, so _isPlaying tells tap whether
 * to advance or to hurry. After the farewell, close starts the next chest or, when none waits,
 * sends the gathered goods home and tells the model.
 */
#include "screens/rewards/OpenBoxRewardItemsView.hpp"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/RectTransform.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/home/HomeDirectionController.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiHomeMenuTransforms.hpp"
#include "screens/home/UserDataView.hpp"
#include "screens/progress/ChestOpenTutorialManager.hpp"
#include "screens/rewards/MonthlyRewardViewModel.hpp"
#include "screens/rewards/OpenBoxPopupViewModel.hpp"
#include "screens/rewards/RewardLook.hpp"
#include "screens/rewards/SpecialLoginEventPopupViewModel.hpp"
#include "screens/rewards/TourRoulettePopupViewModel.hpp"
#include "screens/rewards/UiGoodsParticleMaker.hpp"
#include "ui/PopupManager.hpp"
#include "ui/Popups.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UIManager.hpp"

COMPONENT(OpenBoxRewardItemsView, "Popup/OpenBoxRewardItemsPopup")
COMPONENT(OpenBoxRewardItemsViewLink)
HOME_POPUP(OpenBoxRewardItemsViewLink)

namespace {

// The starting size is set at once, so that the old one isn't seen before the tween begins. With
// `to` at 0 the part shrinks away, which tap uses for the chest's farewell.
void pop(const Component& part, float from, float to = 1) {
  constexpr float seconds = 0.35f;
  part.Object().SetLocalScale(Vector3::One() * from);
  ScaleTo(part.Object(), Vector3::One() * to, seconds).SetEase(Ease::OutBack);
}

// Turns a card over and over, ever slower, until its face is to the player.
void spin(const Component& card) {
  constexpr float turns = 3, seconds = 1.2f;
  Tween::Value(card.Object(), 0, 1, seconds, [object = Ref<SceneObject>(card.Object())](float share) {
    // The absolute cosine is the card's width: 1 when it faces the player, 0 when it is edge-on,
    // and never mirrored. Whole turns are needed to end at 1. A share of 0.5 is eased to 0.875,
    // which is 2.625 of the 3 turns, so the rest is slow.
    const float side = std::abs(Math::Cos(turns * 2 * Math::Pi * Eased(Ease::OutCubic, share)));
    if (object) object->SetLocalScale({side, 1, 1});
  });
}

// Whether the player has a club or ball from this chest alone. The bag holds it already, with the extra cards that
// follow last.
bool isNew(const std::vector<Reward>& rewards, std::size_t place) {
  const Reward& reward = rewards[place];
  if (reward.Type == REWARD_TYPE::TOURNAMENT_MEDAL) return true;
  const Ptr<ItemClub> club = RewardLook::ClubWith(reward);
  if (!club || club->Level() > 1) return false;
  const auto isSame = [&](const Reward& other) { return other.Type == reward.Type && other.Index == reward.Index; };
  // Say a club comes with 3 cards and again with 2 extra ones: came is 5. A count of 5, or of 3,
  // means that the player had none before; 9 means that he did. isFirst compares addresses within
  // the list, so that the extra cards of the same club aren't announced as new again.
  std::int32_t came = 0;
  for (const Reward& other : rewards) came += isSame(other) ? other.Amount : 0;
  const bool isFirst = &*std::ranges::find_if(rewards, isSame) == &reward;
  return isFirst && (club->Count() == reward.Amount || club->Count() == came);
}

bool isClub(const Reward& reward) { return reward.Type == REWARD_TYPE::CLUB; }

// Whether a finger has gone down on a button. The show itself has none, so that one lies over it.
bool isOnButton() {
  return std::ranges::any_of(Touches::All(), [](const Touch& touch) {
    const Ref<SceneObject> touched = touch.Began ? Touches::At(touch.Position) : nullptr;
    return touched && touched->Above<Button>();
  });
}

}  // namespace

void OpenBoxRewardItemsView::OnAwake() {
  Listen(Model->WhenGetChest, [this](const Ptr<ChestShow>& show) {
    // Queued before the test, because startNext takes its chest from the front. During a show the
    // chest just waits, and close fetches it.
    _waiting.push_back(show);
    if (!_show) startNext();
  });
  Listen(boxAnimator->Finished, &OpenBoxRewardItemsView::whenPlayed);
  uiChestMeshObject->coinEffectEndPos = Ref<SceneObject>(uiChestOpenInfoBoard->itemIcon->Object());
  SetActive(false);
}

void OpenBoxRewardItemsView::startNext() {
  _show = _waiting.front();
  _waiting.pop_front();
  _taps = 0;
  // Stays false until "Appear" has ended, so a tap can't hurry the entrance.
  _canTap = false;
  _heldUntil = {};
  Model->SetVisible(true);
  SetActive(true);
  // Above everything else of the scene: the missions, for one, lie over the other popups.
  const auto& screens = UIManager::Instance();
  if (screens && screens->CurrentSceneBase()) Object().SetParent(&screens->CurrentSceneBase()->Object(), false);
  Object().SetIndex(-1);
  if (const auto& sounds = SoundManager::Instance()) sounds->StopBgmSlow();
  chestSoundPlayer->PlayAppearSound(std::int16_t(_show->Grade));
  uiChestMeshObject->Initialize(_show->Grade, _show->IsNearpin);
  bonusText->SetParameter("0", _show->LeagueGrade < 0 ? TheUser().BonusCardByLeagueGrade()
                                                      : PersonalUserData::BonusRatioByLeagueGrade(_show->LeagueGrade));
  for (const Component* part : {static_cast<Component*>(&*bonusText), static_cast<Component*>(&*uiChestOpenInfoBoard),
                                static_cast<Component*>(&*uiOpenBoxItemGrid)}) {
    part->Object().SetActive(false);
  }
  tapToOpen->SetActive(false);
  // A reserved name wins over the grade's. Without one, a near-pin chest or a grade of 0 has no
  // title; the model keeps the grade's remainder by 100, so 300 counts as 0 too.
  const bool hasName = !_show->Name.empty(), isKnown = hasName || (_show->Grade % 100 > 0 && !_show->IsNearpin);
  titleText->SetActive(isKnown);
  if (isKnown) titleText->SetText(hasName ? _show->Name : OpenBoxPopupViewModel::GetChestGradeText(_show->Grade));
  pop(*titleText, 0);
  // The farewell of the chest before has shrunk it to 0.
  uiChestMeshObject->Object().SetLocalScale(Vector3::One());
  play("Appear");
}

void OpenBoxRewardItemsView::OnFrame() {
  constexpr float pace = 5, swell = 0.06f;
  // Swings between 0.94 and 1.06 of the size, once in about 1.26 seconds (2 pi / 5).
  tapToOpen->Object().SetLocalScale(Vector3::One() * (1 + swell * std::sin(Time::SinceStart() * pace)));
  // While _heldUntil lies ahead, a tap is dropped altogether and doesn't even hurry the animation.
  // startNext clears it, so no chest inherits the wait of the one before.
  const bool isTapped = _show && _canTap && Touches::AnythingWentDown() && Time::Game() >= _heldUntil;
  // A notice may have come meanwhile, or an invitation, and lie over the chest.
  if (isTapped && !isOnButton() && !SceneObject::FindFirst<PinewickPopup::ConfirmPopup>()) tap();
}

void OpenBoxRewardItemsView::tap() {
  tapToOpen->SetActive(false);
  // A tap that hurries isn't counted in _taps, so no card is passed over. play sets the speed back
  // for the next state.
  if (_isPlaying) {
    boxAnimator->Speed = 100;
    return;
  }
  // With two rewards, taps 0 and 1 show the cards, 2 the grid, and 3 sends the chest away. Without
  // rewards, tap 0 must reach openEmpty before the test for the grid, as 0 equals the count too;
  // tap 1 is then the farewell. A star chest spends tap 0 on the key: whenPlayed shows card 0
  // afterwards, and tap 1 goes on with card 1.
  const std::size_t count = _show->Rewards.size(), place = _taps++;
  if (place == 0 && _show->IsTourChest) {
    SoundManager::Play(SoundKeys::BOX_OPEN_KEY);
    const auto& counters = UserDataView::Instance();
    uiChestMeshObject->Unlock(counters ? counters->keyTr : nullptr);
    play("KeyOpen");
  } else if (place < count) {
    if (place == 0) SoundManager::Play(SoundKeys::BOX_CAP_OPEN_01);
    showCard(place);
  } else if (place == 0) {
    SoundManager::Play(SoundKeys::BOX_CAP_OPEN_01);
    openEmpty();
  } else if (place == count) {
    showGrid();
  } else {
    _canTap = false;
    uiOpenBoxItemGrid->SetActive(false);
    pop(*uiChestMeshObject, 1, 0);
    play("Disappear");
  }
}

void OpenBoxRewardItemsView::play(const char* state) {
  _isPlaying = true;
  boxAnimator->Speed = 1;
  boxAnimator->Play(state);
}

void OpenBoxRewardItemsView::whenPlayed(const std::string& state) {
  if (!_show) return;
  // Cleared before the branches, since openEmpty and showCard start a state of their own and set
  // it again. The card states have no branch: for them it is enough that the next tap may go on.
  _isPlaying = false;
  if (state == "Appear") {
    _canTap = true;
    tapToOpen->SetTerm("CHEST_TAP_TO_OPEN");
    Layout::Place(tapToOpen->Object(), "bottom 0 90 360 44 | middle 0 -226 360 40");
    tapToOpen->SetActive(true);
  } else if (state == "GridTurnUp" || state == "FirstOpen") {
    tapToOpen->SetTerm("COMMON_TAP_TO_GO_ON");
    if (state == "GridTurnUp") Layout::Place(tapToOpen->Object(), "bottom 0 90 360 44 | left 40 -226 320 40");
    tapToOpen->SetActive(true);
  } else if (state == "KeyOpen") {
    _show->Rewards.empty() ? openEmpty() : showCard(0);
  } else if (state == "Disappear") {
    close();
  }
}

void OpenBoxRewardItemsView::openEmpty() {
  uiChestMeshObject->Open();
  play("FirstOpen");
}

void OpenBoxRewardItemsView::showCard(std::size_t place) {
  const Reward& reward = _show->Rewards[place];
  const bool isSomethingNew = isNew(_show->Rewards, place);
  if (isSomethingNew) _heldUntil = Time::Game() + TimeSpan::FromSeconds(newClubTouchDelay);
  uiChestOpenInfoBoard->SetActive(true);
  // The second value is how many cards are still to come: of 5 rewards, the one at place 1 leaves
  // 3.
  uiChestOpenInfoBoard->Initialize(reward, int(_show->Rewards.size() - place) - 1, _show->BonusCount, isSomethingNew);
  bonusText->SetActive(true);
  titleText->SetActive(false);
  if (place == 0) uiChestMeshObject->MakeRoom();
  uiChestMeshObject->Open();
  uiChestMeshObject->FireRewardParticle(reward);
  pop(*uiChestMeshObject, 1.15f);
  deal();
  const bool isMedal = reward.Type == REWARD_TYPE::TOURNAMENT_MEDAL;
  if (isMedal) spin(*uiChestOpenInfoBoard);
  // The medal is asked for first, as isNew is true for it too.
  play(isMedal ? "CreateMedal" : isSomethingNew ? "CreateNew" : "Create");
}

// The card rises out of the chest.
void OpenBoxRewardItemsView::deal() {
  pop(*uiChestOpenInfoBoard, 0.1f);
  // The move before must be finished before the position is read. Otherwise a quick tap would
  // catch the card halfway, and that point would become its new resting place.
  _deal.Complete();
  RectTransform& card = RectTransform::Of(*uiChestOpenInfoBoard);
  const Vector2 place = card.AnchoredPosition();
  // The way from the card to the chest. With the chest 250 units below, the card starts 250 under
  // its place and climbs back to it.
  const Vector3 way = uiChestMeshObject->Object().LocalPosition() - uiChestOpenInfoBoard->Object().LocalPosition();
  card.SetAnchoredPosition(place + Vector2{way.x, way.y});
  _deal = MoveTo(card, place, 0.35f).SetEase(Ease::OutCubic);
}

void OpenBoxRewardItemsView::showGrid() {
  uiChestOpenInfoBoard->SetActive(false);
  bonusText->SetActive(false);
  uiChestMeshObject->StopAllCoinParticles();
  uiOpenBoxItemGrid->Initialize(_show->Rewards, _show->BonusCount);  // the bag holds the goods by now
  uiOpenBoxItemGrid->SetActive(true);
  SoundManager::Play(SoundKeys::BOX_MOVE_OUT_01);
  pop(*uiOpenBoxItemGrid, 0.6f);
  play("GridTurnUp");
}

void OpenBoxRewardItemsView::close() {
  _came.insert(_came.end(), _show->Rewards.begin(), _show->Rewards.end());
  // Cleared before the model's listeners are told: one of them may hand in another chest, which
  // OnAwake's listener starts only when no show is on.
  _show = nullptr;
  SetActive(false);
  Model->SetVisible(false);
  SoundManager::Play(SoundKeys::BOX_OPEN_CHANGE_02);
  if (!_waiting.empty()) return startNext();
  // Emptied before BoxOpenAllComplete, so that a chest started by a listener gathers afresh and
  // these goods don't fly twice.
  const std::vector<Reward> rewards = std::exchange(_came, {});
  flyHome(rewards);
  if (SceneControler::IsIn(SCENE_TYPE::HOME)) SoundManager::Instance()->PlayBgmSound("TITLE_BGM_01");
  Model->BoxOpenAllComplete();
  if (_show) return;  // a listener has shown the next chest already
  if (std::ranges::any_of(rewards, isClub)) CheckBagMoveTutorial();
  HomeDirectionController& seasons = HomeDirectionController::Instance();
  if (!seasons.IsOnBoard) seasons.PlayNextDirection();
}

// Lets each kind of goods fly to the place where it is counted.
void OpenBoxRewardItemsView::flyHome(const std::vector<Reward>& rewards) {
  std::set<REWARD_TYPE> flown;
  for (const Reward& reward : rewards) {
    // insert reports true only for the first of a type: gold, club, club, ball make three flights.
    const bool isNext = reward.Type != REWARD_TYPE::TOURNAMENT_MEDAL && flown.insert(reward.Type).second;
    if (isNext) UiGoodsParticleMaker::Fly(reward, uiChestMeshObject->Object());
  }
}

bool OpenBoxRewardItemsView::CheckBagMoveTutorial() {
  const auto& menu = UiHomeMenuSelector::Instance();
  const auto& buttons = UiHomeMenuTransforms::Instance();
  const auto& tutorial = ChestOpenTutorialManager::Instance();
  PersonalUserData& user = TheUser();
  constexpr auto flag = PersonalUserData::BitFlags::TUTORIAL_MOVEBAGMENU_CLEAR;
  // The flag is set only by the tap in whenTapped. A tutorial that can't begin now, for want of
  // the menu or because another popup covers it, can so be tried again after a later club.
  if (!menu || !menu->NowMenuSelectViewActive || !buttons || !tutorial || user.HasBitMaskFlag(flag)) return false;
  const ViewModelContainer& models = TheModels();
  const bool isCovered = models.IsVisible<TourRoulettePopupViewModel>() ||
                         models.IsVisible<SpecialLoginEventPopupViewModel>() ||
                         models.IsVisible<MonthlyRewardViewModel>();
  if (isCovered) return false;

  tutorial->ShowTouchBlockMask(true);
  const auto whenTapped = [] {
    TheUser().AddBitMaskFlag(flag);
    ChestOpenTutorialManager::Instance()->EndChestTutorial();
    UiHomeMenuSelector::Instance()->OnMenuItemSelected(MenuType::Bag);
    PopupManager::Instance()->ShowConfirmPopUpTranslated("COMMON_NOTICE_POPUP_TITLE",
                                                         "TUTORIAL_CLUB_CHANGE_POPUP_DESC");
  };
  tutorial->SetStep(buttons->bagTransform, whenTapped, "TUTORIAL_MASK_BAG");
  return true;
}
