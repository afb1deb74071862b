#pragma once

#include "game/battle/control/ButtonActionMapping.h"

namespace solvane {

// Overrides what buttons do in special situations, e.g. in battles. The newest override of a button wins. The
// resulting action isn't overridden again.
class ActionMappingStack {
public:
    struct Mapping {
        ButtonActionMapping overridden_id{}, override_id{};
        bool operator==(const Mapping&) const = default;
    };
    using Mappings = std::vector<Mapping>;
    // Mappings that make these buttons do nothing.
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
    // Adds a mapping as if it were the oldest, so that every other mapping of the same button overrides it.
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
    // Code that adds mappings stores this number with them. If the number has changed, `Clear` has already
    // removed the mappings, and they must not be removed again.
    int TimesCleared() const { return times_cleared; }
    ButtonActionMapping Find(ButtonActionMapping button) const {
        auto newest = std::ranges::find(mappings, button, &Mapping::overridden_id);
        return newest != mappings.end() ? newest->override_id : button;
    }

private:
    // Newest first.
    Mappings mappings;
    int times_cleared = 0;
};

}
