/*
 * Lets the player sort and filter the lists of a menu page, and orders names written in kana. A
 * click on a button either flips the direction at once or opens a pop-up through the page's
 * RunExclusive. A choice that differs from the stored one is written through the derived class's
 * virtual methods, and Change then updates the buttons, runs the owner's callback and scrolls the
 * lists.
 */
#include "game/ui/ListOrder.h"

#include "engine/core/Text.h"
#include "game/core/MenuPage.h"
#include "game/input/ControllerData.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemList.h"
#include "game/ui/SortFilterButtons.h"

namespace solvane {

// Replaces each kana found in `marked` by the one at the same index in `plain`, so が becomes か and
// っ becomes つ. Characters outside `marked`, such as katakana, stay as they are.
static std::u32string PlainKana(std::string_view reading) {
    static constexpr std::u32string_view
        marked = U"ぁぃぅぇぉがぎぐげござじずぜぞだぢっづでどばぱびぴぶぷべぺぼぽゃゅょゎゔ",
        plain = U"あいうえおかきくけこさしすせそたちつつてとははひひふふへへほほやゆよわう";
    static_assert(marked.size() == plain.size());
    std::u32string text = Decode(reading);
    for (char32_t& kana : text)
        if (const size_t at = marked.find(kana); at != marked.npos) kana = plain[at];
    return text;
}

int ListOrder::CompareReadings(std::string_view first, std::string_view second) {
    if (first == second) return 0;
    const int order = PlainKana(first).compare(PlainKana(second));
    // かき and がき are equal as plain kana, so the original bytes decide, and か comes first because
    // its code is lower. Only identical strings give 0.
    return order != 0 ? order : first.compare(second);
}

ListOrder::ListOrder(MenuPage& page, Ref<SortFilterButtons> buttons, Callback<> changed)
    : page_(&page), buttons_(std::move(buttons)), changed_(std::move(changed)) {
    buttons_->AddSortButtonClickEvent({this, [this] { page_->RunExclusive([this] { return AskSort(); }); }});
    buttons_->AddFilterButtonClickEvent(
        {this, [this] { page_->RunExclusive([this] { return AskFilter(); }); }});
    buttons_->AddSortAscAndDesButtonClickEvent({this, [this] {
                                                    Ascending() = !Ascending();
                                                    Change();
                                                }});
}

void ListOrder::BindInputs(ControllerData& data) const {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::Sort, buttons_->GetSortButton());
    data.SetUICommonButton(Type::Filter, buttons_->GetFilterButton());
    data.SetUICommonButton(Type::RightStickPress, buttons_->GetSortAscAndDesButton());
}

void ListOrder::ShowChoice() const {
    buttons_->SetSort(SortName(Sort()));
    buttons_->SetAscAndDes(Ascending());
    // The filter counts as set if at least one bit is 1, so an empty vector counts as no filter.
    buttons_->SetFilter(std::ranges::any_of(Filter(), [](uint8_t byte) { return byte != 0; }));
}

void ListOrder::Change() {
    ShowChoice();
    changed_();
    // Scroll each list back to its top, unless the cursor of the gamepad or keyboard is on one of its items.
    const bool shows_cursor = SolvaneActionsAssessor::instance()->ShowsCursor();
    for (const auto& list : page_->object().GetAllInChildren<ItemListBase>())
        if (!shows_cursor || list->CursorIndex() < 0) list->_scroller->SetScrollPosition(0);
}

Task<> ListOrder::AskSort() {
    const TaskSource<int> chosen;
    SortPopupInitData choices = SortPopupData();
    choices._onEndEvent = [chosen](int sort) { chosen.SetResult(sort); };
    const auto popup = co_await CreatePopup<SortPopup>("UI/SortPopup", page_->_popups, std::move(choices));
    co_await popup->Ask();
    const int sort = co_await chosen.task();
    // If the same order is chosen again, the lists keep their contents and scroll position.
    if (sort == Sort()) co_return;
    SetSort(sort);
    Change();
}

Task<> ListOrder::AskFilter() {
    const TaskSource<std::vector<bool>> chosen;
    FilterPopupInitData choices = FilterPopupData();
    choices._bitArray = SystemUtility::BytesToBitArray(Filter());
    choices._onEndEvent = [chosen](const std::vector<bool>& bits) { chosen.SetResult(bits); };
    const auto popup =
        co_await CreatePopup<FilterPopup>("UI/FilterPopup", page_->_popups, std::move(choices));
    co_await popup->Ask();
    // The pop-up works with one bool per bit but the filter is stored as bytes, so the choice is
    // converted back before it is compared.
    const std::vector<uint8_t> bytes = SystemUtility::BitArrayToBytes(co_await chosen.task());
    if (bytes == Filter()) co_return;
    Filter() = bytes;
    Change();
}

}
