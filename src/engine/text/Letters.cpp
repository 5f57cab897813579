/*
 * Asks ICU about characters and words. Texts are converted to UTF-16 first, and OrderOf returns a
 * key whose bytes compare in dictionary order, so sorting by keys needs no collator.
 */
#include "engine/text/Letters.hpp"

#include <unicode/uchar.h>
#include <unicode/ucol.h>

#include <algorithm>
#include <memory>

#include "engine/text/Text.hpp"

bool IsWhiteSpace(char32_t character) { return u_isUWhiteSpace(UChar32(character)); }

bool IsWordCharacter(char32_t character) {
  return (U_GET_GC_MASK(UChar32(character)) & (U_GC_L_MASK | U_GC_MN_MASK | U_GC_ND_MASK | U_GC_PC_MASK)) != 0;
}

bool IsBlank(std::string_view text) { return std::ranges::all_of(ToUtf16(text), IsWhiteSpace); }

std::string OrderOf(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  // Opened once, at the first call, and kept for the later ones.
  static const std::unique_ptr<UCollator, decltype(&ucol_close)> dictionary(ucol_open("", &error), ucol_close);
  const std::u16string units = ToUtf16(text);
  const auto write = [&](std::string& order) {
    return ucol_getSortKey(dictionary.get(), units.data(), int(units.size()),
                           reinterpret_cast<std::uint8_t*>(order.data()), int(order.size()));
  };
  std::string order;
  // The first call has no room and only tells the size of the key; the second fills it in.
  order.resize(std::size_t(write(order)));
  write(order);
  return order;
}
