/*
 * Ties the controls of three option panels to the matching fields of the player's system
 * parameters. When a panel is created it attaches its handlers; Initialize later copies the stored
 * values into the controls, and a handler that runs on a change writes its field and saves. Reset
 * puts default values back, brings the controls into line and saves. The stored record is the
 * shared state, so it is written before anything that reads it, such as the locale change or the
 * camera speed.
 */
#include "game/menus/options/PlaySettings.h"

#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/Toast.h"

namespace solvane {
namespace {

SystemParameters& PlayData() { return *GameDataAccessor::instance()->system; }
void SavePlayData() { SaveDataManager::instance()->Save(); }

}

void DownloadSetting::OnCreate() {
    is_voice_download->changed.Add({this, &DownloadSetting::SetDownloadSave});
    all_data_download->AddClickEvent(
        {this, [this] { menu().RunExclusive([this] { return DownloadAll(); }); }});
}

void DownloadSetting::Initialize() {
    is_voice_download->SetButtonActive(PlayData().download_data.is_voice_download);
}

// Serves both the switch and Reset. On a reset nobody has pressed the switch, so the function sets
// it here as well as in the record.
void DownloadSetting::SetDownloadSave(bool on) {
    is_voice_download->SetButtonActive(on);
    PlayData().download_data.is_voice_download = on;
    SavePlayData();
}

void DownloadSetting::Reset() { SetDownloadSave(DownloadParameter().is_voice_download); }

// Asks the player, and then returns to the title screen, which downloads all missing data.
Task<> DownloadSetting::DownloadAll() {
    const bool is_wanted = co_await OptionMenuScene::Ask(menu(), "OptionMenu/AllDownloadConfirmedPopup",
                                                         AllDownloadConfirmedPopupInitData());
    if (!is_wanted) co_return;
    // The request is passed on as a flag in the record, so it has to be set before the scene is
    // left.
    PlayData().is_all_download = true;
    SystemUtility::ToTitle();
}

void LanguageSetting::OnCreate() {
    _language->changed.Add({this, &LanguageSetting::SetLanguage});
    _push_notice_button->changed.Add({this, [](bool on) {
                                          PlayData().notice_data.is_send_notice = on;
                                          SavePlayData();
                                      }});
    _alert_button->changed.Add({this, [](bool on) {
                                    PlayData().notice_data.is_alert_active = on;
                                    SavePlayData();
                                }});
}

void LanguageSetting::Initialize() {
    _language_cell->SetActive(false);
    std::vector<std::string> names;
    // Builds the text keys in the order of the locales, so an option's index is also its index in
    // `_language_list`. A locale `en` gives the key `LANGUAGE_en`.
    for (const std::string& locale : _language_list)
        names.push_back("LANGUAGE_" + locale);
    _language->SetOptions(Texts(names));
    _language->interactable = _language_list.size() > 1;
    // `false` keeps `changed` quiet: showing the panel must not run SetLanguage, which saves and
    // switches the locale.
    _language->SetValue(PlayData().language_data.lang_index, false);
    _push_notice_button->SetButtonActive(PlayData().notice_data.is_send_notice);
    _alert_button->SetButtonActive(PlayData().notice_data.is_alert_active);
}

void LanguageSetting::SetLanguage(int option) {
    LanguageParameter& stored = PlayData().language_data;
    // Index and locale are stored together and must belong to the same option. `at` throws if the
    // option is outside the list, before the record is touched.
    stored = {option, _language_list.at(size_t(option))};
    SavePlayData();
    LocalizeManager::instance()->ChangeLocale(stored.lang).Forget();
}

void LanguageSetting::Reset() {
    PlayData().language_data = {};
    PlayData().notice_data = {};
    _language->SetValue(LanguageParameter::DEFAULT_LANGUAGE);
    _push_notice_button->SetButtonActive(true);
    _alert_button->SetButtonActive(true);
    SavePlayData();
}

void OperationSetting::OnCreate() {
    auto keep = [this](CustomOptionDropDown& dropDown, std::vector<Option>& options,
                       int OperationParameter::* field) {
        // `options` is captured by reference, as it is a member list that lasts as long as the
        // panel. The record gets the option's id, not its position: with ids 3, 5 and 8, choosing
        // position 1 stores 5.
        dropDown.changed.Add({this, [&options, field](int option) {
                                  SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
                                  PlayData().operation_data.*field = options.at(size_t(option)).id;
                                  SavePlayData();
                              }});
    };
    keep(*camera_shake, camera_shake_data_list, &OperationParameter::camera_shake_id);
    keep(*camera_rotation, camera_rotation_data_list, &OperationParameter::camera_rotaion_id);
    // Added after the handler from `keep`, because it reads the id which that handler has just
    // stored. Without a HUD or a camera the setting is only saved.
    camera_rotation->changed.Add({this, [](int) {
                                      const auto hud = PlayerUI::instance();
                                      if (hud && hud->camera_controller)
                                          hud->camera_controller->SetCameraXAxisSpeed(
                                              PlayData().operation_data.camera_rotaion_id);
                                  }});
    keep(*use_device, device_data_list, &OperationParameter::use_device);
    // On phones this setting decides whether a gamepad controls the menus, this menu included. Don't apply
    // the setting while its drop-down list is open: the player may still be moving through the list with the
    // gamepad.
    use_device->changed.Add({this, [this](int) {
                                 if (!use_device->IsExpanded())
                                     SolvaneActionsAssessor::instance()->UpdateSetController();
                             }});
    auto flip = [this](SwitchButton& button, bool OperationParameter::* field) {
        button.changed.Add({this, [field](bool on) {
                                PlayData().operation_data.*field = on;
                                SavePlayData();
                            }});
    };
    flip(*flip_vertical, &OperationParameter::is_flip_vertical);
    flip(*flip_horizonal, &OperationParameter::is_flip_horizonal);
    for (auto& button : key_buttons)
        button->_button->AddClickEvent({this, [this, button] { SetControllerKey(button); }});
}

void OperationSetting::Initialize() {
    auto offer = [](CustomOptionDropDown& dropDown, const std::vector<Option>& options) {
        std::vector<std::string> keys;
        for (auto& option : options)
            keys.push_back(option.key);
        dropDown.SetOptions(Texts(keys));
    };
    // The options have to be in place before ShowOptions selects one of them.
    offer(*camera_shake, camera_shake_data_list);
    offer(*camera_rotation, camera_rotation_data_list);
    offer(*use_device, device_data_list);
    _device_cell->SetActive(LocalDevice::CurrentPlatform() != LocalDevice::Platform::Desktop);
    _key_config->Initialize(key_buttons);
    ShowOptions(false);
}

// Shows the stored values. Initialize passes false, so opening the panel saves nothing and plays
// no sound; Reset passes true, so the handlers of the drop-downs also apply the values.
void OperationSetting::ShowOptions(bool notify) {
    auto show = [notify](CustomOptionDropDown& dropDown, const std::vector<Option>& options, int id) {
        // Turns an id back into a position. With ids 3, 5 and 8, a stored 8 selects position 2,
        // and an unknown 4 selects position 0.
        auto at = std::ranges::find(options, id, &Option::id);
        dropDown.SetValue(at == options.end() ? 0 : int(at - options.begin()), notify);
    };
    // A copy, since with `notify` the handlers write to `operation_data` while the later controls
    // are still being set.
    const OperationParameter stored = PlayData().operation_data;
    flip_vertical->SetButtonActive(stored.is_flip_vertical);
    flip_horizonal->SetButtonActive(stored.is_flip_horizonal);
    show(*camera_shake, camera_shake_data_list, stored.camera_shake_id);
    show(*camera_rotation, camera_rotation_data_list, stored.camera_rotaion_id);
    show(*use_device, device_data_list, stored.use_device);
}

// Disables the choice of the input device while no gamepad is connected.
void OperationSetting::OnFrame() {
    auto owner = SolvaneActionsAssessor::instance();
    use_device->interactable = owner && owner->IsConnectGamepad();
    if (use_device->interactable) return;
    // Closes a list that was open when the gamepad was disconnected, and goes back to the first
    // option.
    use_device->Hide();
    use_device->SetValue(0);
}

void OperationSetting::Reset() {
    PlayData().operation_data = {};
    _key_config->ResetInput();
    ShowOptions(true);
    SavePlayData();
}

void OperationSetting::SetControllerKey(const Ref<KeyButton>& button) {
    // Without a gamepad no key could be pressed, so the wait for input isn't started and the
    // player gets a notice instead.
    if (!Input::HasGamepad())
        return ToastManager::instance()->Show(
            ToastType::Normal, std::make_shared<ToastData>(Text("NEEDS_GAMEPAD"), "NeedsGamepad"));
    auto toast = std::make_shared<ToastData>(
        "設定するキーを入力してください。\r\nメニューボタンでキャンセルできます。", KeyConfig::promptKey);
    toast->_showTime = KeyConfig::waitTime;
    ToastManager::instance()->Show(ToastType::Normal, toast);
    _key_config->InputStandbyStart(button);
}

}
