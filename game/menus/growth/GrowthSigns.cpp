/*
 * Provides the sounds and the toast that accompany growth in the menus. A GrowthSounds object
 * loads the sound sheet and unloads it when destroyed, and PlayGrowthSound plays from that same
 * sheet. ShowRise packs the values into LvUpToastData and gives them to the toast manager, and
 * Show reads them back from there.
 */
#include "game/menus/growth/GrowthSigns.h"

#include "game/platform/DisplayNames.h"

namespace solvane {

static constexpr const char* growthSheet = "Sound/status";

GrowthSounds::GrowthSounds() { SoundManager::instance()->LoadCRI(growthSheet); }

GrowthSounds::~GrowthSounds() {
    // The sound manager may already be gone when a menu is destroyed, for example at shutdown.
    if (const auto sound = SoundManager::instance()) sound->UnloadCRI(growthSheet);
}

void PlayGrowthSound(int anotherCharacterId, SoundManager::SystemVoiceType moment) {
    using Moment = SoundManager::SystemVoiceType;
    static const std::map<Moment, const char*> cues = {{Moment::CharaLevelup, "se_sys_stt_chala_level_up"},
                                                       {Moment::Potential, "se_sys_stt_chala_potential"},
                                                       {Moment::StyleLevelup, "se_sys_stt_style_level_up"},
                                                       {Moment::Awake, "se_sys_stt_style_kakusei"},
                                                       {Moment::SkillGet, "se_sys_stt_skill_get"},
                                                       {Moment::SkillLevelup, "se_sys_stt_skill_level_up"}};
    const auto sound = SoundManager::instance();
    sound->PlaySystemVoice(anotherCharacterId, moment);
    // `at` throws for an event that isn't in the map, so a new kind of event needs an entry above.
    sound->PlayCRI(cues.at(moment), growthSheet, false);
}

void CharacterUpgradeMenuLvUpToast::ShowRise(int before, int after, const std::string& caption) {
    const auto data = std::make_shared<LvUpToastData>();
    data->_showTime = 0.8f;
    data->_before = before;
    data->_after = after;
    data->_caption = SystemUtility::GetMenuName(caption);
    // The key is made of the caption and both values, such as "LEVEL_UP 10 12", so different rises
    // get different keys.
    data->_key = fmt::format("{} {} {}", caption, before, after);
    ToastManager::instance()->Show(ToastType::LevelUp, data);
}

void CharacterUpgradeMenuLvUpToast::Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) {
    // Casting to a reference throws if the data is of another type. `rise` refers into `data`, so
    // the labels are filled before `data` is moved away below.
    const auto& rise = dynamic_cast<const LvUpToastData&>(*data);
    _captionLabel->text = rise._caption;
    _beforeLabel->text = std::to_string(rise._before);
    _afterLabel->text = std::to_string(rise._after);
    _gainLabel->text = fmt::format("+{}", rise._after - rise._before);
    ToastBase::Show(type, std::move(data), std::move(callback));
}

}
