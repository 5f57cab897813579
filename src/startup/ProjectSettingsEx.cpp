/*
 * Says whether the expansion is used: yes, unless a resource reads "false" in any case.
 */
#include "startup/ProjectSettingsEx.hpp"

#include "engine/Assets.hpp"
#include "engine/ParseText.hpp"
#include "engine/Text.hpp"

bool ProjectSettingsEx::UseExpansion() {
  const Maybe<Bytes> text = Host<Assets>().LoadResource("USE_EXPANSION_PATH");
  return !text || ToLower(Trim(AsText(*text))) != "false";
}
