/*
 * Checks how status effects get their values from table rows, what they do in each update and when
 * they end. An effect is built from a row or from plain values, given to a Fighter, which becomes
 * its owner, and then updated either alone through Update or with the whole list through
 * PlayableUpdate. An effect that is over sets its own `remove_flag` during one PlayableUpdate and
 * leaves the list in the next, so several tests need one update more than the duration suggests.
 * The last tests cover the choice of subclass, copying, and conditions that look at a group of
 * characters.
 */
#include "game/battle/skill/SkillUtility.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/world/ObjectManager.h"
#include "tests/game/battle/Fighter.h"

using namespace solvane;
using skill::SkillEffectCondition;
using skill::SkillEffectOccurType;
using skill::SkillTarget;

namespace {

using Kind = StatusEffectType;
using Row = SkillEffectMasterDataBase;
using EffectRow = MasterRow<Row>;

// Builds a row whose effect has no time limit and no special condition, so that a test changes
// only the fields it is about. `value` is in hundredths of a percent for effects that work with a
// ratio: 1000 is 10 percent. Minimum and maximum are equal, so the level makes no difference.
Row Plain(Kind kind, int value) {
    Row row;
    row.id = 12;
    row.skillId = 345;
    row.statusEffectId = int(kind);
    row.minEffectValue = row.maxEffectValue = value;
    row.occurType = int(SkillEffectOccurType::Matching);
    row.condition = int(SkillEffectCondition::Always);
    return row;
}

struct TimeCase {
    SkillEffectOccurType occur;
    int shortest, longest, level;
    float time;
    bool limited, battle_only;
};

// Times in the row are tenths of a second, and level 1 gives the shortest and level 5 the longest.
// Level 3 of 20 to 100 is 60, so 6 seconds. Fractions of a second are dropped: 25 gives 2 and 95
// gives 9. A Battle effect has a time limit only if its row gives a time, and an Occurring effect
// has a time but isn't limited by it.
constexpr TimeCase times[] = {{SkillEffectOccurType::Time, 25, 95, 1, 2, true, false},
                              {SkillEffectOccurType::Time, 25, 95, 5, 9, true, false},
                              {SkillEffectOccurType::Time, 20, 100, 3, 6, true, false},
                              {SkillEffectOccurType::Battle, 0, 0, 1, 0, false, true},
                              {SkillEffectOccurType::Battle, 35, 35, 1, 3, true, true},
                              {SkillEffectOccurType::Occurring, 50, 50, 1, 5, false, false},
                              {SkillEffectOccurType::Matching, 0, 0, 1, 0, false, false}};

}

TEST_CASE("a status effect's strength and duration depend on its table row and its level") {
    GameState state;
    SetMasterRows("StatusEffectMaster", "statusEffectId,fixedEffect,directionLevel\n2,0,3\n4,1,0\n");
    for (const TimeCase& time : times) {
        Row row = Plain(Kind::AttackGain, 0);
        row.occurType = int(time.occur);
        row.minOccurTime = time.shortest;
        row.maxOccurTime = time.longest;
        const StatusEffect effect(EffectRow(row), time.level);
        CHECK(effect.time == time.time);
        CHECK(effect.time_limit == time.limited);
        CHECK(effect.is_battle_only == time.battle_only);
    }

    Row row = Plain(Kind::AttackGain, 0);
    // Level 3 lies halfway between levels 1 and 5, so the strength is 2000, which is 0.2 as a
    // ratio.
    row.minEffectValue = 1000;
    row.maxEffectValue = 3000;
    const StatusEffect effect(EffectRow(row), 3, StatusEffect::Ability);
    CHECK(effect.param == 0.2f);
    // The identifier joins the source (2 for an ability), the skill's id and the row's id.
    CHECK(effect.skill_guid == "2_345_12");
    CHECK_FALSE(effect.fixed_effect);
    CHECK(StatusEffect(EffectRow(Plain(Kind::DefenseGain, 0)), 1).fixed_effect);

    // 14 is the value for a row that sets no `directType`. A row that sets one replaces it.
    CHECK(effect.direct_type == 14);
    row.directType = 1;
    CHECK(StatusEffect(EffectRow(row), 1).direct_type == StatusEffect::DirectType::Text);
}

