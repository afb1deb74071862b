#pragma once

#include "game/input/KeyConfig.h"
#include "game/menus/options/SettingBase.h"

namespace solvane {

class DownloadSetting final : public SettingBase {
public:
    Ref<SwitchButton> is_voice_download;
    Ref<CustomButton> all_data_download;

    void Initialize() override;
    void Reset() override;
    const char* ResetQuestion() const override { return "RESET_DOWNLOAD"; }
    KeyGuideType Guide() const override { return KeyGuideType::Setting_DL; }

protected:
    void OnCreate() override;

private:
    void SetDownloadSave(bool on);
    Task<> DownloadAll();
};

class LanguageSetting final : public SettingBase {
public:
    // Hidden: the language can't be chosen at present.
    Ref<SceneObject> _language_cell;
    Ref<CustomOptionDropDown> _language;
    // The locales, in the order of the options.
    std::vector<std::string> _language_list;
    // Switches for push notifications and for the warning about money spent on gems. Changes to push
    // notifications apply only when the options menu closes.
    Ref<SwitchButton> _push_notice_button, _alert_button;

    void Initialize() override;
    void Reset() override;
    const char* ResetQuestion() const override { return "RESET_NOTICE"; }
    KeyGuideType Guide() const override { return KeyGuideType::Setting; }

protected:
    void OnCreate() override;

private:
    void SetLanguage(int option);
};

class OperationSetting final : public SettingBase {
public:
    // An option's id, as stored in the player's record, and the key of its text.
    struct Option {
        int id = 0;
        std::string key;
    };

    Ref<SwitchButton> flip_vertical, flip_horizonal;
    Ref<CustomOptionDropDown> camera_shake, camera_rotation, use_device;
    // The row with `use_device`, the setting that turns gamepads on. Hidden on a PC, where gamepads are
    // always on.
    Ref<SceneObject> _device_cell;
    std::vector<Option> camera_shake_data_list, camera_rotation_data_list, device_data_list;
    Ref<KeyConfig> _key_config;
    std::vector<Ref<KeyButton>> key_buttons;

    void Initialize() override;
    void Reset() override;
    const char* ResetQuestion() const override { return "RESET_OPERATION"; }
    KeyGuideType Guide() const override { return KeyGuideType::Setting_Operation; }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void SetControllerKey(const Ref<KeyButton>& button);
    void ShowOptions(bool notify);
};

}
