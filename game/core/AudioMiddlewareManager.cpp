/*
 * Keeps a counted list of cue sheets and feeds them to one player for music and one for other
 * sounds. A play by address goes through FindOrAdd and LoadSheet, waits for the sheet, and ends in
 * PlayBgm or PlaySe, depending on CheckBgm; a play with a sheet goes there at once. Music requests
 * by address pass through bgmLoad_, which StopBGM clears. Entries stay in load_info_list until
 * Drop brings their count to zero, which can happen while a coroutine that holds one is waiting.
 * PlayLipSync uses the same list but plays on the face's own source.
 */
#include "game/core/AudioMiddlewareManager.h"

namespace solvane {
namespace {

// Indexed by VolumeCategory, so the order must match the enum: SystemSe is 2 and gives
// Volume_SystemSE.
constexpr const char* category_name_list[] = {"Volume_BGM", "Volume_SE", "Volume_SystemSE", "Volume_Voice"};

// Knows just these two spellings: "bgm_title" and "TitleBgm" count as music, but "BGM_TITLE" plays
// as a sound effect.
bool CheckBgm(const std::string& cueName) {
    return cueName.find("bgm") != std::string::npos || cueName.find("Bgm") != std::string::npos;
}

}

AudioMiddlewareManager::LoadingInfoRef AudioMiddlewareManager::Find(const std::string& address) const {
    auto found = std::ranges::find(load_info_list, address, &LoadingInfo::address);
    return found == load_info_list.end() ? nullptr : *found;
}

// The new entry's ref_count is already 1, so adding it counts as the first load and callers don't
// increment it.
AudioMiddlewareManager::LoadingInfoRef AudioMiddlewareManager::Add(const std::string& address) {
    auto info = std::make_shared<LoadingInfo>();
    info->address = address;
    load_info_list.push_back(info);
    return info;
}

// Loads a cue sheet if necessary. After a failure, the next call tries to load it again.
Task<std::shared_ptr<const CueSheet>> AudioMiddlewareManager::LoadSheet(LoadingInfoRef info) {
    if (info->cue_sheet_asset) co_return info->cue_sheet_asset;
    // A handle that is still loading is reused, so overlapping calls for one address wait for the
    // same request.
    if (!info->handle.IsValid() || info->handle.Status() == LoadStatus::Failed)
        info->handle = LoadAsset<CueSheet>(info->address);
    auto sheet = co_await info->handle.WhenLoaded();
    co_await sheet->Load();
    // If the entry was dropped during the waits, its count is zero and it has left the list. It
    // then doesn't keep the sheet, but the caller still receives it.
    if (info->ref_count > 0) info->cue_sheet_asset = sheet;
    co_return sheet;
}

void AudioMiddlewareManager::LoadCueSheetAsset(const std::string& address) {
    if (auto info = Find(address))
        ++info->ref_count;
    else
        LoadSheet(Add(address)).Forget();
}

void AudioMiddlewareManager::Load(std::shared_ptr<const CueSheet> sheet) {
    auto found = std::ranges::find(load_info_list, sheet, &LoadingInfo::cue_sheet_asset);
    if (found != load_info_list.end()) return void(++(*found)->ref_count);
    sheet->Load().Forget();
    load_info_list.push_back(std::make_shared<LoadingInfo>(LoadingInfo{.cue_sheet_asset = sheet}));
}

void AudioMiddlewareManager::Drop(const LoadingInfoRef& info) {
    if (info->ref_count <= 0)
        log::Warning("{}は読み込まれていません",
                     info->address.empty() ? info->cue_sheet_asset->name : info->address);
    // Two loads need two unloads: the first takes the count from 2 to 1 and returns here, the
    // second goes on to release the sheet.
    if (--info->ref_count > 0) return;
    if (info->cue_sheet_asset == now_playing_cue_sheet) now_playing_cue_sheet = nullptr;
    if (info->cue_sheet_asset) info->cue_sheet_asset->Unload();
    std::erase(load_info_list, info);
}

void AudioMiddlewareManager::Unload(const std::string& address) {
    if (auto info = Find(address)) Drop(info);
}

void AudioMiddlewareManager::Unload(const std::shared_ptr<const CueSheet>& sheet) {
    auto found = std::ranges::find(load_info_list, sheet, &LoadingInfo::cue_sheet_asset);
    // Drop erases the entry from the list by comparing with its argument, so it gets a copy and
    // not a reference into the list.
    if (found != load_info_list.end()) Drop(LoadingInfoRef(*found));
}

void AudioMiddlewareManager::UnloadAll() {
    while (!load_info_list.empty()) {
        // Forces the count to 1 so that Drop reaches zero whatever the number of loads, and the
        // list shrinks on each pass.
        load_info_list.back()->ref_count = 1;
        Drop(LoadingInfoRef(load_info_list.back()));
    }
}

int64_t AudioMiddlewareManager::GetLoadedSoundMillisecond(const std::string& address,
                                                          const std::string& cueName) const {
    auto info = Find(address);
    return info && info->cue_sheet_asset ? info->cue_sheet_asset->Milliseconds(cueName) : 0;
}

void AudioMiddlewareManager::SetFade(bool fade, float seconds) {
    if (fade) bgmPlayer.SetFade(int(seconds * 1000), int(seconds * 1000));
}

AudioMiddlewareManager::LoadingInfoRef AudioMiddlewareManager::FindOrAdd(const std::string& cueName,
                                                                         const std::string& address) {
    if (auto info = Find(address)) return info;
    log::Warning("ロードされていなかったので読み込みましたが、できれば事前にLoadCRIをお願いします。\ncue= {} "
                 "address= {}",
                 cueName, address);
    return Add(address);
}

Task<> AudioMiddlewareManager::PlayWhenLoaded(std::string cueName, std::string address, bool loop, bool fade,
                                              float fadeSeconds, bool stream) {
    auto load = LoadSheet(FindOrAdd(cueName, address));
    if (!CheckBgm(cueName)) {
        auto sheet = co_await load;
        SetFade(fade, fadeSeconds);
        co_return PlaySe(cueName, sheet, loop, stream);
    }
    auto sheet = co_await bgmLoad_.Await(load);
    if (!sheet) co_return;
    PlayBgm(cueName, *sheet, loop, fade, fadeSeconds, stream);
    // Set after PlayBgm, which compares the name with the previous music. Set earlier, a new cue
    // would be taken for the one already playing and wouldn't start.
    if (stream) now_playing_info = {cueName, address};
}

void AudioMiddlewareManager::Play(const std::string& cueName, const std::string& address, bool loop,
                                  bool fade, float fadeSeconds) {
    PlayWhenLoaded(cueName, address, loop, fade, fadeSeconds, false).Forget();
}

void AudioMiddlewareManager::PlayStream(const std::string& cueName, const std::string& address, bool loop,
                                        bool fade, float fadeSeconds) {
    PlayWhenLoaded(cueName, address, loop, fade, fadeSeconds, true).Forget();
}

void AudioMiddlewareManager::Play(const std::string& cueName, std::shared_ptr<const CueSheet> sheet,
                                  bool loop, bool fade, float fadeSeconds) {
    if (CheckBgm(cueName)) {
        bgmLoad_.Clear();
        return PlayBgm(cueName, std::move(sheet), loop, fade, fadeSeconds, false);
    }
    SetFade(fade, fadeSeconds);
    PlaySe(cueName, std::move(sheet), loop, false);
}

void AudioMiddlewareManager::PlayBgm(const std::string& cueName, std::shared_ptr<const CueSheet> sheet,
                                     bool loop, bool fade, float fadeSeconds, bool stream) {
    // Compares just the cue name, so asking for the same cue from another address leaves the music
    // running.
    if (now_playing_info.cueName == cueName && IsPlayBgm()) return log::Info("同じBGMを流しています");
    SetFade(fade, fadeSeconds);
    // Gives back one load of the previous sheet; with an equal name the sheet stays loaded for the
    // new cue.
    if (now_playing_cue_sheet && now_playing_cue_sheet->name != sheet->name) Unload(now_playing_cue_sheet);
    now_playing_cue_sheet = sheet;
    bgmPlayer.Stop();
    bgmPlayer.SetPlace(stream ? nullptr : source3d);
    bgmPlayer.SetCue(sheet, cueName);
    bgmPlayer.SetLoop(loop);
    bgmPlayer.Start();
}

void AudioMiddlewareManager::PlaySe(const std::string& cueName, std::shared_ptr<const CueSheet> sheet,
                                    bool loop, bool stream) {
    sePlayer.SetPlace(stream ? nullptr : source3d);
    sePlayer.SetCue(std::move(sheet), cueName);
    sePlayer.SetLoop(loop);
    sePlayer.Start();
}

void AudioMiddlewareManager::Stop(bool fade, float fadeSeconds) {
    StopBGM(fade, fadeSeconds);
    // Fade out the sound effects, too. Otherwise the click of a button that leads to the next scene would be
    // cut off.
    sePlayer.SetFade(0, fade ? int(fadeSeconds * 1000) : 0);
    StopSe();
    // Limits the fade to this stop; StopSe called by itself then ends the effects without one.
    sePlayer.SetFade(0, 0);
}

void AudioMiddlewareManager::StopBGM(bool fade, float fadeSeconds) {
    bgmLoad_.Clear();
    SetFade(fade, fadeSeconds);
    bgmPlayer.Stop();
    // With the name cleared, PlayBgm starts the same cue again even if the player still reports
    // Playing during the fade.
    now_playing_info.Reset();
}

bool AudioMiddlewareManager::IsPlayBgm() const {
    SoundPlayer::Status status = bgmPlayer.GetStatus();
    return status == SoundPlayer::Status::Preparing || status == SoundPlayer::Status::Playing;
}

void AudioMiddlewareManager::PlaySystemVoiceForLipSync(Ref<SceneObject> face, std::string cueName,
                                                       std::string address, std::array<int, 5> shapes,
                                                       bool loop, LipSyncStarted started) {
    PlayLipSync(std::move(face), std::move(cueName), std::move(address), shapes, loop, std::move(started))
        .Forget();
}

Task<> AudioMiddlewareManager::PlayLipSync(Ref<SceneObject> face, std::string cueName, std::string address,
                                           std::array<int, 5> shapes, bool loop, LipSyncStarted started) {
    LoadingInfoRef info = Find(address);
    if (!info) info = Add(address);
    auto sheet = co_await LoadSheet(info);
    // Meanwhile the character may have been removed, or the voice unloaded because it isn't needed any more.
    if (!face || info->ref_count <= 0) co_return;
    SceneObject& object = *face;
    // Components from an earlier voice are reused, so a face needs one source and one LipSync
    // however often it speaks.
    auto source = object.Get<SoundSource>();
    if (!source) source = &object.Add<SoundSource>();
    auto lips = object.Get<LipSync>();
    if (!lips) lips = &object.Add<LipSync>();
    lips->source = source;
    lips->face = object.Get<BlendShapes>();
    lips->shapes = shapes;
    // LipsAtomAnalyzerDispose disables the component but leaves it on the object, so a reused one
    // must be enabled again.
    lips->SetEnabled(true);
    source->player.SetPlace(source3d);
    source->player.SetCue(sheet, cueName);
    source->player.SetLoop(loop);
    source->player.Start();
    // Not reached after the early return above, so `started` isn't called for a voice that was
    // given up.
    started(lips);
}

void AudioMiddlewareManager::LipsAtomAnalyzerDispose(const Ref<LipSync>& lips) {
    if (lips) lips->SetEnabled(false);
}

// Makes a new place instead of changing the old one, so a place already handed to a player keeps
// its values.
void AudioMiddlewareManager::SetPosition(SceneObject* object) {
    source3d =
        object ? std::make_shared<SoundPlace>(SoundPlace{object->transform.Position(), object}) : nullptr;
}

float AudioMiddlewareManager::GetCategoryVolume(VolumeCategory category) {
    return Sound::CategoryVolume(category_name_list[int(category)]);
}
void AudioMiddlewareManager::SetCategoryVolume(VolumeCategory category, float volume) {
    Sound::SetCategoryVolume(category_name_list[int(category)], volume);
}

}
