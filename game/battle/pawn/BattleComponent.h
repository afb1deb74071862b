#pragma once

#include "game/battle/pawn/AttackColliderParameter.h"
#include "game/battle/pawn/BattlePawnParticleData.h"
#include "game/battle/rules/AngerCheck.h"
#include "game/battle/ui/DamageUI.h"
#include "game/data/BattleStatus.h"
#include "game/data/MasterTable.h"
#include "game/data/StatusEffectType.h"

namespace solvane {

class AttackCollider;
class BattleController;
class BattleParameter;
class StatusEffect;
struct AnotherCharacterMasterData;
struct BattleActionData;
struct CharacterMasterData;
struct SkillSetMasterData;
struct StatusEffectDirectData;
struct StyleMasterData;

// Makes a pawn a fighter: holds the pawn's battle state, and applies and shows all hits, heals and status
// effects.
class BattleComponent final : public Behaviour {
public:
    static constexpr int MAX_DAMAGE = 99999;

    BattleComponent();
    ~BattleComponent() override;

    // Each of these flags can prevent damage: `damege_flag` while false, for example during a revival;
    // `system_invincible_flag` during scenes such as team attacks; `debug_invincible_flag` for developers.
    bool damege_flag = true;
    bool system_invincible_flag = false;
    bool debug_invincible_flag = false;
    // The maximum damage that one hit does to this character; negative for MAX_DAMAGE.
    int override_max_damage = -1;
    // A hit never lowers the HP below this value.
    int safety_hp = 0;
    // Set while a skill of this character freezes all other characters. This character's status effects don't
    // run out meanwhile.
    bool is_world_frozen = false;
    // The sound of a hit that the character blocks.
    int guard_hit_se_id = 0;
    glm::vec3 hit_pos = {0, 0, 0};
    // Decides when the enemy flies into a rage. Null for characters that never do.
    std::shared_ptr<const Battle::AngerCheck> anger_check_data;
    // `anger_current_time`: seconds until the current rage ends. A rage lasts for the time of the anger skill
    // plus the `cool_time` of `anger_check_data`.
    // `anger_cool_time`: seconds until another rage may begin. No code sets this time, so it never delays a
    // rage.
    float anger_current_time = 0;
    float anger_cool_time = 0;

    // The fighter's BattleParameter

    // Uses an existing BattleParameter, such as that of a party member.
    void SetBattleParameter(BattleController& in_owner_controller,
                            std::shared_ptr<BattleParameter> in_battle_parameter);
    struct Character {
        MasterRow<CharacterMasterData> character;
        MasterRow<AnotherCharacterMasterData> another_character;
        MasterRow<StyleMasterData> style;
    };
    Task<> CreateBattleParameter(Ref<BattleController> in_owner_controller, BattleStatus in_status,
                                 int in_dynamic_id, Character in_character,
                                 MasterRows<SkillSetMasterData> active_skill_group,
                                 MasterRows<SkillSetMasterData> passive_skill_group);
    // Null until SetBattleParameter or CreateBattleParameter is called.
    const std::shared_ptr<BattleParameter>& GetBattleParameter() const { return battle_parameter; }
    // Replaces the controller and keeps everything else, for example when the player changes to another party
    // member.
    void ChangeController(BattleController& in_owner_controller);
    const Ref<BattleController>& GetController() const { return controller; }
    int GetDynamicId() const { return dynamic_id; }
    void ClearAllSkill();
    void SetActiveSkillList(const MasterRows<SkillSetMasterData>& skill_list);
    void SetPassiveSkillList(const MasterRows<SkillSetMasterData>& skill_list);
    bool IsBattle() const;
    void PlayableUpdate(float in_delta_time);

    // Damage

    // Stores where the volume of an attack touches the character, so that the hit is shown there.
    void PlaceHit(const AttackCollider& attack, const Collider& volume);
    // Applies one hit of a skill, with the damage that has been calculated already. False if the character
    // can't be damaged now.
    bool Damage(const AttackColliderParameter& attack_parameter);
    // The changes that a hit, a heal or an effect over time makes to HP, guard and gauges.
    struct Change {
        // Negative to heal.
        int damage = 0;
        DamageNumberType damage_num_type{};
        // The SkillType of the attack, or 99 for a status effect.
        int attack_type = 0;
        int effect_id = 0;
        int hit_se_id = 0;
        int hit_voice_id = 0;
        glm::vec3 hit_position = {0, 0, 0};
        int min_hp = 0;
        bool is_guard_break = false;
    };
    void Damage(const Change& change);
    bool IsDamage() const;
    bool IsKnockBack(float knock_back) const;
    bool IsGuardBreak() const;
    // Whether the character has taken enough hits to be knocked down: more than `resist_down` hits with the
    // `attack_type` 0 (SkillType::None).
    bool IsNormalAttackDown() const { return normal_attack_damage_count > resist_down; }
    void ResetNormalAttackDamageCount() { normal_attack_damage_count = 0; }
    void AddSpecialGauge(int in_value);
    void SkillCoolTimeGain(float in_param);
    void SkillCoolTimeFall(float in_param);

