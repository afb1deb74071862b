#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/data/TempParameters.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// A boss's henchman before somebody of the other side, who lets him.
struct Beating : Playground {
    Beating() {
        GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{1200, {503, 501}}};
        SceneObject& slot = Scene::FindOpen("Field")->Add("Slot");
        Run(spawner.CreateObject({1200, 1, &slot}, {}, true, {}));
        const auto fighters = spawner.GetCreateObjectController<EnemyController>(1200);
        attacker = fighters.at(0);
        victim = fighters.at(1);
        victim->SetTag("Player");
        victim->SetLayer("Player");
        attacker->GetOwner()->SetPos({0, 0, 0});
        attacker->GetOwner()->transform().SetRotation({1, 0, 0, 0});
        victim->GetOwner()->SetPos({0, 0, 1.2f});
        PlayFor(0.5);
        attacker->BattleStart();
        victim->BattleStart();
    }

    Ref<EnemyController> attacker, victim;
};

}

TEST_CASE("each kind of attack lands as its script says, and then both stand again") {
    struct Case {
        ActionStateEventId action;
        std::vector<std::string> reactions;
        int hits;
        // How far the victim flies, at least.
        float distance;
    };
    const std::vector<Case> cases = {
        {ActionStateEventId::Attack, {"PawnFlinchActionState"}, 1, 0.1f},
        {ActionStateEventId::SASkill, {"PawnBlownAwayActionState", "PawnDownLoopActionState"}, 1, 3},
        {ActionStateEventId::GrappleSkill,
         {"PawnGrappleDamageActionState", "PawnBlownAwayActionState", "PawnDownLoopActionState"},
         3,
         1},
        {ActionStateEventId::SpecialSkill, {"PawnBlownAwayActionState", "PawnDownLoopActionState"}, 1, 3},
        {ActionStateEventId::Gord, {}, 0, 0},
        {ActionStateEventId::Anger, {}, 0, 0}};
    for (const Case& one : cases) {
        CAPTURE(EnumName(one.action));
        Beating fight;
        REQUIRE(fight.attacker->SendEvent(one.action));
        std::vector<std::string> reactions;
        int hits = 0, hp = fight.victim->GetBattleParameter()->current_hp();
        for (int frame = 0; frame < 400; ++frame) {
            fight.Play();
            hits += std::exchange(hp, fight.victim->GetBattleParameter()->current_hp()) > hp;
            const std::string state = fight.victim->GetStateMachine()->CurrentStateName();
            if (state != "PawnIdleActionState" && (reactions.empty() || reactions.back() != state))
                reactions.push_back(state);
        }
        CHECK(reactions == one.reactions);
        CHECK(hits == one.hits);
        CHECK(fight.victim->GetOwner()->transform().Position().z - 1.2f >= one.distance);
        for (const auto& fighter : {fight.attacker, fight.victim}) {
            CHECK(fighter->IsCurrentState("PawnIdleActionState"));
            CHECK(fighter->battle_component->damege_flag);
        }
    }
}
