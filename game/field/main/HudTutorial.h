#pragma once

#include "game/battle/control/ButtonActionMapping.h"

namespace engine {
class Rect;
}

namespace solvane {

class PlayerUI;
class TutorialMask;

// Teaches one control of the display at a time: the screen is dimmed, apart from that one.
class HudTutorial final : public Object {
public:
    using Actions = std::vector<ButtonActionMapping>;
    explicit HudTutorial(PlayerUI& in_hud) : hud(&in_hud) {}

    // The second text is for players with a gamepad. `None` ends the highlight; the texts stay.
    Task<> TutorialButtonHighlight(ButtonActionMapping in_action, std::string in_text,
                                   std::string in_pad_text);
    void TutorialButtonHighlight(ButtonActionMapping in_action, const Actions& in_hidden, std::string in_text,
                                 std::string in_pad_text);
    // The stick, whose place this object takes.
    Task<> TutorialMoveHighlight(Ref<SceneObject> in_area, std::string in_text, std::string in_pad_text);
    // What shows the area in which a finger finds the stick.
    Ref<Rect> PlaceOverStick(SceneObject& in_area) const;
    // Nobody sees flicks, which count or don't.
    void SetVisible(const Actions& in_actions, bool in_visible);
    void UnLoadTutorialMask();

private:
    // None when there can't be one, or somebody has ended it meanwhile.
    Task<Ref<TutorialMask>> GetMask();
    Task<Ref<TutorialMask>> MakeMask();
    Ref<Rect> PlaceOf(ButtonActionMapping action) const;
    Task<> ShowSwipe(Ref<TutorialMask> mask);

    Ref<PlayerUI> hud;
    Ref<TutorialMask> tutorial_mask;
    // Under way, for all who ask.
    Task<Ref<TutorialMask>> making;
    int unloads = 0;
    Ref<SceneObject> swipe_obj;
};

}
