/*
 * Tests the clan badge, from its text form to the board where it is composed. UiClanIcon turns a
 * text of five fields, two numbers and three colours, into coloured sprite layers and back into
 * text. UiClanIconMakeBoard edits the same five values as a SelectedClanIconInfo and hands them
 * over on saving. Shapes with a price go through the buy popup and the game server first.
 */
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Clans.hpp"
#include "screens/social/UiClanIconMakeBoard.hpp"
#include "support/Lobby.hpp"

using namespace PinewickGame;

namespace {

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, white{1, 1, 1, 1};

struct UiClanIconTest : testing::Test {
  Lobby lobby;
  CommonResourceContainer& pictures = lobby.stage.Make<CommonResourceContainer>();

  UiClanIconTest() {
    // The atlas must list the sprite names before an icon is made, because the layers are looked
    // up in it by name.
    lobby.host.Assets.AddResource("UI/SpriteAtlas/ClanIconAtlas.atlas",
                                  Bytes("figure_back\nfigure_disc\nfigure_heron\nround_1\nround_2\nround_3"));
    pictures.clanIconColors.colors = {red, green};
  }
  static std::string layers(const UiClanIcon& icon) {
    std::string names;
    for (const auto& layer : icon.layerImages) names += layer->Sprite.Name + " ";
    return names;
  }
};

}  // namespace

TEST_F(UiClanIconTest, ABadgeIsDrawnFromItsTextAndWrittenBack) {
  UiClanIcon& icon = lobby.stage.Make<UiClanIcon>();
  const std::string text = "1,102,#FF0000,#00FF00,#FF4000";
  icon.InitByString(text);
  EXPECT_EQ(layers(icon), "round_1 figure_back round_2 round_3 figure_disc figure_heron ");
  // The first colour of the text tints the figure and the second one the round background, hence
  // red on layer 4 and green on layer 2.
  EXPECT_EQ(icon.layerImages[4]->Color, red);
  EXPECT_EQ(icon.layerImages[2]->Color, green);
  EXPECT_EQ(icon.GetIconString(), text);

  // A text with no, four or six fields is refused as a whole, and the badge keeps what it had.
  for (const char* damaged : {"", "2,101,#0000FF,#0000FF", "2,101,#0000FF,#0000FF,#0000FF,#0000FF"}) {
    icon.InitByString(damaged);
    EXPECT_EQ(icon.GetIconString(), text) << damaged;
  }
  // With five fields each one is judged alone: x and grass leave 1 and #00FF00 as they were, while
  // the short form #00F and the name White are understood.
  icon.InitByString("x,102,#00F,grass,White");
  EXPECT_EQ(icon.GetIconString(), "1,102,#0000FF,#00FF00,#FFFFFF");
}

TEST_F(UiClanIconTest, TheFrameFollowsTheColourThatItWasChosenFor) {
  UiClanIconMakeBoard& board = lobby.stage.Make<UiClanIconMakeBoard>();
  EXPECT_EQ(board.Composition(), (SelectedClanIconInfo{1, 101, red, red, white}));
  board.InitByString("1,102,#FF0000,#00FF00,#00FF00");
  // Frame and background were both green, so the frame turns red along with the background. A
  // frame colour that fits neither, such as #123456, becomes white.
  board.OnClickBgColor(red);
  EXPECT_EQ(board.Composition().frameColor, red);
  board.InitByString("1,102,#FF0000,#00FF00,#123456");
  EXPECT_EQ(board.Composition().frameColor, white);

  SelectedClanIconInfo saved;
  board.RegisterClanIconSaveEvent([&](const auto& badge) { saved = badge; });
  board.saveButton->Tap();
  EXPECT_EQ(saved, board.Composition());
  EXPECT_FALSE(board.IsActive());
}

TEST_F(UiClanIconTest, AShapeThatCostsSomethingIsBoughtForTheClan) {
  constexpr int lynx = 2;  // a shape that costs 100 gems
  TheUser().ClanId = 9;
  lobby.stage.Frames();
  lobby.Answer<GetBagStateRes>();  // asked for because a new clan may lend bags
  TheUser().Gem = 99;
  UiClanIconMakeBoard& board = lobby.stage.Make<UiClanIconMakeBoard>();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<GetClanItemReq>().ClanId, 9);
  // An empty list means that the clan owns no shape yet, so the tap opens the shop instead of
  // choosing the shape.
  lobby.Answer<GetClanItemRes>([](auto& answer) { answer.ItemList.Emplace(); });
  const auto tap = [&] { board.MainIcons().At(lynx)->button->Tap(); };
  tap();
  UiClanIconBuyPopup& shop = *board.uiClanIconBuyPopup;
  ASSERT_TRUE(shop.IsActive());
  EXPECT_EQ(shop.priceText->Color, red);
  // The popup is open while the gems rise from 99 to 100, so the price has to change colour
  // without being opened anew.
  TheUser().Gem = 100;
  EXPECT_EQ(shop.priceText->Color, white);
  lobby.stage.Seconds(1);
  shop.buyButton->Tap();
  lobby.stage.Frames();
  EXPECT_EQ(lobby.Sent<BuyClanItemReq>().BuyItemId, lynx);
  lobby.Answer<BuyClanItemRes>([](auto& answer) {
    answer.BuyItemId = lynx;
    answer.PriceType = PriceType::Gem;
  });
  EXPECT_FALSE(shop.IsActive());
  // The answer carries no balance; the client itself takes the price off, 100 - 100 = 0. The next
  // tap then chooses the shape, as it is now owned.
  EXPECT_EQ(TheUser().Gem, 0);
  tap();
  EXPECT_EQ(board.Composition().mainIconIdx, lynx);
}
