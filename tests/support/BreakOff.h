#pragma once

#include "tests/support/Game.h"

struct KeptFolder;

// The player's program ends while the server makes a change: before it has heard of it, before its answer
// comes, and after that. When he comes back, the change is done or not begun, and nothing is lost or doubled.
// `change` leads there from the start of a game of his, which `begin` makes anew each time.
void CheckBreakOffs(const char* path, engine::FunctionRef<std::shared_ptr<Game>(engine::EngineOptions)> begin,
                    engine::FunctionRef<void(Game&)> change);

template <class Player> void CheckBreakOffs(const char* path, engine::FunctionRef<void(Player&)> change) {
    CheckBreakOffs(
        path, [](engine::EngineOptions options) { return std::make_shared<Player>(std::move(options)); },
        [&](Game& game) { change(static_cast<Player&>(game)); });
}

// The next start of a player whose program has ended, with his data as the server has it, which has kept its
// accounts in the same folder.
std::unique_ptr<Game> ComeBack(const KeptFolder& folder);
