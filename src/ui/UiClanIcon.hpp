#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

namespace PinewickCommon {
struct ClanSimpleInfo;
}

// What a clan's badge is made of: two shapes of the table of clan icons, and three colours. Every record of a clan
// carries it as one text, "5,2,#FF0000,#00FF00,#FFFFFF".
struct SelectedClanIconInfo {
  std::int32_t mainIconIdx = 0;
  std::int32_t mainBgIdx = 0;
  Color mainIconColor;
  Color mainBgColor;
  Color frameColor;
  friend bool operator==(const SelectedClanIconInfo&, const SelectedClanIconInfo&) = default;

  std::string GetClanIconString() const;
  // Takes over the parts that can be read. A text of another form changes nothing: false.
  bool Read(std::string_view text);
  // "#FF4000"
  static std::string ToText(Color color);
  static void ReadColor(std::string_view text, Color& color);
};

// A clan's badge, in six layers.
class UiClanIcon : public Component {
 public:
  // From back to front: background and main icon in the colour of the frame, background in its colour and as it is,
  // main icon in its colour and as it is.
  std::array<Ref<Image>, 6> layerImages;
  FIELDS(layerImages)

  void InitByString(std::string_view text);
  void SetMainIcon(std::int32_t index);
  void SetBg(std::int32_t index);
  void SetMainIconColor(Color color);
  void SetBgColor(Color color);
  void SetFrameColor(Color color);
  void ShowMainIcon(bool show);
  void ShowBg(bool show);

  const SelectedClanIconInfo& Composition() const { return _composition; }
  std::string GetIconString() const { return _composition.GetClanIconString(); }

  void OnLateFrame() override;

 private:
  SelectedClanIconInfo _composition;
  float _scale = 1;
};

// A badge with the name of its clan.
class UiClanIconView : public Component {
 public:
  Ref<UiClanIcon> uiClanIcon;
  Ref<Label> clanName;
  FIELDS(uiClanIcon, clanName)

  void Initiailze(const Maybe<PinewickCommon::ClanSimpleInfo>& clan);  // hidden for who is in none
  void Initiailze(std::string_view icon, const std::string& name);
};