    // Rage

    float GetAngerCheckCoolTime() const { return anger_check_data ? anger_check_data->cool_time : 0; }
    // Decides by chance whether the enemy flies into a rage now.
    bool AngerCheck(Battle::AngerCheck::CheckType in_check_type) const;
    bool AngerCheck(Battle::AngerCheck::CheckType in_check_type, int in_index) const;
    void RecoverAnger(float in_delta_time);

    // Status effects

    // Adds or renews a status effect with a probability of `in_probability` percent. Returns false if the
    // character didn't get the effect: by chance, because of the effect's limits, or because the character
    // is dead or resists.
    bool AddStatusEffect(float in_probability, std::shared_ptr<StatusEffect> in_status_effect_data,
                         bool in_send = true);
    void DeleteStatusEffect(std::shared_ptr<StatusEffect> in_status_effect_data, bool in_send = true);
    // These functions only flag the effects, which are removed in the next frame.
    void DeleteStatusEffect(const std::string& in_guid, bool in_send = true);
    void DeleteStatusEffect(int in_base_type, bool in_send = true);
    void DeleteSwoonStatusEffect();

    // Presentation. Empty asset keys, and sounds and voices that don't exist, are ignored.

    void PlayParticle(const std::string& in_asset_key, glm::vec3 in_hit_position, glm::quat in_rotation,
                      int in_rim_light_id);
    void PlayParticle(const std::string& in_asset_key, SceneObject& in_attach, int in_rim_light_id);
    void ParticleHide(const std::string& in_asset_key) { particles->Hide(in_asset_key); }
    void PlayHitParticle(int in_particle_id, glm::vec3 in_hit_position, glm::quat in_rotation,
                         bool is_critical);
    void PlayHitSE(glm::vec3 in_pos, int in_hit_se_id);
    void PlayHitVoise(int in_hit_voice_id);
    void PlayGuardParticle();
    void PlayGuardBreakPartice();
    void PlayGuardAnim();
    void PlayDamageUI(DamageUI::Data in_data, glm::vec3 in_hit_position);
    // SuperArmorUpdate and InvincibleParticleUpdate are called in every frame. They show or hide the aura of
    // their status effect.
    void SuperArmorUpdate();
    void InvincibleParticleUpdate();
    void SwoonHide();
    void EndAngerEffect();
    void StopAllPartice();

protected:
    void OnTriggerEnter(Collider& other) override;
    void OnRemove() override;

private:
    // A particle effect and a rim light, which are shown as long as a status effect lasts.
    struct Aura {
        std::string particle_key;
        HumanBone bone{};
        // The id of the rim light; -1 for no rim light.
        int lim_light_id = -1;
        bool is_particle_load = false;
    };
    void Initialize(BattleController& in_owner_controller);
    void TakeOverStatusEffects();
    void FillChargeTables();
    const StatusEffectDirectData* FindDirectData(StatusEffectType type) const;
    Aura FindAura(StatusEffectType type) const;
    void AuraUpdate(Aura& aura, bool active);
    BattlePawnParticleData::Look LookOf(int color_id) const;
    glm::quat GetHitparticleRotation(const AttackColliderParameter& hit) const;

    void GuardDamage(int damage);
    void ShowDamage(const Change& change);
    void ShowStatusDamage(const Change& change);
    void ShowHit(const Change& change);
    void ChangeHp(const Change& change);
    void GainGauges(int damage);

    void StatusEffectUpdate(float in_delta_time);
    bool PassesSwoonCheck(const StatusEffect& effect);
    void AppendStatusEffect(const std::shared_ptr<StatusEffect>& effect, bool send);
    void RenewStatusEffect(StatusEffect& held, const StatusEffect& renewed, bool send);
    void RecoverHp(float in_delta_time);
    void RecoverFear(float in_delta_time);
    Task<> ShowHit(int particle_id, glm::vec3 place, glm::quat rotation, bool is_critical);
    // Plays the particle effect for a hit on the guard or, with `is_break`, for a broken guard. Keeps the
    // effect's object in `slot` for the next time.
    Task<> PlayOnBody(Ref<SceneObject>* slot, bool is_break);

    static constexpr float resist_down = 5;

    std::shared_ptr<BattleParameter> battle_parameter;
    Ref<BattleController> controller;
    int dynamic_id = 0;
    int normal_attack_damage_count = 0;
    float current_normal_attack_damage_reset_time = 3;
    float current_auto_recovery_time = 0;
    float current_recovery_fear_time = 0;
    // Direction of the last hit, for its particle effect.
    glm::quat hit_rotation = {1, 0, 0, 0};
    Own<BattlePawnParticleData> particles;
    Ref<SceneObject> guard_obj, guard_Break_obj;
    Aura super_armor_aura, invincible_aura;
    std::string swoon_particle_key;
};

}
