#include "game/core/MenuSceneBase.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/ui/BackButton.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> MenuSceneBase::BeginWhenReady() {
    co_await SystemRootInitializeTask();
    SetSortingOrder();
    co_await Begin();
}

void MenuSceneBase::SetSortingOrder() {
    for (auto& canvas : _canvasList)
        canvas->sortingOrder += MenuManager::instance()->GetSortingOrder();
}

void MenuSceneBase::SetCanvasEnabled(bool inEnabled) {
    for (auto& canvas : _canvasList)
        canvas->SetEnabled(inEnabled);
}

void MenuSceneBase::Open(bool inIsFade) {
    if (inIsFade) {
        UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
        UIManager::instance()->FadeIn();
    }
    _animationPlayer->Play("In", {this, &MenuSceneBase::OnOpened});
}

void MenuSceneBase::OnOpened() {
    MenuManager::instance()->OnOpendEvent();
    if (!back_) return;
    const Callback<> leave(this, &MenuSceneBase::Leave);
    back_->SetCallback(leave);
    AndroidBackKeyManager::instance()->AddEvent(leave);
}

void MenuSceneBase::Leave() {
    if (!CanLeave()) return;
    back_->SetCallback({});
    AndroidBackKeyManager::instance()->RemoveEvent({this, &MenuSceneBase::Leave});
    Close();
}

void MenuSceneBase::Close(bool inIsFade) {
    // Whatever has taken this menu's place stays.
    if (IsDestroyed()) throw Cancelled();
    MenuManager::instance()->OnCloseEvent();
    _onEndCloseAnimation = false;
    _onEndFadeOut = !inIsFade;
    if (inIsFade) UIManager::instance()->FadeOut(0.1f, {this, &MenuSceneBase::OnEndFadeOut});
    _animationPlayer->Play("Out", {this, &MenuSceneBase::OnEndCloseAnimation});
}

void MenuSceneBase::OnEndFadeOut() {
    _onEndFadeOut = true;
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true);
    CallOnClosed();
}

void MenuSceneBase::OnEndCloseAnimation() {
    _onEndCloseAnimation = true;
    CallOnClosed();
}

void MenuSceneBase::CallOnClosed() {
    if (!_onEndFadeOut || !_onEndCloseAnimation) return;
    _onEndFadeOut = _onEndCloseAnimation = false;
    OnClosed();
}

void MenuSceneBase::OnClosed() { MenuManager::instance()->GoBackScene(); }

}
