#include "engine/files/Json.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/ActiveSkill.h"
#include "game/battle/skill/SkillLayer.h"
#include "game/battle/skill/SkillStep.h"
#include "game/data/master/SkillRows.h"
#include "game/data/TempParameters.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/Playground.h"

using namespace solvane;
using namespace solvane::skill;

namespace {

constexpr int slot_id = 1200;

std::shared_ptr<const SkillScript> ScriptOf(const std::string& steps) {
    auto script = std::make_shared<SkillScript>(FromJson<SkillScript>("{\"skill_state_list\": [" + steps + "]}"));
    script->name = "test/script";
    return script;
}

// Two who would fight, if the test let them. The first runs the skills.
struct Duel : Playground {
    Duel() {
        GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{slot_id, {501, 503}}};
        SceneObject& slot = Scene::FindOpen("Field")->Add("Slot");
        Run(spawner.CreateObject({slot_id, 1, &slot}, {}, true, {}));
        const auto fighters = spawner.GetCreateObjectController<EnemyController>(slot_id);
        owner = fighters.at(0);
        other = fighters.at(1);
    }

    BattlePawnActionStateMachine& Machine() const { return *owner->GetStateMachine(); }
    PawnObject& Pawn() const { return *owner->GetOwner(); }

    // Each text lists the steps of a layer.
    ActiveSkill& Begin(std::vector<std::string> layers, SkillType type = SkillType::SA) {
        SkillMasterData master;
        master.skillId = 1;
        master.skill_type = int(type);
        GameSkillParameter parameter(1, 1);
        parameter.skill_master_data = MasterRow(master);
        SkillScripts scripts;
        for (const std::string& steps : layers)
            scripts.push_back(ScriptOf(steps));
        skill = Make<ActiveSkill>();
        skill->Init(Pawn(), std::move(parameter), std::move(scripts));
        skill->Enter();
        return *skill;
    }
    void Frames(int count) {
        constexpr float seconds = 1.0f / 60;
        for (; count > 0; --count) {
            Play(seconds);
            skill->Update(seconds);
        }
    }

    Ref<EnemyController> owner, other;
    Own<ActiveSkill> skill;
};

}

TEST_CASE("there is every kind of step that scripts can name") {
    for (int type = 0; type <= int(SkillStateType::NoBlendOutPlayAnim); ++type) {
        const StepKind& kind = StepKind::Find(SkillStateType(type));
        CAPTURE(EnumName(SkillStateType(type)));
        CHECK((kind.setup || kind.run));
    }
}

TEST_CASE("steps that end at once follow each other in a frame, and others take their time") {
    Duel duel;
    const ActiveSkill& skill = duel.Begin({R"(
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Down"}},
        {"state_type": "HitVoiceSettingState", "param": {"hit_voice_id": 3}},
        {"state_type": "DelayState", "param": {"delay_param": 0.1}},
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Launcher"}})"});
    using enum AttackColliderParameter::Category;
    CHECK(skill.attack_category == Flinch);
    duel.Frames(1);
    CHECK(skill.attack_category == Down);
    CHECK(skill.hit_voice_id == 3);
    duel.Frames(5);
    CHECK(skill.attack_category == Down);
    duel.Frames(1);
    CHECK(skill.attack_category == Launcher);
    CHECK_FALSE(skill.IsEnd());
    duel.Frames(2);
    CHECK(skill.IsEnd());
}

TEST_CASE("a step that makes no sense is told by its file and place, and the others run") {
    Duel duel;
    LoggedErrors errors;
    const ActiveSkill& skill = duel.Begin({R"(
        {"state_type": "TeleportState"},
        {"state_type": "GrappleDamageAction", "param": {"grapple_damage_time_list": "0.5,soon"}},
        {"state_type": "AngerTimeSetting"},
        {"state_type": "AttackCategorySettingState", "param": {"attack_category": "Down"}})"});
    REQUIRE(errors.texts.size() == 3);
    CHECK(errors.texts[0].starts_with("test/script, step 1 (-1): "));
    CHECK(errors.texts[1].starts_with("test/script, step 2 (GrappleDamageAction): \"soon\""));
    CHECK(errors.texts[2].starts_with("test/script, step 3 (AngerTimeSetting): "));
    duel.Frames(1);
    CHECK(skill.attack_category == AttackColliderParameter::Category::Down);
}

TEST_CASE("what a skill has changed is taken back when it is left in the middle") {
    Duel duel;
    const auto others = [&] {
        // Only who is stepped gets over a hit.
        duel.other->GetOwner()->hit_stop_time = 1;
        duel.Play();
        return duel.other->GetOwner()->hit_stop_time < 1;
    };
    struct Case {
        const char* steps;
        std::function<float()> look;
    };
    const std::vector<Case> cases = {
        {R"({"state_type": "PauseState"})", [&] { return float(others()); }},
        {R"({"state_type": "InvincibleActiveState"})", [&] { return float(duel.owner->battle_component->damege_flag); }},
        {R"({"state_type": "AddResistKnockBackParamter", "param": {"resist_knockBack_param": 7}},
            {"state_type": "AddResistKnockBackParamter", "param": {"resist_knockBack_param": 5}})",
         [&] { return float(duel.owner->GetBattleParameter()->status.resist_knockback); }},
        {R"({"state_type": "ChangeLimLightState", "param": {"id": 1}},
            {"state_type": "ChangeLimLightState", "param": {"id": 2}})",
         [&] { return float(duel.Pawn().IsLimLightData(1) + duel.Pawn().IsLimLightData(2)); }},
    };
    for (const Case& one : cases) {
        CAPTURE(one.steps);
        const float before = one.look();
        duel.Begin({std::string(one.steps) + R"(, {"state_type": "DelayState", "param": {"delay_param": 9}})"});
        duel.Frames(2);
        CHECK(one.look() != before);
        duel.skill->Exit();
        CHECK(one.look() == before);
    }
}
