/*
 * Implements the status effects that act on their owner, and copies effects into the class that
 * fits their type. Effects that act once pass through ActsNow, which uses them up before they
 * heal, fill the gauge or change cooldowns. Injuries deal damage at intervals, and field buffs
 * check in each update whether their item still applies. Healing and injuries both reach the
 * character through ChangeHp. The reference effects only calculate their param here, when they are
 * constructed.
 */
#include "game/battle/pawn/ActingStatusEffects.h"

#include "engine/core/Numbers.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"
#include "game/world/PawnObject.h"

namespace solvane {
namespace {

// Rounds 0.2 up to 1. The detour through int64_t lets SaturatingCast limit values that don't fit
// into an int.
int RoundUp(float value) { return SaturatingCast<int>(int64_t(std::ceil(double(value)))); }

// Applies damage, or heals if `damage` is negative. The damage doesn't count as an attack.
void ChangeHp(BattleComponent& owner, int damage, DamageNumberType number, HumanBone bone, int min_hp) {
    const auto pawn = owner.object().Get<PawnObject>();
    // Without a pawn or without this bone, the owner's own position is used below.
    const SceneObject* place = pawn ? pawn->GetBoneTransform(bone) : nullptr;
    owner.Damage({.damage = damage,
                  .damage_num_type = number,
                  .attack_type = 99,
                  // The sound for effects that StatusEffectData doesn't list.
                  .hit_se_id = 3,
                  .hit_voice_id = -1,
                  .hit_position = (place ? place->transform : owner.transform()).Position(),
                  .min_hp = min_hp});
}

void Heal(BattleComponent& owner, float amount) {
    // Rounded before the sign is changed, in the character's favour: 12.3 becomes -13, whereas
    // rounding -12.3 up would give -12.
    ChangeHp(owner, -RoundUp(amount), DamageNumberType::HPHeel, HumanBone::Head, 0);
}

// For effects that act only once: marks the effect as used up, and returns whether it may act now. It may not
// if it was used up before, or if the character is dead.
bool ActsNow(StatusEffect& effect) {
    if (effect.remove_flag || !effect.owner) return false;
    // Comes before the check for death, so an effect on a dead character is spent as well and
    // can't act after a revival.
    effect.RunOut();
    return !effect.owner->GetBattleParameter()->IsDead();
}

template <class Effect> std::shared_ptr<StatusEffect> CopyAs(const StatusEffect& source) {
    // If the source already has the class Effect, that class's own fields are copied too, such as
    // an injury's interval. Otherwise Effect is built from the base part alone.
    auto same = dynamic_cast<const Effect*>(&source);
    return same ? std::make_shared<Effect>(*same) : std::make_shared<Effect>(source);
}

std::shared_ptr<StatusEffect> CopyByType(const StatusEffect& source) {
    // The type decides, not the class of the source, so a plain StatusEffect becomes one that
    // acts. A new class with its own Update needs a case here; otherwise its copies become plain
    // StatusEffects and lose that behaviour.
    switch (source.status_effect_type) {
    case StatusEffectType::SkillCoolTimeGain:
    case StatusEffectType::SkillCoolTimeFall:
        return CopyAs<SkillCoolTimeStatusEffect>(source);
    case StatusEffectType::HPHealAttackRatio:
        return CopyAs<HPHeelStatusEffect>(source);
    case StatusEffectType::SpecialSkillGaugeUp:
        return CopyAs<SpecialSkillGaugeUpStatusEffect>(source);
    case StatusEffectType::Injured:
        return CopyAs<InjuredStatusEffect>(source);
    case StatusEffectType::FieldItemMaxHpGain:
    case StatusEffectType::FieldItemAttackGain:
    case StatusEffectType::FieldItemDefenseGain:
        return CopyAs<FieldBuffItemStatusEffect>(source);
    case StatusEffectType::ReferenceGain:
    case StatusEffectType::ReferenceFall:
        return CopyAs<ReferenceStatusEffect>(source);
    case StatusEffectType::TargetMaxHpHeal:
        return CopyAs<TargetMaxHpHealStatusEffect>(source);
    default:
        return CopyAs<StatusEffect>(source);
    }
}

}

std::shared_ptr<StatusEffect> StatusEffect::Copy() const {
    auto copy = CopyByType(*this);
    // Without an owner, the Update methods in this file return early, so the copy does nothing
    // until it is attached. The cleared flags let a used-up effect serve as a template.
    copy->owner = nullptr;
    copy->remove_flag = copy->has_run_out = false;
    return copy;
}

InjuredStatusEffect::InjuredStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data,
                                         int in_level, int in_attack, float in_interval,
                                         BaseType in_skill_type)
    : StatusEffect(in_master_data, in_level, in_skill_type), interval(in_interval), attaack_param(in_attack) {
}

