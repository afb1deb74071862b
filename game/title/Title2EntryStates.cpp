#include "game/title/Title2EntryStates.h"

#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/core/DownloadManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/ProfileAPI.h"
#include "game/net/api/SystemAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/SVAttribution.h"
#include "game/platform/SystemUtility.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/title/TitlePopups.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"

namespace solvane {

using ClientAPI::ClientAPIManager;

static SystemParameters& System() { return *GameDataAccessor::instance()->system; }
static bool IsTutorialOver() { return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd); }

void Title2MasterState::Enter() {
    TitleState::Enter();
    Run().Forget();
}

Task<> Title2MasterState::Run() {
    auto master = MasterDataManager::instance();
    master->RequestMasterDataIndex();
    co_await Until([master] { return !master->isConfirmingMaster(); });
    if (master->isFailure()) {
        master->OpenErrorPopup({this, [this] { Send(Title2Scene::Failure); }});
        co_return;
    }
    SaveDataManager::instance()->Save();
    Send(Title2Scene::Success);
}

void Title2AgreementState::Enter() {
    TitleState::Enter();
    Ask().Forget();
}

Task<> Title2AgreementState::Ask() {
    auto latest = MasterDataAccessor::instance()->GetTermsVersionMasterData();
    // Without terms in the master data, there is nothing to agree to.
    if (!latest) co_return Send(Title2Scene::Success);
    int wanted = IsTerms() ? latest->temsVersion : latest->policyVersion;
    int& agreed = IsTerms() ? System().version.terms_version : System().version.policy_version;
    log::Info("{} MasterVersion:[{}] LocalVersion[{}]", IsTerms() ? "Terms" : "Policy", wanted, agreed);
    if (wanted == agreed) co_return Send(Title2Scene::Success);
    TitleAgreementPopupInitData data;
    data._popupType =
        IsTerms() ? TitleAgreementPopupInitData::TermsOfService : TitleAgreementPopupInitData::PrivacyPoricy;
    auto popup = co_await machine().CreatePopup<TitleAgreementPopup>("Title/Popup/TitleAgreementPopUp", data);
    bool agrees = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    if (!agrees) co_return Send(Title2Scene::Failure);
    agreed = wanted;
    SaveDataManager::instance()->Save();
    Send(Title2Scene::Success);
}

void Title2TutorialSkipState::Enter() {
    TitleState::Enter();
    // Skipping the tutorial is only possible before the server has created the player's data.
    if (!context().title_context.tutorial_skip || System().user.IsCreateUserData())
        return Send(Title2Scene::Success);
    Offer().Forget();
}

Task<> Title2TutorialSkipState::Offer() {
    bool skip = co_await AskOnTitle("TUTORIAL_SKIP_TITLE", "TUTORIAL_SKIP_BODY") == Choice::Ok;
    if (!skip) context().title_context.tutorial_skip = false;
    Send(Title2Scene::Success);
}

void Title2CreateStartingDataState::Enter() {
    TitleState::Enter();
    if (System().user.IsCreateUserData()) return Send(Title2Scene::Success);
    Create().Forget();
}

Task<> Title2CreateStartingDataState::Create() {
    bool skip = context().title_context.tutorial_skip;
    auto api = std::make_shared<ClientAPI::CreateInitUserDataAPI>();
    api->SetRequestParam(skip ? 1 : 0);
    if (!co_await ClientAPIManager::instance()->SendRequest(api, true)) co_return Send(Title2Scene::Failure);
    System().user.init_type = skip ? 1 : 0;
    if (skip) {
        System().tutorial_data.is_tutorial_end = true;
        SaveDataManager::instance()->Save();
    }
    Send(Title2Scene::Success);
}

// Clears the temporary data of the last visit to the game, as the player can return to the title at any
// point.
static void ForgetLastVisit() {
    const auto data = GameDataAccessor::instance();
    GameParameters& game = *data->game;
    game.continued_freemode = {};
    game.birthday = {};
    game.last_quest_type = 0;
    game.save_valid = true;
    TempParameters& temp = *data->temp;
    temp.multicoop_change_ability = {};
    temp.multicoop_change_equip = {};
    temp.is_before_connect_field_move = false;
    // If the player returned to the title while moving to another field, the destination is still set.
    temp.map_start_parameter.Reset();
    temp.map_change_parameter.Reset();
    // The home screen must not open a menu because of what the player did before returning to the title.
    temp.is_arena_battle_played = temp.is_team_conflict = temp.is_union_conflict = false;
    temp.jump_inventry = temp.home_content_open = false;
    temp.jump_inventry_item = {};
    // False makes the home screen deliver purchases that the player has paid for but not received, before the
    // home screen shows its notices.
    temp.home_info_view = false;
    temp.event_marathon_quest_schedule_id = temp.event_marathon_select_stage_id = temp.quest_id = 0;
}

void Title2GetUserInfoState::Enter() {
    TitleState::Enter();
    Fetch().Forget();
}

