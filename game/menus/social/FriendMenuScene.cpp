/*
 * Runs the friend menu, with tabs for friends, requests in both directions, search,
 * recommendations and blocked players. `ShowTab` sets `_tab` and gets the players for it, and
 * `ShowPlayers` puts them into the list; `_tab` also decides which texts, keys and actions apply.
 * Actions on players send a request and then show the tab again, so the list isn't edited in
 * place. `Search` differs: it puts its result straight into the list.
 */
#include "game/menus/social/FriendMenuScene.h"

#include "engine/ui/TextInput.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/FriendAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/FriendCommonResultPopup.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/Toast.h"

namespace solvane {
namespace {

using Tab = FriendMenuScene::Tab;

struct TabLook {
    const char *name, *notice, *none;
    KeyGuideType guide;
};
const TabLook& LookOf(Tab tab) {
    // Indexed by the value of `Tab`, so the rows must follow the order of that enum, and each tab
    // of the tab bar needs one. The index isn't checked.
    static constexpr TabLook looks[] = {
        {"FRIEND", "NOTICE_FRIEND", "NONE_FRIEND", KeyGuideType::Friend},
        {"AWAIT_APPROVAL", "NOTICE_AWAIT_APPROVAL", "NONE_AWAIT_APPROVAL",
         KeyGuideType::Firiend_AwaitApproval},
        {"REQUEST", "NOTICE_REQUEST", "NONE_REQUEST", KeyGuideType::Firiend_Request},
        {"SEARCH", "NOTICE_SEARCH", "NONE_SEARCH", KeyGuideType::Firiend_Search},
        {"RECOMMEND", "NOTICE_RECOMMEND", "NONE_RECOMMEND", KeyGuideType::Firiend_Recommend},
        {"BLOCKED", "NOTICE_BLOCKED", "NONE_BLOCKED", KeyGuideType::Firiend_Block}};
    return looks[int(tab)];
}

// Converts the data of players who aren't friends. Only friends send greetings, so `sendGreeting` and
// `receiveGreeting` stay false.
std::vector<FriendUserInfoData> Players(const std::vector<ClientAPI::FriendUserData>& users) {
    std::vector<FriendUserInfoData> players;
    for (const auto& user : users)
        players.push_back({user});
    return players;
}

bool IsAnybody(const FriendUserInfoData&) { return true; }
// Tells whether `Greet` has something to do for this friend: a greeting to receive, or one that
// hasn't been sent yet. The result is false only if a greeting was sent and none is waiting.
bool CanGreet(const FriendUserInfoData& user) { return user.receiveGreeting || !user.sendGreeting; }

std::vector<int64_t> CodesOf(const std::vector<FriendUserInfoData>& players,
                             bool (*wanted)(const FriendUserInfoData&)) {
    std::vector<int64_t> codes;
    for (const FriendUserInfoData& player : players)
        if (wanted(player)) codes.push_back(player.friendCode);
    return codes;
}

}

Task<> FriendMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Friend, {LocalizeManager::FriendMenu, "HonourName"});
    BindButtons();
    co_await ShowTab(Tab::List);
    Open();
}

void FriendMenuScene::BindButtons() {
    std::vector<std::string> names;
    for (int tab = 0; tab < _tab_bar->GetTabCount(); ++tab)
        names.push_back(Text(LookOf(Tab(tab)).name));
    _tab_bar->SetTextList(names);
    // Comes before the callback is registered, because `Begin` shows the first tab itself and
    // waits for it before opening the menu.
    _tab_bar->Select(int(Tab::List));
    _tab_bar->SetCallback({this, [this](int tab) { RunExclusive([&] { return ChangeTab(Tab(tab)); }); }});
    _list->id = [](const FriendInfoInitData& player) { return player.infoData.friendCode; };
    _list->chosen = {this,
                     [this](const FriendInfoInitData& player) { RunExclusive([&] { return Use(player); }); }};
    _all_button->AddClickEvent({this, [this] { RunExclusive([this] { return UseAll(); }); }});
    _search_button->AddClickEvent({this, [this] { RunExclusive([this] { return Search(); }); }});
    // The call with an empty text below applies the same rule at the start, so the search button
    // is disabled until something is typed.
    const auto typed = [this](const std::string& code) { _search_button->interactable = !code.empty(); };
    _code_field->changed.Add({this, typed});
    typed("");
}

void FriendMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetTabs(_tab_bar);
    data.ChangeKeyGuide(LookOf(_tab).guide);
    // Binds a key to a button of the row that has the cursor.
    const auto bind = [&](Type type, const Ref<CustomButton>& (*button)(const FriendUserInfoCell&)) {
        // The cell is looked up at each key press and not when the key is bound, because the
        // cursor moves in between. If there is no cell at the cursor, the key does nothing. The
        // cast relies on the list's cells being of type `FriendUserInfoCell`.
        data.SetUICommonAction(
            type, {this, [this, button] {
                       if (const auto cell = _list->CellAt(_list->CursorIndex()))
                           button(static_cast<const FriendUserInfoCell&>(*cell))->ClickEventController();
                   }});
    };
    bind(Type::North, [](auto& cell) -> auto& { return cell._style_icon->Button(); });
    if (_tab == Tab::AwaitApproval) bind(Type::West, [](auto& cell) -> auto& { return cell._refuse_button; });
    if (_tab == Tab::Search) data.SetUICommonAction(Type::West, {_code_field.Get(), &TextInput::OnSubmit});
}

