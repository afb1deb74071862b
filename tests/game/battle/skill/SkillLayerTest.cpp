/*
 * Runs skill scripts on an enemy that doesn't act by itself, and checks what they do to the skill,
 * the fighters, the camera, the HUD, sounds and visual effects. A test usually writes its steps as
 * JSON text; `ScriptOf` turns the text of one layer into a script, and `Duel::Begin` builds a
 * skill from the layers, loads its assets and enters it. From there the test drives the skill
 * itself: `Frames` advances the world and the skill together, and `Exit` ends or interrupts the
 * skill. Other tests take the game's own scripts from the battle's table and send them down the
 * same path.
 */
#include "game/battle/skill/SkillLayer.h"
#include "engine/files/Json.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/skill/AngerSkill.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/skill/SkillStep.h"
#include "game/battle/ui/SkillCutIn.h"
#include "game/data/master/SkillRows.h"
#include "game/field/main/CameraController.h"
#include "game/world/Sound3DComponent.h"
#include "tests/support/Arena.h"
#include "tests/support/LoggedErrors.h"

using namespace solvane;
using namespace solvane::skill;

namespace {

// Wraps comma-separated step objects in the JSON form of a script; an empty text gives a script
// without steps. The name is set after parsing, and the error messages checked below begin with
// it.
std::shared_ptr<const SkillScript> ScriptOf(const std::string& steps) {
    auto script =
        std::make_shared<SkillScript>(FromJson<SkillScript>("{\"skill_state_list\": [" + steps + "]}"));
    script->name = "test/script";
    return script;
}

// Two enemies that don't act by themselves. The first one runs the skills.
struct Duel : Arena {
    Duel() {
        const auto fighters = AddEnemies({501, 503}, {0, 0, 0});
        owner = fighters.at(0);
        other = fighters.at(1);
    }

    BattlePawnActionStateMachine& Machine() const { return *owner->GetStateMachine(); }
    PawnObject& Pawn() const { return *owner->GetOwner(); }

    // Begins a skill. Each text lists the steps of one layer.
    ActiveSkill& Begin(std::vector<std::string> layers, SkillType type = SkillType::SA) {
        SkillScripts scripts;
        for (const std::string& steps : layers)
            scripts.push_back(ScriptOf(steps));
        return Begin(Make<ActiveSkill>(), std::move(scripts), type);
    }
    // Begins a skill, and loads its assets, such as clips.
    ActiveSkill& Begin(Own<ActiveSkill> its, SkillScripts scripts, SkillType type) {
        SkillMasterData master;
        master.skillId = 1;
        master.skill_type = int(type);
        GameSkillParameter parameter(1, 1);
        parameter.skill_master_data = MasterRow(master);
        // Takes the rows collected in `effects`, so a test has to fill `effects` before it calls
        // `Begin`.
        parameter.skill_effect_master_data = effects;
        // Replaces the skill of an earlier `Begin`. Tests that begin several skills in one duel
        // call `Exit` on the old one first.
        skill = std::move(its);
        skill->Init(Pawn(), std::move(parameter), std::move(scripts));
        Run(BattlePawnActionStateMachine::LoadSkillAssets({skill}));
        Machine().battle_anim_end = [this] { is_anim_end = true; };
        // Cleared right before `Enter`: a report left over from the previous skill is dropped,
        // while one made during `Enter` is kept.
        is_anim_end = false;
        skill->Enter();
        return *skill;
    }
    // The skill is entered directly and not through an action of its owner, so this function
    // updates it after playing the arena's frame. Calling `Play` alone lets time pass for the
    // world while the test leaves the skill where it is.
    void Frames(int count) {
        constexpr float seconds = 1.0f / 60;
        for (; count > 0; --count) {
            Play(seconds);
            skill->Update(seconds);
        }
    }

    Ref<EnemyController> owner, other;
    MasterRows<SkillEffectMasterData> effects;
    Own<ActiveSkill> skill;
    // Whether the skill has reported the end of its animation, by calling `battle_anim_end`.
    bool is_anim_end = false;
};

}

