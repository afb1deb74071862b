/*
 * Drives the rules of a battle through its steps. Init, Enter and Exit each make one call to
 * RunInGroups, which waits for a whole priority group before it starts the next, while updates and
 * result checks go through the rules one by one in list order. Init must run first, since it finds
 * the place where the result is stored; until then, Result returns None.
 */
#include "game/battle/rules/BattleContextController.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/ClassName.h"

namespace solvane::Battle::BattleContext {

Error RuleComponent::NotImplemented() const {
    return Error(ClassName(*this) + " doesn't implement this step of a battle");
}

BattleContextController::Components BattleContextController::ComponentsOf(const SceneObject& object) {
    Components found;
    for (const auto& behaviour : object.Behaviours())
        if (auto rule = Ref(behaviour).As<IBattleContextComponent>()) found.push_back(rule);
    return found;
}

Task<> BattleContextController::RunInGroups(Step step, std::optional<BattleComponentType> flag) {
    using enum Priority;
    for (auto priority : {High, Middle, Low}) {
        std::vector<Task<>> group;
        // Priority and type are read anew in each pass, so a rule can change its priority in one
        // step to move itself in a later step, as BattleMoveUIComponent does.
        for (const auto& component : context_comps)
            if (component->Priority() == priority && (!flag || Has(component->ComponentType(), *flag)))
                group.push_back(step(*component));
        co_await WhenAll(std::move(group));
        // The player may have left the battle meanwhile.
        if (IsDestroyed()) throw Cancelled();
    }
}

Task<> BattleContextController::Init(Ref<BattleContextDataBase> in_context_data) {
    i_battle_end_event = in_context_data.As<IBattleEndEvent>();
    // The empty flag selects all rules, so even those that only check for a result receive the
    // data.
    return RunInGroups([in_context_data](auto& component) { return component.Init(in_context_data); }, {});
}

Task<> BattleContextController::Enter() {
    return RunInGroups([](auto& component) { return component.Enter(); }, BattleComponentType::Start);
}

void BattleContextController::PlayableUpdate(float in_delta_time) {
    for (const auto& component : context_comps)
        if (Has(component->ComponentType(), BattleComponentType::Playable))
            component->PlayableUpdate(in_delta_time);
}

// Logs errors instead of throwing them: if one rule fails to end, the other rules still end.
static Task<> Logged(Task<> step) {
    try {
        co_await step;
    } catch (const Cancelled&) {
        // Cancelling isn't a rule's failure, so it is passed on and not logged.
        throw;
    } catch (...) {
        LogCurrentException("the end of a battle");
    }
}

Task<> BattleContextController::Exit() {
    return RunInGroups([](auto& component) { return Logged(component.Exit()); }, BattleComponentType::End);
}

BattleResult BattleContextController::Result() {
    if (context_comps.empty() || !i_battle_end_event) return BattleResult::None;
    if (i_battle_end_event->result != BattleResult::None) return i_battle_end_event->result;
    // A rule is asked only if its type is exactly one of the two checks. The first match wins: if
    // a ClearCheck rule stands before a GameOverCheck rule and both conditions are met, the result
    // is Clear.
    for (const auto& component : context_comps) {
        const auto type = component->ComponentType();
        const auto awaited = type == BattleComponentType::GameOverCheck ? BattleResult::GameOver
                             : type == BattleComponentType::ClearCheck  ? BattleResult::Clear
                                                                        : BattleResult::None;
        if (awaited != BattleResult::None && component->Result() == awaited) return awaited;
    }
    return BattleResult::None;
}

}
