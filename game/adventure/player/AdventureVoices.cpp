/*
 * Plays a voice on the one player that the AdventureManager holds, and ties the speaker's mouth to
 * it through VoiceDeformer. Execute finds the cue, stops the previous voice, sets up the mouth and
 * starts the sound. The story waits until CheckEndVoice is true, and Finish cuts off both voice
 * and mouth.
 */
#include "game/adventure/player/AdventureVoices.h"

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/player/AdventureLipSync.h"

namespace solvane {

void AdventureVoices::Execute(std::shared_ptr<const ScriptVoiceInfo> voice) {
    const auto sheet = AdventureResourceManager::instance()->CueSheetRessource(voice->addressableName);
    // Returning before Stop leaves a previous voice as it is.
    if (!sheet) return;
    const CueData* named = sheet->Find(voice->id_string);
    if (!named && !voice->id_string.empty())
        log::Warning("キュー名として[{}]が設定されていますが、acb内に存在しません", voice->id_string);
    SoundPlayer& player = AdventureManager::instance()->VoiceAsset->player;
    player.Stop(true);
    // The name takes precedence over the numeric ID. The ID is used when the name is empty or not
    // in the sheet, and only the second case logs a warning.
    player.SetCue(sheet, named ? named->id : voice->id);
    player.SetVolume(voice->volume);
    // The mouth is set up before the sound starts, so that it can follow the voice from the
    // beginning.
    CharacterLipSync();
    player.Start();
}

void AdventureVoices::CharacterLipSync() const {
    const auto manager = AdventureManager::instance();
    const BlockPtr block = manager->CurrentBlockData();
    const auto mouths = object().Get<AdventureLipSync>();
    // Without an AdventureLipSync on this object there is no speaker, and the voice plays without
    // moving a mouth.
    const auto face = mouths ? mouths->Speaker() : nullptr;
    // Close the previous speaker's mouth.
    VoiceDeformer->SetEnabled(false);
    // The mouth follows the sound of the voice, but only in lines that have a text for the mouth (`lipText`).
    if (!face || !block || block->lipText.empty()) return;
    face->SetVoiceLipsDeformer(VoiceDeformer);
    VoiceDeformer->source = manager->VoiceAsset;
    VoiceDeformer->face = face->GetFaceMesh();
    VoiceDeformer->shapes = block->bigMouth ? face->GetMorphBigCriLipsync() : face->GetCriLipsync();
    VoiceDeformer->SetEnabled(true);
}

void AdventureVoices::Finish() {
    AdventureManager::instance()->VoiceAsset->player.Stop();
    VoiceDeformer->SetEnabled(false);
}

bool AdventureVoices::CheckEndVoice() const {
    using enum SoundPlayer::Status;
    const auto status = AdventureManager::instance()->VoiceAsset->player.GetStatus();
    // Preparing counts as not ended, or the story would go on before a loading voice is heard.
    return status != Preparing && status != Playing;
}

}
