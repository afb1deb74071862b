/*
 * Runs a state machine that is driven by a trigger sphere: it waits for the player, creates the
 * objects, watches them, and then either waits again or removes itself. OnTriggerEnter and
 * OnTriggerExit pass only the player's collider on, to the handlers that the current state has put
 * into the machine. How objects are made, checked and deleted is left to the subclass. The sphere
 * is off while the objects are being created.
 */
#include "game/world/MapObjectGenerator.h"

#include "engine/physics/Physics.h"
#include "game/net/api/CommonRecords.h"
#include "game/platform/GameDefine.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

class MapObjectGenerator::WaitState final : public StateMachine<MapObjectGenerator>::State {
    void Enter() override {
        context().generated_collider->radius = context().default_radius;
        context().generated_collider->SetEnabled(true);
        context().state_machine->TriggerEnterHandler =
            Callback<Collider&>(this, [this](Collider&) { stateMachine().SendEvent(StateEvent::Create); });
    }
    void Exit() override {
        context().generated_collider->SetEnabled(false);
        context().state_machine->TriggerEnterHandler = nullptr;
    }
};

// The callback is the only way out of this state, so CreateObject must call it, or the generator
// stays here.
class MapObjectGenerator::CreateState final : public StateMachine<MapObjectGenerator>::State {
    void Enter() override {
        context()
            .CreateObject(Callback<>(this, [this] { stateMachine().SendEvent(StateEvent::Active); }))
            .Forget();
    }
};

class MapObjectGenerator::ActiveState final : public StateMachine<MapObjectGenerator>::State {
    void Enter() override {
        // Assume that the player has walked away while the objects were loading. If not, the collider reports
        // the player within the next frames.
        isAway_ = true;
        frames_ = 0;
        // With the default scale of 1.2, a radius of 10 grows to 12.
        context().generated_collider->radius = context().default_radius * context().delete_radius_scale;
        context().generated_collider->SetEnabled(true);
        auto& machine = *context().state_machine;
        machine.TriggerEnterHandler = Callback<Collider&>(this, [this](Collider&) { isAway_ = false; });
        machine.TriggerExitHandler = Callback<Collider&>(this, [this](Collider&) { isAway_ = true; });
    }
    void Update() override {
        // Used-up objects win over a player who is away. Otherwise a reset needs a third frame
        // with the player away, which gives the collider time to report a player who is still
        // inside. `frames_` counts all such frames since Enter, not only those in a row.
        if (context().UpdateObject()) {
            log::Info("Update next:{}", context().object().name);
            stateMachine().SendEvent(StateEvent::Delete);
        } else if (isAway_ && ++frames_ > 2 && context().IsResetAllowed()) {
            stateMachine().SendEvent(StateEvent::Reset);
        }
    }
    // Both ways out of this state pass here, so a reset and a removal delete the objects alike.
    void Exit() override {
        context().generated_collider->SetEnabled(false);
        context().state_machine->TriggerEnterHandler = nullptr;
        context().state_machine->TriggerExitHandler = nullptr;
        context().DeleteObject();
    }
    bool isAway_ = true;
    int frames_ = 0;
};

class MapObjectGenerator::DeleteState final : public StateMachine<MapObjectGenerator>::State {
    // Removes the whole scene object, not only this component.
    void Enter() override { SceneObject::Remove(&context().object()); }
};

void MapObjectGenerator::OnStart() {
    // Without a machine, OnFrame and the trigger methods do nothing, so the generator stays idle.
    if (!belongs_to_quest && QuestUtility::GetCurrentQuestType() == QuestTypes::Main) return;
    generated_collider = object().Get<SphereCollider>();
    default_radius = generated_collider->radius;
    // Disable the collider until WaitState handles the collider's events. Otherwise the generator would miss
    // a player who is already inside.
    generated_collider->SetEnabled(false);
    state_machine = Make<MapObjectStateMachine>(*this);
    state_machine->AddTransition<WaitState, CreateState>(StateEvent::Create);
    state_machine->AddTransition<CreateState, ActiveState>(StateEvent::Active);
    state_machine->AddTransition<ActiveState, WaitState>(StateEvent::Reset);
    state_machine->AddTransition<ActiveState, DeleteState>(StateEvent::Delete);
    state_machine->SetStartState<WaitState>();
}

void MapObjectGenerator::OnFrame() {
    if (state_machine) state_machine->Update();
}

void MapObjectGenerator::PutHere(SceneObject& made) const {
    made.transform.SetPosition(transform().Position());
    made.transform.SetRotation(transform().Rotation());
}

static bool IsPlayersCollider(const Collider& collider) {
    return collider.object().tag == GameDefine::PLAYER_TAG;
}

void MapObjectGenerator::OnTriggerEnter(Collider& other) {
    if (state_machine && IsPlayersCollider(other)) state_machine->TriggerEnterHandler(other);
}

void MapObjectGenerator::OnTriggerExit(Collider& other) {
    if (state_machine && IsPlayersCollider(other)) state_machine->TriggerExitHandler(other);
}

}
