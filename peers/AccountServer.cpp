/*
 * Answers the requests of the account service: the state of the servers, sign-in, terms, receipts
 * and some that need only an empty reply. The constructor registers a handler for each. Accounts,
 * confirmed terms, orders and deletions are numbers in one store, told apart by the prefix of
 * their keys, while logins live in memory and end with the process. signIn hands out the hash that
 * IsSignedIn later compares, and _lock guards both the logins and the announced service.
 */
#include "peers/AccountServer.hpp"

#include <algorithm>
#include <array>
#include <bit>
#include <chrono>

#include "engine/assets/Hash128.hpp"
#include "engine/host/RandomBytes.hpp"
#include "engine/text/Json.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/PurchasedInfo.hpp"
#include "protocol/norvik/Push.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "protocol/norvik/Terms.hpp"

using namespace NorvikGame;

namespace {

// The key of the counter below doesn't begin with this prefix, so it can't be taken for an
// account.
constexpr const char* AccountKey = "account ";
constexpr const char* LastAccount = "last account";
// The count starts here and is raised before use, so the first account gets 1001.
constexpr std::int32_t FirstAccount = 1000;
// Confirmations are compared with this number, so a new one makes every player confirm again.
constexpr std::int32_t TermsVersion = 1;

// The older maintenance answer carries these addresses as JSON in a single text; the second
// version has fields for them.
struct Servers {
  std::string Common, Game, Log;
  FIELDS(Common, Game, Log)
};

// The key under which an account is kept. Its id is a secret, also of this server, so only a digest of it is stored.
std::string keyOf(const std::string& accountId) { return AccountKey + Hash128::Of(AsBytes(accountId)).Text(); }
// The key under which a paid order is noted. An order's name comes from the buyer, so it gets a prefix and can't stand
// for another key.
std::string keyOfOrder(const std::string& order) { return "order " + order; }
std::string termsOf(std::int64_t suid) { return "terms of " + std::to_string(suid); }
// The key under which the time is noted when a player has deleted his account, in seconds since 1970. For some days he
// can have it back.
std::string leavingOf(std::int64_t suid) { return "leaving of " + std::to_string(suid); }
// Seven days, or 604,800 seconds.
constexpr std::int32_t LeavingTime = 7 * 24 * 3600;

std::int32_t now() {
  using namespace std::chrono;
  return std::int32_t(duration_cast<seconds>(system_clock::now().time_since_epoch()).count());
}

template <class Message>
auto answerOk() {
  return [](const auto&) { return Ptr<Message>::Make(); };
}

}  // namespace

AccountServer::AccountServer(const std::filesystem::path& file, std::uint16_t port)
    : _accounts(file.empty() ? Preferences() : Preferences(file)), _server(port) {
  // This callback and the handlers keep `this`, so the server object has to stay where it is.
  _server.CheckLogins([this](std::int64_t suid, std::uint32_t hash) { return IsSignedIn(suid, hash); });
  answerGate();
  answerAccounts();
  answerTerms();
  answerReceipts();
  answerRest();
}

void AccountServer::Announce(Service service) {
  const std::scoped_lock lock(_lock);
  _service = std::move(service);
}

// False for a player who hasn't signed in since the start, and for a hash that a later sign-in has
// replaced.
bool AccountServer::IsSignedIn(std::int64_t suid, std::uint32_t hash) const {
  const std::scoped_lock lock(_lock);
  const auto login = _logins.find(suid);
  return login != _logins.end() && login->second == hash;
}

// Returns a copy, so a handler works with one consistent state even if Announce comes in between,
// and the lock is free again before any callback runs.
AccountServer::Service AccountServer::service() const {
  const std::scoped_lock lock(_lock);
  return _service;
}

