#include "game/adventure/player/AdventureVoices.h"

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureResourceManager.h"

namespace solvane {

void AdventureVoices::Execute(std::shared_ptr<const ScriptVoiceInfo> voice) {
    const auto sheet = AdventureResourceManager::instance()->CueSheetRessource(voice->addressableName);
    if (!sheet) return;
    const CueData* named = sheet->Find(voice->id_string);
    if (!named && !voice->id_string.empty())
        log::Warning("キュー名として[{}]が設定されていますが、acb内に存在しません", voice->id_string);
    SoundPlayer& player = AdventureManager::instance()->VoiceAsset->player;
    player.Stop(true);
    player.SetCue(sheet, named ? named->id : voice->id);
    player.SetVolume(voice->volume);
    player.Start();
}

void AdventureVoices::Finish() { AdventureManager::instance()->VoiceAsset->player.Stop(); }

bool AdventureVoices::CheckEndVoice() const {
    using enum SoundPlayer::Status;
    const auto status = AdventureManager::instance()->VoiceAsset->player.GetStatus();
    return status != Preparing && status != Playing;
}

}
