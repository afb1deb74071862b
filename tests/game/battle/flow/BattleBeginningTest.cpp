/*
 * Plays whole group battles from a starter placed in the field, and checks what happens around
 * them: the announcement, the buffs and minimum HP given at the start, music and sounds, and the
 * records written at the end. A case first prepares its inputs, such as the current quest, master
 * rows or the starter's settings, because the start of the battle turns them into the state that
 * is checked. Then it starts the battle, kills the enemies by id where it needs a victory, and
 * waits for the result. Quest, party and reports live in shared game data, which the helpers here
 * write to and the checks read from.
 */
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "engine/input/Input.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/battle/flow/PartyBuffs.h"
#include "game/battle/flow/SceneContexts.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "game/core/SoundManager.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/SkillRows.h"
#include "game/ui/TipsType.h"
#include "tests/support/PlacedBattle.h"

using namespace solvane;

namespace {

using GroupPlace = PlacedBattle<GroupBattleContextComponent>;

// The quest is written to two places, since the list holds the type and step while the game data
// hold only the id. Assigning the list drops earlier entries, so the given quest is the sole
// current one.
void SetCurrentQuest(int quest_id, QuestTypes type, int step) {
    const auto data = GameDataAccessor::instance();
    data->system->current_quest = {{quest_id, int(type), step, 0}};
    data->game->quest_id = quest_id;
}

// The effect's value, where 1 is 100 %. None if the character doesn't have the effect.
std::optional<float> Effect(const BattleParameter& member, const std::string& guid) {
    // The first effect with this guid counts. The result is an optional so that CHECK_FALSE tests
    // whether the effect is absent, which a plain 0 could not tell apart from an effect without
    // strength.
    for (const auto& effect : member.status_effects)
        if (effect->skill_guid == guid) return effect->param;
    return {};
}

}