TEST_CASE("every step type that skill scripts can name is implemented") {
    // Relies on `NoBlendOutPlayAnim` being the last value of the enum. A type appended after it
    // would escape this loop, and would also upset the count at the end of the test over the
    // game's scripts.
    for (int type = 0; type <= int(SkillStateType::NoBlendOutPlayAnim); ++type) {
        const StepKind& kind = StepKind::Find(SkillStateType(type));
        CAPTURE(EnumName(SkillStateType(type)));
        // One of the two functions is enough for a step type. The inner parentheses are needed
        // because doctest can't take an expression with `||` apart.
        CHECK((kind.setup || kind.run));
    }
}

TEST_CASE("a skill script runs all steps up to the first delay in a single frame") {
    Duel duel;
    const ActiveSkill& skill = duel.Begin({R"(
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Down"}},
        {"state_type": "HitVoiceSettingState", "param": {"hit_voice_id": 3}},
        {"state_type": "DelayState", "param": {"delay_param": 0.1}},
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Launcher"}})"});
    using enum AttackColliderParameter::Category;
    // Entering the skill runs none of these steps yet; the first update does.
    CHECK(skill.attack_category == Flinch);
    duel.Frames(1);
    CHECK(skill.attack_category == Down);
    CHECK(skill.hit_voice_id == 3);
    // A delay of 0.1 s takes 6 frames of 1/60 s. It begins in frame 1 and fills frames 2 to 7, so
    // the next step runs in frame 8.
    duel.Frames(6);
    CHECK(skill.attack_category == Down);
    duel.Frames(1);
    CHECK(skill.attack_category == Launcher);
    // The skill isn't over yet in the frame of its last step.
    CHECK_FALSE(skill.IsEnd());
    duel.Frames(2);
    CHECK(skill.IsEnd());
}

TEST_CASE(
    "an invalid step in a skill script is reported with file and step number, and the other steps run") {
    Duel duel;
    // Has to exist before `Begin`, since the errors are logged while the skill is being prepared
    // and not when its steps run.
    LoggedErrors errors;
    const ActiveSkill& skill = duel.Begin({R"(
        {"state_type": "TeleportState"},
        {"state_type": "GrappleDamageAction", "param": {"grapple_damage_time_list": "0.5,soon"}},
        {"state_type": "AngerTimeSetting"},
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Down"}})"});
    REQUIRE(errors.texts.size() == 3);
    // Steps are counted from 1. The unknown type appears as -1, the known ones appear by name, and
    // the bad list entry is quoted.
    CHECK(errors.texts[0].starts_with("test/script, step 1 (-1): "));
    CHECK(errors.texts[1].starts_with("test/script, step 2 (GrappleDamageAction): \"soon\""));
    CHECK(errors.texts[2].starts_with("test/script, step 3 (AngerTimeSetting): "));
    duel.Frames(1);
    CHECK(skill.attack_category == AttackColliderParameter::Category::Down);
}

