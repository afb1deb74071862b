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

    void Add(Mapping mapping) { mappings.push_back(mapping); }
    void Remove(const Mapping& mapping) {
        auto newest = std::ranges::find_last(mappings, mapping);
        if (!newest.empty()) mappings.erase(newest.begin());
    }
    ButtonActionMapping Find(ButtonActionMapping button) const {
        auto newest = std::ranges::find_last(mappings, button, &Mapping::overridden_id);
        return newest.empty() ? button : newest.front().override_id;
    }

private:
    std::vector<Mapping> mappings;
};

}
