#pragma once

#include "engine/ui/Label.h"
#include "game/core/SceneRootBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The title: loads the player's save file and brings the master data up to date with a tap.
class Title2Scene final : public SceneRootBase {
public:
    Ref<CustomButton> tap;
    Ref<Label> message;

protected:
    void OnStart() override { Begin().Forget(); }

private:
    Task<> Begin();
    Task<> Update();
    bool busy_ = false;
};

}
