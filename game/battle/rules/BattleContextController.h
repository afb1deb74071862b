#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Runs the components that make up the rules of one battle. The components begin and end in the order of
// their priorities.
class BattleContextController final : public Object {
public:
    using Components = std::vector<Ref<IBattleContextComponent>>;
    explicit BattleContextController(Components in_context_comps)
        : context_comps(std::move(in_context_comps)) {}

    // Returns the rules that are attached to an object, in the order of the object's behaviours.
    static Components ComponentsOf(const SceneObject& object);

    // The battle's rules, in the order in which PlayableUpdate and Result call them.
    const Components context_comps;

    Task<> Init(Ref<BattleContextDataBase> in_context_data);
    Task<> Enter();
    void PlayableUpdate(float in_delta_time);
    Task<> Exit();
    // Returns the stored result or, if there is none yet, the result of the first rule whose condition is
    // met.
    BattleResult Result();

    // Returns those rules of the battle that implement the interface `T`.
    template <class T> std::vector<Ref<T>> Find() const {
        std::vector<Ref<T>> found;
        for (const auto& component : context_comps)
            if (auto match = component.template As<T>()) found.push_back(match);
        return found;
    }

private:
    using Step = std::function<Task<>(IBattleContextComponent&)>;
    // Runs `step` for the rules whose type contains `flag`, or for all rules if there is no `flag`. Rules of
    // the same priority run at the same time, high priorities first.
    Task<> RunInGroups(Step step, std::optional<BattleComponentType> flag);

    Ref<IBattleEndEvent> i_battle_end_event;
};

}
