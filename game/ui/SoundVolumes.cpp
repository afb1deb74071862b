/*
 * Connects the volume sliders and mute buttons to the stored settings and the sound manager. A
 * slider move goes through SetSoundVolume, which stores the value, applies it and refreshes the
 * icon. A mute click goes from VolumeIcon through its callback to SetVolumeMute. The category
 * index selects the slider, text, icon and stored entry alike, and is cast to
 * SoundManager::VolumeCategory, so their orders must agree.
 */
#include "game/ui/SoundVolumes.h"

#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"

namespace solvane {

void VolumeIcon::OnCreate() {
    _volume_button->AddClickEvent({this, [this] { SetVolumeActive(!_is_sound_active); }});
}

void VolumeIcon::SetVolumeActive(bool active) {
    // Must be set before the callback: that leads back to SetVolumeIcon, which ignores new states
    // while muted. On unmuting, the callback thus refreshes `_current_state` before it is shown
    // below.
    _is_sound_active = active;
    _volume_value_change_action(active);
    ShowIcon(active ? _current_state : State::None);
    _volume_slider->interactable = active;
    _slider_image->color = active ? _slider_color : Color(0.5f, 0.5f, 0.5f, 1);
}

void VolumeIcon::SetVolumeIcon(State state) {
    if (!_is_sound_active) return;
    _current_state = state;
    ShowIcon(state);
}

void VolumeIcon::SetCurrentState(float volume) {
    // With whole volumes, 0 is None, 1 to 4 Small, 5 to 7 Middle, and 8 or more Large.
    SetVolumeIcon(volume <= 0              ? State::None
                  : volume <= MIN_LANGE    ? State::Small
                  : volume <= Middle_Lange ? State::Middle
                                           : State::Large);
}

void VolumeIcon::ShowIcon(State state) {
    // A state without a sprite leaves the previous icon in place.
    if (const Sprite& icon = _volume_icons[size_t(state)])
        _volume_button->object().GetRequired<Image>().sprite = icon;
}

void SoundVolumes::OnCreate() {
    for (int i = 0; i < SOUND_CATEGORY; ++i) {
        _volume_slider[size_t(i)]->changed.Add(
            {this, [this, i](float value) { SetSoundVolume(i, value, false, true); }});
        _volume_icon[size_t(i)]->SetValueChangedAction(
            {this, [this, i](bool active) { SetVolumeMute(i, !active); }});
    }
}

SoundParameter::Volume& SoundVolumes::StoredVolume(int category) {
    auto& volumes = GameDataAccessor::instance()->system->sound_data.volume;
    // Stored data may have fewer entries than there are categories; the missing ones are added
    // with their default values.
    if (volumes.size() < SOUND_CATEGORY) volumes.resize(SOUND_CATEGORY);
    return volumes[size_t(category)];
}

void SoundVolumes::Initialize() {
    for (int i = 0; i < SOUND_CATEGORY; ++i) {
        // A copy, because SetSoundVolume writes to the same entry.
        const auto stored = StoredVolume(i);
        _volume_slider[size_t(i)]->SetValue(stored.volume_value, false);
        SetSoundVolume(i, stored.volume_value, stored.is_mute, false);
    }
}

void SoundVolumes::ResetSound() {
    for (int i = 0; i < SOUND_CATEGORY; ++i) {
        _volume_slider[size_t(i)]->SetValue(SoundParameter::DEFAULT_VOLUME);
        // Also unmutes the category, even if its slider was already at the default.
        SetSoundVolume(i, SoundParameter::DEFAULT_VOLUME, false, false);
    }
}

void SoundVolumes::SetSoundVolume(int category, float value, bool mute, bool sound) {
    auto& stored = StoredVolume(category);
    // Volumes are kept whole: 6.8 is stored and shown as 6. Moving on from 6.2 to 6.8 therefore
    // causes no save.
    value = std::trunc(value);
    bool changed = std::exchange(stored.volume_value, value) != value;
    _volume_text[size_t(category)]->text = std::to_string(int(value));
    // Reads the stored volume, so it must follow the assignment above.
    SetVolumeMute(category, mute);
    VolumeIcon& icon = *_volume_icon[size_t(category)];
    // Calls SetVolumeMute again through the callback. The mute state is the same by then, so this
    // doesn't save twice.
    icon.SetVolumeActive(!mute);
    icon.SetCurrentState(value);
    if (sound) PlayExample(category);
    if (changed) SaveDataManager::instance()->Save();
}

void SoundVolumes::SetVolumeMute(int category, bool mute) {
    auto& stored = StoredVolume(category);
    bool changed = std::exchange(stored.is_mute, mute) != mute;
    _volume_icon[size_t(category)]->SetCurrentState(stored.volume_value);
    if (auto sounds = SoundManager::instance()) {
        // The default volume maps to 1, and muting gives 0 while the stored volume stays for
        // unmuting.
        float volume = mute ? 0 : stored.volume_value / SoundParameter::DEFAULT_VOLUME;
        sounds->SetCategoryVolume(SoundManager::VolumeCategory(category), volume);
        sounds->SetVolumeAudioSource(volume);
    }
    if (changed) SaveDataManager::instance()->Save();
}

void SoundVolumes::PlayExample(int category) {
    using Category = SoundManager::VolumeCategory;
    auto sounds = SoundManager::instance();
    if (!sounds) return;
    switch (Category(category)) {
    case Category::Bgm:
        break;
    case Category::Se:
        return sounds->PlayStreamCRI("config_se_btl", "Sound/config_se_normal", false);
    case Category::SystemSe:
        return sounds->PlayStreamCRI("config_se_sys", "Sound/config_se_system", false);
    case Category::Voice:
        int character = GameDataAccessor::instance()->system->home_center_another_character_id;
        // The voice is that of the character at the centre of the home screen: id 12 plays
        // "config_vo_c12".
        return sounds->PlayCRI(fmt::format("config_vo_c{}", character), "Sound/config_vo", false);
    }
}

}