Task<> Title2GetUserInfoState::Fetch() {
    // Wait for the replies to earlier requests before loading the player's data. The loaded data includes the
    // items from these replies, so a reply that came later would add its items a second time.
    const auto server = ClientAPIManager::instance();
    UIManager::instance()->SystemUI()->ConnectUIDisp(true, SystemUI::ConnectType::api, false);
    co_await Until([server] { return !server->isRequestExist(); });
    ForgetLastVisit();
    auto api = std::make_shared<ClientAPI::GetUserInfoAPI>();
    api->SetRequestUserData(ClientAPI::GetUserInfoAPI::All);
    if (!co_await server->SendRequest(api, true)) co_return Send(Title2Scene::Failure);
    // The player may have returned to the title while the end of the tutorial was being reported. Report it
    // again, or the home screen would stay locked.
    const bool has_played = GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialHome) &&
                            QuestUtility::GetCurrentMainQuest() == 0;
    if (has_played && !IsTutorialOver()) {
        auto finish = std::make_shared<ClientAPI::TutorialAPI>();
        finish->SetRequestParam({int(TipsType::TutorialEnd)});
        if (!co_await server->SendRequest(finish, true)) co_return Send(Title2Scene::Failure);
    }
    System().challenge_parameter = {};
    System().SetResLoginUtcTime(api->response()->timestamp);
    const VersionParameter& version = System().version;
    const bool has_all = version.resource_version == version.server_resource_version;
    Send(has_all || !IsTutorialOver() ? Title2Scene::Success : Title2Scene::Restart);
}

void Title2UserNameState::Enter() {
    TitleState::Enter();
    if (!System().user.user_name.empty()) return Send(Title2Scene::Success);
    Ask().Forget();
}

Task<> Title2UserNameState::Ask() {
    auto popup = co_await machine().CreatePopup<InputUserNamePopup>("Title/Popup/InputUserNamePopup",
                                                                    WindowInitDataBase());
    bool named = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    if (!named) co_return Send(Title2Scene::Back);
    SaveDataManager::instance()->Save();
    co_await ShowMessage();
}

Task<> Title2UserNameState::ShowMessage() {
    auto api = std::make_shared<ClientAPI::ProfileNameAPI>();
    api->SetRequestParamData(System().user.user_name);
    auto answer = co_await ClientAPIManager::instance()->SendRequest(api, true);
    if (answer) {
        SVAttribution::instance()->trackEvent(AttributionEvent::NameInput);
        co_return Send(Title2Scene::Success);
    }
    System().user.user_name.clear();
    SaveDataManager::instance()->Save();
    // Codes from 1000 on count as a refusal of the name, so ask the player for another name. After other
    // errors, the title returns to Title2AccountState.
    if (std::atoi(answer.error->code.c_str()) >= 1000) co_return co_await Ask();
    Send(Title2Scene::Failure);
}

void Title2BackgroundDownloadState::Enter() {
    TitleState::Enter();
    // Don't offer a download that is running already. After the tutorial there is nothing left to offer:
    // Title2ResourceVersionState has downloaded everything.
    if (IsTutorialOver() || DownloadManager::instance()->isDownloading()) return Send(Title2Scene::Success);
    DownloadManager::instance()->CheckUpdateDownloadSize("Download", {this, [this] { Offer().Forget(); }});
}

Task<> Title2BackgroundDownloadState::Offer() {
    auto downloads = DownloadManager::instance();
    int64_t bytes = downloads->downloadResourceSize();
    if (bytes <= 0) co_return Send(Title2Scene::Success);
    std::string body =
        fmt::format("{}\n（{}）\n\n{}", TitleText("DOWNLOAD_CHECK_BOBY1"),
                    SystemUtility::GetDataSizeString(bytes), TitleText("DOWNLOAD_CHECK_BOBY2"));
    if (co_await AskOnTitleText("DOWNLOAD_CHECK_TITLE", body) == Choice::Ok) {
        // The download continues in the background while the player enters the game.
        downloads->DownloadResource("Download");
        UIManager::instance()->SystemUI()->DisplayDownLoadUI(true);
    }
    Send(Title2Scene::Success);
}

// Opens the home screen. During the tutorial, continues the current main quest instead, and for a new player
// begins the first one.
Task<> Title2ExitState::Run() {
    const GameDataAccessor& data = *GameDataAccessor::instance();
    const bool played = std::ranges::any_of(data.system->quest_status, [](const QuestStatusParameter& quest) {
        return quest.questType == int(QuestTypes::Main) && quest.status == int(QuestStatusType::Clear);
    });
    const int story = QuestUtility::GetCurrentMainQuest();
    const bool toHome = played && (story == 0 || IsTutorialOver());
    log::Info("Title2ExitState:{}", toHome ? "ToHome" : story == 0 ? "NewGame" : "Tutorial");
    if (toHome) {
        data.game->quest_id = 0;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    } else {
        AdventureVoiceDLInfoSetting::SettingDL();
        const int first = MasterDataAccessor::instance()->GetNewGameMainQuestMaster()->mainStoryQuestId;
        if (!co_await PlayStory(story != 0 ? story : first)) co_return Send(Title2Scene::Failure);
    }
    GameDataAccessor::instance()->temp->is_title_scene_finish = true;
    SoundManager::instance()->StopCRI(true, 1);
}

}
