#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CommonTabBar;
class MainScene;
class StylePreview;
struct AnotherCharacterMasterData;
struct ARCharacterData;
struct CharacterSelectMenuFavoriteIconScrollViewCellData;

// The menu in which the player chooses a character to photograph. One tab lists the player's characters, the
// other tab lists favourites: characters that the player has saved together with a costume.
class CharacterSelectMenu final : public MenuSceneBase {
public:
    Ref<CommonTabBar> _tab_bar;
    Ref<ItemList<MasterRow<AnotherCharacterMasterData>>> _character_scroll_view;
    Ref<ItemList<CharacterSelectMenuFavoriteIconScrollViewCellData>> _favorite_scroll_view;
    Ref<CustomButton> _determination_button;
    Ref<Label> _name_text;
    // Asks the player to choose a character. Hidden after the first choice.
    Ref<SceneObject> _guide;
    Ref<StylePreview> _preview;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    Task<> ReturnToField();
    enum Tab { Characters, Favorites };
    void ShowTab(int tab);
    void ShowCharacters();
    void ShowFavorites();
    void SelectCharacter(int another_character_id);
    void SelectFavorite(int registration_number);
    void SetModel(ARCharacterData character);
    Task<> OpenARFunctionSelectScene();

    // The field over which the menu was opened, or null.
    Ref<MainScene> field_;
    std::shared_ptr<ARCharacterData> _character_data;
    int _select_id = -1;
};

}