TEST_CASE("a buff's animation depends on the team and rank of the character who gave the buff") {
    GameState state;
    SetMasterRows("StatusEffectMaster", "statusEffectId,fixedEffect,directionLevel\n2,0,3\n");
    StatusEffect effect({.type = Kind::AttackGain});
    using Rank = StatusEffect::EnemyType;
    effect.SetDirectionCheckType(ObjectGroup::Enemy, Rank::Normal);
    // The table's level 3 is returned only if what is asked matches what was stored; otherwise the
    // result is 0. The forms with one argument compare just the rank or just the team. In the last
    // check the rank matches, but the team doesn't.
    CHECK(effect.GetBuffBuffDirectionLevel(Rank::MidBoss) == 0);
    CHECK(effect.GetBuffBuffDirectionLevel(Rank::Normal) == 3);
    CHECK(effect.GetBuffBuffDirectionLevel(ObjectGroup::Enemy) == 3);
    CHECK(effect.GetBuffBuffDirectionLevel(ObjectGroup::Player, Rank::Normal) == 0);
}

namespace {

// A test case: whether a character with `hp` HP keeps a status effect with this target and condition.
struct StayCase {
    SkillTarget target;
    SkillEffectCondition condition;
    // The condition's HP limit, in hundredths of a percent of the maximum HP: 3000 is 30 %.
    int hp_limit;
    // The character's current HP. The maximum is 100.
    int hp;
    // Whether the effect is still active after its first update.
    bool is_kept;
};

// The limits are inclusive: with 3000, a character with 30 of 100 HP keeps the effect and one with
// 31 loses it. The last three cases need a state that this test never sets, so those effects end
// at once.
constexpr StayCase stay_cases[] = {
    {SkillTarget::Owner, SkillEffectCondition::Always, 0, 1, true},
    {SkillTarget::Owner, SkillEffectCondition::OwnerHPThresholdOrLess, 3000, 30, true},
    {SkillTarget::Owner, SkillEffectCondition::OwnerHPThresholdOrLess, 3000, 31, false},
    {SkillTarget::Owner, SkillEffectCondition::OwnerHPThresholdOrMore, 8000, 80, true},
    {SkillTarget::Owner, SkillEffectCondition::OwnerHPThresholdOrMore, 8000, 79, false},
    // For these targets the limit is always half of the maximum HP. The `hp_limit` of 9000 is ignored.
    {SkillTarget::AllyHPHalfUnder, SkillEffectCondition::Always, 9000, 50, true},
    {SkillTarget::AllyHPHalfUnder, SkillEffectCondition::Always, 9000, 51, false},
    {SkillTarget::AllyHPHalfUp, SkillEffectCondition::Always, 9000, 50, true},
    {SkillTarget::AllyHPHalfUp, SkillEffectCondition::Always, 9000, 49, false},
    {SkillTarget::AllyHPLowest, SkillEffectCondition::Always, 0, 50, false},
    {SkillTarget::Owner, SkillEffectCondition::Anger, 0, 50, false},
    {SkillTarget::Owner, SkillEffectCondition::GuardBreak, 0, 50, false}};

}

TEST_CASE("a status effect ends when the condition in its table row no longer holds") {
    GameState state;
    for (const StayCase& stay : stay_cases) {
        CAPTURE(int(stay.target));
        CAPTURE(int(stay.condition));
        CAPTURE(stay.hp);
        Row row = Plain(Kind::AttackGain, 1000);
        row.target = int(stay.target);
        row.condition = int(stay.condition);
        row.condition_value = stay.hp_limit;
        const auto shared = EffectRow(row);
        Fighter fighter(BattleStatus{.hp = 100});
        fighter.parameter.SetCurrentHp(stay.hp);
        auto effect = fighter.AddStatusEffect(std::make_shared<StatusEffect>(shared, 1));
        // No time passes, so only the target and the condition can end the effect.
        effect->Update(0);
        CHECK(effect->remove_flag == !stay.is_kept);
        // Other effects read the same table row, so it must not change.
        CHECK(shared->condition_value == stay.hp_limit);
    }
}

