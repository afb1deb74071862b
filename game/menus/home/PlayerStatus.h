#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

class MoneyAndGemInfo;

// The player's rank, how far the next one is, and what he can spend.
class PlayerStatus final : public Behaviour {
public:
    Ref<Label> _userRankLabel;
    // Fills up towards the next rank.
    Ref<Image> _userRankGauge;
    Ref<MoneyAndGemInfo> _moneyAndGemInfo;

    void Update();
    void UpdateUserRankDisplay();
    void UpdateMoneyAndGemInfo();
};

}