TEST_CASE("an interrupted skill undoes states that the skill has set, such as invincibility") {
    Duel duel;
    duel.AddMember(1001, {0, 0, 2});
    duel.owner->AddAuthority(BattleController::CameraLookatChange);
    // Sets a hit stop of 1 and sees whether one frame lowers it. It uses `Play` and not `Frames`,
    // so looking doesn't update the skill under test.
    const auto others = [&] {
        // Whether the other character is updated: only then does it recover from a hit stop.
        duel.other->GetOwner()->hit_stop_time = 1;
        duel.Play();
        return duel.other->GetOwner()->hit_stop_time < 1;
    };
    // `look` reduces a state to one number, so that flags, sums and speeds can share the same
    // comparison before, during and after the skill.
    struct Case {
        const char* steps;
        std::function<float()> look;
    };
    // Two cases set the same kind of state twice. If `Exit` undid just the second step, the first
    // would leave a trace that the look reveals, for instance light 1 still being on.
    const std::vector<Case> cases = {
        {R"({"state_type": "PauseState"})", [&] { return float(others()); }},
        {R"({"state_type": "InvincibleActiveState"})",
         [&] { return float(duel.owner->battle_component->damege_flag); }},
        {R"({"state_type": "AddResistKnockBackParamter", "param": {"resist_knockBack_param": 7}},
            {"state_type": "AddResistKnockBackParamter", "param": {"resist_knockBack_param": 5}})",
         [&] { return float(duel.owner->GetBattleParameter()->status.resist_knockback); }},
        {R"({"state_type": "ChangeLimLightState", "param": {"id": 1}},
            {"state_type": "ChangeLimLightState", "param": {"id": 2}})",
         [&] { return float(duel.Pawn().IsLimLightData(1) + duel.Pawn().IsLimLightData(2)); }},
        {R"({"state_type": "GrappleMoveState", "param": {"time": 9}})",
         [&] { return duel.Pawn().override_move_speed + duel.other->GetOwner()->override_move_speed; }},
        {R"({"state_type": "TargetLookAtAlsoCameraState"})",
         [&] { return float(PlayerUI::instance()->camera_controller->IsLookOn()); }},
    };
    for (const Case& one : cases) {
        CAPTURE(one.steps);
        // Resets what an earlier case may have left in the speeds, so that both fighters start
        // from 0.
        for (const auto& fighter : {duel.owner, duel.other})
            fighter->GetOwner()->override_move_speed = 0;
        const float before = one.look();
        // The added delay of 9 s keeps the skill busy, so that `Exit` after 2 frames is a real
        // interruption.
        duel.Begin(
            {std::string(one.steps) + R"(, {"state_type": "DelayState", "param": {"delay_param": 9}})"});
        // Filled by hand, because no attack takes place. This has to follow `Begin`, which creates
        // a new skill.
        duel.skill->hitbattle_controller_list = {duel.other};
        duel.Frames(2);
        // Without this check, a step that changes nothing would pass as undone.
        CHECK(one.look() != before);
        duel.skill->Exit();
        CHECK(one.look() == before);
    }
}

TEST_CASE("every skill script of the game runs to its end, twice in a row") {
    Duel duel;
    LoggedErrors errors;
    const auto table = duel.battle.battle_data_assessor->skill_script_obj;
    std::set<SkillStateType> used;
    for (const ActiveSkillScript& entry : table->active_skill) {
        CAPTURE(entry.memo);
        const SkillScripts scripts = duel.Run(table->GetSkillScript(entry.script_id));
        for (const auto& script : scripts)
            for (const SkillScriptState& step : script->skill_state_list)
                used.insert(step.state_type);
        // A script's id begins with the type of its skill.
        const auto type = SkillType(entry.script_id / 100);
        // Two skill types have a class of their own, and the casts bring the branches to one type.
        // The type comes from an integer division, so script 401 gives 4.
        Own<ActiveSkill> skill = type == SkillType::Anger   ? Own<ActiveSkill>(Make<AngerSkill>())
                                 : type == SkillType::Guard ? Own<ActiveSkill>(Make<GuardSkill>())
                                                            : Make<ActiveSkill>();
        duel.Begin(std::move(skill), scripts, type);
        // The second run enters the same object again, so it fails if the first one leaves
        // something behind that keeps the skill from ending.
        for (int run = 0; run < 2; ++run) {
            int frames = 0;
            // The steps and the animation can finish in different frames, so both are awaited. The
            // limit of 600 frames is 10 s.
            for (; frames < 600 && !(duel.skill->IsEnd() && duel.is_anim_end); ++frames)
                duel.Frames(1);
            CHECK(frames < 600);
            duel.skill->Exit();
            // Cleared between `Exit` and `Enter`, so that a report from the old run can't count
            // for the new one.
            duel.is_anim_end = false;
            duel.skill->Enter();
        }
        // Leaves the run that the loop entered last, which covers an `Exit` without a single frame
        // after `Enter`.
        duel.skill->Exit();
        // Taking the errors out empties the list, so a failure is charged to the script that
        // caused it.
        CHECK(std::exchange(errors.texts, {}) == std::vector<std::string>());
    }
    // The values start at 0, hence the + 1. The check fails if a step type occurs in no script of
    // the game, because the runs above would then not cover it.
    CHECK(used.size() == size_t(SkillStateType::NoBlendOutPlayAnim) + 1);
}

