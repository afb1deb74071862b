#include "game/adventure/engine/AdventureManager.h"

#include "engine/core/CatchAndLog.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/engine/AdventureScriptAssets.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/engine/AdventureTalkCamera.h"
#include "game/adventure/engine/BorrowedField.h"
#include "game/adventure/engine/StoryFailure.h"
#include "game/adventure/player/AdventureBlockList.h"
#include "game/adventure/player/AdventureCameraController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/ui/SystemUI.h"

namespace solvane {

AdventureManager::AdventureManager() = default;
AdventureManager::~AdventureManager() = default;

Task<> AdventureManager::StartScriptTask(int script_id, Ref<FieldObject> talker, bool autoNextScript,
                                         bool ignoreTurn) {
    masterId = script_id;
    state = SendEventId::ID_Initialize;
    const auto player = adventureSceneController;
    const bool is_first = !field;
    if (is_first) {
        field = std::make_unique<BorrowedField>(back_key);
        // If the previous story has left its music playing, PlayOrTakeOverMusic doesn't start other music,
        // but makes `field` stop that music at the end of this story, even if loading fails below.
        if (GameDataAccessor::instance()->temp->is_adv_keep_bgm) field->PlayOrTakeOverMusic();
    }
    // Show the loading screen, unless the characters and objects of the previous script are used again.
    if (is_first || !GoesOn(script_id)) Cover(true);
    ignoreTap = true;
    SoundManager::instance()->ReloadSoundVolume();
    co_await player->EndScript();
    if (field) field->KeepHidden();
    // Before its first script, a story may ask the player whether to download its voices. If the download
    // fails, the story plays without voices.
    if (is_first) co_await StoryFailure::Succeeds(AdventureDownloadVoice::CheckAdvVoiceDL(&object()));
    player->isNoVoice = !AdventureDownloadVoice::IsDownloaded();
    while (!co_await StoryFailure::Succeeds(Load(script_id)))
        if (!co_await StoryFailure::AskToTryAgain()) throw Cancelled();
    const auto characters = object().GetInChildren<AdventureCharacters>(true);
    // If this script follows another one, the player still talks to the same character.
    if (!talker && characters->talkerObject) {
        talker = characters->talkerObject;
        ignoreTurn = characters->ignoreTurn;
    }
    characters->talkerObject = talker;
    characters->ignoreTurn = ignoreTurn;
    if (talker) {
        // Switch off the previous script's view, which would otherwise replace the view of `talkCamera`.
        object().GetInChildren<AdventureCameraController>(true)->GetCameraObjectActive(false);
        talkCamera->ShowConversation(*talker, ignoreTurn);
    }
    field->HideObjects(talker);
    state = SendEventId::ID_Update;
    // The loading screen stays until the first block has placed its characters and camera.
    co_await player->NextScriptAsync(autoNextScript);
    if (IsDestroyed()) throw Cancelled();
    Cover(false);
    ignoreTap = false;
}

void AdventureManager::Cover(bool in_covered) {
    if (std::exchange(is_covered, in_covered) == in_covered) return;
    const auto ui = UIManager::instance();
    if (ui && ui->SystemUI()) ui->SystemUI()->DisplayLoadScreen(in_covered);
}

void AdventureManager::LoadAhead(int script_id) {
    loaded_ahead[script_id] = AdventureScriptAssets::LoadBlocks(script_id);
}

bool AdventureManager::GoesOn(int script_id) const {
    const std::string key = AdventureScriptAssets::PresetKey(script_id);
    return key.empty() || (currentPresetItem && key == preset_key);
}

Task<> AdventureManager::Load(int script_id) {
    // Take the task out of the map, so that a failed load isn't used again on the next try.
    const auto ahead = loaded_ahead.extract(script_id);
    loaded_ahead.clear();
    const auto loading = ahead ? ahead.mapped() : AdventureScriptAssets::LoadBlocks(script_id);
    auto blocks = co_await loading;
    if (IsDestroyed()) throw Cancelled();
    const auto controller = AdventureScriptBlockController::instance();
    controller->Clear();
    for (BlockPtr& block : blocks)
        controller->ScriptBlockAdd(std::move(block));
    object().GetInChildren<AdventureBlockList>(true)->SetBlockListTimeline();
    if (!GoesOn(script_id)) {
        const std::string key = AdventureScriptAssets::PresetKey(script_id);
        const auto preset = co_await AdventureScriptAssets::LoadPreset(key, &object());
        PresetDestroy();
        currentPresetItem = preset;
        preset_key = key;
    }
    co_await AdventureResourceManager::instance()->LoadResource(!adventureSceneController->isNoVoice);
    if (IsDestroyed()) throw Cancelled();
}

void AdventureManager::OnFrame() {
    if (IsUpdate()) adventureSceneController->UpdateExecute();
}

void AdventureManager::SetCurrentBlockData(BlockPtr block) {
    currentBlockID = block ? currentBlockID + 1 : 0;
    currentBlockData = std::move(block);
}

void AdventureManager::StateFinalize() {
    Cover(false);
    state = SendEventId::ID_Finalize;
    // Call `End` before releasing `field`: `End` may hide characters of the field, which the destructor of
    // `field` then shows.
    if (const auto characters = object().GetInChildren<AdventureCharacters>(true))
        CatchAndLog(*characters, [&] { characters->End(); });
    field = nullptr;
}

void AdventureManager::PlayMusic() {
    if (field) field->PlayOrTakeOverMusic();
}

void AdventureManager::HideField() {
    if (field) field->HideCharacters();
}

Ref<AdventurePresetItemGroup> AdventureManager::CurrentPresetItemGroup() const {
    return currentPresetItem ? currentPresetItem->Get<AdventurePresetItemGroup>() : nullptr;
}

void AdventureManager::PresetDestroy() {
    SceneObject::Remove(std::exchange(currentPresetItem, nullptr).Get());
}

}
