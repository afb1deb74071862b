#pragma once

#include "engine/ui/Canvas.h"
#include "game/core/AudioMiddlewareManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuPage.h"

namespace solvane {

// The root of a menu scene. A menu builds itself in `Begin`, and calls `Open` when it is ready to be seen. If
// the menu has a `_backButton`, `Open` also enables this button and the controls for keyboard and gamepad.
class MenuSceneBase : public MenuPage {
public:
    std::vector<Ref<Canvas>> _canvasList;

    virtual void Open(bool inIsFade = true);
    virtual void Close(bool inIsFade = true);
    // Shows or hides the menu's canvases, for example while another menu covers it.
    void SetCanvasEnabled(bool inEnabled);

protected:
    void OnStart() override { BeginWhenReady().Forget(); }
    virtual Task<> Begin() { co_return; }
    virtual void OnOpened();
    virtual void OnClosed();
    void GoBack() override;
    // Plays music until the menu closes. Then the previous music plays again.
    void PlayMusic(const std::string& cue, const std::string& sheet);

private:
    Task<> BeginWhenReady();
    void SetSortingOrder();
    void EndMusic();
    void OnEndFadeOut();
    void OnEndCloseAnimation();
    void CallOnClosed();

    // The music that played before the menu's own.
    std::optional<AudioMiddlewareManager::PlayingInfo> _prePlayingInfo;
    Ref<SoundSource> _fieldMusic;
    // The menu has closed once both the fade and the closing animation have ended.
    bool _onEndFadeOut = false;
    bool _onEndCloseAnimation = false;
};

}
