#pragma once

#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// The buttons above a list that can be sorted and filtered. The list's owner decides what they do.
class SortFilterButtons final : public Behaviour {
public:
    Ref<CustomButton> _sortButton, _filterButton, _sortAscAndDesButton;
    Ref<CustomRichText> _sortButtonLabel, _filterButtonLabel;
    std::string _filterOffSpriteName = "Common_TabBtn_White_Tex76";
    std::string _filterOnSpriteName = "Common_TabBtn_Dark_Tex76";
    Color _filterOffColor = {0, 0, 0, 1};
    Color _filterOnColor = {0, 0, 0, 1};
    std::string _ascSpriteName = "Common_Btn_Rise";
    std::string _desSpriteName = "Common_Btn_Fall";

    void AddSortButtonClickEvent(Callback<> event) { _sortButton->AddClickEvent(std::move(event)); }
    void RemoveSortButtonClickEvent(const Callback<>& event) { _sortButton->RemoveClickEvent(event); }
    void AddFilterButtonClickEvent(Callback<> event) { _filterButton->AddClickEvent(std::move(event)); }
    void RemoveFilterButtonClickEvent(const Callback<>& event) { _filterButton->RemoveClickEvent(event); }
    void AddSortAscAndDesButtonClickEvent(Callback<> event) {
        _sortAscAndDesButton->AddClickEvent(std::move(event));
    }
    void RemoveSortAscAndDesButtonClickEvent(const Callback<>& event) {
        _sortAscAndDesButton->RemoveClickEvent(event);
    }

    // Shows the name of the sort order. `inKey` is a key of the table "Menu".
    void SetSort(const std::string& inKey);
    void SetAscAndDes(bool inIsAsc);
    void SetFilter(bool inIsFilter);
    const Ref<CustomButton>& GetSortButton() const { return _sortButton; }
    const Ref<CustomButton>& GetFilterButton() const { return _filterButton; }
    const Ref<CustomButton>& GetSortAscAndDesButton() const { return _sortAscAndDesButton; }
};

}
