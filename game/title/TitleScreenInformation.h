#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The texts on the title screen: versions, the player's id, and the request to tap the screen.
class TitleScreenInformation final : public Behaviour {
public:
    Ref<Label> app_text, res_text, player_id_text, tap_text;
    // Makes `tap_text` a button, which keyboard and gamepad can press.
    Ref<CustomButton> tap_button;
    // May be null.
    Ref<CustomButton> copyIdButton;

    void SetApplicationVersion(const std::string& version) { app_text->text = "APP:" + version; }
    void SetResourceVersion(const std::string& version) { res_text->text = "RES:" + version; }
    // Shows the id; 0 hides it.
    void SetPlayerID(int64_t id);
    void SetTapText();
    void SetClickCopyId(Callback<> action) { m_pushCopyIdButton = std::move(action); }
    void ClickCopyIdButton();

protected:
    void OnCreate() override;

private:
    Callback<> m_pushCopyIdButton;
};

}
