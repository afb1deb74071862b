#pragma once

#include "game/title/TitleMenuPopups.h"

namespace engine {
class TextInput;
}

namespace solvane {

// Explains the data link, with which players move an account to another device. The third button opens a page
// with more information.
class DataLinkPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;

private:
    void Bind(ControllerData& data) override;
};

struct DataLinkSelectPopup2Data : WindowInitDataBase {
    // Whether the account is linked with the phone's game services.
    bool is_linked = false;
};
// Offers to take over another account, or to set a password for this one.
class DataLinkSelectPopup2 final : public TitleQuestionPopup {
public:
    using TitleQuestionPopup::Initialize;
    void Initialize(const DataLinkSelectPopup2Data& data);
};

// Asks how to find the account: by id and password, or by the phone's game services.
class DataLinkMethodPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;

private:
    void Bind(ControllerData& data) override;
};

struct DataLinkCheckPopupInitData : WindowInitDataBase {
    int64_t _playerId = 0;
    std::string _userName;
    // Proves to the server that the player may take over the account.
    std::string _token;
};
// Shows the account that would be taken over.
class DataLinkCheckPopup final : public TitleQuestionPopup {
public:
    using TitleQuestionPopup::Initialize;
    void Initialize(const DataLinkCheckPopupInitData& data);
};

// Warns that taking over another account will replace the account on this device.
class DataLinkOverwriteCheckPopup2 final : public LastQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

class DataLinkRescissionPopup final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

// A pop-up with two text fields. The OK button works once both are valid.
class DataLinkFieldsPopup : public TitleQuestionPopup {
public:
    static constexpr size_t MIN_PASSWORD = 8;

    // The label of the second field. The label of the first field is `_bodyLabel`.
    Ref<Label> _body2Label;
    Ref<TextInput> _input1Field, _input2Field;

protected:
    void OnCreate() override;
    void Bind(ControllerData& data) override;
    void Show(const std::string& titleKey, const char* label1Key, const char* label2Key,
              const WindowButtonParameter& ok);
    virtual bool CheckInput() const = 0;
    // Starts typing in the focused field, or else in the first one.
    void StartTyping();
    // Whether the text has only letters and digits, and is long enough.
    static bool IsPassword(const std::string& text);
    // For password fields: refuses emoji and blanks, which are typed only by mistake.
    static char32_t OnValidatePassword(const std::string& text, int index, char32_t character);
};

// Asks for the id and password of the account to take over.
class DataLinkInputPopup2 final : public DataLinkFieldsPopup {
public:
    static constexpr int MAX_USERID = 12;

    void Initialize(const WindowInitDataBase& data) override;
    int64_t playerId() const;
    const std::string& token() const;

private:
    void OnCreate() override;
    bool CheckInput() const override;
};

// Sets a new password, which the player types twice.
class DataLinkPasswordSettingPopup2 final : public DataLinkFieldsPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
    const std::string& password() const;

private:
    void OnCreate() override;
    void Bind(ControllerData& data) override;
    bool CheckInput() const override;
};

}
