#pragma once

// A newcomer's whole evening, on which he ends the program twice: by touch, or with a gamepad alone.
void PlayEvening(bool by_gamepad);
