/*
 * Numbers the requests, so that an element which loads too late is removed instead of stored; the
 * shared state lets a waiting Result finish after its slot is gone.
 */
#include "game/field/scene/WorldIconSlot.h"

namespace solvane {

using Piece = WorldSpaceUI::ObjectDataPtr;

// Removes only the UI element's object. WorldSpaceUI then forgets the element by itself.
static void RemovePiece(const Piece& piece) {
    if (piece && piece->created_object) SceneObject::Remove(piece->created_object.Get());
}

void WorldIconSlot::Clear() {
    ++state_->newest;
    RemovePiece(std::exchange(state_->piece, nullptr));
}

Task<Piece> WorldIconSlot::Await(Task<Piece> making) {
    Clear();
    return Result(state_, std::move(making));
}

Task<Piece> WorldIconSlot::Result(std::shared_ptr<State> state, Task<Piece> making) {
    const int number = state->newest;
    Piece made;
    try {
        made = co_await making;
    } catch (const std::exception&) {
        // Errors of outdated requests are dropped. `made` is then null, and so is the result.
        if (number == state->newest) throw;
    }
    if (number == state->newest) co_return state->piece = made;
    RemovePiece(made);
    co_return nullptr;
}

}
