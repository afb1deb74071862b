/*
 * Runs the talking character: picks its texts when the model is created, then switches between
 * idle motions and talks, driven by timers and taps. OnTalkButtonClick begins a talk for a tap and
 * for the talk timer alike, and OpenTalkWindow sets off text, voice, motion and face together.
 * Whichever of voice and motion ends last closes the window, and OnCloseWindow restarts the timers
 * unless a stop was ordered. Voices are loaded in the order of _home_talk_master_data_list, so one
 * index serves for both. ClearData must empty that list before the next character, as
 * SetHomeTalkMaster only adds to it.
 */
#include "game/menus/home/CharacterViewMain.h"

#include "engine/core/Random.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CustomButton.h"
#include "game/ui/SimpleTextTyper.h"
#include "game/ui/UISimpleAnimationPlayer.h"
#include "game/world/VoicePlayer.h"

namespace solvane {

void CharacterViewMain::Initialize(GetCharacterFacialData in_get_character_facial_data,
                                   float in_blend_out_normalized_time) {
    CharacterViewBase::Initialize(std::move(in_get_character_facial_data), in_blend_out_normalized_time);
    _talk_window->SetActive(false);
    _talk_button->AddClickEvent({this, &CharacterViewMain::OnTalkButtonClick});
}

void CharacterViewMain::Release() {
    CharacterViewBase::Release();
    _talk_cycler.Release();
}

void CharacterViewMain::ClearData() {
    CharacterViewBase::ClearData();
    // The timers stop before the voice player and the texts go, because their callbacks use both.
    _talk_cycler.Stop();
    _motion_wait_cycler.Stop();
    _voice_player = nullptr;
    _home_talk_master_data_list.clear();
    // Close the talk window here, as nothing else closes it once the character is removed.
    if (_talk_window) _talk_window->SetActive(false);
}

void CharacterViewMain::AddClickTalkButtonAction(Callback<> in_action) {
    _talk_button->AddClickEvent(std::move(in_action));
}

void CharacterViewMain::OnClick() { _talk_button->ClickEventController(); }

// Choosing what the character says, depending on the time of day

std::string_view CharacterViewMain::GetTimeZone() {
    const int hour = SystemUtility::ConvertUnixTimeToLocalTime(GameNowMilliseconds()).Hour();
    // Hours 22 to 3 give MIDNIGHT, 4 to 9 MORNING, 10 to 15 NOON and 16 to 21 NIGHT.
    return hour < 4 || hour >= 22 ? "MIDNIGHT" : hour < 10 ? "MORNING" : hour < 16 ? "NOON" : "NIGHT";
}

void CharacterViewMain::OnCreatedModel(const StyleMasterData& in_style_master_data) {
    // The texts must be chosen first: LoadVoices, GetFaceIdList and GetMotionInfoList all read the
    // list that this fills.
    SetHomeTalkMaster(in_style_master_data, GetTimeZone());
    CharacterViewBase::OnCreatedModel(in_style_master_data);
    LoadVoices(in_style_master_data.another_character_id());
}

static bool IsGreeting(const std::string& in_text_id, std::string_view in_time_zone) {
    // Text ids for "MIDNIGHT" also contain "NIGHT", so exclude them when looking for "NIGHT".
    return in_text_id.find(in_time_zone) != in_text_id.npos &&
           (in_time_zone == "MIDNIGHT" || in_text_id.find("MIDNIGHT") == in_text_id.npos);
}

void CharacterViewMain::SetHomeTalkMaster(const StyleMasterData& in_style_master_data,
                                          std::string_view in_time_zone) {
    const int character_id = in_style_master_data.another_character_id();
    const int costume_id = in_style_master_data.costume_id;
    auto& list = _home_talk_master_data_list;
    MasterRow<HomeTalkMasterData> greeting;
    for (const auto& talk : MasterDataAccessor::instance()->GetHomeTalkMasterDataArray(character_id)) {
        if (talk->costume_id == costume_id) list.push_back(talk);
        // The greeting is the first match in any costume, while the other texts must fit the
        // costume worn. With texts A and B for this costume and a greeting G for another, the list
        // becomes G, A, B. A greeting for this same costume stands in the list twice, at the front
        // and in its own place.
        if (!greeting && IsGreeting(talk->text_id, in_time_zone)) greeting = talk;
    }
    if (list.empty())
        log::Info("コスチューム用HomeTalkMasterDataが見つかりませんでした。another_character_id:{}, "
                  "costume_id:{}",
                  character_id, costume_id);
    if (greeting)
        list.insert(list.begin(), greeting);
    else
        log::Info("挨拶用HomeTalkMasterDataが見つかりませんでした。another_character_id:{}, time_zone:{}",
                  character_id, in_time_zone);
    _home_talk_master_data_index = 0;
}

void CharacterViewMain::LoadVoices(int in_character_id) {
    _voice_player = Make<VoicePlayer>(in_character_id);
    for (const auto& talk : _home_talk_master_data_list)
        _voice_player->Load(talk->system_voice_id);
    _voice_player->SetLipSyncComponent(*_model);
}

std::vector<int> CharacterViewMain::GetFaceIdList() const {
    auto faces = CharacterViewBase::GetFaceIdList();
    for (const auto& talk : _home_talk_master_data_list) {
        faces.push_back(talk->face_id_1);
        // A negative face_id_2 means that the text has no second face.
        if (talk->face_id_2 >= 0) faces.push_back(talk->face_id_2);
    }
    return faces;
}

std::vector<MotionPlayer::MotionInfo> CharacterViewMain::GetMotionInfoList() const {
    using enum MotionPlayer::UseType;
    auto motions = CharacterViewBase::GetMotionInfoList();
    for (const auto& talk : _home_talk_master_data_list) {
        // A first motion that is followed by a second is played by PlayStartLoop and never reaches
        // its end part, so only StLp is asked for. A motion that finishes the talk needs All.
        motions.push_back({talk->motion_id_2.empty() ? All : StLp, talk->motion_id_1});
        if (!talk->motion_id_2.empty()) motions.push_back({All, talk->motion_id_2});
    }
    return motions;
}

bool CharacterViewMain::CheckCanOperation() const {
    // OpenTalkWindow takes an element of the list and draws the next index from its size, so an
    // empty list must rule out talking.
    return CharacterViewBase::CheckCanOperation() && !_home_talk_master_data_list.empty();
}

// Timing of motions and texts

void CharacterViewMain::DoOperation() {
    CharacterViewBase::DoOperation();
    SetTalkCycle();
    // Set the timer to its end, so that the character greets the player as soon as `Continue` is called.
    _talk_cycler.SetTime(_talk_cycler.GetDuration());
}

void CharacterViewMain::SetTalkCycle() {
    constexpr float interval = 30;
    // The timer acts like a tap every 30 seconds, so the checks in OnTalkButtonClick hold for it
    // too.
    _talk_cycler.Set(interval, {this, &CharacterViewMain::OnTalkButtonClick});
}

void CharacterViewMain::ContinueTalkCycle() {
    // The timer must not run while the character talks; it starts again from 0 when the talk window closes.
    // `Continue` may open this window itself, so check again afterwards.
    const auto is_talking = [this] { return _talk_window->ActiveSelf(); };
    if (!is_talking()) _talk_cycler.Continue();
    if (is_talking()) _talk_cycler.Stop();
}

bool CharacterViewMain::IsActing() const { return _motion_player->IsPlaying() || _voice_player->IsPlaying(); }

void CharacterViewMain::PlayLoopIdleMotion() {
    _idle_cycler.Stop();
    // During a talk the idle timer stays stopped, and OnCloseWindow starts it again. Otherwise the
    // talk timer is stopped as well, so that no timed talk interrupts the idle motion.
    if (IsActing()) return;
    _talk_cycler.Stop();
    if (!IsFree()) return;
    PlayIdleMotion({this, [this] {
                        // Stop may have been called during the motion. The timers then stay off
                        // until Continue.
                        if (!IsFree()) return;
                        _idle_cycler.Start();
                        ContinueTalkCycle();
                    }});
}

void CharacterViewMain::Continue() {
    // The stop order is lifted even if the character can't operate yet. A call without a stop
    // order before it does nothing, so repeated calls don't disturb running timers.
    if (!std::exchange(_is_stop_order, false) || !_can_operation) return;
    _idle_cycler.Continue();
    SetTalkCycle();
    ContinueTalkCycle();
}

void CharacterViewMain::Stop(bool in_is_force_stop) {
    _is_stop_order = true;
    _idle_cycler.Stop();
    _talk_cycler.Stop();
    // Without force, a talk in progress runs to its end, and OnCloseWindow then leaves the timers
    // off because of the stop order. With force, the waiting second motion must be cancelled too,
    // or it would start after the stop.
    if (!in_is_force_stop) return;
    _motion_wait_cycler.Stop();
    if (_motion_player) _motion_player->Stop();
    if (_facial_blender) _facial_blender->Stop();
    if (_voice_player) _voice_player->Stop();
    _talk_window->SetActive(false);
}

void CharacterViewMain::Update(float in_delta_time) {
    CharacterViewBase::Update(in_delta_time);
    _talk_cycler.Update(in_delta_time);
    _motion_wait_cycler.Update(in_delta_time);
    if (_voice_player) _voice_player->Update(in_delta_time);
}

// Talking

void CharacterViewMain::OnTalkButtonClick() {
    constexpr double pause = 0.2;
    // A second tap within 0.2 seconds is ignored: after one at 10.0, the next counts only later
    // than 10.2. A later tap during a talk replaces it with the next text.
    if (!_can_operation || Time::Now() <= push_lasttime + pause) return;
    push_lasttime = Time::Now();
    OpenTalkWindow();
}

void CharacterViewMain::OpenTalkWindow() {
    const int index = _home_talk_master_data_index;
    const HomeTalkMasterData& talk = *_home_talk_master_data_list.at(size_t(index));
    _idle_cycler.Stop();
    _talk_cycler.Stop();
    // A talk that this one interrupts may still have its second motion waiting.
    _motion_wait_cycler.Stop();
    _talk_window->SetActive(true);
    _talk_window_anim_player->Play("In");
    // Not awaited, so voice and motion begin even while the text is still loading.
    TypeText(talk.text_id).Forget();
    _voice_player->Play(index, {this, [this] {
                                    // If the voice ends first, the motion closes the window later.
                                    // With a voice of 2 seconds and a motion_wait of 3, the timer
                                    // is still active at 2, so the window stays open until the
                                    // second motion has finished.
                                    if (!_motion_player->IsPlaying() && !_motion_wait_cycler.IsActive())
                                        CloseTalkWindow();
                                }});
    PlayTalkMotion(talk);
    _facial_blender->Play(talk.face_id_1, talk.face_wait, {this, [this, face = talk.face_id_2] {
                                                               if (face >= 0) _facial_blender->Play(face);
                                                           }});
    _home_talk_master_data_index = Random::Below(int(_home_talk_master_data_list.size()));
}

// Takes the id by value, because the caller goes on while this waits, and a reference might not
// live that long.
Task<> CharacterViewMain::TypeText(std::string in_text_id) {
    _text_typer->ClearText();
    // Wait for the texts, which may still be loading when the character greets the player.
    const auto texts = LocalizeManager::instance();
    const auto text = co_await textRequest_.Await(texts->AsyncWaitGetLocalizedString("HomeTalk", in_text_id));
    if (text && _talk_window) _text_typer->SetText(*text);
}

void CharacterViewMain::PlayTalkMotion(const HomeTalkMasterData& in_talk) {
    const float blend_in_normalized_time = _motion_player->IsPlaying() ? 0.1f : 0;
    const Callback<> finished(this, &CharacterViewMain::OnFinishedTalkMotion);
    if (in_talk.motion_id_2.empty())
        return _motion_player->PlayStartEnd(blend_in_normalized_time, in_talk.motion_id_1, finished);
    _motion_player->PlayStartLoop(blend_in_normalized_time, in_talk.motion_id_1);
    _motion_wait_cycler.SetStart(float(in_talk.motion_wait),
                                 {this, [this, motion_id = in_talk.motion_id_2, finished] {
                                      // Stopped first, so that the second motion starts only once
                                      // and the voice's callback no longer finds this timer
                                      // active.
                                      _motion_wait_cycler.Stop();
                                      _motion_player->PlayStartWithBlend(motion_id, finished);
                                  }});
}

void CharacterViewMain::OnFinishedTalkMotion() {
    if (!_voice_player->IsPlaying()) CloseTalkWindow();
}

void CharacterViewMain::CloseTalkWindow() {
    // The window is hidden only after the "Out" animation, in OnCloseWindow. If it is hidden
    // already, only the face changes.
    if (_talk_window->ActiveSelf())
        _talk_window_anim_player->Play("Out", {this, &CharacterViewMain::OnCloseWindow});
    ShowIdleFace();
}

void CharacterViewMain::OnCloseWindow() {
    _talk_window->SetActive(false);
    if (_is_stop_order) return;
    _idle_cycler.Start();
    SetTalkCycle();
    _talk_cycler.Start();
}

}
