/*
 * Shows one style in either of two states, new or fully upgraded. Begin looks up the style from
 * the opening parameter, fills in what stays the same in both states, and leaves the rest to Show.
 * The upgrade button calls Show again with the opposite state, and Show passes that state on to
 * the labels, the stars, the skill list and the status panel.
 */
#include "game/menus/styles/StyleDetailMenuScene.h"

#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/styles/StyleDetailSkillScrollView.h"
#include "game/menus/styles/StylePreview.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/ui/SkillPopup.h"

namespace solvane {

Task<> StyleDetailMenuScene::Begin() {
    const auto opening = MenuManager::instance()->GetSceneInitParameter<InitParameter>();
    const auto master = MasterDataAccessor::instance();
    if (opening) _style_master_data = master->GetStyleMaster(opening->style_id);
    // This covers both a missing parameter and an unknown style id, since either one leaves the
    // row empty.
    if (!_style_master_data) {
        log::Error("StyleDetailMenuInitializeState:「InitParameter」からのデータの取得に失敗。"
                   "「StyleDetailMenuScene」を閉じます。");
        co_return Close();
    }
    co_await Prepare(KeyGuideType::StyleDetail,
                     {"Menu", "StyleName", "CharacterName", "SkillName", "AbilitySkillName"},
                     "STYLE_DETAIL_TITLE");
    const auto& style = _style_master_data;
    const auto character = master->GetCharacterMaster(style);
    _rarity_image->sprite =
        UIManager::instance()->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type01);
    _style_name_label->text = SystemUtility::GetStyleName(style);
    _character_name_label->text = character ? SystemUtility::GetCharacterName(character->name) : "";
    _preview->Show(style->style_id);
    // The skill cells must be made before the first call of Show, which sets the level of the
    // cells that exist at that time.
    _skill_scroll_view->Initialize(
        style->style_id,
        {this, [this](SkillParameter skill) {
             RunExclusive([&] { return ShowSkill(_popups, skill, "StyleDetailSkillPopup"); });
         }});
    // The flag is read when the button is pressed, so each press reverses the state that Show
    // stored last.
    _upgrade_info._max_upgrade_button->AddClickEvent({this, [this] { Show(!_is_max_upgrade); }});
    Show(false);
    Open();
}

void StyleDetailMenuScene::Show(bool is_max_upgrade) {
    _is_max_upgrade = is_max_upgrade;
    const auto master = MasterDataAccessor::instance();
    // The cap depends on the style's rarity and the awakening step. If there is no row for them,
    // the general maximum level is used.
    const auto level_cap = [&](int awakening) {
        const auto row = master->GetStyleAwakeningMaster(_style_master_data->rarity, awakening);
        return row ? row->levelCap : GameDefine::CHARACTER_MAX_LEVEL;
    };
    const auto form = master->GetAnotherCharacterMaster(_style_master_data->another_character_id());
    const int potentials = form ? int(master->GetAllPotentialReleaseMaster(form->character_id).size()) : 0;
    const int cap = level_cap(is_max_upgrade ? GameDefine::LIMIT_BREAK_MAX : 0);

    const UpgradeInfo& info = _upgrade_info;
    // Both numbers depend on the state. If the cap were 50 without awakening and 80 with all of
    // it, the label would read 1/50 for a new style and 80/80 for an upgraded one.
    info._level_num_label->text = fmt::format("{}/{}", is_max_upgrade ? cap : 1, cap);
    // Here the total is the same in both states: with 5 release rows, the label reads 1/5 and then
    // 5/5.
    info._potential_num_label->text = fmt::format("{}/{}", is_max_upgrade ? potentials : 1, potentials);
    info._stars->SetStarImage(is_max_upgrade ? GameDefine::LIMIT_BREAK_MAX : 0);
    info._button_on_image->object().SetActive(is_max_upgrade);
    info._max_upgrade_label->color = is_max_upgrade ? theme.textOnLight : theme.text;
    _skill_scroll_view->SetLevelMax(is_max_upgrade);
    _status_panel->SetParameterData(_style_master_data->style_id,
                                    is_max_upgrade ? GameDefine::CHARACTER_MAX_LEVEL : 1);
}

}
