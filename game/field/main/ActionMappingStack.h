#pragma once

#include "game/battle/control/ButtonActionMapping.h"

namespace solvane {

// What buttons mean while something else than usual counts, such as freeing oneself. The newest wins, and its
// result isn't looked up again.
class ActionMappingStack {
public:
    struct Mapping {
        ButtonActionMapping overridden_id{}, override_id{};
        bool operator==(const Mapping&) const = default;
    };
    using Mappings = std::vector<Mapping>;
    // The buttons do nothing.
    static Mappings Blocked(std::initializer_list<ButtonActionMapping> buttons) {
        Mappings blocked;
        for (ButtonActionMapping button : buttons)
            blocked.push_back({button, ButtonActionMapping::None});
        return blocked;
    }

    void Add(Mapping mapping) { mappings.insert(mappings.begin(), mapping); }
    void Add(const Mappings& added) {
        for (const Mapping& mapping : added)
            Add(mapping);
    }
    // Only while nothing else counts.
    void AddOldest(Mapping mapping) { mappings.push_back(mapping); }
    void Remove(const Mapping& mapping) {
        auto newest = std::ranges::find(mappings, mapping);
        if (newest != mappings.end()) mappings.erase(newest);
    }
    void Remove(const Mappings& removed) {
        for (const Mapping& mapping : removed)
            Remove(mapping);
    }
    void Clear() {
        mappings.clear();
        ++times_cleared;
    }
    // Whoever added some before the last time has none to take back.
    int TimesCleared() const { return times_cleared; }
    ButtonActionMapping Find(ButtonActionMapping button) const {
        auto newest = std::ranges::find(mappings, button, &Mapping::overridden_id);
        return newest != mappings.end() ? newest->override_id : button;
    }

private:
    // The newest first.
    Mappings mappings;
    int times_cleared = 0;
};

}
