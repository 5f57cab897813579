/*
 * Applies TABLE_FILE once to each presentation row type, from banner texts, tips and sounds to
 * profile items and friend rewards.
 */
#include "tables/rows/Presentation.hpp"

#include "tables/TableFormat.hpp"

TABLE_FILE(TbImgText)
TABLE_FILE(TbTip)
TABLE_FILE(TbGameTip)
TABLE_FILE(TbBadword)
TABLE_FILE(TbNationList)
TABLE_FILE(TbSound)
TABLE_FILE(TbEmoticon)
TABLE_FILE(TbAiChat)
TABLE_FILE(TbLocalpush)
TABLE_FILE(TbProfilePicture)
TABLE_FILE(TbProfileLayoutItem)
TABLE_FILE(TbTutorialGuideString)
TABLE_FILE(TbFriendsRewards)
