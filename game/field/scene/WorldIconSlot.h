#pragma once

#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

// Holds one UI element of WorldSpaceUI, such as an icon, which can be removed at any time, even while it
// loads. As with a `LatestRequest`, only the newest request counts: each request removes the previous
// element.
//
//     WorldIconSlot icon_;
//     if (auto icon = co_await icon_.Await(world->CreateFollwingSuggestUI(key, &object(), offset))) …
//     icon_.Clear();
class WorldIconSlot {
public:
    WorldIconSlot() = default;
    WorldIconSlot(const WorldIconSlot&) = delete;
    ~WorldIconSlot() { Clear(); }

    // Waits until the UI element is created, and stores it here. Returns null if the element could not be
    // created, or was removed or replaced meanwhile.
    Task<WorldSpaceUI::ObjectDataPtr> Await(Task<WorldSpaceUI::ObjectDataPtr> making);
    void Clear();
    // Null until the UI element has loaded.
    const WorldSpaceUI::ObjectDataPtr& Get() const { return state_->piece; }

private:
    struct State {
        int newest = 0;
        WorldSpaceUI::ObjectDataPtr piece;
    };
    static Task<WorldSpaceUI::ObjectDataPtr> Result(std::shared_ptr<State> state,
                                                    Task<WorldSpaceUI::ObjectDataPtr> making);

    std::shared_ptr<State> state_ = std::make_shared<State>();
};

}
