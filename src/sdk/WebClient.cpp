/*
 * Sends the requests of the common server's protocol and turns the answers into calls of the
 * callbacks given with them. A request with a callback stores it in a member, fills a message and
 * passes it to Request; when the answer comes, onProcessing finds the handler by protocol id, and
 * the handler calls what is stored. A later request of the same kind therefore replaces the
 * callback of an earlier one. Most sign-ins first wait for the advertising id, and the routine
 * that sends signs of life holds back while one is being prepared or is under way.
 */
#include "sdk/WebClient.hpp"

#include <algorithm>
#include <map>

#include "engine/Time.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/ProtocolId.hpp"
#include "protocol/norvik/Push.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "protocol/norvik/Terms.hpp"
#include "sdk/Account.hpp"
#include "sdk/IAP.hpp"
#include "sdk/PlatformGames.hpp"
#include "sdk/TextManager.hpp"
#include "web/ServerClients.hpp"

using NorvikGame::ProtocolId;

namespace Norvik {
namespace {

// The length of maintenance that is assumed when the gate's answer is a failure.
const TimeSpan OneHour{TimeSpan::TicksPerHour};

// An ErrorRes can come in place of any answer, so handlers ask this before they call answerOf,
// which would throw.
bool isError(const ReqAndRes& exchange) { return bool(exchange.Res.As<NorvikGame::ErrorRes>()); }

// The answer as the class that belongs to the request. Throws for an answer of another class.
template <class Res>
const Res& answerOf(const ReqAndRes& exchange) {
  // The reference points into the exchange and is good just as long as that lives.
  return *exchange.Res.As<Res>();
}

// Tells an expired sign-in from all other failures. Even OK becomes NETWORK_ERROR, so call it only
// once the exchange is known to have failed.
WebErrorCode failureOf(Result result) {
  return result == Result::AuthenticationExpired ? WebErrorCode::OTHER_DEVICE_LOGIN_ERROR : WebErrorCode::NETWORK_ERROR;
}

template <class Message>
Message withLanguage() {
  Message message;
  message.Language = TextManager::GetLanguageSetting();
  return message;
}

// Fills what the sign-in messages have in common. It leaves `Os` alone, which the callers set
// themselves.
void describeProgram(NorvikGame::SignInReq& message) {
  const DeviceFacts& device = Host<DeviceFacts>();
  message.DeviceInfo = device.OperatingSystem + "|" + device.Model;
  message.Market = IAP::GetMarketType();
  message.ClientVersion = device.ApplicationVersion;
  message.Language = TextManager::GetLanguageSetting();
}

template <class Message>
Message signInMessage(const std::string& accountId, const std::string& adid) {
  Message message;
  describeProgram(message);
  message.AccountPass = accountId;
  message.Duid = Host<DeviceFacts>().UniqueId;
  message.Adid = adid;
  // Stays unset without a carrier, so that no empty name is sent.
  if (const std::string& carrier = Host<DeviceFacts>().CarrierName; !carrier.empty()) message.Telecom = carrier;
  message.Os = OsType::Android;
  message.ReservedText = "";
  return message;
}

// Guest and platform answers are different classes with the same fields. This common form lets
// both go through endSignIn.
template <class Res>
SignInAnswer signInAnswer(const Res& answer) {
  return {answer.Result,    answer.WithdrawState,   answer.WithdrawRemainTime,
          answer.BlockType, answer.BlockRemainTime, answer.BlockedSuid};
}

// The answer for a sign-in that was refused. An error is never a success, whatever number it carries.
SignInAnswer refusedSignIn(const ReqAndRes& exchange) {
  const Result result = exchange.Res->Result;
  // The remaining fields keep their defaults, as an ErrorRes isn't read for them.
  return {result == Result::OK ? Result::UnknownError : result};
}

}  // namespace

Ref<WebClient> WebClient::GetInstance(const std::string& url, bool dontDestroy) {
  return ServerClients<WebClient>::Get(url, dontDestroy);
}

WebClient::WebClient(const std::string& url) : _client(url) {
  // Owned by this object, since the listener refers to it.
  Own(_client.Processing.Subscribe([this](const Ptr<ReqAndRes>& exchange) { onProcessing(exchange); }));
}

// --- Requests

void WebClient::RequestMaintenanceCheck(const std::string& serverName, MaintenanceCheckResult callback) {
  // Stored before the request goes out, because the handler calls whatever is here when the answer
  // comes. Sending the question again therefore replaces the callback.
  _maintenanceCheckResult = std::move(callback);
  auto message = withLanguage<NorvikGame::MaintenanceCheckReq>();
  message.ServerName = serverName;
  Request(message);
}

void WebClient::RequestMaintenanceCheckV2(const std::string& serverName, MaintenanceCheckV2Result callback) {
  // Has a member of its own, so this check and the older one don't disturb each other.
  _maintenanceCheckV2Result = std::move(callback);
  auto message = withLanguage<NorvikGame::MaintenanceCheckV2Req>();
  message.ServerName = serverName;
  Request(message);
}

void WebClient::RequestHandshake(const std::vector<std::uint16_t>& clientVersion, const std::string& language,
                                 HandshakedResult callback) {
  // Leaves the protocol version unset, so the message carries the client version alone.
  RequestHandshake({}, clientVersion, language, std::move(callback));
}

void WebClient::RequestHandshake(const Maybe<std::vector<std::uint16_t>>& protocolVersion,
                                 const std::vector<std::uint16_t>& clientVersion, const std::string& language,
                                 HandshakedResult callback) {
  _handshakedResult = std::move(callback);
  NorvikGame::HandshakeReq message;
  message.ProtocolVersion = protocolVersion;
  // onHandshake reads this back from the sent message and compares it with the newest version, so
  // it must be the version of the running program.
  message.ClientVersion = clientVersion;
  message.Language = language;
  message.MarketType = IAP::GetMarketType();
  Request(message);
}

// Fetches the advertising id and then calls `send` with it, a frame later. `_signInsPrepared` is
// raised at once and lowered just before `send`, so sendAlive stays quiet for the whole
// preparation, however long the id takes.
void WebClient::signIn(std::function<void(const std::string& adid)> send) {
  ++_signInsPrepared;
  Account::GetAdvertisingId([self = Ref<WebClient>(this), send](const std::string& adid) {
    // The id can arrive after the client has been destroyed; then there is nothing left to send or
    // to count.
    if (!self) return;
    self->StartRoutine([self, send, adid]() -> Routine {
      co_await NextFrame();
      // Lowered in the same step as `send`. No other routine runs in between, so sendAlive can't
      // slip in, even where `send` raises the count again.
      --self->_signInsPrepared;
      send(adid);
    });
  });
}

void WebClient::RequestAuth(AuthResult callback, const Maybe<std::string>& accountId) {
  _authResult = std::move(callback);
  signIn([=, this](const std::string& adid) {
    // The stored id is read at the moment of sending, so one that was changed while the
    // advertising id was fetched is used.
    Request(signInMessage<NorvikGame::AuthReq>(accountId ? *accountId : Account::GetAccountId(), adid));
  });
}

void WebClient::RequestAuthGoogle(const std::string& token, const std::string& accountId, LinkOption linkOption,
                                  LinkAuthResult callback) {
  signIn([=, this](const std::string& adid) {
    // The player name is a second wait after the advertising id, so the sign-in is counted again
    // until the name has come.
    ++_signInsPrepared;
    Host<PlatformGames>().GetPlayerName([=, self = Ref<WebClient>(this)](const Maybe<std::string>& name) {
      if (!self) return;
      --self->_signInsPrepared;
      // The platform sign-ins share this member. It is set just before sending, so one that is
      // still in preparation doesn't take the callback from one already sent; the answer goes to
      // whichever was stored last.
      self->_linkAuthResult = callback;
      auto message = signInMessage<NorvikGame::AuthGoogleReq>(accountId, adid);
      message.Link = linkOption;
      message.AuthCode = token;
      message.Name = name.ValueOr("noname");
      self->Request(message);
    });
  });
}

void WebClient::RequestFacebookAuth(std::int64_t fbid, const std::string& token, const std::string& accountId,
                                    const std::string& name, LinkOption linkOption, LinkAuthResult callback) {
  signIn([=, this](const std::string& adid) {
    _linkAuthResult = callback;
    auto message = signInMessage<NorvikGame::AuthFacebookReq>(accountId, adid);
    message.Link = linkOption;
    message.UserId = fbid;
    message.AccessToken = token;
    message.Name = name;
    Request(message);
  });
}

void WebClient::RequestAppleIdAuth(const std::string& appleId, const std::string& email,
                                   const std::string& identityToken, const std::string& authCode,
                                   const std::string& accountId, const std::string& name, LinkOption linkOption,
                                   LinkAuthResult callback) {
  signIn([=, this](const std::string& adid) {
    _linkAuthResult = callback;
    auto message = signInMessage<NorvikGame::AuthAppleIdReq>(accountId, adid);
    message.Link = linkOption;
    message.AppleId = appleId;
    message.Email = email;
    message.IdentityToken = identityToken;
    message.AuthCode = authCode;
    message.Name = name;
    Request(message);
  });
}

void WebClient::RequestAuthApple(const std::string& playerId, const std::string& playerAlias,
                                 const NorvikGame::GameCenterSignature& signature, const std::string& teamPlayerId,
                                 const NorvikGame::GameCenterSignature& teamSignature, const std::string& accountId,
                                 LinkOption linkOption, LinkAuthResult callback) {
  // Gives a player only when there is both an id and a signature for it. An id alone proves
  // nothing, so the field then stays unset.
  const auto player = [&](const std::string& id, const NorvikGame::GameCenterSignature& by) {
    Maybe<NorvikGame::GameCenterPlayer> known;
    if (!id.empty() && !by.Signature.OrEmpty().empty()) known = NorvikGame::GameCenterPlayer{id, playerAlias, by};
    return known;
  };
  // An id that starts with "Unavailable" is a notice that there is none, so it isn't sent even if
  // a signature came with it.
  const bool hasTeamId = !teamPlayerId.starts_with("Unavailable");
  // Both players are made here, during the call, and captured as values. `player` holds references
  // to the arguments, which are gone by the time the advertising id arrives.
  signIn([=, this, team = hasTeamId ? player(teamPlayerId, teamSignature) : std::nullopt,
          old = player(playerId, signature)](const std::string& adid) {
    _linkAuthResult = callback;
    auto message = signInMessage<NorvikGame::AuthAppleReq>(accountId, adid);
    message.Link = linkOption;
    message.TeamPlayer = team;
    message.DeprecatedPlayer = old;
    Request(message);
  });
}

void WebClient::RequestSteamAuth(std::uint64_t steamId, const Bytes& sessionTicket, const std::string& accountId,
                                 const std::string& name, LinkOption linkOption, LinkAuthResult callback) {
  // Doesn't go through signIn, as no advertising id is needed: the message is sent at once. It is
  // filled here and not by signInMessage, which would add the device id, the advertising id and
  // the Android system.
  _linkAuthResult = std::move(callback);
  NorvikGame::AuthSteamReq message;
  message.AccountPass = accountId;
  message.Link = linkOption;
  message.SteamId = steamId;
  message.SessionTicket = sessionTicket;
  message.Name = name;
  message.Os = OsType::Linux;
  describeProgram(message);
  Request(message);
}

void WebClient::RequestTermsList(TermsListResult callback) {
  _termsListResult = std::move(callback);
  NorvikGame::TermsListReq message;
  // This message takes the language as an enum value and not as a name. A name that the enum
  // doesn't know becomes English.
  if (!TryParseEnum(TextManager::GetLanguageSetting(), message.Language)) message.Language = Language::English;
  Request(message);
}

void WebClient::RequestTermsConfirm(std::vector<Maybe<NorvikGame::TermsKindVersion>> confirms,
                                    TermsConfirmResult callback) {
  _termsConfirmResult = std::move(callback);
  NorvikGame::TermsConfirmReq message;
  message.Confirms = std::move(confirms);
  Request(message);
}

void WebClient::RequestWithdraw(NorvikGame::WithdrawAction action, WithdrawResult callback) {
  _withdrawResult = std::move(callback);
  NorvikGame::WithdrawReq message;
  message.Action = action;
  Request(message);
}

void WebClient::RequestUpdateAdId() {
  // Isn't counted as a sign-in, so signs of life go on meanwhile. The answer ends in `ignore`.
  Account::GetAdvertisingId([self = Ref<WebClient>(this)](const std::string& adid) {
    if (!self) return;
    NorvikGame::UpdateAdidReq message;
    message.Adid = adid;
    self->Request(message);
  });
}

void WebClient::RequestFcmRegister(const std::string& regId) {
  // There is no callback, and the answer is ignored, so the caller doesn't learn whether the
  // registration worked.
  auto message = withLanguage<NorvikGame::FcmRegisterReq>();
  message.RegistrationId = regId;
  Request(message);
}

void WebClient::RequestConsumeGoogleReceipt(const std::vector<GooglePlayStore::IABPurchase>& purchases,
                                            ConsumeGoogleReceiptResult callback) {
  _consumeGoogleReceiptResult = std::move(callback);
  auto message = withLanguage<NorvikGame::ConsumeGoogleReceiptReq>();
  // Created even without purchases, so the message then holds an empty list and not a missing one.
  auto& products = message.Products.Emplace();
  for (const GooglePlayStore::IABPurchase& one : purchases) {
    products.push_back(
        NorvikGame::GooglePurchasedProduct{one.PackageName, one.OrderId, one.ProductId, one.PurchaseToken});
  }
  Request(message);
}

void WebClient::RequestEventsList(EventsListResult callback) {
  _eventsListResult = std::move(callback);
  Request(NorvikGame::EventListReq());
}

// Takes no callback, and handlerOf has no entry for its id, so the answer reaches the listeners of
// `Processing`.
void WebClient::RequestKeyCount(const std::string& key) {
  NorvikGame::KeyCountReq message;
  message.Key = key;
  Request(message);
}

void WebClient::RequestCoupon(const std::string& couponId, CouponResult callback) {
  _couponResult = std::move(callback);
  NorvikGame::CouponReq message;
  message.Coupon = couponId;
  Request(message);
}

// --- Answers

WebClient::Handler WebClient::handlerOf(ProtocolId id) {
  // Built on first use and shared by all clients. The five platform sign-ins have one handler
  // because their answers are read as the same class. An id that isn't listed gives nullptr and
  // goes to the listeners of `Processing`, so a new request with a callback needs an entry here.
  static const std::map<ProtocolId, Handler> handlers{
      {ProtocolId::MaintenanceCheck, &WebClient::onMaintenanceCheck},
      {ProtocolId::MaintenanceCheckV2, &WebClient::onMaintenanceCheckV2},
      {ProtocolId::Handshake, &WebClient::onHandshake},
      {ProtocolId::Auth, &WebClient::onGuestSignIn},
      {ProtocolId::AuthApple, &WebClient::onPlatformSignIn},
      {ProtocolId::AuthGoogle, &WebClient::onPlatformSignIn},
      {ProtocolId::AuthFacebook, &WebClient::onPlatformSignIn},
      {ProtocolId::AuthSteam, &WebClient::onPlatformSignIn},
      {ProtocolId::AuthAppleId, &WebClient::onPlatformSignIn},
      {ProtocolId::Alive, &WebClient::onAlive},
      {ProtocolId::TermsList, &WebClient::onTermsList},
      {ProtocolId::TermsConfirm, &WebClient::onTermsConfirm},
      {ProtocolId::Withdraw, &WebClient::onWithdraw},
      {ProtocolId::UpdateAdid, &WebClient::ignore},
      {ProtocolId::FcmRegister, &WebClient::ignore},
      {ProtocolId::ConsumeGoogleReceipt, &WebClient::onReceipt},
      {ProtocolId::EventList, &WebClient::onEvents},
      {ProtocolId::Coupon, &WebClient::onCoupon},
  };
  const auto found = handlers.find(id);
  return found == handlers.end() ? nullptr : found->second;
}

void WebClient::onProcessing(const Ptr<ReqAndRes>& exchange) {
  // Taken from the question, because an ErrorRes is the same class whatever was asked.
  const ProtocolId id = exchange->Req.Protocol->ProtocolId;
  const Handler handler = handlerOf(id);
  // An error in reply to a sign of life goes to the listeners too, as onAlive expects an AliveRes
  // and would throw.
  const bool isUnclaimed = !handler || (id == ProtocolId::Alive && isError(*exchange));
  try {
    // Handlers throw when the answer has the wrong class, and callbacks run inside them, so their
    // exceptions are caught here as well. Either way the failure is logged and reported as an
    // error of the client.
    isUnclaimed ? Processing.Raise(exchange) : (this->*handler)(*exchange);
  } catch (const std::exception& error) {
    Log::Error("answer to " + EnumName(id) + ": " + error.what());
    _client.CallErrorOccurred(ProtoWebClient::PWC_UnknownError);
  }
}

void WebClient::onMaintenanceCheck(const ReqAndRes& exchange) {
  const DateTime now = Time::UtcNow();
  // A failure is reported as maintenance that lasts from now for an hour. ServiceMaintenance
  // passes over the error code and looks at this flag, so the gate stays shut and the player gets
  // a dialog.
  if (isError(exchange)) {
    return _maintenanceCheckResult(ErrorCode::NETWORK_ERROR, true, {}, now, now + OneHour, {}, {});
  }
  const auto& answer = answerOf<NorvikGame::MaintenanceCheckRes>(exchange);
  if (answer.Result != Result::OK) {
    // Here the server did answer, so its message is kept, while its times and addresses are not.
    return _maintenanceCheckResult(ErrorCode::NETWORK_ERROR, true, answer.Message, now, now + OneHour, {}, {});
  }
  _maintenanceCheckResult(ErrorCode::SUCCESS, answer.IsMaintenance, answer.Message, answer.StartTime, answer.EndTime,
                          answer.ServerUrl, answer.PatchUrl);
}

void WebClient::onMaintenanceCheckV2(const ReqAndRes& exchange) {
  const DateTime now = Time::UtcNow();
  // The same rules as in onMaintenanceCheck, with separate addresses for the common and the game
  // server.
  if (isError(exchange)) {
    return _maintenanceCheckV2Result(ErrorCode::NETWORK_ERROR, true, {}, now, now + OneHour, {}, {}, {});
  }
  const auto& answer = answerOf<NorvikGame::MaintenanceCheckV2Res>(exchange);
  if (answer.Result != Result::OK) {
    return _maintenanceCheckV2Result(ErrorCode::NETWORK_ERROR, true, answer.Message, now, now + OneHour, {}, {}, {});
  }
  _maintenanceCheckV2Result(ErrorCode::SUCCESS, answer.IsMaintenance, answer.Message, answer.StartTime, answer.EndTime,
                            answer.CommonUrl, answer.GameUrl, answer.PatchUrl);
}

void WebClient::onHandshake(const ReqAndRes& exchange) {
  if (isError(exchange)) {
    // LATEST only fills the place: with an error set, the version code says nothing about the
    // program.
    return _handshakedResult(failureOf(exchange.Res->Result), VersionCheckCode::LATEST, {});
  }
  const auto& answer = answerOf<NorvikGame::HandshakeRes>(exchange);
  const Text& offer = answer.ContentsForUpdate;
  if (answer.Result != Result::OK) {
    return _handshakedResult(failureOf(answer.Result), VersionCheckCode::LATEST, offer);
  }
  // One refused version is enough to demand the update, whatever the comparison below would give.
  if (!answer.ProtocolVersionOK || !answer.ClientVersionOK) {
    return _handshakedResult(ErrorCode::SUCCESS, VersionCheckCode::UPDATE_REQUIRED, offer);
  }
  const auto own = exchange.Req.Protocol.As<NorvikGame::HandshakeReq>()->ClientVersion.OrEmpty();
  const auto newest = answer.ClientVersion.OrEmpty();
  // The program is up to date when its version is the beginning of the newest one: 1.2 matches
  // 1.2.7. With 1.3 as the newest, or with just 1, an update is offered but not demanded. The
  // sizes are compared first, so that std::equal doesn't read past the end of the shorter list.
  const bool isLatest = newest.size() >= own.size() && std::equal(own.begin(), own.end(), newest.begin());
  _handshakedResult(ErrorCode::SUCCESS, isLatest ? VersionCheckCode::LATEST : VersionCheckCode::UPDATE_IF_YOU_WANT,
                    offer);
}

// Called for each sign-in answer, refused ones included, before the callback runs. Signs of life
// may go out again from here on.
void WebClient::endSignIn(const SignInAnswer& answer) {
  _alivePaused = false;
  // A blocked sign-in brings its id in a field of its own, which is handed to the inner client.
  if (answer.Result == Result::UserBlocked) _client.Suid = answer.BlockedSuid;
}

void WebClient::onGuestSignIn(const ReqAndRes& exchange) {
  // For an error this is an empty answer, so that the fields read below exist. Whether the sign-in
  // worked is told by `facts`, not by this object.
  const NorvikGame::AuthRes answer =
      isError(exchange) ? NorvikGame::AuthRes() : answerOf<NorvikGame::AuthRes>(exchange);
  const SignInAnswer facts = isError(exchange) ? refusedSignIn(exchange) : signInAnswer(answer);
  endSignIn(facts);
  // Without an id in the answer the device keeps its old one.
  if (facts.Result == Result::OK && !answer.AccountPass.OrEmpty().empty()) {
    // Saved before the callback runs, so that a callback which asks Account for the id gets the
    // new one.
    Account::SetAccountId(*answer.AccountPass, Account::GameServiceAccountType);
  }
  const SignInOutcome outcome = ReadGuestSignIn(facts);
  _authResult(outcome.Error, outcome.Code, answer.AccountType, outcome.RemainTime, outcome.BlockedSuid, {});
  // Signs of life begin with the first successful sign-in; after a later one the running routine
  // just goes on.
  if (facts.Result == Result::OK) StartSendAlive();
}

void WebClient::onPlatformSignIn(const ReqAndRes& exchange) {
  using Answer = NorvikGame::PlatformAuthRes;
  // Works like onGuestSignIn, but the account id isn't saved here: it is passed to the callback,
  // which decides what becomes of it.
  const Answer answer = isError(exchange) ? Answer() : answerOf<Answer>(exchange);
  const SignInAnswer facts = isError(exchange) ? refusedSignIn(exchange) : signInAnswer(answer);
  endSignIn(facts);
  const SignInOutcome outcome = ReadPlatformSignIn(facts);
  // Without an account in the outcome its id, type and name are blanked, so that the callback
  // can't take them for real. `ExtraData` is passed on in either case.
  const bool known = outcome.HasAccount;
  _linkAuthResult(outcome.Error, outcome.Code, known ? answer.AccountPass : Text(),
                  known ? answer.LocalAccountType : AccountType::None, known ? answer.LocalAccountName : Text(),
                  answer.ExtraData, outcome.RemainTime, outcome.BlockedSuid, {});
  if (facts.Result == Result::OK) StartSendAlive();
}

void WebClient::onAlive(const ReqAndRes& exchange) { _aliveNoticeExist(answerOf<NorvikGame::AliveRes>(exchange)); }

void WebClient::onTermsList(const ReqAndRes& exchange) {
  const Result result = exchange.Res->Result;
  // An expired sign-in counts as a failure even in a regular answer, so the player isn't let
  // through with an empty list.
  if (isError(exchange) || result == Result::AuthenticationExpired) return _termsListResult(failureOf(result), {});
  const auto& answer = answerOf<NorvikGame::TermsListRes>(exchange);
  // When there are no terms to show the player goes on, and is asked at the next start.
  _termsListResult(ErrorCode::SUCCESS, result == Result::OK ? answer.List : List<NorvikGame::Terms>());
}

void WebClient::onTermsConfirm(const ReqAndRes& exchange) {
  const Result result = exchange.Res->Result;
  if (isError(exchange)) return _termsConfirmResult(failureOf(result), false);
  // Called just for its check: an answer of another class throws here and doesn't pass for a
  // confirmation.
  answerOf<NorvikGame::TermsConfirmRes>(exchange);
  const bool isExpired = result == Result::AuthenticationExpired;
  // The two values say different things: the first whether the exchange worked, the second whether
  // the server accepted. A refusal other than an expired sign-in is SUCCESS with false.
  _termsConfirmResult(isExpired ? ErrorCode::OTHER_DEVICE_LOGIN_ERROR : ErrorCode::SUCCESS, result == Result::OK);
}

void WebClient::onWithdraw(const ReqAndRes& exchange) {
  if (isError(exchange)) {
    // The state and the time only fill their places in a failure, so the error has to be looked at
    // first.
    return _withdrawResult(failureOf(exchange.Res->Result), NorvikGame::WithdrawState::End, TimeSpan());
  }
  const auto& answer = answerOf<NorvikGame::WithdrawRes>(exchange);
  if (answer.Result != Result::OK) {
    return _withdrawResult(ErrorCode::NETWORK_ERROR, NorvikGame::WithdrawState::End, TimeSpan());
  }
  _withdrawResult(ErrorCode::SUCCESS, answer.State, answer.RemainTime);
}

void WebClient::onReceipt(const ReqAndRes& exchange) {
  const Result result = exchange.Res->Result;
  if (isError(exchange)) return _consumeGoogleReceiptResult(failureOf(result), {}, {});
  const auto& answer = answerOf<NorvikGame::ConsumeGoogleReceiptRes>(exchange);
  // The exchange worked, and now the result decides. A receipt that is invalid or already used is
  // SUCCESS without products: nothing is to be handed out, and the caller sees that from the empty
  // list.
  switch (result) {
    case Result::OK:
      return _consumeGoogleReceiptResult(ErrorCode::SUCCESS, answer.Products, answer.PurchasedData);
    case Result::ValidatingReceiptFailed:
    case Result::ValidatingReceiptUsed:
      return _consumeGoogleReceiptResult(ErrorCode::SUCCESS, {}, {});
    case Result::ConsumeReceiptProductIdNotExists:
      return _consumeGoogleReceiptResult(ErrorCode::RECEIPT_UNKNOWN_IN_APP_PRODUCT_ID, {}, {});
    case Result::AuthenticationExpired:
      return _consumeGoogleReceiptResult(ErrorCode::OTHER_DEVICE_LOGIN_ERROR, {}, {});
    default:
      return _consumeGoogleReceiptResult(ErrorCode::UNKNOWN_ERROR, {}, {});
  }
}

void WebClient::onEvents(const ReqAndRes& exchange) {
  const Result result = exchange.Res->Result;
  // An ErrorRes that carries OK still becomes NETWORK_ERROR, as failureOf has no success to give.
  if (isError(exchange) || result != Result::OK) return _eventsListResult(failureOf(result), {});
  _eventsListResult(ErrorCode::SUCCESS, answerOf<NorvikGame::EventListRes>(exchange).Events);
}

void WebClient::onCoupon(const ReqAndRes& exchange) {
  if (isError(exchange)) return _couponResult(ErrorCode::NETWORK_ERROR, exchange.Res->Result, {});
  const auto& answer = answerOf<NorvikGame::CouponRes>(exchange);
  // SUCCESS says only that an answer came. Whether the coupon was accepted is in the second value.
  _couponResult(ErrorCode::SUCCESS, answer.Result, answer.Data);
}

// --- Signs of life

void WebClient::RequestAlive() { Request(withLanguage<NorvikGame::AliveReq>()); }

void WebClient::StartSendAlive() {
  // A second routine would double the messages, so a running one is left alone.
  if (!_alive.IsRunning()) _alive = StartRoutine(sendAlive());
}

void WebClient::SetAliveConfig(std::int32_t aDuration, AliveNoticeExist callback) {
  _aliveNoticeExist = std::move(callback);
  _aliveDuration = float(aDuration);
  // If nothing is running, the values just wait for StartSendAlive. Otherwise the routine is
  // started anew, as the old one would first sit out its wait: going from 60 to 10 seconds with 45
  // left, it sends now and then every 10.
  if (!_alive.IsRunning()) return;
  _alive.Stop();
  _alive = StartRoutine(sendAlive());
}

Routine WebClient::sendAlive() {
  while (true) {
    // A turn that falls into a pause or a sign-in is skipped and not made up for; the next try
    // comes after the full wait. The first message goes out as soon as the routine starts, if
    // nothing holds it back.
    if (!_alivePaused && _signInsPrepared == 0 && !_client.IsSigningIn()) RequestAlive();
    co_await Seconds(_aliveDuration);
  }
}

}  // namespace Norvik
