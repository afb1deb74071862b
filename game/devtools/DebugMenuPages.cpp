/*
 * Builds pages of the developers' menu and holds the actions behind their entries. A page method
 * makes a Group, fills it through a PageBuilder and returns it, and the actions run later, when an
 * entry is chosen. For that reason the callbacks copy loop values and look up the game's data at
 * the moment they run. Many entries only set a flag or value in the shared data of
 * GameDataAccessor or in DebugMenu itself. Work that has to wait, such as signing in before a
 * scene change, runs in coroutines whose Task is dropped with Forget(), so the menu does not wait
 * for it.
 */
#include "engine/core/Ranges.h"
#include "engine/device/PlatformServices.h"
#include "engine/render/Light.h"
#include "engine/scene/Template.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/devtools/AutoBattles.h"
#include "game/devtools/debug_menu/Page.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/DebugStoryEvent.h"
#include "game/devtools/MainCamera.h"
#include "game/devtools/QuestDebugView.h"
#include "game/devtools/SceneJump.h"
#include "game/devtools/SignIn.h"
#include "game/field/main/MainConstructState.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/SystemAchievements.h"
#include "game/platform/SystemUtility.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/TipsType.h"

namespace solvane {

using debug_menu::PageBuilder;
using debug_menu::TrueOrFalse;

static DebugMenu::Page NewPage(const char* name) { return std::make_shared<debug_menu::Group>(name); }

// Returns a reference into the temporary game data, so an assignment through it changes the shared
// parameters and not a copy.
static DebugParameter& Parameters() { return GameDataAccessor::instance()->temp->debug_parameter; }

// The callback keeps a reference to the flag, so the flag must outlive it. The flags passed in
// here are fields of DebugMenu. It only switches on: choosing the entry again leaves the flag
// true.
static Callback<> SetTrue(bool& flag) {
    return [&flag] { flag = true; };
}

// Scenes

static bool IsBeforeGame(SceneManager::Scene scene) {
    using enum SceneManager::Scene;
    // These scenes can be entered without signing in. AddSceneJumpDebugMenu() also uses this test
    // on the current scene, to decide whether the main scene may be offered.
    return Contains(std::array{TITLE, TITLE2, LOGO, DOWNLOAD, DMMStartup}, scene);
}

// Chooses the first open event for the co-op lobby, unless an event was chosen at home.
static void ChooseCoopEvent() {
    // A reference, so that the choice is stored in the shared data. The value 0 means that no
    // event has been chosen.
    int& chosen = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    const auto open = MasterDataAccessor::instance()->GetEventQuestScheduleMasterDatas(
        EventQuestType::MulitiCoop, GameDataAccessor::instance()->system->GetNowTime(), false);
    // If nothing is open, the value stays 0 and the lobby is entered without a chosen event.
    if (chosen == 0 && !open.empty()) chosen = open.front()->eventQuestScheduleId;
}

// The order matters: sign in, prepare what the target scene needs, then change the scene. If
// SignIn() or PrepareAutoBattle() yields false, the current scene simply stays.
static Task<> EnterScene(SceneManager::Scene scene) {
    // The short circuit keeps SignIn() from starting at all for the title, logo, download and
    // startup scenes.
    if (!IsBeforeGame(scene) && !co_await SignIn()) co_return;
    // If no field has been chosen yet, begin in free mode.
    if (scene == SceneManager::Scene::MAIN && MainConstructState::ChooseField() == 0) PrepareFreeMode();
    if (scene == SceneManager::Scene::MULTI_COOP) ChooseCoopEvent();
    if (co_await PrepareAutoBattle(scene)) SceneManager::instance()->SetNextScene(scene);
}

// Closes the menu at once, even if the jump fails later. EnterScene() continues on its own,
// because signing in can take many frames.
void DebugMenu::SetNextScene(Menu& menu, SceneManager::Scene scene) {
    menu.Close();
    if (scene_manager_) EnterScene(scene).Forget();
}

// Lists all stories. Choosing one plays it over the field.
static DebugMenu::Page StoryPage(debug_menu::Menu& menu) {
    const DebugMenu::Page page = NewPage("ストーリー");
    for (const auto& script : MasterDataAccessor::instance()->GetAdventureScriptMaster())
        PageBuilder(menu, *page).Add(std::to_string(script.id), [id = script.id] {
            // Start() checks for itself whether a story may begin now, so this page can list
            // stories at any time.
            DebugStoryEvent::Start(id);
        });
    return page;
}

DebugMenu::Page DebugMenu::AddSceneJumpDebugMenu(Menu& menu) {
    const Page page = NewPage("シーンジャンプ");
    // Without a scene manager there are no designs to list. The caller still gets a valid, empty
    // page instead of null.
    if (!scene_manager_) return page;
    for (const SceneManager::SceneDesign& design : scene_manager_->GetSceneDesigns()) {
        if (design.scene_ == SceneManager::Scene::SYSTEM) continue;
        // The main scene resumes the quest in progress. Before the game has begun, no quest is in progress,
        // so skip the scene.
        if (design.scene_ == SceneManager::Scene::MAIN && IsBeforeGame(current_scene_)) continue;
        // Skip scenes that don't exist yet.
        if (!AuthoredScene::Find("Assets/Scenes/" + design.path_)) continue;
        // The scene is copied into the callback, while the menu is held by reference and must
        // outlive this page.
        page->AddItem(std::make_shared<debug_menu::Func>(
            design.name_,
            Callback<>(this, [this, &menu, scene = design.scene_] { SetNextScene(menu, scene); })));
    }
    PageBuilder builder(menu, *page);
    for (const SceneJump* jump : SceneJump::All())
        builder.Add(jump->name, [jump] { jump->Go(); });
    // Stories play over the field, so their page is added only while the field's PlayerUI exists.
    // The pages are rebuilt when that changes.
    if (PlayerUI::instance()) builder.Add(StoryPage(menu));
    return page;
}

// Goes to the main scene in free mode without asking MainConstructState for a field, unlike
// EnterScene(). Waiting for Cover() before the sound stops and the scene is requested keeps these
// steps in order.
static Task<> EnterFreeMode() {
    if (!co_await SignIn()) co_return;
    PrepareFreeMode();
    co_await UIManager::instance()->Cover();
    SoundManager::instance()->Stop(0);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

DebugMenu::Page DebugMenu::AddFreeSceneDebugMenu(Menu& menu) {
    const Page page = NewPage("フリーモードへ");
    PageBuilder(menu, *page).Add("フリーモードへ", [] { EnterFreeMode().Forget(); });
    return page;
}

// The player

DebugMenu::Page DebugMenu::AddUserDataDebugMenu(Menu& menu) {
    const Page page = NewPage("ユーザーデータ");
    // Stores the pointer `what` without copying the text, so it must be given a string literal or
    // other text that outlives the page.
    const auto warn = [](const char* what, bool& flag) {
        return [what, &flag] {
            log::Info("{} > 有効", what);
            flag = true;
        };
    };
    // Makes an action that selects the input device: 0 is the touch screen and 1 the controller,
    // as the entries below show.
    const auto use = [](int device) {
        return [device] { GameDataAccessor::instance()->system->operation_data.use_device = device; };
    };
    PageBuilder(menu, *page)
        .AddLogged("チュートリアルスキップ", SetTrue(isTutorialSkip))
        .AddLogged("チュートリアル強制キャンセル", SetTrue(isTutorialCancel))
        .AddLogged("非対応端末にする", SetTrue(isUnSupportedDevice))
        .AddLogged("問い合わせのパラメータ無し", SetTrue(isInquiryNoParam))
        .Add("サービス終了警告", warn("サービス終了警告", service_warning))
        .Add("サービス終了", warn("サービス終了", service_end))
        .Add("コンテンツメニュー：マルチON", [] { Parameters().open_multiplay = true; })
        .Add("コンテンツメニュー：マルチダミー", [] { Parameters().open_multiplay_dummy = true; })
        .Add("インプット：タッチスクリーン", use(0))
        .Add("インプット：コントローラ", use(1))
        .Add("アプリ内時間を加算する", {this, [this] { AddHours(1); }}, false)
        .Add("アプリ内時間を減算する", {this, [this] { AddHours(-1); }}, false);
    return page;
}

void DebugMenu::AddHours(int hours) {
    // The remainder keeps the sign of the sum in C++, so the value stays between -23 and 23.
    // Adding 1 to 23 gives 24 % 24 = 0, and subtracting 1 from 0 gives -1, not 23.
    addTimeValue = (addTimeValue + hours) % 24;
    log::Info("加算時間:{}", addTimeValue);
}

// The pages for the main scene and the master data

static Light* FrontLight() {
    constexpr const char* name = "Directional Light_Front";
    SceneObject* found = FindObject(name);
    if (!found) log::Info("{}:not found.", name);
    return found ? &found->GetRequired<Light>() : nullptr;
}

// Works in one direction only: unlike the shadow and occlusion entries, choosing it again does not
// switch the volume back on.
static void SwitchVolumeOff() {
    SceneObject* volume = FindObject("Global Volume");
    log::Info("Global Volume:{}", volume ? "off" : "not found.");
    if (volume) volume->SetActive(false);
}

static void SwitchLightOff() {
    Light* light = FrontLight();
    if (!light) return;
    log::Info("light:off");
    // Deactivates the whole object that carries the light, not just the Light component.
    light->object().SetActive(false);
}

static void ChangeShadow() {
    Light* light = FrontLight();
    if (!light) return;
    // Flips the setting first, so that the log names the new state.
    light->castsShadow = !light->castsShadow;
    log::Info("shadow:{}", light->castsShadow ? "soft" : "none");
}

static void ChangeOcclusionCulling() {
    // Looked up on each use and not kept, because a scene change can replace the camera.
    Camera* main = MainCamera();
    if (!main) return log::Info("MainCamera:not found.");
    main->occlusionCulling = !main->occlusionCulling;
    log::Info("occlusionCulling:{}", TrueOrFalse(main->occlusionCulling));
}

// Toggles whether quests start and advance without the game server. The setting is lost when the game is
// closed.
static void SwitchQuestCheck() {
    // The reference makes the flip below change the shared game data directly.
    bool& is_local = GameDataAccessor::instance()->game->debug_quest_check_flag;
    is_local = !is_local;
    log::Info("クエスト確認 -> {}", TrueOrFalse(is_local));
}

DebugMenu::Page DebugMenu::AddMainSceneDebugMenu(Menu& menu) {
    const Page page = NewPage("メインシーン用");
    // Makes an action for one quality level. The entries below map 0 to low, 1 to medium and 2 to
    // high.
    const auto quality = [](int level) { return [level] { SystemUtility::SetQuality(level); }; };
    PageBuilder(menu, *page)
        .AddLogged("背景モブ無し", SetTrue(none_background_npc))
        .Add("field id+", {this, [this] { StepField(1); }}, false)
        .Add("field id-", {this, [this] { StepField(-1); }}, false)
        .AddLogged("LightProbes.Tetrahedralize:OFF", SetTrue(tetrahedralize_off))
        .Add("QualityLevel ⇒Low", quality(0))
        .Add("QualityLevel ⇒Medium", quality(1))
        .Add("QualityLevel ⇒High", quality(2))
        .Add("GlobalVolume:OFF", &SwitchVolumeOff, false)
        .Add("light:OFF", &SwitchLightOff, false)
        .Add("shadow:change", &ChangeShadow, false)
        .Add("oc:change", &ChangeOcclusionCulling, false)
        .Add("クエスト表示", &QuestDebugView::Switch, false)
        .Add("クエスト確認", &SwitchQuestCheck, false);
    return page;
}

void DebugMenu::StepField(int by) {
    const auto fields = MasterDataAccessor::instance()->GetFieldMaster();
    // Set before the check for an empty list, so the override counts as chosen even when there are
    // no fields to step through.
    override_field_id = true;
    // With an empty list the upper limit below would be -1, less than the lower limit 0, and
    // std::clamp has undefined behaviour then.
    if (fields.empty()) return;
    // Stops at both ends and does not wrap around. With three fields, stepping on from index 2
    // gives 3, which is clamped back to 2, and stepping back from 0 stays at 0.
    override_field_idx = std::clamp(override_field_idx + by, 0, int(fields.size()) - 1);
    log::Info("マップ名:{}", fields.at(size_t(override_field_idx)).name);
}

DebugMenu::Page DebugMenu::AddMasterDataDebugMenu(Menu& menu) {
    const Page page = NewPage("マスターデータ");
    PageBuilder(menu, *page).AddLogged("初期化", {}, false);
    return page;
}

// Battles

DebugMenu::Page DebugMenu::AddBattleDataMenu(Menu& menu) {
    const Page page = NewPage("バトル");
    // Takes a pointer to a member, not a reference to the flag, so that Parameters() is looked up
    // anew each time the entry is chosen. One helper can thus toggle any bool in DebugParameter.
    const auto flip = [](const char* name, bool DebugParameter::* flag) {
        return [name, flag] {
            bool& value = Parameters().*flag;
            value = !value;
            log::Info("{} -> {}", name, TrueOrFalse(value));
        };
    };
    PageBuilder(menu, *page)
        .Add("無敵", flip("無敵", &DebugParameter::player_invincible), false)
        .Add("ステルス", flip("ステルス", &DebugParameter::player_stealth), false)
        .AddLogged(
            "バトル強制終了", [] { Parameters().battle_end = true; }, false)
        .AddLogged("プレイヤー死亡", [] { Parameters().player_dead = true; }, false);
    return page;
}

// Daily quests

static Callback<> SetDailyQuests(QuestStatusType status) {
    // The list of daily quests is read when the entry is chosen, not when the page is built. Every
    // quest in it gets the same status.
    return [status] {
        for (const auto& quest : MasterDataAccessor::instance()->GetDailyQuestMasters())
            QuestUtility::UpdateQuestStatus(quest->dailyQuestId, QuestTypes::Daily, status);
    };
}

DebugMenu::Page DebugMenu::AddDailyQuestMenu(Menu& menu) {
    const Page page = NewPage("デイリークエスト");
    const auto add_tickets = [] { SystemUtility::AddItem(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 10); };
    const auto reset = [] {
        log::Info("デイリークエストクリア回数リセット");
        // Empties the whole record of daily quests, so all counts go at once and not just that of
        // one quest.
        GameDataAccessor::instance()->system->daily_quest.clear();
    };
    PageBuilder(menu, *page)
        .AddLogged("スキップチケット　追加(10)", add_tickets, false)
        .Add("クリア回数リセット", reset, false)
        .AddLogged("デイリークエストクリア", SetDailyQuests(QuestStatusType::Clear), false)
        .AddLogged("デイリークエスト未クリア", SetDailyQuests(QuestStatusType::InProgress), false);
    return page;
}

// Tutorials

static std::shared_ptr<ClientAPI::TutorialAPI> FinishTutorials(std::vector<int> ids) {
    auto api = std::make_shared<ClientAPI::TutorialAPI>();
    api->SetRequestParam(std::move(ids));
    return api;
}

static Task<> Release(TipsType type) {
    const auto client = ClientAPI::ClientAPIManager::instance();
    // The inner braces make a list with one element, the id of this type. A vector built with
    // parentheses would take the number as its length.
    if (co_await client->SendRequest(FinishTutorials({int(type)}), true))
        log::Info("チュートリアルTips:[{}]フラグが追加されました。", EnumName(type));
    else
        log::Warning("チュートリアルTips:[{}]フラグ解放に失敗しました。", EnumName(type));
}

void DebugMenu::OpenTutorialAPI(TipsType type, Menu& menu) {
    // A tutorial that has already ended needs no request, so only a log line is written.
    if (GameDataAccessor::instance()->IsEndTutorial(type))
        log::Info("既に解放されています。[{}]", EnumName(type));
    else
        Release(type).Forget();
    // Closes the menu in both cases and without waiting for Release(), whose result appears only
    // in the log.
    menu.Close();
}

DebugMenu::Page DebugMenu::AddContentsFlag(Menu& menu) {
    const Page page = NewPage("コンテンツ解放");
    // Only the first element spells out std::pair. The element type is deduced from it, which lets
    // the others be plain braces.
    for (const auto& [name, type] : {std::pair("デイリーバトル解放", TipsType::TutorialDailyQuestEnd),
                                     {"チーム抗争解放", TipsType::TutorialTeamConflictEnd},
                                     {"闘技場解放", TipsType::TutorialArenaEnd}})
        PageBuilder(menu, *page).Add(name, [&menu, type] { OpenTutorialAPI(type, menu); }, false);
    return page;
}

DebugMenu::Page DebugMenu::AddTutorialFlags(Menu& menu) {
    const Page page = NewPage("チュートリアルTips");
    // The names come from the enum itself, so a newly named TipsType gets its entry without a
    // change here.
    for (const auto& [name, value] : NamesOfEnum(TipsType()).names)
        PageBuilder(menu, *page)
            .Add(name, [&menu, type = TipsType(value)] { OpenTutorialAPI(type, menu); }, false);
    return page;
}

static void SkipDailyTutorial() {
    const auto data = GameDataAccessor::instance();
    log::Info("チュートリアルスキップ：デイリー[{}]", data->system->user.player_id);
    std::vector<int> ids;
    // Collects only the tutorials that are still open. If two of the four have ended, the request
    // carries the other two ids.
    for (const TipsType type : {TipsType::DailyQuestMenu, TipsType::TutorialEnd, TipsType::TutorialHome,
                                TipsType::TutorialQuestNotice})
        if (!data->IsEndTutorial(type)) ids.push_back(int(type));
    // All ids go out in one request, and none is sent if nothing is left to finish. The save below
    // happens either way.
    if (!ids.empty()) ClientAPI::ClientAPIManager::instance()->Request(FinishTutorials(ids), {});
    SaveDataManager::instance()->Save();
}

// Platform services

static Task<> SignInToPlatform() {
    if (!PlatformAchivements::IsSignedIn()) co_await SignIn::Start("google");
}

static Task<> ReportAchievements() {
    co_await SignInToPlatform();
    // Checked again, because the attempt to sign in may have failed or been cancelled.
    if (!PlatformAchivements::IsSignedIn()) {
        log::Info("GooglePlayにログインしていない");
        co_return;
    }
    for (const auto& row : MasterDataAccessor::instance()->GetAchievementMasterDatas()) {
        log::Info("LeaderboardMaster：{}", row.achievement_id);
        // Each report runs on its own, so a slow or failed one does not hold up the rest.
        ReportAchievement(row.achievement_id, 5).Forget();
    }
}

DebugMenu::Page DebugMenu::AddAchievementsMenu(Menu& menu) {
    const Page page = NewPage("アチーブメント");
    // Shared by two entries, as is `show` below, so the entries whose names end in 2 do exactly
    // the same as their counterparts.
    const auto report = [] { ReportAchievements().Forget(); };
    const auto show = [] { ShowLeaderboards().Forget(); };
    PageBuilder(menu, *page)
        .AddLogged("アチーブメントクリア", report)
        .AddLogged("debug_login", [] { SignInToPlatform().Forget(); })
        .AddLogged("debug_ShowLeaderboardUI", show)
        .AddLogged("アチーブメントクリア2", report)
        .AddLogged("debug_ShowLeaderboardUI2", show)
        .Add("チュートリアルスキップ：デイリー", &SkipDailyTutorial);
    return page;
}

// Other pages

DebugMenu::Page DebugMenu::AddGemShopLog(Menu& menu) {
    const Page page = NewPage("GemShopLog");
    const auto write = [] {
        log::Info("GemShopLog==============================================");
        // The list is read when the entry is chosen, so lines logged after the page was built are
        // included.
        for (const std::string& line : *GemShopMenuScene::_iap_log_list)
            log::Info("{}", line);
        log::Info("GemShopLogEnd===========================================");
    };
    PageBuilder(menu, *page).Add("Log", write, false);
    return page;
}

DebugMenu::Page DebugMenu::AddOtherDebugMenu(Menu& menu) {
    const Page page = NewPage("その他");
    PageBuilder(menu, *page)
        .Add("シーンから渡されたAction実行", {this, [this] { debugAction(); }})
        .Add(AddGemShopLog(menu));
    return page;
}

}
