#pragma once

#include "engine/async/Task.h"
#include "engine/core/Fields.h"

namespace engine {

// How a stand-in for a service of the phone or of a vendor answers.
NAMED_ENUM(Outcome, Succeed, Fail, Cancel, NeverAnswer, Defer)

// No real store, sign-in or advertising stands behind these services here. A test steers them in code, a
// person who plays in content/settings/device.json: {"answers": {"store.purchase": "Cancel"}}. What nobody
// steers succeeds.
class Steering {
public:
    static void Set(std::string service, Outcome outcome);
    static Outcome Of(const std::string& service);
    // Answers in the next frame, or never.
    static Task<Outcome> Answer(std::string service);
    // What the game asked of a service, in order: "attribution.event name_input".
    static void Note(std::string what);
    static const std::vector<std::string>& Notes();
};

}
