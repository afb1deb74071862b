#include "game/field/events/TimeLineMenu.h"

#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/adventure/player/DemoLogController.h"
#include "game/adventure/tracks/DemoClips.h"
#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/DemoControls.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/world/SolvaneSpringManager.h"

namespace solvane {

static void PlayChoose() { SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose); }

TimeLineMenu::TimeLineMenu(Ref<SequencePlayer> director) : playable_director(std::move(director)) {
    SolvaneActionsAssessor::instance()->GetActions().ADV.SetCallbacks({this, this});
}

Task<> TimeLineMenu::Begin() {
    SetController();
    const auto layer =
        co_await SystemUtility::InstantiateAssetObject<DemoController>("DemoController", nullptr);
    if (!layer) co_return;
    if (IsDestroyed()) co_return SceneObject::Remove(&layer->object());
    demo_controller_object = &layer->object();
    layer->AddClickEvent({this, &TimeLineMenu::PushPauseButton});
}

void TimeLineMenu::OnDestroyed() {
    RemoveController();
    for (const auto& made : {demo_controller_object, pause_object})
        SceneObject::Remove(made.Get());
}

void TimeLineMenu::OnSkip(const ActionContext& context) {
    if (context.Performed()) PushSkipButton();
}

void TimeLineMenu::OnPause(const ActionContext& context) {
    if (context.Performed()) PushPauseButton();
}

// Holding and going on

bool TimeLineMenu::IsMenuOpen() const {
    const bool has_window = window && !window.IsDone();
    return !has_window && playable_director && playable_director->IsPaused() && pause_object &&
           pause_object->ActiveSelf();
}

void TimeLineMenu::PushPauseButton() {
    if (!playable_director || !playable_director->IsPlaying()) return;
    if (!playable_director->IsPaused())
        Pause().Forget();
    else if (IsMenuOpen())
        Resume();
    else if (pause_object && !pause_object->ActiveSelf())
        SetFullScreen(false);
}

Task<> TimeLineMenu::Pause() {
    playable_director->Pause(true);
    const auto menu = co_await SystemUtility::InstantiateAssetObject<DemoPaused>("DemoPaused", nullptr);
    if (IsDestroyed()) co_return SceneObject::Remove(menu ? &menu->object() : nullptr);
    // Nothing else would lead on.
    if (!menu) co_return playable_director->Pause(false);
    pause_object = &menu->object();
    menu->AddClickEvent({this, &TimeLineMenu::PushSkipButton});
    menu->AddClickEventLog({this, &TimeLineMenu::PushLogButton});
    menu->AddClickEventOption({this, &TimeLineMenu::PushOptionButton});
    menu->AddClickEventFullScreen({this, &TimeLineMenu::PushFullScreenButton});
    SetControllerPause();
}

void TimeLineMenu::Resume() {
    SceneObject::Remove(std::exchange(pause_object, nullptr).Get());
    PlayChoose();
    SetController();
    playable_director->Pause(false);
}

void TimeLineMenu::PushSkipButton() {
    if (!IsMenuOpen()) return;
    constexpr float ending = 0.5f;
    const float end = playable_director->Duration() - ending;
    Resume();
    if (playable_director->Elapsed() < end) playable_director->SkipTo(end);
}

void TimeLineMenu::PushFullScreenButton() {
    if (IsMenuOpen()) SetFullScreen(true);
}

void TimeLineMenu::SetFullScreen(bool in_full) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose2);
    if (in_full) message_object = playable_director->object().Find("SubTitle");
    if (message_object) message_object->SetActive(!in_full);
    pause_object->SetActive(!in_full);
    in_full ? SetControllerFullScreen() : SetControllerPause();
}

// Windows

void TimeLineMenu::PushLogButton() {
    if (IsMenuOpen()) window = ReadLog();
}

void TimeLineMenu::PushOptionButton() {
    if (IsMenuOpen()) window = SetVolume();
}

Task<> TimeLineMenu::ReadLog() {
    PlayChoose();
    const auto log = co_await SystemUtility::InstantiateAssetObject<DemoLogController>(
        "Adventure/DemoLogPopup", pause_object);
    if (!log) co_return;
    const auto voices = playable_director->object().Get<AdventureDownloadVoice>();
    log->setVlumeMute(voices && !voices->IsDownloaded());
    for (const LogItemInfo& line : LogCreate())
        log->AddLog(line.name, line.message, line.assetClip);
    co_await log->Ask();
    if (log) SceneObject::Remove(&log->object());
}

Task<> TimeLineMenu::SetVolume() {
    PlayChoose();
    CommonWindowInitData data;
    data._titleText = "サウンド設定";
    const auto popup = co_await CreatePopup<SoundOptionPopup>("Adventure/SoundPopup", pause_object, data);
    popup->HiddenBackGround();
    co_await popup->Ask();
}

std::vector<TimeLineMenu::LogItemInfo> TimeLineMenu::LogCreate() const {
    std::vector<const AdvBgmClip*> voices;
    for (const auto& [clip, speaker] : playable_director->Begun<AdvBgmClip>())
        if (const auto body = speaker.As<SceneObject>(); body && body->Get<SolvaneSpringManager>())
            voices.push_back(clip);
    std::ranges::stable_sort(voices, {}, &AdvBgmClip::start);
    std::vector<LogItemInfo> items;
    auto voice = voices.begin();
    for (const auto& [clip, window] : playable_director->Begun<DemoMessageWindow_Clip>()) {
        LogItemInfo& item = items.emplace_back();
        item.message = AdventureMessageText(clip->Message()).ToRead();
        item.name = clip->Name();
        // What begins later belongs to another line.
        if (voice != voices.end() && (*voice)->start < clip->start + clip->length) item.assetClip = *voice++;
    }
    return items;
}

// Gamepad and keyboard

ControllerData& TimeLineMenu::NewController(KeyGuideType guide, const char* name) {
    RemoveController();
    controller = ControllerData::New(guide, name);
    return *controller;
}

void TimeLineMenu::SetController() {
    ControllerData& data = NewController(KeyGuideType::None, "Demo");
    data.SetUICommonAction(ControllerData::UICommonType::North, {this, &TimeLineMenu::PushPauseButton});
    data.SetFinished();
}

void TimeLineMenu::SetControllerPause() {
    ControllerData& data = NewController(KeyGuideType::Demo, "DemoPause");
    data.SetUICommonAction(ControllerData::UICommonType::North, {this, &TimeLineMenu::PushPauseButton});
    data.SetListControllerData(
        std::make_shared<ListControllerData>(pause_object->Need<DemoPaused>().list_buttons));
    data.SetFinished();
}

void TimeLineMenu::SetControllerFullScreen() {
    ControllerData& data = NewController(KeyGuideType::None, "DemoFllScreen");
    data.SetUICommonAction(ControllerData::UICommonType::Cancel, {this, &TimeLineMenu::PushPauseButton});
    data.SetFinished();
}

void TimeLineMenu::RemoveController() {
    const auto input = SolvaneActionsAssessor::instance();
    if (const auto old = std::exchange(controller, nullptr); old && input) input->RemoveControllerData(old);
}

}
