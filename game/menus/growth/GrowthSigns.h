#pragma once

#include "game/core/SoundManager.h"
#include "game/ui/Toast.h"

namespace solvane {

// Keeps the sounds of PlayGrowthSound loaded, so that a menu plays them without delay.
class GrowthSounds {
public:
    GrowthSounds();
    GrowthSounds(const GrowthSounds&) = delete;
    ~GrowthSounds();
};

// Plays the character's voice line for an event such as `StyleLevelup`, and the sound of that event.
void PlayGrowthSound(int anotherCharacterId, SoundManager::SystemVoiceType moment);

struct LvUpToastData final : ToastBaseData {
    int _before = 0, _after = 0;
    std::string _caption;
};

// A toast that celebrates a higher value, such as a new level.
class CharacterUpgradeMenuLvUpToast final : public ToastBase {
public:
    Ref<Label> _captionLabel, _beforeLabel, _afterLabel, _gainLabel;

    // The caption is a key of the table "Menu", such as "LEVEL_UP".
    static void ShowRise(int before, int after, const std::string& caption);
    void Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) override;
};

}
