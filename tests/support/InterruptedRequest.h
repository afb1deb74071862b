#pragma once

#include "tests/support/Game.h"

struct KeptFolder;

// Ends the program before the server handles the request for `path`, before the reply arrives, or after the
// reply. After a restart, the request must have had no effect in the first case, and full effect in the
// others. `begin` starts a new game for each case, and `change` makes the game send the request.
void CheckInterruptedRequest(const char* path,
                             engine::FunctionRef<std::shared_ptr<Game>(engine::EngineOptions)> begin,
                             engine::FunctionRef<void(Game&)> change);

template <class Player>
void CheckInterruptedRequest(const char* path, engine::FunctionRef<void(Player&)> change) {
    CheckInterruptedRequest(
        path, [](engine::EngineOptions options) { return std::make_shared<Player>(std::move(options)); },
        [&](Game& game) { change(static_cast<Player&>(game)); });
}

// Starts the program again in this folder, which has the files of the player and the accounts of the server,
// and fetches the player's data.
std::unique_ptr<Game> ComeBack(const KeptFolder& folder);
