#pragma once

#include "game/title/TitleWindowBase.h"

namespace solvane {

// The texts of the table "Title", one below the other.
std::string TitleLines(std::initializer_list<const char*> keys);

// Tells what a service of the title menu will do, and asks whether it may. The background and the back key
// count as "cancel".
class TitleQuestionPopup : public WindowBase<WindowInitDataBase, TitleWindowBase> {
public:
    Ref<Label> _titleLabel, _bodyLabel, _warningLabel;
    Ref<CustomButton> _okButton, _canselButton, _backgroundButton;
    // For something else that only some windows offer.
    Ref<CustomButton> _otherButton;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { _canselButton->ClickEventController(); }
    // Where a window departs from the input that presses each button.
    virtual void Bind(ControllerData& data) {}
    void Show(const std::string& titleKey, std::string body, std::string warning,
              const WindowButtonParameter& ok);
    // An account's id and name, between two texts.
    static std::string AboutPlayer(const char* before, int64_t id, const std::string& name,
                                   const char* after);

    KeyGuideType keyGuideType = KeyGuideType::None;
};

// Asks once more before something that can't be taken back. Two quick taps don't lead there, as the buttons
// have changed places, nor do two presses of Decide, as the cursor begins on "cancel".
class LastQuestionPopup : public TitleQuestionPopup {
protected:
    void Bind(ControllerData& data) override;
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
class UserDataDeleteFinalConfirmationPopup2 final : public LastQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

// Clears the downloaded data as soon as it is open, and then closes.
class DataRestoringPopup final : public WindowBase<WindowInitDataBase> {
public:
    Ref<Label> _label1, _label2;

    void Initialize(const WindowInitDataBase& data) override;
    // Something could not be cleared.
    bool HasFailed() const { return failed_; }

protected:
    void FinishOpen() override;

private:
    Task<> ClearChase();
    bool failed_ = false;
};

}
