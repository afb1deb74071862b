#pragma once

#include "game/net/api/PlayerRecords.h"
#include "game/ui/ItemList.h"

namespace solvane {

class FriendUserInfoCell;
class StyleIcon;
class TitleIcon;

// The data of another player that friend lists and similar screens show.
using FriendUserInfoData = ClientAPI::FriendData;

// The list that another player is in. It decides which action the cell's button offers.
enum class FriendTab : int { None = -1, List, AwaitApproval, Request, Search, Recommend, Block };

struct FriendInfoInitData {
    FriendTab tab = FriendTab::None;
    FriendUserInfoData infoData;
    // Called when the cell's button is pressed. In a list, use the list's callback `chosen` instead.
    Callback<FriendUserInfoCell&> callback;
    // Called when the player refuses a friend request.
    Callback<const FriendUserInfoData&> refused;
    // Called when the character icon in this cell is pressed.
    Callback<const FriendUserInfoData&> on_icon_pressed;
};

// Shows another player, as a cell of a list or on its own. Without a list, use the cell like this:
//
//     cell->Initialize({.tab = FriendTab::Search, .infoData = user, .callback = {this, &UserPage::Apply}});
class FriendUserInfoCell final : public ItemCell<FriendInfoInitData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<TitleIcon> _title_icon;
    Ref<Label> _name_label, _rank_num_label, _strength_num_label, _comment_label, _last_login_label;
    // The label on `_button`. For `FriendTab::None` the button is hidden.
    Ref<Label> _button_label;
    // Refuses a friend request. Shown beside `_button` for `FriendTab::AwaitApproval`.
    Ref<CustomButton> _refuse_button;

    void Initialize(const FriendInfoInitData& data);
    void Show(const FriendInfoInitData& data) override { Initialize(data); }
    void SetStyleIconButtonEnabled(bool enabled);
    const FriendInfoInitData& Data() const { return _data; }

    // The id of the user's favourite character style. If the user has chosen none, the id of the local
    // player's first style.
    static int StyleOf(const FriendUserInfoData& user);
    // The user's comment, or a default text if it is blank.
    static std::string CommentOf(const FriendUserInfoData& user);

protected:
    void OnCreate() override;

private:
    void ShowButton();

    FriendInfoInitData _data;
};

}