// Showing the tabs

Task<> FriendMenuScene::ChangeTab(Tab tab) {
    co_await ShowTab(tab);
    _list->MoveCursor(0);
    // `SetupController` chooses the key guide and the bindings by `_tab`, so this has to follow
    // `ShowTab`.
    SetController();
}

Task<> FriendMenuScene::ShowTab(Tab tab) {
    QueueBackPresses();
    // Set before any request, because the methods that show the reply read it.
    _tab = tab;
    _search->SetActive(tab == Tab::Search);
    if (tab == Tab::Search) {
        // The search tab starts empty and requests nothing until the player searches. Showing it
        // again, as `Apply` does, also removes the previous result.
        ShowPlayers({});
    } else if (tab == Tab::Recommend) {
        const auto reply = co_await Fetch<ClientAPI::FriendRecommendAPI>();
        ShowPlayers(reply ? Players(reply->reccomendedList) : std::vector<FriendUserInfoData>());
    } else {
        co_await ShowFriends();
    }
}

Task<> FriendMenuScene::ShowFriends() {
    // One reply holds the players for four tabs, so the badge for waiting requests is updated
    // whichever of them is shown. Without a reply, the list is emptied and the badge stays as it
    // was.
    const auto reply = co_await Fetch<ClientAPI::FriendListAPI>();
    if (!reply) co_return ShowPlayers({});
    const int waiting = int(reply->approvalList.size());
    const BadgeData badge = {._count = waiting, ._active = waiting > 0};
    _tab_bar->SetBadge(int(Tab::AwaitApproval), &badge);
    ShowPlayers(_tab == Tab::List            ? reply->friendList
                : _tab == Tab::AwaitApproval ? Players(reply->approvalList)
                : _tab == Tab::Request       ? Players(reply->applyList)
                                             : Players(reply->blockList));
}

void FriendMenuScene::ShowPlayers(const std::vector<FriendUserInfoData>& players) {
    std::vector<FriendInfoInitData> shown;
    for (const FriendUserInfoData& player : players)
        shown.push_back({.tab = _tab,
                         .infoData = player,
                         .refused = {this,
                                     [this](const FriendUserInfoData& user) {
                                         RunExclusive([&] { return Refuse(user); });
                                     }},
                         .on_icon_pressed = {this, [this](const FriendUserInfoData& user) {
                                                 RunExclusive([&] { return Manage(user); });
                                             }}});
    // Must come before `Notice`, which counts the players in the list on some tabs.
    _list->Set(std::move(shown));
    _none_label->text = Text(LookOf(_tab).none);
    _notice_label->text = Notice();
    const bool is_greeting = _tab == Tab::List;
    _all_button->object().SetActive(is_greeting || _tab == Tab::AwaitApproval);
    // On the friends' tab, at least one friend must have a greeting to receive or to be sent; for
    // approvals, any player will do. An empty list disables the button in both cases.
    _all_button->interactable = std::ranges::any_of(players, is_greeting ? &CanGreet : &IsAnybody);
    _all_label->text = Text(is_greeting ? "GREETING_ALL" : "APPROVAL_ALL");
}

std::string FriendMenuScene::Notice() const {
    const auto texts = LocalizeManager::instance();
    // The number depends on the tab: friend points, the player's own friend code, or how many
    // players are listed. The friend code is an identifier and not an amount, so it is printed
    // below as bare digits.
    const int64_t number = _tab == Tab::List     ? SystemUtility::GetItemNum(GameDefine::ITEM_FRIEND_POINT)
                           : _tab == Tab::Search ? GameDataAccessor::instance()->system->user.friend_code
                                                 : int64_t(_list->Items().size());
    return texts->GetLocalizedString(
        LocalizeManager::FriendMenu, LookOf(_tab).notice,
        {_tab == Tab::Search ? std::to_string(number) : texts->ToStringInteger(number)});
}

// Actions for a player in the list

Task<> FriendMenuScene::Use(FriendInfoInitData chosen) {
    const int64_t code = chosen.infoData.friendCode;
    switch (_tab) {
    case Tab::List:
        return Greet({chosen.infoData});
    case Tab::AwaitApproval:
        return Change<ClientAPI::FriendApprovalAPI>("FRIEND_APPROVAL", std::vector{code});
    case Tab::Request:
        return Change<ClientAPI::FriendUnApplyAPI>("CANCEL_REQUEST", code);
    case Tab::Block:
        return Change<ClientAPI::FriendUnblockAPI>("BLOCK_RELEASE", code);
    // The search and recommendation tabs end up here, as their players can be asked to become
    // friends.
    default:
        return Apply(code);
    }
}

