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

// A piece of equipment with all that it is worth, and what strengthening it would change.
class EquipUpgradeStatus final : public Behaviour {
public:
    // What the player is about to do with it.
    enum class Type : uint8_t { Select, Level, ExtraAbility, LimitBreak, Detail };

    Ref<SceneObject> _mainInfoObject, _emptyLabel;
    // One of them shows, by the kind of equipment.
    Ref<EquipMenuSelectEquipBaseInfo> _equipUpgradeStatusBaseInfo, _equipUpgradeStatusMemorySoulBaseInfo;
    Ref<SceneObject> _expObject;
    // Where the experience stands, in front of where it would.
    Ref<Gauge> _currentExpGauge, _getExpGauge;
    Ref<Label> _expLabel;
    Ref<SceneObject> _parametersTop;
    // HP, attack, defence, chance and damage of critical hits, skills.
    std::array<Ref<CharacterUpgradeStatusItemCell>, 6> _parameterViews;
    Ref<SceneObject> _extraAbilitiesInfoObject;
    std::vector<Ref<Label>> _extraAbiliryInfos;
    // Before and after the extra abilities rise.
    Ref<SceneObject> _extraAbilitiesTop;
    std::vector<Ref<Label>> _extraAbiliryViews, _nextExtraAbiliryViews;
    Ref<ExtraAbilityLevelIcon> _extraAbilityCurrentLevelIcon, _extraAbilityNextLevelIcon;
    Color _upgradeColor = Color(1), _gaugeColor = Color(1), _fullGaugeColor = Color(1);

    // Null for none.
    void UpdateStatus(const EquipParameter* piece, Type type);
    // What the piece would become, beside what it is.
    void UpdateNext(const EquipParameter& next);

private:
    void ShowProgress(const EquipParameter& piece, const EquipParameter& next) const;
    void ShowParameters(const EquipParameter& piece, bool is_next) const;
    void ShowAbilities(const std::vector<Ref<Label>>& lines, int level, bool is_next) const;
    EquipMenuSelectEquipBaseInfo& BaseInfo() const;
    int MaxLevel(const EquipParameter& piece) const;

    MasterRow<EquipMasterData> _equipMasterData;
    // As the player has it.
    std::shared_ptr<const EquipParameter> _equipParameter;
};

}
