#pragma once

#include "engine/ui/Label.h"
#include "game/battle/ui/HPBar.h"

namespace solvane {

// The HP bar of the controlled character, with numbers.
class PlayerHPBar final : public HPBar {
public:
    // Set by the object's template in content/.
    Ref<Label> max_hp, current_hp;

    void SetMaxValue(float in_max_value) override {
        HPBar::SetMaxValue(in_max_value);
        max_hp->text = ToText(in_max_value);
    }
    void SetValue(float in_value) override {
        HPBar::SetValue(in_value);
        current_hp->text = ToText(in_value);
    }
};

}
