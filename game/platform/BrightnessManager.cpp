/*
 * Applies a row of the brightness table to a full-screen cover and to the exposure of the cameras.
 */
#include "game/platform/BrightnessManager.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

static int SavedBrightness() { return GameDataAccessor::instance()->system->brightness_data.brightness; }

// Null if any link of the chain is missing, so callers must check it.
ColorAdjustments* BrightnessManager::Correction() const {
    bool has = _profile && _profile->profile && _profile->profile->colorAdjustments;
    return has ? &*_profile->profile->colorAdjustments : nullptr;
}

void BrightnessManager::Initialize() { SetBrightnessEnabled(false); }

void BrightnessManager::SetBrightnessSwatchParams(int brightnessId) {
    auto step = std::ranges::find(_data_table, brightnessId, &OptionBrightnessSettingData::brightness_id);
    if (step == _data_table.end()) return;
    if (_cover) {
        // A `mat_value` of 0.7 gives black with alpha 0.3, and 1.2 gives white with alpha 0.2. At
        // 1 the cover is disabled.
        const float darker = 1 - step->mat_value;
        _cover->color = darker < 0 ? Color(1, 1, 1, std::min(-darker, 1.0f)) : Color(0, 0, 0, darker);
        _cover->SetEnabled(_cover->color.a > 0);
    }
    if (auto* correction = Correction()) correction->postExposure = step->brightness_value;
}

// Switches only the exposure; the cover follows the saved brightness either way.
void BrightnessManager::SetBrightnessEnabled(bool enabled) {
    if (auto* correction = Correction()) correction->active = enabled;
    SetBrightnessSwatchParams(SavedBrightness());
}

}
