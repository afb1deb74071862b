#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// The name of another player over that player's character in co-op battles.
class MultiPlayUserNameUI final : public Behaviour {
public:
    Ref<Label> text;

    void SetUserName(std::string in_name) { text->text = std::move(in_name); }
};

}
