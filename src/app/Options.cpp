/*
 * Turns the words of the command line into the fields of Options, from left to right. A switch
 * stands alone, a word with "://" and no leading dash is the link, and the rest take the next word
 * as their value. An unknown option or a missing value throws, with the usage as its message.
 */
#include "app/Options.hpp"

#include <map>
#include <stdexcept>
#include <string_view>
#include <vector>

#include "engine/text/ParseText.hpp"

const char* const Options::Usage =
    "usage: play [--robot | --typed] [--server URL] [--size 450x800] [--pictures FOLDER] [LINK]\n"
    "       play --screen NAME [--size 450x800] [--picture FILE.png]\n"
    "       play --tools ...\n"
    "  --robot     the game plays by itself, from the title through two duels, a chest, bag, shop and a Rush\n"
    "  --typed     hands do what is typed, once the game is at home; see src/app/Typed.hpp\n"
    "  --from-start  the same, from the first scene on\n"
    "  --server    the gate to real servers, in place of those of this machine\n"
    "  --pictures  saves each new screen, and the course before each shot\n"
    "  --screen    shows one component or template, such as YesNoPopup or Popup/YesNoPopup\n"
    "  --tools     the game with the tools of its developers; comes first\n"
    "  LINK        the invitation of a friend, as he has shared it";

static bool readSize(std::string_view text, int& width, int& height) {
  const std::size_t by = text.find('x');
  if (by == text.npos) return false;
  // 450x800 is split at the x. A part that is no number becomes 0 and fails the lower limit. Both
  // numbers are written even when the answer is false.
  width = TryParseNumber<int>(text.substr(0, by)).ValueOr(0);
  height = TryParseNumber<int>(text.substr(by + 1)).ValueOr(0);
  return width >= 200 && height >= 200 && width <= 4096 && height <= 4096;
}

Options::Options(int count, char** arguments) {
  const std::map<std::string_view, bool*> switches{{"--robot", &Robot},
                                                   {"--typed", &Typed},
                                                   {"--from-start", &FromStart},
                                                   {"--rival", &Rival},
                                                   {"--golfers", &Golfers}};
  // Leaves out the first argument, the program's own name.
  const std::vector<std::string> words(arguments + 1, arguments + count);
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string& name = words[i];
    if (const auto known = switches.find(name); known != switches.end()) {
      *known->second = true;
      continue;
    }
    if (!name.starts_with("-") && name.find("://") != name.npos) {
      Link = name;
      continue;
    }
    // Steps over the value, so that it isn't read as an option. A missing one counts as empty and
    // leads to the exception below.
    const std::string value = ++i < words.size() ? words[i] : "";
    bool isKnown = !value.empty();
    if (name == "--pictures") {
      Pictures = value;
    } else if (name == "--server") {
      Server = value;
    } else if (name == "--screen") {
      Screen = value;
    } else if (name == "--picture") {
      Picture = value;
    } else if (name == "--pace") {
      // What is no number becomes 0, and the game chooses.
      Pace = TryParseNumber<int>(value).ValueOr(0);
    } else {
      isKnown = isKnown && name == "--size" && readSize(value, Width, Height);
    }
    if (!isKnown) throw std::invalid_argument(Usage);
  }
  Typed |= FromStart;
  // Checked after the loop, as --picture may stand before --screen.
  if (!Picture.empty() && Screen.empty()) throw std::invalid_argument(Usage);
}
