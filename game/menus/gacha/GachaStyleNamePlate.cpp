/*
 * Fills a plate from a style's master data and opens that style's details on a press. Initialize
 * stores the id, or 0 for a style that isn't found, and this id drives the rest: SetActive keeps
 * the plate hidden for 0, OnStart derives the button's state from it, and the press handler passes
 * it on.
 */
#include "game/menus/gacha/GachaStyleNamePlate.h"

#include "engine/ui/Label.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/styles/StyleDetailMenuScene.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void GachaStyleNamePlate::Initialize(int style_id) {
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    _style_id = style ? style_id : 0;
    _info_button->interactable = bool(style);
    // The old images and names remain for an unknown style; the 0 stored above keeps SetActive
    // from showing them.
    if (!style) return;
    const auto ui = UIManager::instance();
    _type_image->sprite = ui->GetStyleTypeIconSprite(style->style_type);
    _rarity_image->sprite = ui->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type01);
    const auto character = master->GetCharacterMaster(style);
    _character_name_label->text = character ? SystemUtility::GetCharacterName(character->name) : "";
    _style_name_label->text = SystemUtility::GetStyleName(style);
}

void GachaStyleNamePlate::OnStart() {
    // Disable the button until a style is shown.
    _info_button->interactable = _style_id != 0;
    _info_button->AddClickEvent({this, [this] {
                                     // Ignore the press while the page is busy, e.g. with a gacha draw.
                                     const auto page = object().GetInParents<MenuPage>();
                                     // A plate outside a MenuPage has no page to ask, so its
                                     // presses go through.
                                     if (page && page->IsBusy()) return;
                                     task_.Do([this] { return OpenStyleDetailMenu(); });
                                 }});
}

Task<> GachaStyleNamePlate::OpenStyleDetailMenu() const {
    co_await MenuManager::instance()->ShowMenuModal(
        MenuScene::StyleDetail, std::make_shared<StyleDetailMenuScene::InitParameter>(_style_id));
}

}
