#pragma once

#include "engine/assets/Assets.h"
#include "engine/audio/CueSheet.h"

namespace solvane {

// The ambient sound of a battle. Attached to the object that starts the battle, or to a sibling of that
// object.
class EnvironmentSoundContext final : public Behaviour {
public:
    std::string acb_addressable_name, cue_name;

    // Loads the cue sheet that contains the sound. Returns null if `acb_addressable_name` is empty.
    Task<std::shared_ptr<const CueSheet>> GetAcbAsset();
    // Whether the sound has a position in the world. False before GetAcbAsset has loaded the sheet.
    bool Is3DSound() const;

private:
    std::shared_ptr<const CueSheet> sheet;
};

// The message that is shown at the start of a battle.
class OpeningMessageContext final : public Behaviour {
public:
    std::string localize_table_name, localize_key_name;

    Task<std::string> GetOpeningMessageText();

protected:
    void OnRemove() override;
};

}
