/*
 * Checks the data that battles are tuned with, at two levels. The first case reads the real files
 * into their records and follows the names and ids in them to cues, templates, clips and master
 * rows. The others look at the code that serves such data: BattleDataAssessor with its loading,
 * unloading, cancelling and look-ups by id, and the settings records that choose an entry or
 * compute a value. Those that need the assessor take it from the BattleManager of a Playground,
 * where the data are already loaded, and so unload them first if they test loading.
 */
#include "engine/core/Random.h"
#include "engine/files/JsonCheck.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/pawn/EnemyAISettings.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/rules/AngerCheck.h"
#include "game/battle/spawn/GenerateParameters.h"
#include "game/data/EnemyRoute.h"
#include "game/data/HomeBackgroundMobData.h"
#include "game/data/StatusEffectData.h"
#include "game/input/Flick.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Reads a tuning file, and checks that the C++ record has a field for every value in the file.
template <class T> T Read(const std::string& name) {
    // The log is collected from before the file is read, so that complaints from the check and
    // from the conversion both end up in it. Comparing with an empty list, and not just its size,
    // makes a failure print the messages.
    const LoggedErrors errors;
    const JsonCheck check(name);
    const T record = FromJson<T>(Catalogue::ReadFile(name));
    CHECK(errors.texts == std::vector<std::string>());
    return record;
}

// Having neither sheet nor cue means that there is no sound, which is valid. Otherwise the sheet's
// text is searched for the cue in quotes, so a longer name that merely contains it doesn't match.
// A sheet that doesn't exist counts as empty text, and is reported like a missing cue.
void CheckCue(const std::string& sheet, const std::string& cue) {
    if (sheet.empty() && cue.empty()) return;
    const std::string cues = Catalogue::HasFile(sheet) ? Catalogue::ReadFile(sheet) : "";
    CHECK_MESSAGE(cues.find("\"" + cue + "\"") != std::string::npos, sheet, ": ", cue);
}

void CheckTemplate(const std::string& key) {
    // An empty key stands for no effect. The inner parentheses are required, since doctest can't
    // take apart an expression with || in it.
    CHECK_MESSAGE((key.empty() || AuthoredTemplate::Find(key)), key);
}
void CheckClip(const std::string& key) { CHECK_MESSAGE((key.empty() || Catalogue::HasFile(key)), key); }

// Needs a living BattleManager, so a Playground must be created before the call. The first test
// has just an Engine and uses nothing but static members of the assessor.
BattleDataAssessor& Data() { return *BattleManager::instance()->battle_data_assessor; }

}