void AccountServer::answerGate() {
  // Generic because both maintenance answers share these fields. A message means maintenance, and
  // its absence means that the servers are open.
  const auto fill = [](auto& answer, const Service& known) {
    answer.PatchUrl = known.PatchUrl;
    answer.IsMaintenance = known.Maintenance.HasValue();
    answer.Message = known.Maintenance;
  };
  _server.On<MaintenanceCheckReq>([this, fill](const auto&) {
    const Service known = service();
    const auto answer = Ptr<MaintenanceCheckRes>::Make();
    fill(*answer, known);
    answer->ServerUrl = ToJson(Servers{Url(), known.GameUrl, known.LogUrl});
    return answer;
  });
  _server.On<MaintenanceCheckV2Req>([this, fill](const auto&) {
    const Service known = service();
    const auto answer = Ptr<MaintenanceCheckV2Res>::Make();
    fill(*answer, known);
    answer->CommonUrl = Url();
    answer->GameUrl = known.GameUrl;
    return answer;
  });
  _server.On<HandshakeReq>([this](const HandshakeReq& request) {
    // Chooses the texts in answerTerms. Any other language, or none, gives the English ones.
    _speaksGerman = request.Language.OrEmpty() == "German";
    const auto answer = Ptr<HandshakeRes>::Make();
    // Every client version is accepted and sent back as it came.
    answer->ProtocolVersionOK = answer->ClientVersionOK = true;
    answer->ClientVersion = request.ClientVersion;
    _server.GiveKey(*answer);
    return answer;
  });
}

void AccountServer::answerAccounts() {
  _server.On<AuthReq>([this](const AuthReq& request) { return signIn(request.AccountPass.OrEmpty()); });
  _server.On<WithdrawReq>([this](const WithdrawReq& request, std::int64_t suid) {
    // A second request to leave starts the seven days anew. Cancelling stores 0, which counts as
    // not leaving, and any other action changes nothing and only reports the state.
    if (request.Action == WithdrawAction::Withdraw) _accounts.SetInt(leavingOf(suid), now());
    if (request.Action == WithdrawAction::Cancel) _accounts.SetInt(leavingOf(suid), 0);
    _accounts.Save();
    const auto answer = Ptr<WithdrawRes>::Make();
    const bool leaves = _accounts.GetInt(leavingOf(suid)) != 0;
    answer->State = leaves ? WithdrawState::Withdrawing : WithdrawState::None;
    return answer;
  });
}

// Signs a player in. An account that isn't known here becomes a new one.
Ptr<ProtocolRes> AccountServer::signIn(std::string accountId) {
  // The id from the settings is a request for a new account. The random id made for it goes back
  // in AccountPass, and the client has to keep it, since the store has only its digest.
  if (accountId == Norvik::ProjectSettings().accountIdToCreate) accountId = RandomHex();
  const std::string key = keyOf(accountId);
  if (!_accounts.Has(key)) {
    // A damaged file may have lost the count, but nobody gets the number of another.
    const std::int32_t last = std::max(_accounts.GetInt(LastAccount, FirstAccount), _accounts.HighestInt(AccountKey));
    // If the count is lost and the highest account is 1007, last is max(1000, 1007) = 1007 and the
    // new one gets 1008. Count and account are saved together, before the answer goes out.
    _accounts.SetInt(LastAccount, last + 1);
    _accounts.SetInt(key, last + 1);
    _accounts.Save();
  }
  const auto answer = Ptr<AuthRes>::Make();
  answer->AccountPass = accountId;
  answer->Suid = _accounts.GetInt(key);
  if (const std::int32_t left = _accounts.GetInt(leavingOf(answer->Suid)); left != 0) {
    // Two days after leaving, 604,800 - 172,800 = 432,000 seconds remain and the account can still
    // be had back. After seven days the result is held at 0 and the state becomes Withdrawn.
    const std::int32_t remains = std::max(left + LeavingTime - now(), 0);
    answer->WithdrawState = remains > 0 ? WithdrawState::Withdrawing : WithdrawState::Withdrawn;
    answer->WithdrawRemainTime = TimeSpan::FromSeconds(remains);
  }
  std::array<std::uint8_t, 4> login;
  FillWithRandomBytes(login);
  // The four random bytes are taken as they are for one 32-bit number; bit_cast demands that the
  // sizes match.
  answer->Hash = std::bit_cast<std::uint32_t>(login);
  const std::scoped_lock lock(_lock);
  // Replaces the hash of an earlier sign-in, so a player has one valid login at a time.
  _logins[answer->Suid] = answer->Hash;
  return answer;
}

