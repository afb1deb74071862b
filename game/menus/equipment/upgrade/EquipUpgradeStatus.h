#pragma once

#include "engine/ui/Label.h"
#include "game/data/MasterTable.h"

namespace solvane {

class CharacterUpgradeStatusItemCell;
class EquipMenuSelectEquipBaseInfo;
class ExtraAbilityLevelIcon;
class Gauge;
struct EquipMasterData;
struct EquipParameter;

// Shows a piece of equipment with its stats and extra abilities, and what an upgrade would change.
class EquipUpgradeStatus final : public Behaviour {
public:
    // What the player is doing with the piece of equipment. Decides which parts of this panel are visible.
    enum class Type : uint8_t { Select, Level, ExtraAbility, LimitBreak, Detail };

    Ref<SceneObject> _mainInfoObject, _emptyLabel;
    // Only one of the two is visible, depending on the kind of equipment.
    Ref<EquipMenuSelectEquipBaseInfo> _equipUpgradeStatusBaseInfo, _equipUpgradeStatusMemorySoulBaseInfo;
    Ref<SceneObject> _expObject;
    // Two gauges, one in front of the other: the present experience, and the experience after the upgrade.
    Ref<Gauge> _currentExpGauge, _getExpGauge;
    Ref<Label> _expLabel;
    Ref<SceneObject> _parametersTop;
    // In this order: HP, attack, defence, chance of critical hits, damage of critical hits, skills.
    std::array<Ref<CharacterUpgradeStatusItemCell>, 6> _parameterViews;
    Ref<SceneObject> _extraAbilitiesInfoObject;
    std::vector<Ref<Label>> _extraAbiliryInfos;
    // The extra abilities before and after the upgrade.
    Ref<SceneObject> _extraAbilitiesTop;
    std::vector<Ref<Label>> _extraAbiliryViews, _nextExtraAbiliryViews;
    Ref<ExtraAbilityLevelIcon> _extraAbilityCurrentLevelIcon, _extraAbilityNextLevelIcon;
    Color _upgradeColor = Color(1), _gaugeColor = Color(1), _fullGaugeColor = Color(1);

    // `piece` is null if no equipment is selected.
    void UpdateStatus(const EquipParameter* piece, Type type);
    // Shows the piece's values after the upgrade beside its present values.
    void UpdateNext(const EquipParameter& next);

private:
    void ShowProgress(const EquipParameter& piece, const EquipParameter& next) const;
    void ShowParameters(const EquipParameter& piece, bool is_next) const;
    void ShowAbilities(const std::vector<Ref<Label>>& lines, int level, bool is_next) const;
    EquipMenuSelectEquipBaseInfo& BaseInfo() const;
    int MaxLevel(const EquipParameter& piece) const;

    MasterRow<EquipMasterData> _equipMasterData;
    // The equipment before the upgrade.
    std::shared_ptr<const EquipParameter> _equipParameter;
};

}
