#include "game/title/TitleWindow.h"

namespace solvane {

void TitleWindow::SetControllerData(KeyGuideType key_guide_type, std::string controller_key) {
    RemoveControllerData(true);
    _controllerData = ControllerData::New(key_guide_type, std::move(controller_key));
}

void TitleWindow::SetOkCancel(const Ref<CustomButton>& ok, const Ref<CustomButton>& cancel) {
    _controllerData->SetUICommonButton(UICommonType::Decide, ok, &ok->object());
    _controllerData->SetUICommonButton(UICommonType::Cancel, cancel, &cancel->object());
}

void TitleWindow::SetMenu(Items items) {
    auto& data = *_controllerData;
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
        {this,
         [this, items] { items.at(size_t(_select_item_index))->Get<ControllerBase>()->SelectController(); }});
    data.AddOnControllerEvent({this, [this, items] { InitEnableCursor(items); }});
    data.AddOffControllerEvent({this, [this, items] { EnableCursor(items, _select_item_index, false); }});
}

}
