#pragma once

namespace solvane::StoryFailure {

// Whether the steps ended well. What went wrong is logged.
Task<bool> Succeeds(Task<> steps);
// The player is told that a story can't be played. False when he would rather go to the title, where he is
// then led.
Task<bool> AskToTryAgain();

}