TEST_CASE("the battle's tuning files contain no unknown keys, and refer only to assets that exist") {
    Engine engine;
    const auto action = Read<BattleActionData>("battle/BattleActionData");
    for (const ChargeEffectData& level : action.charge_effect_list) {
        CheckTemplate(level.charge_asset_key);
        CheckTemplate(level.complete_asset_key);
        CheckCue(level.charge_se_asset_key, level.charge_se_cue_name);
        CheckCue(level.complete_se_asset_key, level.complete_se_cue_name);
    }
    CheckCue(action.fear_se_asset_key, action.fear_cue_name);
    CheckCue(action.guard_break_se_asset_key, action.guard_break_cue_name);
    // The start and end sounds are stored as cue names without a sheet, so they are looked up in
    // the default sheet.
    CheckCue(BattleDataAssessor::default_se_acb_file, action.battle_start_se_cue_name);
    CheckCue(BattleDataAssessor::default_se_acb_file, action.battle_end_se_cue_name);
    const auto voices = Read<HitVoiceData>("battle/HitVoiceData");
    // The same voice settings are checked against both sheets, so a new voice line has to be added
    // to the party's and to the enemies' sheet.
    for (const char* sheet : {"Sound/voice_battle", "Sound/voice_battle_enemy"}) {
        for (auto& voice : {action.battle_start_voice, action.run_away_voice, action.power_up_voice,
                            action.change_voice, action.goad_voice, action.pinch_voice, action.dead_voice})
            CheckCue(sheet, voice.value().cue_name);
        for (const HitVoice& voice : voices.hit_voice_list)
            CheckCue(sheet, voice.cue_name);
    }

    const auto hits = Read<HitParticleData>("battle/HitParticleData");
    for (auto& key : {hits.defense_gurd_particle.asset_key, hits.guard_break_particle.asset_key,
                      hits.default_critical_damage})
        CheckTemplate(key);
    for (const PlayHitParticleData& hit : hits.data) {
        CheckTemplate(hit.asset_key);
        CheckTemplate(hit.override_critical_asset_key);
    }
    for (const HitSE& sound : Read<HitSEData>("battle/HitSEData").data)
        CheckCue(sound.cue_sheet_asset_key, sound.cue_name);
    for (const Onomatope& word : Read<OnomatopeData>("battle/OnomatopeData").data)
        CheckTemplate(word.asset_key);
    for (const DamageAnim& anim : Read<DamageAnimData>("battle/DamageAnimData").data)
        for (auto& clip : {anim.damage_anim_name_st, anim.damage_anim_name_lp, anim.damage_anim_name_ed,
                           anim.down_anim_name_lp, anim.down_anim_name_ed})
            CheckClip(clip);
    // A status effect stores the key of its text, which must occur in the text table's key column.
    const auto texts = MasterColumn("texts/Status_Effect");
    for (const StatusEffectDirectData& effect : Read<StatusEffectData>("battle/StatusEffectData").data) {
        CHECK_MESSAGE(std::ranges::count(texts, effect.status_effect_text_key_name),
                      effect.status_effect_text_key_name);
        CheckTemplate(effect.field_effect_addressable_name);
        CheckCue(effect.acb_addressable_name, effect.cue_name);
    }

    // Master columns are read as text, hence the conversions of ids to strings. Enemies listed in
    // alike share the settings of this entry, and have to exist as well.
    const auto enemies = MasterColumn("EnemyDataMaster.enemyId");
    for (const EnemyAttackActionData& own :
         Read<EnemActionSetting>("battle/EnemActionSetting").attack_action_data) {
        CHECK_MESSAGE(std::ranges::count(enemies, std::to_string(own.id)), own.id);
        for (int id : own.alike)
            CHECK_MESSAGE(std::ranges::count(enemies, std::to_string(id)), id);
    }
    // Here the direction is reversed: the master table refers to the tuning file, so an id that is
    // used there must have a check in the file.
    const auto angers = Read<Battle::AngerCheckData>("battle/AngerCheckData").data;
    for (const std::string& id : MasterColumn("EnemyStatusMaster.angerCheckId"))
        CHECK_MESSAGE(
            std::ranges::any_of(angers, [&](auto& check) { return std::to_string(check->id) == id; }), id);
    // The results of these calls are dropped on purpose, because the checks inside Read are the
    // whole test for these files.
    Read<NumberData>("battle/NumberData");
    Read<EnemyRoute>("battle/EnemyRoute");
    Read<EnemyGroupAISetting>("battle/EnemyGroupAISetting");
    Read<EnemyGroupAIListData>("battle/EnemyGroupAIListData");
    Read<BattleCameraDistanceSetting>("battle/BattleCameraDistanceSetting");
    Read<BattleCameraShakeSetting>("battle/BattleCameraShakeSetting");
    Read<CameraNoise>("battle/CameraNoise");
    Read<CameraParameterData>("battle/CameraParameterData");
    Read<IkOffsetData>("battle/IkOffsetData");
    Read<TeamAttackSkillData>("battle/TeamAttackSkillData");
    Read<FlickAvoidData>("battle/FlickAvoidData");
    Read<HomeBackgroundMobData>("home/HomeBackgroundMobData");
    // A drop connects a slot in the field with an item, and both ids must be known.
    const auto slots = MasterColumn("FieldGenerateIdMaster.generateId"),
               items = MasterColumn("ItemMaster.itemId");
    for (const DropParameter& drop : Read<GenerateParameters>("field/GenerateParameters").drops) {
        CHECK_MESSAGE(std::ranges::count(slots, std::to_string(drop.generate_id)), drop.generate_id);
        CHECK_MESSAGE(std::ranges::count(items, std::to_string(drop.item_id)), drop.item_id);
    }
}

