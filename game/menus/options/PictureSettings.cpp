#include "game/menus/options/PictureSettings.h"

#include "engine/render/Device.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/SystemUtility.h"

namespace solvane {

static SystemParameters& PictureData() { return *GameDataAccessor::instance()->system; }

void SoundSetting::Initialize(OptionMenuScene& screen) {
    volumes->Initialize();
    SettingBase::Initialize(screen);
}

std::shared_ptr<ControllerData> SoundSetting::SetController(std::string name) {
    using Type = ControllerData::UICommonType;
    auto data = SettingBase::SetController(std::move(name));
    auto change = [this](float by) {
        auto& slider = volumes->_volume_slider.at(size_t(list_->GetCurrentIndex()));
        slider->SetValue(slider->Value() + by);
    };
    data->SetUICommonAction(Type::MoveRight, {this, [change] { change(1); }});
    data->SetUICommonAction(Type::MoveLeft, {this, [change] { change(-1); }});
    return data;
}

void GraphicsSetting::OnCreate() {
    SettingBase::OnCreate();
    _graphic_quality->changed.Add({this, [this](int quality) { SetQuality(quality); }});
    _frame_rate->changed.Add({this, [this](int option) { SetFrameRate(option); }});
    _brightness_open->AddClickEvent(
        {this, [this] { _parent_scene->SetOptionMenu(OptionMenuScene::StateEvent::Brightness); }});
}

void GraphicsSetting::Initialize(OptionMenuScene& screen) {
    _framerate_cell->SetActive(false);
    _graphic_quality->SetOptions(Texts({"LOW", "MEDIUM", "HIGH"}));
    std::vector<std::string> rates;
    for (int rate : _frame_rate_list)
        rates.push_back(std::to_string(rate));
    _frame_rate->SetOptions(rates);
    _graphic_quality->SetValue(PictureData().graphics_data.quality, false);
    _frame_rate->SetValue(GetFrameRateDropDownIndex(), false);
    SettingBase::Initialize(screen);
}

int GraphicsSetting::GetFrameRateDropDownIndex() const {
    auto at = std::ranges::find(_frame_rate_list, PictureData().graphics_data.framerate);
    return at == _frame_rate_list.end() ? 0 : int(at - _frame_rate_list.begin());
}

void GraphicsSetting::SetQuality(int quality) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    SystemUtility::SetQuality(quality);
}

void GraphicsSetting::SetFrameRate(int option) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    int rate = _frame_rate_list.at(size_t(option));
    Device::SetFrameRate(rate);
    PictureData().graphics_data.framerate = rate;
    SaveDataManager::instance()->Save();
}

// The screen keeps its brightness until the next start, or until the player changes it.
void GraphicsSetting::Reset() {
    PictureData().graphics_data = {};
    PictureData().brightness_data = {};
    _graphic_quality->SetValue(PictureData().graphics_data.quality);
    _frame_rate->SetValue(GetFrameRateDropDownIndex());
    SaveDataManager::instance()->Save();
}

void PostProcessingController::ChangeColorGrading(int index) {
    auto& table = BrightnessManager::instance()->_data_table;
    auto step = std::ranges::find(table, index, &OptionBrightnessSettingData::brightness_id);
    if (step == table.end()) return;
    if (colors_.empty())
        for (auto& picture : pictures)
            colors_.push_back(picture->color);
    float light = std::exp2(step->brightness_value);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Color& color = colors_[i];
        pictures[i]->color = {std::min(color.r * light, 1.0f), std::min(color.g * light, 1.0f),
                              std::min(color.b * light, 1.0f), color.a};
    }
}

void BrightnessSetting::OnCreate() {
    SettingBase::OnCreate();
    auto step = [this](float by) { _brightness_slider->SetValue(_brightness_slider->Value() + by); };
    _slider_value_add->AddClickEvent({this, [step] { step(1); }});
    _slider_value_sub->AddClickEvent({this, [step] { step(-1); }});
    _brightness_slider->changed.Add({this, &BrightnessSetting::BrightnessChange});
    _brightness_reset_button->AddClickEvent({this, &BrightnessSetting::Reset});
    _OK_button->AddClickEvent({this, [this] { Leave("IS_SAVE_CHANGE"); }});
}

void BrightnessSetting::Initialize(OptionMenuScene& screen) {
    _brightness = PictureData().brightness_data.brightness;
    _brightness_slider->SetValue(float(_brightness), false);
    _postprocessingController->ChangeColorGrading(_brightness);
    SettingBase::Initialize(screen);
}

void BrightnessSetting::ButtonSetText() {
    auto caption = [](const Ref<CustomButton>& button, std::string text) {
        button->object().GetInChildren<Label>()->text = std::move(text);
    };
    caption(_parent_scene->_back_button, Text("BRIGHTNESS_SETTING"));
    _title_label->text = Text("BRIGHTNESS_TEXT_1");
    _brightness_label->text = Text("BRIGHTNESS_TEXT_2");
    caption(_slider_value_add, Text("BRIGHT"));
    caption(_slider_value_sub, Text("DRAK"));
    caption(_brightness_reset_button, Text("RESET"));
    caption(_OK_button, LocalizeManager::instance()->GetLocalizedString("Menu", "OK"));
}

void BrightnessSetting::BrightnessChange(float value) {
    _brightness = int(value);
    BrightnessManager::instance()->SetBrightnessSwatchParams(_brightness);
    _postprocessingController->ChangeColorGrading(_brightness);
}

void BrightnessSetting::Reset() { _brightness_slider->SetValue(float(BrightnessParameter().brightness)); }

void BrightnessSetting::Leave(const char* question) {
    if (IsAsking()) return;
    if (_brightness == PictureData().brightness_data.brightness)
        return _parent_scene->SetOptionMenu(OptionMenuScene::StateEvent::Graphics);
    BrightnessConfirmedPopupInitData data;
    data._description_label = question;
    OpenConfirmedPopup("OptionMenu/BrightnessConfirmedPopup", data);
}

void BrightnessSetting::OnConfirmed(bool ok) {
    int& stored = PictureData().brightness_data.brightness;
    if (ok) {
        stored = _brightness;
        SaveDataManager::instance()->Save();
    } else {
        BrightnessManager::instance()->SetBrightnessSwatchParams(stored);
    }
    _parent_scene->SetOptionMenu(OptionMenuScene::StateEvent::Graphics);
}

std::shared_ptr<ControllerData> BrightnessSetting::SetController(std::string name) {
    using Type = ControllerData::UICommonType;
    auto data = SettingBase::SetController(std::move(name));
    data->SetUICommonButton(Type::Decide, _OK_button, &_OK_button->object());
    data->SetUICommonButton(Type::MoveRight, _slider_value_add);
    data->SetUICommonButton(Type::MoveLeft, _slider_value_sub);
    data->SetUICommonButton(Type::RightStickPress, _brightness_reset_button,
                            &_brightness_reset_button->object());
    return data;
}

}
