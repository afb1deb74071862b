#include "game/title/DownloadWindows.h"

#include "game/title/Title2Scene.h"

namespace solvane {

void Downloading2::Initialize(const WindowInitDataBase&) {
    titleLabel->text = TitleText("DOWNLOADING_TITLE");
    bodyLabel->text = TitleText("DOWNLOADING_BODY");
    value_ = 0;
    ChangeProgress(0, 0);
}

void Downloading2::Open() {
    Initialize({});
    tapLabel->object().SetActive(false);
    WindowBase::Open();
}

void Downloading2::ChangeProgress(double current, double max) {
    float reached = max > 0 ? std::clamp(float(current / max), 0.0f, 0.9999f) : 0;
    value_ = std::max(value_, reached);
    gauge->fillAmount = value_;
    percentLabel->text = fmt::format("{:.2f}%", std::ceil(value_ * 10000) / 100);
}

void Downloading2::DownloadComplete() {
    gauge->fillAmount = 1;
    percentLabel->text = "100.00%";
    Close();
}

void UpdateDownloadPopup::OnCreate() {
    okButton->AddClickEvent({this, [this] { Answer(true); }});
    cancelButton->AddClickEvent({this, [this] { Answer(false); }});
    background->AddClickEvent({this, [this] { Answer(false); }});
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

void UpdateDownloadPopup::SetUpButtonEvent(Callback<> ok, Callback<> cancel) {
    ok_ = std::move(ok);
    cancel_ = std::move(cancel);
}

void UpdateDownloadPopup::OnController() {
    SetControllerData(KeyGuideType::None, FullClassName(*this));
    SetOkCancel(okButton, cancelButton);
    _controllerData->SetFinished();
}

void UpdateDownloadPopup::Answer(bool yes) {
    yes_ = yes;
    Close();
}

void UpdateDownloadPopup::FinishClose() {
    PopupBase::FinishClose();
    Callback<> answer = std::exchange(yes_, false) ? ok_ : cancel_;
    answer();
}

}
