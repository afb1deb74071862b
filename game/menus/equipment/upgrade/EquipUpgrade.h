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

// Where the player strengthens one piece: its level with other pieces, at its limit the limit itself, and its
// extra abilities with copies of it.
class EquipUpgrade final : public MenuPage {
public:
    enum class UpgradeState : uint8_t { Level, LimitBreak, ExtraAbility };

    // What to pick.
    Ref<Label> _guideLabel;
    Ref<SortFilterButtons> _sortFilterButtons;
    // For levels and for extra abilities. Each stays where the player has scrolled while he uses another.
    Ref<EquipUpgradeList> _materialSelectList, _exAblitymaterialSelectList, _memorySoulMaterialSelectList,
        _memorySoulCopySelectList;
    // Shown when the extra abilities can't rise further.
    Ref<SceneObject> _levelMaxLabelObject;
    Ref<EquipUpgradeLimitBreakMaterial> _equipUpgradeLimitBreakMaterial;
    Ref<EquipUpgradeStatus> _equipUpgradeStatus;
    Ref<Label> _currentManeyLabel, _remainingMoneyLabel;
    Color _normalColor = Color(1), _lackingColor = Color(1);
    // The second leads to the extra abilities, and back.
    Ref<CustomButton> _upgradeButton, _stateChangeButton;
    Ref<Label> _upgradeButtonLabel, _stateChangeButtonLabel;

    // Until the player has left it.
    Task<> Open(int64_t instance_id, bool is_ability);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    std::array<Ref<EquipUpgradeList>, 4> Lists() const;
    // None when it has gone meanwhile.
    const EquipParameter* Piece() const;
    Task<> ChangeUpgradeState(bool is_ability);
    // With all that the player has now.
    Task<> UpdateStatus();
    // Those that can be used up.
    void ShowMaterials();
    void OnClickMaterialIcon(const EquipUpgradeCellData& piece);
    // What would come of it, and whether the player can pay that.
    void ShowPlan();
    std::optional<EquipUpgradePlan> Plan() const;
    Task<> Upgrade();
    Task<bool> Connect();

    UpgradeState _upgradeState = UpgradeState::Level;
    int64_t _selectEquipInstanceId = 0;
    Ref<EquipUpgradeList> _list;
    EquipPicks _selectDatas;
    Own<EquipListOrder> _order;
    GrowthSounds sounds_;
};

}
