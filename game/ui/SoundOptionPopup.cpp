/*
 * Runs the volume pop-up of a story, leaving the sliders and the stored settings to SoundVolumes.
 * The buttons only record which one was pressed, and the answer goes to the caller's callback once
 * the pop-up has closed.
 */
#include "game/ui/SoundOptionPopup.h"

#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"

namespace solvane {

void SoundOptionPopup::OnCreate() {
    _button1->AddClickEvent({this, &SoundOptionPopup::OnClickClose});
    _button2->AddClickEvent({this, &SoundOptionPopup::OnClickReset});
}

void SoundOptionPopup::Initialize(const CommonWindowInitData& data) {
    _initData = data;
    _selectButton = 0;
    _button1->object().SetActive(data._button1Parameter._enable);
    _button2->object().SetActive(data._button2Parameter._enable);
    volumes->Initialize();
}

void SoundOptionPopup::HiddenBackGround() {
    // Only the alpha becomes 0; the image object stays active.
    if (_backgroundImage) _backgroundImage->color = Color(1, 1, 1, 0);
}

void SoundOptionPopup::AddClickEvent(Callback<> clicked) {
    // Removal works by passing the same object and method as in OnCreate. Callbacks from earlier
    // calls aren't removed.
    _button1->RemoveClickEvent({this, &SoundOptionPopup::OnClickClose});
    _button1->AddClickEvent(std::move(clicked));
}

void SoundOptionPopup::OnClickClose() {
    _selectButton = 0;
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close);
    Close();
}

void SoundOptionPopup::OnClickReset() {
    volumes->ResetSound();
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    // The pop-up stays open after a reset. Closing through OnClickClose sets the index back to 0.
    _selectButton = 1;
}

void SoundOptionPopup::OnController() {
    using Type = ControllerData::UICommonType;
    object().GetOrAdd<PageCursor>().MoveTo(volumes->_volume_slider.front());
    _controllerData = ControllerData::New(KeyGuideType::ADVSettingSound, ControllerKey);
    _controllerData->SetUICommonButton(Type::Cancel, _button1, &_button1->object());
    _controllerData->SetUICommonButton(Type::RightStickPress, _button2);
    _controllerData->SetFinished();
}

void SoundOptionPopup::FinishClose() {
    PopupTransition::FinishClose();
    // The callback is taken out of the member first, so a second FinishClose can't call it again.
    auto answer = std::exchange(_initData._selectButtonEvent, {});
    answer(_selectButton);
}

}