// Shows the tab again whether or not the request succeeded. `codes` is a single code or a list, as
// the API requires, and is taken by value because the task can outlive the caller's local
// variables.
template <class Api, class Codes> Task<> FriendMenuScene::Change(const char* title, Codes codes) {
    co_await ChangeFriendship<Api>(title, std::move(codes));
    co_await ShowTab(_tab);
}

Task<> FriendMenuScene::Refuse(FriendUserInfoData user) {
    return Change<ClientAPI::FriendDenialAPI>("REFUSE", std::vector{user.friendCode});
}

Task<> FriendMenuScene::Apply(int64_t code) {
    co_await ApplyToFriend(code);
    co_await ShowTab(_tab);
}

Task<> FriendMenuScene::UseAll() {
    std::vector<FriendUserInfoData> players;
    for (const FriendInfoInitData& player : _list->Items())
        players.push_back(player.infoData);
    if (_tab == Tab::List) return Greet(std::move(players));
    // `ShowPlayers` hides the button on the remaining tabs, so this is `AwaitApproval`.
    return Change<ClientAPI::FriendApprovalAPI>("FRIEND_APPROVAL", CodesOf(players, &IsAnybody));
}

// Receives the greetings that these friends have sent, and greets those who haven't been greeted yet.
Task<> FriendMenuScene::Greet(std::vector<FriendUserInfoData> friends) {
    // A friend can be in both lists. Say A has sent a greeting and hasn't been greeted, B just
    // hasn't been greeted, and C was greeted and has sent nothing: then `received` holds A, and
    // `sent` holds A and B. For C alone, no request is made and the tab is only shown again.
    const auto received = CodesOf(friends, [](auto& user) { return user.receiveGreeting; });
    const auto sent = CodesOf(friends, [](auto& user) { return !user.sendGreeting; });
    int64_t points = 0;
    // The member template `Change` hides the function of the same name, hence the `solvane::`. A
    // request that fails adds no points and doesn't stop the other one.
    if (!received.empty())
        if (const auto reply = co_await solvane::Change<ClientAPI::FriendReceiveGreetingAPI>(received))
            points += reply->friendPoint.itemNum;
    if (!sent.empty())
        if (const auto reply = co_await solvane::Change<ClientAPI::FriendSendGreetingAPI>(sent))
            points += reply->friendPoint.itemNum;
    // Both requests share one message: 10 points for receiving and 20 for sending are shown as 30.
    if (points > 0)
        ToastManager::instance()->Show(
            ToastType::Normal,
            std::make_shared<ToastData>(LocalizeManager::instance()->GetLocalizedString(
                                            LocalizeManager::FriendMenu, "GREETING_POINTS", {points}),
                                        "GREETING_POINTS"));
    co_await ShowTab(_tab);
}

Task<> FriendMenuScene::Search() {
    // `atoll` stops at the first character that doesn't belong to the number, and gives 0 if the
    // text doesn't start with one.
    const int64_t code = std::atoll(_code_field->Text().c_str());
    const auto reply = co_await ChangeFriendship<ClientAPI::FriendFindAPI>("SEARCH", code);
    // Doesn't go through `ShowTab`, which would empty the list on this tab. Without a reply, the
    // list is emptied.
    ShowPlayers(reply ? Players({reply->friendUserData}) : std::vector<FriendUserInfoData>());
}

// Shows another player's comment, with buttons to block the player or end the friendship.
Task<> FriendMenuScene::Manage(FriendUserInfoData user) {
    CommonWindowInitData window;
    window._titleText = user.name;
    window._bodyText = FriendUserInfoCell::CommentOf(user);
    // The comment comes from another player, so any markup in it is to appear as it was typed.
    window._parsesMarkup = false;
    window._button1Parameter._key = "CLOSE";
    // Give both buttons keys other than Decide, so that one press too many doesn't block a friend.
    window._controller_button2 = ControllerData::UICommonType::West;
    window._controller_button3 = ControllerData::UICommonType::North;
    window._button2Parameter._tableName = window._button3Parameter._tableName = LocalizeManager::FriendMenu;
    window._button2Parameter._key = "BLOCK";
    window._button2Parameter._enable = _tab != Tab::Block;
    window._button3Parameter._key = "FRIEND_RELEASE";
    window._button3Parameter._enable = _tab == Tab::List;
    const Choice choice = co_await UIManager::instance()->Ask(std::move(window));
    // `Ok` stands for the second button and `Other` for the third, so at most one of the two
    // requests is sent. If the player declines the confirmation, nothing is sent and the list
    // stays as it is.
    if (choice == Choice::Ok && co_await Confirm("CONFIRM_BLOCK"))
        co_await Change<ClientAPI::FriendBlockAPI>("BLOCK", user.friendCode);
    if (choice == Choice::Other && co_await Confirm("CONFIRM_FRIEND_RELEASE"))
        co_await Change<ClientAPI::FriendUnfriendAPI>("FRIEND_RELEASE", user.friendCode);
}
}
