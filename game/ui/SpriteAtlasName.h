#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The sprite atlases of the game's 2D art. The asset of each atlas has the same name as its value here.
NAMED_ENUM(SpriteAtlasNameEnum, ADVSpriteAtlas, ArenaMenuSpriteAtlas, CommonSpriteAtlas,
           DailyQuestMenuSpriteAtlas, EventMainSpriteAtlas, EventSpriteAtlas, GachaAtlas, GemShopSpriteAtlas,
           HomeMenuSpriteAtlas, Icon_Boss_SpriteAtlas, Icon_Character_SpriteAtlas, Icon_Costume_SpriteAtlas,
           Icon_Equip_SpriteAtlas, Icon_Item_SpriteAtlas, Icon_KeyGuide_SpriteAtlas, Icon_Piece_SpriteAtlas,
           Icon_Rank_SpriteAtlas, Icon_Style_SpriteAtlas, Icon_TeamConflict_SpriteAtlas,
           Icon_TitleBanner_SpriteAtlas, ItemIconSpriteAtlas, MainAtlas, MapSpriteAtlas, MiniMapSpriteAtlas,
           PartyMenuSpriteAtlas, QuestMenuSpriteAtlas, ShopMenuSpriteAtlas, UpgradeSpriteAtlas)

}
