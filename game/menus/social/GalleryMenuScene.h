#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CharacterIcon;
class CharacterUpgradeMenuProfilePanel;
class CommonTabBar;
class GalleryRelationshipChart;
class MemorySoulIcon;
class StylePreview;
struct CharacterGalleryMasterData;
struct EquipMasterData;

class GalleryCharacterCell final : public ItemCell<MasterRow<CharacterGalleryMasterData>> {
public:
    Ref<CharacterIcon> _icon;

    void Show(const MasterRow<CharacterGalleryMasterData>& character) override;
};

struct GalleryMemorySoulData {
    MasterRow<EquipMasterData> _equipMasterData;
    // Whether the player has ever had the memory soul.
    bool _is_open = false;
};

class GalleryMemorySoulCell final : public ItemCell<GalleryMemorySoulData> {
public:
    Ref<MemorySoulIcon> _icon;
    // Covers memory souls that the player hasn't found yet.
    Ref<SceneObject> _mask;

    void Show(const GalleryMemorySoulData& soul) override;
};

// Shows the picture and the story of a memory soul.
class GalleryMemorySoulView final : public MenuPage {
public:
    Ref<Image> _picture;
    Ref<Label> _name_label, _text_label;

    Task<> Show(MasterRow<EquipMasterData> soul);

private:
    LatestRequest pictureRequest_;
};

// The gallery, with characters, memory souls and the chart of relationships.
class GalleryMenuScene final : public MenuSceneBase {
public:
    enum class StateEvent { CharacterProfile, MemorySoul, RelationshipChart };

    Ref<CommonTabBar> _tab_bar;
    // One panel for each tab.
    std::vector<Ref<SceneObject>> _panels;
    Ref<ItemList<MasterRow<CharacterGalleryMasterData>>> _characters;
    Ref<StylePreview> _preview;
    Ref<Label> _name_label;
    Ref<CharacterUpgradeMenuProfilePanel> _profile;
    Ref<ItemList<GalleryMemorySoulData>> _souls;
    Ref<Label> _soul_num_label;
    Ref<GalleryMemorySoulView> _soul_view;
    Ref<GalleryRelationshipChart> _chart;

    // Opens the gallery's tab for memory souls over the menu that `page` belongs to.
    static Task<> VisitSouls(Ref<MenuPage> page);

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowTab(StateEvent tab);
    void ShowCharacters();
    void SelectCharacter(const MasterRow<CharacterGalleryMasterData>& character);
    Task<> LoadSouls();
};

struct GallerySceneInitParameter : MenuSceneInitParameter {
    GalleryMenuScene::StateEvent startTab{};
};

}
