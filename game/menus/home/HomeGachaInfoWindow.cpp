#include "game/menus/home/HomeGachaInfoWindow.h"

#include "engine/audio/MoviePlayer.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ShopRows.h"
#include "game/input/ControllerData.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SystemUI.h"

namespace solvane {

static constexpr double FADE_SECOND = 0.25;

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
    _style_name_plate->SetActive(false);
    _particle->object().SetActive(false);
}

void HomeGachaInfoWindow::Open() {
    PopupTransition::Open();
    Load().Forget();
}

Task<> HomeGachaInfoWindow::Load() {
    const auto hold = HoldWhileAsking();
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
    const auto page = _gacha_top_master_data_list.at(_gacha_top_index++);
    _style_name_plate->Initialize(page->style_id);
    Play(page->background_id).Forget();
    Seen().AddConfirmedGachaTopId(page->gacha_top_id);
}

Task<> HomeGachaInfoWindow::Play(std::string background_id) {
    _playback.Clear();
    _movie_controller->Stop();
    _particle->object().SetActive(false);
    _style_name_plate->SetActive(false);
    _cover_animation->SetLastFrame("In");
    _movie_animation->SetLastFrame("In");
    _still_image->sprite = {_textures.at(background_id)};
    _still_image->SetEnabled(_textures.at(background_id) != nullptr);

    using Status = MoviePlayer::Status;
    const auto film = _movie_controller;
    film->SetFile(fmt::format("Movie/{}", background_id));
    film->Prepare();
    const auto settled = [film] {
        return film->GetStatus() == Status::Ready || film->GetStatus() == Status::Error;
    };
    if (!co_await _playback.Await(Until(settled))) co_return;
    // Without its film, a page begins with its picture.
    const bool is_there = film->GetStatus() == Status::Ready;
    if (is_there) film->Play();
    _cover_animation->Play("Out");
    if (is_there) {
        const double seconds = double(film->FrameCount()) / film->FrameRate();
        if (!co_await _playback.Await(Delay(seconds - FADE_SECOND))) co_return;
    }
    _particle->object().SetActive(true);
    _particle->Play("Loop");
    _style_name_plate->SetActive(true);
    _movie_animation->Play("Out");
}

void HomeGachaInfoWindow::OnRemove() {
    _playback.Clear();
    PopupTransition::OnRemove();
}

void HomeGachaInfoWindow::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "HomeGachaInfoWindow");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _skip_button,
                                       &_skip_button->object());
    _controllerData->SetFinished();
}

}
