#pragma once

#include "engine/render/Picture.h"
#include "game/core/MenuPage.h"

namespace solvane {

class CustomButton;

// Shows the photograph that the player has just taken, and saves it on the phone or shares it.
class ARTemporaryState final : public MenuPage {
public:
    Ref<Image> _save_image;
    Ref<CustomButton> _save_button, _share_button;

    Task<> Show(Pixels photograph);

protected:
    void OnCreate() override;

private:
    Task<> Save();
    Task<> MissionReportConnectStart();
    void Share();

    Pixels photograph_;
};

}
