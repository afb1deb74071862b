#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/equipment/upgrade/EquipPicks.h"
#include "game/ui/EquipSort.h"

namespace solvane {

class EquipUpgrade;
class EquipUpgradeStatus;
class ItemIcon;
class SortFilterButtons;

struct EquipUpgradeMenuSceneInitParameter : MenuSceneInitParameter {
    // If set, the menu only displays the equipment with the id `display_id`, which the player may not own.
    // The player can't upgrade anything then.
    bool display_mode = false;
    int display_id = 0;
};

// Lists the player's equipment. The player chooses a piece to upgrade, or several to remove from all parties.
class EquipUpgradeMenuScene final : public MenuSceneBase {
public:
    // Contains the lists of equipment and their buttons. Hidden if `display_mode` is set.
    Ref<SceneObject> _selectCanvas;
    // Tells the player what to choose.
    Ref<Label> _top_label;
    Ref<EquipUpgradeList> _equipUpgradeList, _equipUpgradeMemorySoulList;
    Ref<SortFilterButtons> _sortFilterButtons;
    Ref<SceneObject> _upgradeButtonList, _removeButtonList;
    Ref<CustomButton> _memorySoulButton, _levelUpgradeButton, _exAbilityUpgradeButton, _removeButton;
    Ref<Label> _memorySoulButtonLabel;
    // Opens the gallery with the stories of all memory souls. Visible only while the menu lists memory souls.
    Ref<CustomButton> _galleryButton;
    Ref<CustomButton> _removeDecideButton, _removeCancelButton;
    Ref<EquipUpgradeStatus> _equipUpgradeStatus;
    // Visible if `display_mode` is set: switches between the equipment's initial values and its values when
    // fully upgraded.
    Ref<CustomButton> _maxUpgradeButton;
    // Visible if `display_mode` is set: `_displayPicture` shows a memory soul, and `_displayIcon` any other
    // equipment.
    Ref<Image> _displayPicture;
    Ref<ItemIcon> _displayIcon;
    Ref<EquipUpgrade> _equipUpgrade;

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    bool IsDisplay() const { return _displayId != 0; }
    Task<> Display(int equip_id);
    void ShowKind(int equip_id);
    void SetMaxUpgradeStatus(bool is_max);
    Task<> RunIntroduction();

    EquipUpgradeList& List() const;
    Task<> ChangeMode(bool is_memory, bool is_remove);
    Task<> ShowMode();
    // Reads the player's equipment again.
    void UpdateEquips();
    void ShowEquips();
    void OnClickEquipIcon(const EquipUpgradeCellData& piece);
    void ShowStatus(const EquipUpgradeCellData* piece);
    void ShowPicks();
    Task<> Upgrade(bool is_ability);
    Task<> Remove();

    int _displayId = 0;
    bool _maxUpgradeStatus = false;
    // Whether the menu lists memory souls instead of the other equipment, and whether the player picks pieces
    // to remove from parties.
    bool _isMemory = false, _isRemove = false;
    std::vector<EquipUpgradeCellData> _datas;
    EquipPicks _selectRemoveDatas;
    Own<EquipListOrder> _order;
};

}
