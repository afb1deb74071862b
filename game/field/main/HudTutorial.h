#pragma once

#include "game/battle/control/ButtonActionMapping.h"

namespace engine {
class Rect;
}

namespace solvane {

class PlayerUI;
class TutorialMask;

// Highlights one control of the HUD for a tutorial, and dims the rest of the screen.
class HudTutorial final : public Object {
public:
    using Actions = std::vector<ButtonActionMapping>;
    explicit HudTutorial(PlayerUI& in_hud) : hud(&in_hud) {}

    // Highlights the button for `in_action`, and explains the button with a text. Players with a gamepad see
    // `in_pad_text`. The action `None` ends the highlight, but still shows the texts.
    Task<> TutorialButtonHighlight(ButtonActionMapping in_action, std::string in_text,
                                   std::string in_pad_text);
    void TutorialButtonHighlight(ButtonActionMapping in_action, const Actions& in_hidden, std::string in_text,
                                 std::string in_pad_text);
    // Highlights the move stick. `in_area` is placed over the stick and marks the highlighted area.
    Task<> TutorialMoveHighlight(Ref<SceneObject> in_area, std::string in_text, std::string in_pad_text);
    // Places `in_area` over the move stick, with room for a finger around the stick. Returns the Rect of
    // `in_area`.
    Ref<Rect> PlaceOverStick(SceneObject& in_area) const;
    // Shows or hides the controls of these actions. Flicks (`Avoid`) have no control: they are enabled or
    // disabled.
    void SetVisible(const Actions& in_actions, bool in_visible);
    void UnLoadTutorialMask();

private:
    // Returns the mask, which is created first if needed. Null if that fails, or if UnLoadTutorialMask was
    // called meanwhile.
    Task<Ref<TutorialMask>> GetMask();
    Task<Ref<TutorialMask>> MakeMask();
    Ref<Rect> PlaceOf(ButtonActionMapping action) const;
    Task<> ShowSwipe(Ref<TutorialMask> mask);

    Ref<PlayerUI> hud;
    Ref<TutorialMask> tutorial_mask;
    // The running MakeMask, which all callers of GetMask await.
    Task<Ref<TutorialMask>> mask_task;
    int unload_count = 0;
    Ref<SceneObject> swipe_obj;
};

}
