#pragma once

#include "game/core/AndroidBackKeyManager.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// A window that shows only while it is open, and that the back key closes.
template <class T> class PopupBase : public WindowBase<T> {
public:
    void Close() override {
        if (!this->IsActive() || this->IsClosing()) return;
        AndroidBackKeyManager::instance()->RemoveEvent({this, &PopupBase::OnBackKey});
        // Whatever is open below is driven again at once.
        this->OffController();
        WindowBase<T>::Close();
    }

protected:
    void FinishOpen() override {
        if (!this->IsClosing()) AndroidBackKeyManager::instance()->AddEvent({this, &PopupBase::OnBackKey});
        WindowBase<T>::FinishOpen();
    }
    virtual void OnBackKey() { Close(); }
    // For buttons: a tap while the window still opens does nothing.
    void ClickToClose() {
        if (!this->IsOpening()) Close();
    }
};

}
