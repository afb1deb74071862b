#pragma once

#include "engine/audio/SoundPlayer.h"

namespace solvane {

// Where the player enters a field, and where he looks then.
class PlayerStartEventObject final : public Behaviour {};

// The root of the template with what happens in a field. Its scene has only what stands there.
class FieldEvent final : public Behaviour {
public:
    struct FieldSound {
        Ref<SoundSource> source;
        std::string acb_address, cue_name;
    };
    // By the number that quests and ways into the field name.
    std::vector<Ref<PlayerStartEventObject>> start_position_list;
    // Battles silence the one that is called "MapBGM".
    std::vector<FieldSound> field_sound_list;

    void PlaySounds() const;
};

}
