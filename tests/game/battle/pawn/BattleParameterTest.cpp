/*
 * Checks how a fighter's stats follow from base values, master table rows, equipment and active
 * status effects. Many tests are tables of cases: they build a BattleParameter or a Fighter, put
 * effects on it and compare what the getters return. The getters must reflect the effects at the
 * time of the call, so a test can add, flag or delete an effect and read the new value without
 * running a frame. Each test first creates a GameState, directly or through Dressed.
 */
#include "tests/game/battle/Fighter.h"

using namespace solvane;

namespace {

using P = BattleParameter;
using T = StatusEffectType;
using R = ReferenceStatusType;

// The critical, guard, penetration and skill resistance stats are whole percentages here, but
// their getters return fractions: cri 25 is read as 0.25 and cri_damage 150 as 1.5. resist_injured
// and resist_fear are returned as they stand, 30 and 50.
constexpr BattleStatus base = {.hp = 999,
                               .atk = 200,
                               .def = 100,
                               .cri = 25,
                               .cri_damage = 150,
                               .resist_cri_damage = 10,
                               .guard = 40,
                               .guard_penetration = 5,
                               .skill = 80,
                               .resist_skill = 20,
                               .def_penetration = 15,
                               .resist_injured = 30,
                               .resist_fear = 50,
                               .resist_knockback = 7,
                               .guard_reset_heal = 6,
                               .guard_release_heal = 12,
                               .max_guard_gauge = 300,
                               .guard_gauge_cust = 8,
                               .step_guard_gauge_cost = 20};

// A buff, and a value of the character without and with that buff.
struct BuffCase {
    T type;
    float param;
    // If true, `param` is added as it is: 200 + 35 = 235. If false, it is a share of the stat: 200
    // * 1.1 = 220. For a stat that is itself a fraction, the share is simply added, so a critical
    // ratio of 0.25 with a buff of 0.1 gives 0.35, not 0.275.
    bool fixed;
    float (P::*value)() const;
    double without, with;
    // The id of a row in ReferenceEffectMaster. Only for buffs that refer to another effect.
    int reference = 0;
};

// Rows whose `without` and `with` are equal check that an effect leaves a stat alone, as
// ReferenceGain with reference 2 does with the defence. The row for GuardPenetrationRatioFall goes
// down to exactly 0: 0.05 - 0.05.
constexpr BuffCase buffs[] = {
    {T::AttackGain, 0.1f, false, &P::GetAttackBuffContainValue, 200, 220},
    {T::AttackFall, 0.1f, false, &P::GetAttackBuffContainValue, 200, 180},
    {T::AttackGain, 35, true, &P::GetAttackBuffContainValue, 200, 235},
    {T::FieldItemAttackGain, 10, true, &P::GetAttackBuffContainValue, 200, 210},
    {T::DefenseGain, 0.5f, false, &P::GetDefBuffContainValue, 100, 150},
    {T::DefenseFall, 30, true, &P::GetDefBuffContainValue, 100, 70},
    {T::GuardBreakDefenseFall, 0.2f, false, &P::GetDefBuffContainValue, 100, 80},
    {T::FieldItemDefenseGain, 10, true, &P::GetDefBuffContainValue, 100, 110},
    {T::SkillGain, 0.25f, false, &P::GetSkillBuffContainValue, 80, 100},
    {T::SkillFall, 0.25f, false, &P::GetSkillBuffContainValue, 80, 60},
    {T::CriticalRatioGain, 0.1f, false, &P::GetCriticalRatioBuffContainValue, 0.25, 0.35},
    {T::CriticalRatioFall, 0.1f, false, &P::GetCriticalRatioBuffContainValue, 0.25, 0.15},
    {T::CriticalGain, 0.5f, false, &P::GetCriticalBuffContainValue, 1.5, 2},
    {T::CriticalFall, 0.5f, false, &P::GetCriticalBuffContainValue, 1.5, 1},
    {T::GuardGain, 0.1f, false, &P::GetGuardBuffContainValue, 0.4, 0.5},
    {T::GuardFall, 0.1f, false, &P::GetGuardBuffContainValue, 0.4, 0.3},
    {T::GuardPenetrationRatioGain, 0.1f, false, &P::GetGuardPenetrationRatioBuffContainValue, 0.05, 0.15},
    {T::GuardPenetrationRatioFall, 0.05f, false, &P::GetGuardPenetrationRatioBuffContainValue, 0.05, 0},
    {T::DefensePenetrationGain, 0.1f, false, &P::GetDefPenetrationBuffContainValue, 0.15, 0.25},
    {T::DefensePenetrationFall, 0.1f, false, &P::GetDefPenetrationBuffContainValue, 0.15, 0.05},
    {T::ResistSkillGain, 0.3f, false, &P::GetResistSkillBuffContainValue, 0.2, 0.5},
    {T::ResistSkillFall, 0.1f, false, &P::GetResistSkillBuffContainValue, 0.2, 0.1},
    {T::MoveSPeedGain, 0.2f, false, &P::GetSpeedBuffValue, 1, 1.2},
    {T::MoveSpeedFall, 0.2f, false, &P::GetSpeedBuffValue, 1, 0.8},
    {T::EventDamageGain, 0.5f, false, &P::GetEventDamageBuffValue, 1, 1.5},
    {T::MaxGuardGaugeGain, 0.1f, false, &P::GetMaxGuardGaugeBuffContainValue, 300, 330},
    {T::MaxGuardGaugeFall, 0.1f, false, &P::GetMaxGuardGaugeBuffContainValue, 300, 270},
    {T::GuardGaugeCostGain, 0.5f, false, &P::GetGuardGaugeCostBuffContainValue, 8, 12},
    {T::GuardGaugeCostFall, 0.5f, false, &P::GetGuardGaugeCostBuffContainValue, 8, 4},
    {T::GuardResetHealGain, 0.5f, false, &P::GetGuardResetHealBuffContainValue, 6, 9},
    {T::GuardResetHealFall, 0.5f, false, &P::GetGuardResetHealBuffContainValue, 6, 3},
    {T::GuardReleaseHealGain, 0.5f, false, &P::GetGuardReleaseHealBuffContainValue, 12, 18},
    {T::GuardReleaseHealFall, 0.5f, false, &P::GetGuardReleaseHealBuffContainValue, 12, 6},
    {T::StepGuardGaugeCostGain, 0.5f, false, &P::GetStepGuardGaugeCostBuffContainValue, 20, 30},
    {T::StepGuardGaugeCostFall, 0.5f, false, &P::GetStepGuardGaugeCostBuffContainValue, 20, 10},
    // Despite its name, ResistCriticalRatioGain doesn't raise the resistance to critical damage. Only
    // ReferenceGain does, if `reference` (the last column) is 19, which stands for that resistance.
    {T::ResistCriticalRatioGain, 0.3f, false, &P::GetResistCriticalBuffContainValue, 0.1, 0.1},
    {T::ReferenceGain, 0.3f, false, &P::GetResistCriticalBuffContainValue, 0.1, 0.4, 19},
    {T::ReferenceGain, 0.3f, false, &P::GetAttackBuffContainValue, 200, 260, 2},
    {T::ReferenceGain, 0.3f, false, &P::GetDefBuffContainValue, 100, 100, 2},
    {T::ReferenceFall, 0.3f, false, &P::GetDefBuffContainValue, 100, 70, 3},
    {T::ReferenceGain, 0.5f, false, &P::GetResistInjuredBuffContainValue, 30, 45, 17},
    {T::ReferenceGain, 0.5f, false, &P::GetResistRearBuffContainValue, 50, 75, 18},
    {T::ReferenceGain, 0.5f, false, &P::GetResistRearBuffContainValue, 50, 50, 17},
    // ReferenceEffectMaster has no row 404, so the effect changes nothing.
    {T::ReferenceGain, 0.5f, false, &P::GetAttackBuffContainValue, 200, 200, 404}};

// Gives ReferenceEffectMaster the rows 1 to 26, each of which refers to the effect id equal to its
// own id. So `reference` 2 leads through the row "2,1,2" to the attack, and 3 leads to the
// defence.
void SetReferenceRows() {
    std::string rows = "id,referenceStatus,referenceEffectId\n";
    for (int type = 1; type <= 26; ++type)
        rows += fmt::format("{},1,{}\n", type, type);
    SetMasterRows("ReferenceEffectMaster", rows);
}

}

