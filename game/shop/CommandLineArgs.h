#pragma once

namespace solvane {

// What the portal's launcher starts the game with: "viewer_id=…" and "onetime_token=…", each with or without
// dashes.
struct CommandLineArgs {
    std::string ViewerId;
    std::string OneTimeToken;

    static CommandLineArgs Load();
};

}
