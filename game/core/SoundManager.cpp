/*
 * Plays single clips through a state machine, and picks menu sounds and voice lines, which go
 * straight to the audio middleware. Play and Stop only push an order at the front of `orders_`.
 * The waiting state looks at the oldest order, at the back, and chooses the state that carries it
 * out. That state reads the order during its whole fade and removes it on leaving, so orders run
 * strictly one after another. Two sound players share the work, so that an old and a new clip can
 * overlap.
 */
#include "game/core/SoundManager.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Scene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

// The states in which SoundManager plays single clips. They carry out the oldest Order in SoundManager's
// queue, and then remove it.
struct ClipStates {
    enum Event { ToWait = 1, ToPlay, ToStop, ToCrossFade };
    using Base = StateMachine<SoundManager>::State;

    // Only looks at the order and leaves it in the queue, because the next state still needs its
    // clip and fade time. An order without a clip leads to Stop, even if nothing is playing.
    struct Wait : Base {
        void Update() override {
            if (context().orders_.empty()) return;
            bool plays = bool(context().orders_.back().clip_);
            stateMachine().SendEvent(!plays ? ToStop : context().IsPlay() ? ToCrossFade : ToPlay);
        }
    };

    // Base of the states that change the volume gradually, within the `fade_time_` of the Order.
    struct Fading : Base {
        // An order with no fade time gets its final volume here, without waiting for Update to
        // divide by that time.
        void Enter() override {
            timer_ = 0;
            Begin(context().orders_.back());
            if (context().orders_.back().fade_time_ <= 0) Arrive();
        }
        // Passes on the elapsed share of the fade: 0.5 seconds into a fade of 2 seconds, Fade gets
        // 0.25.
        void Update() override {
            float time = context().orders_.back().fade_time_;
            timer_ += Time::Delta();
            if (timer_ > time) return Arrive();
            Fade(timer_ / time);
        }
        // Removes the order last, so that it is still at the back while End runs. Orders that
        // arrive during the fade are pushed at the front, so this removes the finished one.
        void Exit() override {
            End();
            context().orders_.pop_back();
        }
        virtual void Begin(const SoundManager::Order& order) {}
        virtual void End() {}
        virtual void Fade(float part) = 0;

    protected:
        // Needs an order with a clip, which Wait ensures by sending ToStop for the others. The
        // volume is set to zero before the start, so that the clip isn't heard at the volume left
        // from the last use.
        void StartClip(const SoundManager::Order& order) {
            SoundPlayer& source = context().CurrentSource();
            source.SetVolume(0);
            source.SetCue(order.clip_, order.clip_->name);
            source.Start();
        }

    private:
        // Sets the exact final volume first, because the last step of Update usually ends a little
        // short of 1.
        void Arrive() {
            Fade(1);
            stateMachine().SendEvent(ToWait);
        }
        float timer_ = 0;
    };

    struct Play : Fading {
        void Begin(const SoundManager::Order& order) override { StartClip(order); }
        void Fade(float part) override { context().CurrentSource().SetVolume(context().max_volume * part); }
    };

    struct CrossFade : Fading {
        // Switches players before starting the clip. From here on CurrentSource is the new clip
        // and OtherSource the old one, which Fade and End rely on.
        void Begin(const SoundManager::Order& order) override {
            context().SwitchAudioSource();
            StartClip(order);
        }
        // The two volumes add up to `max_volume`: with a maximum of 1 and a part of 0.25, the new
        // clip is at 0.25 and the old one at 0.75.
        void Fade(float part) override {
            context().CurrentSource().SetVolume(context().max_volume * part);
            context().OtherSource().SetVolume(context().max_volume * (1 - part));
        }
        void End() override { context().OtherSource().Stop(true); }
    };

    struct Stop : Fading {
        void Fade(float part) override {
            context().CurrentSource().SetVolume(context().max_volume * (1 - part));
        }
        void End() override { context().CurrentSource().Stop(true); }
    };
};

// The three events that start an order are accepted only in Wait, so a new order can't interrupt a
// fade. ToWait is accepted in any state, so all fades end in the same way.
void SoundManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    state_machine_ = Make<StateMachine<SoundManager>>(*this);
    state_machine_->AddTransition<ClipStates::Wait, ClipStates::Play>(ClipStates::ToPlay);
    state_machine_->AddTransition<ClipStates::Wait, ClipStates::CrossFade>(ClipStates::ToCrossFade);
    state_machine_->AddTransition<ClipStates::Wait, ClipStates::Stop>(ClipStates::ToStop);
    state_machine_->AddAnyTransition<ClipStates::Wait>(ClipStates::ToWait);
    state_machine_->SetStartState<ClipStates::Wait>();
}

void SoundManager::OnStart() {
    ReloadSoundVolume();
    // Buttons on every screen play sounds from this sheet.
    LoadCRI(MENU_SHEET);
}