TEST_CASE("a status effect that depends on a state, such as rage, ends when that state ends") {
    GameState state;
    const struct {
        SkillEffectCondition condition;
        SkillEffectOccurType occur;
        void (*set)(Fighter&, bool);
    } cases[] = {{SkillEffectCondition::Anger, SkillEffectOccurType::Matching,
                  [](Fighter& one, bool on) {
                      // `on` arrives as 1 or 0. Writing 0 must replace the earlier 1, since a
                      // value that was added up would never end the state.
                      one.parameter.occur_condition().SetData(SkillEffectCondition::Anger, on);
                  }},
                 {SkillEffectCondition::HPLowest, SkillEffectOccurType::Matching,
                  [](Fighter& one, bool on) {
                      one.parameter.occur_condition().SetData(SkillEffectCondition::HPLowest, on);
                  }},
                 {SkillEffectCondition::GuardBreak, SkillEffectOccurType::Matching,
                  [](Fighter& one, bool on) {
                      using Guard = BattleParameter::GuardStatusType;
                      // Guard::Reset is the status that counts as a broken guard.
                      one.parameter.guard_status_type = on ? Guard::Reset : Guard::Guard;
                  }},
                 {SkillEffectCondition::Always, SkillEffectOccurType::Battle,
                  [](Fighter& one, bool on) { one.controller->is_battle = on; }}};
    for (const auto& [condition, occur, set] : cases) {
        CAPTURE(int(condition));
        Row row = Plain(Kind::AttackGain, 1000);
        row.condition = int(condition);
        row.occurType = int(occur);
        Fighter fighter(BattleStatus{.hp = 100});
        set(fighter, true);
        auto effect = fighter.AddStatusEffect(std::make_shared<StatusEffect>(EffectRow(row), 1));
        fighter.component.PlayableUpdate(1);
        CHECK_FALSE(effect->remove_flag);
        set(fighter, false);
        // The effect notices the change in this update and flags itself, but it is still in the
        // list afterwards. The update after that removes it.
        fighter.component.PlayableUpdate(1);
        CHECK(effect->remove_flag);
        CHECK(fighter.parameter.status_effects.size() == 1);
        fighter.component.PlayableUpdate(1);
        CHECK(fighter.parameter.status_effects.empty());
    }
}

TEST_CASE("a dead character loses all status effects, unless the character can be revived") {
    GameState state;
    for (bool revival : {false, true}) {
        Fighter fighter(BattleStatus{.hp = 100});
        // Both effects are added while the character is alive, because a dead one accepts none.
        if (revival) fighter.AddStatusEffect({.type = Kind::CanRevival, .param = 1, .fixed_effect = true});
        auto effect = fighter.AddStatusEffect({.type = Kind::AttackGain, .param = 1});
        fighter.parameter.SetCurrentHp(0);
        effect->Update(0);
        CHECK(effect->remove_flag == !revival);
    }
}

