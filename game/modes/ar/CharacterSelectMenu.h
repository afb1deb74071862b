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

// The player chooses of whom he takes pictures: one of his characters, or a favourite as he was dressed then.
class CharacterSelectMenu final : public MenuSceneBase {
public:
    Ref<CommonTabBar> _tab_bar;
    Ref<ItemList<MasterRow<AnotherCharacterMasterData>>> _character_scroll_view;
    Ref<ItemList<CharacterSelectMenuFavoriteIconScrollViewCellData>> _favorite_scroll_view;
    Ref<CustomButton> _determination_button;
    Ref<Label> _name_text;
    // Asks for a choice as long as nobody is chosen.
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

    // Over which the menu was opened, if it was.
    Ref<MainScene> field_;
    std::shared_ptr<ARCharacterData> _character_data;
    int _select_id = -1;
};

}
