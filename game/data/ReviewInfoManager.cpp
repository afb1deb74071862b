/*
 * Provides the single shared ReviewInfoManager, which RunLocal holds for all callers.
 */
#include "game/data/ReviewInfoManager.h"

#include "engine/core/RunLocal.h"

namespace solvane {

ReviewInfoManager& ReviewInfoManager::instance() {
    static RunLocal<ReviewInfoManager> reviewInfo;
    return *reviewInfo;
}

}
