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
    // Hidden: the frame rate can't be chosen at present.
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

// Previews a brightness setting on sample pictures.
class PostProcessingController final : public Behaviour {
public:
    std::vector<Ref<Image>> pictures;

    // `index` is a `brightness_id`. An id without a row in the brightness table changes nothing.
    void ChangeColorGrading(int index);

private:
    std::vector<Color> colors_;
};

// The page for the brightness. The whole screen previews a change, but it is saved only if the player
// confirms.
class BrightnessSetting final : public MenuPage {
public:
    Ref<CustomButton> _OK_button, _brightness_reset_button, _slider_value_add, _slider_value_sub;
    Ref<Label> _title_label, _brightness_label;
    Ref<Slider> _brightness_slider;
    Ref<PostProcessingController> _postprocessingController;

    Task<> Adjust();

protected:
    void OnCreate() override;
    void OnShown() override;
    void GoBack() override;
    void SetupController(ControllerData& data) override;

private:
    void ShowTexts();
    void BrightnessChange(float value);
    // Leaves the page. If the brightness has changed, `question` first asks whether to save it.
    Task<> Leave(const char* question);
    int _brightness = 0;
};

}
