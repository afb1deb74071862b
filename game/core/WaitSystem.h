#pragma once

#include "game/core/DownloadManager.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The screen that is shown while the game starts. It tells the player if the server can't be reached, and
// opens the title once the game is ready.
class WaitSystem final : public Behaviour {
public:
    Ref<SceneObject> dialog;
    Ref<CustomButton> dialogButton;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void DrawDialog(bool drawn);
    void HearButtons();
    void FollowCatalog();
    void OpenTitleWhenReady();

    DownloadManager::UpdateCatalogState updateCatalogState = DownloadManager::UpdateCatalogState::None;
    bool isUpdate = true;
    bool isDrawDialog = false;
    bool isUIManagerDips = false;
    float timer = 1;
};

}
