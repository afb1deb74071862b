#include "game/platform/BrightnessManager.h"

#include "engine/device/Phone.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

void BrightnessManager::Initialize() {
    SetBrightnessSwatchParams(GameDataAccessor::instance()->system->brightness_data.brightness);
}

void BrightnessManager::SetBrightnessSwatchParams(int brightnessId) {
    auto step = std::ranges::find(_data_table, brightnessId, &OptionBrightnessSettingData::brightness_id);
    if (step != _data_table.end()) Phone::SetBrightness(step->mat_value);
}

}
