/*
 * Opens the tips window while holding back field battles and the player group's updates, both tied
 * to the callback that is passed to the window.
 */
#include "game/field/scene/FieldTips.h"

#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/QuestBaseEvent.h"
#include "game/ui/TipsType.h"
#include "game/world/ObjectManager.h"

namespace solvane {

void ShowFieldTips(TipsType in_tips) {
    if (GameDataAccessor::instance()->IsEndTutorial(in_tips)) return;
    // Don't interrupt a battle or a quest step. The player will see the explanation another time.
    if (BattleManager::IsAnyBattle() || QuestBaseEvent::IsAnyPlayed()) return;
    // The lambda below captures `hold` without using it, because the block has to outlast this
    // function, which returns while the window is still open.
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    const auto objects = ObjectManager::instance();
    objects->AddUpdateLimitLit(ObjectGroup::Player);
    UIManager::instance()->OpenTipsWindow(
        in_tips, true,
        {objects.Get(), [objects, hold] { objects->RemoveUpdateLimitLit(ObjectGroup::Player); }});
}

}
