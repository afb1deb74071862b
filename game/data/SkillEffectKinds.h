#pragma once

// What the columns of a skill effect mean.
namespace solvane::skill {

// Whom an effect reaches.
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

// When a skill gives it.
enum class SkillEffectTiming : int { None, Use, Hit, UseAfter, Always, OwnerDead };

// How long it stays: while the skill runs, for a time, for the battle, or while its condition holds.
enum class SkillEffectOccurType : int { Occurring = 1, Time, Battle, Matching };

// How often a character can have it.
enum class SkillEffectAddType : int { None, OneOff, AdditionLimit, BattleLimit, NoLimit };

// What must have happened, or must hold.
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