TEST_CASE("a skill gives its status effect at the configured time, if the effect's condition is met") {
    using enum SkillEffectCondition;
    // `during` is the number of effects right after the skill has started, and `afterwards` the
    // number left after `Exit`.
    struct Case {
        SkillEffectTiming timing;
        SkillEffectCondition condition;
        int value, during, afterwards;
    };
    // An effect given at `Use` is gone after the skill, while one given at `UseAfter` remains. The
    // last row expects 2 effects because the owner's count for `OwnerEnemyDead` is set to 2 below.
    for (const Case& one :
         std::vector<Case>{{SkillEffectTiming::Use, Always, 0, 1, 0},
                           {SkillEffectTiming::Use, Critical, 0, 0, 0},
                           {SkillEffectTiming::Use, OwnerHPThresholdOrMore, 5000, 1, 0},
                           {SkillEffectTiming::UseAfter, OwnerHPThresholdOrLess, 5000, 0, 0},
                           {SkillEffectTiming::UseAfter, Always, 0, 0, 1},
                           {SkillEffectTiming::UseAfter, OwnerEnemyDead, 0, 0, 2}}) {
        CAPTURE(int(one.timing));
        CAPTURE(int(one.condition));
        Duel duel;
        SkillEffectMasterData row;
        row.id = row.skillId = 1;
        row.statusEffectId = int(StatusEffectType::AttackGain);
        row.target = int(SkillTarget::Owner);
        row.probability = 100;
        row.condition = int(one.condition);
        row.condition_value = one.value;
        row.timing = int(one.timing);
        row.occurType = int(SkillEffectOccurType::Occurring);
        // With this type and a limit of 5, equal effects add up, so the row that expects 2 isn't
        // cut to 1.
        row.numType = int(SkillEffectAddType::AdditionLimit);
        row.numTypeValue = 5;
        duel.effects.push_back(MasterRow(row));
        duel.owner->SetOccurConditionData(OwnerEnemyDead, 2);
        const auto count = [&] {
            return std::ranges::count_if(duel.owner->GetBattleParameter()->status_effects,
                                         [](const auto& effect) { return !effect->remove_flag; });
        };
        // The delay keeps the skill running. No frame is played before the first count, so an
        // effect of `Use` must be there when `Begin` returns.
        duel.Begin({R"({"state_type": "DelayState", "param": {"delay_param": 1}})"});
        CHECK(count() == one.during);
        duel.skill->Exit();
        CHECK(count() == one.afterwards);
    }
}

TEST_CASE("if a skill hits nobody, the skill ends early and plays the animation for a miss") {
    Duel duel;
    std::string missed;
    // No step here makes a hit, so the check after 0.05 s finds nobody. The second layer would
    // last 9 s, which shows whether a miss ends the whole skill.
    ActiveSkill& skill = duel.Begin({R"(
        {"state_type": "AttackMissAnimSetting", "param": {"addressable_name": "character/motion/GrabMiss"}},
        {"state_type": "PauseState"},
        {"state_type": "DelayState", "param": {"delay_param": 0.05}},
        {"state_type": "AttackHitCheckState"},
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Down"}})",
                                     R"({"state_type": "DelayState", "param": {"delay_param": 9}})"});
    // Set after `Begin` but before the first frame. That is early enough, because the hit check
    // comes in frame 5: one frame to start, 3 for the delay, and one to go on.
    duel.Machine().attack_cancel_action = [&](ClipPtr clip) { missed = clip ? clip->name : "none"; };
    duel.Frames(6);
    CHECK(missed == "GrabMiss");
    CHECK(skill.IsEnd());
    CHECK(duel.is_anim_end);
    // More frames prove that the step after the hit check has been dropped and not just postponed.
    duel.Frames(5);
    CHECK(skill.attack_category == AttackColliderParameter::Category::Flinch);
}

