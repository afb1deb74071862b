/*
 * Runs the AR view from starting the camera to taking the photograph. Input goes to the view or
 * the buttons, which pass it on to the object controller. When the model appears, the controller's
 * event brings back ShowButtons, which enables what needs a character. The view holds whether
 * moving is on, and the controller holds whether a character exists, so this menu asks them
 * instead of keeping copies.
 */
#include "game/modes/ar/ARMenuScene.h"

#include "engine/async/Async.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/modes/ar/ARCameraState.h"
#include "game/modes/ar/ARCharacterData.h"
#include "game/modes/ar/ARIconList.h"
#include "game/modes/ar/ARObjectController.h"
#include "game/modes/ar/ARQuestion.h"
#include "game/modes/ar/ARTemporaryState.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/BackButton.h"
#include "game/ui/CustomButton.h"
#include "game/ui/ScreenShot.h"
#include "game/ui/WebCamera.h"

namespace solvane {

Task<> ARMenuScene::Begin() {
    const auto opened = MenuManager::instance()->GetSceneInitParameter<ARMenuSceneInitParameter>();
    // Without a character, an empty one takes its place, so the pointer is never null after this
    // line. Its style id of 0 makes the controller refuse to create it.
    _cahracter_data = opened && opened->_initData ? opened->_initData : std::make_shared<ARCharacterData>();
    co_await Prepare(KeyGuideType::Profile, {"ARMenu"}, "MENU_AR");
    _rights_notation_text->text = Text("COPYRIGHT");
    BindButtons();
    ShowButtons();
    // Wait even if the camera has started already: its first pictures are dark and blurred.
    const Task<bool> camera = _web_camera->StartCamera();
    co_await Delay(WebCamera::START_SECONDS);
    // Only remembered here. OnOpened tells the player about a missing picture once the menu is
    // open.
    hasCameraPicture_ = co_await camera;
    Open();
}

// Takes the larger factor, so the 16:9 picture covers the screen and its excess hangs over the
// edge. A screen of 2400 x 1080 gives factors 150 and 120, so the picture becomes 2400 x 1350.
void ARMenuScene::SetCameraSize() const {
    constexpr int WIDTH_BASE = 16, HEIGHT_BASE = 9;
    const glm::ivec2 screen = _canvasList.front()->LogicalSize();
    const int n = std::max(screen.x / WIDTH_BASE, screen.y / HEIGHT_BASE);
    Rect::Of(_web_camera->object())->size = {WIDTH_BASE * n, HEIGHT_BASE * n};
}

void ARMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    if (!hasCameraPicture_) RunExclusive([this] { return TellNoPicture(); });
}

Task<> ARMenuScene::TellNoPicture() {
    constexpr ARQuestion none = {"CONFIRMATION", "CAMERA_NO_PICTURE", "BUTTON_CLOSE"};
    co_await none.Ask();
    GoBack();
}

// Stops the camera before the menu is left. TellNoPicture leaves this way too.
void ARMenuScene::GoBack() {
    _web_camera->EndCamera();
    MenuSceneBase::GoBack();
}

// Buttons

void ARMenuScene::BindButtons() {
    _chara_create_button->AddClickEvent({this, &ARMenuScene::CreateChara});
    // The buttons wait for this event because CreateChara only starts showing the model, and the
    // character counts as created when the model appears.
    _obj_parent->created.Add({this, &ARMenuScene::ShowButtons});
    _reset_button->AddClickEvent({this, &ARMenuScene::OnResetButton});
    _pose_change_button->AddClickEvent({this, &ARMenuScene::OnPoseChangeButton});
    _character_move_on_Button->AddClickEvent(
        {this, [this] { CharacterMoveOnButton(!_view->CanMoveCharacter()); }});
    _pose_icon_list->_change_action = {_obj_parent.Get(), &ARObjectController::ChangePose};
    _screenshot_button->AddClickEvent({this, [this] { RunExclusive([this] { return TakePhotograph(); }); }});
}

