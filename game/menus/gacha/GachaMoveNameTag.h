#pragma once

#include "game/ui/UISimpleAnimationPlayer.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

// Shows the name of a style that the player has got from a gacha, and the items that came with the style.
class GachaMoveNameTag final : public Behaviour {
public:
    Ref<UISimpleAnimationPlayer> _ui_simple_animation_player;
    Ref<CanvasGroup> _canvas_group;
    Ref<SceneObject> _new;
    Ref<Image> _type_image, _rarity_image;
    // An effect for each rarity, beginning with R.
    std::vector<Ref<SceneObject>> _rarity_effects;
    Ref<Label> _style_name_label, _character_name_label;
    Ref<Image> _piece_icon, _amulet_icon;
    Ref<Label> _piece_num_label;
    Ref<SceneObject> _amulet;
    Ref<Label> _amulet_num_label;

    void SetNew(bool shown) { _new->SetActive(shown); }
    // The tag stays invisible until `PlayAnim`. If `amulet_num` is 0, amulets are hidden.
    void SetData(int style_id, int piece_num, int amulet_num);
    void PlayAnim() { _ui_simple_animation_player->Play("In"); }

private:
    LatestRequest _piece_texture_handle, amulet_picture_;
};

}
