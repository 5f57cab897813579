#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/CommonEnums.hpp"

// An amount of gold with a word for what it is.
class UiCourseViewGoldData : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> description, gold;
  FIELDS(icon, description, gold)

  void Initialize(const std::string& what, std::int64_t amount);
};

// Tells in a bubble what each place of a match wins. Whoever owns it names the match.
class CourseViewPrizeInfoView : public Component {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;

  Ref<Button> infoButton;
  Ref<Button> bubble;  // closes when it is pressed, like any other place of the screen
  Ref<Label> bubbleText;
  Ref<UiCourseViewGoldData> pot;  // the gold that all players have paid
  Color fontColor{0, 0, 0, 1};
  FIELDS(infoButton, bubble, bubbleText, pot, fontColor)

  struct Match {
    ZRGameMode Mode = ZRGameMode::NONE;
    std::int32_t EntryFee = 0;
    std::int32_t Tour = 0;
    std::int32_t Players = 0;  // 0 takes the number from the friends who were chosen, or else from the mode
  };
  std::function<Match()> WhenAsked;

  // Opens the bubble, or closes it if it is open.
  void Show(const Match& match);
  void BubbleOff() { bubble->SetActive(false); }
  static std::string GetPrizeText(const Match& match, std::int32_t players, Color color);

  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override {
    if (bubble) BubbleOff();
  }
};
