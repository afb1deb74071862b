/*
 * Collects the asset names and ids that the story's blocks mention, then loads them kind by kind
 * into the maps that the getters search. Sets and maps merge duplicates, so a name that occurs in
 * several blocks is loaded once per kind. Timelines come before sounds and pictures, because their
 * clips name further cue sheets and stills. A failed asset only leaves its entry out, whereas a
 * cancellation ends the whole load.
 */
#include "game/adventure/engine/AdventureResourceManager.h"

#include "engine/assets/Assets.h"
#include "engine/core/CatchAndLog.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "game/adventure/tracks/SoundClips.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

using ResourceRow = MasterRow<AdventureResourceMasterData>;
using FindRow = ResourceRow (StoryTables::*)(int id) const;

// Assets that fail to load are logged and left out.
template <class Id, class Asset>
static Task<std::map<Id, std::shared_ptr<const Asset>>> LoadAll(std::map<Id, AssetHandle<Asset>> loading) {
    std::map<Id, std::shared_ptr<const Asset>> loaded;
    for (const auto& [id, handle] : loading) {
        try {
            // The right side is evaluated first, so a load that throws creates no entry for `id`.
            loaded[id] = co_await handle.WhenLoaded();
        } catch (const Cancelled&) {
            // Passed on, so that a cancellation stops the loop instead of counting as a failed
            // asset.
            throw;
        } catch (const std::exception&) {
            LogCurrentException(handle.Key());
        }
    }
    co_return loaded;
}

// `find` selects the master table, so the three kinds of pictures share this code. An id without a
// row is logged, and a row without an asset name is skipped silently; the result lacks both.
static Task<AdventureResourceManager::Pictures> LoadPictures(std::set<int> ids, FindRow find) {
    std::map<int, AssetHandle<Picture>> loading;
    for (int id : ids) {
        const ResourceRow row = (*MasterDataAccessor::instance().*find)(id);
        if (!row)
            log::Error("a story shows picture {}, which is not in the master data", id);
        else if (!row->addressableName.empty())
            loading.emplace(id, row->addressableName);
    }
    // This function is no coroutine, so the map has to move into LoadAll's parameter, which lives
    // as long as the load.
    return LoadAll(std::move(loading));
}

Task<> AdventureResourceManager::LoadResource(bool has_voices) {
    std::set<int> stills, backgrounds, speakers;
    std::set<std::string> sounds;
    std::map<std::string, AssetHandle<Template>> timelines, faces;
    std::map<std::string, AssetHandle<AnimationClip>> camera_clips;
    for (const BlockPtr& block : AdventureScriptBlockController::instance()->BlockList()) {
        for (const ScriptCameraInfo& camera : block->cameraInfos)
            if (const std::string& name = camera.animationParam.animationName; !name.empty())
                camera_clips.emplace(name, name);
        for (const ScriptStillInfo& still : block->stillInfos)
            stills.insert(still.adventureStillMasterID);
        // Ids below 0, such as -2 for Black, name no picture, so they don't reach LoadPictures.
        for (const ScriptBGImageInfo& background : block->bgImageInfos)
            if (background.IsPicture()) backgrounds.insert(background.adventureBGImageMasterID);
        for (const ScriptSEInfo& effect : block->soundEffectInfos)
            sounds.insert(effect.addressableName);
        for (const ScriptBGMInfo& music : block->backGroundMusicInfos)
            sounds.insert(music.addressableName);
        // Without voices, only the cue sheets in `voiceInfos` are skipped; sounds in timelines are
        // still loaded.
        if (has_voices)
            for (const ScriptVoiceInfo& voice : block->voiceInfos)
                sounds.insert(voice.addressableName);
        if (const std::string& key = block->AddressableKey_Timeline.key; !key.empty())
            timelines.emplace(key, key);
        if (block->HasDrawnFace()) faces.emplace(block->adv2dFacePrefab, block->adv2dFacePrefab);
        const MessageInfo& window = block->messageWindow;
        if (window.charaWindow == MessageInfo::WindowType::Chara2d && window.characterId >= 0)
            speakers.insert(window.characterId);
    }
    // Each assignment from here on replaces the map of an earlier call, so this class lets go of
    // assets that the present blocks don't use.
    adv2dFacePrefabs = co_await LoadAll(std::move(faces));
    timelineRessource = co_await LoadAll(std::move(timelines));
    // Adds to `sounds` and `stills`, so it has to finish before they are loaded below.
    for (const auto& [key, timeline] : timelineRessource)
        for (const auto& track : timeline->Prototype().GetRequired<SequencePlayer>().Tracks())
            for (const auto& clip : track->Clips()) {
                if (const auto* sound = dynamic_cast<AdvSoundClip*>(clip.Get()))
                    sounds.insert(sound->cue_sheet);
                if (const auto* still = dynamic_cast<AdvPlayableClip_Still*>(clip.Get()))
                    stills.insert(still->adventureStillMasterID);
            }
    std::map<std::string, AssetHandle<CueSheet>> sheets;
    for (const std::string& key : sounds)
        if (!key.empty()) sheets.emplace(key, key);
    cueSheetRessource = co_await LoadAll(std::move(sheets));
    cameraAnimClipRessource = co_await LoadAll(std::move(camera_clips));
    textuerStillRessource = co_await LoadPictures(stills, &StoryTables::GetAdventureStillMaster);
    textuerBGImageRessource = co_await LoadPictures(backgrounds, &StoryTables::GetAdventureBGImageMaster);
    textuerCharaBustupRessource = co_await LoadPictures(speakers, &StoryTables::GetAdventureCharacterMaster);
}

}