TEST_CASE("the end of a skill's animation is reported only after the final clip") {
    struct Case {
        std::vector<std::string> layers;
        // The end of the animation must be reported this many seconds after the skill starts.
        float seconds;
    };
    const std::string punch =
        R"({"state_type": "PlayAttackAnimState", "param": {"addressable_name": "character/motion/Punch1"}})";
    const std::string wait = R"({"state_type": "DelayState", "param": {"delay_param": 1}})";
    // The clip of `punch` takes 0.6 s with its fade-out.
    const std::vector<Case> cases = {{{punch}, 0.6f},
                                     // `wait` begins together with the first clip. The second clip begins
                                     // after `wait`, at 1 s.
                                     {{punch + "," + wait + "," + punch}, 1.6f},
                                     // `wait` is in a layer without clips, so it doesn't delay the end.
                                     {{punch, wait}, 0.6f},
                                     // A skill that only waits ends soon after `wait`.
                                     {{wait}, 1.05f},
                                     // A step whose clip is missing ends at once.
                                     {{R"({"state_type": "PlayAttackAnimState"})"}, 0.02f},
                                     {{}, 0}};
    Duel duel;
    for (const Case& one : cases) {
        CAPTURE(one.layers);
        duel.Begin(one.layers);
        int frames = 0;
        for (; frames < 300 && !duel.is_anim_end; ++frames)
            duel.Frames(1);
        // doctest scales its tolerance by 1 plus the larger value. For 0.6 s, results between
        // about 0.44 s and 0.78 s pass, which is narrow enough to tell them from a wait of 1 s.
        CHECK(float(frames) / 60 == doctest::Approx(one.seconds).epsilon(0.1));
        duel.skill->Exit();
    }
}

