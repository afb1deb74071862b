#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"

namespace solvane {

class CustomButton;
class SkillPopup;
class StyleDetailSkillScrollView;
class StylePreview;
class StyleUpgradeCapUnlockCell;
class StyleUpgradeStatusAddItemCellCanvas;
struct SkillParameter;
struct StyleMasterData;

// Shows the details of a style, even if the player doesn't own the style. A button switches between the
// values of a new style and those of a fully upgraded style.
class StyleDetailMenuScene final : public MenuSceneBase {
public:
    struct InitParameter final : MenuSceneInitParameter {
        explicit InitParameter(int style) : style_id(style) {}
        int style_id;
    };

    // Shows the level, potential and awakening of a new style. `_max_upgrade_button` switches to the highest
    // possible values, and back.
    struct UpgradeInfo {
        Ref<Label> _level_num_label, _potential_num_label;
        Ref<StyleUpgradeCapUnlockCell> _stars;
        Ref<CustomButton> _max_upgrade_button;
        Ref<Image> _button_on_image;
        Ref<Label> _max_upgrade_label;
    };

    Ref<Image> _rarity_image;
    Ref<Label> _style_name_label, _character_name_label;
    Ref<StylePreview> _preview;
    Ref<StyleDetailSkillScrollView> _skill_scroll_view;
    Ref<StyleUpgradeStatusAddItemCellCanvas> _status_panel;
    UpgradeInfo _upgrade_info;

protected:
    Task<> Begin() override;

private:
    void Show(bool is_max_upgrade);

    MasterRow<StyleMasterData> _style_master_data;
    bool _is_max_upgrade = false;
};

}
