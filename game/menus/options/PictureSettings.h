#pragma once

#include "game/core/MenuPage.h"
#include "game/menus/options/SettingBase.h"
#include "game/ui/SoundVolumes.h"

namespace solvane {

class SoundSetting final : public SettingBase {
public:
    Ref<SoundVolumes> volumes;

    void Initialize() override { volumes->Initialize(); }
    void Reset() override { volumes->ResetSound(); }
    const char* ResetQuestion() const override { return "RESET_SOUND"; }
    KeyGuideType Guide() const override { return KeyGuideType::Setting_Sound; }
    Ref<Control> First() const override { return volumes->_volume_slider.front(); }
};

class BrightnessSetting;

class GraphicsSetting final : public SettingBase {
public:
    // Not offered at present.
    Ref<SceneObject> _framerate_cell;
    Ref<CustomOptionDropDown> _graphic_quality, _frame_rate;
    Ref<CustomButton> _brightness_open;
    Ref<BrightnessSetting> _brightness;
    std::vector<int> _frame_rate_list;

    void Initialize() override;
    void Reset() override;
    const char* ResetQuestion() const override { return "RESET_GRAPHICS"; }
    KeyGuideType Guide() const override { return KeyGuideType::Setting_Graphic; }

protected:
    void OnCreate() override;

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
class BrightnessSetting final : public MenuPage {
public:
    Ref<CustomButton> _OK_button, _brightness_reset_button, _slider_value_add, _slider_value_sub;
    Ref<Label> _title_label, _brightness_label;
    Ref<Slider> _brightness_slider;
    Ref<PostProcessingController> _postprocessingController;

    Task<> Adjust();

protected:
    void OnCreate() override;
    void OnVisited() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowTexts();
    void BrightnessChange(float value);
    // Asks with that text when there is something to keep.
    Task<> Leave(const char* question);
    int _brightness = 0;
};

}
