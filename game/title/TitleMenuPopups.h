#pragma once

#include "game/title/TitleWindowBase.h"

namespace solvane {

// Tells what a service of the title menu will do, and asks whether it may. The background and the back key
// count as "cancel".
class TitleQuestionPopup : public TitleWindowBase<WindowInitDataBase>, public SetUpButtoneEvent {
public:
    Ref<Label> _titleLabel, _bodyLabel, _warningLabel;
    Ref<CustomButton> _okButton, _canselButton, _backgroundButton;

    void SetUpButtonEvent(Callback<> okEvent, Callback<> canselEvent, Callback<> otherEvent = {}) override {
        okEvent_ = std::move(okEvent);
        canselEvent_ = std::move(canselEvent);
    }

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { Answer(canselEvent_); }
    void Show(const std::string& titleKey, std::string body, std::string warning,
              const WindowButtonParameter& ok);

private:
    void Answer(Callback<> answer);
    Callback<> okEvent_, canselEvent_;
};

// Before everything is downloaded; shows how much that is.
class BatchDownloadPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

class DataRecoveryPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

class UserDataDeletePopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

// Shows whose data it is.
class UserDataDeleteFinalConfirmationPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

// Clears the downloaded data as soon as it is open, and then closes.
class DataRestoringPopup final : public WindowBase<WindowInitDataBase> {
public:
    Ref<Label> _label1, _label2;

    void Initialize(const WindowInitDataBase& data) override;

protected:
    void FinishOpen() override;

private:
    Task<> ClearChase();
};

}
