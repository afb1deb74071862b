#include "game/title/Title2Menu.h"
#include "game/title/TitleMenuPopups.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit titleMenuWindows("title-menu", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    Title2MenuInitializeData data;
    for (const Title2Menu::Item& item : Title2Menu::items)
        if (item.event != Title2MenuState::DataLink) data._buttonEvent[item.event] = [] {};
    auto& menu = gallery.AddWindow<Title2Menu>("Title/Title2Menu");
    data._menuExit = [&] { menu.Close(); };
    menu.Initialize(data);
    menu.Open();
    gallery.Take("menu");
    for (auto [key, name] : {std::pair("BatchDownloadPopup2", "download"),
                             {"DataRecoveryPopup2", "recovery"},
                             {"UserDataDeletePopup2", "delete"},
                             {"UserDataDeleteFinalConfirmationPopup2", "delete-final"}}) {
        auto& popup = gallery.AddWindow<TitleQuestionPopup>(std::string("Title/Popup/") + key);
        popup.Initialize({});
        popup.Open();
        gallery.Take(name);
    }
});
