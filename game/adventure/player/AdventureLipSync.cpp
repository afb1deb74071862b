/*
 * Drives the mouths for one block at a time. Begin clears the previous block's faces, then finds
 * the speaker and those who share the line. PlayableUpdate hands the text to the speaker's face
 * once, and copies the speaker's mouth shapes to the others in each update.
 */
#include "game/adventure/player/AdventureLipSync.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureSceneProcessController.h"

namespace solvane {

AdventureLipSync::Face AdventureLipSync::FindFace(int character) const {
    if (const auto body = object().GetRequired<AdventureCharacters>().BindFieldBody(character))
        return body->Get<AdventureCharacterFaceController>();
    // Characters without a field body are looked up in the preset instead. A body that lacks a
    // face controller doesn't get here; its result is null.
    const auto preset = AdventureManager::instance()->CurrentPresetItemGroup();
    const auto who = preset ? preset->Find(preset->charaItemGroup, character) : nullptr;
    return who ? who->Get<AdventureCharacterFaceController>() : nullptr;
}

void AdventureLipSync::Begin(const AdventureScriptBlock& block) {
    EndScript();
    if (block.messengerName.empty()) return;
    const ScriptLipSyncInfo& who = block.voiceLipSyncInfos;
    speaker = FindFace(who.lipSyncOliginalPresetCharacterID);
    if (!speaker) return;
    // If there is a voice, the mouth follows it instead of the text.
    const bool is_spoken =
        !block.voiceInfos.empty() && !object().GetRequired<AdventureSceneProcessController>().isNoVoice;
    lipText = is_spoken ? "" : block.lipText;
    for (const int id : who.copyPresetCharacterID)
        if (const Face copy = FindFace(id); copy && copy != speaker) copies.push_back(copy);
}

void AdventureLipSync::PlayableUpdate(float in_delta_time) {
    if (!speaker) return;
    // The exchange empties `lipText`, so a block's text is given only once. For a voiced block
    // it's empty from the start.
    if (!lipText.empty() && AdventureMessageTextController::instance()->IsDelayAfter())
        speaker->SetTextLip(std::exchange(lipText, {}));
    CopyMouth();
}

void AdventureLipSync::CopyMouth() const {
    using Shape = AdventureCharacterFaceController::ShapeType;
    // The index is looked up for each face, as two models may number their shapes differently.
    // Shapes that the speaker lacks are skipped, and `copy` is tested again because a character
    // may be removed during the block.
    for (const Face& copy : copies)
        for (int shape = Shape::Mouth_A; copy && shape < Shape::Max; ++shape)
            if (const int from = speaker->ShapeGetIndex(shape); from >= 0)
                copy->SetLipParam(copy->ShapeGetIndex(shape), speaker->GetLipParam(from));
}

void AdventureLipSync::EndScript() {
    if (speaker) {
        speaker->SetTextLip("");
        // Other characters' mouths copy the speaker's mouth. Close these as well.
        CopyMouth();
    }
    speaker = nullptr;
    copies.clear();
}

}
