#pragma once

#include "game/ui/CommonWindow.h"
#include "game/ui/SoundVolumes.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The volumes, over a running story. Of the standard pop-up's settings it takes which buttons show and who is
// told, in the end, which was pressed last.
class SoundOptionPopup final : public WindowBase<CommonWindowInitData, PopupTransition> {
public:
    static constexpr const char* ControllerKey = "SoundOptionPopup";

    Ref<Image> _backgroundImage;
    // Closes, and sets everything back.
    Ref<CustomButton> _button1, _button2;
    Ref<SoundVolumes> volumes;

    void Initialize(const CommonWindowInitData& data) override;
    void HiddenBackGround();
    // In place of closing.
    void AddClickEvent(Callback<> clicked);

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;

private:
    void OnClickClose();
    void OnClickReset();

    CommonWindowInitData _initData;
    int _selectButton = 0;
};

}
