#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/FriendUserInfoCell.h"

namespace engine {
class TextInput;
}

namespace solvane {

class CommonTabBar;

// The menu of friends, with tabs for requests, search, and recommended and blocked players.
class FriendMenuScene final : public MenuSceneBase {
public:
    using Tab = FriendTab;

    Ref<CommonTabBar> _tab_bar;
    Ref<ItemList<FriendInfoInitData>> _list;
    Ref<Label> _notice_label, _none_label;
    // Depending on the tab, greets all friends or accepts all requests for friendship.
    Ref<CustomButton> _all_button;
    Ref<Label> _all_label;
    // Shown only on the search tab.
    Ref<SceneObject> _search;
    Ref<TextInput> _code_field;
    Ref<CustomButton> _search_button;

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;

private:
    void BindButtons();
    Task<> ChangeTab(Tab tab);
    Task<> ShowTab(Tab tab);
    Task<> ShowFriends();
    void ShowPlayers(const std::vector<FriendUserInfoData>& players);
    std::string Notice() const;

    Task<> Use(FriendInfoInitData chosen);
    Task<> Greet(std::vector<FriendUserInfoData> friends);
    Task<> Refuse(FriendUserInfoData user);
    template <class Api, class Codes> Task<> Change(const char* title, Codes codes);
    Task<> Apply(int64_t code);
    Task<> Manage(FriendUserInfoData user);
    Task<> UseAll();
    Task<> Search();

    Tab _tab = Tab::List;
};

}
