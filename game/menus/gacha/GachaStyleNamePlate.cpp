#include "game/menus/gacha/GachaStyleNamePlate.h"

#include "engine/ui/Label.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/Names.h"

namespace solvane {

void GachaStyleNamePlate::Initialize(int style_id) {
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    _has_style = bool(style);
    if (!style) return;
    const auto ui = UIManager::instance();
    _type_image->sprite = ui->GetStyleTypeIconSprite(style->style_type);
    _rarity_image->sprite = ui->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type01);
    const auto character = master->GetCharacterMaster(style);
    _character_name_label->text = character ? SystemUtility::GetCharacterName(character->name) : "";
    _style_name_label->text = SystemUtility::GetStyleName(style);
}

}
