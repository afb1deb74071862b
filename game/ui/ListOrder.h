#pragma once

#include "game/ui/FilterPopup.h"
#include "game/ui/SortPopup.h"

namespace solvane {

class ControllerData;
class MenuPage;
class SortFilterButtons;

// Connects a list with the buttons that sort and filter it. All lists of one kind share the player's choice.
// Each kind has a derived class, which says where the choice is stored. A menu uses such a class like this:
//
//     order_ = Make<StyleListOrder>(*this, _buttons, Callback<>(this, &StyleMenuScene::ShowStyles));
//
//     _list->Set(StyleSort::InOrder(styles_));
class ListOrder : public Object {
public:
    // The callback runs when the list must be filled again.
    ListOrder(MenuPage& page, Ref<SortFilterButtons> buttons, Callback<> changed);
    void BindInputs(ControllerData& data) const;
    // Shows the player's choice on the buttons. Call it also when another list of the same kind may have
    // changed the choice.
    void ShowChoice() const;

    // Compares two names in kana, in the order of a Japanese dictionary. Returns a value below 0 if the first
    // comes before the second. Voiced and small kana count like plain ones, unless all else is the same.
    static int CompareReadings(std::string_view first, std::string_view second);

protected:
    virtual int Sort() const = 0;
    virtual void SetSort(int sort) = 0;
    virtual bool& Ascending() const = 0;
    virtual std::vector<uint8_t>& Filter() const = 0;
    // Returns the key of the sort order's name in the text table "Menu".
    virtual std::string SortName(int sort) const = 0;
    // The contents of the pop-ups for sorting and filtering. ListOrder sets their callbacks.
    virtual SortPopupInitData SortPopupData() const = 0;
    virtual FilterPopupInitData FilterPopupData() const = 0;

private:
    Task<> AskSort();
    Task<> AskFilter();
    void Change();

    Ref<MenuPage> page_;
    Ref<SortFilterButtons> buttons_;
    Callback<> changed_;
};

}