TEST_CASE("a wound damages a character repeatedly, but never kills the character") {
    GameState state;
    // The damage of each hit is `part` / 10000 of `attack`, less `resistance` percent of `attack`. The damage
    // is rounded up, and is at least 1 and at most 99999.
    const struct {
        // A quarter of 1000 is 250, less 5 percent of 1000 gives 200. With 40 percent the result
        // would be negative, so it becomes 1. For an attack of 999 it is 249.75 - 49.95 = 199.8,
        // which is rounded up to 200.
        float part;
        int attack, resistance, damage;
    } cases[] = {{2500, 1000, 5, 200}, {2500, 1000, 40, 1}, {10000, 500000, 0, 99999}, {2500, 999, 5, 200}};
    for (const auto& [part, attack, resistance, damage] : cases) {
        CAPTURE(damage);
        // Two hits of 99999 still leave more than 100000 HP, so the rule that a wound can't kill
        // doesn't distort these results.
        Fighter fighter(BattleStatus{.hp = 300000, .resist_injured = resistance});
        Row row = Plain(Kind::Injured, int(part));
        row.occurType = int(SkillEffectOccurType::Time);
        row.minOccurTime = row.maxOccurTime = 50;
        fighter.AddStatusEffect(
            std::make_shared<InjuredStatusEffect>(EffectRow(row), 1, attack, 2.0f, StatusEffect::Skill));
        // Returns all HP lost so far, not just the loss in this step.
        const auto hpAfter = [&](float seconds) {
            fighter.component.PlayableUpdate(seconds);
            return 300000 - fighter.parameter.current_hp();
        };
        // The wound hits every 2 seconds and lasts 5. The steps end at 1.5, 2, 4 and 5 seconds, so
        // there are hits at 2 and 4 but none at 5, when the effect only flags itself.
        CHECK(hpAfter(1.5f) == 0);
        CHECK(hpAfter(0.5f) == damage);
        // The damage was calculated once, so the new resistance doesn't change it.
        fighter.parameter.status.resist_injured = 25;
        CHECK(hpAfter(2) == damage * 2);
        CHECK(hpAfter(1) == damage * 2);
        CHECK(fighter.parameter.status_effects[0]->remove_flag);
        fighter.component.PlayableUpdate(1);
        CHECK(fighter.parameter.status_effects.empty());
    }

    Fighter fighter(BattleStatus{.hp = 150});
    // Each hit would take 1000 of the 150 HP. The damage has to stop at 1 HP instead of being
    // skipped.
    fighter.AddStatusEffect(std::make_shared<InjuredStatusEffect>(EffectRow(Plain(Kind::Injured, 10000)), 1,
                                                                  1000, 0.5f, StatusEffect::Skill));
    fighter.component.PlayableUpdate(1);
    CHECK(fighter.parameter.current_hp() == 1);
}

namespace {

// A character with 100 HP left and an empty special gauge, which is full at 80. The maximum of 1234 HP
// includes a buff of 234.
struct Weakened : Fighter {
    Weakened() : Fighter(BattleStatus{.hp = 1000}) {
        parameter.character_master_data = MasterRow<CharacterMasterData>(CharacterMasterData{.sp_gauge = 80});
        AddStatusEffect({.type = Kind::MaxHpGain, .param = 234, .fixed_effect = true});
        // This must come after the buff, which raises the current HP along with the maximum.
        // Adding the buff is also recorded, hence the cleared calls.
        parameter.SetCurrentHp(100);
        controller->calls.clear();
    }
};

// Builds the subclass directly, because AddStatusEffect makes a plain StatusEffect out of plain
// values, and that wouldn't do the special work of these types. The 333 is the attack from which
// the healing is calculated.
std::shared_ptr<StatusEffect> Once(Kind kind, int value) {
    const auto row = EffectRow(Plain(kind, value));
    switch (kind) {
    case Kind::HPHealAttackRatio:
        return std::make_shared<HPHeelStatusEffect>(row, 1, 333);
    case Kind::TargetMaxHpHeal:
        return std::make_shared<TargetMaxHpHealStatusEffect>(row, 1);
    case Kind::SpecialSkillGaugeUp:
        return std::make_shared<SpecialSkillGaugeUpStatusEffect>(row, 1);
    default:
        return std::make_shared<SkillCoolTimeStatusEffect>(row, 1);
    }
}

}

