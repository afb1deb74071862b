#pragma once

#include "game/title/TitleWindowBase.h"

namespace solvane {

// Returns the texts with these keys from the table "Title", each on its own line.
std::string TitleLines(std::initializer_list<const char*> keys);

// Explains a service of the title menu, and asks whether to use it. A tap on the background and the back key
// both mean "cancel".
class TitleQuestionPopup : public WindowBase<WindowInitDataBase, TitleWindowBase> {
public:
    Ref<Label> _titleLabel, _bodyLabel, _warningLabel;
    Ref<CustomButton> _okButton, _canselButton, _backgroundButton;
    // A third button, which only some windows have.
    Ref<CustomButton> _otherButton;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { _canselButton->ClickEventController(); }
    // Overridden by windows that bind more inputs, or that change what Decide or Cancel does.
    virtual void Bind(ControllerData& data) {}
    void Show(const std::string& titleKey, std::string body, std::string warning,
              const WindowButtonParameter& ok);
    // Returns a text with an account's id and name between `before` and `after`.
    static std::string AboutPlayer(const char* before, int64_t id, const std::string& name,
                                   const char* after);

    KeyGuideType keyGuideType = KeyGuideType::None;
};

// Asks once more before something that can't be undone. The buttons have changed places since the first
// question, so that two quick taps don't confirm both questions. The cursor begins on "cancel", so that two
// quick presses of Decide don't confirm both either.
class LastQuestionPopup : public TitleQuestionPopup {
protected:
    void Bind(ControllerData& data) override;
};

// Asks whether to download all of the game's resources now, and shows the size of the download.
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

// Shows the id and name of the player whose data would be deleted.
class UserDataDeleteFinalConfirmationPopup2 final : public LastQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

// Repairs the downloaded data: deletes all of it, so that the game downloads it again. Then the window
// closes.
class DataRestoringPopup final : public WindowBase<WindowInitDataBase> {
public:
    Ref<Label> _label1, _label2;

    void Initialize(const WindowInitDataBase& data) override;
    // Whether some of the data couldn't be deleted.
    bool HasFailed() const { return failed_; }

protected:
    void FinishOpen() override;

private:
    Task<> ClearChase();
    bool failed_ = false;
};

}
