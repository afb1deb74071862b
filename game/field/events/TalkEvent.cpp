/*
 * Plays a story script when used, unless its talk is still running.
 */
#include "game/field/events/TalkEvent.h"

namespace solvane {

void TalkEvent::Use() {
    if (!IsTalking()) talk_task = story->Play(script_id, ownerCharacter);
}

void TalkEvent::Exit() {
    CheckPointEvent::Exit();
    story->End().Forget();
}

}
