/*
 * Keeps the account id on the device and turns numeric ids into text and back. The id is stored as
 * three encrypted copies, each under its own preference and key. LoadAccountInfo tries them in
 * turn, and SaveAccountInfo writes all of them. The store prefix is part of each preference's name
 * and the advertising id is the key of the third copy, so both must be set before loading, or the
 * copies written with them aren't found.
 */
#include "sdk/Account.hpp"

#include <stdexcept>

#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Base64.hpp"
#include "foundation/Base62.hpp"
#include "foundation/Coupon.hpp"
#include "foundation/XXTea.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/Advertising.hpp"
#include "sdk/SocialNetwork.hpp"
#include "sdk/TextManager.hpp"

namespace Norvik {
namespace {

constexpr std::string_view TypeKey = "GameServiceAccountType";

PerRuntime<std::string> accountId;
PerRuntime<std::string> advertisingId;
PerRuntime<std::string> storePrefix;

struct Copy {
  std::string Preference;
  std::string Key;
};

std::string preference(char copy) { return *storePrefix + Host<ProjectSettings>().editorAccountIdKey + copy; }
Copy byProgram() { return {preference('0'), Host<ProjectSettings>().accountStoreKey}; }
Copy byDevice() { return {preference('1'), Host<DeviceFacts>().UniqueId}; }
Copy byAdvertising() { return {preference('2'), *advertisingId}; }

Maybe<std::string> read(const Copy& copy) {
  return Account::Decrypt(Host<Preferences>().GetText(copy.Preference), copy.Key);
}

void write(const Copy& copy) {
  const Maybe<std::string> text = Account::Encrypt(*accountId, copy.Key);
  // If encryption fails, what was stored under this preference before stays there.
  if (text) Host<Preferences>().SetText(copy.Preference, *text);
}

// Tells the social network that the game is played. The network's pages may cover the game, which then stands still.
void reportActivation() {
  SocialNetwork& network = Host<SocialNetwork>();
  if (network.IsInitialized()) return network.ReportActivation();
  network.Initialize([] { Host<SocialNetwork>().ReportActivation(); },
                     [](bool isShown) { Time::SetScale(isShown ? 1 : 0); });
}

G::Util::XXTea cipher(std::string_view key) {
  return G::Util::XXTea(G::Util::ConvertEx::ToKey(G::Util::Base62::ToBase62(AsBytes(key))));
}

}  // namespace

void Account::Initialize() {
  // Loading waits for the advertising id. When there is none or tracking is off, the text that
  // GetAdvertisingId gives in its place serves as the key.
  GetAdvertisingId([](const std::string& id) {
    advertisingId = id;
    reportActivation();
    LoadAccountInfo();
  });
}

void Account::SetAccountInfoStore(const std::string& prefix) {
  storePrefix = prefix;
  Host<Preferences>().SetInt("FBLSF", 0);
  ResetAppleIdLoginSelect();
  LoadAccountInfo();
  if (IsLoggedInAppleId()) forceReloginAppleId = true;
}

void Account::LoadAccountInfo() {
  // A type that is missing or unknown counts as a guest.
  if (!TryParseEnum(Host<Preferences>().GetText(TypeKey), *GameServiceAccountType)) {
    GameServiceAccountType = NorvikAccountType::Guest;
  }
  if (const Maybe<std::string> id = read(byProgram())) {
    accountId = *id;
    return;
  }
  // The third copy counts only beside the second one.
  Maybe<std::string> id;
  if (Host<Preferences>().Has(byDevice().Preference)) {
    id = read(byDevice());
    // Reached when the second copy is there but its key no longer opens it, as after a change of
    // the device's id.
    if (!id) id = read(byAdvertising());
  }
  // With no readable copy the id becomes the mark that IsAccountCreationRequired looks for. The
  // mark isn't saved here, while an id found in a later copy is written to all three, so the first
  // one can be read next time.
  accountId = id.ValueOr(Host<ProjectSettings>().accountIdToCreate);
  if (id) SaveAccountInfo();
}

void Account::SaveAccountInfo() {
  Host<Preferences>().SetText(TypeKey, EnumName(*GameServiceAccountType));
  for (const Copy& copy : {byProgram(), byDevice(), byAdvertising()}) write(copy);
  Host<Preferences>().Save();
}

std::string Account::GetAccountId() {
  // Reads the preferences again, so an id that was never saved isn't returned.
  LoadAccountInfo();
  return accountId;
}

void Account::SetAccountId(std::string id, NorvikAccountType type) {
  accountId = std::move(id);
  GameServiceAccountType = type;
  SaveAccountInfo();
}

bool Account::IsAccountCreationRequired() { return *accountId == Host<ProjectSettings>().accountIdToCreate; }

void Account::GetAdvertisingId(const Callback<std::string>& callback) {
  Host<Advertising>().GetId([callback](const Maybe<AdvertisingId>& id) {
    callback(!id ? "" : id->IsTracked ? id->Id : "TrackingDisabled");
  });
}

void Account::IsRegisteredTester(const Callback<bool, std::string>& callback) {
  Host<Advertising>().GetId([callback](const Maybe<AdvertisingId>& id) {
    id ? callback(id->IsTracked, id->Id) : callback(false, "not supported");
  });
}

Maybe<std::string> Account::Encrypt(std::string_view text, std::string_view key) {
  try {
    // The text goes through Base64 before the cipher, and Decrypt undoes the two in reverse order.
    // Both must get the same key.
    return cipher(key).EncryptString(ToBase64(AsBytes(text)));
  } catch (const std::exception&) {
    return {};
  }
}

Maybe<std::string> Account::Decrypt(std::string_view text, std::string_view key) {
  try {
    const Maybe<std::string> inner = cipher(key).DecryptString(text);
    return inner ? Maybe<std::string>(AsText(FromBase64(*inner))) : std::nullopt;
  } catch (const std::exception&) {
    // A failure gives no value instead of an exception, so LoadAccountInfo can go on to the next
    // copy.
    return {};
  }
}

std::string Account::NoticeOf(DialogType dialog) {
  using StringTag = TextManager::StringTag;
  switch (dialog) {
    case DialogType::MustLogout:
      return TextManager::GetString(StringTag::AccountLogoutMsg2);
    case DialogType::CannotLogin:
      return TextManager::GetString(StringTag::AccountCannotLogin);
    case DialogType::LoginFromIOSSetting:
      return TextManager::GetString(StringTag::AccountLoginIOSSetting);
    default:
      return {};
  }
}

std::string Account::SuidToString(std::int64_t suid, int dash) {
  // The id must fit into 60 bits, because the top four bits are lost in the shift below.
  if (suid < 0 || suid >= std::int64_t(1) << 60) throw std::invalid_argument("Suid can't be minus.");
  Bytes bytes;
  // The lowest byte comes first: 258 gives 2, 1 and six zeros. The last byte is at most 15 and
  // moves to its upper half, so 15 becomes 240 and the low four bits are zero.
  for (int i = 0; i < 8; ++i) bytes.push_back(std::uint8_t(suid >> 8 * i));
  bytes[7] = std::uint8_t(bytes[7] << 4);
  std::string text = G::Util::Coupon::ToString(bytes, 0);
  if (dash <= 0) return text;
  // Goes from the end to the start, so an inserted dash doesn't move the places still to come. Ten
  // characters with dash 4 are cut at 8 and 4, into groups of 4, 4 and 2. Eight are cut only at 4,
  // so no dash ends the text.
  for (int place = (int(text.size()) - 1) / dash * dash; place > 0; place -= dash) text.insert(place, 1, '-');
  return text;
}

std::int64_t Account::StringToSuid(std::string_view id) {
  Bytes bytes;
  try {
    bytes = G::Util::Coupon::FromString(id);
  } catch (const std::exception&) {
  }
  // Text that couldn't be read leaves no bytes and is refused here too. The low four bits must be
  // zero, as SuidToString leaves them, so that no two accepted byte rows give the same id.
  if (bytes.size() != 8 || (bytes[7] & 15) != 0) throw std::invalid_argument("Account is wrong.");
  bytes[7] >>= 4;
  std::int64_t suid = 0;
  for (int i = 0; i < 8; ++i) suid |= std::int64_t(bytes[i]) << 8 * i;
  return suid;
}

}  // namespace Norvik
