/*
 * Introduces the gachas that the badge data still counts as unconfirmed, one page after another.
 * ShowPages hands their rows to a new window, and Open starts Load, which fetches the background
 * pictures behind the load screen and then shows the first page. From there the skip button drives
 * the sequence: each click brings the next page, and the click after the last page closes the
 * window, so that ShowPages can return.
 */
#include "game/menus/home/HomeGachaInfoWindow.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ShopRows.h"
#include "game/input/ControllerData.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SystemUI.h"

namespace solvane {

static GachaInfoBadgeInfo& Seen() { return GameDataAccessor::instance()->badge->info.value().gacha_info; }

bool HomeGachaInfoWindow::HasPages() { return !Seen().GetUnconfirmedGachaTopMasterDataList().empty(); }

Task<> HomeGachaInfoWindow::ShowPages(Ref<SceneObject> parent) {
    HomeGachaInfoInitData data;
    data.gacha_top_master_data_list = Seen().GetUnconfirmedGachaTopMasterDataList();
    const auto window = co_await CreatePopup<HomeGachaInfoWindow>("Home/HomeGachaInfoWindow", parent, data);
    co_await window->Ask();
}

void HomeGachaInfoWindow::OnCreate() {
    _skip_button->AddClickEvent({this, [this] {
                                     // The index is already one past the page on display. With two
                                     // pages it is 1 after loading, so the first click shows the
                                     // second page and the next click, at 2, closes the window.
                                     if (_gacha_top_index < _gacha_top_master_data_list.size())
                                         UpdateContent();
                                     else
                                         ClickToClose();
                                 }});
}

void HomeGachaInfoWindow::Initialize(const HomeGachaInfoInitData& data) {
    _gacha_top_master_data_list = data.gacha_top_master_data_list;
    _gacha_top_index = 0;
    _skip_button->object().SetActive(false);
    _view->Stop();
}

void HomeGachaInfoWindow::Open() {
    PopupTransition::Open();
    Load().Forget();
}

Task<> HomeGachaInfoWindow::Load() {
    const auto lock = LockWindow();
    const auto system = UIManager::instance()->SystemUI();
    system->DisplayLoadScreen(true);
    std::map<std::string, Task<std::shared_ptr<const Picture>>> loads;
    for (const auto& page : _gacha_top_master_data_list)
        if (const std::string& id = page->background_id; !loads.contains(id))
            loads.emplace(id, TryPicture(fmt::format("Assets/2D/Texture/Gacha/Still/{}.png", id)));
    for (auto& [id, load] : loads)
        _textures[id] = co_await load;
    system->DisplayLoadScreen(false);
    _skip_button->object().SetActive(true);
    UpdateContent();
}

void HomeGachaInfoWindow::UpdateContent() {
    // An empty list would make at() throw, so callers must check HasPages before ShowPages.
    const auto page = _gacha_top_master_data_list.at(_gacha_top_index++);
    _view->Show(page).Forget();
    // A page is confirmed as soon as it begins, so pages that the player hasn't reached stay
    // unconfirmed.
    Seen().AddConfirmedGachaTopId(page->gacha_top_id);
}

void HomeGachaInfoWindow::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "HomeGachaInfoWindow");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _skip_button,
                                       &_skip_button->object());
    _controllerData->SetUICommonButton(ControllerData::UICommonType::North, _style_name_plate->_info_button);
    _controllerData->SetFinished();
}

}
