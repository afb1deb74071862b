#pragma once

namespace solvane {

struct DamageNum {
    // What a number over a character tells, which decides its look.
    enum class DamageNumberType {
        None,
        Enemy,
        Advantage,
        DisAdvantage,
        Critical,
        EnemyCritical,
        HPHeel,
        Injured,
        GuardBreak,
        EnemyGuardBreak
    };
};

}
