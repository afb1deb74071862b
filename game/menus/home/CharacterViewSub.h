#pragma once

#include "game/menus/home/CharacterViewBase.h"

namespace solvane {

// Stands beside the one who talks.
class CharacterViewSub final : public CharacterViewBase {
public:
    void Continue();
    void Stop();
};

}
