#pragma once

#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct FacePoseIcon {
    Ref<SceneObject> _cursor_image;
    Ref<CustomButton> _button;
};

// The poses that the player can choose from. One that is chosen again is given up.
class ARIconList final : public Behaviour {
public:
    std::vector<FacePoseIcon> _button_list;
    // With the states "ListIn" and "ListOut".
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // Hears the chosen one, or -1.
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