TEST_CASE("an effect that restores HP or fills a gauge is applied only once, not in every frame") {
    GameState state;
    // Half of the attack of 333 is 166.5, so 167 HP are added to 100. Ten percent of the maximum
    // counts the buff: 123.4 of 1234 becomes 124. Eleven percent of a gauge of 80 is 8.8, which
    // becomes 9. The two very large values stop at the maximum of 1234 HP and at the full gauge of
    // 80.
    const struct {
        Kind kind;
        int value, hp, gauge;
    } cases[] = {{Kind::HPHealAttackRatio, 5000, 267, 0},
                 {Kind::HPHealAttackRatio, 1000000, 1234, 0},
                 {Kind::TargetMaxHpHeal, 1000, 224, 0},
                 {Kind::SpecialSkillGaugeUp, 1100, 100, 9},
                 {Kind::SpecialSkillGaugeUp, 20000, 100, 80}};
    for (const auto& [kind, value, hp, gauge] : cases) {
        CAPTURE(int(kind));
        Weakened fighter;
        fighter.AddStatusEffect(Once(kind, value));
        // With three frames, a repeated effect would show up as a larger sum. They also suffice to
        // remove the finished effect, so only the buff from Weakened is left in the list.
        for (int frame = 0; frame < 3; ++frame)
            fighter.component.PlayableUpdate(0.1f);
        CHECK(fighter.parameter.current_hp() == hp);
        CHECK(fighter.parameter.special_gauge == gauge);
        CHECK(fighter.parameter.status_effects.size() == 1);

        // These effects don't revive the dead.
        Weakened dead;
        auto effect = dead.AddStatusEffect(Once(kind, value));
        dead.parameter.SetCurrentHp(0);
        // The effect must flag itself without doing its work. The empty gauge below also shows
        // that adding an effect doesn't fill it yet; that happens in Update.
        effect->Update(0);
        CHECK(effect->remove_flag);
        CHECK(dead.parameter.current_hp() == 0);
        CHECK(dead.parameter.special_gauge == 0);
    }
}

TEST_CASE("a cooldown effect changes the cooldown of skills only once, not in every frame") {
    GameState state;
    for (auto [kind, call] : {std::pair(Kind::SkillCoolTimeGain, "shorter 0.3"),
                              std::pair(Kind::SkillCoolTimeFall, "longer 0.3")}) {
        Weakened fighter;
        auto effect = fighter.AddStatusEffect(Once(kind, 3000));
        // Adding the effect is recorded as well, so the record is emptied to leave only the calls
        // made by Update.
        fighter.controller->calls.clear();
        effect->Update(0);
        effect->Update(0);
        CHECK(fighter.controller->calls == std::vector<std::string>{call});
    }
}

TEST_CASE("the status effect of a field item ends when the item's time is over") {
    GameState state;
    auto& items = GameDataAccessor::instance()->game->field_buff_item_data_list;
    // Each entry holds an id, the effect's type and the time when it ends. The effect below has id
    // 2 and must follow the second entry. If it used the first, which ends at 1, it would already
    // be over at 5000.
    items = {{1, int(Kind::FieldItemMaxHpGain), 1}, {2, int(Kind::FieldItemAttackGain), 5000}};
    Fighter fighter(BattleStatus{.hp = 100, .atk = 50});
    auto effect = fighter.AddStatusEffect(std::make_shared<FieldBuffItemStatusEffect>(
        StatusEffect::Values{.type = Kind::FieldItemAttackGain, .param = 10, .fixed_effect = true, .id = 2}));
    CHECK(effect->skill_guid == "4_2");
    CHECK(fighter.parameter.GetAttackBuffContainValue() == 60);
    // The end time itself still belongs to the item's duration, so the effect ends at 5001, not at
    // 5000.
    for (auto [now, ended] : {std::pair(5000, false), std::pair(5001, true)}) {
        SetFixedGameTime(now);
        effect->Update(0);
        CHECK(effect->remove_flag == ended);
    }
    // The flag is cleared by hand, so that the next check can succeed only because the item is
    // missing from the list.
    effect->remove_flag = false;
    items.clear();
    effect->Update(0);
    CHECK(effect->remove_flag);
    SetFixedGameTime({});
}

TEST_CASE("the percentage in a ReferenceStatusEffect is rounded down to a whole number") {
    GameState state;
    SetMasterRows("ReferenceEffectMaster", "id,referenceStatus,referenceEffectId\n7,3,2\n");
    Row row = Plain(Kind::ReferenceGain, 2550);
    row.effectValue = 7;
    // The row says 25.5 percent. The half percent is dropped, and 25 percent of 200 are 50.
    const ReferenceStatusEffect effect(EffectRow(row), 1, 200);
    CHECK(effect.param == 50);
    CHECK(effect.IsInfluence(ReferenceStatusType::ATK));
    CHECK_FALSE(effect.IsInfluence(ReferenceStatusType::DEF));
    // Plain values give the percentage directly: 10 percent of 200 is 20. In a row, the same
    // percentage would be written as 1000.
    const ReferenceStatusEffect plain({.type = Kind::ReferenceFall, .param = 10, .effect_value = 7}, 200);
    CHECK(plain.param == 20);
    CHECK(plain.IsInfluence(ReferenceStatusType::ATK));
}

