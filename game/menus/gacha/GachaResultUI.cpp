/*
 * Shows the outcome of a draw until the OK button or a call to Close leads back. Setup loads the
 * texts, Show fills the page from the result, and IgnoreHastyPresses then keeps input locked for a
 * while once the page is visible. OnCreate remembers the list's position, which each Show uses as
 * its base, so it must have run before the first Show.
 */
#include "game/menus/gacha/GachaResultUI.h"

#include "engine/ui/Canvas.h"
#include "game/input/ControllerData.h"
#include "game/input/InputDebounce.h"

namespace solvane {

void GachaResultUI::OnCreate() {
    _gacha_result_ok_button->AddClickEvent({this, [this] {
                                                if (!IsBusy()) GoBack();
                                            }});
    _gacha_item_list->chosen = {this, &GachaResultUI::ShowStyle};
    list_place_ = Rect::Of(_gacha_item_list->object())->position;
}

void GachaResultUI::GoBack() {
    closed();
    MenuPage::GoBack();
}

void GachaResultUI::ShowStyle(const GachaResultData::StyleResultData& drawn) {
    RunExclusive([&] { return VisitStyleDetail(drawn.style_id); });
}

Task<> GachaResultUI::Setup() { return Prepare(KeyGuideType::GachaResult, {"GachaMenu"}); }

void GachaResultUI::Show(const GachaResultData& result, const GachaInfo& gacha, int before) {
    object().SetActive(true);
    _animationPlayer->SetLastFrame("In");
    const auto& styles = result.gacha_style_result_data_list;
    // If there are too few styles to fill a row, centre the list.
    const int missing = std::max(_gacha_item_list->_columns - int(styles.size()), 0);
    const glm::vec2 cell = Rect::Of(_gacha_item_list->_cellTemplate->Prototype())->ActualSize();
    // The offset is added to list_place_, not to the current position, so repeated calls don't add
    // up. With 5 columns and 2 styles, missing is 3 and the list moves by 1.5 cell widths and half
    // a cell height; a full row stays in place.
    Rect::Of(_gacha_item_list->object())->position =
        list_place_ + glm::vec2(float(missing) * cell.x, missing > 0 ? -cell.y : 0) / 2.0f;
    _gacha_item_list->Set(styles);
    _gacha_item_list->MoveCursor(0);
    const auto texts = LocalizeManager::instance();
    _exchange_point->SetActive(gacha.trade_point > 0);
    _before_exchange_point_num_label->text = texts->ToStringInteger(before);
    _after_exchange_point_num_label->text = texts->ToStringInteger(gacha.trade_point);
    // A tutorial gacha leaves the gem and ticket counts untouched.
    if (!gacha.IsTutorial()) _use_item_info->UpdateUseItemInfo(gacha);
}

Task<> GachaResultUI::IgnoreHastyPresses() {
    // The lock lives as long as this coroutine, so input returns only after the loop has ended and
    // the group is interactable again.
    const auto lock = CustomButton::LockInput(this);
    InputDebounce debounce(InputDebounce::Patience::Unlimited);
    while (!debounce.IsOver()) {
        // As in windows, the buttons look disabled if presses are ignored for longer than usual.
        object().GetOrAdd<CanvasGroup>().interactable = !debounce.IsProlonged();
        co_await NextFrame();
    }
    object().GetOrAdd<CanvasGroup>().interactable = true;
}

void GachaResultUI::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::Cancel, _gacha_result_ok_button);
    data.SetUICommonButton(Type::Decide, _draw_again_button);
    data.SetUICommonAction(Type::West, {this, [this] {
                                            if (const auto drawn = _gacha_item_list->Current())
                                                ShowStyle(*drawn);
                                        }});
    data.SetUICommonButton(Type::RightStickPress, _use_item_info->_gem_shop_button);
}

}
