#pragma once

#include "game/core/MenuSceneBase.h"

namespace solvane {

class CustomButton;
class FavoritePopUp;
class StylePreview;
struct ARCharacterData;

// The menu for a chosen character: changes the costume, stores the character as a favourite, and opens the
// camera.
class ARFunctionSelectMenuScene final : public MenuSceneBase {
public:
    Ref<CustomButton> _style_change_button, _fashion_change_button, _favorite_change_button, _ar_button;
    Ref<Label> _name_text;
    Ref<StylePreview> _preview;
    Ref<FavoritePopUp> _favorite_pop;

protected:
    Task<> Begin() override;

private:
    // Returns the style that is chosen in `_character_data`. If none is chosen, returns the character's first
    // style that the player owns.
    int StyleId() const;
    void ShowModel();
    Task<> OpenCostumeMenu();
    Task<> OpenARScene();
    Task<bool> IsCameraAllowed() const;

    std::shared_ptr<ARCharacterData> _character_data;
};

}