TEST_CASE("a status effect has the C++ class for its type, however it is created or copied") {
    using enum StatusEffectType;
    GameState state;
    SetMasterRows("ReferenceEffectMaster", "id,referenceStatus,referenceEffectId\n7,3,2\n");
    const std::map<Kind, std::type_index> classes = {
        {AttackGain, typeid(StatusEffect)},
        {SkillCoolTimeGain, typeid(SkillCoolTimeStatusEffect)},
        {SkillCoolTimeFall, typeid(SkillCoolTimeStatusEffect)},
        {HPHealAttackRatio, typeid(HPHeelStatusEffect)},
        {SpecialSkillGaugeUp, typeid(SpecialSkillGaugeUpStatusEffect)},
        {Injured, typeid(InjuredStatusEffect)},
        {ReferenceGain, typeid(ReferenceStatusEffect)},
        {ReferenceFall, typeid(ReferenceStatusEffect)},
        {TargetMaxHpHeal, typeid(TargetMaxHpHealStatusEffect)},
        {FieldItemMaxHpGain, typeid(FieldBuffItemStatusEffect)},
        {FieldItemAttackGain, typeid(FieldBuffItemStatusEffect)},
        {FieldItemDefenseGain, typeid(FieldBuffItemStatusEffect)}};
    const auto is_right = [&](const std::shared_ptr<StatusEffect>& effect) {
        // typeid has to be applied to the object, not to the pointer, to get the class that was
        // really created. A type that isn't in the map makes `at` throw, so an effect with an
        // unexpected type can't pass.
        const StatusEffect& made = *effect;
        return std::type_index(typeid(made)) == classes.at(made.status_effect_type);
    };
    for (const auto& [kind, type] : classes) {
        CAPTURE(int(kind));
        // The source is always a plain StatusEffect, so Copy must choose the class by the effect's
        // type and not by the class of the object it copies.
        CHECK(is_right(StatusEffect({.type = kind, .effect_value = 7}).Copy()));
        // CreateFieldBuffStatusEffect creates the effects of field items.
        if (type == typeid(FieldBuffItemStatusEffect)) continue;
        Row row = Plain(kind, 1000);
        // The reference effects look up this id in the table set above.
        row.effectValue = 7;
        // Creating an effect must also work without the parameters of a character.
        const BattleParameter* nobody = nullptr;
        const auto created =
            skill::SkillUtility::CreateStatusEffect(nobody, EffectRow(row), 1, StatusEffect::Skill, 1);
        CHECK(is_right(created));
        CHECK(is_right(created->Copy()));
        // Chains give no wounds.
        if (kind != Injured)
            CHECK(is_right(skill::SkillUtility::CreateStatusEffect(nobody, "", {.type = kind}, 7, 1000)));
    }
}

TEST_CASE("the copy of a status effect has the right C++ class and no owner") {
    GameState state;
    Weakened fighter;
    // AddStatusEffect creates a plain StatusEffect, which doesn't charge the gauge. CreateStatusEffect below
    // copies the effect into an object of the subclass for its type, which charges the gauge.
    auto worn = fighter.AddStatusEffect(
        {.type = Kind::SpecialSkillGaugeUp, .param = 0.5f, .id = 3, .instance_id = 44});
    worn->Update(0);
    CHECK(fighter.parameter.special_gauge == 0);
    // Set before copying, to show that a copy doesn't start out flagged for removal.
    worn->remove_flag = true;

    const auto copy = skill::SkillUtility::CreateStatusEffect(*worn);
    CHECK_FALSE(copy->owner);
    CHECK_FALSE(copy->remove_flag);
    // Without a row, the identifier is made of the source, the `instance_id` and the `id`.
    CHECK(copy->skill_guid == "0_44_3");
    CHECK(copy->master_data == worn->master_data);
    // Adding the copy gives it an owner, whose gauge it can then charge: half of 80 is 40.
    fighter.AddStatusEffect(copy)->Update(0);
    CHECK(fighter.parameter.special_gauge == 40);

    auto wound = std::make_shared<InjuredStatusEffect>(EffectRow(Plain(Kind::Injured, 10000)), 1, 30, 1.0f,
                                                       StatusEffect::Skill);
    // The copy must keep both the damage of 30 and the interval of 1 second, so one update takes
    // the character from 100 to 70 HP.
    fighter.AddStatusEffect(wound->Copy())->Update(1);
    CHECK(fighter.parameter.current_hp() == 70);
}

