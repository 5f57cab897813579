/*
 * Checks the client that speaks with the account server, using a connection whose answers are
 * written by hand. A test sends a request, then answer lets frames pass, replies to the last call
 * and returns what the callback wrote into outcome. The cases differ mainly in how a failure is
 * wrapped: in the expected message with a bad Result, or in an ErrorRes. The callers see different
 * errors for the two.
 */
#include <gtest/gtest.h>

#include "engine/SceneObject.hpp"
#include "engine/text/Text.hpp"
#include "protocol/norvik/Promotions.hpp"
#include "protocol/norvik/Service.hpp"
#include "protocol/norvik/SignIn.hpp"
#include "protocol/norvik/Store.hpp"
#include "protocol/norvik/Terms.hpp"
#include "sdk/Account.hpp"
#include "sdk/WebClient.hpp"
#include "serialization/Union.hpp"
#include "support/HandDrivenHttp.hpp"
#include "support/RecordingHost.hpp"
#include "support/Stage.hpp"

using namespace NorvikGame;
using Norvik::Account;
using Norvik::Result;
using Norvik::WebClient;

namespace {

class WebClientTest : public testing::Test {
 protected:
  WebClientTest() : client(*WebClient::GetInstance("http://common/")) {
    // Hears the exchanges that no callback took, which is how answers to requests without a caller
    // become visible.
    client.Own(client.Processing.Subscribe([this](const Ptr<Norvik::ReqAndRes>& exchange) {
      outcome = "unclaimed " + EnumName(exchange->Req.Protocol->ProtocolId);
    }));
    client.Own(client.ErrorOccurred.Subscribe([this](std::int32_t code) { outcome = std::to_string(code); }));
  }

  // Answers the next question, and brings what the caller got to know.
  std::string answer(const Ptr<ProtocolRes>& message) {
    // Stays if nobody is told anything, so silence can be tested too.
    outcome = "nothing";
    // The request has to leave before it can be answered; the frames after the answer carry it to
    // the caller.
    stage.Frames(2);
    http.Last().AnswerInTheClear(Encode(message));
    stage.Frames(2);
    return outcome;
  }
  std::string refuse(Result result) { return answer(Ptr<ErrorRes>::Make(result)); }
  template <class Message>
  static Ptr<Message> with(Result result) {
    // The expected type of message with a failed result inside, in contrast to refuse, which sends
    // an ErrorRes in its place.
    const auto message = Ptr<Message>::Make();
    message->Result = result;
    return message;
  }
  std::size_t sent() const { return http.Calls.size(); }

  void signIn() {
    client.RequestAuth([this](auto error, auto code, const auto&...) { outcome = EnumName(error) + EnumName(code); });
  }

  RecordingHost host;
  Stage stage;
  HandDrivenHttp http;
  // Declared after host, stage and http, because making the client needs them and members are made
  // in this order.
  WebClient& client;
  std::string outcome;
};

}  // namespace

TEST(WebClientWithoutAddress, IsNone) {
  const RecordingLog log;
  const Stage stage;
  // Without an address, and with no client made before, there is nothing to return; that is logged
  // once.
  EXPECT_FALSE(WebClient::GetInstance());
  EXPECT_EQ(log.Lines.size(), 1u);
}

TEST_F(WebClientTest, IsFoundByItsAddressOrTheLastOne) {
  // The object's name ends in the Base64 form of the address, so a client can be found again by
  // it; "YQ==" is "a".
  EXPECT_EQ(client.Name(), "NorvikWebClientaHR0cDovL2NvbW1vbi8=");
  EXPECT_EQ(WebClient::GetInstance().Get(), &client);
  EXPECT_NE(WebClient::GetInstance("a", false).Get(), &client);
  EXPECT_TRUE(SceneObject::Find("NorvikWebClientYQ=="));
}

