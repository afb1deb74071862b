#pragma once

namespace solvane {

// The arguments that the portal's launcher passes to the game: "viewer_id=…" and "onetime_token=…", each with
// or without dashes.
struct CommandLineArgs {
    std::string ViewerId;
    std::string OneTimeToken;

    static CommandLineArgs Load();
};

}
