#pragma once

#include "engine/async/Task.h"
#include "engine/core/Reflection.h"

namespace engine {

// The answer of a simulated service of the phone or of a vendor.
NAMED_ENUM(Outcome, Succeed, Fail, Cancel, NeverAnswer, Defer)

// Simulates the services that this build has no access to, such as the store, sign-in and advertising. Tests
// set the answers in code. Players can set them in content/settings/device.json:
// {"answers": {"store.purchase": "Cancel"}}. Services without a setting succeed.
class ServiceStubs {
public:
    static void Set(std::string service, Outcome outcome);
    static Outcome Of(const std::string& service);
    // Completes in the next frame. With NeverAnswer, the task completes only after Set has changed the
    // outcome.
    static Task<Outcome> Answer(std::string service);
    // Records what the game asked of a service, such as "share …" or "attribution TOKEN". Notes returns all
    // entries, oldest first.
    static void Note(std::string what);
    static const std::vector<std::string>& Notes();
};

}
