#pragma once

#include "game/battle/ui/DamageNum.h"
#include "game/data/BattleStatus.h"
#include "game/data/MasterTable.h"

namespace solvane {

class BattleController;
class BattleParameter;
class StatusEffect;
struct AnotherCharacterMasterData;
struct CharacterMasterData;
struct SkillSetMasterData;
struct StyleMasterData;
namespace Battle {
struct AngerCheck;
}

// What makes a pawn a fighter: it holds the battle state and takes the hits.
class BattleComponent final : public Behaviour {
public:
    static constexpr int MAX_DAMAGE = 99999;

    BattleComponent();
    ~BattleComponent() override;

    // Takes no damage.
    bool system_invincible_flag = false;
    std::shared_ptr<const Battle::AngerCheck> anger_check_data;

    struct Character {
        MasterRow<CharacterMasterData> character;
        MasterRow<AnotherCharacterMasterData> another_character;
        MasterRow<StyleMasterData> style;
    };
    // Takes up a state that exists already, as for a member of the party.
    void SetBattleParameter(BattleController& in_owner_controller,
                            std::shared_ptr<BattleParameter> in_battle_parameter);
    Task<> CreateBattleParameter(Ref<BattleController> in_owner, BattleStatus in_status, int in_dynamic_id,
                                 Character in_character, MasterRows<SkillSetMasterData> in_active_skills,
                                 MasterRows<SkillSetMasterData> in_passive_skills);

    // None before it was created.
    const std::shared_ptr<BattleParameter>& GetBattleParameter() const { return battle_parameter; }
    const Ref<BattleController>& GetController() const { return controller; }
    int GetDynamicId() const { return dynamic_id; }
    bool IsBattle() const;
    void PlayableUpdate(float in_delta_time);

    // What a hit, a heal or an effect over time does to HP, guard and gauges.
    struct Change {
        // Below 0 to heal.
        int damage = 0;
        DamageNum::DamageNumberType damage_num_type{};
        // 0 for a normal attack.
        int attack_type = 0;
        int effect_id = 0;
        int hit_se_id = 0;
        int hit_voice_id = 0;
        glm::vec3 hit_position = {0, 0, 0};
        int min_hp = 0;
        bool is_guard_break = false;
    };
    void Damage(const Change& change);
    void AddSpecialGauge(int in_value);
    void SkillCoolTimeGain(float in_param);
    void SkillCoolTimeFall(float in_param);

    // Status effects

    // In percent. False when chance, the effect's own limits or the character refuse it.
    bool AddStatusEffect(float in_probability, std::shared_ptr<StatusEffect> in_status_effect_data,
                         bool in_send = true);
    void DeleteStatusEffect(std::shared_ptr<StatusEffect> in_status_effect_data, bool in_send = true);
    // These go with the next step: the first with this source, all of a StatusEffect::BaseType.
    void DeleteStatusEffect(const std::string& in_guid, bool in_send = true);
    void DeleteStatusEffect(int in_type, bool is_send = true);
    void DeleteSwoonStatusEffect();

private:
    bool TakesSwoon(const StatusEffect& effect);
    void AppendStatusEffect(const std::shared_ptr<StatusEffect>& effect, bool send);
    void StatusEffectUpdate(float in_delta_time);

    std::shared_ptr<BattleParameter> battle_parameter;
    Ref<BattleController> controller;
    int dynamic_id = 0;
};

}