int InjuredStatusEffect::Damage() const {
    // With a param of 0.5, a resistance of 25 and an attack of 401, this is 0.25 * 401 = 100.25,
    // so 101 damage. Resistance above param still leaves 1 damage.
    const float resistance = owner->GetBattleParameter()->GetResistInjuredBuffContainValue() / 100;
    return RoundUp(
        std::clamp((param - resistance) * float(attaack_param), 1.0f, float(BattleComponent::MAX_DAMAGE)));
}

void InjuredStatusEffect::Update(float in_delta_time) {
    if (remove_flag || !owner) return;
    if (owner->GetBattleParameter()->IsDead()) return RunOut();
    // Calculated in the first update, because it needs the owner, and then kept, so later changes
    // in resistance have no influence. 0 can mean "not calculated yet", as Damage returns at least
    // 1.
    if (damage == 0) damage = Damage();
    // Doesn't return, so damage that falls due in the last update is still dealt.
    if (time <= 0) RunOut();
    timeElapsed += in_delta_time;
    if (timeElapsed < interval) return;
    // Starts again from 0 instead of subtracting the interval, so an update deals damage at most
    // once: with an interval of 1 and a step of 2.5, the other 1.5 are dropped.
    timeElapsed = 0;
    ChangeHp(*owner, damage, DamageNumberType::Injured, HumanBone::Spine, 1);
}

// Despite its name, `SkillCoolTimeGain` shortens the character's cooldowns: it is a buff.
void SkillCoolTimeStatusEffect::Update(float) {
    if (!ActsNow(*this)) return;
    if (status_effect_type == StatusEffectType::SkillCoolTimeGain)
        owner->SkillCoolTimeFall(param);
    else
        owner->SkillCoolTimeGain(param);
}

HPHeelStatusEffect::HPHeelStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data,
                                       int in_level, int in_attack)
    : StatusEffect(in_master_data, in_level) {
    // Divided by 100 twice: an EffectValue of 15000 is 150 percent and heals 300 HP at an attack
    // of 200. The constructor below takes the percentage itself and divides once.
    param = float(in_attack) * float(EffectValue() / 100) / 100;
}

HPHeelStatusEffect::HPHeelStatusEffect(const Values& in_values, int in_attack) : StatusEffect(in_values) {
    param = float(in_attack) * in_values.param / 100;
}

void HPHeelStatusEffect::Update(float) {
    if (ActsNow(*this)) Heal(*owner, param);
}

void SpecialSkillGaugeUpStatusEffect::Update(float) {
    if (!ActsNow(*this)) return;
    // Here param is a fraction of the full gauge: 0.25 of 1000 adds 250.
    owner->AddSpecialGauge(RoundUp(param * float(owner->GetBattleParameter()->GetMaxSpecialGauge())));
}

static std::string GuidOf(int item_id) { return fmt::format("{}_{}", int(StatusEffect::FieldBuff), item_id); }

FieldBuffItemStatusEffect::FieldBuffItemStatusEffect(const Values& in_values) : StatusEffect(in_values) {
    base_type = FieldBuff;
    // Contains the item's id, so that Update can tell whether the effect still belongs to the same
    // item. Both must build the text with GuidOf.
    skill_guid = GuidOf(in_values.id);
}

void FieldBuffItemStatusEffect::Update(float) {
    if (remove_flag || !owner) return;
    const auto& items = GameDataAccessor::instance()->game->field_buff_item_data_list;
    // Searched by effect type and not by item id, so that a replacement is found and then
    // recognized by its different GUID.
    auto item = std::ranges::find(items, int(status_effect_type), &FieldBuffItem::effect_type);
    // Remove the effect if its item is gone or has expired, or if another item with the same effect has
    // replaced its item.
    remove_flag = item == items.end() || item->effect_limit < GameNowMilliseconds() ||
                  skill_guid != GuidOf(item->item_id);
}

ReferenceStatusEffect::ReferenceStatusEffect(const MasterRow<SkillEffectMasterDataBase>& in_master_data,
                                             int in_level, float in_status_param)
    : StatusEffect(in_master_data, in_level) {
    // Fixed at construction, so later changes to the referenced status don't alter it. An
    // EffectValue of 2000 and a status of 500 give 20 * 500 / 100 = 100.
    param = float(EffectValue() / 100) * in_status_param / 100;
}

ReferenceStatusEffect::ReferenceStatusEffect(const Values& in_values, float in_status_param)
    : StatusEffect(in_values) {
    param = in_values.param * in_status_param / 100;
}

TargetMaxHpHealStatusEffect::TargetMaxHpHealStatusEffect(
    const MasterRow<SkillEffectMasterDataBase>& in_master_data, int in_level)
    : StatusEffect(in_master_data, in_level) {
    // Only a percentage for now, as the maximum HP are those of the owner, who is read in Update.
    param = float(EffectValue() / 100);
}

void TargetMaxHpHealStatusEffect::Update(float) {
    if (!ActsNow(*this)) return;
    // Replaces the percentage with the amount: 10 at 3000 maximum HP becomes 300. This must happen
    // only once, which ActsNow ensures.
    param = param * float(owner->GetBattleParameter()->GetMaxHpBuffContainValue()) / 100;
    Heal(*owner, param);
}

}
