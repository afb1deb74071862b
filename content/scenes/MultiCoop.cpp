#include "content/ui/CoopLobby.h"
#include "content/ui/EventMarathon.h"
#include "content/ui/StyleParts.h"
#include "game/menus/styles/StylePreview.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageInfoStageDetail.h"
#include "game/multiplayer/lobby/StageRewards.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/QuestHistory.h"
#include "game/ui/BackButton.h"
#include "game/ui/BannerList.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/TipsButton.h"

using namespace solvane;
using namespace solvane::parts;

namespace {

// Above the bar that tells about keys.
constexpr float bottom = 92;

template <class Screen> Screen& Page(MultiCoopScene& lobby, const char* name) {
    SceneObject& page = ui::Area(lobby, name).object();
    auto& screen = page.Add<Screen>();
    screen.scene = &lobby;
    page.SetActive(false);
    return screen;
}

// The way on, and what stands beside it.
LayoutGroup& WaysOn(ui::Parent page) {
    auto& buttons = ui::Row(page, "Ways", {.spacing = 24, .along = Align::End});
    Rect::Of(buttons.object())->At({1, 0}, {1, 0}, {-64, bottom}).size = {1300, 96};
    return buttons;
}

// Somebody with his plate below.
MultiCoopStyleView& Member(ui::Parent parent, Scene& scene, int number, glm::vec2 size, float plate = 172) {
    SceneObject& place = ui::Area(parent, fmt::format("Member{}", number)).object();
    auto& view = place.Add<MultiCoopStyleView>();
    place.Need<Rect>().size = size;
    const auto stage = StandForStyle(scene, number);
    stage.camera.fieldOfView = 26;
    stage.camera.transform().SetLocalPosition({0, 0.84f, -5});
    view.model_root = &stage.preview;

    auto& free = ui::Panel(place, "Free", {size.x - 32, size.y - 32});
    free.color = Faded(theme.background, 0.5f);
    LobbyText(free, "LABEL_RECRUITING", {.color = theme.faint, .horizontal = Align::Middle});
    view.recruitment_image = &free.object();

    SceneObject& root = ui::Area(place, "Visible").object();
    view.visible_root = &root;
    // His shadow falls on the plate.
    Rect::Of(StylePicture(root, stage).object())->Fill(0, 0, 0, plate);
    auto& back = ui::Panel(root, "Plate", {size.x - 32, plate});
    back.color = coopPlate;
    Rect::Of(back.object())->At({0.5f, 0}, {0.5f, 0}, {0, 0});
    auto& rows =
        ui::Column(back, "Rows", {.spacing = 6, .padding = {24, 16, 24, plate - 156}, .stretch = true});
    auto& first = ui::Row(rows, "First", {.spacing = 12});
    ui::Sized(first, {-1, 36});
    const auto icon = [&](const char* name, glm::vec2 icon_size) {
        auto& image = ui::Picture(first, name, icon_size);
        image.color = Color(1);
        return &image;
    };
    view.rarity_image = icon("Rarity", {68, 32});
    view.type_icon = icon("Type", {32, 32});
    view.style_name_text = &Line(first, "Style", 36, {.size = theme.small, .color = theme.faint});
    ui::Sized(*view.style_name_text, {-1, 36}, 1);
    view.chara_name_text = &Line(rows, "Character", 48, {.size = 34, .weight = FontWeight::Bold});
    auto& last = ui::Row(rows, "Last", {.spacing = 10});
    ui::Sized(last, {-1, 40});
    const auto number_of = [&](const char* key) {
        Localised(ui::Text(last, key, "", {.size = theme.small, .color = theme.faint}), "Menu", key);
        return &ui::Text(last, "Number", "", {.weight = FontWeight::Bold});
    };
    view.level_text = number_of("LEVEL");
    view.power_text = number_of("BATTLE_POWER");
    return view;
}

// With his name above, and what can be done about him below.
MultiCoopStyleView& RoomMember(ui::Parent places, Scene& scene, int number) {
    constexpr glm::vec2 size = {478, 850};
    auto& view = Member(places, scene, number, size, 250);
    ui::Sized(view.object().Need<Rect>(), size);
    SceneObject& root = *view.visible_root;
    auto& top = ui::Column(root, "Top", {.spacing = 8});
    Rect::Of(top.object())->At({0.5f, 1}, {0.5f, 1}, {0, 0}).size = {470, 96};
    view.user_name_text =
        &ui::Text(top, "User", "", {.size = 36, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    view.user_name_text->outline = 3;
    view.user_name_text->marks = false;
    ui::Sized(*view.user_name_text, {460, 48});
    auto& badges = ui::Row(top, "Badges", {.spacing = 8, .along = Align::Middle});
    ui::Sized(badges, {460, 40});
    for (auto* badge : {&view.bonus_badge1, &view.bonus_badge2})
        *badge = &AuthoredTemplate::Find("UI/Common/EventBonusBadge")
                      ->Instantiate(badges.object())
                      .Need<EventBonusBadge>();

    auto& buttons = ui::Row(root, "Buttons", {.spacing = 12, .along = Align::Middle});
    Rect::Of(buttons.object())->At({0.5f, 0}, {0.5f, 0}, {0, 14}).size = {410, 64};
    const glm::vec2 half = {199, 60};
    view.change_button = &CoopButton(buttons, "BUTTON_CHANGE_STYLE", ui::ButtonKind::Plain, {410, 60});
    view.user_detail_button = &CoopButton(buttons, "BUTTON_PROFILE", ui::ButtonKind::Plain, half);
    view.expulsion_button = &CoopButton(buttons, "BUTTON_REMOVE", ui::ButtonKind::Plain, half);

    SceneObject& marks = ui::Area(root, "Ready").object();
    Rect::Of(marks)->At({0.5f, 0}, {0.5f, 0}, {0, 262}).size = {260, 56};
    view.preparation_root = &marks;
    const auto mark = [&](const char* key, Color color) {
        auto& shape = Shape(marks, key, color, 28);
        LobbyText(shape, key, {.weight = FontWeight::Bold, .horizontal = Align::Middle});
        return &shape.object();
    };
    view.preparation_ok = mark("MARK_READY", theme.good);
    view.preparation_ng = mark("MARK_PREPARING", theme.raised);
    return view;
}

void MenuTop(MultiCoopScene& lobby) {
    auto& top = Page<MenuTopMain>(lobby, "MenuTop");
    lobby.menu_top_main = &top;
    const auto picture = [&](const char* name) {
        auto& image = ui::Fill(top, name, Color(1));
        image.radius = theme.radius;
        image.fit = PictureFit::Cover;
        image.hittable = false;
        return &image;
    };
    top.top_image = picture("Characters");
    Rect::Of(top.top_image->object())->Fill(64, 130, 776, 390);
    top.appeal_image = picture("Appeal");
    Rect::Of(top.appeal_image->object())->At({1, 1}, {1, 1}, {-64, -130}).size = {680, 226};
    top.time_text = &ui::Text(top, "Time", "", {.size = theme.small, .horizontal = Align::End});
    top.time_text->outline = 3;
    Rect::Of(top.time_text->object())->At({1, 1}, {1, 1}, {-800, -640}).size = {520, 40};

    auto& info = ui::Panel(top, "Info", {680, 290});
    info.color = coopPlate;
    Rect::Of(info.object())->At({1, 1}, {1, 1}, {-64, -380});
    auto& rows = ui::Column(info, "Rows", {.spacing = 12, .padding = {24, 16}, .stretch = true});
    auto& points = ui::Row(rows, "Points", {.spacing = 14});
    ui::Sized(points, {-1, 56});
    top.shop_point_item_icon = &ui::Picture(points, "Icon", {52, 52});
    top.shop_point_item_icon->color = Color(1);
    ui::Sized(LobbyText(points, "EVENT_POINTS", {.size = theme.small, .color = theme.faint}), {-1, 40}, 1);
    top.shop_point_text = &ui::Text(points, "Count", "", {.size = 34, .weight = FontWeight::Bold});
    LobbyText(rows, "REWARDS", {.size = theme.small, .color = theme.faint});
    top.rewards = &Rewards(rows, 4, 144);

    auto& banners = AuthoredTemplate::Find("UI/Common/BannerList")->Instantiate(top.object());
    Rect::Of(banners)->At({0, 0}, {0, 0}, {20, bottom});
    banners.transform.SetLocalScale({0.64f, 0.64f, 1});
    auto& list = banners.Add<EventBannerListCtrl>();
    list._bannerList = &banners.Need<BannerList>();
    top.event_banner_list_ctrl = &list;

    auto& others = ui::Row(top, "Others", {.spacing = 20, .along = Align::End});
    Rect::Of(others.object())->At({1, 0}, {1, 0}, {-64, bottom + 156}).size = {680, 80};
    top.bonus_button = &CoopButton(others, "BUTTON_BONUS", ui::ButtonKind::Plain, {213, 76});
    top.shop_button = &CoopButton(others, "BUTTON_SHOP", ui::ButtonKind::Plain, {213, 76});
    top.challenge_button = &CoopButton(others, "BUTTON_MISSIONS", ui::ButtonKind::Plain, {213, 76});
    auto& ways = WaysOn(top);
    Rect::Of(ways.object())->size.y = 132;
    top.solo_play_button = &CoopButton(ways, "BUTTON_SOLO", ui::ButtonKind::Plain, {440, 128});
    top.multi_play_button = &CoopButton(ways, "BUTTON_MULTI", ui::ButtonKind::Main, {560, 128});
}

void StageSelect(MultiCoopScene& lobby, Scene& scene) {
    auto& page = Page<StageSelectMain>(lobby, "StageSelect");
    lobby.stage_select_main = &page;
    page.shows_stamina = MultiCoopSubSceneBase::Stamina::All;
    page.my_style = &Member(page, scene, 1, {560, 850});
    Rect::Of(page.my_style->object())->At({0, 0}, {0, 0}, {48, bottom});
    auto& ways = WaysOn(page);
    page.history_button = &CoopButton(ways, "BUTTON_HISTORY", ui::ButtonKind::Plain, {360, 80});
    page.change_button = &CoopButton(ways, "BUTTON_CHANGE_STYLE", ui::ButtonKind::Plain, {360, 80});
    page.stage_list = &Items<CoopQuestClearData>(page, "Stages", "MultiCoop/Stage");
    Rect::Of(page.stage_list->object())->Fill(640, 196, 54, 196);
    page.stage_list->_scroller->padding = 10;
}

void Detail(StageInfoMain& page) {
    auto& panel = ui::Panel(page, "Detail", {560, 850});
    panel.color = coopPlate;
    Rect::Of(panel.object())->At({0, 0}, {0, 0}, {64, bottom});
    auto& detail = panel.object().Add<StageInfoStageDetail>();
    page.stage_detail = &detail;
    auto& rows = ui::Column(panel, "Rows", {.spacing = 12, .padding = {28, 24}, .stretch = true});
    detail.stage_name = &Line(rows, "Name", 52, {.size = 36, .weight = FontWeight::Bold});
    detail.condition = &ui::Text(rows, "Text", "", {.size = theme.small});
    detail.condition->vertical = Align::Start;
    ui::Sized(*detail.condition, {-1, 104});
    detail.power = &CoopFigure(rows, "RECOMMENDED_POWER");
    detail.limit_time = &CoopFigure(rows, "TIME_LIMIT");
    detail.ticket_num = &CoopFigure(rows, "TICKETS");
    detail.ticket_line_object = detail.ticket_num->object().Parent();
    LobbyText(rows, "BOSSES", {.size = theme.small, .color = theme.faint});
    auto& bosses = ui::Row(rows, "Bosses", {.spacing = 16});
    ui::Sized(bosses, {-1, 160});
    for (int i = 0; i < 3; ++i) {
        auto& icon = AuthoredTemplate::Find("MultiCoop/EnemyIcon")->Instantiate(bosses.object());
        detail.boss_icons.push_back(&icon.Need<MultiCoopEnemyIcon>());
    }
    LobbyText(rows, "REWARDS", {.size = theme.small, .color = theme.faint});
    detail.rewards = &Rewards(rows, 3);
}

void StageInfo(MultiCoopScene& lobby) {
    auto& page = Page<StageInfoMain>(lobby, "StageInfo");
    lobby.stage_info_main = &page;
    page.shows_stamina = MultiCoopSubSceneBase::Stamina::Tickets;
    Detail(page);
    auto& looks = ui::Row(page, "Looks", {.spacing = 20});
    Rect& line = Rect::Of(looks.object())->Fill(650, 0, 64, 0);
    line.anchorMin.y = 1;
    line.position.y = -162;
    line.size.y = 72;
    // They say what is chosen.
    const auto choice = [&](const char* name, float width) {
        return &ui::PushButton<CustomButton>(looks, name, "", ui::ButtonKind::Plain, {width, 68});
    };
    page.search_room_button = choice("Search", 400);
    page.search_label = page.search_room_button->object().GetInChildren<Label>();
    page.channel_button = choice("Channel", 340);
    page.channel_label = page.channel_button->object().GetInChildren<Label>();
    ui::Spring(looks);
    page.reload_button = &CoopButton(looks, "BUTTON_RELOAD", ui::ButtonKind::Plain, {240, 68});
    page.scroll_view = &Items<SessionInfo>(page, "Rooms", "MultiCoop/Room");
    Rect::Of(page.scroll_view->object())->Fill(640, 196, 54, 206);
    page.scroll_view->_scroller->padding = 10;
    page.non_team_message_text = page.scroll_view->_empty->Get<Label>();
    page.non_team_message_text->color = Color(1);
    page.non_team_message_text->outline = 4;
    auto& ways = WaysOn(page);
    page.random_join_button = &CoopButton(ways, "BUTTON_RANDOM", ui::ButtonKind::Plain, {420, 88});
    page.create_team_button = &CoopButton(ways, "BUTTON_CREATE_TEAM", ui::ButtonKind::Main, {420, 88});
}

void CreateTeam(MultiCoopScene& lobby, Scene& scene) {
    auto& page = Page<CreateTeamMain>(lobby, "CreateTeam");
    lobby.create_team_main = &page;
    page.shows_stamina = MultiCoopSubSceneBase::Stamina::Tickets;
    auto& places = ui::Row(page, "Members", {.spacing = 14, .along = Align::Middle});
    Rect::Of(places.object())->Fill(420, 134, 24, bottom);
    for (int i = 0; i < MultiManager::PLAYER_MAX; ++i)
        page.teams.push_back(&RoomMember(places, scene, 2 + i));
    auto& info = ui::Panel(page, "Room", {360, 322});
    info.color = coopPlate;
    Rect::Of(info.object())->At({0, 1}, {0, 1}, {48, -130});
    page.room_info_root_object = &info.object();
    auto& rows = ui::Column(info, "Rows", {.spacing = 14, .padding = {24, 20}, .stretch = true});
    page.room_num_text = &CoopFigure(rows, "ROOM_NUMBER");
    page.password_num_text = &CoopFigure(rows, "ROOM_PASSWORD");
    page.condition_text = &CoopFigure(rows, "ROOM_CONDITION");
    page.total_power_text = &CoopFigure(rows, "ROOM_POWER");
    for (const auto& text : {page.room_num_text, page.password_num_text})
        text->marks = false;
    page.room_copy_button = &CoopButton(rows, "BUTTON_COPY", ui::ButtonKind::Plain, {-1, 64});
    auto& ways = ui::Column(page, "Ways", {.spacing = 20, .along = Align::End});
    Rect::Of(ways.object())->At({0, 0}, {0, 0}, {48, bottom}).size = {360, 220};
    page.preparation_button = &CoopButton(ways, "LABEL_IN_PREPARATION", ui::ButtonKind::Main, {360, 96});
    page.preparation_button_text = page.preparation_button->object().GetInChildren<Label>();
    page.gamestart_button = &CoopButton(ways, "BUTTON_START", ui::ButtonKind::Main, {360, 96});
}

// Beside the tips.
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
    lobby.stamina_info = &Tickets(screen);
    auto& back = MenuBackButton(screen);
    auto& tips = MenuTipsButton(screen);
    SceneObject& popups = ui::Area(screen, "Popups").object();
    lobby.menu_top_main->event_banner_list_ctrl->_popupParent = lobby.stamina_info->popup_parent = &popups;
    lobby.stage_select_main->quest_history = &AuthoredTemplate::Find(MultiPlayUIQuestHistoryPopUp::address)
                                                  ->Instantiate(popups)
                                                  .Need<MultiPlayUIQuestHistoryPopUp>();
    for (const Ref<MultiCoopSubSceneBase>& page : std::initializer_list<Ref<MultiCoopSubSceneBase>>{
             lobby.menu_top_main, lobby.stage_select_main, lobby.stage_info_main, lobby.create_team_main}) {
        page->_backButton = &back;
        page->_tipsButton = &tips;
        page->_popups = &popups;
    }
});
