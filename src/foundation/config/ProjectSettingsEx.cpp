/*
 * Reads the built-in switch for the expansion file: only a text that says "false", in any case and
 * with blanks around it, turns it off.
 */
#include "foundation/config/ProjectSettingsEx.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"

bool ProjectSettingsEx::UseExpansion() {
  const Maybe<Bytes> text = Host<Assets>().LoadResource("USE_EXPANSION_PATH");
  return !text || ToLower(Trim(AsText(*text))) != "false";
}
