#include "game/menus/home/HomeSubMenu.h"

#include "game/menus/home/HomeSubMenuDataAndAccountLink.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void HomeSubMenu::Initialize(const WindowInitDataBase&) {
    _stateMachine = Make<StateMachine<HomeSubMenu>>(*this);
    _stateMachine->AddTransition<HomeSubMenuMainState, HomeSubMenuDataAndAccountLink>(DataAndAccountLink);
    _stateMachine->AddTransition<HomeSubMenuDataAndAccountLink, HomeSubMenuMainState>(Next);
    _stateMachine->SetStartState<HomeSubMenuMainState>();
}

void HomeSubMenu::FinishOpen() {
    SystemUtility::SetAndroidBackKeyEvent({this, &HomeSubMenu::CloseSubMenu});
    WindowBase::FinishOpen();
}

void HomeSubMenu::OnFrame() {
    WindowBase::OnFrame();
    _stateMachine->Update();
}

}
