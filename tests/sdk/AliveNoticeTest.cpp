/*
 * Lets a client ask a server at hand for notices and checks when the board opens. A notice that
 * was closed stays away until one with another number comes, and the type None takes the board
 * down.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "peers/AccountServer.hpp"
#include "protocol/norvik/Service.hpp"
#include "sdk/AliveNoticeController.hpp"
#include "sdk/WebClient.hpp"
#include "support/HttpAtHand.hpp"
#include "support/Lobby.hpp"

using testing::HasSubstr;

TEST(AliveNotice, ComesBackOnlyWhenItIsNew) {
  Stage stage;
  AliveNoticeController& notices = stage.Make<AliveNoticeController>();
  HttpAtHand http;
  AccountServer server;
  http.Servers[server.Url()] = [&](const HttpQuestion& question) { return server.Server().Reply(question); };
  NorvikGame::AliveRes notice;
  // Copies the notice anew for each request, so tell() can change the answer without another
  // handler.
  server.Server().On<NorvikGame::AliveReq>([&](const auto&) { return Ptr<NorvikGame::AliveRes>::Make(notice); });
  Norvik::WebClient& client = *Norvik::WebClient::GetInstance(server.Url());
  // Authentication has to wait for the handshake.
  client.RequestHandshake({1}, "English", [&](auto...) { client.RequestAuth({}); });
  const auto tell = [&](int seq, Norvik::BannerType type) {
    notice.Seq = seq;
    notice.Type = type;
    notice.RemainedTime = TimeSpan{90 * TimeSpan::TicksPerSecond};
    client.RequestAlive();
    stage.Frames(4);
    return notices.root->IsActiveSelf();
  };
  stage.Frames(12);
  EXPECT_TRUE(tell(1, Norvik::BannerType::Normal));
  stage.Seconds(20);
  // 90 seconds less 20 leave about 70, or 00:01:10. The last digit stays open, as the frames take
  // time, too.
  EXPECT_THAT(notices.subText->Text(), HasSubstr("00:01:1"));
  notices.closebutton->OnTap();
  EXPECT_FALSE(tell(1, Norvik::BannerType::Normal));
  EXPECT_TRUE(tell(2, Norvik::BannerType::Urgent));
  EXPECT_FALSE(notices.closebutton->IsActive());
  // The urgent notice was still open, so this one has to close it.
  EXPECT_FALSE(tell(3, Norvik::BannerType::None));
}
