#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Controls.h"

namespace solvane {

class CustomButton;
class CustomRichText;

// A slider for a volume in ten steps, with a speaker icon that shows how loud it is.
class SlideBarItem final : public Behaviour {
public:
    static constexpr const char* speakerKeyLv1 = "Assets/2D/Texture/Adv/Adv_VolumeSettingIcon_01.tga";
    static constexpr const char* speakerKeyLv2 = "Assets/2D/Texture/Adv/Adv_VolumeSettingIcon_02.tga";
    static constexpr const char* speakerKeyLv3 = "Assets/2D/Texture/Adv/Adv_VolumeSettingIcon_03.tga";
    static constexpr const char* speakerKeyOff = "Assets/2D/Texture/Adv/Adv_VolumeSettingIcon_Off.tga";

    Ref<CustomRichText> parameterLabel;
    Ref<Slider> slider;
    Ref<Image> speakerIcon;
    Ref<CustomButton> button;

    void SetSlideValue(float value) { slider->SetValue(value); }
    void SetSlideValue(int level) { slider->SetValue(float(level) / 10); }
    float val() const { return float(valInt_) / 10; }
    int valInt() const { return valInt_; }
    // Shows the speaker icon for the volume `level`, from 0 to 10.
    Task<> Value(float level);

protected:
    void OnFrame() override;

private:
    int valInt_ = 0;
    // The key of the speaker icon that is shown or loading. At first, the silent icon is shown.
    std::string keepTextrue = speakerKeyOff;
    LatestRequest speakerRequest_;
};

}
