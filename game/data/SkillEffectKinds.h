#pragma once

// The values in the columns of SkillEffectMasterData.
namespace solvane::skill {

// The characters to which an effect is applied.
enum class SkillTarget : int {
    None,
    Enemy,
    Owner,
    AllyGroup,
    AllyHPLowest,
    AllyHPHalfUnder,
    AllyHPHalfUp,
    AllyEnemyDead,
    AllEnemy,
    AllBoss
};

// When a skill applies an effect.
enum class SkillEffectTiming : int { None, Use, Hit, UseAfter, Always, OwnerDead };

// How long an effect lasts: while the skill runs, for a time, for the battle, or while its condition holds.
enum class SkillEffectOccurType : int { Occurring = 1, Time, Battle, Matching };

// How many times a character can get the same effect. `AdditionLimit` sets a limit for the same moment, and
// `BattleLimit` for a whole battle. With all other values, even `NoLimit`, the character can have the effect
// only once at a time.
enum class SkillEffectAddType : int { None, OneOff, AdditionLimit, BattleLimit, NoLimit };

// The condition for an effect: an event, or a state that must hold.
enum class SkillEffectCondition : int {
    Always = 1,
    OwnerEnemyDead,
    AllyEnemyDead,
    AttackNoGuardHit,
    OwnerHPThresholdOrLess,
    OwnerHPThresholdOrMore,
    SwoonEnemyDamage,
    AllyAdvantageAttack,
    SkillHit,
    Critical,
    SupportTypeAddDamame,
    SpeedTypeAddDamame,
    PowerTypeAddDamame,
    SkillEnter,
    SPSkillEnter,
    BattleEnemyThresholdOrMore,
    BattleEnemyThresholdOrLess,
    AttackDamage,
    EnemyDamage,
    SkillDamage,
    SPSkillDamage,
    DisAdvantageDamage,
    AdvantageDamage,
    DisAdvantageEnemyDamage,
    AdvantageEnemyDamage,
    DisAdvantageDead,
    AdvantageDead,
    AllyHPThresholdOrLess,
    AttackHitEnemyHPThresholdOrMore,
    AttackHitEnemyHPThresholdOrLess,
    AllyStyleType,
    AllyNotStyleType,
    AttackGuard,
    AllyHPHeel,
    InjuredEnemyAttackDamage,
    HPLowest,
    AdvantageAttack,
    GuardBreak,
    Anger,
    Timing,
    NoDead
};
static_assert(int(SkillEffectCondition::AllyHPThresholdOrLess) == 28 &&
              int(SkillEffectCondition::NoDead) == 41);

}
