#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/title/TitleWindowBase.h"

namespace solvane {

// What windows look like that show how far a download is.
class DownloadProgressWindow : public WindowBase<WindowInitDataBase> {
public:
    Ref<Label> titleLabel, bodyLabel, percentLabel;
    // What invites to tap behind it, if anything does, waits until it has gone.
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
    // Never goes back, and never quite ends.
    void ChangeProgress(double current, double max);
    void DownloadComplete();
};

// The same with a bar that fills by itself in ten seconds, waits just before its end, and closes the window
// once the download is complete.
class Downloading final : public DownloadProgressWindow {
public:
    void Open() override;
    void ForceClose();
    // In percent, or as a part of a whole.
    void ChangeProgress(float value) { Reach(value / 100); }
    void ChangeProgress(double currentValue, double maxValue) { Reach(float(currentValue / maxValue)); }
    // Without the automatic bar the window stays until its owner closes it.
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

// Asks whether so much may be downloaded.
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
