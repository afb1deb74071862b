/*
 * Handles the picture settings: a panel for quality and frame rate, and a page for brightness with
 * sample pictures. The panel applies its options as soon as a drop-down raises `changed`.
 * Brightness is different: the slider only changes a working value and the preview, and Leave
 * stores it after the player agrees or puts the stored one back. Both work directly on the system
 * parameters in the game data, which reach the save through SaveDataManager.
 */
#include "game/menus/options/PictureSettings.h"

#include "engine/render/GraphicsDevice.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/SystemUtility.h"

namespace solvane {

// Returns a reference, so assignments through it change the game data itself.
static SystemParameters& PictureData() { return *GameDataAccessor::instance()->system; }

void GraphicsSetting::OnCreate() {
    _graphic_quality->changed.Add({this, [this](int quality) { SetQuality(quality); }});
    _frame_rate->changed.Add({this, [this](int option) { SetFrameRate(option); }});
    // Runs through the menu's RunExclusive, so the brightness page counts as an action of the
    // menu.
    _brightness_open->AddClickEvent(
        {this, [this] { menu().RunExclusive([this] { return _brightness->Adjust(); }); }});
}

void GraphicsSetting::Initialize() {
    // The frame rate row is hidden, but its drop-down is still filled, because Reset sets it too.
    _framerate_cell->SetActive(false);
    _graphic_quality->SetOptions(Texts({"LOW", "MEDIUM", "HIGH"}));
    std::vector<std::string> rates;
    for (int rate : _frame_rate_list)
        rates.push_back(std::to_string(rate));
    _frame_rate->SetOptions(rates);
    // Shows the stored values without raising `changed`, which would play the sound and apply them
    // again.
    _graphic_quality->SetValue(PictureData().graphics_data.quality, false);
    _frame_rate->SetValue(GetFrameRateDropDownIndex(), false);
}

int GraphicsSetting::GetFrameRateDropDownIndex() const {
    auto at = std::ranges::find(_frame_rate_list, PictureData().graphics_data.framerate);
    // A stored rate that isn't in the list shows the first option. With a list of 30 and 60, a
    // stored 60 gives index 1.
    return at == _frame_rate_list.end() ? 0 : int(at - _frame_rate_list.begin());
}

void GraphicsSetting::SetQuality(int quality) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    SystemUtility::SetQuality(quality);
}

void GraphicsSetting::SetFrameRate(int option) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    // The drop-down passes an index into the list, not the rate.
    int rate = _frame_rate_list.at(size_t(option));
    GraphicsDevice::SetFrameRate(rate);
    PictureData().graphics_data.framerate = rate;
    SaveDataManager::instance()->Save();
}

// Resets the options of this panel, and the stored brightness. The screen shows the new brightness after the
// next call of SetBrightnessEnabled, for example when the side menu closes.
void GraphicsSetting::Reset() {
    PictureData().graphics_data = {};
    PictureData().brightness_data = {};
    // The defaults must be stored before this. The drop-downs raise `changed` only if their value
    // differs, and then the handlers above apply the default. The save below is needed for the
    // case in which neither changes, and for the brightness.
    _graphic_quality->SetValue(PictureData().graphics_data.quality);
    _frame_rate->SetValue(GetFrameRateDropDownIndex());
    SaveDataManager::instance()->Save();
}

void PostProcessingController::ChangeColorGrading(int index) {
    auto& table = BrightnessManager::instance()->_data_table;
    auto step = std::ranges::find(table, index, &OptionBrightnessSettingData::brightness_id);
    // An unknown step leaves the pictures as they are.
    if (step == table.end()) return;
    // The original colours are kept at the first call. Each later step starts from them, so moving
    // the slider back and forth doesn't add up.
    if (colors_.empty())
        for (auto& picture : pictures)
            colors_.push_back(picture->color);
    // The value is an exponent: 0 keeps the colours, 1 doubles them and -1 halves them. At 1, a
    // channel of 0.4 becomes 0.8, and 0.6 stops at 1.0. Alpha stays as it was.
    float light = std::exp2(step->brightness_value);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Color& color = colors_[i];
        pictures[i]->color = {std::min(color.r * light, 1.0f), std::min(color.g * light, 1.0f),
                              std::min(color.b * light, 1.0f), color.a};
    }
}

