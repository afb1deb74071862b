#pragma once

#include "engine/assets/Assets.h"
#include "engine/audio/CueSheet.h"

namespace solvane {

// Names what is heard around a battle, on the object that starts it or beside that.
class EnvironmentSoundContext final : public Behaviour {
public:
    std::string acb_addressable_name, cue_name;

    // Loaded, with its sounds; none when there is no sheet to load.
    Task<std::shared_ptr<const CueSheet>> GetAcbAsset();
    // Whether it comes from a place. False before the load.
    bool Is3DSound() const;

private:
    std::shared_ptr<const CueSheet> sheet;
};

// Names the words with which a battle opens.
class OpeningMessageContext final : public Behaviour {
public:
    std::string localize_table_name, localize_key_name;

    Task<std::string> GetOpeningMessageText();

protected:
    void OnRemove() override;
};

}
