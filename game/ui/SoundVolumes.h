#pragma once

#include "engine/ui/Controls.h"
#include "game/data/SettingParameters.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// The mute button beside a volume's slider. Its icon shows how loud the volume is. While the slider has the
// focus, the Decide key presses this button.
class VolumeIcon final : public Behaviour, public SubmitHandler {
public:
    static constexpr float MIN_LANGE = 4, Middle_Lange = 7;
    // `None` is muted or silent. The others follow from quiet to loud.
    enum class State { None, Small, Middle, Large };

    Ref<Slider> _volume_slider;
    Ref<Image> _slider_image;
    Color _slider_color = Color(1);
    Ref<CustomButton> _volume_button;
    // The speaker icon for each `State`, from muted to loud.
    std::array<Sprite, 4> _volume_icons;

    // Mutes the volume if `active` is false. The slider of a muted volume is disabled.
    void SetVolumeActive(bool active);
    void SetVolumeIcon(State state);
    void SetCurrentState(float volume);
    void OnSubmit() override { _volume_button->ClickEventController(); }
    void SetValueChangedAction(Callback<bool> action) { _volume_value_change_action = std::move(action); }

protected:
    void OnCreate() override;

private:
    void ShowIcon(State state);

    bool _is_sound_active = false;
    Callback<bool> _volume_value_change_action;
    State _current_state = State::None;
};

// The sliders for the volumes of music, effects, system sounds and voices. Changes can be heard and are saved
// at once.
class SoundVolumes final : public Behaviour {
public:
    static constexpr int SOUND_CATEGORY = SoundParameter::CATEGORY_NUM;

    std::array<Ref<Slider>, SOUND_CATEGORY> _volume_slider;
    std::array<Ref<Label>, SOUND_CATEGORY> _volume_text;
    std::array<Ref<VolumeIcon>, SOUND_CATEGORY> _volume_icon;

    // Shows the player's settings.
    void Initialize();
    void ResetSound();
    // With `sound`, plays a sample at the new volume.
    void SetSoundVolume(int category, float value, bool mute, bool sound);
    void SetVolumeMute(int category, bool mute);

protected:
    void OnCreate() override;

private:
    static SoundParameter::Volume& StoredVolume(int category);
    static void PlayExample(int category);
};

}
