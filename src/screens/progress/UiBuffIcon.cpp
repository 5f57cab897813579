/*
 * Keeps two icons in step with the bonus that GoodsBuffViewModel reports. Both listen to its
 * properties and take their pictures from RushBuffLook; the larger one also shows the time left
 * and opens a popup for the current bonus on a tap.
 */
#include "screens/progress/UiBuffIcon.hpp"

#include "engine/ComponentKind.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/progress/GoodsBuffPopupView.hpp"
#include "screens/progress/RushBuffLook.hpp"

COMPONENT(UiBuffIcon, "Home/BuffIcon")
COMPONENT(UiMiniBuffIcon)
HOME_TAB(UiBuffIcon, Home)

using PinewickCommon::BuffType;

void UiBuffIcon::OnWake() {
  _buff = TheModels().SafeResolve<GoodsBuffViewModel>();
  Listen(_buff->CurrentBuffType, [this](BuffType type) {
    const RushBuffLook& look = RushBuffLook::Of(type);
    buffIcon->Sprite = {look.Goods};
    frameIcon->Sprite = {look.PictureOf("rush_icon_bg_")};
    titleIcon->Sprite = {look.PictureOf("rush_icon_title_")};
  });
  Listen(_buff->ExpireTime(), [this](std::int64_t seconds) { RushBuffLook::ShowTime(*buffTimerText, seconds); });
  Listen(button->Clicked,
         [this] { TheModels().SafeResolve<GoodsBuffPopupViewModel>()->ShowBuff(_buff->CurrentBuffType); });
  Listen(_buff->BuffState, [this](bool) { show(); });
}

void UiBuffIcon::show() {
  // The game mode is not listened to, so it is read anew on each change of BuffState and each time
  // the icon is enabled. The children are switched and the object itself is left alone.
  const bool isPractice = TheNetwork().GameMode() == PinewickCommon::ZRGameMode::PRACTICE;
  for (const Ref<SceneObject>& part : Object().Children()) part->SetActive(_buff->BuffState && !isPractice);
}

void UiMiniBuffIcon::OnWake() {
  const auto buff = TheModels().SafeResolve<GoodsBuffViewModel>();
  Listen(buff->CurrentBuffType, [this](BuffType type) { buffIcon->Sprite = {RushBuffLook::Of(type).Goods}; });
  Listen(buff->BuffState, [this](bool isOn) { SetActive(isOn); });
}