TEST_CASE("each status effect changes only its own values, and only while it is active") {
    GameState state;
    SetReferenceRows();
    for (const BuffCase& buff : buffs) {
        CAPTURE(int(buff.type));
        CAPTURE(buff.reference);
        Fighter fighter(base);
        const auto value = [&] { return double((fighter.parameter.*buff.value)()); };
        CHECK(value() == doctest::Approx(buff.without));
        auto effect = fighter.AddStatusEffect({.type = buff.type,
                                               .param = buff.param,
                                               .fixed_effect = buff.fixed,
                                               .effect_value = buff.reference});
        CHECK(value() == doctest::Approx(buff.with));
        int changed = 0;
        // Reads the other getters of the table too. Rows with the same getter are skipped, as
        // their value may rightly have changed. `other.without` is what `base` gives without a
        // buff, so it is also the value to expect here.
        for (const BuffCase& other : buffs)
            changed += other.value != buff.value &&
                       double((fighter.parameter.*other.value)()) != doctest::Approx(other.without);
        // What the two reference effects change depends on their row and not on their type. The
        // table lists stats that they must leave alone in rows of its own.
        if (buff.type != T::ReferenceGain && buff.type != T::ReferenceFall) CHECK(changed == 0);
        fighter.component.DeleteStatusEffect(effect);
        CHECK(value() == doctest::Approx(buff.without));
    }
}

