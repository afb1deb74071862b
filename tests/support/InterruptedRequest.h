#pragma once

#include "tests/support/Game.h"

struct KeptFolder;

// Checks that nothing is lost or doubled if the program ends during a request: before the server has received
// the request, before the reply arrives, or after the reply. When the program runs again, the change must be
// done or not begun. `begin` starts a new game for each case, and `change` leads from there to the request
// for `path`.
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
