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

// Somebody stands before what the phone's camera sees. The player places him there, poses him, and takes his
// picture.
class ARMenuScene final : public MenuSceneBase {
public:
    // Tells what to do.
    Ref<Label> _toast_text;
    // Beside it, the gamepad's button that places somebody.
    Ref<SceneObject> _create_key;
    Ref<CustomButton> _chara_create_button;
    Ref<CustomButton> _reset_button, _pose_change_button, _character_move_on_Button, _screenshot_button;
    // The move button while moving is on, and otherwise.
    Color _move_on_color, _move_off_color;
    Ref<ARIconList> _pose_icon_list;
    // Hidden on photographs, with the way back.
    Ref<SceneObject> _main_canvas;
    Ref<SceneObject> _rights_notation_image;
    Ref<Label> _rights_notation_text;
    Ref<ScreenShot> _screen_shot;
    Ref<ARTemporaryState> _photograph;

    // The camera's picture covers the screen.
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
    // What he can do now, as a key of the texts.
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
    bool sees_ = false;
};

}
