#include "game/adventure/tracks/FieldClips.h"

#include "game/battle/rules/BattleUtility.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ObjectManager.h"

namespace solvane {

void DemoLayerChange_Clip::Begin(SceneObject& thing) {
    Battle::BattleUtility::SetLayerRecursively(thing, Layer);
}

void DemoTagClip_FieldObjectActive::OnBegin(const Ref<Object>&) {
    if (ObjectManager::instance()) SystemUtility::SetTagObjectActive(GameDefine::FIELD_OBJECT_TAG, active);
}

}
