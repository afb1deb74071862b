#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

class MoneyAndGemInfo;

// Shows the player's rank with the progress to the next one, money and gems, and keeps them up to date.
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