TEST_CASE("before the first battle after the tutorial, a banner announces automatic battle") {
    GroupPlace game({501});
    PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
    Input::ConnectGamepad(true);
    // This is a reference, so the later check reads the flag as it is at that moment and not as it
    // was before the start.
    const bool& is_auto = game.Temp().is_auto_battle;
    const auto banner = [] { return Game::Find<OpeningMessageUI>(); };
    const Task<> start = game.starter.StartBattle([](BattleResult) {});
    // Waiting for either event makes a missing banner fail at the next line, instead of playing on
    // until the time limit.
    REQUIRE(game.PlayUntil([&] { return banner() || game.battle.IsBattleState(); }));
    REQUIRE(banner());
    CHECK_FALSE(game.battle.IsBattleState());
    CHECK(is_auto);
    // The text shows a picture of the button that ends automatic battle.
    CHECK(banner()->text_label->text.find("<sprite=Main/AutoBattle>") != std::string::npos);
    CHECK(banner()->text_label->findSprite("Main/AutoBattle"));
    // The banner has to be gone by the time the battle state is reached, so it delays the battle
    // and doesn't overlap it.
    CHECK(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    CHECK_FALSE(banner());
}

TEST_CASE("in a battle, the party gets only the buffs for the current quest and quest step") {
    GroupPlace game({501});
    BattleParameter& leader = *game.hud.battle_parameter();
    GameEquipParameter piece;
    piece.equip_id = 77;
    piece.extra_ability_level = 3;
    leader.equipments = {piece};
    const std::string style = std::to_string(leader.style_id),
                      character = std::to_string(leader.character_id);
    // Values are in ten-thousandths: 2500 becomes 0.25. Rows 7, 9 and 10 aim at the leader's
    // style, and row 8 at the equipped piece 77. Row 8 has 0 in effectValue and 4000 in
    // effectValue3, so the expected 0.4 proves that a piece of ability level 3 takes its value
    // from the latter column. Row 10 differs from row 7 in the quest id, and must therefore have
    // no effect.
    SetMasterRows(
        "EventSpecialEffectMaster",
        "eventSpecialEffectId,eventQuestId,type,targetId,effectValue,effectValue3,statusEffectId,openDate\n"
        "7,60001,101," +
            style +
            ",2500,0,2,2020-01-01 00:00:00\n"
            "8,60001,102,77,0,4000,2,2020-01-01 00:00:00\n"
            "9,60001,101," +
            style +
            ",2500,0,2,2999-01-01 00:00:00\n"
            "10,60002,101," +
            style + ",2500,0,2,2020-01-01 00:00:00\n");
    // Equal minimum and maximum values and a probability of 100 take chance out of the test: 2000
    // gives exactly 0.2. Rows 1 and 2 belong to step 2 of the quest, and row 3 to step 3.
    SetMasterRows(
        "BonusBuffMaster",
        "id,statusEffectId,minEffectValue,maxEffectValue,target,probability,condition,timing,occurType,"
        "numType,characterId,questId,stepId,generateId,key\n"
        "1,2,2000,2000,2,100,1,4,3,1," +
            character +
            ",60001,2,50001,BONUS_BUFF_1003\n"
            "2,2,3000,3000,2,100,1,4,3,1," +
            character +
            ",60001,2,50001,\n"
            "3,2,3000,3000,2,100,1,4,3,1," +
            character + ",60001,3,50001,BONUS_BUFF_1003\n");
    // The quest must be set before the bonus buffs are requested, because they are chosen by its
    // id and step.
    SetCurrentQuest(60001, QuestTypes::Event, 2);
    const auto messages = PartyBuffs::GetStartMessages(PartyBuffs::GetBonusBuffs(game.id));
    REQUIRE(messages.size() == 1);
    CHECK(messages[0].first == leader.character_id);
    CHECK(messages[0].second == std::vector<std::string>{"番長との決闘に、闘志が燃える！ 攻撃力アップ！"});
    game.Start();
    // The guid of an event's effect consists of the row's type and id, as in 101_7. A bonus buff
    // has 0_0_ before its row id.
    CHECK(Effect(leader, "101_7") == 0.25f);
    CHECK(Effect(leader, "102_8") == 0.4f);
    // This buff applies although the opening date in its row is in the future.
    CHECK(Effect(leader, "101_9") == 0.25f);
    CHECK_FALSE(Effect(leader, "101_10"));
    CHECK(Effect(leader, "0_0_1") == 0.2f);
    CHECK(Effect(leader, "0_0_2") == 0.3f);
    CHECK_FALSE(Effect(leader, "0_0_3"));
}

TEST_CASE("a battle's settings can keep the HP of the party or the enemies from falling below a minimum") {
    using Type = BattleSafetyConditions::ConditionsType;
    GroupPlace game({501});
    PlayerData().tutorial = {5};
    // Tutorial 5 is finished and 4 is not. The first setting applies and the third doesn't, so a
    // TutorialItem condition holds until that tutorial is in the player's list. The enemy
    // therefore keeps the 20 of the setting without a condition, although a setting with 40
    // follows it.
    game.starter.battle_safety_data_list = {
        {BattleSafetyConditions{Type::TutorialItem, 4}, ObjectGroup::Player, 30},
        {BattleSafetyConditions{}, ObjectGroup::Enemy, 20},
        {BattleSafetyConditions{Type::TutorialItem, 5}, ObjectGroup::Enemy, 40}};
    game.Start();
    CHECK(game.hud.GetPlayerController()->battle_component->safety_hp == 30);
    CHECK(game.Enemies(game.id).at(0)->battle_component->safety_hp == 20);
}

TEST_CASE("after a battle the earlier music returns, unless the battle's music is set to continue") {
    GroupPlace game({501});
    const auto sound = SoundManager::instance();
    // Whether this music plays after a second, in which it can load.
    const auto plays = [&](const std::string& cue) {
        game.Play(60);
        return sound->GetPlayingInfo().cueName == cue;
    };
    sound->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true, false, 0);
    CHECK(plays("sv_bgm_home"));
    game.starter.bgm_data.bgm_addressables_name = "Sound/bgm_title";
    game.starter.bgm_data.cue_name = "sv_bgm_title";
    // The ambient sound is found through a child of the starter's object. It must end with the
    // battle in each round, even when the music is kept.
    auto& ambient = game.starter.object().AddChild("Ambient").Add<EnvironmentSoundContext>();
    ambient.acb_addressable_name = "Sound/battle";
    ambient.cue_name = "se_btl_charge";
    // The order matters. Round one goes from the home music to the title music and back. Round two
    // keeps the title music, so round three finds it as the earlier music and returns to it.
    for (bool is_kept : {false, true, false}) {
        INFO(is_kept);
        game.starter.is_battle_end_keep_bgm = is_kept;
        // Without this, the Clear from the previous round would still be in the list when this
        // round waits for its own.
        game.results.clear();
        const std::string before = sound->GetPlayingInfo().cueName;
        game.Start();
        CHECK(plays("sv_bgm_title"));
        CHECK(game.PlayUntil([] { return Contains(PlayingSounds(), "se_btl_charge"); }));
        game.Kill(501);
        CHECK(game.WaitForEnd(BattleResult::Clear));
        CHECK(plays(is_kept ? "sv_bgm_title" : before));
        CHECK_FALSE(Contains(PlayingSounds(), "se_btl_charge"));
    }
    // The second battle's music is still playing. It must stop before a field starts its own music.
    game.battle.music.StopKeptMusic();
    // An empty cue name means that no music is playing.
    CHECK(plays(""));
}

TEST_CASE("a battle's start sound plays once, however many enemies there are") {
    GroupPlace game({501, 502, 503});
    const Task<> start = game.starter.StartBattle([](BattleResult) {});
    const auto count = [] { return std::ranges::count(PlayingSounds(), std::string("se_btl_start")); };
    // The count is taken in the first frame in which the sound is heard. One sound for each of the
    // three enemies would give 3 here.
    REQUIRE(game.PlayUntil([&] { return count() > 0; }));
    CHECK(count() == 1);
}

