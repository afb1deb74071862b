#include "game/data/ReviewInfoManager.h"

#include "engine/core/Global.h"

namespace solvane {

ReviewInfoManager& ReviewInfoManager::instance() {
    static Global<ReviewInfoManager> reviewInfo;
    return *reviewInfo;
}

}
