#pragma once

#include "engine/ui/Label.h"
#include "game/ui/CustomToggle.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The size of the download with voices, and without.
struct DownloadVoicePopupInitData : WindowInitDataBase {
    std::string _WithVoiceDLNum, _NoVoiceDLNum;
};

// Asks whether to download the voices of the story. The answer is `Choice::Ok` if the player wants them.
class DownloadVoicePopup final : public WindowBase<DownloadVoicePopupInitData, PopupTransition> {
public:
    // Set by the object's template in content/.
    Ref<CustomButton> _okButton, _canselButton, background;
    Ref<Label> _titleLabel, _body1Label, _body2Label, _body3Label, _WithVoiceDLNum, _NoVoiceDLNum;
    Ref<CustomToggle> _on_toggle, _off_toggle;

    void Initialize(const DownloadVoicePopupInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { _canselButton->ClickEventController(); }

private:
    void OnClickOK();
};

}
