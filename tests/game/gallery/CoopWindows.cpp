/*
 * Shows the smaller windows of co-op play: room conditions, password entry, ticket purchase,
 * member icons, another player's details and the battle history. Most of them skip the menus: the
 * exhibit loads the tables and texts it needs, adds the window to the gallery, and calls
 * Initialize before Open. The history exhibit differs, because its page needs other players, a
 * team and past battles to exist first, and is then clicked through to the member list.
 */
#include "game/battle/ui/MultiPlayUserNameUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/multiplayer/menus/EventMultiCoopBuyPlayTicketPopup.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/MultiplayUserIcon.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/platform/TimeUtility.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

static const Exhibit conditions("coop-conditions", [](Gallery& gallery) {
    LoadTexts(gallery, {"Multiplay"});
    // Stored before the window is created, so that it opens with the kept values, 12000 and 0417,
    // already filled in.
    GameDataAccessor::instance()->system->multiplay_room_setting = {true, 12000, true, "0417"};
    auto& popup = gallery.AddWindow<MultiplayConditionSetting>(MultiplayConditionSetting::address);
    popup.Initialize(WindowInitDataBase());
    popup.Open();
    gallery.Take("kept");
    // Empties both fields in the open window, so the second picture shows the same settings
    // without a value.
    popup.terms_input_field->SetText("");
    popup.passward_input_field->SetText("");
    gallery.Take("none");
});

static const Exhibit password("coop-password", [](Gallery& gallery) {
    LoadTexts(gallery, {"Multiplay"});
    auto& popup = gallery.AddWindow<MultiplayInputPassward>(MultiplayInputPassward::address);
    popup.Initialize(WindowInitDataBase());
    popup.Open();
});

static const Exhibit tickets("coop-tickets", [](Gallery& gallery) {
    UseMasterContent({"ItemMaster", "EventStaminaMaster"});
    LoadTexts(gallery, {"EventQuestMenu", "Multiplay"});
    auto& popup = gallery.AddWindow<EventMultiCoopBuyPlayTicketPopup>("Multiplay/BuyPlayTicket");
    // Row 601 supplies the item and the numbers for the message. EventStaminaMaster must therefore
    // be loaded first, and the texts too, as the message is built before the window opens.
    const auto ticket = MasterDataAccessor::instance()->GetEventStaminaMasterData(601);
    popup.Initialize(
        {{},
         ticket->staminaItemId,
         ItemType(ticket->staminaItemType),
         1,
         3,
         LocalizeManager::instance()->GetLocalizedString(
             "EventQuestMenu", "STAMINA_MISSING", {ticket->consumeStoneNum, ticket->stoneRecoverNum})});
    popup.Open();
});

static const Exhibit member("coop-member-icon", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster"});
    gallery.Add<MultiplayUserIcon>("Multiplay/UserIcon").SetUserInfo(1002, true);
    gallery.Add<MultiplayUserIcon>("Multiplay/UserIcon").SetUserInfo(2001, false);
    // This icon never gets SetUserInfo, so it shows how an icon looks before a user is assigned.
    gallery.Add<MultiplayUserIcon>("Multiplay/UserIcon");
    // The name contains a text tag, as a player could type one, so the picture shows whether the
    // label prints the tag or obeys it. The player name in the next exhibit does the same.
    gallery.Add<MultiPlayUserNameUI>("MultiPlayUserNameUI").SetUserName("<size=90>はる");
    gallery.game.StepFrames(20);
});

static const Exhibit playerInfo("coop-player-info", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "HonourMaster"});
    LoadTexts(gallery, {LocalizeManager::FriendMenu, "Multiplay", "HonourName"});
    FriendUserInfoData player;
    player.name = "<size=90>サクラ";
    player.comment = "はじめたばかりです。いっしょに遊んでください！";
    player.favoriteStyleId = 2001;
    player.titleId = 1;
    player.rank = 12;
    player.combatPower = 18400;
    auto& popup = gallery.AddWindow<MultiplayFriendUserInfoPopup>(MultiplayFriendUserInfoPopup::address);
    // One popup serves all three pictures. The first entry spells out the pair type and the others
    // take theirs from it, so an entry put in front has to name the type as well.
    for (const auto& [name, status] : {std::pair("stranger", CoopMemberFriendStatus::UNRELATED),
                                       {"friend", CoopMemberFriendStatus::FRIEND},
                                       {"blocked", CoopMemberFriendStatus::BLOCK}}) {
        popup.Initialize({{}, player, status});
        // Later rounds fill the same window again, and Open is skipped while it already counts as
        // opening.
        if (!popup.IsOpening()) popup.Open();
        gallery.Take(name);
    }
});

// Creates another player for the history of co-op battles, and returns the user id.
static std::string Meet(Gallery& gallery, std::string name, int style) {
    auto& other = NewPlayer(gallery.game);
    other.info.userData.userName = std::move(name);
    // Replaces the whole list, so the other player owns one style, and the co-op data below uses
    // that same style.
    other.info.styleList = {{.styleId = style}};
    gallery.game.server.CompleteStyles(other);
    other.coop.styles = {{.styleId = style}};
    return other.userId;
}

static const Exhibit coopHistory("coop-history", [](Gallery& gallery) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "HonourMaster",
                      "MultiCoopQuestMaster", "MultiCoopRankIconMaster", "PlayerRankMaster"});
    const std::string sakura = Meet(gallery, "サクラ", 2001), ryo = Meet(gallery, "リョウ", 4001);
    auto& player = NewPlayer(gallery.game);
    player.info.userData.userName = "ハヤテ";
    const int64_t now = SystemUtility::GetUnixTime();
    // The history entries below point to this team by its name, "team", so the name has to match.
    // All three battles share the one team.
    player.coop.teams = {{"team", 60003, {{player.userId, 0}, {sakura, 0}, {ryo, 0}}, {}}};
    // Times are in milliseconds: 40 * 60000 is 40 minutes ago, 5 * 3600000 is 5 hours ago and 49 *
    // 3600000 is two days and one hour ago.
    player.coop.history = {{60003, 1, true, 95, now - 40 * 60000, "team"},
                           {60002, 0, false, 300, now - 5 * 3600000, "team"},
                           {60001, 3, true, 241, now - 49 * 3600000, "team"}};
    auto& page = gallery.AddWindow<MultiPlayUIQuestHistoryPopUp>(MultiPlayUIQuestHistoryPopUp::address);
    page.Open(0).Forget();
    // Open runs on its own after Forget, so the page must become active before its cells can be
    // used.
    REQUIRE(gallery.game.Until([&] { return page.IsActive(); }));
    gallery.game.StepFrames(20);
    gallery.Take("");
    gallery.game.fingers.Click(*page._scrollView->CellAt(0)->_button);
    // The click opens the member list inside the same page, which has its own active state to wait
    // for.
    REQUIRE(gallery.game.Until([&] { return page._members->IsActive(); }));
    gallery.game.StepFrames(20);
    gallery.Take("members");
});
