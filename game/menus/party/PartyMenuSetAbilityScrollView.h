#pragma once

#include "engine/assets/Assets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"

namespace solvane {

class CustomButton;
struct AbilityMasterData;

// An ability's picture, name and level.
class AbilityView final : public Behaviour {
public:
    Ref<Image> _icon;
    Ref<Label> _nameLabel, _levelLabel;

    // Without a level when it isn't learned.
    void SetData(const MasterRow<AbilityMasterData>& ability, int level);

private:
    Latest icon_;
};

// An ability that belongs to a style. Its level is 0 until it is learned.
struct PartyMenuStyleAbilityCellData {
    MasterRow<AbilityMasterData> masterData;
    SkillParameter parameter;
};

class PartyMenuStyleAbilityCell final : public Behaviour {
public:
    Ref<AbilityView> _ability;
    Ref<SceneObject> _lock;
    Ref<CustomButton> _upgradeButton;
    // Tells what the button does; missing where that is always the same.
    Ref<Label> _upgradeLabel;

    void SetData(const PartyMenuStyleAbilityCellData& data);
    int SkillId() const { return skill_id_; }

private:
    int skill_id_ = 0;
};

// A slot of a party's member, with the ability that is set there.
struct PartyMenuSetAbilityCellData {
    MasterRow<AbilityMasterData> masterData;
    SkillParameter parameter;
    // How much potential opens it; 0 when it is open.
    int releaseMigrateNum = 0;
    int slotIndex = 0;
    // Its button can be pressed at the highest level, too.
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

// All that a member can do beside his skills.
class PartyMenuSetAbilityScrollView final : public Behaviour {
public:
    Ref<SceneObject> _styleAbilities, _slots;
    TemplateOf<PartyMenuStyleAbilityCell> _styleAbilityTemplate;
    TemplateOf<PartyMenuSetAbilityCell> _slotTemplate;

    // A slot, by its index, and an ability whose button is pressed.
    Callback<int> slot_chosen, ability_chosen;

    // For another member: it begins at its top.
    void Initialize() const;
    // Each slot stands at its index.
    void UpdateData(const std::vector<PartyMenuStyleAbilityCellData>& abilities,
                    const std::vector<PartyMenuSetAbilityCellData>& slots);

private:
    std::vector<Ref<PartyMenuStyleAbilityCell>> abilityCells_;
    std::vector<Ref<PartyMenuSetAbilityCell>> slotCells_;
};

}
