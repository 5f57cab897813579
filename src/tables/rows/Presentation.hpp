#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

// A banner of a match. Key is the name of an ImgFontKeys member.
struct TbImgText {
  static constexpr const char* File = "tb_IMG_Text";

  Maybe<std::string> Key;
  Maybe<std::string> Text;
  std::int32_t ImgFontType = 0;
  Maybe<std::string> ImageFileName;
  FIELDS(Key, Text, ImgFontType, ImageFileName)
};

struct TbTip {
  static constexpr const char* File = "tb_Tip";

  std::int32_t TipIdX = 0;
  std::int32_t TipType = 0;  // TbTipEx::TipType
  Maybe<std::string> TipName;
  FIELDS(TipIdX, TipType, TipName)
};

struct TbGameTip {
  static constexpr const char* File = "tb_GameTip";

  std::int32_t Id = 0;
  std::int32_t UseType = 0;        // 1 all loading screens, 2 one against one, 3 free-for-all; others for popups
  std::int32_t Rate = 0;           // weight in the random choice
  std::int32_t ForcedDisplay = 0;  // above 0: shown once to each player, in this order, before the random tips
  std::int32_t TipPageLayout = 0;  // 1 with a picture, 2 with a club
  Maybe<std::string> TipTitle;
  Maybe<std::string> TipDesc;
  Maybe<std::string> Resourse;  // picture name or club index
  FIELDS(Id, UseType, Rate, ForcedDisplay, TipPageLayout, TipTitle, TipDesc, Resourse)
};

struct TbBadword {
  static constexpr const char* File = "tb_badword";

  std::int32_t IdX = 0;
  Maybe<std::string> Text;
  FIELDS(IdX, Text)
};

struct TbNationList {
  static constexpr const char* File = "tb_Nation_list";

  std::int32_t NationIdX = 0;
  Maybe<std::string> NationCode;
  Maybe<std::string> NameKey;
  std::int32_t OpenCheck = 0;
  FIELDS(NationIdX, NationCode, NameKey, OpenCheck)
};

// A sound and its variants.
struct TbSound {
  static constexpr const char* File = "tb_sound";

  std::int32_t Index = 0;
  Maybe<std::string> StringName;
  Maybe<std::string> FileName01, FileName02, FileName03, FileName04, FileName05, FileName06;
  bool Loop = false;
  float Volume = 0;
  FIELDS(Index, StringName, FileName01, FileName02, FileName03, FileName04, FileName05, FileName06, Loop, Volume)
};

struct TbEmoticon {
  static constexpr const char* File = "tb_Emoticon";

  std::int32_t Index = 0;
  std::int32_t Type = 0;  // 0 for the bubbles of a match
  Maybe<std::string> Value;
  bool UseUi = false;
  bool AutoAnnoUnce = false;
  Maybe<std::string> Sound;
  FIELDS(Index, Type, Value, UseUi, AutoAnnoUnce, Sound)
};

// Reactions of a computer player: emoticon indexes separated by "/", and how often they are shown, in percent.
struct TbAiChat {
  static constexpr const char* File = "tb_ai_chat";

  std::int32_t Id = 0;
  std::int32_t CharacterType = 0;
  Maybe<std::string> Target;  // "USER" for the human player's shots, else for the computer player's own
  std::int32_t PlayMode = 0;
  Maybe<std::string> GameStartKey;
  std::int32_t GameStartRate = 0;
  Maybe<std::string> PerfectKey;
  std::int32_t PerfectRate = 0;
  Maybe<std::string> NiceKey;
  std::int32_t NiceRate = 0;
  Maybe<std::string> HooksliceKey;
  std::int32_t HooksliceRate = 0;
  Maybe<std::string> FairwayKey;
  std::int32_t FairwayRate = 0;
  Maybe<std::string> RoughKey;
  std::int32_t RoughRate = 0;
  Maybe<std::string> BunkerKey;
  std::int32_t BunkerRate = 0;
  Maybe<std::string> WaterhazzardKey;
  std::int32_t WaterhazzardRate = 0;
  Maybe<std::string> ObKey;
  std::int32_t ObRate = 0;
  Maybe<std::string> GreenKey;
  std::int32_t GreenRate = 0;
  Maybe<std::string> HoleinoneKey;
  std::int32_t HoleinoneRate = 0;
  Maybe<std::string> EagleKey;
  std::int32_t EagleRate = 0;
  Maybe<std::string> BirdieKey;
  std::int32_t BirdieRate = 0;
  Maybe<std::string> ParKey;
  std::int32_t ParRate = 0;
  Maybe<std::string> BogeyKey;
  std::int32_t BogeyRate = 0;
  Maybe<std::string> DoublebogeyKey;
  std::int32_t DoublebogeyRate = 0;
  FIELDS(Id, CharacterType, Target, PlayMode, GameStartKey, GameStartRate, PerfectKey, PerfectRate, NiceKey, NiceRate,
         HooksliceKey, HooksliceRate, FairwayKey, FairwayRate, RoughKey, RoughRate, BunkerKey, BunkerRate,
         WaterhazzardKey, WaterhazzardRate, ObKey, ObRate, GreenKey, GreenRate, HoleinoneKey, HoleinoneRate, EagleKey,
         EagleRate, BirdieKey, BirdieRate, ParKey, ParRate, BogeyKey, BogeyRate, DoublebogeyKey, DoublebogeyRate)
};

struct TbLocalpush {
  static constexpr const char* File = "tb_Localpush";

  std::int32_t Index = 0;
  bool PushUseCheck = false;
  std::int32_t PushType = 0;  // 2: doesn't count for the switch that stands for all reminders
  Maybe<std::string> PushTitle;
  Maybe<std::string> PushDesc;
  std::int32_t DaySendLimitCount = 0;
  std::int32_t SendDelayTime = 0;  // minutes
  FIELDS(Index, PushUseCheck, PushType, PushTitle, PushDesc, DaySendLimitCount, SendDelayTime)
};

struct TbProfilePicture {
  static constexpr const char* File = "tb_profile_picture";

  std::int32_t IdX = 0;
  std::int32_t PictureLeague = 0;  // league that unlocks the picture
  Maybe<std::string> PictureId;
  FIELDS(IdX, PictureLeague, PictureId)
};

struct TbProfileLayoutItem {
  static constexpr const char* File = "tb_profile_layout_item";

  std::int32_t Index = 0;
  Maybe<std::string> LayoutImgName;
  Maybe<std::string> LayoutTrophyBoxName;
  Maybe<std::string> EffectMatName;
  Maybe<std::string> Desc;
  FIELDS(Index, LayoutImgName, LayoutTrophyBoxName, EffectMatName, Desc)
};

struct TbTutorialGuideString {
  static constexpr const char* File = "tb_tutorial_guide_string";

  std::int32_t Index = 0;
  Maybe<std::string> StringKey;
  std::int32_t EmoticonId = 0;
  FIELDS(Index, StringKey, EmoticonId)
};

struct TbFriendsRewards {
  static constexpr const char* File = "tb_friends_rewards";

  std::int32_t Id = 0;
  std::int32_t FriendsCount = 0;
  std::int32_t RewardType = 0;  // REWARD_TYPE
  std::int32_t RewardSubtype = 0;
  std::int32_t RewardValue = 0;
  FIELDS(Id, FriendsCount, RewardType, RewardSubtype, RewardValue)
};

}  // namespace golf