TEST_CASE("the battle's data can be found by id until the data are unloaded") {
    LoggedErrors errors;
    Playground field;
    BattleDataAssessor& data = Data();
    CHECK(data.is_load());
    CHECK(data.GetHitSEData(2)->cue_name == "se_btl_hit_heavy");
    // An unknown id gives null here, while the functions that return an id answer 0 for an index
    // out of range. Callers have to test for the one or the other.
    CHECK(data.GetHitSEData(99) == nullptr);
    // Index and id are different numbers. Going from the id to the index and back must lead to the
    // same id.
    CHECK(data.GetHitSEDataId(data.GetHitSEDataIndex(3)) == 3);
    CHECK(data.GetHitSEDataId(-1) == 0);
    CHECK(data.GetHitVoiceDataId(1000) == 0);
    CHECK(field.Run(data.GetHitParticleAddressableName(2)) == "Effect/Battle/HitHeavy");
    CHECK(field.Run(data.GetCriticalDamageParticleAddressableName(2)) == "Effect/Battle/HitCritical");
    CHECK(field.Run(data.GetCriticalDamageParticleAddressableName(3)) == "Effect/Battle/Injured");
    CHECK(data.GetDamageAnimList(3, PawnSize::L).damage_anim_name_st == "character/motion/BlownAway");
    // Unlike the sounds, animations come back as a record with empty names when the id is unknown,
    // and camera parameters fall back to the default ones.
    CHECK(data.GetDamageAnimList(99, PawnSize::L).damage_anim_name_st.empty());
    CHECK(data.GetAnimClip("character/motion/GuardBreak"));
    CHECK_FALSE(data.GetAnimClip("character/motion/Punch1"));
    CHECK(data.GetCameraParameters(1).fov == 45);
    CHECK(data.GetCameraParameters(99).fov == data.default_camera_parameter.fov);
    CHECK(data.GetAcbFile("Sound/battle")->IsLoaded());
    // Only the first request for a cue sheet loads the sheet and returns true.
    CHECK(field.Run(data.LoadSEACB("Sound/voice_battle")));
    CHECK_FALSE(field.Run(data.LoadSEACB("Sound/voice_battle")));
    CHECK_FALSE(field.Run(data.LoadSEACB("")));
    CHECK(data.GetCutInCanvasTransform());
    // Two requests for the same group must give two objects, so that groups with the same settings
    // don't share their state.
    const auto leader = field.Run(data.GetEnemyGroupAI(1001)), other = field.Run(data.GetEnemyGroupAI(1001));
    CHECK(leader);
    CHECK(other != leader);

    data.UnLoadAssets();
    CHECK_FALSE(data.is_load());
    CHECK_FALSE(data.battle_action_data_obj);
    CHECK_FALSE(data.GetAcbFile("Sound/battle"));
    CHECK_FALSE(data.GetAnimClip("character/motion/GuardBreak"));
    CHECK(data.GetHitSEData(2) == nullptr);
    // UnLoadAssets cancels the running load. The cancelled load must not mark the next load as finished.
    const Task<> given_up = data.LoadAsyncAssets();
    data.UnLoadAssets();
    // Two loads requested together share their work: running the first to its end also finishes
    // the second. Until then the data must not count as loaded.
    const Task<> first = data.LoadAsyncAssets(), second = data.LoadAsyncAssets();
    CHECK_FALSE(data.is_load());
    field.Run(first);
    CHECK(second.IsDone());
    // The cancelled task is awaited after the new load is complete. It throws, and the data must
    // still count as loaded afterwards.
    CHECK_THROWS_AS(field.Run(given_up), Cancelled);
    CHECK(data.is_load());
    // The file's value is 1.5, while the record's own default is 2, as the next test shows. The
    // check therefore proves that the file was read again.
    CHECK(data.battle_action_data_obj->down_loop_time == 1.5f);
    CHECK(errors.texts.empty());
}

TEST_CASE("a battle works even if a tuning file is missing or damaged") {
    Playground field;
    BattleDataAssessor& data = Data();
    data.UnLoadAssets();
    LoggedErrors errors;
    // One name leads to no file, and the other to a file that doesn't hold this kind of data. Both
    // have to be reported, and the records then keep their defaults.
    data.battle_action_data = "battle/NotThere";
    data.hit_se_data = "Sound/battle/se_btl_down";
    field.Run(data.LoadAsyncAssets());
    CHECK(data.is_load());
    CHECK(data.battle_action_data_obj->down_loop_time == 2);
    CHECK(data.GetHitSEData(1) == nullptr);
    REQUIRE(errors.texts.size() == 2);
    // Sorting makes the test independent of the order in which the files fail. Capital letters
    // sort before small ones, so the message about Sound comes first.
    std::ranges::sort(errors.texts);
    CHECK(errors.texts[0].starts_with("Sound/battle/se_btl_down: "));
    CHECK(errors.texts[1].starts_with("battle/NotThere: "));
}

