#pragma once

#include "game/adventure/engine/AdventureMessageText.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Types the message of the block that plays.
class AdventureMessageTextController final : public SingletonBehaviour<AdventureMessageTextController> {
public:
    // Who speaks.
    std::string originalMessenger;

    // Another message; its first letter comes after so many seconds.
    void SetText(std::string_view text, float delay);
    const AdventureMessageText& Text() const { return message; }
    // What the window shows now.
    std::string OutPutText() const { return message.Typed(typed); }
    // Whether it is still being typed.
    bool IsUpdateingMassage() const { return typed < message.Steps(); }
    bool IsDelayAfter() const { return delay <= 0; }
    // All of it at once, also when it has yet to begin.
    void OnTapMessageWindow() {
        typed = message.Steps();
        delay = 0;
    }
    // In milliseconds that each letter comes earlier, from 0 to 50.
    void MessageSpeed(int speed) { messageSpeed = speed; }
    void PlayableUpdate(float seconds);

private:
    AdventureMessageText message;
    int typed = 0;
    int messageSpeed = 0;
    float delay = 0;
    // Since the last letter.
    float waited = 0;
};

}
