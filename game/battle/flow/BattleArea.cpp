#include "game/battle/flow/BattleArea.h"

namespace solvane {

void BattleArea::SetAreaRange(float in_range) {
    range_ = in_range;
    transform().SetLocalScale(glm::vec3(in_range));
}

}
