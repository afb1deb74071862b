/*
 * Ties a pop-up's back key handler to the time between FinishOpen and Close.
 */
#include "game/ui/PopupBase.h"

#include "game/core/AndroidBackKeyManager.h"

namespace solvane {

void PopupTransition::Close() {
    if (!IsActive() || IsClosing()) return;
    AndroidBackKeyManager::instance()->RemoveEvent({this, &PopupTransition::OnBackKey});
    // Whatever is open below is driven again at once.
    OffController();
    WindowTransition::Close();
}

void PopupTransition::FinishOpen() {
    // A window closed while still opening must not register, since Close has already removed the
    // handler.
    if (!IsClosing()) AndroidBackKeyManager::instance()->AddEvent({this, &PopupTransition::OnBackKey});
    WindowTransition::FinishOpen();
}

}
