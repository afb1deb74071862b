#pragma once

// Plays the whole first evening of a new player, who restarts the program twice. The player uses touch, or
// only a gamepad.
void PlayEvening(bool by_gamepad);
