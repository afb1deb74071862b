#include "game/core/MenuSceneBase.h"

#include "game/core/SceneRootBase.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> MenuSceneBase::BeginWhenReady() {
    // Lock the menu until it has opened. An earlier press could start a task, and the menu's own first task
    // would then be dropped.
    SetLocked(true);
    co_await SceneRootBase::SystemRootInitializeTask();
    SetSortingOrder();
    const auto menus = MenuManager::instance();
    const int order = menus->GetSortingOrder();
    std::exception_ptr error;
    try {
        co_await Begin();
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        error = std::current_exception();
    }
    if (!error) co_return;
    // The menu has failed to open. Show a message and close the menu: the code that opened the menu waits for
    // the menu's end.
    UIManager::instance()->ShowInoperableMessage();
    // Menus on top of this menu must close first.
    co_await Until([=, menu = Ref(this)] { return !menu || menus->GetSortingOrder() == order; });
    if (!IsDestroyed()) {
        EndMusic();
        menus->OnCloseEvent();
        menus->GoBackScene();
    }
    std::rethrow_exception(error);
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
        const auto ui = UIManager::instance();
        ui->SystemUI()->DisplayLoadScreen(false);
        // Only fade in if the screen is covered.
        if (ui->GetFadeState() != Fade::State::Idle) ui->FadeIn();
    }
    _animationPlayer->Play("In", {this, &MenuSceneBase::OnOpened});
}

void MenuSceneBase::OnOpened() {
    SetLocked(false);
    MenuManager::instance()->OnOpendEvent();
    if (_backButton) BeginUse();
}

void MenuSceneBase::PlayMusic(const std::string& cue, const std::string& sheet) {
    const auto sound = SoundManager::instance();
    _prePlayingInfo = sound->GetPlayingInfo();
    // Stop the field's music until EndMusic. If a menu under this one has already stopped the music, that
    // menu also starts the music again.
    const auto field = SoundManager::FieldMusic();
    if (field && field->player.GetStatus() != SoundPlayer::Status::Stopped) _fieldMusic = field;
    if (_fieldMusic) _fieldMusic->player.Stop();
    sound->PlayStreamCRI(cue, sheet, true, true, 1);
}

void MenuSceneBase::GoBack() {
    EndUse();
    Close();
}

void MenuSceneBase::EndMusic() {
    if (_prePlayingInfo) {
        const auto sound = SoundManager::instance();
        const auto& [cue, sheet] = *_prePlayingInfo;
        cue.empty() || sheet.empty() ? sound->StopBGM(true, 1)
                                     : sound->PlayStreamCRI(cue, sheet, true, true, 1);
    }
    if (_fieldMusic) _fieldMusic->player.Start();
}

void MenuSceneBase::Close(bool inIsFade) {
    // If this menu has closed already, the code below would close another menu.
    if (IsDestroyed()) throw Cancelled();
    MenuManager::instance()->OnCloseEvent();
    EndMusic();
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
