#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/equipment/upgrade/EquipPicks.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/ui/EquipSort.h"

namespace solvane {

class EquipUpgradeLimitBreakMaterial;
class EquipUpgradeStatus;
class SortFilterButtons;
struct EquipUpgradePlan;

// The page that upgrades one piece of equipment. Other pieces are used up to raise its level. Once the piece
// has reached its level limit, items raise the limit. Copies of the piece improve its extra abilities.
class EquipUpgrade final : public MenuPage {
public:
    enum class UpgradeState : uint8_t { Level, LimitBreak, ExtraAbility };

    // Tells the player which pieces to pick.
    Ref<Label> _guideLabel;
    Ref<SortFilterButtons> _sortFilterButtons;
    // The lists of equipment that the upgrade can use up: normal equipment for raising the level and for the
    // extra abilities, then memory souls for the same two purposes. Each list keeps its scroll position while
    // another one is visible.
    Ref<EquipUpgradeList> _materialSelectList, _exAblitymaterialSelectList, _memorySoulMaterialSelectList,
        _memorySoulCopySelectList;
    // Shown when the extra abilities have reached their highest level.
    Ref<SceneObject> _levelMaxLabelObject;
    Ref<EquipUpgradeLimitBreakMaterial> _equipUpgradeLimitBreakMaterial;
    Ref<EquipUpgradeStatus> _equipUpgradeStatus;
    Ref<Label> _currentManeyLabel, _remainingMoneyLabel;
    Color _normalColor = Color(1), _lackingColor = Color(1);
    // `_stateChangeButton` switches between upgrading the level and upgrading the extra abilities.
    Ref<CustomButton> _upgradeButton, _stateChangeButton;
    Ref<Label> _upgradeButtonLabel, _stateChangeButtonLabel;

    // Returns when the player has left the page.
    Task<> Open(int64_t instance_id, bool is_ability);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    std::array<Ref<EquipUpgradeList>, 4> Lists() const;
    // Returns null if the player doesn't own the piece any more.
    const EquipParameter* Piece() const;
    Task<> ChangeUpgradeState(bool is_ability);
    // Shows the piece and its materials from the current game data.
    Task<> UpdateStatus();
    // Lists the pieces that the upgrade can use up.
    void ShowMaterials();
    void OnClickMaterialIcon(const EquipUpgradeCellData& piece);
    // Shows what the upgrade would change and cost. Enables the upgrade button if the materials and the money
    // are sufficient.
    void ShowPlan();
    std::optional<EquipUpgradePlan> Plan() const;
    Task<> Upgrade();
    Task<bool> SendUpgrade();

    UpgradeState _upgradeState = UpgradeState::Level;
    int64_t _selectEquipInstanceId = 0;
    Ref<EquipUpgradeList> _list;
    EquipPicks _selectDatas;
    Own<EquipListOrder> _order;
    GrowthSounds sounds_;
};

}
