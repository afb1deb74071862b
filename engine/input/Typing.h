#pragma once

union SDL_Event;

namespace engine {

// Passes keys, and the text from input methods, to the text field that has the focus. Returns true if nothing
// else may handle the event.
bool ReadTyping(const SDL_Event& event);
// Call this in every frame. If a text field has the focus, starts the system's text input with its on-screen
// keyboard. Otherwise stops the text input.
void StartOrStopTyping();

}
