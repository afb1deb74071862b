#pragma once

#include "game/net/api/CommonRecords.h"
#include "game/ui/CustomScrollView.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class PopupScrollView;

// Lists what the player has just received, or the rewards of expired missions:
//
//     popup->SetCallback({this, &Missions::ShowNext});
//     popup->SetDatas(reply.addItemList, reply.presentList);
//     popup->Open();
class ItemReceiptPopup final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* CONTROLLER_NAME = "ItemReceiptPopup";

    Ref<Rect> _scrollFrame;
    // The height of the list.
    float _scrollHeight = 569;
    // The height of the list while warnings are shown below the list.
    float _presentScrollHeight = 476;
    Ref<CustomButton> _button, _backgroundButton;
    // Takes the player to where the received item is used. Hidden unless SetUse was called.
    Ref<CustomButton> _useButton;
    Ref<Label> _titleLabel, _bodyLabel;
    // Label 1 says that some items went to the present box, and label 2 that items expire there.
    Ref<Label> _warningLabel1, _warningLabel2;
    Ref<SceneObject> _warningObj1, _warningObj2, _warningSpace;
    Ref<PopupScrollView> _scrollView, _expired_scrollView;

    // Call this function once, before the first use.
    void Initialize(const WindowInitDataBase& data = {}) override;
    // The callback runs once, when the pop-up has closed.
    void SetCallback(Callback<> callback) { _callback = std::move(callback); }
    void SetDatas(const std::vector<ClientAPI::InsItemData>& rewards,
                  const std::vector<ItemData>& presents = {});
    void SetDatas(const std::vector<ClientAPI::ExpiredItem>& expired);
    // Shows the "use" button. When the player presses the button, `use` runs, and then the pop-up closes.
    void SetUse(Callback<> use);

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void FinishClose() override;
    void OnController() override;

private:
    void Show(PopupScrollView& list, CustomScrollView::Items items, bool warnings);
    // Scrolls up or down to the next position at which the list begins with a whole row.
    void MoveRow(int step);

    Callback<> _callback, _use;
};

}
