#pragma once

#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"

namespace solvane::Battle::BattleContext {

// Takes the rules of one battle through it.
class BattleContextController final : public Object {
public:
    using Components = std::vector<Ref<IBattleContextComponent>>;
    explicit BattleContextController(Components in_context_comps)
        : context_comps(std::move(in_context_comps)) {}

    // In the order in which they stand there.
    static Components ComponentsOf(const SceneObject& object);

    // In this order the rules are stepped and asked for a result.
    const Components context_comps;

    Task<> Init(Ref<BattleContextDataBase> in_context_data);
    Task<> Enter();
    void PlayableUpdate(float in_delta_time);
    Task<> Exit();
    // What is stored in the data, else what the first check says that has an answer.
    BattleResult Result();

    // The rules that are something besides.
    template <class T> std::vector<Ref<T>> Find() const {
        std::vector<Ref<T>> found;
        for (const auto& component : context_comps)
            if (auto match = component.template As<T>()) found.push_back(match);
        return found;
    }

private:
    using Step = std::function<Task<>(IBattleContextComponent&)>;
    // For those whose type has the flag, or for all.
    Task<> InGroups(Step step, std::optional<BattleComponentType> flag);

    Ref<IBattleEndEvent> i_battle_end_event;
};

}
