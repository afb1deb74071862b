#include "engine/physics/Physics.h"
#include "game/battle/rules/BattleAreaComponent.h"
#include "game/battle/rules/BattleBGMComponent.h"
#include "game/battle/rules/BattleCameraComponent.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/rules/BattleContextUIComponent.h"
#include "game/battle/rules/BattleMoveUIComponent.h"
#include "game/battle/rules/BattleNoticeComponent.h"
#include "game/battle/rules/BattlePauseMenuComponent.h"
#include "game/battle/rules/EnemyAllDeadClearCheckComponent.h"
#include "game/battle/rules/EnemyGroupAIComponent.h"
#include "game/battle/rules/EnemySetTargetComponent.h"
#include "game/battle/rules/FieldBattleRequests.h"
#include "game/battle/rules/FieldBattleRetireComponent.h"
#include "game/battle/rules/FieldBattleRetryComponent.h"
#include "game/battle/rules/FieldBattleSetTargetComponent.h"
#include "game/battle/rules/FinishDirectionWaitComponent.h"
#include "game/battle/rules/LastHitComponent.h"
#include "game/battle/rules/PartySpecialBuffComponents.h"
#include "game/battle/ui/FreeBattleEvent.h"

using namespace solvane::Battle::BattleContext;

// A place in the free field where the player is offered a fight against a group, until it is beaten. The
// level that has it sets the spawn slot.
static const engine::AuthoredTemplate spot("Battle/FieldBattleSpot", [](engine::SceneObject& root) {
    auto& reach = root.Add<engine::SphereCollider>();
    reach.trigger = true;
    root.Add<solvane::FreeBattleEvent>().generated_collider = &reach;
    auto& data = *root.Add<FieldBattleContextDataComponent>().data;
    data.battle_ui_data.arena_menu_wg = false;
    data.battle_move_anim_data.clearAnim = true;
    root.Add<BattleContextComponent2>();

    // Who fights, and how it ends.
    root.Add<FieldBattleSetTargetComponent>();
    root.Add<EnemySetTargetComponent>();
    root.Add<EnemyGroupAIComponent>();
    root.Add<BattleNoticeComponent>();
    root.Add<PartySpecialBuffComponent>();
    root.Add<EnemyAllDeadClearCheckComponent>();
    root.Add<FieldBattleRetireComponent>();
    root.Add<FieldBattleRetryComponent>();
    root.Add<RequestFieldBattleEndAPIComponent>();
    root.Add<RequestAdjectFieldAPIComponent>();

    // What the player sees and hears.
    root.Add<BattleAreaComponent>();
    root.Add<BattleBGMComponent>();
    root.Add<BattleContextUIComponent>();
    root.Add<BattleMoveUIComponent>();
    root.Add<BattleCameraComponent>();
    root.Add<LastHitComponent>();
    root.Add<FinishDirectionWaitComponent>();
    root.Add<BattlePauseMenuComponent>();
});
