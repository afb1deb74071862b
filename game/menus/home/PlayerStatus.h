#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

class MoneyAndGemInfo;

// The player's rank, how far the next one is, and what he can spend, as it is at any time.
class PlayerStatus final : public Behaviour {
public:
    Ref<Label> _userRankLabel;
    // Fills up towards the next rank.
    Ref<Image> _userRankGauge;
    Ref<MoneyAndGemInfo> _moneyAndGemInfo;

protected:
    void OnCreate() override;
    void OnEnable() override { Update(); }

private:
    void Update();
    void UpdateUserRankDisplay();
    void UpdateMoneyAndGemInfo();
};

}
