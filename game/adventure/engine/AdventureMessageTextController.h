#pragma once

#include "game/adventure/engine/AdventureMessageText.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Types the story's current message letter by letter.
class AdventureMessageTextController final : public SingletonBehaviour<AdventureMessageTextController> {
public:
    // The speaker's name.
    std::string originalMessenger;

    // Begins another message. Its first letter appears after `delay` seconds.
    void SetText(std::string_view text, float delay);
    const AdventureMessageText& Text() const { return message; }
    // The part of the message that the window shows now.
    std::string OutPutText() const { return message.Typed(typed_steps); }
    // Whether the message is still being typed.
    bool IsUpdateingMassage() const { return typed_steps < message.Steps(); }
    bool IsDelayAfter() const { return delay <= 0; }
    // Shows the whole message at once, even if its delay isn't over.
    void OnTapMessageWindow() {
        typed_steps = message.Steps();
        delay = 0;
    }
    // Shortens the delay between two letters by `speed` milliseconds (0 to 50).
    void MessageSpeed(int speed) { messageSpeed = speed; }
    void PlayableUpdate(float seconds);

private:
    AdventureMessageText message;
    int typed_steps = 0;
    int messageSpeed = 0;
    float delay = 0;
    // Milliseconds since the latest letter appeared.
    float waited_milliseconds = 0;
};

}
