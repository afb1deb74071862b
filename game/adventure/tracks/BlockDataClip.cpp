/*
 * Makes the running story go on with another block when the clip begins, unless the clip is
 * skipped.
 */
#include "game/adventure/tracks/BlockDataClip.h"

#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/AdventureSceneProcessController.h"

namespace solvane {

void AdvPlayableClip_BlockData::OnBegin(const Ref<Object>&) {
    const auto player = StoryPart<AdventureSceneProcessController>();
    if (!player || IsSkipped()) return;
    // Choose the block before calling NextScript, which continues the story. `blockData` must not
    // be null here.
    AdventureScriptBlockController::instance()->GoTo(*blockData);
    player->NextScript(true);
}

}
