/*
 * Fills the name tag from a style's master data and the numbers of pieces and amulets that came
 * with it. The same tag serves one style after another, so `SetData` sets its contents anew for
 * each.
 */
#include "game/menus/gacha/GachaMoveNameTag.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/IconAddresses.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void GachaMoveNameTag::SetData(int style_id, int piece_num, int amulet_num) {
    // Makes the tag transparent again after an earlier style, so `SetData` must come before
    // `PlayAnim`, not after it.
    _canvas_group->alpha = 0;
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    if (!style) return log::Error("スタイルが見つかりませんでした。 style_id:{}", style_id);
    const auto ui = UIManager::instance();
    _type_image->sprite = ui->GetStyleTypeIconSprite(style->style_type);
    _rarity_image->sprite = ui->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type02);
    // Element 0 belongs to rarity 1, so rarity 3 turns on element 2 and turns off the effect of
    // the style shown before.
    for (size_t i = 0; i < _rarity_effects.size(); ++i)
        _rarity_effects[i]->SetActive(style->rarity == int(i) + 1);
    const auto character = master->GetCharacterMaster(style);
    _style_name_label->text = SystemUtility::GetStyleName(style);
    _character_name_label->text = character ? SystemUtility::GetCharacterName(character->name) : "";
    // The pictures aren't awaited, so the texts are set without waiting for them.
    ShowPicture(_piece_texture_handle, SystemUtility::GetItemIconAddressName(style_id, ItemType::Piece),
                _piece_icon)
        .Forget();
    const auto texts = LocalizeManager::instance();
    _piece_num_label->text = texts->ToStringInteger(piece_num);
    _amulet->SetActive(amulet_num > 0);
    ShowPicture(amulet_picture_,
                SystemUtility::GetItemIconAddressName(GameDefine::ITEM_AMULET, ItemType::Amulet),
                _amulet_icon)
        .Forget();
    _amulet_num_label->text = texts->ToStringInteger(amulet_num);
}

}