TEST_CASE("a character's buffed maximum HP is rounded to a whole number") {
    GameState state;
    // The expected values match a bonus that is rounded by itself, halves to the even number, and
    // then added: 499.5 becomes 500, which gives 1499, while 0.5 becomes 0 and 1.5 becomes 2.
    // Rounding the sum 1000.5 upwards would give 1001 and fail. The result may be negative, as in
    // 100 - 150 = -50, but it stops at the largest int instead of overflowing.
    const struct {
        int hp;
        float ratio, flat;
        int max;
    } cases[] = {{999, 0.5f, 0, 1499},
                 {1000, 0.0005f, 0, 1000},
                 {1000, 0.0015f, 0, 1002},
                 {100, 0, 20.4f, 120},
                 {100, 0.1f, 20, 130},
                 {100, -1.5f, 0, -50},
                 {2000000000, 5, 0, std::numeric_limits<int>::max()}};
    for (const auto& [hp, ratio, flat, max] : cases) {
        BattleParameter parameter(BattleStatus{.hp = hp});
        const auto add = [&](float param, bool fixed) {
            parameter.status_effects.push_back(std::make_shared<StatusEffect>(
                StatusEffect::Values{.type = T::MaxHpGain, .param = param, .fixed_effect = fixed}));
        };
        add(ratio, false);
        add(flat, true);
        CHECK(parameter.GetMaxHpBuffContainValue() == max);
    }
}

