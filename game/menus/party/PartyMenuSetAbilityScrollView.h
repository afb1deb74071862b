#pragma once

#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"

namespace solvane {

class CustomButton;
struct AbilityMasterData;

class AbilityView final : public Behaviour {
public:
    Ref<Image> _icon;
    Ref<Label> _nameLabel, _levelLabel;

    // Level 0 means that the ability isn't learned: no level is shown.
    void SetData(const MasterRow<AbilityMasterData>& ability, int level);

private:
    LatestRequest iconRequest_;
};

// An ability that belongs to a style. `parameter.level` is 0 until the player has learned the ability.
struct PartyMenuStyleAbilityCellData {
    MasterRow<AbilityMasterData> masterData;
    SkillParameter parameter;
};

class PartyMenuStyleAbilityCell final : public Behaviour {
public:
    Ref<AbilityView> _ability;
    Ref<SceneObject> _lock;
    Ref<CustomButton> _upgradeButton;
    // The button's caption; null where the caption never changes.
    Ref<Label> _upgradeLabel;

    void SetData(const PartyMenuStyleAbilityCellData& data);
    int SkillId() const { return skill_id_; }

private:
    int skill_id_ = 0;
};

// An ability slot of a party member, with the ability that is set there.
struct PartyMenuSetAbilityCellData {
    MasterRow<AbilityMasterData> masterData;
    SkillParameter parameter;
    // How often the player must have raised the character's potential (`migrate_num`) to unlock the slot; 0
    // if the slot is already unlocked.
    int releaseMigrateNum = 0;
    int slotIndex = 0;
    // Whether the upgrade button is enabled even at the highest level, where it only shows details.
    bool infobutton_forced_enabled = false;
};

class PartyMenuSetAbilityCell final : public Behaviour {
public:
    Ref<AbilityView> _ability;
    Ref<SceneObject> _empty, _release;
    Ref<Label> _releaseLabel;
    Ref<CustomButton> _button, _upgradeButton;

    void SetData(const PartyMenuSetAbilityCellData& data);
    int SkillId() const { return skill_id_; }

private:
    int skill_id_ = 0;
};

// Lists a party member's abilities: those that belong to the character's style, and those that the player has
// put into the ability slots.
class PartyMenuSetAbilityScrollView final : public Behaviour {
public:
    Ref<SceneObject> _styleAbilities, _slots;
    TemplateOf<PartyMenuStyleAbilityCell> _styleAbilityTemplate;
    TemplateOf<PartyMenuSetAbilityCell> _slotTemplate;

    // `slot_chosen` gets the index of a slot. `ability_chosen` gets the id of the ability whose upgrade
    // button was pressed.
    Callback<int> slot_chosen, ability_chosen;

    // Scrolls back to the top. Call this when another member is shown.
    void Initialize() const;
    // `slots` must be sorted by `slotIndex`.
    void UpdateData(const std::vector<PartyMenuStyleAbilityCellData>& abilities,
                    const std::vector<PartyMenuSetAbilityCellData>& slots);

private:
    std::vector<Ref<PartyMenuStyleAbilityCell>> abilityCells_;
    std::vector<Ref<PartyMenuSetAbilityCell>> slotCells_;
};

}
