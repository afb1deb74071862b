#pragma once

union SDL_Event;

namespace engine {

// Passes keys, and the text from input methods, to the text field that has the focus. Returns true if nothing
// else may handle the event.
bool ReadTyping(const SDL_Event& event);
// Starts the system's text input, with its on-screen keyboard, when a text field gets the focus, and stops it
// when no field has the focus.
void AskForText();

}