// The terms in two languages: each as a text, or as the address of a page.
using TermsTexts = std::array<std::pair<const char*, const char*>, 2>;
// The place in this list becomes the kind of the terms, so both languages need the same order, and
// a new text belongs at the end.
constexpr TermsTexts AllTerms{{
    {"Terms of service",
     "Play fair, and be kind to the others.\nWhat you buy is for this game only and can't be sold.\n"
     "Whoever cheats or insults others may be kept out."},
    {"Use of personal information",
     "Others see your name, your picture, your flag and how you play.\n"
     "Everything else stays with this game, and goes when you delete your account."},
}};
constexpr TermsTexts GermanTerms{{
    {"Nutzungsbedingungen",
     "Spiele fair und sei nett zu den anderen.\nWas du kaufst, ist nur für dieses Spiel und kann nicht verkauft "
     "werden.\n"
     "Wer betrügt oder andere beleidigt, kann ausgeschlossen werden."},
    {"Verwendung persönlicher Daten",
     "Andere sehen deinen Namen, dein Bild, deine Flagge und wie du spielst.\n"
     "Alles andere bleibt bei diesem Spiel und verschwindet, wenn du dein Konto löschst."},
}};

void AccountServer::answerTerms() {
  _server.On<TermsListReq>([this](const auto&, std::int64_t suid) {
    // Holds only for the current version; a confirmation of another one doesn't count.
    const bool isConfirmed = _accounts.GetInt(termsOf(suid)) == TermsVersion;
    const auto answer = Ptr<TermsListRes>::Make();
    answer->List.Emplace();
    for (const auto& [title, text] : _speaksGerman ? GermanTerms : AllTerms) {
      // Taken before the text is added, so the kinds are 1 and 2.
      const auto kind = std::int32_t(answer->List->size()) + 1;
      answer->List->push_back(Terms{kind, TermsVersion, title, text, true, isConfirmed});
    }
    return answer;
  });
  _server.On<TermsConfirmReq>([this](const auto&, std::int64_t suid) {
    // One confirmation covers all the terms, whatever the request says.
    _accounts.SetInt(termsOf(suid), TermsVersion);
    _accounts.Save();
    return Ptr<TermsConfirmRes>::Make();
  });
}

// Checks receipts. Each order counts once, however often its receipt comes.
void AccountServer::answerReceipts() {
  _server.On<ConsumeGoogleReceiptReq>([this](const ConsumeGoogleReceiptReq& request, std::int64_t suid) {
    const auto answer = Ptr<ConsumeGoogleReceiptRes>::Make();
    // Without products the answer has an empty list instead of none.
    answer->Products.Emplace();
    for (const Maybe<GooglePurchasedProduct>& product : request.Products.OrEmpty()) {
      const std::string order = product->OrderId.OrEmpty();
      const std::string key = keyOfOrder(order);
      // Asked before the order is noted below, since afterwards every order would look known. If
      // one request names an order twice, the second is already Consumed.
      const bool isKnown = _accounts.Has(key);
      if (!isKnown) {
        // Paid may be unset. It runs before the order is noted, so if it throws, the order stays
        // unknown and its next receipt is tried again.
        if (const auto paid = service().Paid) paid(suid, product->ProductId.OrEmpty(), order);
        // Only the presence of the key is checked later; the value tells who sent the order first.
        _accounts.SetInt(key, std::int32_t(suid));
        _accounts.Save();
      }
      const ConsumptionState state = isKnown ? ConsumptionState::Consumed : ConsumptionState::Yet;
      answer->Products->push_back(GoogleConsumedProduct{order, product->ProductId, state});
      answer->PurchasedData = Norvik::PurchasedInfo{order, product->ProductId}.Serialize();
    }
    return answer;
  });
}

void AccountServer::answerRest() {
  // None of these five looks at its request or changes any state.
  _server.On<AliveReq>(answerOk<AliveRes>());
  _server.On<UpdateAdidReq>(answerOk<UpdateAdidRes>());
  _server.On<FcmRegisterReq>(answerOk<FcmRegisterRes>());
  _server.On<KeyCountReq>(answerOk<KeyCountRes>());
  _server.On<EventListReq>(answerOk<EventListRes>());
  _server.On<NoticeReq>([](const auto&, std::int64_t) {
    const auto answer = Ptr<NoticeRes>::Make();
    answer->Url = "https://news.invalid/";
    return answer;
  });
}
