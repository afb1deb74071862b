#pragma once

#include "tests/support/Game.h"

struct KeptFolder;

// Ends the program at different moments of a request for `path`. After a restart, the request must have had
// either full effect or none. `begin` starts a new game, and `change` makes the game send the request.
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
