#include "game/title/Title2LogoStates.h"

#include "engine/core/RunLocal.h"
#include "engine/device/LocalDevice.h"
#include "engine/files/Settings.h"
#include "engine/http/Http.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/ReviewInfoManager.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"
#include "game/platform/DmmIAP.h"
#include "game/platform/GameServiceManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

// Whether the server has allowed access. Kept until the game ends, so that later visits to the title don't
// ask the server again.
RunLocal<bool> isCheckAccessServerState;

}

void Title2LogoStates::BootState::Enter() {
    TitleState::Enter();
    Send(Title2Scene::Success);
}

void Title2LogoStates::CheckServiceEndedState::Enter() {
    TitleState::Enter();
    Check().Forget();
}

Task<> Title2LogoStates::CheckServiceEndedState::Check() {
    HttpReply reply = co_await HttpGet(GameServiceManager::StatusUrl(), 10);
    // The developers' tools can leave the title at any time.
    if (IsDestroyed()) co_return;
    auto service = GameServiceManager::instance();
    if (reply.result == HttpResult::Success) {
        service->SetServiceStatus(reply.body);
        // If the service has ended, the game stops here.
        if (service->CheckEndPopup()) co_return service->OpenEndPopup();
    }
    Send(Title2Scene::Success);
}

void Title2LogoStates::AccessServerState::Enter() {
    TitleState::Enter();
    if (*isCheckAccessServerState) return Send(Title2Scene::Success);
    Access().Forget();
}

Task<> Title2LogoStates::AccessServerState::Access() {
    auto api = std::make_shared<ClientAPI::CheckAccessServerAPI>();
    *isCheckAccessServerState =
        bool(co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true));
    // If the request fails, the flow starts again from its first state, as there is no title screen yet to
    // return to. The pause limits the number of requests to the server.
    if (!*isCheckAccessServerState) co_await Delay(1);
    if (!IsDestroyed()) Send(*isCheckAccessServerState ? Title2Scene::Success : Title2Scene::Failure);
}

void Title2LogoStates::WaitState::Update() {
    if (!context().IsAnimationEnd()) return;
    const std::string& host = ReviewInfoManager::instance().server_api;
    SaveDataManager::instance()->save_name_suffix = host.empty()                               ? ""
                                                    : host.find("review") != std::string::npos ? "_review"
                                                                                               : "_stg";
    // If the disk doesn't respond, Load throws. The indicator then stays visible, and the next frame tries
    // again.
    const auto ui = UIManager::instance()->SystemUI();
    ui->ConnectUIDisp(true, SystemUI::ConnectType::api, false);
    SaveDataManager::instance()->Load();
    ui->ConnectUIDisp(false, SystemUI::ConnectType::api, false);
    // Fill the context again: Title2Scene::Begin filled it before the player's data was loaded.
    context().FillContext();
    Send(Title2Scene::Success);
    context().logo_canvas->SetActive(false);
}

void Title2GameServiceWarnigState::Enter() {
    auto service = GameServiceManager::instance();
    if (!service->CheckWarningPopup()) return Send(Title2Scene::Success);
    service->OpenWarningPopup({this, [this] { Send(Title2Scene::Success); }});
}

void Title2InitState::Enter() {
    TitleState::Enter();
    Title2Scene& title = context();
    for (const auto& tapped : {title.tap_screen, title.information->tap_button})
        tapped->AddClickEvent({&title, &Title2Scene::TapScreen});
    title.menu_button->AddClickEvent({&title, &Title2Scene::PushMenu});
    title.dmm_menu_button->object().SetActive(DmmIAP::IsThisBuild());
    title.dmm_menu_button->AddClickEvent({&title, &Title2Scene::PushDmmMenu});
    title.player_id_button->AddClickEvent({&title, &Title2Scene::PushPlayerID});
    // Disable the button once it has shown the player's id. Without an account there is no id yet, so the
    // button stays enabled.
    title.player_id_button->AddClickEvent(
        {&title, [&title] { title.player_id_button->interactable = title.title_context.player_id == 0; }});
    title.information->SetPlayerID(0);
    for (const char* sheet : {"Sound/bgm_title", "Sound/vo_title_call"})
        SoundManager::instance()->LoadCRI(sheet);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_title", "Sound/bgm_title", true);
    SoundManager::instance()->PlayCRI("VO_SYS_title_call_random_vo", "Sound/vo_title_call", false);
    title.movie_controller->object().SetActive(true);
    title.movie_controller->SetFile("Movie/Title_Movie01");
    title.movie_controller->Play();
    Send(Title2Scene::Success);
}

void Title2DeviceCheckState::Enter() {
    TitleState::Enter();
    log::Info("メモリ容量:{}MB", LocalDevice::GetInfo().memoryMegabytes);
    Send(Title2Scene::Success);
}

}