Ref<SoundSource> SoundManager::FieldMusic() {
    SceneObject* object = FindObject("MapBGM");
    return object ? object->Get<SoundSource>() : nullptr;
}

void SoundManager::Play(Clip clip, float fadeSeconds) { orders_.push_front({std::move(clip), fadeSeconds}); }
void SoundManager::Stop(float fadeSeconds) { orders_.push_front({nullptr, fadeSeconds}); }

// Looks only at the current player. During a cross-fade this is the one with the new clip.
bool SoundManager::IsPlay() const {
    return audio_sources_[size_t(current_audio_source_)].GetStatus() == SoundPlayer::Status::Playing;
}

void SoundManager::ReloadSoundVolume() {
    const auto& volumes = GameDataAccessor::instance()->system->sound_data.volume;
    // Stops at the shorter of the saved list and the number of categories. Categories without a
    // saved entry keep their volume.
    for (size_t i = 0; i < std::min<size_t>(volumes.size(), SoundParameter::CATEGORY_NUM); ++i)
        SetCategoryVolume(VolumeCategory(i), volumes[i].is_mute ? 0 : volumes[i].volume_value / 10);
}

void SoundManager::CommonPlayCRI(CommonSEType type) {
    // The order must match CommonSEType, whose value is the index: Back is 3 and gives
    // "se_sys_menu_back". A new type needs its cue at the same position.
    static constexpr const char* common_cue_name[] = {
        "se_sys_menu_decide_01", "se_sys_menu_cancel", "se_sys_menu_close",    "se_sys_menu_back",
        "se_sys_menu_choose_01", "se_sys_menu_cursor", "se_sys_menu_choose_02"};
    PlayCRI(common_cue_name[int(type)], MENU_SHEET, false);
}

std::pair<std::string, std::string>
SoundManager::GetSystemVoiceName(int characterId, SystemVoiceType type,
                                 const std::vector<int>& costumeIds) const {
    auto all = MasterDataAccessor::instance()->GetSystemVoiceMasterList(characterId, int(type));
    decltype(all) fitting;
    auto add = [&](int costumeId) {
        for (auto row : all)
            if (row->costume_id == costumeId) fitting.push_back(row);
    };
    // Zero marks the lines that fit every costume, so it is skipped here and used only as the
    // fallback below. With {0, 5}, lines for costume 5 win if there are any. A costume listed
    // twice adds its lines twice, which makes them likelier.
    for (int costumeId : costumeIds)
        if (costumeId != 0) add(costumeId);
    if (fitting.empty()) add(0);
    if (fitting.empty()) return {};
    auto voice = fitting[size_t(Random::Below(int(fitting.size())))];
    return {voice->acb_file, voice->cue_file};
}

static void WarnOfMissingVoice(int characterId, SoundManager::SystemVoiceType type,
                               const std::vector<int>& costumeIds) {
    log::Warning("該当するボイスがありませんでした another_character_id={} action={} costume={}", characterId,
                 int(type), fmt::join(costumeIds, ","));
}

void SoundManager::PlaySystemVoice(int characterId, SystemVoiceType type, const std::vector<int>& costumeIds,
                                   bool fade, float fadeSeconds) {
    auto [sheet, cue] = GetSystemVoiceName(characterId, type, costumeIds);
    // Without a line nothing is played, and the warning names the values that were searched for.
    if (sheet.empty() || cue.empty()) return WarnOfMissingVoice(characterId, type, costumeIds);
    PlayCRI(cue, sheet, false, fade, fadeSeconds);
}

// If no line is found, this returns before the middleware is called, and `started` is dropped
// without being called.
void SoundManager::PlaySystemVoiceForLipSync(Ref<SceneObject> face, int characterId, SystemVoiceType type,
                                             const std::vector<int>& costumeIds, std::array<int, 5> shapes,
                                             AudioMiddlewareManager::LipSyncStarted started) {
    auto [sheet, cue] = GetSystemVoiceName(characterId, type, costumeIds);
    if (sheet.empty() || cue.empty()) return WarnOfMissingVoice(characterId, type, costumeIds);
    audio_middleware->PlaySystemVoiceForLipSync(std::move(face), cue, sheet, shapes, false,
                                                std::move(started));
}

// Takes the sheet and the cue directly, so no line is chosen by costume or at random.
void SoundManager::PlaySystemVoiceForLipSync(Ref<SceneObject> face, const std::string& address,
                                             const std::string& cueName, std::array<int, 5> shapes,
                                             AudioMiddlewareManager::LipSyncStarted started) {
    if (address.empty() || cueName.empty()) return log::Warning("該当するボイスがありませんでした");
    audio_middleware->PlaySystemVoiceForLipSync(std::move(face), cueName, address, shapes, false,
                                                std::move(started));
}

}
