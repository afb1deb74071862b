/*
 * Prepares a character for the camera: shows a preview and leads to the costume menu, the
 * favourites and the AR view. The character data is shared, so costumes chosen in the costume menu
 * also reach the favourites and the photograph. The buttons that open something run their tasks
 * through RunExclusive. The AR view opens only after the camera permission is granted.
 */
#include "game/modes/ar/ARFunctionSelectMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/styles/GrowthMenuParameters.h"
#include "game/menus/styles/StylePreview.h"
#include "game/modes/ar/ARCharacterData.h"
#include "game/modes/ar/ARFavorites.h"
#include "game/modes/ar/ARQuestion.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/PermissionUtility.h"
#include "game/ui/Toast.h"

namespace solvane {

Task<> ARFunctionSelectMenuScene::Begin() {
    const auto opened =
        MenuManager::instance()->GetSceneInitParameter<ARFunctionSelectMenuSceneInitParameter>();
    if (!opened || !opened->_Init_data) {
        log::Error("the AR menu was opened without a character");
        co_return Close();
    }
    // Must be set before ShowModel and the button handlers, which all read it.
    _character_data = opened->_Init_data;
    co_await Prepare(KeyGuideType::Profile, {"ARMenu", "CharacterName"}, "AR_MENU_TITLE");
    const auto master = MasterDataAccessor::instance();
    const auto form = master->GetAnotherCharacterMaster(_character_data->another_character_id);
    // Either lookup can give null, in which case the name stays blank.
    const auto person = form ? master->GetCharacterMaster(form->character_id) : nullptr;
    _name_text->text = person ? SystemUtility::GetCharacterName(person->name) : "";
    ShowModel();
    _style_change_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return OpenCostumeMenu(); }); }});
    _fashion_change_button->AddClickEvent([] { ToastManager::instance()->ShowNotSupportedAlphaVersion(); });
    _favorite_change_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return _favorite_pop->Register(_character_data); }); }});
    _ar_button->AddClickEvent({this, [this] { RunExclusive([this] { return OpenARScene(); }); }});
    Open();
}

// A style id of 0 means that no style is chosen. The result is 0 too if the player owns none of
// the character's styles.
int ARFunctionSelectMenuScene::StyleId() const {
    if (_character_data->style_id != 0) return _character_data->style_id;
    for (const auto& style :
         MasterDataAccessor::instance()->GetStyleMasters(_character_data->another_character_id))
        if (GameDataAccessor::instance()->GetStyleParameter(style->style_id)) return style->style_id;
    return 0;
}

void ARFunctionSelectMenuScene::ShowModel() { _preview->Show(StyleId(), _character_data->costume_data); }

Task<> ARFunctionSelectMenuScene::OpenCostumeMenu() {
    const auto parameter = std::make_shared<CostumeMenuSceneInitParameter>();
    parameter->_styleId = StyleId();
    parameter->_equipCostumeList = _character_data->costume_data;
    // Writes into the shared object instead of replacing it, so that others who hold the pointer
    // see the new costumes. The preview is redrawn separately, through the ShowModel callback
    // given to ShowMenuOver.
    parameter->_callback = {this, [this](std::vector<ClientAPI::UserInfo::CostumeData> costumes) {
                                _character_data->costume_data = std::move(costumes);
                            }};
    parameter->_from_ar = true;
    co_await ShowMenuOver(this, MenuScene::Costume, parameter, {this, &ARFunctionSelectMenuScene::ShowModel});
}

Task<> ARFunctionSelectMenuScene::OpenARScene() {
    if (!co_await IsCameraAllowed()) co_return;
    const auto parameter = std::make_shared<ARMenuSceneInitParameter>();
    // The AR menu gets the same object through a pointer to const, so it sees the current costumes
    // but can't change them.
    parameter->_initData = _character_data;
    co_await ShowMenuOver(this, MenuScene::AR, parameter);
}

// Returns true only if the permission is granted. The player's own consent is asked for first, and
// the system's request follows only if the player agrees.
Task<bool> ARFunctionSelectMenuScene::IsCameraAllowed() const {
    constexpr ARQuestion ask = {"CAMERA_NOT_ALLOW", "CAMERA_NOT_ALLOW_ASK", "BUTTON_CLOSE", "BUTTON_ALLOW"};
    constexpr ARQuestion refused = {"CAMERA_NOT_ALLOW", "AR_CAN_NOT", "BUTTON_CLOSE"};
    constexpr ARQuestion settings = {"CAMERA_NOT_ALLOW", "AR_CAN_NOT_SETTING", "BUTTON_CLOSE",
                                     "BUTTON_SETTING"};
    switch (PermissionUtility::CheckPermission(PermissionType::Camera)) {
    case PermissionStatus::Granted:
        co_return true;
    case PermissionStatus::Denied:
        // Ends with false even if the player opens the settings, so the player has to press the AR
        // button again afterwards.
        if (co_await settings.Ask()) PermissionUtility::OpenSetting();
        co_return false;
    case PermissionStatus::ShouldAsk:
        break;
    }
    if (!co_await ask.Ask()) co_return false;
    // Turns the callback of the permission request into a task, so that this coroutine can wait
    // for the answer.
    TaskSource<PermissionStatus> answer;
    PermissionUtility::RequestPermission(PermissionType::Camera,
                                         [answer](PermissionStatus status) { answer.SetResult(status); });
    // Any status other than Granted counts as a refusal and leads to a message with just a close
    // button.
    const bool is_allowed = co_await answer.task() == PermissionStatus::Granted;
    if (!is_allowed) co_await refused.Ask();
    co_return is_allowed;
}

}
