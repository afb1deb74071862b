#pragma once

#include "engine/async/Task.h"
#include "engine/core/Reflection.h"

namespace engine {

// How a stand-in for a service of the phone or of a vendor answers.
NAMED_ENUM(Outcome, Succeed, Fail, Cancel, NeverAnswer, Defer)

// Sets how the stand-ins for the store, sign-in, advertising and other services answer, as there are no real
// ones here. Tests set it in code, and players in content/settings/device.json: {"answers":
// {"store.purchase": "Cancel"}}. Services without a setting succeed.
class ServiceStubs {
public:
    static void Set(std::string service, Outcome outcome);
    static Outcome Of(const std::string& service);
    // Answers in the next frame; with NeverAnswer, not until the outcome is changed.
    static Task<Outcome> Answer(std::string service);
    // Records what the game asked of a service, such as "share …" or "attribution TOKEN". Notes returns all
    // entries, oldest first.
    static void Note(std::string what);
    static const std::vector<std::string>& Notes();
};

}
