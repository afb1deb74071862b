#include "game/menus/options/OptionMenuScene.h"

#include "engine/localisation/Localisation.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/options/SettingBase.h"
#include "game/platform/SystemUtility.h"

namespace solvane {
namespace {

using OptionEvent = OptionMenuScene::StateEvent;
using OptionMachine = StateMachine<OptionMenuScene>;

struct OptionMenuInitializeState final : OptionMachine::State {
    void Exit() override { context().Open(); }
};

template <OptionEvent event> struct OptionPanelState : OptionMachine::State {
    void Enter() override { context().EnterPanel(event); }
    void Exit() override { context().LeavePanel(event); }
};
struct OptionMenuSoundSettingState final : OptionPanelState<OptionEvent::Sound> {};
struct OptionMenuGraphicsSettingState final : OptionPanelState<OptionEvent::Graphics> {};
struct OptionMenuOperationSettingState final : OptionPanelState<OptionEvent::Operation> {};
struct OptionMenuDownloadSettingState final : OptionPanelState<OptionEvent::Download> {};
struct OptionMenuLanguageSettingState final : OptionPanelState<OptionEvent::Language> {};
struct OptionMenuBrightnessSettingState final : OptionPanelState<OptionEvent::Brightness> {};

struct OptionMenuCloseState final : OptionMachine::State {
    void Enter() override {
        SystemUtility::SetSystemNotice(GameDataAccessor::instance()->system->notice_data.is_send_notice,
                                       Localisation::SelectedLocale());
        context().Close();
    }
};

template <class To, class... From> void LeadTo(OptionMachine& machine, OptionEvent event) {
    (machine.AddTransition<From, To>(int(event)), ...);
}

void AddTransitions(OptionMachine& machine) {
    using Sound = OptionMenuSoundSettingState;
    using Graphics = OptionMenuGraphicsSettingState;
    using Operation = OptionMenuOperationSettingState;
    using Download = OptionMenuDownloadSettingState;
    using Language = OptionMenuLanguageSettingState;
    using Brightness = OptionMenuBrightnessSettingState;
    machine.SetStartState<OptionMenuInitializeState>();
    LeadTo<Sound, OptionMenuInitializeState, Graphics, Operation, Download, Language>(machine,
                                                                                      OptionEvent::Sound);
    LeadTo<Graphics, Sound, Operation, Download, Language, Brightness>(machine, OptionEvent::Graphics);
    LeadTo<Operation, Sound, Graphics, Download, Language>(machine, OptionEvent::Operation);
    LeadTo<Download, Sound, Graphics, Operation, Language>(machine, OptionEvent::Download);
    LeadTo<Language, Sound, Graphics, Operation, Download>(machine, OptionEvent::Language);
    LeadTo<Brightness, Graphics>(machine, OptionEvent::Brightness);
    LeadTo<OptionMenuCloseState, Sound, Graphics, Operation, Download, Language>(machine, OptionEvent::Close);
}

}

std::string OptionMenuScene::GetControllerName(ControllerName name) {
    static constexpr const char* names[] = {"OptionSound",    "OptionGraphics", "OptionOperation",
                                            "OptionDownload", "OptionLanguage", "OptionBrightness",
                                            "DropDown"};
    return size_t(name) < std::size(names) ? names[size_t(name)] : "None";
}

Task<> OptionMenuScene::Begin() {
    _state_machine = Make<OptionMachine>(*this);
    AddTransitions(*_state_machine);
    tabs_ = Make<TabControllerSetting>(_tab_bar);
    co_await LocalizeManager::instance()->LoadStringTableAsync("OptionMenu");
    co_await Until([this] { return _state_machine->IsRunning(); });
    std::vector<std::string> names;
    for (const char* key : {"SOUND", "GRAPHICS", "OPERATION", "DOWNLOAD", "NOTICE"})
        names.push_back(LocalizeManager::instance()->GetLocalizedString("OptionMenu", key));
    _tab_bar->SetTextList(names);
    _tab_bar->SetCallback({this, [this](int tab) { SetOptionMenu(StateEvent(tab)); }});
    _tab_bar->Select(0);
}

void OptionMenuScene::EnterPanel(StateEvent event) {
    bool tabbed = event != StateEvent::Brightness;
    _tab_bar->object().SetActive(tabbed);
    _reset_button->object().SetActive(tabbed);
    SettingBase& panel = *_set_menu.at(event);
    panel.object().SetActive(true);
    panel.Initialize(*this);
    auto data = panel.SetController(GetControllerName(ControllerName(event)));
    if (tabbed) SetControllerOptionData(*data);
    data->SetFinished();
}

void OptionMenuScene::LeavePanel(StateEvent event) {
    SettingBase& panel = *_set_menu.at(event);
    panel.Cleanup();
    panel.object().SetActive(false);
    if (auto owner = SolvaneActionsAssessor::instance())
        owner->RemoveControllerData(GetControllerName(ControllerName(event)));
}

void OptionMenuScene::SetControllerOptionData(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonAction(Type::ChangeTabRight, {this, [this] { tabs_->SelectNextTab(); }});
    data.SetUICommonAction(Type::ChangeTabLeft, {this, [this] { tabs_->SelectBackTab(); }});
    data.SetUICommonButton(Type::RightStickPress, _reset_button, &_reset_button->object());
}

}
