/*
 * Checks how OccurCondition records battle events. One SetData call feeds two records: GetData
 * reads the one for skills, and the methods that end in ForAbility read the other. The two are
 * cleared by separate calls, so a reset for skills must leave the values for abilities alone.
 */
#include "game/battle/pawn/OccurCondition.h"

using namespace solvane;
using Happened = OccurCondition::Kind;

TEST_CASE("skill conditions count all enemies defeated so far") {
    OccurCondition conditions;
    const struct {
        Happened kind;
        int before, once, twice;
    } cases[] = {{Happened::OwnerEnemyDead, 0, 2, 4},
                 {Happened::AllyEnemyDead, 0, 2, 4},
                 {Happened::AttackGuard, 0, 2, 2},
                 {Happened::Always, 1, 2, 2},
                 {Happened::NoDead, 1, 2, 2}};
    // Both calls pass 2, so a kind that adds up ends at 4, while one that keeps the latest value
    // stays at 2.
    for (const auto& [kind, before, once, twice] : cases) {
        CHECK(conditions.GetData(kind) == before);
        conditions.SetData(kind, 2);
        CHECK(conditions.GetData(kind) == once);
        conditions.SetData(kind, 2);
        CHECK(conditions.GetData(kind) == twice);
        CHECK(conditions.GetDataForAbility(kind) == twice);
    }
}

TEST_CASE("battle events are recorded separately for skills and for abilities") {
    OccurCondition conditions;
    for (Happened kind : {Happened::AttackGuard, Happened::SkillHit, Happened::Anger, Happened::NoDead})
        conditions.SetData(kind, 1);
    // Both ratios must be remembered: 0.5 decides the OrLess checks and 0.8 the OrMore checks.
    conditions.SetHitEnemyHPRatio(0.8f);
    conditions.SetHitEnemyHPRatio(0.5f);
    CHECK(conditions.IsHitEnemyHPRatioOrLess(0.5f));
    CHECK_FALSE(conditions.IsHitEnemyHPRatioOrLess(0.4f));
    CHECK(conditions.IsHitEnemyHPRatioOrMore(0.8f));
    CHECK_FALSE(conditions.IsHitEnemyHPRatioOrMore(0.9f));

    conditions.ResetData(Happened::SkillHit);
    CHECK(conditions.GetData(Happened::SkillHit) == 0);
    CHECK(conditions.GetDataForAbility(Happened::SkillHit) == 1);
    conditions.ResetData();
    CHECK(conditions.GetData(Happened::AttackGuard) == 0);
    // Anger and NoDead survive the full reset, unlike AttackGuard.
    CHECK(conditions.GetData(Happened::Anger) == 1);
    CHECK(conditions.GetData(Happened::NoDead) == 1);
    // Without a recorded hit, even a limit of 1 isn't met.
    CHECK_FALSE(conditions.IsHitEnemyHPRatioOrLess(1));
    CHECK(conditions.IsHitEnemyHPRatioOrLessForAbility(0.5f));
    CHECK(conditions.GetDataForAbility(Happened::AttackGuard) == 1);
    conditions.ResetDataForAbility();
    CHECK(conditions.GetDataForAbility(Happened::AttackGuard) == 0);
    CHECK_FALSE(conditions.IsHitEnemyHPRatioOrMoreForAbility(0));
}
