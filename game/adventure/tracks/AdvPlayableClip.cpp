/*
 * Finds what a clip works with: the preset that its indices refer to, and the object on which
 * StoryPart looks for components.
 */
#include "game/adventure/tracks/AdvPlayableClip.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"

namespace solvane {

Ref<AdventurePresetItemGroup> AdvPlayableClip_Base::Preset() const {
    // A running story's preset is returned even if it is null, without a search of the parents.
    if (const auto story = AdventureManager::instance()) return story->CurrentPresetItemGroup();
    return sequence().object().GetInParents<AdventurePresetItemGroup>();
}

SceneObject* AdvPlayableClip_Base::StoryPlayer() {
    const auto story = AdventureManager::instance();
    return story ? &story->adventureSceneController->object() : nullptr;
}

}
