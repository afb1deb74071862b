#pragma once

#include "game/data/MasterTable.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

// Names the style that a gacha is about.
class GachaStyleNamePlate final : public Behaviour {
public:
    Ref<Image> _type_image, _rarity_image;
    Ref<Label> _character_name_label, _style_name_label;

    void Initialize(int style_id);
    // Stays hidden without a style.
    void SetActive(bool shown) { object().SetActive(shown && _has_style); }

private:
    bool _has_style = false;
};

}
