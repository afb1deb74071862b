#include "tests/support/ClipStory.h"

#include "engine/assets/Assets.h"
#include "engine/files/Settings.h"
#include "game/adventure/tracks/OverlayClips.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

void UseClipStory() {
    Catalogue::AddFolder(ContentFolder() / "../tests/game/adventure/content");
    SetMasterRows("AdventureScriptMaster", "id,addressableName,addressablePrefabName\n"
                                           "91001,adventure/Script_91001,adventure/Preset_Town\n");
}

// Comes in two seconds, and goes in the third.
static const AuthoredTemplate sequence_frame("adventure/Sequence_Frame", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    auto& in = sequence.AddClip<AdvPlayableClip_PostProcessingImage>("Frame", 0, 2);
    in.color = {1, 0.9f, 0.4f, 0.5f};
    in.fadeIn = true;
    sequence.AddClip<AdvPlayableClip_PostProcessingImage>("Frame", 2, 1).fadeOut = true;
});

static const AuthoredTemplate sequence_vanish("adventure/Sequence_Vanish", [](SceneObject& root) {
    root.Add<SequencePlayer>().AddClip<AdvPlayableClip_RenderOut>("Ren", 0, 2).id = 1;
});

static const AuthoredTemplate sequence_remember("adventure/Sequence_Remember", [](SceneObject& root) {
    auto& sequence = root.Add<SequencePlayer>();
    sequence.AddClip<AdvPlayableClip_Fade>("Dark", 0, 0.5f).is_out = true;
    sequence.AddClip<AdvPlayableClip_Still>("Still", 0.5f, 1).adventureStillMasterID = 2;
    sequence.AddClip<AdvPlayableClip_Fade>("Light", 0.6f, 0.5f);
});
