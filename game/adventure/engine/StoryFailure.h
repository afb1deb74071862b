#pragma once

namespace solvane::StoryFailure {

// Waits for `steps`. Returns false if they failed, and logs the error.
Task<bool> Succeeds(Task<> steps);
// Tells the player that a story can't be played. Returns true to try again; otherwise the game returns to the
// title.
Task<bool> AskToTryAgain();

}
