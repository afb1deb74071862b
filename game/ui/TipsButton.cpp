/*
 * Plays the choose sound and asks UIManager for a tips window on each click. The callback is
 * passed on without being moved out, so later clicks use it again.
 */
#include "game/ui/TipsButton.h"

#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"

namespace solvane {

void TipsButton::OnCreate() {
    _button->AddClickEvent({this, [this] { OnClicked(); }});
}

void TipsButton::Initialize(int tipsId, Callback<> callback) {
    _tutorial_id = tipsId;
    _callback = std::move(callback);
    _initialized = true;
}

void TipsButton::OnClicked() {
    if (!_initialized) return;
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    UIManager::instance()->OpenTipsWindow(_tutorial_id, false, _callback, false);
}

}
