#pragma once

#include "game/battle/control/BattleController.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane::Battle::BattleContext {

// Makes the enemies target the player's character.
class EnemySetTargetComponent final : public RuleComponent {
public:
    EnemySetTargetComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        data = in_context_data.As<ITargetEnemyList>();
        ParticipateIf(bool(data));
        co_return;
    }
    Task<> Enter() override {
        const auto player = PlayerCharacter();
        // There is no character while the player is changing to another one. That change sets the new target
        // itself.
        if (!player) co_return;
        for (const auto& enemy : data->target_list)
            if (enemy) enemy->SetTargetObj(player->Get<FieldObject>());
        co_return;
    }

private:
    Ref<ITargetEnemyList> data;
};

}
