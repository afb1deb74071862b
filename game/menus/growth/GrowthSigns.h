#pragma once

#include "game/core/SoundManager.h"
#include "game/ui/Toast.h"

namespace solvane {

// A menu that has these needn't wait for the sounds of growth.
class GrowthSounds {
public:
    GrowthSounds();
    GrowthSounds(const GrowthSounds&) = delete;
    ~GrowthSounds();
};

// With a line of the character's for the moment, such as `StyleLevelup`, and its sound.
void PlayGrowthSound(int anotherCharacterId, SoundManager::SystemVoiceType moment);

struct LvUpToastData final : ToastBaseData {
    int _before = 0, _after = 0;
    std::string _caption;
};

// Celebrates how far something has risen.
class CharacterUpgradeMenuLvUpToast final : public ToastBase {
public:
    Ref<Label> _captionLabel, _beforeLabel, _afterLabel, _gainLabel;

    // The caption is a key of the table "Menu", such as "LEVEL_UP".
    static void ShowRise(int before, int after, const std::string& caption);
    void Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) override;
};

}
