#pragma once

#include "game/ui/FilterPopup.h"
#include "game/ui/SortPopup.h"

namespace solvane {

class ControllerData;
class MenuPage;
class SortFilterButtons;

// The buttons by which the player sorts and filters a list. His choice is kept for all lists of the kind, so
// each kind derives its own, which says where:
//
//     order_ = Make<StyleListOrder>(*this, _buttons, Callback<>(this, &StyleMenuScene::ShowStyles));
//
//     _list->Set(StyleSort::InOrder(styles_));
class ListOrder : public Object {
public:
    // The callback runs when the list must be shown anew.
    ListOrder(MenuPage& page, Ref<SortFilterButtons> buttons, Callback<> changed);
    void Drive(ControllerData& data) const;
    // Also when a list of the kind elsewhere has changed the choice.
    void ShowChoice() const;

    // Below 0 when the first stands before the second, as in a dictionary: voiced and small kana count like
    // plain ones, unless all else is the same.
    static int CompareReadings(std::string_view first, std::string_view second);

protected:
    virtual int Sort() const = 0;
    virtual void SetSort(int sort) = 0;
    virtual bool& Ascending() const = 0;
    virtual std::vector<uint8_t>& Filter() const = 0;
    // The sort's name, as a key of the table "Menu".
    virtual std::string SortName(int sort) const = 0;
    // What can be chosen. The pop-ups' callbacks are set afterwards.
    virtual SortPopupInitData Sorts() const = 0;
    virtual FilterPopupInitData Filters() const = 0;

private:
    Task<> AskSort();
    Task<> AskFilter();
    void Change();

    Ref<MenuPage> page_;
    Ref<SortFilterButtons> buttons_;
    Callback<> changed_;
};

}
