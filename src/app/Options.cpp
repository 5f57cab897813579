#include "app/Options.hpp"

#include <stdexcept>

#include "engine/text/ParseText.hpp"

namespace {

constexpr const char* Usage =
    "usage: play [--size 450x800] [--pictures FOLDER]\n"
    "       play --screen NAME [--size 450x800] [--picture FILE.png]\n"
    "  --pictures  saves each new screen, and the course before and after each shot\n"
    "  --screen    shows one component or template, such as YesNoPopup or Popup/YesNoPopup";

bool readSize(std::string_view text, int& width, int& height) {
  const std::size_t by = text.find('x');
  if (by == text.npos) return false;
  width = TryParseNumber<int>(text.substr(0, by)).ValueOr(0);
  height = TryParseNumber<int>(text.substr(by + 1)).ValueOr(0);
  return width >= 200 && height >= 200 && width <= 4096 && height <= 4096;
}

}  // namespace

Options::Options(int count, char** arguments) {
  for (int i = 1; i < count; i += 2) {
    const std::string_view name = arguments[i];
    const std::string value = i + 1 < count ? arguments[i + 1] : "";
    bool isKnown = !value.empty();
    if (name == "--pictures") {
      Pictures = value;
    } else if (name == "--screen") {
      Screen = value;
    } else if (name == "--picture") {
      Picture = value;
    } else {
      isKnown = isKnown && name == "--size" && readSize(value, Width, Height);
    }
    if (!isKnown) throw std::invalid_argument(Usage);
  }
  if (!Picture.empty() && Screen.empty()) throw std::invalid_argument(Usage);
}
