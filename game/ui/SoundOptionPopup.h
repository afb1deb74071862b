#pragma once

#include "game/ui/CommonWindow.h"
#include "game/ui/SoundVolumes.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The volume settings during a story. Of CommonWindowInitData, only two things are used: whether each button
// is shown, and the callback, which gets the index of the last pressed button.
class SoundOptionPopup final : public WindowBase<CommonWindowInitData, PopupTransition> {
public:
    static constexpr const char* ControllerKey = "SoundOptionPopup";

    Ref<Image> _backgroundImage;
    // The first button closes the pop-up, the second resets the volumes.
    Ref<CustomButton> _button1, _button2;
    Ref<SoundVolumes> volumes;

    void Initialize(const CommonWindowInitData& data) override;
    void HiddenBackGround();
    // From now on, a click on the first button calls `clicked`, and no longer closes the pop-up.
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
