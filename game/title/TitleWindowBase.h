#pragma once

#include "game/input/ControllerData.h"
#include "game/title/MenuCursor.h"
#include "game/ui/PopupBase.h"

namespace solvane {

// How a state of the title flow hears a pop-up's buttons; what is given later replaces what was there.
struct SetUpButtoneEvent {
    virtual void SetUpButtonEvent(Callback<> okEvent, Callback<> canselEvent, Callback<> otherEvent = {}) = 0;
};

// Base of the windows of the title flow. Each has one record of how the gamepad and keyboard drive it:
//
//     void ItemPopup::OnController() {
//         SetControllerData(KeyGuideType::None, FullClassName(*this));
//         SetOkCancel(_okButton, _canselButton);
//         _controllerData->SetFinished();
//     }
template <class T> class TitleWindowBase : public PopupBase<T>, public MenuCursor {
public:
    void InitiControllerData() { this->OnController(); }
    void ClearControllerData() { this->OffController(); }

protected:
    using UICommonType = ControllerData::UICommonType;

    // A new record in place of the old one; inputs are bound to it next.
    void
    SetControllerData(KeyGuideType key_guide_type, std::string controller_key,
                      ControllerData::ActionMapID action_map_id = ControllerData::ActionMapID::UICommon) {
        this->RemoveControllerData(true);
        this->_controllerData =
            std::make_shared<ControllerData>(action_map_id, key_guide_type, std::move(controller_key));
    }
    void SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel) {
        this->_controllerData->SetUICommonButton(UICommonType::Decide, ok, &ok->object());
        this->_controllerData->SetUICommonButton(UICommonType::Cancel, cancel, &cancel->object());
    }
    // The directions move the cursor, and Decide uses what it is on. Without columns the items follow each
    // other in both directions.
    void SetMenu(Items items) {
        auto& data = *this->_controllerData;
        for (auto [input, way] : {std::pair(UICommonType::MoveUp, glm::ivec2(0, 1)),
                                  {UICommonType::MoveDown, {0, -1}},
                                  {UICommonType::MoveLeft, {-1, 0}},
                                  {UICommonType::MoveRight, {1, 0}}})
            data.SetUICommonAction(input, {this, [this, items, way] {
                                               _select_item_max_col > 0
                                                   ? OnSelectChangeMenuItemGrid(way, items)
                                                   : OnSelectChangeMenuItemUpDown({0, way.y - way.x}, items);
                                           }});
        data.SetUICommonAction(
            UICommonType::Decide,
            {this, [this, items] {
                 items.at(size_t(_select_item_index))->template Get<ControllerBase>()->SelectController();
             }});
        data.AddOnControllerEvent({this, [this, items] { InitEnableCursor(items); }});
        data.AddOffControllerEvent({this, [this, items] { EnableCursor(items, _select_item_index, false); }});
    }
};

}