TEST_CASE("a failed load of the battle's data is reported, and the next load works") {
    Playground field;
    BattleDataAssessor& data = Data();
    data.UnLoadAssets();
    // The load is already under way when the manager is removed, and the exception reaches whoever
    // awaits the task.
    const Task<> failed = data.LoadAsyncAssets();
    // Make the load fail: without the LocalizeManager, it finds no texts.
    SceneObject::Remove(LocalizeManager::instance().Get());
    CHECK_THROWS(field.Run(failed));
    CHECK_FALSE(data.is_load());
    // A failed load must not be taken for one that is still running, or this call would wait for
    // it instead of starting again.
    field.Run(data.LoadAsyncAssets());
    CHECK(data.is_load());
    CHECK(data.GetHitSEData(2));
}

TEST_CASE("the battle camera's distance depends on the number of enemies") {
    Playground field;
    BattleCameraDistanceSetting distance;
    // The first curve is the height and the second the radius. Linear(1, 7, 6) rises from 1 at 0
    // to 7 at 6. For 2 enemies the height is 1 + 2 = 3 and the radius 4 + 2 = 6.
    distance.middle_rig = {Curve::Linear(1, 7, 6), Curve::Linear(4, 7, 3)};
    distance.top_rig = distance.bottom_rig = {Curve::Linear(2, 2.555f, 5), Curve::Linear(1, 2, 5)};
    using Rig = BattleCameraDistanceSetting::CameraRigData;
    CHECK(distance.GetCameraRigRadius(2).middle == Rig{3, 6});
    // The camera's orbit grows with the number of enemies: its height up to 5 enemies, and its radius up
    // to 3. A negative number counts as 0.
    CHECK(distance.GetCameraRigRadius(5).middle == Rig{6, 7});
    CHECK(distance.GetCameraRigRadius(50).middle == Rig{6, 7});
    CHECK(distance.GetCameraRigRadius(-1).middle == Rig{1, 4});
    // The curve itself gives 2 + 0.555 / 5 = 2.111. The expected 2.11 lies outside the default
    // tolerance of Approx around that, so the result is kept to two decimals.
    CHECK(distance.GetCameraRigRadius(1).top.height == doctest::Approx(2.11f));

    // Stores the strength in the player's settings and leaves it there. A missing shake counts as
    // 0, so strength 0 may give either no data or no movement.
    const auto gain = [&](int strength) {
        field.System().operation_data.camera_shake_id = strength;
        const auto shake = Data().GetBattleCameraShakeSettingData(3);
        return shake ? shake->velocity.x : 0;
    };
    CHECK(gain(0) == 0);
    // Whichever side is evaluated last, the strength is now 1 or 2, so the look-ups below run with
    // shaking switched on.
    CHECK(gain(2) > gain(1));
    CHECK(Data().GetBattleCameraShakeSettingData(3)->cool_time == 0.6f);
    CHECK(Data().GetBattleCameraShakeSettingData(1)->cool_time == 0.2f);
    CHECK(Data().GetCameraBaseNoise(3));
    CHECK_FALSE(Data().GetBattleCameraShakeSettingData(99));
}

TEST_CASE("an enemy without settings of its own uses the settings of the enemy's group") {
    EnemActionSetting actions;
    actions.default_attack_action.id = -1;
    // The search goes from the particular to the general: the enemy's own id, the alike lists, the
    // group, and at last the default with id -1. Enemy 8 of group 3 gets the group's entry, and in
    // group 4 the default.
    actions.attack_action_data = {{.memo = "enemy", .id = 7, .alike = {9}}};
    actions.group_action_data = {{.memo = "group", .id = 3}};
    CHECK(actions.GetAttackActionList(3, 7).memo == "enemy");
    CHECK(actions.GetAttackActionList(3, 9).memo == "enemy");
    CHECK(actions.GetAttackActionList(3, 8).memo == "group");
    CHECK(actions.GetAttackActionList(4, 8).id == -1);

    // The second argument decides what an unknown id gives: settings made for it, or nothing. For
    // an id found through alike, the result carries the id that was asked for, so 6 and not the
    // entry's 3.
    EnemyGroupAISetting groups;
    groups.data = {{.memo = "own", .generate_id = 3, .alike = {6}}};
    CHECK(groups.GetSettingData(3, true)->memo == "own");
    CHECK(groups.GetSettingData(6, true)->memo == "own");
    CHECK(groups.GetSettingData(6, true)->generate_id == 6);
    CHECK_FALSE(groups.GetSettingData(4, false));
    // Both results are fetched before either is checked. If they were one shared default, the
    // second call would have changed the first one's id to 5.
    const auto first = groups.GetSettingData(4, true), second = groups.GetSettingData(5, true);
    CHECK(first->generate_id == 4);
    CHECK(second->generate_id == 5);
}
