#include "game/adventure/player/AdventureLipSync.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureSceneProcessController.h"

namespace solvane {

AdventureLipSync::Face AdventureLipSync::FindFace(int preset_character) {
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    const auto who = preset ? preset->Find(preset->charaItemGroup, preset_character) : nullptr;
    return who ? who->Get<AdventureCharacterFaceController>() : nullptr;
}

AdventureLipSync::Face AdventureLipSync::TalkerFace() {
    const auto who = object().Need<AdventureCharacters>().talkerObject;
    if (who && !talker) talker = &who->object().GetOrAdd<AdventureCharacterFaceController>();
    return talker;
}

void AdventureLipSync::Begin(const AdventureScriptBlock& block) {
    if (speaker) speaker->SetTextLip(false);
    copies.clear();
    speaker = nullptr;
    // Voices move the mouth themselves.
    const bool has_voice =
        !block.voiceInfos.empty() && !object().Need<AdventureSceneProcessController>().isNoVoice;
    if (block.messengerName.empty() || has_voice || block.HasDrawnFace()) return;
    const ScriptLipSyncInfo& who = block.voiceLipSyncInfos;
    speaker = who.lipSyncOliginalPresetCharacterID < 0 ? TalkerFace()
                                                       : FindFace(who.lipSyncOliginalPresetCharacterID);
    if (!speaker) return;
    speaker->SetTextLip(true);
    for (const int id : who.copyPresetCharacterID)
        if (const Face copy = FindFace(id); copy && copy != speaker) copies.push_back(copy);
}

void AdventureLipSync::PlayableUpdate(float in_delta_time) {
    using Shape = AdventureCharacterFaceController::ShapeType;
    if (!speaker) return;
    for (const Face& copy : copies)
        for (int shape = Shape::Mouth_A; copy && shape < Shape::Max; ++shape)
            if (const int from = speaker->ShapeGetIndex(shape); from >= 0)
                copy->SetLipParam(copy->ShapeGetIndex(shape), speaker->GetLipParam(from));
}

void AdventureLipSync::EndScript() {
    if (speaker) speaker->SetTextLip(false);
    SceneObject::Remove(std::exchange(talker, nullptr).Get());
    speaker = nullptr;
    copies.clear();
}

}
