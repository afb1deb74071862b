/*
 * Turns elapsed time into typing steps: an update first uses up the message's delay, and later
 * updates add whole steps until the text is complete.
 */
#include "game/adventure/engine/AdventureMessageTextController.h"

#include "engine/core/Text.h"
#include "game/adventure/engine/AdventureSkipController.h"

namespace solvane {

void AdventureMessageTextController::SetText(std::string_view text, float in_delay) {
    message = AdventureMessageText(text);
    // The speed returns to 0 here, so MessageSpeed has to be called after SetText.
    typed_steps = messageSpeed = 0;
    waited_milliseconds = 0;
    delay = in_delay;
}

void AdventureMessageTextController::PlayableUpdate(float seconds) {
    if (!IsDelayAfter()) {
        delay -= seconds;
        return;
    }
    if (!IsUpdateingMassage()) return;
    constexpr float messageSleepMilliSecond = 50;
    const bool is_quick = AdventureSkipController::instance()->IsSpeedSkip();
    const float interval =
        is_quick ? AdventureSkipController::SPEED : messageSleepMilliSecond - float(messageSpeed);
    waited_milliseconds += seconds * 1000;
    // 120 ms at an interval of 50 give 2 steps and leave 20 ms for the next update; an interval of
    // 0 types everything.
    const int steps = interval > 0 ? int(waited_milliseconds / interval) : message.Steps();
    waited_milliseconds -= float(steps) * interval;
    typed_steps = std::min(typed_steps + steps, message.Steps());
}

}
