#pragma once

#include "game/net/api/PlayerRecords.h"
#include "game/ui/ItemList.h"

namespace solvane {

class FriendUserInfoCell;
class StyleIcon;
class TitleIcon;

// Another player, as screens show him.
using FriendUserInfoData = ClientAPI::FriendData;

// What somebody is to the player, and so what he can do with him.
enum class FriendTab : int { None = -1, List, AwaitApproval, Request, Search, Recommend, Block };

struct FriendInfoInitData {
    FriendTab tab = FriendTab::None;
    FriendUserInfoData infoData;
    // The tab's button was pressed. Lists have their own `chosen` for that.
    Callback<FriendUserInfoCell&> callback;
    // The player doesn't want him.
    Callback<const FriendUserInfoData&> refused;
    // The picture of his style was pressed.
    Callback<const FriendUserInfoData&> pictured;
};

// A player in a list or by himself:
//
//     cell->Initialize({FriendTab::Recommend, sharer, {this, &ArenaFieldShareTop::Befriend}});
class FriendUserInfoCell final : public ItemCell<FriendInfoInitData> {
public:
    Ref<StyleIcon> _style_icon;
    Ref<TitleIcon> _title_icon;
    Ref<Label> _name_label, _rank_num_label, _strength_num_label, _comment_label, _last_login_label;
    // On the tab's button; there is none without a tab.
    Ref<Label> _button_label;
    // Beside it, for those who wait for an answer.
    Ref<CustomButton> _refuse_button;

    void Initialize(const FriendInfoInitData& data);
    void Show(const FriendInfoInitData& data) override { Initialize(data); }
    void SetStyleIconButtonEnabled(bool enabled);
    const FriendInfoInitData& Data() const { return _data; }

    // Those without a favourite style are shown with the first of the player's own.
    static int StyleOf(const FriendUserInfoData& user);
    // Those who have written nothing say something all the same.
    static std::string CommentOf(const FriendUserInfoData& user);

protected:
    void OnCreate() override;

private:
    void ShowButton();

    FriendInfoInitData _data;
};

}
