/*
 * Builds the co-op lobby as one scene with four pages: the top page, the stage choice, the stage
 * information with the rooms, and the team page. Each page function calls Page, which makes a
 * hidden menu area with the page's component, and then fills the area and stores the widgets in
 * the component's fields. MultiCoopScene holds pointers to all four pages, and the builder at the
 * end follows them to hand out one shared back button, tips button and popup area. The pages must
 * therefore exist before that step.
 */
#include "content/ui/CoopLobby.h"
#include "content/ui/EventMarathon.h"
#include "content/ui/StyleParts.h"
#include "game/input/PageCursor.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/lobby/StageRewards.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/ui/BannerList.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/TipsButton.h"

using namespace solvane;
using namespace solvane::parts;

namespace {

// Makes an empty page that starts hidden and knows its lobby. The widgets that the caller adds
// afterwards are therefore built under an inactive object. Screen must be a component whose scene
// field can point to the lobby.
template <class Screen> Screen& Page(MultiCoopScene& lobby, const char* name) {
    SceneObject& page = MenuArea(lobby).object();
    page.name = name;
    auto& screen = page.Add<Screen>();
    screen.scene = &lobby;
    page.SetActive(false);
    return screen;
}

void MenuTop(MultiCoopScene& lobby) {
    auto& top = Page<MenuTopMain>(lobby, "MenuTop");
    lobby.menu_top_main = &top;
    constexpr float side = 64, gap = 24, head = 130, info_width = 680, appeal_height = 294;
    constexpr float banner_scale = 0.8f;
    // At 0.8 of its size the banner is 672 by 224. The play buttons get what is left of that
    // height, 224 - 24 - 76 = 124, and foot lies 248 above coopBottom, so the large picture ends
    // one gap above the banner.
    constexpr glm::vec2 banner = glm::vec2(840, 280) * banner_scale;
    // The two rows of buttons and the gap between the rows are as high as the banner beside them.
    constexpr float others_height = 76, play_height = banner.y - gap - others_height,
                    foot = coopBottom + banner.y + gap;
    const auto picture = [&](const char* name) {
        auto& image = ui::Fill(top, name, Color(1));
        image.radius = theme.radius;
        image.fit = PictureFit::Cover;
        image.hittable = false;
        return &image;
    };
    top.top_image = picture("Characters");
    Rect::Of(top.top_image->object())->Fill(side, head, side + info_width + gap, foot);
    top.appeal_image = picture("Appeal");
    Rect::Of(top.appeal_image->object())->AnchorAt({1, 1}, {1, 1}, {-side, -head}).size = {info_width,
                                                                                           appeal_height};
    top.time_text = &ui::Text(top, "Time", "", {.size = theme.small, .horizontal = Align::End});
    top.time_text->plate = theme.plate;
    // The right edge is 792 from the side of the page, 24 further in than that of the large
    // picture, so the time lies on the picture's lower right corner.
    Rect::Of(top.time_text->object())
        ->AnchorAt({1, 0}, {1, 0}, {-side - info_width - 2 * gap, foot + 10})
        .size = {520, 40};

    auto& info = ui::Panel(top, "Info", {info_width, 0});
    info.color = coopPlate;
    // The panel's lower edge is level with that of the large picture, on screens of any height.
    Rect& info_place = Rect::Of(info.object())->Fill(0, head + appeal_height + gap, 0, foot);
    // Fill stretches the panel both ways. Moving the left anchor and the pivot to the right edge
    // keeps the stretch in height but fixes the width, so size.x is then the real width and
    // position.x the distance from the right edge.
    info_place.anchorMin.x = info_place.pivot.x = 1;
    info_place.position.x = -side;
    info_place.size.x = info_width;
    auto& rows = ui::Column(info, "Rows", {.spacing = 12, .padding = {24, 16}, .stretch = true});
    auto& points = ui::Row(rows, "Points", {.spacing = 14});
    ui::Sized(points, {-1, 56});
    top.shop_point_item_icon = &ui::Picture(points, "Icon", {52, 52});
    top.shop_point_item_icon->color = Color(1);
    ui::Sized(LobbyText(points, "EVENT_POINTS", {.size = theme.small, .color = theme.faint}), {-1, 40}, 1);
    top.shop_point_text =
        &ui::Text(points, "Count", "", {.size = theme.subheading, .weight = FontWeight::Bold});
    LobbyText(rows, "REWARDS", {.size = theme.small, .color = theme.faint});
    top.rewards = &Rewards(rows, 4, 144);

    auto& banners = AuthoredTemplate::Find("UI/Common/BannerList")->Instantiate(top.object());
    banners.transform.SetLocalScale({banner_scale, banner_scale, 1});
    auto& list = banners.Add<EventBannerListCtrl>();
    list._bannerList = &banners.GetRequired<BannerList>();
    // The list has a margin around the banner for arrows and dots. On this page, buttons take up that space,
    // so place the arrows and dots on the banner itself.
    constexpr glm::vec2 margin = {72, 40};
    // The margin is scaled with the list, so the list is moved by 57.6 and 32. It then starts at
    // 6.4 and the banner itself at 64, in line with the large picture.
    Rect::Of(banners)->AnchorAt({0, 0}, {0, 0}, glm::vec2(side, coopBottom) - banner_scale * margin);
    // These positions are in the list's own units, before scaling, so an inset of 12 from the
    // banner's edge is 9.6 on the page.
    Rect::Of(list._bannerList->_leftButton->object())->position.x = margin.x + 12;
    Rect::Of(list._bannerList->_rightButton->object())->position.x = -margin.x - 12;
    SceneObject& dots = list._bannerList->_dotIndicator->object();
    Rect::Of(dots)->AnchorAt({1, 1}, {1, 1}, {-margin.x - 28, -20});
    auto& plate = ui::Fill(dots, "Plate", theme.plate);
    Rect::Of(plate.object())->Fill(-14, -8, -14, -8);
    plate.radius = 20;
    plate.hittable = false;
    // The plate was added last and would cover the dots, so it becomes the first child and is
    // drawn behind them.
    plate.object().SetSiblingIndex(0);
    top.event_banner_list_ctrl = &list;

    // Stretches a row from the banner to the right margin and pins it to the bottom with a fixed
    // height. The left edge is 64 + 672 + 24 = 760. With both vertical anchors and the pivot at 0,
    // bottom is the distance from the page's lower edge to the row's.
    const auto line = [&](LayoutGroup& row, float bottom, float height) {
        Rect& place = Rect::Of(row.object())->Fill(side + banner.x + gap, 0, side, 0);
        place.anchorMax.y = place.pivot.y = 0;
        place.position.y = bottom;
        place.size.y = height;
    };
    const auto button = [](LayoutGroup& row, const char* key, ui::ButtonKind kind, glm::vec2 size) {
        auto& made = CoopButton(row, key, kind, size);
        ui::Sized(made, size, 1);
        return &made;
    };
    auto& others = ui::Row(top, "Others", {.spacing = gap});
    // This row starts 148 above coopBottom and is 76 high, so it ends at 224, level with the top
    // of the banner.
    line(others, coopBottom + play_height + gap, others_height);
    constexpr glm::vec2 other = {213, others_height};
    top.bonus_button = button(others, "BUTTON_BONUS", ui::ButtonKind::Plain, other);
    top.shop_button = button(others, "BUTTON_SHOP", ui::ButtonKind::Plain, other);
    top.challenge_button = button(others, "BUTTON_MISSIONS", ui::ButtonKind::Plain, other);
    auto& play_buttons = CoopButtonRow(top);
    line(play_buttons, coopBottom, play_height);
    top.solo_play_button = button(play_buttons, "BUTTON_SOLO", ui::ButtonKind::Plain, {440, play_height});
    top.multi_play_button = button(play_buttons, "BUTTON_MULTI", ui::ButtonKind::Main, {560, play_height});
}

void StageSelect(MultiCoopScene& lobby, Scene& scene) {
    auto& page = Page<StageSelectMain>(lobby, "StageSelect");
    lobby.stage_select_main = &page;
    page.shows_stamina = MultiCoopSubSceneBase::Stamina::All;
    page.my_style = &CoopMember(page, scene, 1, {560, 850});
    Rect::Of(page.my_style->object())->AnchorAt({0, 0}, {0, 0}, {48, coopBottom});
    auto& buttons = CoopButtonRow(page);
    page.history_button = &CoopButton(buttons, "BUTTON_HISTORY", ui::ButtonKind::Plain, {360, 80});
    page.change_button = &CoopButton(buttons, "BUTTON_CHANGE_STYLE", ui::ButtonKind::Plain, {360, 80});
    page.stage_list = &Items<CoopQuestClearData>(page, "Stages", "MultiCoop/Stage");
    // The style view ends at 608, its offset of 48 plus its width of 560, so the list leaves a gap
    // of 32. The top margin of 196 leaves room for the guide text, which ends at 188.
    Rect::Of(page.stage_list->object())->Fill(640, 196, 54, 196);
    page.stage_list->_scroller->padding = 10;
    page.stage_list->_wrapsAround = true;
    auto& guide = ui::Text(page, "Guide", "", {.weight = FontWeight::Bold});
    Localised(guide, "Multiplay", "CHOOSE_QUEST");
    guide.plate = theme.plate;
    Rect::Of(guide.object())->AnchorAt({0, 1}, {0, 1}, {662, -140}).size = {900, 48};
}

void StageInfo(MultiCoopScene& lobby) {
    auto& page = Page<StageInfoMain>(lobby, "StageInfo");
    lobby.stage_info_main = &page;
    page.shows_stamina = MultiCoopSubSceneBase::Stamina::Tickets;
    page.stage_detail = &CoopStageDetail(page);
    auto& looks = ui::Row(page, "Looks", {.spacing = 20});
    Rect& line = Rect::Of(looks.object())->Fill(650, 0, 64, 0);
    // Moving the lower anchor to the top keeps the row stretched in width but fixes its height, so
    // position.y is measured from the top edge.
    line.anchorMin.y = 1;
    line.position.y = -162;
    line.size.y = 72;
    // Adds a button without a fixed caption. The page writes the chosen search text or channel on the button.
    const auto choice = [&](const char* name, float width) {
        return &ui::PushButton<CustomButton>(looks, name, "", ui::ButtonKind::Plain, {width, 68});
    };
    page.search_room_button = choice("Search", 400);
    page.search_label = page.search_room_button->object().GetInChildren<Label>();
    page.channel_button = choice("Channel", 340);
    page.channel_label = page.channel_button->object().GetInChildren<Label>();
    ui::Spacer(looks);
    page.reload_button = &CoopButton(looks, "BUTTON_RELOAD", ui::ButtonKind::Plain, {240, 68});
    page.scroll_view = &Items<SessionInfo>(page, "Rooms", "MultiCoop/Room");
    Rect::Of(page.scroll_view->object())->Fill(640, 196, 54, 206);
    page.scroll_view->_scroller->padding = 10;
    // The message uses the label of the list's own empty notice, so the list has to be made first.
    page.non_team_message_text = page.scroll_view->_empty->Get<Label>();
    page.non_team_message_text->color = Color(1);
    page.non_team_message_text->plate = theme.plate;
    auto& buttons = CoopButtonRow(page);
    page.random_join_button = &CoopButton(buttons, "BUTTON_RANDOM", ui::ButtonKind::Plain, {420, 88});
    page.create_team_button = &CoopButton(buttons, "BUTTON_CREATE_TEAM", ui::ButtonKind::Main, {420, 88});
    page.object().Add<PageCursor>().WrapAround(&page.object(), PageCursor::WrapAxis::Columns);
}

void CreateTeam(MultiCoopScene& lobby, Scene& scene) {
    auto& page = Page<CreateTeamMain>(lobby, "CreateTeam");
    lobby.create_team_main = &page;
    page.shows_stamina = MultiCoopSubSceneBase::Stamina::Tickets;
    auto& places = ui::Row(page, "Members", {.spacing = 0, .along = Align::End});
    Rect::Of(places.object())->Fill(436, 130, 48, coopBottom);
    // StageSelect uses number 1 for its own style view, so the members take the numbers from 2 up:
    // the first gets 2, the second 3. The views in teams are in the same order as their places in
    // the row.
    for (int i = 0; i < MultiManager::PLAYER_MAX; ++i)
        page.teams.push_back(&CoopRoomMember(places, scene, 2 + i));
    auto& info = ui::Panel(page, "Room", {360, 322});
    info.color = coopPlate;
    Rect::Of(info.object())->AnchorAt({0, 1}, {0, 1}, {64, -130});
    page.room_info_root_object = &info.object();
    auto& rows = ui::Column(info, "Rows", {.spacing = 14, .padding = {24, 20}, .stretch = true});
    page.room_num_text = &CoopValueRow(rows, "ROOM_NUMBER");
    page.password_num_text = &CoopValueRow(rows, "ROOM_PASSWORD");
    page.condition_text = &CoopValueRow(rows, "ROOM_CONDITION");
    page.total_power_text = &CoopValueRow(rows, "ROOM_POWER");
    // With markup off, nothing in these two values is read as formatting, so players see the very
    // characters they have.
    for (const auto& text : {page.room_num_text, page.password_num_text})
        text->markup = false;
    page.room_copy_button = &CoopButton(rows, "BUTTON_COPY", ui::ButtonKind::Plain, {-1, 64});
    auto& ways = ui::Column(page, "Ways", {.spacing = 20, .along = Align::End});
    // The hint and the two buttons take 100 + 96 + 96 and two gaps of 20, 332 in all, which fits
    // the height of 340.
    Rect::Of(ways.object())->AnchorAt({0, 0}, {0, 0}, {64, coopBottom}).size = {360, 340};
    auto& hint = ui::Panel(ways, "Hint", {360, 100});
    hint.color = coopPlate;
    ui::Sized(hint, {360, 100});
    page.hint_text = &ui::Text(hint, "Text", "", {.size = theme.small, .horizontal = Align::Middle});
    Rect::Of(page.hint_text->object())->Fill();
    page.preparation_button = &CoopButton(ways, "LABEL_IN_PREPARATION", ui::ButtonKind::Main, {360, 96});
    page.preparation_button_text = page.preparation_button->object().GetInChildren<Label>();
    page.gamestart_button =
        &ui::PushButton<CustomButton>(ways, "BATTLE_START", "", ui::ButtonKind::Main, {360, 96});
    Localised(*page.gamestart_button->object().GetInChildren<Label>(), "Menu", "BATTLE_START");
    page.object().Add<PageCursor>().WrapAround(&page.object(), PageCursor::WrapAxis::Columns);
}

// The player's tickets, beside the tips button.
MultiCoopStamina& Tickets(ui::Parent screen) {
    SceneObject& root = ui::Area(screen, "Tickets").object();
    auto& stamina = root.Add<MultiCoopStamina>();
    stamina.ticket_info = &TicketInfo(root);
    stamina.dia_root = stamina.ticket_info->_diaButton->object().Parent();
    return stamina;
}

}

