#include "game/data/MasterDataAccessor.h"
#include "game/data/master/StoryRows.h"
#include "game/menus/home/BirthdayPageWindow.h"
#include "game/ui/ItemSendWindow.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit itemSend("item-send", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster"});
    auto& window = gallery.AddWindow<ItemSendWindow>("Home/ItemSendPopup");
    window.SetData({{5, 2, 100}, {13, 13000001, 1}});
    window.Open();
});

static const Exhibit birthdayPage("birthday-page", [](Gallery& gallery) {
    UseMasterContent({"BirthdayAdvMaster"});
    LoadTexts(gallery, {"Menu", "Birthday"});
    auto& window = gallery.AddWindow<BirthdayPageWindow>("Home/BirthdayPagePopup");
    window.Initialize();
    window.SetData(MasterDataAccessor::instance()->GetBirthdayAdvMaster(90031));
    window.Open();
});
