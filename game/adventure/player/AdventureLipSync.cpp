#include "game/adventure/player/AdventureLipSync.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureSceneProcessController.h"

namespace solvane {

AdventureLipSync::Face AdventureLipSync::FindFace(int character) {
    if (const auto body = object().Need<AdventureCharacters>().FindFieldBody(character)) {
        if (const Face face = body->Get<AdventureCharacterFaceController>()) return face;
        return borrowed.emplace_back(&body->Add<AdventureCharacterFaceController>());
    }
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    const auto who = preset ? preset->Find(preset->charaItemGroup, character) : nullptr;
    return who ? who->Get<AdventureCharacterFaceController>() : nullptr;
}

void AdventureLipSync::Begin(const AdventureScriptBlock& block) {
    if (speaker) speaker->SetTextLip(false);
    copies.clear();
    speaker = nullptr;
    if (block.messengerName.empty()) return;
    const ScriptLipSyncInfo& who = block.voiceLipSyncInfos;
    speaker = FindFace(who.lipSyncOliginalPresetCharacterID);
    if (!speaker) return;
    // Voices move the mouth themselves.
    speaker->SetTextLip(block.voiceInfos.empty() ||
                        object().Need<AdventureSceneProcessController>().isNoVoice);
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
    for (const Face& face : std::exchange(borrowed, {}))
        SceneObject::Remove(face.Get());
    speaker = nullptr;
    copies.clear();
}

}
