#pragma once

#include "engine/render/Picture.h"
#include "game/core/MenuSceneBase.h"

namespace solvane {

class ARCameraState;
class ARIconList;
class ARObjectController;
class ARTemporaryState;
class CustomButton;
class ScreenShot;
class WebCamera;
struct ARCharacterData;

// Shows a character in the picture of the phone's camera. The player places the character, chooses a pose and
// takes a photograph.
class ARMenuScene final : public MenuSceneBase {
public:
    // Says what the player can do next.
    Ref<Label> _toast_text;
    // The hint for the gamepad's button that places the character.
    Ref<SceneObject> _create_key;
    Ref<CustomButton> _chara_create_button;
    Ref<CustomButton> _reset_button, _pose_change_button, _character_move_on_Button, _screenshot_button;
    // The colours of the move button while the button is on, and while it is off.
    Color _move_on_color, _move_off_color;
    Ref<ARIconList> _pose_icon_list;
    // Contains the controls. Hidden while a photograph is taken.
    Ref<SceneObject> _main_canvas;
    // The copyright notice, which is visible only in photographs.
    Ref<SceneObject> _rights_notation_image;
    Ref<Label> _rights_notation_text;

    Ref<ScreenShot> _screen_shot;
    Ref<ARTemporaryState> _photograph;

    // Shows the camera's picture on the whole screen.
    Ref<Image> _web_camera_image;
    Ref<WebCamera> _web_camera;
    Ref<ARCameraState> _view;
    Ref<ARObjectController> _obj_parent;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;
    void OnOpened() override;
    void GoBack() override;
    void OnFrame() override;

private:
    // Returns the key of the text that says what the player can do next.
    const char* Guide() const;
    void BindButtons();
    void SetCameraSize() const;
    Task<> TellNoPicture();
    void CreateChara();
    void ShowButtons();
    void OnResetButton();
    void OnPoseChangeButton();
    void CharacterMoveOnButton(bool can_move);
    Task<> TakePhotograph();
    Task<Pixels> Photograph();

    std::shared_ptr<const ARCharacterData> _cahracter_data;
    std::string guide_;
    bool hasCameraPicture_ = false;
};

}
