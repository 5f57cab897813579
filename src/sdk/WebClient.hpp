#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Component.hpp"
#include "engine/DateTime.hpp"
#include "sdk/IABPurchase.hpp"
#include "web/ProtoWebClient.hpp"
#include "web/SignIn.hpp"

namespace NorvikGame {
enum class WithdrawAction : std::int32_t;
struct AliveRes;
struct EventItem;
struct GameCenterSignature;
struct GoogleConsumedProduct;
struct Terms;
struct TermsKindVersion;
}  // namespace NorvikGame

namespace Norvik {

// The client of the maker's common server: accounts, terms, purchases, events. Every operation sends one request and
// remembers its caller; the last caller of an operation hears all later answers to it.
class WebClient : public Component {
 public:
  using ErrorCode = WebErrorCode;
  using AuthCode = SignInCode;
  ENUM_MEMBER(VersionCheckCode, std::int32_t, LATEST, UPDATE_IF_YOU_WANT, UPDATE_REQUIRED)

  template <class T>
  using List = Maybe<std::vector<Maybe<T>>>;
  using Text = Maybe<std::string>;

  using HandshakedResult = Callback<ErrorCode, VersionCheckCode, Text>;  // the text says something about an update
  // Brings the account's type, the time until a block or a deletion, the blocked account, and nothing.
  using AuthResult = Callback<ErrorCode, AuthCode, AccountType, TimeSpan, std::int64_t, Maybe<Bytes>>;
  // Brings the account id to keep, the type and name of this device's account, both accounts for a choice, the time
  // until a block or a deletion, the blocked account, and nothing.
  using LinkAuthResult =
      Callback<ErrorCode, AuthCode, Text, AccountType, Text, Maybe<Bytes>, TimeSpan, std::int64_t, Maybe<Bytes>>;
  using TermsListResult = Callback<ErrorCode, List<NorvikGame::Terms>>;
  using TermsConfirmResult = Callback<ErrorCode, bool>;
  using ConsumeGoogleReceiptResult = Callback<ErrorCode, List<NorvikGame::GoogleConsumedProduct>, Maybe<Bytes>>;
  using EventsListResult = Callback<ErrorCode, List<NorvikGame::EventItem>>;
  // Whether there is maintenance, what is told about it, from when to when; addresses of the server and the patches.
  using MaintenanceCheckResult = Callback<ErrorCode, bool, Text, DateTime, DateTime, Text, Text>;
  // The same with the addresses of the common server, the game server and the patches.
  using MaintenanceCheckV2Result = Callback<ErrorCode, bool, Text, DateTime, DateTime, Text, Text, Text>;
  using CouponResult = Callback<ErrorCode, Result, Maybe<Bytes>>;
  using WithdrawResult = Callback<ErrorCode, NorvikGame::WithdrawState, TimeSpan>;
  using AliveNoticeExist = Callback<NorvikGame::AliveRes>;

  static constexpr std::string_view ObjectName = "NorvikWebClient";
  // The one client of an address; see ServerClients.
  static Ref<WebClient> GetInstance(const std::string& url = "", bool dontDestroy = true);

  explicit WebClient(const std::string& url);

  bool IsLoginFinished() const { return Suid != 0; }
  void Request(const NorvikGame::Protocol& protocol) { _client.Request(protocol); }

  // --- What the server says of itself
  void RequestMaintenanceCheck(const std::string& serverName, MaintenanceCheckResult callback);
  void RequestMaintenanceCheckV2(const std::string& serverName, MaintenanceCheckV2Result callback);
  void RequestHandshake(const std::vector<std::uint16_t>& clientVersion, const std::string& language,
                        HandshakedResult callback);
  void RequestHandshake(const Maybe<std::vector<std::uint16_t>>& protocolVersion,
                        const std::vector<std::uint16_t>& clientVersion, const std::string& language,
                        HandshakedResult callback);

  // --- Signing in. No sign of life is sent meanwhile.
  // With the account that is stored, unless another one is named.
  void RequestAuth(AuthResult callback, const Maybe<std::string>& accountId = {});
  void RequestAuthGoogle(const std::string& token, const std::string& accountId, LinkOption linkOption,
                         LinkAuthResult callback);
  void RequestFacebookAuth(std::int64_t fbid, const std::string& token, const std::string& accountId,
                           const std::string& name, LinkOption linkOption, LinkAuthResult callback);
  void RequestAppleIdAuth(const std::string& appleId, const std::string& email, const std::string& identityToken,
                          const std::string& authCode, const std::string& accountId, const std::string& name,
                          LinkOption linkOption, LinkAuthResult callback);
  void RequestAuthApple(const std::string& playerId, const std::string& playerAlias,
                        const NorvikGame::GameCenterSignature& signature, const std::string& teamPlayerId,
                        const NorvikGame::GameCenterSignature& teamSignature, const std::string& accountId,
                        LinkOption linkOption, LinkAuthResult callback);
  void RequestSteamAuth(std::uint64_t steamId, const Bytes& sessionTicket, const std::string& accountId,
                        const std::string& name, LinkOption linkOption, LinkAuthResult callback);