TEST_CASE("all settings in a skill's script are applied to the skill") {
    Duel duel;
    // No frame is played in this test, so these settings have to be in place when `Begin` returns.
    const ActiveSkill& skill = duel.Begin({R"(
        {"state_type": "GrappleDamageAction", "param": {"grapple_damage_time_list": "0.5,0,1.0,,2",
            "grapple_damage_hit_se_id_list": "10,20", "grapple_damage_hit_particle_id_list": "7"}},
        {"state_type": "GrappleDamageSetting", "param": {"grapple_damage_time": 0.8, "grapple_damage_hit_se_id": 30, "bone": "Head"}},
        {"state_type": "ThrowTechSetting", "param": {"time": 0.1}},
        {"state_type": "ThrowTechSetting", "param": {"time": 0.2, "speed": 4}},
        {"state_type": "InputReception", "param": {"time": 0.3}},
        {"state_type": "MaxInputReception", "param": {"time": 0.7}},
        {"state_type": "AttackColliderCreateStateSphereState", "param": {"radius": 2, "bone": "Head"}},
        {"state_type": "AttackColliderCreateStateBoxState", "param": {"bone": "Head", "is_attach": true}},
        {"state_type": "GordMotionSetting", "param": {"addressable_name": "c"}},
        {"state_type": "OverrideDamageAnimGroupIdState", "param": {"damage_anim_group_id": 2}},
        {"state_type": "PlayAttackAnimState", "param": {"addressable_name": "a", "anim_ed": "b", "blend_out_time": -1}})"});
    std::string hits;
    for (const GrappleDamageData& hit : skill.grapple_damage_action_list)
        hits += fmt::format("{} {} {} {}; ", hit.time, hit.se_id, hit.particle_id, EnumName(hit.crate_pos));
    // Times that are 0 or empty are dropped before the ids are dealt out, so sound 20 goes to the
    // hit at 1 s, and the hit at 2 s gets 0. The separate hit at 0.8 s is sorted in by time.
    CHECK(hits == "0.5 10 7 Count; 0.8 30 0 Head; 1 20 0 Count; 2 0 0 Count; ");
    // The later of the two settings wins.
    CHECK(skill.throw_tech_setting->time == 0.2f);
    CHECK(skill.throw_tech_setting->knock_back_speed == 4);
    CHECK(skill.input_possible_normalized_time == 0.3f);
    CHECK(skill.input_max_possible_normalized_time == 0.7f);
    // The sphere comes first in the script. It names a bone but doesn't set `is_attach`, and the
    // expected bone is `Spine` and not `Head`.
    const auto volume = skill.GetFirstColliderData();
    REQUIRE(volume);
    CHECK(volume->collider_type == AttackCollider::ColliderData::AttackColliderType::SPHERE);
    CHECK(volume->bones == HumanBone::Spine);
    std::string anims;
    for (const PlayAnimParameter& anim : skill.skill_layer_list().front()->GetBattleAnimDataList())
        anims += fmt::format("{} {} {} {}; ", anim.attack_st, anim.attack_ed, anim.damage_anim_group_id,
                             anim.blend_out_time);
    // The attack's clips come first although their step is last in the script. The override forms
    // an entry without clips, hence the run of spaces, and a fade-out of -1 becomes 0.2.
    CHECK(anims == "a b 0 0.2;   2 0.2; c  0 0.2; ");
}

TEST_CASE("a skill's cut-in pauses the timer and hides the HUD and the opponents until the cut-in is over") {
    Duel duel;
    PlainBattle battle(duel.battle);
    auto hud = PlayerUI::instance();
    duel.owner->AddAuthority(BattleController::CutinCameraController | BattleController::CutinUI);
    // Gives an empty text when nothing is paused or hidden. The owner is an enemy, so its
    // opponents are on the `Player` layer.
    const auto look = [&] {
        return fmt::format("{}{}{}", battle.IsTimeLimitPaused() ? "paused " : "",
                           hud->object().GetRequired<Canvas>().Enabled() ? "" : "no display ",
                           duel.camera.layers & Layers::Mask({"Player"}) ? "" : "nobody else");
    };
    const std::string cutIn = R"({"state_type": "CutinStartState", "param": {"skill_cut_in_id": 1}},
                                 {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Down"}})";
    for (const bool isLeft : {false, true}) {
        CAPTURE(isLeft);
        const ActiveSkill& skill = duel.Begin({cutIn}, SkillType::Special);
        // After half a second the cut-in is still on, and it holds back the next step of its
        // layer.
        duel.Frames(30);
        CHECK(look() == "paused no display nobody else");
        CHECK(skill.attack_category == AttackColliderParameter::Category::Flinch);
        // Covers both ways out: `Exit` in the middle of the cut-in, or 60 more frames in which it
        // finishes by itself. The display must be back in either case, but the step after the
        // cut-in runs just in the second.
        if (isLeft)
            duel.skill->Exit();
        else
            duel.Frames(60);
        CHECK(look() == "");
        CHECK((skill.attack_category == AttackColliderParameter::Category::Down) == !isLeft);
        // In the run with `isLeft` this is the second `Exit` in a row, so `Exit` has to cope with
        // a skill that was already left.
        duel.skill->Exit();
        duel.Play();
        CHECK(FindAll<SkillCutInTimeLine>(true).empty());
    }
}

TEST_CASE("a weapon has its owner's layer and visibility") {
    Duel duel;
    duel.Run(duel.owner->AttachWeapon("Weapon/WoodenSword", "jnt_hand_r"));
    PawnObject& pawn = duel.Pawn();
    const auto& weapon = duel.Machine().weapon->GetRequired<MeshRenderer>();
    CHECK(weapon.object().layer == pawn.object().layer);
    // Hides the pawn first and then shows it, so the way back from 0 is covered too. No frame
    // passes, so `SetAlpha` itself must reach the weapon.
    for (const float alpha : {0.0f, 1.0f}) {
        pawn.SetAlpha(alpha, true);
        CHECK((weapon.renderingLayers != 0) == (alpha != 0));
    }
}

TEST_CASE("a skill's visual effects are reused when the skill runs again, and are removed with the skill") {
    Duel duel;
    // Both effects use the same asset, so the last step must hide the one on the bone and leave
    // the other alone.
    duel.Begin(
        {R"({"state_type": "AttachmentEffectState", "param": {"addressable_name": "Effect/Battle/Dash", "bone": "Head"}},
                   {"state_type": "PlayEffectState", "param": {"addressable_name": "Effect/Battle/Dash", "position": {"x": 2}}},
                   {"state_type": "DelayState", "param": {"delay_param": 0.1}},
                   {"state_type": "AttachmentEffectHiden", "param": {"addressable_name": "Effect/Battle/Dash", "bone": "Head"}})"});
    // Collects addresses instead of a count, so that a later run can be compared object by object.
    const auto shown = [] {
        std::vector<SceneObject*> effects;
        for (const auto& particles : FindAll<ParticleComponent>())
            effects.push_back(&particles->object());
        return effects;
    };
    const size_t before = shown().size();
    duel.Frames(3);
    const auto first = shown();
    REQUIRE(first.size() == before + 2);
    // Together with the first 3 this makes 11 frames. The hiding step runs in frame 8, once the
    // delay of 0.1 s is over.
    duel.Frames(8);
    CHECK(shown().size() == before + 1);
    duel.skill->Exit();
    CHECK(shown().size() == before);
    duel.skill->Enter();
    duel.Frames(3);
    // Equal addresses in equal order mean that the second run shows the same objects again.
    CHECK(shown() == first);
    // Drops the skill, and its effects must go with it instead of being kept hidden for another
    // run.
    duel.skill = nullptr;
    duel.Play();
    CHECK(FindAll<ParticleComponent>(true).size() == before);
}

TEST_CASE("a skill's sounds play at their times, and looping sounds stop with the skill") {
    Duel duel;
    // Doubled braces come out as single ones in `fmt`, and a bool prints as `true` or `false`,
    // which is valid JSON.
    const auto sound = [](const char* kind, const char* cue, float time, bool is_cut_in_skip = false) {
        return fmt::format(R"({{"state_type": "{}", "param": {{"addressable_name": "Sound/battle",
            "cue_name": "{}", "time": {}, "skip_not_play_cutin": {}}}}})",
                           kind, cue, time, is_cut_in_skip);
    };
    ActiveSkill& skill = duel.Begin({sound("SettingLoopSkillSE", "se_btl_charge", 0) + "," +
                                     sound("SettingSkillSE", "se_btl_special", 0.1f) + "," +
                                     sound("SettingSkillSE", "se_btl_roar", 0.1f, true)});
    const auto sheet = duel.battle.battle_data_assessor->GetAcbFile("Sound/battle");
    // Lists the cues in a fixed order, whatever order they started in. A cue playing on two
    // sources would appear twice.
    const auto heard = [&] {
        std::string cues;
        for (const char* cue : {"se_btl_charge", "se_btl_special", "se_btl_roar"})
            for (const auto& source : duel.Machine().sound_3d_component_list)
                if (source->IsPlay(sheet, cue)) cues += std::string(cue) + " ";
        return cues;
    };
    // Silences the third sound, which is marked with `skip_not_play_cutin`: it has the same time
    // as the second one but must not be heard.
    skill.skip_not_play_cut = true;
    duel.Frames(2);
    CHECK(heard() == "se_btl_charge ");
    // The 8 frames so far make 0.13 s, which is past the start time of 0.1 s.
    duel.Frames(6);
    CHECK(heard() == "se_btl_charge se_btl_special ");
    CHECK(skill.IsEnd());
    // Stops the loop, while the other sound plays on although its skill has been left.
    skill.Exit();
    CHECK(heard() == "se_btl_special ");
}

TEST_CASE("closing the battle's scene during a skill causes no errors") {
    const auto table = [](Duel& duel) { return duel.battle.battle_data_assessor->skill_script_obj; };
    // Several lengths, so that the scene closes at different points of the skill.
    for (int frames : {5, 30, 110, 150}) {
        CAPTURE(frames);
        Duel duel;
        duel.owner->AddAuthority(BattleController::Leader);
        const SkillScripts special = duel.Run(table(duel)->GetSkillScript(401));
        duel.Begin(Make<ActiveSkill>(), special, SkillType::Special);
        duel.Frames(frames);
        // Created after the frames, so it collects just what happens from the closing of the scene
        // on.
        LoggedErrors errors;
        Scene::Close(*Scene::FindOpen("Field"));
        duel.engine.Step();
        // The skill is released when its scene is already closed, so its cleanup has to manage
        // without the scene. The engine steps before and after it let errors from delayed work
        // show up as well.
        duel.skill = nullptr;
        duel.engine.Step();
        CHECK(errors.texts == std::vector<std::string>());
    }
}