TEST_CASE("a fighter is dead only when its last HP gauge is empty") {
    GameState state;
    // `hp` is what is left in the current gauge. A fighter is dead if that is 0 or less and at
    // most one gauge is left, so {2, 0} and {0, 1} are both alive. Negative HP give a ratio of 0,
    // not -0.05.
    const struct {
        int gauges, hp;
        bool dead;
        float ratio;
    } cases[] = {{2, 0, false, 0},     {1, 0, true, 0},      {0, 0, true, 0},
                 {1, 1, false, 0.01f}, {0, 1, false, 0.01f}, {1, -5, true, 0}};
    for (const auto& [gauges, hp, dead, ratio] : cases) {
        BattleParameter parameter(BattleStatus{.hp = 100});
        parameter.current_hp_gauge = gauges;
        parameter.SetCurrentHp(hp);
        CHECK(parameter.IsDead() == dead);
        CHECK(parameter.GetHpRatio() == ratio);
    }
    // If an enemy's table row is empty, the maximum HP are 0. GetHpRatio must not divide by 0.
    CHECK(BattleParameter(BattleStatus()).GetHpRatio() == 0);
}

TEST_CASE("the HP callback is called on every assignment, even if the value stays the same") {
    GameState state;
    BattleParameter parameter(BattleStatus{.hp = 100});
    // Set before the callback exists, so this isn't counted. The next assignment repeats 50 and
    // still counts, and 40 makes the second call.
    parameter.SetCurrentHp(50);
    int heard = 0;
    parameter.hp_check__callback = [&] { ++heard; };
    parameter.SetCurrentHp(50);
    parameter.SetCurrentHp(40);
    CHECK(heard == 2);
    parameter.special_gauge = 30;
    // Reset assigns the HP as well, which makes the third call.
    parameter.Reset();
    CHECK(heard == 3);
    CHECK(parameter.current_hp() == 100);
    CHECK(parameter.special_gauge == 0);
}

TEST_CASE("a status effect such as swoon ends as soon as remove_flag is set") {
    GameState state;
    Fighter fighter(base);
    // A high fear_value alone is no swoon: IsSwoon() must still be false before the effect is
    // added.
    fighter.parameter.fear_value = 1000;
    const struct {
        T type;
        bool (P::*is)() const;
    } cases[] = {{T::Swoon, &P::IsSwoon}, {T::Injured, &P::IsInjured}, {T::SuperArmor, &P::IsSuperArmor}};
    for (auto [type, is] : cases) {
        CHECK_FALSE((fighter.parameter.*is)());
        auto effect = fighter.AddStatusEffect({.type = type});
        CHECK((fighter.parameter.*is)());
        if (type == T::SuperArmor) CHECK(fighter.parameter.GetResistKnockbackBuffContainValue() == 1000);
        // Nothing deletes the effect and no frame runs after this, so the getters have to pass
        // over flagged effects themselves. That is also why the resistance to knockback is back
        // from 1000 to 7 after the loop.
        effect->remove_flag = true;
        CHECK_FALSE((fighter.parameter.*is)());
    }
    CHECK(fighter.parameter.GetResistKnockbackBuffContainValue() == 7);

    CHECK_FALSE(fighter.parameter.IsInvincible());
    CHECK_FALSE(fighter.parameter.IsRevival());
    fighter.AddStatusEffect({.type = T::Invincible, .param = 1});
    fighter.AddStatusEffect({.type = T::CanRevival, .param = 1, .fixed_effect = true});
    CHECK(fighter.parameter.IsInvincible());
    CHECK(fighter.parameter.IsRevival());
}

TEST_CASE("a buff can make a character's special gauge fill faster") {
    GameState state;
    Fighter fighter(base);
    fighter.parameter.special_gauge_charge_value_dic = {{0, 3}, {5, 8}};
    fighter.parameter.team_attack_gauge_charge_value_dic = {{5, 2}};
    fighter.AddStatusEffect({.type = T::SpecialSkilIncreaseUp, .param = 0.2f});
    fighter.AddStatusEffect({.type = T::SpecialSkilIncreaseUp, .param = 1.1f});
    // The buffs are summed, added to the dictionary's value and rounded up once: 8 + 0.2 + 1.1 =
    // 9.3 gives 10, whereas rounding up each buff would give 8 + 1 + 2 = 11. A missing key counts
    // as 0 and doesn't fall back to the entry for 0: key 6 gives 1.3, and so 2. The team attack
    // gauge doesn't profit from this buff.
    CHECK(fighter.parameter.GetSpecialGaugeGainBuffContainValue(5) == 10);
    CHECK(fighter.parameter.GetSpecialGaugeGainBuffContainValue(6) == 2);
    CHECK(fighter.parameter.GetTeamAttackGaugeGainBuffContainValue(5) == 2);
    CHECK(fighter.parameter.GetTeamAttackGaugeGainBuffContainValue(0) == 0);
}