void BrightnessSetting::OnCreate() {
    // The buttons go through the slider, so they share its limits and its `changed` event with
    // dragging.
    const auto step = [this](float by) { _brightness_slider->SetValue(_brightness_slider->Value() + by); };
    _slider_value_add->AddClickEvent({this, [step] { step(1); }});
    _slider_value_sub->AddClickEvent({this, [step] { step(-1); }});
    _brightness_slider->changed.Add({this, &BrightnessSetting::BrightnessChange});
    // Moves the slider to the default of a new BrightnessParameter. Nothing is stored until Leave.
    _brightness_reset_button->AddClickEvent(
        {this, [this] { _brightness_slider->SetValue(float(BrightnessParameter().brightness)); }});
    _OK_button->AddClickEvent({this, [this] { RunExclusive([this] { return Leave("IS_SAVE_CHANGE"); }); }});
}

Task<> BrightnessSetting::Adjust() {
    co_await Prepare(KeyGuideType::Setting_Brightmess, {"OptionMenu"}, "BRIGHTNESS_SETTING");
    ShowTexts();
    _brightness = PictureData().brightness_data.brightness;
    _brightness_slider->SetValue(float(_brightness), false);
    // The slider was set without an event, so the sample pictures are brought to the stored step
    // here.
    _postprocessingController->ChangeColorGrading(_brightness);
    co_await ShowModal();
}

void BrightnessSetting::OnShown() { object().GetRequired<PageCursor>().MoveTo(_brightness_slider); }

void BrightnessSetting::ShowTexts() {
    const auto caption = [](const Ref<CustomButton>& button, std::string text) {
        button->object().GetInChildren<Label>()->text = std::move(text);
    };
    _title_label->text = Text("BRIGHTNESS_TEXT_1");
    _brightness_label->text = Text("BRIGHTNESS_TEXT_2");
    caption(_slider_value_add, Text("BRIGHT"));
    caption(_slider_value_sub, Text("DRAK"));
    caption(_brightness_reset_button, Text("RESET"));
    caption(_OK_button, LocalizeManager::instance()->GetLocalizedString("Menu", "OK"));
}

void BrightnessSetting::BrightnessChange(float value) {
    // The fraction is cut off: 2.9 gives step 2.
    _brightness = int(value);
    BrightnessManager::instance()->SetBrightnessSwatchParams(_brightness);
    _postprocessingController->ChangeColorGrading(_brightness);
}

void BrightnessSetting::GoBack() {
    // Going back asks the same as the OK button, only in other words.
    RunExclusive([this] { return Leave("SAVE_CHANGE_TEXT"); });
}

Task<> BrightnessSetting::Leave(const char* question) {
    // A reference into the game data, held while the pop-up is open. The assignment below is what
    // changes the setting.
    int& stored = PictureData().brightness_data.brightness;
    // Without a change there is no question, and the page closes at once.
    if (_brightness != stored) {
        BrightnessConfirmedPopupInitData data;
        data._description_label = question;
        if (co_await OptionMenuScene::Ask(*this, "OptionMenu/BrightnessConfirmedPopup", data)) {
            stored = _brightness;
            SaveDataManager::instance()->Save();
        } else {
            // The slider has already changed the screen, so a refusal must bring back the stored
            // brightness.
            BrightnessManager::instance()->SetBrightnessSwatchParams(stored);
        }
    }
    // Calls the base version, as this class's own GoBack would start Leave again.
    MenuPage::GoBack();
}

void BrightnessSetting::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::Decide, _OK_button);
    data.SetUICommonButton(Type::RightStickPress, _brightness_reset_button,
                           &_brightness_reset_button->object());
}

}
