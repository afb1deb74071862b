#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"

namespace engine {
class Label;
}

namespace solvane {

class BackButton;
class CustomButton;
class StyleIcon;
struct GachaMasterData;

// Where the player draws styles. It opens for `temp.gacha_menu_paramater`, and leads on from there; so far he
// draws only in the lesson of his first play.
class GachaMenuScene final : public MenuSceneBase {
public:
    Ref<BackButton> _back_button;
    Ref<Label> _name_label, _text_label;
    Ref<CustomButton> _draw_button;
    // What a draw has brought.
    Ref<SceneObject> _result_ui;
    Ref<StyleIcon> _result_icon;
    Ref<Label> _result_label;
    // Where explanations stand, over everything else.
    Ref<SceneObject> _tutorial_root;

protected:
    Task<> Begin() override;

private:
    Task<> Teach(MasterRow<GachaMasterData> gacha);
    Task<bool> IsDrawn(int gacha_id);
    Task<int> Draw(int gacha_id);
    void ShowResult(int style_id) const;
    static Task<> Leave();
};

}