TEST_CASE("GetDamageBuffContainValue adds up only buffs of the requested types") {
    GameState state;
    Fighter fighter(base);
    fighter.AddStatusEffect({.type = T::DamageGain, .param = 0.3f});
    // This fixed amount must stay out of the sum of shares, which is 0.3 + 0.2 - 0.1 = 0.4. With
    // an empty list of gains, only the -0.1 remains.
    fighter.AddStatusEffect({.type = T::DamageGain, .param = 500, .fixed_effect = true});
    fighter.AddStatusEffect({.type = T::SkillDamageGain, .param = 0.2f});
    fighter.AddStatusEffect({.type = T::DefenseDamageGain, .param = 0.1f});
    constexpr T gains[] = {T::DamageGain, T::SkillDamageGain}, falls[] = {T::DefenseDamageGain};
    CHECK(fighter.parameter.GetDamageBuffContainValue(gains, falls) == doctest::Approx(0.4));
    CHECK(fighter.parameter.GetDamageBuffContainValue({}, falls) == doctest::Approx(-0.1));
}

namespace {

// A character whose style has the type 2, with three pieces of equipment. One piece raises the attack with
// any style. The other pieces raise the defence, one with styles of type 2 and one with styles of type 3.
struct Dressed : GameState {
    // The rows link up: style 9 belongs to 1001, which belongs to character 1, and rarity 3 has a
    // level cap of 51. Level 26 is thus halfway between 1 and 51, and a correction that runs from
    // minRevHp 0 to maxRevHp 50 is 25 there.
    Dressed() {
        SetMasterRows("CharacterMaster",
                      "characterId,minHp,maxHp,minAtk,maxAtk,spGauge\n1,100,1090,10,109,60\n");
        SetMasterRows("AnotherCharacterMaster", "anotherCharacterId,characterId,size\n1001,1,2\n");
        SetMasterRows("StyleMaster",
                      "styleId,characterId,styleType,rarity,minRevHp,maxRevHp,minRstCritical,maxRstCritical,"
                      "maximumGuardGauge,hate\n9,1001,2,3,0,50,4,20,150,12\n");
        SetMasterRows("StyleAwakeningMaster", "rarity,awakeningReleaseNum,levelCap\n3,4,51\n");
        SetMasterRows("EquipMaster",
                      "equipId,extraAbilityId1,extraAbilityConStyleType\n5,1,0\n6,2,3\n7,2,2\n");
        // Ability 1 gives 1000, which ends up as 10 percent because effect 2 isn't fixed. Ability
        // 2 gives 30 as a plain amount because effect 4 is fixed.
        SetMasterRows("ExtraAbilityMaster",
                      "extraAbilityId,effectType,minValue,maxValue\n1,2,1000,1000\n2,4,30,30\n");
        SetMasterRows("StatusEffectMaster", "statusEffectId,fixedEffect\n2,0\n4,1\n");
        for (int id : {5, 6, 7})
            style.equipments.emplace_back(NetworkPlayerObject::NetworkEquipParameter{.equip_id = id},
                                          100 + id);
    }

    GameStyleParameter style{.style_id = 9, .style_level = 26};
};

}

