#pragma once

#include "game/battle/control/ButtonActionMapping.h"

namespace solvane {

// What buttons mean while something else than usual counts, such as freeing oneself. The newest wins.
class ActionMappingStack {
public:
    struct Mapping {
        ButtonActionMapping overridden_id{}, override_id{};
        bool operator==(const Mapping&) const = default;
    };

    void Add(Mapping mapping) { mappings.insert(mappings.begin(), mapping); }
    void Remove(const Mapping& mapping) {
        auto newest = std::ranges::find(mappings, mapping);
        if (newest != mappings.end()) mappings.erase(newest);
    }
    ButtonActionMapping Find(ButtonActionMapping button) const {
        auto newest = std::ranges::find(mappings, button, &Mapping::overridden_id);
        return newest != mappings.end() ? newest->override_id : button;
    }

private:
    // The newest first.
    std::vector<Mapping> mappings;
};

}
