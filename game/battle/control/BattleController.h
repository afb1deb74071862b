#pragma once

#include "engine/core/Event.h"
#include "game/battle/control/ObjectController.h"
#include "game/data/MasterTable.h"
#include "game/data/StatusEffectType.h"

namespace solvane {

class BattleComponent;
class BattleParameter;
class PawnActionStateMachine;
class StatusEffect;
struct SkillSetMasterData;

// Controls a character that can fight.
class BattleController : public ObjectController {
public:
    // Runs once, when the character dies.
    Callback<> dead_action;
    Ref<BattleComponent> battle_component;

    void Action(float in_delta_time) override;
    void StateMachineInitialize() override;
    virtual void Dead();

    void SetBattleComponent(BattleComponent& in_battle_component);
    // None before the battle state was created.
    BattleParameter* GetBattleParameter() const;
    // Puts a weapon on one of the model's bones; without a name for either there is none.
    Task<> AttachWeapon(std::string in_addressable_name, std::string in_bone_name);
    void SetAbilityUniqueID(std::string in_unique_id) { ability_unique_id = std::move(in_unique_id); }
    const std::string& GetAbilityUniqueID() const { return ability_unique_id; }
    void SetSearchColliderAcctive(bool is_active);
    Task<> RefreshSkilllist(MasterRows<SkillSetMasterData> active_skill_list,
                            MasterRows<SkillSetMasterData> passive_skill_list);
    virtual bool IsBattle() const;
    virtual void SkillCoolTimeGain(float in_param) {}
    virtual void SkillCoolTimeFall(float in_param) {}

    // How status effects show on this kind of character, and what the other players hear of them.
    virtual void AddStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                 int in_direct_type) {}
    virtual void DeleteStatusEffect(StatusEffectType in_status_effect_type, int in_effect_value,
                                    bool is_icon_visible) {}
    virtual void CashBuffDirectionLevel() {}
    virtual void SendStatusEffect(const StatusEffect& in_status_effect) {}
    virtual void SendDeleteStatusEffect(const std::string& in_skill_guid, int in_base_type) {}

protected:
    // What it does now, once a frame.
    Callback<> action_event;
    Ref<PawnActionStateMachine> state_machine;
    // Looks for targets.
    Ref<SceneObject> search_collider;
    float delta_time = 0;

private:
    std::string ability_unique_id;
};

}
