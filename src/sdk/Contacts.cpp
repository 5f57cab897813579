/*
 * Writes phone numbers in international form, with a table of calling codes by region as the base.
 * NormalizePhoneNum takes the code of a leading region, or else the default, which is the prefix
 * saved in the preferences or the code for the operator's country. A code that can't be found
 * travels through these methods as an empty text, not as an error. A request for the contacts
 * themselves asks for the permission but brings no records.
 */
#include "sdk/Contacts.hpp"

#include <algorithm>

#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Text.hpp"
#include "sdk/RuntimePermissions.hpp"

namespace Norvik {
namespace {

constexpr const char* DefaultPrefix = "DefaultPhonePrefix";

// Regions with their calling codes, from the numbering plan of the ITU (E.164).
constexpr std::string_view CallingCodes =
    "AC247 AD376 AE971 AF93 AG1268 AI1264 AL355 AM374 AO244 AR54 AS1684 AT43 AU61 AW297 AX358 AZ994 BA387 BB1246 "
    "BD880 BE32 BF226 BG359 BH973 BI257 BJ229 BL590 BM1441 BN673 BO591 BQ599 BR55 BS1242 BT975 BW267 BY375 BZ501 "
    "CA1 CC61 CD243 CF236 CG242 CH41 CI225 CK682 CL56 CM237 CN86 CO57 CR506 CU53 CV238 CW599 CX61 CY357 CZ420 "
    "DE49 DJ253 DK45 DM1767 DO1809 DZ213 EC593 EE372 EG20 EH212 ER291 ES34 ET251 FI358 FJ679 FK500 FM691 FO298 "
    "FR33 GA241 GB44 GD1473 GE995 GF594 GG44 GH233 GI350 GL299 GM220 GN224 GP590 GQ240 GR30 GT502 GU1671 GW245 "
    "GY592 HK852 HN504 HR385 HT509 HU36 ID62 IE353 IL972 IM44 IN91 IO246 IQ964 IR98 IS354 IT39 JE44 JM1876 JO962 "
    "JP81 KE254 KG996 KH855 KI686 KM269 KN1869 KP850 KR82 KW965 KY1345 KZ7 LA856 LB961 LC1758 LI423 LK94 LR231 "
    "LS266 LT370 LU352 LV371 LY218 MA212 MC377 MD373 ME382 MF590 MG261 MH692 MK389 ML223 MM95 MN976 MO853 MP1670 "
    "MQ596 MR222 MS1664 MT356 MU230 MV960 MW265 MX52 MY60 MZ258 NA264 NC687 NE227 NF672 NG234 NI505 NL31 NO47 "
    "NP977 NR674 NU683 NZ64 OM968 PA507 PE51 PF689 PG675 PH63 PK92 PL48 PM508 PR1787 PS970 PT351 PW680 PY595 "
    "QA974 RE262 RO40 RS381 RU7 RW250 SA966 SB677 SC248 SD249 SE46 SG65 SH290 SI386 SJ47 SK421 SL232 SM378 SN221 "
    "SO252 SR597 SS211 ST239 SV503 SX1721 SY963 SZ268 TA290 TC1649 TD235 TG228 TH66 TJ992 TK690 TL670 TM993 TN216 "
    "TO676 TR90 TT1868 TV688 TW886 TZ255 UA380 UG256 US1 UY598 UZ998 VA39 VC1784 VE58 VG1284 VI1340 VN84 VU678 "
    "WF681 WS685 XK383 YE967 YT269 ZA27 ZM260 ZW263 ";

}  // namespace

void Contacts::GetContactsInfo(const OnContactsInfo& onContactsInfo) {
  constexpr const char* permission = "android.permission.READ_CONTACTS";
  const auto answer = [onContactsInfo](PermissionAnswer given) {
    const bool isGranted = given == PermissionAnswer::Granted;
    // Even with the permission nothing is read, so a grant is answered with Error and an empty
    // list, and Success never comes from here.
    onContactsInfo(isGranted ? ContactsResult::Error : ContactsResult::PermissionDenied, {});
  };
  RuntimePermissions& permissions = Host<RuntimePermissions>();
  // A permission that is already held is answered before this method returns; otherwise the answer
  // is left to the request.
  permissions.IsGranted(permission) ? answer(PermissionAnswer::Granted) : permissions.Request(permission, answer);
}

std::string Contacts::GetPrefixFromCountryCode(std::string_view countryCode) {
  if (countryCode.size() != 2) return "";
  // The space before the region ties the search to the start of an entry, and the one before the
  // table lets the first entry match too. The table has capitals, so "kr" finds nothing.
  const std::size_t place = (" " + std::string(CallingCodes)).find(" " + std::string(countryCode));
  if (place == std::string::npos) return "";
  // The added space shifts each place by one, so `place` is already where the entry starts in the
  // table itself. For "KR" the rest begins with "82 KW965", and the cut at the space leaves "82".
  const std::string_view code = CallingCodes.substr(place + countryCode.size());
  return "+" + std::string(code.substr(0, code.find(' ')));
}

std::string Contacts::GetDefaultPrefix() {
  // An empty saved prefix counts as none, so saving an empty one brings back that of the operator.
  const std::string chosen = Host<Preferences>().GetText(DefaultPrefix);
  return chosen.empty() ? GetPrefixFromCountryCode(Host<DeviceFacts>().CarrierCountry) : chosen;
}

void Contacts::SetDefaultPrefix(const std::string& prefix) {
  Host<Preferences>().SetText(DefaultPrefix, prefix);
  Host<Preferences>().Save();
}

std::string Contacts::NormalizePhoneNum(std::string number) {
  std::string region = number.substr(0, 2);
  for (char& letter : region) letter = letter >= 'a' && letter <= 'z' ? char(letter - 'a' + 'A') : letter;
  std::string prefix = GetPrefixFromCountryCode(region);
  // Two letters are cut off only if they are a known region. "010-1234-5678" begins with "01", so
  // it stays whole and gets the default prefix.
  prefix.empty() ? void(prefix = GetDefaultPrefix()) : void(number.erase(0, 2));
  std::erase_if(number, [](char c) { return std::string_view("()- ").find(c) != std::string_view::npos; });
  if (prefix.empty()) return number;
  // Just one zero goes: "01012345678" becomes "1012345678" before "+82" is put in front. Without a
  // prefix the zero has to stay, hence the return above.
  if (number.starts_with('0')) number.erase(0, 1);
  return number.find('+') == std::string::npos ? prefix + number : number;
}

}  // namespace Norvik