TEST_CASE("equipment that doesn't fit the character style gives no extra ability") {
    Dressed state;
    BattleParameter parameter(state.style,
                              BattleStatus{.hp = 500, .atk = 200, .def = 50, .max_guard_gauge = 70});
    // Three pieces are worn, but piece 6 asks for a style of type 3 and is left out. The other two
    // give 200 * 1.1 = 220 attack and 50 + 30 = 80 defence.
    CHECK(parameter.status_effects.size() == 2);
    CHECK(parameter.extra_ability_status_effects.size() == 2);
    CHECK(parameter.GetAttackBuffContainValue() == doctest::Approx(220));
    CHECK(parameter.GetDefBuffContainValue() == 80);
    CHECK(parameter.current_hp() == 500);
    CHECK(parameter.current_guard_gauge == 70);
    CHECK(parameter.hate_factor_value == 12);
    CHECK(parameter.character_size() == 2);
    CHECK(parameter.GetMaxSpecialGauge() == 60);

    // The update empties extra_ability_status_effects but neither loses nor doubles the two
    // entries of status_effects, so the bonus applies to the new attack: 300 * 1.1 = 330.
    parameter.UpdateStatus(BattleStatus{.hp = 500, .atk = 300});
    CHECK(parameter.status_effects.size() == 2);
    CHECK(parameter.extra_ability_status_effects.empty());
    CHECK(parameter.GetAttackBuffContainValue() == doctest::Approx(330));
}

TEST_CASE("another player's stats are calculated from that player's character level and style level") {
    Dressed state;
    NetworkPlayerObject::NetworkCharacterParameter peer{
        .user_name = "Aoi", .user_id = "peer", .style_id = 9, .style_level = 26, .character_level = 1};
    const BattleParameter parameter(state.style, peer);
    CHECK(parameter.user_id == "peer");
    CHECK(parameter.nick_name == "Aoi");
    // 100 HP at the character's level 1, and 25 percent more at the style's level 26.
    CHECK(parameter.GetHp() == 125);
    CHECK(parameter.current_hp() == 125);
    CHECK(parameter.status.max_guard_gauge == 150);

    // No row has the id 10. The two places that name a style are tested one at a time, first the
    // style parameter and then the peer, while the other stays at 9.
    CHECK_THROWS_AS(BattleParameter(GameStyleParameter{.style_id = 10}, peer), Error);
    peer.style_id = 10;
    CHECK_THROWS_AS(BattleParameter(state.style, peer), Error);
}

TEST_CASE("a ReferenceStatusEffect can be calculated from any stat of a character") {
    Dressed state;
    const struct {
        R type;
        // The style level moves the values that come from StyleMaster: RST_CRI_DAMAGE runs from 4
        // at level 1 to 20 at level 51, and ignores the 10 in `base`.
        int level;
        // ATK is 220 and not 200, because the equipment that fits the style counts too. RST_SKILL
        // and MAX_GUARD_GAUGE give 0 although `base` sets 20 and 300.
        double value;
    } cases[] = {{R::HP, 1, 999},
                 {R::ATK, 1, 220},
                 {R::CRI, 1, 0.25},
                 {R::CRI_DAMAGE, 1, 1.5},
                 {R::GUARD, 1, 0.4},
                 {R::SKILL, 1, 80},
                 {R::SPD, 1, 1},
                 {R::HP_CORRECTION, 1, 0},
                 {R::HP_CORRECTION, 26, 25},
                 {R::RST_CRI_DAMAGE, 1, 4},
                 {R::RST_CRI_DAMAGE, 51, 20},
                 {R::RST_SKILL, 51, 0},
                 {R::MAX_GUARD_GAUGE, 51, 0},
                 {R::None, 51, 0}};
    for (const auto& [type, level, value] : cases) {
        CAPTURE(int(type));
        state.style.style_level = level;
        CHECK(BattleParameter(state.style, base).GetStatusBuffContainValue(type) == doctest::Approx(value));
    }
}
