/*
 * Shows windows that belong to the home screen and the gachas, each filled with sample data: sent
 * items, a birthday page, gacha news and a style's name plate. Each exhibit loads its master
 * tables before it looks up rows or gives ids to a window, and windows get their data before they
 * open.
 */
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ShopRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/home/BirthdayPageWindow.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/ui/ItemSendWindow.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit itemSend("item-send", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster"});
    // One short and one long list. All entries are the same item except the last: 2 gives one
    // ordinary entry and the special one, 12 gives eleven and the special one.
    for (const int count : {2, 12}) {
        auto& window = gallery.AddWindow<ItemSendWindow>("Home/ItemSendPopup");
        std::vector<ClientAPI::ItemDataAPI> presents(size_t(count), {5, 2, 100});
        presents.back() = {13, 13000001, 1};
        window.SetData(presents);
        window.Open();
        gallery.game.StepFrames(60);
        gallery.Take(std::to_string(count));
        // Removed after its picture, so the window with 2 items isn't still there when the one
        // with 12 is shown.
        SceneObject::Remove(&window.object());
    }
});

static const Exhibit birthdayPage("birthday-page", [](Gallery& gallery) {
    UseMasterContent({"BirthdayAdvMaster"});
    LoadTexts(gallery, {"Menu", "Birthday"});
    auto& window = gallery.AddWindow<BirthdayPageWindow>("Home/BirthdayPagePopup");
    window.Initialize();
    // The id must exist in the BirthdayAdvMaster table loaded above.
    window.SetData(MasterDataAccessor::instance()->GetBirthdayAdvMaster(90031));
    window.Open();
});

static const Exhibit gachaInfo("gacha-info", [](Gallery& gallery) {
    LoadTexts(gallery, {"StyleName", "CharacterName"});
    SaveDataManager::instance()->Load();
    GameDataAccessor::instance()->system->res_login_utc_time = FromJapanTime({2026, 12, 24, 18});
    UseMasterContent(
        {"GachaMaster", "GachaTopMaster", "StyleMaster", "CharacterMaster", "AnotherCharacterMaster"});
    auto& window = gallery.AddScreen<HomeGachaInfoWindow>("Home/HomeGachaInfoWindow");
    HomeGachaInfoInitData data;
    // Read from the shared badge data only after the login time and the gacha tables are set.
    data.gacha_top_master_data_list =
        GameDataAccessor::instance()->badge->info->gacha_info.GetUnconfirmedGachaTopMasterDataList();
    window.Initialize(data);
    window.Open();
});

// The plate with the name of the character style that a gacha presents.
static const Exhibit gachaStyle("gacha-style", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "CharacterMaster", "AnotherCharacterMaster"});
    LoadTexts(gallery, {"StyleName", "CharacterName"});
    gallery.Add<GachaStyleNamePlate>("Gacha/GachaStyleNamePlate").Initialize(1002);
});
