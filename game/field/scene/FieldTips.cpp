#include "game/field/scene/FieldTips.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/ui/TipsType.h"
#include "game/world/ObjectManager.h"

namespace solvane {

void ShowFieldTips(TipsType in_tips) {
    if (GameDataAccessor::instance()->IsEndTutorial(in_tips)) return;
    const auto objects = ObjectManager::instance();
    objects->AddUpdateLimitLit(ObjectGroup::Player);
    UIManager::instance()->OpenTipsWindow(
        in_tips, true, {objects.Get(), [objects] { objects->RemoveUpdateLimitLit(ObjectGroup::Player); }});
}

}
