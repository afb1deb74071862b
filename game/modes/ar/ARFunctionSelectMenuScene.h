#pragma once

#include "game/core/MenuSceneBase.h"

namespace solvane {

class CustomButton;
class FavoritePopUp;
class StylePreview;
struct ARCharacterData;

// What the player does with somebody before he takes his picture: he dresses him, keeps him among his
// favourites, and goes to the camera.
class ARFunctionSelectMenuScene final : public MenuSceneBase {
public:
    Ref<CustomButton> _style_change_button, _fashion_change_button, _favorite_change_button, _ar_button;
    Ref<Label> _name_text;
    Ref<StylePreview> _preview;
    Ref<FavoritePopUp> _favorite_pop;

protected:
    Task<> Begin() override;

private:
    // The style in which he is seen: of those that the player has, when none is chosen.
    int StyleId() const;
    void ShowModel();
    Task<> OpenCostumeMenu();
    Task<> OpenARScene();
    Task<bool> IsCameraAllowed() const;

    std::shared_ptr<ARCharacterData> _character_data;
};

}
