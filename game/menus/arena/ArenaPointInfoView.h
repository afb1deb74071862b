#pragma once

#include "engine/async/Task.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Shows the player's two kinds of arena points with their maximums, and the player's gems.
class ArenaPointInfoView final : public Behaviour {
public:
    struct Points {
        Ref<Label> count, max;
    };
    Points _arenaReputationPoint, _arenaRetryPoint;
    Ref<Label> _diaLabel;
    // The page that contains this view opens the gem shop when this button is pressed.
    Ref<CustomButton> _gemButton;
    // The colour of points that have reached their maximum.
    Color _pointMaxColor = Color(1);

    static Task<> BuyGems();

protected:
    void OnCreate() override;

private:
    void Update();
    void Show(const Points& points, int item) const;
};

}
