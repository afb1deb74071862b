#pragma once

#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct FacePoseIcon {
    Ref<SceneObject> _cursor_image;
    Ref<CustomButton> _button;
};

// The list of poses. Choosing the selected pose again deselects it.
class ARIconList final : public Behaviour {
public:
    std::vector<FacePoseIcon> _button_list;
    // Plays the animations "ListIn" and "ListOut".
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // Called with the index of the chosen pose, or -1 for none.
    Callback<int> _change_action;

    void Open();
    void Close();
    bool IsOpen() const { return is_open_; }
    void OnPoseButtonEvent(int index);

protected:
    void OnCreate() override;

private:
    int _index = -1;
    bool is_open_ = false;
};

}
