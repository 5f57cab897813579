#pragma once

#include <string>
#include <string_view>

#include "engine/Tasks.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/Label.hpp"
#include "ui/View.hpp"

namespace PinewickGame {
enum class Result : std::int32_t;
struct GetCouponRewardRes;
}  // namespace PinewickGame

// Redeems the code of a coupon, and tells what came of it.
class CouponPopupViewModel : public ViewModel {
 public:
  // A model that doesn't subscribe is told of the answers by whoever made it.
  explicit CouponPopupViewModel(bool noSubscrib = false);

  // Five letters, digits or underscores in a row are a code. What it is worth is up to the server.
  static bool VerifyCouponString(std::string_view text);
  void OnSendButtonClick(const std::string& text) const;
  // There is no `answer` for a code that the server doesn't know.
  void OnReceiveGetCouponReward(PinewickGame::Result result, const Ptr<PinewickGame::GetCouponRewardRes>& answer);

  void Dispose() override { _answers.End(); }

 private:
  Subscription _answers;
};

// The popup in which the player writes a code.
class CouponPopup : public Component {
 public:
  Ref<Label> title, what;
  Ref<::InputField> InputField;
  Ref<Button> ConfirmButton;
  Ref<Button> InfoButton;
  Ref<Button> Exit;
  Ref<SceneObject> Bubble;
  FIELDS(title, what, InputField, ConfirmButton, InfoButton, Exit, Bubble)
};

class CouponPopupView : public View<CouponPopupViewModel> {
 protected:
  void OnFrameLoad() override;
  void OnFrameUnloaded() override { _buttonBlocker.End(); }

 private:
  CouponPopup& popup() const { return *Frame()->Get<CouponPopup>(); }
  void onInputValueChanged();
  void onConfirmButton();
  void close();

  Subscription _buttonBlocker;  // lets through one code a second
};

// Redeems a coupon that came with a link, whatever screen is open.
class CouponDynamicLinkModel : public ViewModel {
 public:
  CouponDynamicLinkModel();

  void OnOpenURL(const std::string& code);
  void Dispose() override { _disposables.Clear(); }

 private:
  CouponPopupViewModel _model{true};
  Subscriptions _disposables;
};
