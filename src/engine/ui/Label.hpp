#pragma once

#include <string>
#include <string_view>

#include "engine/Maybe.hpp"
#include "engine/OrderedMap.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Graphic.hpp"

struct ColorGradient {
  Color TopLeft, TopRight, BottomLeft, BottomRight;
  friend bool operator==(const ColorGradient&, const ColorGradient&) = default;
  FIELDS(TopLeft, TopRight, BottomLeft, BottomRight)
};

// A text on the screen. It is kept as it was given, with its tags such as <color=#ffee2e> and <sprite name="coin">.
//
// It shows a plain text, or a term in the player's language, whose "{[name]}" and "{0}" stand for parameters:
//
//   members->SetTerm("CLAN_MEMBERS");
//   members->SetParameter("0", clan.Members.size());
class Label : public Graphic {
 public:
  const std::string& Text() const { return _text; }
  void SetText(std::string text);

  // Shows the term's text at once, also while the label is hidden; a term without a text leaves what is there.
  void SetTerm(std::string term);
  const std::string& Term() const { return _term; }
  // With `apply` off the text stays until the next change.
  void SetParameter(std::string name, const TextArg& value, bool apply = true);
  std::string Parameter(std::string_view name) const;
  void Localize();
  // After the texts or the language have changed.
  static void LocalizeAll();

  float FontSize = 24;
  float MaxFontSize = 72;  // when the size is found automatically
  float Align = 0.5f;      // 0 left, 1 right
  Maybe<ColorGradient> Gradient;

  // In units.
  float PreferredWidth() const { return WidthOf(_text); }
  float PreferredHeight() const;
  float WidthOf(std::string_view text) const;
  // How many characters there is room for in one line; tags don't count.
  int VisibleCharacters() const;

  // Its text or size has changed.
  Signal<> LayoutChanged;

  void OnWake() override { Localize(); }
  std::string Describe() const override;

  FIELDS_OF(Graphic, _text, _term, FontSize, MaxFontSize, Align)

 private:
  std::string _text;
  std::string _term;
  OrderedMap<std::string, std::string> _parameters;
};
