/*
 * Shows goods as flying pictures with their sounds. The public methods choose picture, turn and
 * target by the kind of reward, and spawn() then takes a particle from the pool and plays it on a
 * canvas of the maker's own. At home the goods head for the counter or menu entry that belongs to
 * them, and elsewhere they have no target. The maker also watches the gem count, and answers a
 * drop with gems at the place of the last touch that led to a request.
 */
#include "screens/rewards/UiGoodsParticleMaker.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Stream.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuTransforms.hpp"
#include "screens/home/UserDataView.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SoundManager.hpp"
#include "ui/UiExtensions.hpp"

COMPONENT(UiGoodsParticleMaker)
HOME_POPUP(UiGoodsParticleMaker)

namespace {

// Both ends belong to the range. A ticket kind numbered between them counts as a screw, so other
// kinds must stay outside it.
bool isScrew(std::int32_t ticket) {
  return ticket >= Number(PinewickCommon::TicketKind::FittingScrewNormal) &&
         ticket <= Number(PinewickCommon::TicketKind::FittingScrewEpic);
}

// An empty sprite is the answer for kinds without a picture and while there is no picture
// container. GOLD2 borrows the icon of GOLD.
Sprite pictureOf(REWARD_TYPE type, std::int32_t idx) {
  const auto& pictures = CommonResourceContainer::Instance();
  if (!pictures) return {};
  switch (type) {
    case REWARD_TYPE::CLUB:
      return pictures->GetClubSprite(idx);
    case REWARD_TYPE::BALL:
      return pictures->GetBallParticleSprite(idx);
    case REWARD_TYPE::TICKET:
      return isScrew(idx) ? pictures->GetTicketItemTypeSprite(PinewickCommon::TicketKind(idx)) : Sprite();
    case REWARD_TYPE::GOLD2:
      return pictures->GetRewardIcon(REWARD_TYPE::GOLD);
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GEM:
    case REWARD_TYPE::TOURCHEST_KEY:
      return pictures->GetRewardIcon(type);
    default:
      return {};
  }
}

// One and a half turns a second. Spin goes around the upright axis, like a coin on its edge, and
// Roll goes around the line of sight, like a ball seen from the side.
constexpr float Pace = 540;  // degrees in a second
constexpr Vector3 Spin{0, Pace, 0}, Roll{0, 0, Pace};

// Clubs don't turn.
Vector3 turnOf(REWARD_TYPE type) {
  switch (type) {
    case REWARD_TYPE::BALL:
      return Roll;
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GEM:
    case REWARD_TYPE::TICKET:
    case REWARD_TYPE::TOURCHEST_KEY:
      return Spin;
    default:
      return {};
  }
}

SCENE_TYPE currentScene() {
  const auto& scenes = SceneControler::Instance();
  // COUNT stands for no scene at all. It equals neither HOME nor LOGIN, so goods then fly without
  // a target and spent gems are still shown.
  return scenes ? scenes->curScene() : SCENE_TYPE::COUNT;
}

}  // namespace

void UiGoodsParticleMaker::OnWake() {
  // Goods come out of popups, too, and are to be seen.
  constexpr int abovePopups = 17;
  _sky = SceneObject::Create("FlyingGoods");
  // The canvas outlives its scene, so it doesn't go away by itself and OnDestroyed() has to
  // destroy it.
  _sky->KeepAcrossScenes();  // as long as this maker
  _sky->Add<Canvas>().SortingOrder = abovePopups;
  // The pool puts its particles under the canvas, which therefore has to exist first.
  _pool = std::make_unique<ObjectPool<ParticleGoods>>(*goodsParticleTemplate, 1, *_sky);
  // The gems drop only when the answer arrives, and by then the finger may be elsewhere. So the
  // place is noted when the request is made.
  Listen(TheNetwork().WhenAsked, [this] { _lastTouch = Vector3Extention::ScreenToWorldPoint(Touches::Position()); });
  Listen(Stream(TheUser().Gem).Pairs(), [this](std::int32_t before, std::int32_t now) {
    // Going from 50 to 30 sets gems flying. Going from 30 to 50 doesn't, as whoever grants gems
    // shows them himself.
    if (now < before) whenGemUsed();
  });
}

