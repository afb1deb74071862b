#pragma once

#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

// The one piece over the world that somebody shows, and withdraws whenever he likes, also while it still
// loads. Like a `Latest` it keeps to the newest request; the piece before goes.
//
//     LatestPiece icon_;
//     if (auto icon = co_await icon_.Await(world->CreateFollwingSuggestUI(key, &object(), offset))) …
//     icon_.Clear();
class LatestPiece {
public:
    LatestPiece() = default;
    LatestPiece(const LatestPiece&) = delete;
    ~LatestPiece() { Clear(); }

    // None when it was withdrawn meanwhile, or could not be made.
    Task<WorldSpaceUI::ObjectDataRef> Await(Task<WorldSpaceUI::ObjectDataRef> making);
    void Clear();
    // None before it has come.
    const WorldSpaceUI::ObjectDataRef& Get() const { return shown_->piece; }

private:
    struct Shown {
        int newest = 0;
        WorldSpaceUI::ObjectDataRef piece;
    };
    static Task<WorldSpaceUI::ObjectDataRef> Result(std::shared_ptr<Shown> shown,
                                                    Task<WorldSpaceUI::ObjectDataRef> making);

    std::shared_ptr<Shown> shown_ = std::make_shared<Shown>();
};

}
