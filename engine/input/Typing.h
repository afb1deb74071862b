#pragma once

union SDL_Event;

namespace engine {

// Gives keys, and what input methods make of them, to the field in which the player types. True when nobody
// else may hear the event.
bool ReadTyping(const SDL_Event& event);
// Has the system send text, and show its keyboard, while a field wants it.
void AskForText();

}
