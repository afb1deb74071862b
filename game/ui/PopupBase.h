#pragma once

#include "game/ui/WindowBase.h"

namespace solvane {

// How a window comes and goes that shows only while it is open, and that the back key closes.
class PopupTransition : public WindowTransition {
public:
    void Close() override;

protected:
    void FinishOpen() override;
    virtual void OnBackKey() { Close(); }
    // For buttons: a tap while the window still opens does nothing.
    void ClickToClose() {
        if (!IsOpening()) Close();
    }
};

template <class T> class PopupBase : public PopupTransition {
public:
    virtual void Initialize(const T& data) {}
};

}