TEST_F(WebClientTest, ComparesVersions) {
  const auto shake = [&](const Ptr<ProtocolRes>& message) {
    client.RequestHandshake({1, 2, 3, 5}, "English", [this](auto error, auto code, const auto& text) {
      outcome = EnumName(error) + " " + EnumName(code) + " " + text.OrEmpty();
    });
    return answer(message);
  };
  const auto version = [](std::vector<std::uint16_t> numbers, bool ok = true) {
    const auto message = Ptr<HandshakeRes>::Make();
    message->ProtocolVersionOK = true;
    message->ClientVersionOK = ok;
    message->ClientVersion = std::move(numbers);
    message->ContentsForUpdate = "new";
    return message;
  };
  EXPECT_EQ(shake(version({1, 2, 3, 5})), "SUCCESS LATEST new");
  EXPECT_EQ(shake(version({1, 2, 3, 4})), "SUCCESS UPDATE_IF_YOU_WANT new");
  // The server's refusal weighs more than equal numbers.
  EXPECT_EQ(shake(version({1, 2, 3, 5}, false)), "SUCCESS UPDATE_REQUIRED new");
  EXPECT_EQ(shake(version({1, 2, 3})), "SUCCESS UPDATE_IF_YOU_WANT new");
  EXPECT_EQ(shake(with<ErrorRes>(Result::AuthenticationExpired)), "OTHER_DEVICE_LOGIN_ERROR LATEST ");
}

TEST_F(WebClientTest, ReportsEachAnswerToItsCaller) {
  // Each value is followed by a blank, so an empty text shows as two blanks in a row.
  const auto say = [this](const auto&... values) { outcome = (... + (std::string(values) + " ")); };
  const auto check = [&] {
    client.RequestMaintenanceCheck("1.0", [=](auto error, bool is, const auto& text, auto from, auto to, auto...) {
      say(EnumName(error), is ? "closed" : "open", text.OrEmpty(), ToText(to - from));
    });
  };
  check();
  EXPECT_EQ(answer(Ptr<MaintenanceCheckRes>::Make()), "SUCCESS open  00:00:00 ");
  check();
  // An ErrorRes is a failure even if it says OK. The caller is then told that the service is
  // closed, for a span of one hour.
  EXPECT_EQ(refuse(Result::OK), "NETWORK_ERROR closed  01:00:00 ");

  const auto withdraw = [&] {
    client.RequestWithdraw(WithdrawAction::Withdraw,
                           [=](auto error, auto state, auto) { say(EnumName(error), EnumName(state)); });
  };
  withdraw();
  // Inside the expected message an expired sign-in is only a network error here; as an ErrorRes,
  // below, it means a login on another device.
  EXPECT_EQ(answer(with<WithdrawRes>(Result::AuthenticationExpired)), "NETWORK_ERROR End ");
  withdraw();
  EXPECT_EQ(refuse(Result::AuthenticationExpired), "OTHER_DEVICE_LOGIN_ERROR End ");

  const auto consume = [&] {
    client.RequestConsumeGoogleReceipt({}, [=](auto error, const auto& products, const auto&) {
      say(EnumName(error), products ? "products" : "none");
    });
  };
  consume();
  // A receipt that was used before is a success without products, so sending it again does no harm
  // to the caller.
  EXPECT_EQ(answer(with<ConsumeGoogleReceiptRes>(Result::ValidatingReceiptUsed)), "SUCCESS none ");
  consume();
  EXPECT_EQ(answer(with<ConsumeGoogleReceiptRes>(Result::SystemBusy)), "UNKNOWN_ERROR none ");

  const auto terms = [&] {
    client.RequestTermsList([=](auto error, const auto& list) { say(EnumName(error), list ? "terms" : "none"); });
  };
  terms();
  // A busy server gives a success without a list, whereas an expired sign-in is reported even from
  // inside this message.
  EXPECT_EQ(answer(with<TermsListRes>(Result::SystemBusy)), "SUCCESS none ");
  terms();
  EXPECT_EQ(answer(with<TermsListRes>(Result::AuthenticationExpired)), "OTHER_DEVICE_LOGIN_ERROR none ");
  terms();
  EXPECT_EQ(refuse(Result::NotImplemented), "NETWORK_ERROR none ");

  const auto confirm = [&] {
    client.RequestTermsConfirm({}, [=](auto error, bool ok) { say(EnumName(error), ok ? "yes" : "no"); });
  };
  confirm();
  EXPECT_EQ(answer(with<TermsConfirmRes>(Result::SystemBusy)), "SUCCESS no ");

  client.RequestCoupon("code", [=](auto error, auto result, const auto&) { say(EnumName(error), EnumName(result)); });
  // The reason for refusing a coupon goes to the caller as a result, not as an error.
  EXPECT_EQ(answer(with<CouponRes>(Result::CouponExpired)), "SUCCESS CouponExpired ");

  client.RequestKeyCount("key");
  EXPECT_EQ(answer(Ptr<KeyCountRes>::Make()), "unclaimed KeyCount");
  client.RequestAlive();
  EXPECT_EQ(refuse(Result::SystemBusy), "unclaimed Alive");
  client.RequestFcmRegister("token");
  // A failed registration for push messages is dropped silently, while a failed sign of life is
  // still published.
  EXPECT_EQ(refuse(Result::SystemBusy), "nothing");
}

