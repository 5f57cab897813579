/*
 * Cuts the device's language code to the asked length, after Chinese has been answered on its own
 * and English has stood in for what can't be cut.
 */
#include "toolbox/LocaleLanguage.hpp"

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"

namespace Norvik {

std::string LocaleLanguage::NativeGetISO639Code(int chars) {
  const DeviceFacts& device = Host<DeviceFacts>();
  return chars == 3 ? device.LongLanguageCode : device.LanguageCode;
}

std::string LocaleLanguage::GetISO639Code(int chars) {
  const std::string code = NativeGetISO639Code(chars);
  const std::string region = Host<DeviceFacts>().SystemLanguage == "ChineseSimplified" ? "-CN" : "-TW";
  if (chars == 3 && code.starts_with("zho")) return "zho" + region;
  if (code.starts_with("zh")) return "zh" + region;
  // A negative length would turn into a huge one in substr.
  if (chars < 0 || int(code.size()) < chars) return chars == 3 ? "eng" : "en";
  return code.substr(0, chars);
}

}  // namespace Norvik
