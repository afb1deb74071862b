/*
 * Writes a holding before and after a payment, and colours the second number by the outcome.
 */
#include "game/ui/HoldingLabels.h"

#include "engine/core/Numbers.h"
#include "game/core/LocalizeManager.h"

namespace solvane {

void HoldingLabels::Show(int held, int spent, bool is_plain) const {
    static constexpr Color changed = {76 / 255.0f, 181 / 255.0f, 1, 1};
    const auto text = [is_plain](int number) {
        return is_plain ? std::to_string(number) : LocalizeManager::instance()->ToStringInteger(number);
    };
    before->text = text(held);
    // The subtraction uses 64 bits, as a negative `spent` could overflow an int.
    after->text = text(SaturatingCast<int>(int64_t(held) - spent));
    // With 5 held and 8 spent, the label shows -3 in the colour `missing`.
    after->color = held < spent ? missing : spent == 0 ? before->color : changed;
}

}