TEST_F(WebClientTest, LeavesOutAnOperatorThatThePlatformCannotName) {
  Ptr<AuthReq> sent;
  client.TimeOut = 1000;
  // The request that ran out of time is handed back as an object, so its fields can be read
  // without decoding what was sent.
  client.Own(client.RetryFailed.Subscribe([&](const Ptr<Protocol>& message) { sent = message.As<AuthReq>(); }));
  for (const char* carrier : {"", "Mobile"}) {
    host.Facts.CarrierName = carrier;
    signIn();
    // Longer than the time limit of 1000 milliseconds, so the sign-in has failed by now.
    stage.Seconds(2);
    EXPECT_EQ(sent->Telecom.HasValue(), *carrier != 0);
    EXPECT_EQ(sent->ReservedText, "") << "empty, but there";
  }
}

TEST_F(WebClientTest, KeepsTheAccountOnlyAfterASuccess) {
  Account::SetAccountId("mine", Account::NorvikAccountType::Facebook);
  signIn();
  EXPECT_EQ(refuse(Result::OK), "NETWORK_ERRORFAILED");
  signIn();
  // A success that brings no new AccountPass leaves the stored id as it was.
  EXPECT_EQ(answer(Ptr<AuthRes>::Make()), "SUCCESSSUCCESS");
  EXPECT_EQ(Account::GetAccountId(), "mine");
  answer(Ptr<AliveRes>::Make());  // answers the first sign of life

  const auto message = Ptr<AuthRes>::Make();
  message->AccountPass = "new";
  message->Suid = 5;
  signIn();
  EXPECT_EQ(answer(message), "SUCCESSSUCCESS");
  EXPECT_EQ(Account::GetAccountId(), "new");
  // Only the id is replaced; the kind of account set at the beginning remains.
  EXPECT_EQ(Account::GameServiceAccountType, Account::NorvikAccountType::Facebook);
  EXPECT_TRUE(client.IsLoginFinished());
}

TEST_F(WebClientTest, TakesTheIdOfABlockedAccount) {
  const auto message = with<AuthGoogleRes>(Result::UserBlocked);
  message->BlockedSuid = 9;
  // Must not reach the caller: the outcome below ends right after the code, with no account behind
  // it.
  message->AccountPass = "hidden";
  client.RequestAuthGoogle(
      "token", "mine", Norvik::LinkOption::None,
      [this](auto, auto code, const auto& account, const auto&...) { outcome = EnumName(code) + account.OrEmpty(); });
  EXPECT_EQ(answer(message), "FAILED_Blocked");
  EXPECT_EQ(client.Suid, 9);
}

TEST_F(WebClientTest, SendsSignsOfLifeExceptWhileSigningIn) {
  client.TimeOut = 1000;
  client.SetAliveConfig(30, [this](const AliveRes& notice) { outcome = notice.Title.OrEmpty(); });
  signIn();
  answer(Ptr<AuthRes>::Make());
  // The sign-in, and the first sign of life, which follows its success without waiting for the
  // interval.
  EXPECT_EQ(sent(), 2u);
  const auto notice = Ptr<AliveRes>::Make();
  notice->Title = "notice";
  EXPECT_EQ(answer(notice), "notice");
  stage.Seconds(30);
  EXPECT_EQ(sent(), 3u);
  answer(notice);

  // Longer than the 40 seconds below, so the sign-in is still open when the next sign of life
  // would be due after 30.
  client.TimeOut = 45'000;
  signIn();
  stage.Seconds(40);
  EXPECT_EQ(sent(), 4u);  // only the sign-in was sent
  stage.Seconds(30);      // that sign-in is never answered
  // After 70 seconds the limit of 45 has passed, and one more request has gone out.
  EXPECT_EQ(sent(), 5u);
}