void UiGoodsParticleMaker::OnDestroyed() {
  if (_sky) _sky->Destroy();
}

// --- What is seen

void UiGoodsParticleMaker::spawn(const Sprite& picture, std::int32_t amount, Vector3 from, Ref<SceneObject> target,
                                 Vector3 turn) {
  // The target may be null, and then the goods burst out on the spot. Sounds are left to the
  // callers, since they differ in what they play.
  _pool->GetItem(PoolReturnType::PlayOnce).Play(picture, amount, from, std::move(target), turn);
}

void UiGoodsParticleMaker::Fly(const Reward& reward, const SceneObject& from) {
  if (const auto& maker = Instance()) {
    // Mind the order: the amount comes before the index here, but after it when a Reward is built.
    // Both are plain integers, so the compiler wouldn't notice a swap.
    maker->SpawnGetItemParticle(from.Position(), reward.Type, reward.Amount, reward.Index);
  }
}

void UiGoodsParticleMaker::SpawnGetItemParticle(Vector3 spawnPosit, REWARD_TYPE type, std::int32_t rewardAmount,
                                                std::int32_t idx) {
  PlaySound(type, idx);
  const bool isHome = currentScene() == SCENE_TYPE::HOME;
  spawn(pictureOf(type, idx), rewardAmount, spawnPosit, isHome ? GetTargetTransform(type) : nullptr, turnOf(type));
}

// Unlike SpawnGetItemParticle(), this passes no target even on the home screen.
void UiGoodsParticleMaker::SpawnBustParticle(Vector3 spawnPosit, REWARD_TYPE type, std::int32_t rewardAmount,
                                             std::int32_t idx) {
  PlaySound(type, idx);
  spawn(pictureOf(type, idx), rewardAmount, spawnPosit, nullptr, turnOf(type));
}

void UiGoodsParticleMaker::SpawnItemParticle(Vector3 spawnPos, Ref<SceneObject> targetTr, const Sprite& picture,
                                             std::int32_t rewardAmount, bool useAni, bool userStarSound) {
  if (userStarSound) SoundManager::Play("GET_STAR_POINT");
  // A zero turn keeps the picture upright on its way.
  spawn(picture, rewardAmount, spawnPos, std::move(targetTr), useAni ? Spin : Vector3());
}

void UiGoodsParticleMaker::whenGemUsed() {
  if (currentScene() == SCENE_TYPE::LOGIN) return;
  constexpr std::int32_t some = 3;
  // Three gems appear whatever was spent, be it 10 or 500. The touch has only x and y, so the
  // depth is set to 0.
  spawn(pictureOf(REWARD_TYPE::GEM, 0), some, {_lastTouch.x, _lastTouch.y, 0}, nullptr, Spin);
  SoundManager::Play("SHOP_BUY_GOLDGEM");
}

// --- By kind

Ref<SceneObject> UiGoodsParticleMaker::GetTargetTransform(REWARD_TYPE type) {
  const auto& menu = UiHomeMenuTransforms::Instance();
  const auto& counters = UserDataView::Instance();
  switch (type) {
    case REWARD_TYPE::CLUB:
    case REWARD_TYPE::SCREW:
    case REWARD_TYPE::BALL:
      return menu ? menu->bagTransform : nullptr;
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GOLD2:
      return counters ? counters->goldTr : nullptr;
    case REWARD_TYPE::TOURCHEST_KEY:
      return counters ? counters->keyTr : nullptr;
    default:
      return counters ? counters->gemTr : nullptr;
  }
}

void UiGoodsParticleMaker::PlaySound(REWARD_TYPE type, std::int32_t idx) {
  switch (type) {
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GOLD2:
    case REWARD_TYPE::GEM:
    case REWARD_TYPE::TOURCHEST_KEY:
      return SoundManager::Play("REWARD_GET");
    case REWARD_TYPE::CLUB:
      return SoundManager::Play("SHOP_BUY_CLUB");
    case REWARD_TYPE::BALL:
      return SoundManager::Play("SHOP_BUY_BALL");
    case REWARD_TYPE::TICKET:
      // Tickets that aren't screws stay silent, as do the kinds not named here.
      if (isScrew(idx)) SoundManager::Play("ACHIEVEMENE_REWARD_GET");
      return;
    default:
      return;
  }
}
