#include "game/ui/HoldingLabels.h"

#include "engine/core/Numbers.h"
#include "game/core/LocalizeManager.h"

namespace solvane {

void HoldingLabels::Show(int held, int spent) const {
    static constexpr Color changed = {76 / 255.0f, 181 / 255.0f, 1, 1};
    const auto texts = LocalizeManager::instance();
    before->text = texts->ToStringInteger(held);
    after->text = texts->ToStringInteger(Fit<int>(int64_t(held) - spent));
    after->color = held < spent ? missing : spent == 0 ? before->color : changed;
}

}