TEST_CASE("after a won battle, the party's total damage and used skills are recorded") {
    GroupPlace game({501});
    int64_t told = 0;
    std::vector<std::pair<int, std::vector<SkillType>>> used;
    // The callback receives the total as a 64-bit number. The two reports below are 1,500,000,000
    // each, which fits into an int, but their sum of 3,000,000,000 doesn't.
    game.starter.check_achievement_event = [&](int64_t total, const auto& skills) {
        told = total;
        used = skills;
    };
    SetCurrentQuest(1001, QuestTypes::Main, 1);
    game.Start();
    const auto& party = GameDataAccessor::instance()->game->party;
    for (const auto& member : party)
        member->SetCurrentHp(member->GetMaxHpBuffContainValue());
    // One member is left with a single HP, so that the share of remaining HP differs from 100 %.
    party.at(0)->SetCurrentHp(1);
    // The repeated SA must be recorded once, and the order of first use is kept: SA, Normal.
    game.battle.AddSkillNum(ObjectGroup::Player, 1001, SkillType::SA);
    game.battle.AddSkillNum(ObjectGroup::Player, 1001, SkillType::Normal);
    game.battle.AddSkillNum(ObjectGroup::Player, 1001, SkillType::SA);
    game.battle.AddDamageReport(party.at(0), ObjectGroup::Player, 1001, 3'000'000'000 / 2);
    game.battle.AddDamageReport(party.at(0), ObjectGroup::Player, 1002, 3'000'000'000 / 2);
    game.battle.AddGuardReport(ObjectGroup::Player);
    game.Kill(501);
    CHECK(game.WaitForEnd(BattleResult::Clear));
    CHECK(told == 3'000'000'000);
    CHECK(used.at(0) == std::pair(1001, std::vector{SkillType::SA, SkillType::Normal}));
    const auto& challenge = game.Temp().battle_challenge_parameter;
    CHECK(challenge.guard);
    CHECK_FALSE(challenge.coopSkill);
    CHECK(challenge.deadMember == 0);
    // Both sums start with the party's full HP, and then the hurt member's loss is taken off. With
    // two members of 1000 HP, hp is 2000 - 999 = 1001, and 1001 * 100 / 2000 = 50.05 is cut to 50.
    float hp = 0, max = 0;
    for (const auto& member : party)
        max += float(member->GetMaxHpBuffContainValue()), hp += float(member->GetMaxHpBuffContainValue());
    hp -= float(party.at(0)->GetMaxHpBuffContainValue()) - 1;
    CHECK(challenge.totalHp == int(hp * 100 / max));

    auto& reports = game.Temp().battle_report_list;
    // The current quest is still the main one from above. A retry must reset the entries of that
    // type and leave the side quest's alone. The reset entry ends up last, which is why the
    // expected order is Sub, then Main.
    reports = {{QuestTypes::Sub, 5, {}}, {QuestTypes::Main, 6, {}}};
    game.Temp().quest_timer_count_list = {{QuestTypes::Main, 7.0f}, {QuestTypes::Sub, 8.0f}};
    game.results.clear();
    game.Start();
    game.battle.Retry();
    CHECK(game.WaitForEnd(BattleResult::Retry));
    REQUIRE(reports.size() == 2);
    CHECK(std::get<int64_t>(reports[0]) == 5);
    CHECK(std::get<int64_t>(reports[1]) == 0);
    CHECK(game.Temp().quest_timer_count_list ==
          std::vector<std::pair<QuestTypes, float>>{{QuestTypes::Sub, 8.0f}, {QuestTypes::Main, 0.0f}});
}

// Both orders are played with the same two enemies: the guard comes either between the two deaths
// or after the second.
TEST_CASE("a guard after the last enemy's death doesn't fail the challenge to win without guarding") {
    for (const bool isBefore : {true, false}) {
        CAPTURE(isBefore);
        GroupPlace game({501, 502});
        SetCurrentQuest(1001, QuestTypes::Main, 1);
        game.Start();
        game.Kill(501);
        if (!isBefore) game.Kill(502);
        game.hud.PushActionButton(ButtonActionMapping::GuardStarted);
        const auto hero = game.hud.GetPlayerController();
        // Guarding is still possible after the last death. Requiring the state proves that a guard
        // really took place, so the false value below can't come from a press that was ignored.
        REQUIRE(game.PlayUntil([&] { return hero->IsCurrentState("PawnGuardActionState"); }));
        game.hud.PushActionButton(ButtonActionMapping::GuardEnd);
        if (isBefore) game.Kill(502);
        CHECK(game.WaitForEnd(BattleResult::Clear));
        CHECK(game.Temp().battle_challenge_parameter.guard == isBefore);
    }
}
