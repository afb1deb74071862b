/*
 * Turns the outcome of a story's steps into a bool, and lets the player choose between another try
 * and the title after a failure.
 */
#include "game/adventure/engine/StoryFailure.h"

#include "engine/core/CatchAndLog.h"
#include "game/core/UIManager.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

Task<bool> StoryFailure::Succeeds(Task<> steps) {
    try {
        co_await steps;
        co_return true;
    } catch (const Cancelled&) {
        // Cancellation isn't a failure: it passes on to the awaiting caller, unlogged.
        throw;
    } catch (const std::exception&) {
        LogCurrentException("story");
    }
    co_return false;
}

Task<bool> StoryFailure::AskToTryAgain() {
    CommonWindowInitData data("Menu", "SCENE_ERROR_TITLE", "STORY_ERROR_BODY");
    data._button1Parameter._key = "TO_TITLE";
    data._button2Parameter._key = "RETRY";
    data._backgroundButtonEventEnabled = false;
    // Show the question above the loading screen.
    data._override_sorting_order = true;
    if (co_await UIManager::instance()->Ask(std::move(data)) == Choice::Ok) co_return true;
    // Reached for every answer except `Choice::Ok`.
    SystemUtility::ToTitle();
    co_return false;
}

}
