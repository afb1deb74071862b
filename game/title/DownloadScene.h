#pragma once

#include "engine/audio/MoviePlayer.h"
#include "game/core/SceneRootBase.h"
#include "game/title/DownloadWindows.h"

namespace solvane {

// Downloads the game's main resources: asks first, shows a film meanwhile, and leads home.
class DownloadScene final : public SceneRootBase {
public:
    Ref<MoviePlayer> movie_controller;
    Ref<Downloading2> _downloadUI;
    Ref<UpdateDownloadPopup> _downloadCheckUI;

protected:
    void OnStart() override { Begin().Forget(); }
    void OnRemove() override;

private:
    Task<> Begin();
    Task<bool> Confirm();
    // Shows the error, and then returns to the title.
    void ShowError();
    void PlayMovie();
    void DispDownloadUI();
    void UpdateProgressBar();
    void GoHomeScene();
};

}
