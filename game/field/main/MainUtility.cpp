#include "game/field/main/MainUtility.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

bool MainUtility::IsMulti() {
    const auto& game = GameDataAccessor::instance()->game;
    return game->multiplay || game->multiplay2;
}

bool MainUtility::IsOldMulti() { return GameDataAccessor::instance()->game->multiplay; }

}
