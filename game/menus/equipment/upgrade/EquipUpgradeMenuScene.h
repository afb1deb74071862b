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
    // Only shows this kind of equipment, which the player may not have.
    bool display_mode = false;
    int display_id = 0;
};

// All equipment of the player, of which he chooses a piece to strengthen, or several to take off all parties.
class EquipUpgradeMenuScene final : public MenuSceneBase {
public:
    // What there is beside the status.
    Ref<SceneObject> _selectCanvas;
    // What to choose.
    Ref<Label> _top_label;
    Ref<EquipUpgradeList> _equipUpgradeList, _equipUpgradeMemorySoulList;
    Ref<SortFilterButtons> _sortFilterButtons;
    Ref<SceneObject> _upgradeButtonList, _removeButtonList;
    Ref<CustomButton> _memorySoulButton, _levelUpgradeButton, _exAbilityUpgradeButton, _removeButton;
    Ref<Label> _memorySoulButtonLabel;
    // Among memory souls only: to the stories of all of them.
    Ref<CustomButton> _galleryButton;
    Ref<CustomButton> _removeDecideButton, _removeCancelButton;
    Ref<EquipUpgradeStatus> _equipUpgradeStatus;
    // Shows what the kind of equipment can become.
    Ref<CustomButton> _maxUpgradeButton;
    // Shows a memory soul's picture, or a soul's icon on a panel.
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
    Task<> Welcome();

    EquipUpgradeList& List() const;
    Task<> ChangeMode(bool is_memory, bool is_remove);
    Task<> ShowMode();
    // As they are now.
    void UpdateEquips();
    void ShowEquips();
    void OnClickEquipIcon(const EquipUpgradeCellData& piece);
    void ShowStatus(const EquipUpgradeCellData* piece);
    void ShowPicks();
    Task<> Upgrade(bool is_ability);
    Task<> Remove();

    int _displayId = 0;
    bool _maxUpgradeStatus = false;
    // Of memory souls, and to take pieces off.
    bool _isMemory = false, _isRemove = false;
    std::vector<EquipUpgradeCellData> _datas;
    EquipPicks _selectRemoveDatas;
    Own<EquipListOrder> _order;
};

}
