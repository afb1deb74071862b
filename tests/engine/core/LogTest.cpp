/*
 * Removes a log listener from inside its own callback, then checks that the next warning no longer
 * reaches it.
 */
#include "engine/core/Log.h"

using namespace engine;

TEST_CASE("a log listener may remove itself while it is called") {
    std::vector<std::string> seen;
    int id = 0;
    id = log::AddListener([&](LogLevel, std::string_view text) {
        seen.emplace_back(text);
        log::RemoveListener(id);
    });
    log::Warning("{} left", 3);
    log::Warning("none left");
    CHECK(seen == std::vector<std::string>{"3 left"});
}
