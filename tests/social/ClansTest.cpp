/*
 * Drives the clan screens, the clan chat and the mail box while the test itself plays the server.
 * A test makes a view, runs frames so that its requests go out, and then answers or refuses the
 * waiting one through the Lobby. Other requests may stand in front of the expected one, so many
 * tests refuse them until the right kind is reached. TheUser() and the view models from
 * TheModels() are shared between the screens and the test; through them a test sets the state
 * beforehand and reads it afterwards.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Layout.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Touches.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/social/ClanChatViewModel.hpp"
#include "screens/social/ClanInputBoards.hpp"
#include "screens/social/ClanMainView.hpp"
#include "screens/social/UiClanChatPage.hpp"
#include "screens/social/UiMailBoxPopup.hpp"
#include "support/Lobby.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneParts.hpp"

using namespace PinewickGame;
using PinewickCommon::ClanChatSummary;
using PinewickCommon::ClanRank;
using PinewickCommon::CompatibleClanMember;

namespace {

// Members are built in the order of their declaration, so `lobby` has to come first: the popup
// manager and the pictures are made on its stage, and only references to them are kept here.
struct ClansTest : testing::Test {
  Lobby lobby;
  PopupManager& popups = lobby.stage.Make<PopupManager>();
  CommonResourceContainer& pictures = lobby.stage.Make<CommonResourceContainer>();
  PersonalUserData& user = TheUser();
};

}  // namespace

// When two questions are on their way, both answers bring the same lines.
TEST_F(ClansTest, ALineOfChatCountsOnceUntilItIsRead) {
  user.ClanId = 9;
  lobby.stage.Frames();
  const auto chat = TheModels().SafeResolve<ClanChatViewModel>();
  // Refuses what stands in front of the chat request, then answers with one line for each tick.
  // The loop has no limit, so a chat request must be on its way before this is called.
  const auto answer = [&](std::vector<std::int64_t> ticks) {
    while (!lobby.Waiting().As<GetClanChatReq>()) lobby.Refuse(Result::UnknownError);
    lobby.Answer<GetClanChatRes>([&](auto& answer) {
      answer.ChatList.Emplace();
      for (const std::int64_t tick : ticks) {
        ClanChatSummary line;
        line.TimeTick = tick;
        answer.ChatList->push_back(line);
      }
    });
  };
  chat->ReqeustClanChatListData();
  lobby.stage.Frames();
  // The first list only sets what is already known: its two lines raise no red dot.
  answer({2, 1});
  EXPECT_EQ(chat->ChatRedDotCount(), 0);
  chat->ReqeustClanChatListData();
  chat->ReqeustClanChatListData();
  lobby.stage.Frames();
  answer({3});
  answer({3});
  EXPECT_EQ(chat->ChatRedDotCount(), 1);
  EXPECT_EQ(chat->ChatList().size(), 3u);
  SceneParts::LeaveHome();  // for a match
  // The model is resolved again after the home scene has been left, to show that the count
  // outlives the scene.
  EXPECT_EQ(TheModels().SafeResolve<ClanChatViewModel>()->ChatRedDotCount(), 1);
}

TEST_F(ClansTest, ALineOfChatGrowsOlderWhileItIsRead) {
  auto& view = lobby.stage.Make<UiClanChatView>();
  ClanChatSummary line;
  line.MessageType = Number(PinewickCommon::eClanMessageType::Chat);
  line.TimeTick = (Time::UtcNow() - TimeSpan::FromSeconds(60)).Ticks;
  line.Social.Emplace();
  view.UpdateItemData(Ptr<ClanChatSummary>::Make(line));
  EXPECT_EQ(view.agoDescription->Text(), "01m 00s ago");
  // The view gets no new data here; the text has to follow the clock: 60 + 90 seconds are 2
  // minutes and 30 seconds.
  lobby.stage.Seconds(90);
  EXPECT_EQ(view.agoDescription->Text(), "02m 30s ago");
}

TEST_F(ClansTest, AnotherClanDoesNotShowWhatWasKnownOfTheLast) {
  auto& page = lobby.stage.Make<ClanMainPageView>();
  const auto clan = TheModels().SafeResolve<ClanMainViewModel>();
  const auto tell = [&](std::int64_t id, const char* name) {
    user.ClanId = id;
    ClanMainViewModel::SendGetClanInfoReq(id);
    lobby.stage.Frames();
    // The limit of five ends the loop if the request never comes.
    for (int i = 0; i < 5 && !lobby.Waiting().As<GetClanInfoReq>(); ++i) lobby.Refuse(Result::UnknownError);
    // The answer is still to come. Until then nothing may be left of the clan before, which
    // matters in the second round, when "Anna's" is already known.
    EXPECT_FALSE(clan->MyClanInfo());
    EXPECT_TRUE(page.openingEvent->IsActive()) << "the old page is covered";
    lobby.Answer<GetClanInfoRes>([&](auto& answer) {
      answer.Clan.Emplace().ClanId = answer.ClanId = id;
      answer.Clan->Name = name;
    });
    lobby.stage.Seconds(2);
    EXPECT_EQ(page.clanName->Text(), name);
    EXPECT_FALSE(page.openingEvent->IsActive());
  };
  tell(9, "Anna's");
  tell(10, "Ben's");
}

TEST_F(ClansTest, TheSettingsHoldWhatAnotherLeaderHasSaved) {
  auto& page = lobby.stage.Make<ClanMainPageView>();
  user.ClanId = 9;
  const auto tell = [&](const char* notice) {
    lobby.stage.Frames();
    for (int i = 0; i < 5 && !lobby.Waiting().As<GetClanInfoReq>(); ++i) lobby.Refuse(Result::UnknownError);
    lobby.Answer<GetClanInfoRes>([&](auto& answer) {
      answer.Clan.Emplace().ClanId = answer.ClanId = 9;
      answer.Clan->Notice = notice;
    });
  };
  ClanMainViewModel::SendGetClanInfoReq(9);
  tell("We play at nine");
  // Opening the settings sends a new request. Its answer differs from the first, so the field
  // shows whether the popup took the fresh notice or the one the page already had.
  page.settingButton->Clicked.Raise();
  tell("We play at ten");
  EXPECT_EQ(page.settingsPopup->options->noticeInput->Text(), "We play at ten");
}

TEST_F(ClansTest, ASearchEverywhereRemembersTheNation) {
  user.CountryCode = "KR";
  auto& search = lobby.stage.Make<ClanSearchPopupView>();
  EXPECT_EQ(search.Read().Country, "all");
  // The toggle switches between "all" and one nation. That nation is the user's own until another
  // is chosen, and the last taps show that a choice outlives a spell of "all".
  search.internationalToggle->Tap();
  EXPECT_EQ(search.Read().Country, "KR");
  search.nationChangePopup->WhenConfirmButtonClicked.Raise("FR");
  search.internationalToggle->Tap();
  EXPECT_EQ(search.Read().Country, "all");
  search.internationalToggle->Tap();
  EXPECT_EQ(search.Read().Country, "FR");
}

TEST_F(ClansTest, WhoComesBackAfterASearchOfHisOwnSeesAnyClanAgain) {
  auto& screen = lobby.stage.Make<ClanJoinOrCreateView>();
  lobby.stage.Frames();
  while (!lobby.Waiting().As<ClanSearchReq>()) lobby.Refuse(Result::UnknownError);
  lobby.Answer<ClanSearchRes>([](auto& answer) { answer.ClanList.Emplace().emplace_back().Emplace().Name = "Anna's"; });
  // Starts from the default search and changes only the name, so that the name alone tells at the
  // end which search was sent.
  PinewickCommon::ClanSearchParamter own = ClanJoinViewModel::DefaultParam();
  own.Name = "Zoe";
  const auto search = TheModels().SafeResolve<ClanJoinViewModel>();
  search->OnClickSearchButton(own);
  lobby.stage.Frames();
  lobby.Answer<ClanSearchRes>();
  EXPECT_TRUE(search->ClanList().empty());
  // Switching the screen off and on again is how the player leaves and comes back. This must send
  // a new search with an empty name, not repeat the one for "Zoe" that found nothing.
  screen.SetActive(false);
  screen.SetActive(true);
  lobby.stage.Frames();
  ASSERT_TRUE(lobby.IsAsked());
  EXPECT_EQ(lobby.Sent<ClanSearchReq>().Parameter->Name, "");
}

TEST_F(ClansTest, WhatIsPastedIsCutAndCountedAsItStands) {
  auto& founding = lobby.stage.Make<ClanCreateView>();
  // Puts an input button onto the name field and taps it, which opens the board. The board isn't
  // handed back, so it is looked up in the scene.
  Make<ClanInputButton>(&founding.clanNameInput->Object()).button->Tap();
  const auto name = SceneObject::FindAll<ClanNameInputBoard>().front();
  EXPECT_FALSE(name->confirmButton->IsInteractable());
  name->inputField->SetText("The Birdies of Saturday");
  name->confirmButton->Tap();
  // Twelve characters are left of the name. The space at the end is the twelfth and isn't trimmed.
  EXPECT_EQ(founding.clanNameInput->Text(), "The Birdies ");
  EXPECT_FALSE(name->IsActive());
  auto& notice = lobby.stage.Make<ClanDescInputBoard>();
  founding.options->noticeInput->CharacterLimit = 100;
  notice.Show(*founding.options->noticeInput);
  EXPECT_EQ(notice.textLength->Text(), "0/100");
  notice.inputField->SetText("Hello😀😀");
  // The two emoji add nothing to the count: 5 is the length of "Hello" alone. The 100 comes from
  // the limit of the field that the board was opened for.
  EXPECT_EQ(notice.textLength->Text(), "5/100");
}

TEST_F(ClansTest, WhoCannotPayForAClanHearsWhichMoneyHeLacks) {
  user.Gold = 0;
  user.Gem = 0;
  auto& founding = lobby.stage.Make<ClanCreateView>();
  // The name is filled in so that money is the only thing missing. Both gold and gems are at 0,
  // and the message has to speak of the coins.
  founding.clanNameInput->SetText("Birdies");
  founding.createButton->Tap();
  lobby.stage.Frames();
  EXPECT_THAT(ScreenText(popups.Object()), testing::HasSubstr(GameText("NOT_ENOUGH_COIN_MESSAGE")));
}

TEST_F(ClansTest, WhoIsThrownOutHearsOfIt) {
  user.ClanId = 9;
  ClanMainViewModel::MakeErrorPopup(Result::NotJoindClan);
  lobby.stage.Frames();
  EXPECT_THAT(ScreenText(popups.Object()), testing::HasSubstr(GameText("CLAN_KICKED_POPUP_USER_MESSAGE")));
  // The error does more than show a message: it also takes the clan from the user, and 0 stands
  // for having none.
  EXPECT_EQ(user.ClanId, 0);
}

TEST_F(ClansTest, LinesPartThoseWhoRiseAndFall) {
  // Writes the list as a short text: the rank for a clan, "^" for the line below those who rise
  // and "v" for the line above those who fall.
  const auto list = [](int clans, int rising, int staying) {
    std::vector<ClanRank> ranks;
    for (int i = 1; i <= clans; ++i) {
      ranks.emplace_back().Rank = std::int16_t(i);
    }
    std::string shown;
    for (const auto& one : ClanLeagueViewData::ListOf(ranks, rising, staying)) {
      using enum ClanLeagueViewData::State;
      shown += one->state == Clan ? std::to_string(one->clanRank.Rank) : one->state == Promotion ? "^" : "v";
    }
    return shown;
  };
  // The last argument is a rank, not a number of clans: with 2 and 4 the lines come after rank 2
  // and after rank 4. If there are fewer clans than places to rise, the line stands at the end,
  // and a list without clans has no lines.
  EXPECT_EQ(list(5, 2, 4), "12^34v5");
  EXPECT_EQ(list(2, 5, 0), "12^");
  EXPECT_EQ(list(0, 5, 3), "");
}

// An answer can't be taken back, so it needs a second tap.
TEST_F(ClansTest, WhoAsksToJoinIsLookedAtBeforeHeIsAnswered) {
  const auto clan = TheModels().SafeResolve<ClanMainViewModel>();
  user.ClanId = 9;
  ClanMainViewModel::SendGetClanInfoReq(9);
  lobby.stage.Frames();
  for (int i = 0; i < 5 && !lobby.Waiting().As<GetClanInfoReq>(); ++i) lobby.Refuse(Result::UnknownError);
  lobby.Answer<GetClanInfoRes>([&](auto& answer) {
    answer.Clan.Emplace().ClanId = answer.ClanId = 9;
    answer.Clan->MaxMember = 50;
    PinewickCommon::CompatibleClanRequireJoin request;
    request.Trophy = 310;
    request.Social.Emplace().Suid = 4;
    request.Social->Nickname = "Bo <Ace> Larsen";
    answer.RequireList = {request};
  });
  auto& requests = lobby.stage.Make<ClanJoinRequestPopupView>();
  lobby.stage.Frames();
  ASSERT_TRUE(clan->MyClanInfo());
  ASSERT_EQ(requests.scrollRect->Count(), 1);
  ClanJoinYesNoPopupView& answer = *requests.messageBoxPopup;
  EXPECT_FALSE(answer.IsActive());
  // The tap on a row only opens the question with the details of the player; the answer goes out
  // with the button in that popup.
  requests.scrollRect->Object().All<ClanJoinRequestElementCell>().front()->button->Tap();
  EXPECT_TRUE(answer.IsActive());
  // A nickname is free text. Its opening bracket is replaced so that the label shows it instead of
  // reading it as a tag, while the closing one can stay.
  EXPECT_EQ(answer.nameText->Text(), "Bo <lt>Ace> Larsen");
  EXPECT_EQ(answer.profile->trophyText->Text(), "310");
  answer.declineButton->Tap();
  lobby.stage.Frames();
  const auto sent = lobby.Sent<ClanRequireJoinAcceptReq>();
  EXPECT_EQ(sent.TargetPlayerId, 4);
  EXPECT_FALSE(sent.Accept);
}

TEST_F(ClansTest, ALeaderReachesAllThatHeCanDoAboutAMember) {
  // The host is pointed at the real content and its assets are built from there, since the card is
  // made from its template and the places of its buttons matter below.
  lobby.host.Folders.Content = "content";
  lobby.host.Assets = ::Assets(lobby.host.Folders);
  const auto clan = TheModels().SafeResolve<ClanMainViewModel>();
  user.ClanId = 9;
  ClanMainViewModel::SendGetClanInfoReq(9);
  lobby.stage.Frames();
  for (int i = 0; i < 5 && !lobby.Waiting().As<GetClanInfoReq>(); ++i) lobby.Refuse(Result::UnknownError);
  CompatibleClanMember me, other;
  me.Grade = 4, other.Grade = 2;
  // The member whose Suid is the user's own becomes Me(). With grade 4 against 2 he stands above
  // the other, whose card is opened.
  me.Social.Emplace().Suid = user.UID();
  other.Social.Emplace().Suid = 4;
  lobby.Answer<GetClanInfoRes>([&](auto& answer) {
    answer.Clan.Emplace().ClanId = answer.ClanId = 9;
    answer.MemberList = {me, other};
  });
  ASSERT_TRUE(clan->Me());
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  auto& card = Template<ClanMemberProfileView>().Make(&canvas);
  for (const auto& label : card.Object().All<Label>(true)) {
    // A long German word on the label of each button shows whether the buttons still have room
    // next to each other.
    if (label->Object().Above<Button>()) label->SetText("Zurückstufen");
  }
  // Tries a tall and a wide screen. The size is set before the card is shown, and the layout is
  // arranged before the question of reach, because that depends on where the buttons have ended
  // up.
  for (const auto& [width, height] : {std::pair(540, 960), std::pair(960, 540)}) {
    lobby.host.Facts.ScreenWidth = width;
    lobby.host.Facts.ScreenHeight = height;
    card.Show(other);
    lobby.stage.Frames();
    Layout::Arrange();
    for (const auto& button : {card.upButton, card.downButton, card.kickButton}) {
      EXPECT_TRUE(Touches::CanReach(*button)) << button->Name() << " on " << width << "x" << height;
    }
  }
}

TEST_F(ClansTest, EachClanIsShownFromItsFirstMember) {
  lobby.host.Folders.Content = "content";
  lobby.host.Assets = ::Assets(lobby.host.Folders);
  SceneObject& canvas = SceneObject::Create("Canvas");
  canvas.Add<Canvas>();
  auto& popup = Template<ClanProfilePopupView>().Make(&canvas);
  const auto show = [&](std::int64_t clan) {
    popup.Model->SetData(clan);
    lobby.stage.Frames();
    lobby.Answer<GetClanInfoRes>([&](auto& answer) {
      answer.Clan.Emplace().ClanId = clan;
      // Thirty members make the list longer than its window, so that there is something to scroll.
      answer.MemberList.Emplace(30, CompatibleClanMember());
    });
    Layout::Arrange();
  };
  show(9);
  popup.scrollRect->SetVerticalPosition(0);
  // Makes sure that the list has really moved away from its first member. Otherwise the check for
  // the second clan would hold even if nothing were reset.
  ASSERT_GT(popup.scrollRect->First(), 0);
  popup.Model->SetVisible(false);
  show(10);
  EXPECT_EQ(popup.scrollRect->First(), 0);
}

TEST_F(ClansTest, TheChestOfASeasonOpensOnceWhenItsBoardIsClosed) {
  const auto chests = TheModels().SafeResolve<OpenBoxRewardItemsViewModel>();
  std::vector<std::int32_t> grades;
  const Subscription listening =
      chests->WhenGetChest.Subscribe([&](const auto& chest) { grades.push_back(chest->Grade); });
  auto& board = lobby.stage.Make<UiClanLeagueChangeBoard>();
  ClanLeagueChangeRes answer;
  constexpr std::int32_t chest = 103;
  answer.RewardItem = PinewickCommon::RewardItem{Number(REWARD_TYPE::BOX), chest, 1};
  answer.ChestItem.Emplace().Gold.Emplace().push_back(PinewickCommon::GoldItem{50});
  board.Initialize(answer);
  // The answer has been handed to the board, but the chest must wait until the board is closed.
  EXPECT_TRUE(grades.empty());
  board.okButton->Tap();
  // The button has closed the board already; closing it a second time must not open the chest
  // again, so just one grade is expected.
  board.ClosePopup();
  EXPECT_EQ(grades, std::vector{TheTables().ChestDatas()->TryGetValue(chest)->ChestGrade});
}

TEST_F(ClansTest, TheEndOfASeasonIsAskedForAgainAfterARefusal) {
  user.ClanId = 9;
  auto& tabs = lobby.stage.Make<UiHomeMenuSelector>();
  lobby.stage.Make<UiClanMenu>();
  lobby.stage.Frames();
  while (!lobby.Waiting().As<ClanRankCheckReq>()) lobby.Refuse(Result::UnknownError);
  lobby.Answer<ClanRankCheckRes>([](auto& answer) { answer.IsSeasonChanged = true; });
  // Goes to Home and back to Event, then refuses what is waiting until the question about the end
  // of the season stands in front. If the requests run out first, it wasn't asked and the result
  // is false.
  const auto isAskedFor = [&] {
    tabs.OnMenuItemSelected(MenuType::Home);
    tabs.OnMenuItemSelected(MenuType::Event);
    lobby.stage.Frames();
    while (lobby.IsAsked() && !lobby.Waiting().As<ClanLeagueChangeReq>()) lobby.Refuse(Result::UnknownError);
    return lobby.IsAsked();
  };
  ASSERT_TRUE(isAskedFor());
  // A refusal must not count as an answer: the next visit has to ask again. Only the real answer
  // below ends the asking.
  lobby.Refuse(Result::UnknownError);
  ASSERT_TRUE(isAskedFor());
  lobby.Answer<ClanLeagueChangeRes>();
  EXPECT_FALSE(isAskedFor());
}

TEST_F(ClansTest, TheLeaguesPageTellsHowFarTheClanHasMovedSinceItsRankWasSeen) {
  user.ClanId = 9;
  // This is the rank that the player saw last. The server now tells 5, so the clan has risen by 7
  // - 5 = 2 places.
  Host<Preferences>().SetInt(UiClanMenu::GetRankKey(), 7);
  ClanRank own;
  own.ClanId = 9;
  own.Rank = 5;
  auto& page = lobby.stage.Make<UiClanLeaguePage>();
  const auto told = [&] {
    lobby.stage.Frames();
    for (int i = 0; i < 5 && !lobby.Waiting().As<ClanRanksReq>(); ++i) lobby.Refuse(Result::UnknownError);
    lobby.Answer<ClanRanksRes>([&](auto& ranks) {
      ranks.Season = 1;
      ranks.ClanRanks = {own};
    });
    lobby.stage.Frames();
    return page.Object().First<UiClanLeagueView>()->movement->Text();
  };
  EXPECT_EQ(told(), "▲2");
  // The first showing has stored rank 5 as seen, so the same answer now means no movement.
  page.SendPacket();
  EXPECT_EQ(told(), "–") << "only once";
}

TEST_F(ClansTest, TheLeaguesPageShowsWhereASeasonThatEndsOnItHasLedTheClan) {
  user.ClanId = 9;
  user.clanInfo.Emplace().LeagueGrade = 1;
  const auto& page = lobby.stage.Make<UiClanLeaguePage>();
  lobby.stage.Frames();
  while (!lobby.Waiting().As<ClanRanksReq>()) lobby.Refuse(Result::UnknownError);
  lobby.Answer<ClanRanksRes>([](auto& ranks) {
    ranks.Season = 1;
    ranks.SeasonEndRemainSec = 30;
  });
  // The season had 30 seconds left, so it ends while the page is open. The page then has to ask
  // for the clan first and for the ranks after it, since the league may have changed.
  lobby.stage.Seconds(32);
  ASSERT_TRUE(lobby.Waiting().As<GetClanInfoReq>());
  // The new league is written straight into the user's data, and the two answers carry nothing.
  // The page has to read the league again and not keep the one it was opened with.
  user.clanInfo->LeagueGrade = 2;
  lobby.Answer<GetClanInfoRes>();
  lobby.Answer<ClanRanksRes>();
  EXPECT_EQ(page.leagueName->Text(), GameText("CLAN_LEAGUE_NAME_2"));
}

TEST_F(ClansTest, TheListOfLeaguesMarksThatOfTheClan) {
  auto& popup = lobby.stage.Make<UiClanLeagueRewardPopup>();
  for (const std::int32_t league : {2, 1}) {  // the season has ended, or the player has joined another clan
    popup.SetActive(false);
    // The league changes while the popup is inactive, so it has to be read anew each time the
    // popup becomes active. In the second round a mark left over from league 2 would be found.
    user.clanInfo.Emplace().LeagueGrade = league;
    popup.SetActive(true);
    lobby.stage.Frames();
    // Joins the names of the marked rows: no mark gives an empty text and two give a longer one,
    // so the comparison fails in both cases.
    std::string marked;
    for (const auto& row : popup.leagues->Rows()) {
      const auto view = row->Object().First<UiClanLeagueInfoView>();
      if (view->frame->Sprite.Name == "today") marked += view->leagueName->Text();
    }
    EXPECT_EQ(marked, GameText("CLAN_LEAGUE_NAME_" + std::to_string(league)));
  }
}

TEST_F(ClansTest, AnInvitationAndAMailMayHaveTheSameNumber) {
  auto& box = lobby.stage.Make<UiMailBoxPopup>();
  lobby.stage.Frames();
  lobby.Answer<MailListRes>([](auto& answer) {
    Mail mail;
    mail.Seq = 1;
    mail.MailBoxTab = MailBoxTab::Normal;
    mail.ExpiredSec = 100;
    mail.Item.Emplace().Gold.Emplace().push_back(PinewickCommon::GoldItem{50});
    answer.Mails = {mail};
    mail.Seq = 2;
    answer.Mails->push_back(mail);
    PinewickCommon::ClanInvite invitation;
    // The same number as that of the first mail. The two are counted in separate lists, and taking
    // mail 1 must leave this invitation in the box.
    invitation.Seq = 1;
    invitation.ExpireDate = Time::UtcNow() + TimeSpan::FromSeconds(2.5);
    answer.ClanInviteList = {invitation};
  });
  EXPECT_EQ(box.normalRedDot->reddotNum, 3);
  ClientNetworkManager::RequestMailItemReceiveReq(2);
  lobby.stage.Frames();
  lobby.Answer<MailItemReceiveRes>([](auto& answer) { answer.Result = Result::MailNotExist; });
  EXPECT_EQ(box.normalRedDot->reddotNum, 2) << "a mail that is gone on the server leaves the box, too";
  ClientNetworkManager::RequestMailItemReceiveReq(1);
  lobby.stage.Frames();
  lobby.Answer<MailItemReceiveRes>([](auto& answer) {
    answer.MailSeq = 1;
    answer.Items.Emplace().push_back(PinewickCommon::ChestItem());
    answer.Gold = 1'234;
  });
  EXPECT_EQ(user.Gold, 1'234);
  // Mail 2 went with the error and mail 1 with its items, so what is left is the invitation with
  // number 1.
  EXPECT_EQ(box.normalRedDot->reddotNum, 1);
  lobby.stage.Seconds(3);
  EXPECT_EQ(box.normalRedDot->reddotNum, 0) << "the invitation has run out";
}

TEST_F(ClansTest, AMailGoesOnRunningOutWhileThePlayerIsInAnotherApp) {
  auto& box = lobby.stage.Make<UiMailBoxPopup>();
  lobby.stage.Frames();
  lobby.Answer<MailListRes>([](auto& answer) {
    Mail mail;
    mail.MailBoxTab = MailBoxTab::Normal;
    mail.ExpiredSec = 100;
    answer.Mails = {mail};
  });
  // The time asleep counts as well: 90 + 2 seconds leave the mail of 100 seconds in the box, and
  // 10 more take it out.
  lobby.stage.runtime.Sleep(TimeSpan::FromSeconds(90));
  lobby.stage.Seconds(2);
  EXPECT_EQ(box.normalRedDot->reddotNum, 1);
  lobby.stage.Seconds(10);
  EXPECT_EQ(box.normalRedDot->reddotNum, 0);
}

TEST_F(ClansTest, AMailThatCameWhileTheBoxWasClosedIsNew) {
  auto& box = lobby.stage.Make<UiMailBoxPopup>();
  // Answers with mails numbered from 1 to `mails`. The number of the mail itself is the counter of
  // the loop, and each pass stores a copy.
  const auto list = [&](std::int64_t mails) {
    lobby.stage.Frames();
    lobby.Answer<MailListRes>([&](auto& answer) {
      auto& sent = answer.Mails.Emplace();
      for (Mail mail; mail.Seq < mails;) {
        ++mail.Seq;
        mail.MailBoxTab = MailBoxTab::Normal;
        mail.ExpiredSec = 100;
        sent.push_back(mail);
      }
    });
    lobby.stage.Frames();
  };
  list(1);
  box.ClosePopup();
  // The second mail becomes known while the box is closed. Opening the box asks once more, and
  // although that list brings nothing unknown, mail 2 must still be marked as new and mail 1 must
  // not.
  ClientNetworkManager::RequestMailList();
  list(2);
  box.SetActive(true);
  list(2);
  std::vector<bool> marks;
  for (const auto& row : box.mailBoxScrollView->Rows()) {
    marks.push_back(row->Object().First<UiMailBoxView>()->redDotIcon->IsActive());
  }
  EXPECT_EQ(marks, (std::vector{false, true}));
}

TEST_F(ClansTest, TheMailBoxSaysThatNoNewsHasCome) {
  auto& box = lobby.stage.Make<UiMailBoxPopup>();
  box.SelectTab(UiMailBoxPopup::Tab::Notice);
  EXPECT_TRUE(box.waitMaskObject->IsActive());
}
