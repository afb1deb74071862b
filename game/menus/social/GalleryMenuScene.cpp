/*
 * Runs the gallery, where the player browses owned characters, memory souls and the relationship
 * chart on separate tabs. Begin fills the tabs one after another, waits for the server's list of
 * found memory souls, and only then opens the menu. Selecting a character updates the name,
 * profile and preview and records the character as seen in the badge data, which the character
 * cells read to decide on their mark for new entries. Selecting a memory soul opens a page with
 * its picture and story.
 */
#include "game/menus/social/GalleryMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/growth/CharacterPanels.h"
#include "game/menus/social/GalleryRelationshipChart.h"
#include "game/menus/styles/StylePreview.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/net/api/MissionAPI.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

// Returns null while there is no badge data, so callers must check. Otherwise the pointer leads
// into the live data, and what SelectCharacter records through it is what the cells read.
static GalleryBadgeInfo* SeenInGallery() {
    auto& seen = GameDataAccessor::instance()->badge->info;
    return seen ? &seen->gallery : nullptr;
}

// Cells of the lists

void GalleryCharacterCell::Show(const MasterRow<CharacterGalleryMasterData>& character) {
    const int id = character->another_character_id();
    _icon->SetData(MasterDataAccessor::instance()->GetAnotherCharacterMaster(id));
    const auto* seen = SeenInGallery();
    // Without badge data, no character is marked as new. Otherwise a character is new until
    // SelectCharacter has recorded its id.
    _icon->_new_icon_active(seen && std::ranges::count(seen->character_id_list, id) == 0);
}

void GalleryMemorySoulCell::Show(const GalleryMemorySoulData& soul) {
    _icon->SetData(soul._equipMasterData);
    // The cell uses the icon's button, which would be disabled without a callback.
    _icon->AddClickEvent([] {});
    _mask->SetActive(!soul._is_open);
    _button->interactable = soul._is_open;
}

Task<> GalleryMemorySoulView::Show(MasterRow<EquipMasterData> soul) {
    co_await Prepare(KeyGuideType::GalleryView, {"Menu", "Equip_Name", "EquipExplanation"},
                     "MEMORY_SOUL_GALLERY_MENU_TITLE");
    const auto texts = LocalizeManager::instance();
    _name_label->text = texts->GetLocalizedString("Equip_Name", soul->nameId);
    _text_label->text = texts->GetLocalizedString("EquipExplanation", soul->text_id);
    ShowPicture(pictureRequest_, soul->rectangleIconId, _picture).Forget();
    co_await ShowModal();
}

// Opening the gallery

Task<> GalleryMenuScene::Begin() {
    const auto opened = MenuManager::instance()->GetSceneInitParameter<GallerySceneInitParameter>();
    co_await Prepare(
        KeyGuideType::Gallery,
        {"Menu", "CharacterName", "CharacterVoice", "CharacterProfile", "CharacterRelationshipChart"},
        "GALLERY_MENU_TITLE");
    _tab_bar->SetTextList(
        {Text("GALLERY_CHARACTER"), Text("MEMORY_SOUL_GALLERY_MENU_TITLE"), Text("GALLERY_CHART")});
    // ShowTab runs only through this callback, so the callback must be in place before the first
    // tab is selected.
    _tab_bar->SetCallback({this, [this](int tab) { ShowTab(StateEvent(tab)); }});
    _tab_bar->Select(int(opened ? opened->startTab : StateEvent::CharacterProfile));
    ShowCharacters();
    _souls->chosen = {this, [this](const GalleryMemorySoulData& soul) {
                          // The view's Show takes the row by value, so its coroutine keeps a copy
                          // of its own while the page is open.
                          RunExclusive([&] { return _soul_view->Show(soul._equipMasterData); });
                      }};
    _chart->Show();
    co_await LoadSouls();
    Open();
}

void GalleryMenuScene::SetupController(ControllerData& data) { data.SetTabs(_tab_bar); }

Task<> GalleryMenuScene::VisitSouls(Ref<MenuPage> page) {
    const Ref<MenuSceneBase> menu = page->object().GetInParents<MenuSceneBase>();
    const auto parameter = std::make_shared<GallerySceneInitParameter>();
    parameter->startTab = StateEvent::MemorySoul;
    co_await ShowMenuOver(menu, MenuScene::Gallery, parameter);
}

void GalleryMenuScene::ShowTab(StateEvent tab) {
    // The tab's number doubles as the index of its panel, so StateEvent, the texts in Begin and
    // `_panels` must keep the same order. For MemorySoul, which is 1, `_panels[1]` is shown and
    // the others are hidden.
    for (size_t i = 0; i < _panels.size(); ++i)
        _panels[i]->SetActive(i == size_t(tab));
}

void GalleryMenuScene::ShowCharacters() {
    auto characters = GalleryBadgeInfo::OwnedCharacters();
    characters.SortBy<&CharacterGalleryMasterData::display_order>();
    _characters->id = [](const auto& character) { return character->another_character_id(); };
    _characters->chosen = {this, &GalleryMenuScene::SelectCharacter};
    std::vector<MasterRow<CharacterGalleryMasterData>> shown;
    for (const auto& character : characters)
        shown.push_back(character);
    _characters->Set(std::move(shown));
    if (const auto* first = _characters->Current()) SelectCharacter(*first);
}

void GalleryMenuScene::SelectCharacter(const MasterRow<CharacterGalleryMasterData>& character) {
    const int id = character->another_character_id();
    const auto master = MasterDataAccessor::instance();
    const auto form = master->GetAnotherCharacterMaster(id);
    const auto person = form ? master->GetCharacterMaster(form->character_id) : nullptr;
    // Either lookup may find nothing. The name is then empty, while the profile and the preview
    // are still updated.
    _name_label->text = person ? SystemUtility::GetCharacterName(person->name) : "";
    _profile->Initialize(id);
    _preview->Show(character->costumeId);
    // Record the character before the refresh, because the cells check the recorded ids when they
    // are shown again. In the other order, the mark for new characters would stay on.
    if (auto* seen = SeenInGallery()) seen->AddConfirmedCharacterId(id);
    _characters->Refresh();
}

Task<> GalleryMenuScene::LoadSouls() {
    // Tell the server that the player has visited the gallery, as some missions require it.
    const auto report = std::make_shared<ClientAPI::MissionReportAPI>();
    report->SetRequestParamGallery(true);
    ClientAPI::ClientAPIManager::instance()->Send(report, {});
    const auto reply = co_await Fetch<ClientAPI::GetMemorySoulGalleryAPI>();
    // Found or not, every memory soul is listed. Without a reply, all of them count as not found,
    // and the label shows, for example, "0 / 50".
    std::vector<GalleryMemorySoulData> souls;
    for (const auto& soul : MasterDataAccessor::instance()->GetEquipMasterForMemorySoul())
        souls.push_back({soul, reply && std::ranges::count(reply->equipIdList, soul->equipId) > 0});
    // Count before the vector is moved into the list, as its contents can't be relied on
    // afterwards.
    _soul_num_label->text = fmt::format(
        "{} / {}", std::ranges::count(souls, true, &GalleryMemorySoulData::_is_open), souls.size());
    _souls->Set(std::move(souls));
}

}