static const AuthoredScene multiCoop("Assets/Scenes/MultiCoop", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "MultiCoop");
    auto& lobby = screen.object().Add<MultiCoopScene>();
    StyleBackdrop(screen);
    lobby.background_image = &ui::Fill(screen, "Background", Color(1));
    lobby.background_image->fit = PictureFit::Cover;
    MenuTop(lobby);
    StageSelect(lobby, scene);
    StageInfo(lobby);
    CreateTeam(lobby, scene);
    auto& safe = MenuArea(screen);
    lobby.stamina_info = &Tickets(safe);
    auto& back = MenuBackButton(safe);
    auto& tips = MenuTipsButton(safe);
    SceneObject& popups = ui::Area(safe, "Popups").object();
    // Popups from the event banners and from the tickets share one area. This line follows both
    // pointers, so MenuTop and Tickets must have run.
    lobby.menu_top_main->event_banner_list_ctrl->_popupParent = lobby.stamina_info->popup_parent = &popups;
    lobby.stage_select_main->quest_history = &AuthoredTemplate::Find(MultiPlayUIQuestHistoryPopUp::address)
                                                  ->Instantiate(popups)
                                                  .GetRequired<MultiPlayUIQuestHistoryPopUp>();
    // The list's type is written out because the four pointers have different types, from which a
    // braced list could not be deduced. Here they all become references to the base class, which
    // has the shared fields.
    for (const Ref<MultiCoopSubSceneBase>& page : std::initializer_list<Ref<MultiCoopSubSceneBase>>{
             lobby.menu_top_main, lobby.stage_select_main, lobby.stage_info_main, lobby.create_team_main}) {
        page->_backButton = &back;
        page->_tipsButton = &tips;
        page->_popups = &popups;
    }
});
