#pragma once

#include "game/menus/options/SettingBase.h"
#include "game/ui/SoundVolumes.h"

namespace solvane {

class SoundSetting final : public SettingBase {
public:
    Ref<SoundVolumes> volumes;

    SoundSetting() : SettingBase(KeyGuideType::Setting_Sound) {}
    void Initialize(OptionMenuScene& screen) override;
    std::shared_ptr<ControllerData> SetController(std::string name) override;

protected:
    void Reset() override { volumes->ResetSound(); }
};

class GraphicsSetting final : public SettingBase {
public:
    // Not offered at present.
    Ref<SceneObject> _framerate_cell;
    Ref<CustomOptionDropDown> _graphic_quality, _frame_rate;
    Ref<CustomButton> _brightness_open;
    std::vector<int> _frame_rate_list;

    GraphicsSetting() : SettingBase(KeyGuideType::Setting_Graphic) {}
    void Initialize(OptionMenuScene& screen) override;

protected:
    void OnCreate() override;
    void Reset() override;

private:
    int GetFrameRateDropDownIndex() const;
    void SetQuality(int quality);
    void SetFrameRate(int option);
};

// Shows pictures as cameras will see them at a brightness.
class PostProcessingController final : public Behaviour {
public:
    std::vector<Ref<Image>> pictures;

    // A step without a row changes nothing.
    void ChangeColorGrading(int index);

private:
    std::vector<Color> colors_;
};

// What the player tries shows on the whole screen at once, and is kept when confirmed.
class BrightnessSetting final : public SettingBase {
public:
    Ref<CustomButton> _OK_button, _brightness_reset_button, _slider_value_add, _slider_value_sub;
    Ref<Label> _title_label, _brightness_label;
    Ref<Slider> _brightness_slider;
    Ref<PostProcessingController> _postprocessingController;

    BrightnessSetting() : SettingBase(KeyGuideType::Setting_Brightmess) {}
    void Initialize(OptionMenuScene& screen) override;
    std::shared_ptr<ControllerData> SetController(std::string name) override;

protected:
    void OnCreate() override;
    void ButtonSetText() override;
    void Back() override { Leave("SAVE_CHANGE_TEXT"); }
    void Reset() override;
    void OnConfirmed(bool ok) override;

private:
    void BrightnessChange(float value);
    // Asks with that text when there is something to keep.
    void Leave(const char* question);
    int _brightness = 0;
};

}
