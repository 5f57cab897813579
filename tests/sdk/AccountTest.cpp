/*
 * Checks how the account is kept on the device and how login ids are written and read. The fixture
 * puts its own settings, storage and advertising in place, and then initializes Account, whose
 * state is static and shared by the tests. The account is stored in more than one copy, so the
 * tests damage, delete or leave out copies and look at what is still found.
 */
#include <gtest/gtest.h>

#include "engine/Time.hpp"
#include "foundation/config/ProjectSettings.hpp"
#include "sdk/Account.hpp"
#include "sdk/Advertising.hpp"
#include "sdk/SocialNetwork.hpp"
#include "support/RecordingHost.hpp"

using Norvik::Account;
using Type = Account::NorvikAccountType;

namespace {

class AccountTest : public testing::Test {
 protected:
  AccountTest() {
    // Long enough for AccountId0 to be written; with the short key further down that copy is left
    // out. The members below already exist when this body runs, so Initialize finds them.
    settings.accountStoreKey = "0123456789012345678901";
    Account::Initialize();
  }

  struct : Advertising {
    // Answers before it returns, so no test has to wait for the id.
    void GetId(const Callback<Maybe<AdvertisingId>>& callback) override {
      callback(AdvertisingId{"0123456789-0123456789", true});
    }
  } advertising;
  const UseHost<Advertising> useAdvertising{advertising};
  RecordingHost host;
  Norvik::ProjectSettings settings;
  UseHost<Norvik::ProjectSettings> use{settings};
};

}  // namespace

TEST_F(AccountTest, StartsWithoutOneAndWritesNothing) {
  EXPECT_EQ(Account::GetAccountId(), settings.accountIdToCreate);
  EXPECT_TRUE(Account::IsAccountCreationRequired());
  EXPECT_FALSE(host.Stored.Has("AccountId0"));
}

TEST_F(AccountTest, LetsTheGameStandStillBehindPagesOfTheSocialNetwork) {
  struct : SocialNetwork {
    void Initialize(const Callback<>& onReady, const Callback<bool>& onShown) override {
      onReady();
      Shown = onShown;
    }
    void ReportActivation() override { ++Activations; }
    Callback<bool> Shown;
    int Activations = 0;
  } network;
  const UseHost<SocialNetwork> useNetwork(network);
  // Once more, because the fixture initialized Account before this network was in place.
  Account::Initialize();
  EXPECT_EQ(network.Activations, 1);
  // The flag tells whether the game is to be seen, not the page: false stops the time.
  network.Shown(false);
  EXPECT_EQ(Time::Scale(), 0);
  network.Shown(true);
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(AccountTest, IsReadFromWhicheverCopyIsLeft) {
  for (const int damaged : {0, 1, 2}) {
    Account::SetAccountId("secret", Type::Facebook);
    // With 2, both AccountId0 and AccountId1 are unreadable, and the account must still be found.
    for (int i = 0; i < damaged; ++i) host.Stored.SetText("AccountId" + std::to_string(i), "????");
    // A wrong type on purpose, so that the right one can only come from the store.
    Account::GameServiceAccountType = Type::Guest;
    EXPECT_EQ(Account::GetAccountId(), "secret") << damaged;
    EXPECT_EQ(Account::GameServiceAccountType, Type::Facebook);
    // Reading has also repaired the first copy.
    EXPECT_EQ(Account::Decrypt(host.Stored.GetText("AccountId0"), settings.accountStoreKey), "secret");
  }
  // Deleted differs from damaged: with both entries gone there is no account any more.
  host.Stored.Delete("AccountId0");
  host.Stored.Delete("AccountId1");
  // The comma makes the read happen first; the answer after it depends on that.
  EXPECT_TRUE((Account::GetAccountId(), Account::IsAccountCreationRequired()));
}

TEST_F(AccountTest, IsNeverStoredInTheClear) {
  settings.accountStoreKey = "short";
  Account::SetAccountId("secret", Type::Guest);
  EXPECT_FALSE(host.Stored.Has("AccountId0"));
  EXPECT_EQ(host.Stored.GetText("AccountId1").find("secret"), std::string::npos);
  EXPECT_EQ(Account::GetAccountId(), "secret");
}

TEST_F(AccountTest, WritesLoginIdsForPeople) {
  const std::string text = Account::SuidToString(1, 4);
  EXPECT_EQ(text.size(), 14u);
  EXPECT_EQ(text[4], '-');
  EXPECT_EQ(text[9], '-');
  // Ids have 60 bits, so the highest is 1152921504606846975, and one more is refused like a
  // negative one.
  const std::int64_t highest = (std::int64_t(1) << 60) - 1;
  for (const std::int64_t suid : {std::int64_t(0), std::int64_t(1), highest}) {
    EXPECT_EQ(Account::StringToSuid(Account::SuidToString(suid, 4)), suid);
  }
  EXPECT_EQ(Account::StringToSuid("  " + text + " "), 1);
  EXPECT_THROW(Account::SuidToString(-1, 4), std::invalid_argument);
  EXPECT_THROW(Account::SuidToString(highest + 1, 4), std::invalid_argument);
  // The last one has the right length and hyphens, so its characters must be what is refused.
  for (const char* wrong : {"", "ABC", "01IO-01IO-01IO"}) {
    EXPECT_THROW(Account::StringToSuid(wrong), std::invalid_argument) << wrong;
  }
}
