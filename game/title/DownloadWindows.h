#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/title/TitleWindowBase.h"

namespace solvane {

// Base of the windows that show the progress of a download.
class DownloadProgressWindow : public WindowBase<WindowInitDataBase> {
public:
    Ref<Label> titleLabel, bodyLabel, percentLabel;
    // The title screen's text that asks for a tap. Hidden while this window is open. May be null.
    Ref<Label> tapLabel;
    Ref<Image> gauge;

    void Initialize(const WindowInitDataBase& data) override;
    void Open() override;

protected:
    void OnDisable() override;
    void Show(float fraction);
    float value_ = 0;
};

// The progress of a download that the player waits for.
class Downloading2 final : public DownloadProgressWindow {
public:
    // The bar never moves back, and reaches its end only with DownloadComplete.
    void ChangeProgress(double current, double max);
    void DownloadComplete();
};

// Like Downloading2, but the bar fills by itself in ten seconds and stops just before its end. When the
// download is complete, the window closes.
class Downloading final : public DownloadProgressWindow {
public:
    void Open() override;
    void ForceClose();
    // Shows the progress, given in percent or as a part of `maxValue`.
    void ChangeProgress(float value) { Reach(value / 100); }
    void ChangeProgress(double currentValue, double maxValue) { Reach(float(currentValue / maxValue)); }
    // Sets whether the bar fills by itself. If not, DownloadComplete doesn't close the window: call Close.
    void ChangeDownload(bool isAuto) { _isAuto = isAuto; }
    void DownloadComplete();

protected:
    void OnFrame() override;

private:
    static constexpr float STOP_PROGRESS = 0.99f;
    void Reach(float fraction);
    void OnChangeValue(float fraction);

    float _time = 0;
    bool _isAuto = true, _isWait = false, _isComplete = false;
};

struct UpdateDownloadPopupInitData : WindowInitDataBase {
    std::string _dataSize;
};

// Asks whether to start a download, and shows its size.
class UpdateDownloadPopup final : public WindowBase<UpdateDownloadPopupInitData, TitleWindowBase> {
public:
    Ref<Label> titleLabel, bodyLabel, warningLabel, sizeLabel;
    Ref<CustomButton> okButton, cancelButton, background;

    void Initialize(const UpdateDownloadPopupInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
