/*
 * Draws download progress and asks for consent to a download. Show is the one place that writes
 * the bar, its percentage and `value_`, which the subclasses read to keep the bar from moving
 * back. Downloading2 shows what its caller reports, while Downloading can also advance by itself
 * in each frame and passes its values through OnChangeValue, which decides when to hold, fill or
 * close.
 */
#include "game/title/DownloadWindows.h"

#include "engine/core/Time.h"
#include "game/title/Title2Scene.h"

namespace solvane {

void DownloadProgressWindow::Initialize(const WindowInitDataBase&) {
    titleLabel->text = TitleText("DOWNLOADING_TITLE");
    bodyLabel->text = TitleText("DOWNLOADING_BODY");
    Show(0);
}

void DownloadProgressWindow::Show(float fraction) {
    value_ = fraction;
    gauge->fillAmount = fraction;
    // Rounds up to two decimals: 0.12341 gives 1234.1, then 1235, and shows 12.35%.
    percentLabel->text = fmt::format("{:.2f}%", std::ceil(fraction * 10000) / 100);
}

void DownloadProgressWindow::Open() {
    Initialize({});
    if (tapLabel) tapLabel->object().SetActive(false);
    WindowBase::Open();
}

void DownloadProgressWindow::OnDisable() {
    if (tapLabel) tapLabel->object().SetActive(true);
    WindowBase::OnDisable();
}

void Downloading2::ChangeProgress(double current, double max) {
    // A size of 0 counts as no progress, which avoids dividing by zero. The upper limit shows as
    // 99.99%.
    float reached = max > 0 ? std::clamp(float(current / max), 0.0f, 0.9999f) : 0;
    Show(std::max(value_, reached));
}

void Downloading2::DownloadComplete() {
    Show(1);
    Close();
}

void Downloading::Open() {
    // Reset these for each opening: with `_isComplete` still set, OnChangeValue would ignore every
    // value. Initialize, called by the base's Open, resets `value_`.
    _time = 0;
    _isWait = true;
    _isComplete = false;
    DownloadProgressWindow::Open();
}

void Downloading::ForceClose() {
    Close();
    FinishClose();
}

void Downloading::OnFrame() {
    if (_isAuto && !_isComplete) OnChangeValue(_time += Time::Delta() / 10);
    DownloadProgressWindow::OnFrame();
}

void Downloading::Reach(float fraction) {
    // Starting from the larger value keeps the bar from moving back. Storing it in `_time` lets
    // the automatic filling go on from there.
    _time = std::max(value_, std::clamp(fraction, 0.0f, 1.0f));
    OnChangeValue(_time);
}

void Downloading::OnChangeValue(float fraction) {
    // While the bar waits, values from STOP_PROGRESS up are dropped, but `_time` keeps growing in
    // OnFrame. That is why DownloadComplete sets it anew.
    if (_isComplete || (_isAuto && _isWait && fraction >= STOP_PROGRESS)) return;
    Show(std::min(fraction, 1.0f));
    // Only a value above 1 completes the window. Reach stops at 1, so a reported 100% doesn't
    // close it.
    _isComplete = fraction > 1;
    if (_isComplete) Close();
}

void Downloading::DownloadComplete() {
    if (_isComplete) return;
    _isWait = false;
    // If the bar fills by itself, set it to just below its maximum. The next frames take it past the maximum,
    // which closes the window.
    if (_isAuto) _time = 1 - Time::Delta() / 8;
    // With frames of 0.016 s, `_time` starts at 0.998, and steps of 0.0016 take it to 0.9996 and
    // then 1.0012, which closes the window. Without automatic filling, exactly 1 fills the bar and
    // leaves the window open.
    OnChangeValue(_isAuto ? _time : 1);
}

void UpdateDownloadPopup::OnCreate() {
    SetAnswer(okButton, Choice::Ok);
    SetAnswer(cancelButton, Choice::Cancel);
    SetAnswer(background, Choice::Cancel);
}

void UpdateDownloadPopup::Initialize(const UpdateDownloadPopupInitData& data) {
    titleLabel->text = TitleText("UPDATEDOWNLOAD_TITLE");
    bodyLabel->text = TitleText("UPDATEDOWNLOAD_BODY");
    warningLabel->text = TitleText("UPDATEDOWNLOAD_WARNING");
    sizeLabel->text = fmt::format("({})", data._dataSize);
    InitializeButton(okButton, {._tableName = "Title", ._key = "OK"});
    InitializeButton(cancelButton,
                     {._tableName = "Title", ._key = "CANSEL", ._cueName = "se_sys_menu_cancel"});
}

void UpdateDownloadPopup::OnController() {
    SetControllerData(KeyGuideType::None, FullClassName(*this));
    SetOkCancel(okButton, cancelButton);
    _controllerData->SetFinished();
}

}
