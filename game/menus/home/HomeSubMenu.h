#pragma once

#include "engine/core/StateMachine.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The side menu of the home and of the field. A machine of its own leads to what it offers, and back.
class HomeSubMenu final : public WindowBase<WindowInitDataBase> {
public:
    enum StateEvent { Next = 0, DataAndAccountLink = 7 };

    // Where the pop-ups of what it offers stand.
    Ref<SceneObject> _popupRoot;

    void Initialize(const WindowInitDataBase& data = {}) override;
    bool StateMachineSendEvent(int event) { return _stateMachine->SendEvent(event); }
    void CloseSubMenu() { Close(); }

protected:
    void FinishOpen() override;
    void OnFrame() override;

private:
    Own<StateMachine<HomeSubMenu>> _stateMachine;
};

struct HomeSubMenuMainState final : StateMachine<HomeSubMenu>::State {};

}
