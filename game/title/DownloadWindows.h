#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/title/TitleWindowBase.h"

namespace solvane {

// The progress of a download that the player waits for.
class Downloading2 final : public WindowBase<WindowInitDataBase> {
public:
    Ref<Label> titleLabel, bodyLabel, percentLabel, tapLabel;
    Ref<Image> gauge;

    void Initialize(const WindowInitDataBase& data) override;
    void Open() override;
    // Never goes back, and never quite ends.
    void ChangeProgress(double current, double max);
    void DownloadComplete();

private:
    float value_ = 0;
};

struct UpdateDownloadPopupInitData : WindowInitDataBase {
    std::string _dataSize;
};

// Asks whether so much may be downloaded. The background and the back key count as "no".
class UpdateDownloadPopup final : public TitleWindowBase<UpdateDownloadPopupInitData> {
public:
    Ref<Label> titleLabel, bodyLabel, warningLabel, sizeLabel;
    Ref<CustomButton> okButton, cancelButton, background;

    void Initialize(const UpdateDownloadPopupInitData& data) override;
    void SetUpButtonEvent(Callback<> ok, Callback<> cancel);

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;

private:
    void Answer(bool yes);
    Callback<> ok_, cancel_;
    bool yes_ = false;
};

}
