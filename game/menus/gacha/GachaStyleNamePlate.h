#pragma once

#include "engine/async/ExclusiveTask.h"
#include "game/data/MasterTable.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

class CustomButton;

// Shows the name of the style that a gacha presents, with a button that opens the style's details.
class GachaStyleNamePlate final : public Behaviour {
public:
    Ref<Image> _type_image, _rarity_image;
    Ref<Label> _character_name_label, _style_name_label;
    Ref<CustomButton> _info_button;

    void Initialize(int style_id);
    // Without a style, the plate stays hidden.
    void SetActive(bool shown) { object().SetActive(shown && _style_id != 0); }

protected:
    void OnStart() override;

private:
    Task<> OpenStyleDetailMenu() const;

    // 0 if no style is shown.
    int _style_id = 0;
    ExclusiveTask task_;
};

}