void ARMenuScene::OnFrame() {
    SetCameraSize();
    // Looks up the text only when the key changes. Until Begin has set the character data, no
    // guide is shown.
    if (_cahracter_data && guide_ != Guide()) _toast_text->text = Text(guide_ = Guide());
}

const char* ARMenuScene::Guide() const {
    const bool has_pad = Input::LastDevice() == "Gamepad";
    if (!_obj_parent->IsCreated()) return has_pad ? "PAD_CREATE" : "CHARACTER_TAP";
    if (has_pad) return "PAD_TURN";
    return _view->CanMoveCharacter() ? "CHARACTER_MOVE" : "CHARACTER_TURN";
}

// The stick's values are only stored here. The view applies them in each of its frames, so holding
// the stick keeps turning or scaling.
void ARMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonAction(Type::North, {this, &ARMenuScene::CreateChara}, _create_key.Get());
    data.SetUICommonCameraMoveValueChange(Type::CameraMoveX,
                                          {this, [this](float way) { _view->_stick.x = way; }});
    data.SetUICommonCameraMoveValueChange(Type::CameraMoveY,
                                          {this, [this](float way) { _view->_stick.y = way; }});
}

void ARMenuScene::CreateChara() {
    // While the model is still on its way, IsCreated is false. A second press then gets past this
    // line, and the controller stops it by its style id.
    if (IsBusy() || _obj_parent->IsCreated()) return;
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Decide);
    _obj_parent->CreateChara(*_cahracter_data, _view->PlaceAt(_view->ClickPosition()),
                             _view->HeadingToCamera());
}

// Runs at the start, when a character appears and after a reset. Moving is switched off each time,
// so a new character first reacts to drags by turning.
void ARMenuScene::ShowButtons() {
    const bool is_created = _obj_parent->IsCreated();
    for (const auto& button :
         {_reset_button, _pose_change_button, _character_move_on_Button, _screenshot_button})
        button->interactable = is_created;
    if (is_created) object().GetOrAdd<PageCursor>().FocusWhenUsable(_screenshot_button);
    _create_key->SetActive(!is_created);
    CharacterMoveOnButton(false);
}

void ARMenuScene::CharacterMoveOnButton(bool can_move) {
    _view->SetCanMoveCharacter(can_move);
    _character_move_on_Button->object().GetRequired<Image>().color =
        can_move ? _move_on_color : _move_off_color;
}

// The pose is deselected before the character is deleted, because ChangePose ignores calls once no
// character exists. ShowButtons comes last, since it reads the new state.
void ARMenuScene::OnResetButton() {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Cancel);
    _pose_icon_list->OnPoseButtonEvent(-1);
    _pose_icon_list->Close();
    _obj_parent->DeleteCharacter();
    ShowButtons();
}

void ARMenuScene::OnPoseChangeButton() {
    const bool opens = !_pose_icon_list->IsOpen();
    opens ? _pose_icon_list->Open() : _pose_icon_list->Close();
    // No photograph can be taken while the list of poses is open.
    _screenshot_button->interactable = !opens;
}

// Taking the photograph

Task<> ARMenuScene::TakePhotograph() {
    Pixels photograph = co_await Photograph();
    // The photograph covers the character, so there is no need to draw the character meanwhile.
    CameraRenderTexture::SetRawImageEnable(false);
    co_await _photograph->Show(std::move(photograph));
    CameraRenderTexture::SetRawImageEnable(true);
}

// Takes a photograph with the copyright notice, but without buttons.
Task<Pixels> ARMenuScene::Photograph() {
    _rights_notation_image->SetActive(true);
    TaskSource<Pixels> taken;
    // Hides the controls and the back button for the picture. The callback completes the task that
    // is awaited below, and only then is the notice hidden again.
    _screen_shot->TakeScreenShot({_main_canvas, &_backButton->object()},
                                 [taken](const Pixels& pixels) { taken.SetResult(pixels); });
    Pixels photograph = co_await taken.task();
    _rights_notation_image->SetActive(false);
    co_return photograph;
}

}
