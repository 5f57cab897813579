#include "engine/text/Verbatim.hpp"

std::string Verbatim(std::string_view text) {
  std::string verbatim;
  for (const char character : text) {
    if (character == '<') {
      verbatim += "<lt>";
    } else {
      verbatim += character;
    }
  }
  return verbatim;
}
