#pragma once

#include "game/title/TitleMenuPopups.h"

namespace engine {
class TextInput;
}

namespace solvane {

// Tells what the data link is; the third button leads to a page with more.
class DataLinkPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;

private:
    void Bind(ControllerData& data) override;
};

struct DataLinkSelectPopup2Data : WindowInitDataBase {
    // To the phone's game services.
    bool is_linked = false;
};
// Offers to take an account over, or to set this one's password.
class DataLinkSelectPopup2 final : public TitleQuestionPopup {
public:
    using TitleQuestionPopup::Initialize;
    void Initialize(const DataLinkSelectPopup2Data& data);
};

// By id and password, or by the phone's game services.
class DataLinkMethodPopup2 final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;

private:
    void Bind(ControllerData& data) override;
};

struct DataLinkCheckPopupInitData : WindowInitDataBase {
    int64_t _playerId = 0;
    std::string _userName;
    // What proves to the server that the account may be taken over.
    std::string _token;
};
// Shows the account that would be taken over.
class DataLinkCheckPopup final : public TitleQuestionPopup {
public:
    using TitleQuestionPopup::Initialize;
    void Initialize(const DataLinkCheckPopupInitData& data);
};

// Shows the account on this device, which would no longer be there.
class DataLinkOverwriteCheckPopup2 final : public LastQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

class DataLinkRescissionPopup final : public TitleQuestionPopup {
public:
    void Initialize(const WindowInitDataBase& data) override;
};

// Has two texts to type; OK waits until they will do.
class DataLinkFieldsPopup : public TitleQuestionPopup {
public:
    static constexpr size_t MIN_PASSWORD = 8;

    // The first one's label is the body.
    Ref<Label> _body2Label;
    Ref<TextInput> _input1Field, _input2Field;

protected:
    void OnCreate() override;
    void Bind(ControllerData& data) override;
    void Show(const std::string& titleKey, const char* label1Key, const char* label2Key,
              const WindowButtonParameter& ok);
    virtual bool CheckInput() const = 0;
    // In the framed field, or else the first one.
    void Write();
    // Of letters and digits only, and long enough.
    static bool IsPassword(const std::string& text);
    // For fields that take a password: emoji and blanks get into one only by mistake.
    static char32_t OnValidatePassword(const std::string& text, int index, char32_t character);
};

// Which account to take over.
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

// The password is typed twice.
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
