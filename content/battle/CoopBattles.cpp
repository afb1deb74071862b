/*
 * Puts together two kinds of co-op battle, a normal one and one for events, from components on a
 * single root object. Each template first adds its own battle context, then passes it to shared
 * code that sets the animations and adds the common rules and displays, and last adds the request
 * that belongs to its kind of quest. What both kinds need goes into the shared part, and what
 * differs stays in the templates.
 */
#include "game/battle/rules/BattleAreaComponent.h"
#include "game/battle/rules/BattleBGMComponent.h"
#include "game/battle/rules/BattleCameraComponent.h"
#include "game/battle/rules/BattleContextUIComponent.h"
#include "game/battle/rules/BattleMoveUIComponent.h"
#include "game/battle/rules/BattleNoticeComponent.h"
#include "game/battle/rules/BattleTimerUIComponent.h"
#include "game/battle/rules/coop/BattleFieldLogComponent.h"
#include "game/battle/rules/coop/CoopQuestEnd.h"
#include "game/battle/rules/coop/EnemyPointComponent.h"
#include "game/battle/rules/coop/MultiCoopBattleContext.h"
#include "game/battle/rules/coop/MultiCoopChainComponent.h"
#include "game/battle/rules/coop/MultiCoopChecks.h"
#include "game/battle/rules/coop/MultiCoopCreateEnemyComponent.h"
#include "game/battle/rules/coop/ReinforcementBattleFieldLogComponent.h"
#include "game/battle/rules/coop/ReinforcementMCCreateEnemyComponent.h"
#include "game/battle/rules/EnemyCountUIComponent.h"
#include "game/battle/rules/EnemyGroupAIComponent.h"
#include "game/battle/rules/FinishDirectionWaitComponent.h"
#include "game/battle/rules/PartySpecialBuffComponents.h"

using namespace solvane;
using namespace solvane::Battle::BattleContext;

// The battles of co-op quests. The session's room and the quest's master data determine the enemies.

// Sets the animations at the start and the end of a battle. Players only lose when the time is up, so a
// defeat and a timeout look the same.
static void CoopShows(MultiCoopBattleContextComponent& starter) {
    // A reference, so the settings below change the component itself and not a copy.
    BattleMoveAnimData& shows = starter.battle_move_anim_data;
    shows.start = "Battle/Move/MoveStart";
    shows.lose = shows.time_up = "Battle/Move/MoveTimeUp";
    shows.clearAnim = true;
}

// Adds what both kinds of battle share. `starter` must already be on `root`. The event's context
// can be passed too, because it derives from the normal one.
static void CoopRules(SceneObject& root, MultiCoopBattleContextComponent& starter) {
    CoopShows(starter);

    // Enemies, buffs, victory and defeat
    root.Add<MultiCoopCreateEnemyComponent>();
    root.Add<ReinforcementMCCreateEnemyComponent>();
    root.Add<MultiCoopEnemyGroupAIComponent>();
    root.Add<BattleNoticeComponent>();
    root.Add<MultiCoopPartySpecialBuffComponent>();
    root.Add<MultiCoopGameOverCheckComponent>();
    root.Add<MultiCoopClearCheckComponent>();
    root.Add<SendMultiCoopSceneComponent>();

    // Battle area, HUD, camera and sound
    root.Add<BattleAreaComponent>();
    root.Add<BattleBGMComponent>();
    root.Add<BattleContextUIComponent>();
    root.Add<BattleMoveUIComponent>();
    root.Add<BattleCameraComponent>();
    root.Add<MultiCoopBattleTimerUIComponent>();
    root.Add<EnemyCountUIComponent>();
    root.Add<MultiCoopChainComponent>();
    root.Add<BattleFieldLogComponent>();
    // The notice gets a table and a key instead of a text, so its wording is changed in the table
    // "Multiplay" and not here.
    auto& notice = root.Add<ReinforcementBattleFieldLogComponent>();
    notice.localize_table_name = "Multiplay";
    notice.localize_table_key = "REINFORCEMENT";
    root.Add<FinishDirectionWaitComponent>();
    root.Add<MultiCoopResultPopupComponent>();
}

// The normal quest names its own battle UI but leaves the name of the result UI as the context has
// it.
static const AuthoredTemplate quest("Battle/MultiCoopBattle", [](SceneObject& root) {
    auto& starter = root.Add<MultiCoopBattleContextComponent>();
    starter.battle_ui_addressable_name = "MultiQuestBattleUI";
    CoopRules(root, starter);
    root.Add<RequestMultiCoopQuestEndComponent>();
});

// The event quest does the reverse: it names its result popup and leaves the battle UI's name
// alone. It also counts defeated enemies and points, and sends its own end request instead of the
// normal one, so don't move that request into CoopRules.
static const AuthoredTemplate eventQuest("Battle/EventMultiCoopBattle", [](SceneObject& root) {
    auto& starter = root.Add<EventMultiCoopBattleContextComponent>();
    starter.battle_result_ui_addressable_name = "EventMultiQuestResultPopup";
    CoopRules(root, starter);
    root.Add<MultiCoopEnemyDeadCountComponent>();
    root.Add<MultiCoopEnemyPointComponent>();
    root.Add<RequestEMultiCoopQuestEndComponent>();
});
