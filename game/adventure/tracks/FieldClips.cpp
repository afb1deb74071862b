/*
 * Passes clip settings on to objects in the field, setting lip sync and tagged objects again on
 * each step, so that a change made elsewhere during the clip is overridden, but the layer only
 * once, at the beginning.
 */
#include "game/adventure/tracks/FieldClips.h"

#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/ObjectManager.h"

namespace solvane {

void CharacterLipEnable::Step(SceneObject& who, float) {
    if (const auto mouth = who.GetInChildren<LipSync>(true)) mouth->SetEnabled(active);
    // In stories, the LipSync isn't part of the character, so switch it through the face controller.
    if (const auto face = who.Get<AdventureCharacterFaceController>()) face->CriLipEnable(active);
}

void DemoLayerChange_Clip::Begin(SceneObject& thing) {
    Battle::BattleUtility::SetLayerRecursively(thing, Layer);
}

void DemoTagClip_FieldObjectActive::OnStep(const Ref<Object>&, float) {
    // Without an ObjectManager, nothing is switched.
    if (ObjectManager::instance()) SystemUtility::SetTagObjectActive(GameDefine::FIELD_OBJECT_TAG, active);
}

}
