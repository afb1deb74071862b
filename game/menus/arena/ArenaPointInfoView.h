#pragma once

#include "engine/async/Task.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// What the player has for the arena, each against as much as he can hold, and his gems.
class ArenaPointInfoView final : public Behaviour {
public:
    struct Points {
        Ref<Label> count, max;
    };
    Points _arenaReputationPoint, _arenaRetryPoint;
    Ref<Label> _diaLabel;
    // Its page buys some then.
    Ref<CustomButton> _gemButton;
    // Of points that nothing can be added to.
    Color _pointMaxColor = Color(1);

    static Task<> BuyGems();

protected:
    void OnCreate() override;

private:
    void Update();
    void Show(const Points& points, int item) const;
};

}
