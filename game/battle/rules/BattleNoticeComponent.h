/*
 * Passes the battle's enemies to the start and end notices. It needs only the group id from the
 * basic data, so it suits every kind of battle, and its low priority places both notices after the
 * same step of the other priority groups.
 */
#pragma once

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/world/ObjectManager.h"

namespace solvane::Battle::BattleContext {

// Tells the enemies and the player's side when the battle begins and ends.
class BattleNoticeComponent final : public RuleComponent {
public:
    BattleNoticeComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        data = in_context_data;
        co_return;
    }
    Task<> Enter() override {
        BattleSteps::StartNotice(Enemies());
        co_return;
    }
    Task<> Exit() override {
        BattleSteps::EndNotice(Enemies());
        co_return;
    }

private:
    // Looked up anew for each notice, so the end notice doesn't depend on the list from the start.
    std::vector<Ref<BattleController>> Enemies() const {
        return ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(
            data->battle_enemy_group_id);
    }

    Ref<BattleContextDataBase> data;
};

}