  // --- Once signed in
  void RequestTermsList(TermsListResult callback);
  void RequestTermsConfirm(std::vector<Maybe<NorvikGame::TermsKindVersion>> confirms, TermsConfirmResult callback);
  void RequestWithdraw(NorvikGame::WithdrawAction action, WithdrawResult callback);
  void RequestUpdateAdId();
  void RequestFcmRegister(const std::string& regId);
  void RequestConsumeGoogleReceipt(const std::vector<GooglePlayStore::IABPurchase>& purchases,
                                   ConsumeGoogleReceiptResult callback);
  void RequestEventsList(EventsListResult callback);
  void RequestKeyCount(const std::string& key);
  void RequestCoupon(const std::string& couponId, CouponResult callback);

  // --- Signs of life, from the first sign-in on
  void SetAliveConfig(std::int32_t aDuration, AliveNoticeExist callback);
  void StartSendAlive();
  void PauseSendAlive() { _alivePaused = true; }
  void ResumeSendAlive() { _alivePaused = false; }
  void RequestAlive();

  void OnFrame() override { _client.Process(); }

 private:
  using Handler = void (WebClient::*)(const ReqAndRes& exchange);
  static Handler handlerOf(NorvikGame::ProtocolId id);

  void onProcessing(const Ptr<ReqAndRes>& exchange);
  void onMaintenanceCheck(const ReqAndRes& exchange);
  void onMaintenanceCheckV2(const ReqAndRes& exchange);
  void onHandshake(const ReqAndRes& exchange);
  void onGuestSignIn(const ReqAndRes& exchange);
  void onPlatformSignIn(const ReqAndRes& exchange);
  void onAlive(const ReqAndRes& exchange);
  void onTermsList(const ReqAndRes& exchange);
  void onTermsConfirm(const ReqAndRes& exchange);
  void onWithdraw(const ReqAndRes& exchange);
  void onReceipt(const ReqAndRes& exchange);
  void onEvents(const ReqAndRes& exchange);
  void onCoupon(const ReqAndRes& exchange);
  void ignore(const ReqAndRes&) {}

  // Signs in. This first asks for the advertising id, so the request leaves a frame later.
  void signIn(std::function<void(const std::string& adid)> send);
  void endSignIn(const SignInAnswer& answer);
  Routine sendAlive();

  ProtoWebClient _client;
  MaintenanceCheckResult _maintenanceCheckResult;
  MaintenanceCheckV2Result _maintenanceCheckV2Result;
  HandshakedResult _handshakedResult;
  AuthResult _authResult;
  LinkAuthResult _linkAuthResult;
  TermsListResult _termsListResult;
  TermsConfirmResult _termsConfirmResult;
  WithdrawResult _withdrawResult;
  ConsumeGoogleReceiptResult _consumeGoogleReceiptResult;
  EventsListResult _eventsListResult;
  CouponResult _couponResult;
  AliveNoticeExist _aliveNoticeExist;

  float _aliveDuration = 30;
  RoutineHandle _alive;
  bool _alivePaused = false;
  int _signInsPrepared = 0;  // sign-ins that wait for what the platform says of the player

 public:
  std::uint8_t& RetryMax = _client.RetryMax;
  std::uint32_t& TimeOut = _client.TimeOut;
  const std::int64_t& Suid = _client.Suid;
  const std::uint32_t& Hash = _client.Hash;

  Signal<Ptr<ReqAndRes>> Processing;  // answers that no operation waits for
  Signal<std::string>& Logged = _client.Logged;
  Signal<bool>& Handshaked = _client.Handshaked;
  Signal<>& Authenticated = _client.Authenticated;
  Signal<Ptr<NorvikGame::Protocol>, std::int32_t>& RetryOccurred = _client.RetryOccurred;
  Signal<Ptr<NorvikGame::Protocol>>& RetryFailed = _client.RetryFailed;
  Signal<std::int32_t>& ErrorOccurred = _client.ErrorOccurred;
  Signal<>& MaintenanceStarted = _client.MaintenanceStarted;
};

}  // namespace Norvik