TEST_CASE("a skill effect can depend on the number of enemies or on the state of the allies") {
    GameState state;
    // A deque never moves its elements when it grows at the end, so references to earlier fighters
    // stay valid.
    std::deque<Fighter> fighters;
    skill::SkillUtility::Group group;
    // Three characters: a healthy and a nearly dead one of style type 1, and a dead one of type 2.
    for (auto [style, hp] : {std::pair(1, 100), std::pair(1, 20), std::pair(2, 0)}) {
        Fighter& fighter = fighters.emplace_back(BattleStatus{.hp = 100});
        StyleMasterData row;
        row.style_type = style;
        fighter.parameter.style_master_data = MasterRow<StyleMasterData>(row);
        fighter.parameter.SetCurrentHp(hp);
        fighter.controller->is_battle = true;
        group.push_back(fighter.controller);
    }
    const skill::SkillUtility::Group alone = {group[0]}, none;
    const skill::SkillUtility::Group different = {group[0], group[2]};
    // All questions are asked for the first character. Only living enemies count, so the group of
    // three has 2. The style conditions compare that character with the others: `group` has a
    // second one of type 1, `different` doesn't. AllyNotStyleType holds for a character who is
    // alone, but not for an empty group.
    const struct {
        SkillEffectCondition condition;
        // Some cases pass a braced list, which creates a temporary Group. Binding it to this
        // member while the array is initialized with braces keeps it alive as long as `cases`.
        const skill::SkillUtility::Group& group;
        // A number of enemies or an HP limit, depending on the condition. For allies, 1000000 is
        // 100 percent, unlike the 10000 used for the owner's HP: an ally with 20 of 100 HP meets
        // 200000 but not 190000. The case with `alone` fails even at 1000000, because the
        // character isn't its own ally.
        int value;
        bool holds;
    } cases[] = {{SkillEffectCondition::BattleEnemyThresholdOrMore, group, 2, true},
                 {SkillEffectCondition::BattleEnemyThresholdOrMore, group, 3, false},
                 {SkillEffectCondition::BattleEnemyThresholdOrMore, none, 0, true},
                 {SkillEffectCondition::BattleEnemyThresholdOrMore, none, 1, false},
                 {SkillEffectCondition::BattleEnemyThresholdOrLess, group, 2, true},
                 {SkillEffectCondition::BattleEnemyThresholdOrLess, group, 1, false},
                 {SkillEffectCondition::BattleEnemyThresholdOrLess, none, 0, true},
                 {SkillEffectCondition::AllyHPThresholdOrLess, {group[0], group[1]}, 200000, true},
                 {SkillEffectCondition::AllyHPThresholdOrLess, {group[0], group[1]}, 190000, false},
                 {SkillEffectCondition::AllyHPThresholdOrLess, alone, 1000000, false},
                 {SkillEffectCondition::AllyStyleType, group, 0, true},
                 {SkillEffectCondition::AllyStyleType, different, 0, false},
                 {SkillEffectCondition::AllyNotStyleType, group, 0, false},
                 {SkillEffectCondition::AllyNotStyleType, different, 0, true},
                 {SkillEffectCondition::AllyNotStyleType, alone, 0, true},
                 {SkillEffectCondition::AllyNotStyleType, none, 0, false}};
    for (const auto& test : cases) {
        CAPTURE(int(test.condition));
        CAPTURE(test.value);
        CHECK(skill::SkillUtility::IsGroupSkillEffectCondition(test.condition, &fighters[0].component,
                                                               test.group, test.value) == test.holds);
    }
}
