/*
 * Builds the marathon event's menu screen, its stage cell and its pop-ups in code, and stores
 * pointers to the finished widgets in the fields of the game's components. Static template and
 * scene objects tie each builder to a key, and other builders reach a template through that key,
 * so the strings on both sides must match. The scene builder runs Header, Stages and Stage on one
 * EventMarathonMenuScene, and each of them adds a component and hands it to the menu. The last
 * step of the scene reaches through the pointers that Stages stored, so Stages must run before it.
 */
#include "content/ui/EventMarathon.h"

#include "content/ui/DailyQuestParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/daily/DailyQuestRewardList.h"
#include "game/modes/marathon/EventBonusListPopup.h"
#include "game/modes/marathon/EventMarathonAreaInfo.h"
#include "game/modes/marathon/EventMarathonCommonInfo.h"
#include "game/modes/marathon/EventMarathonMenuScene.h"
#include "game/modes/marathon/EventMarathonSkipPopup.h"
#include "game/modes/marathon/EventMarathonStageInfo.h"
#include "game/modes/marathon/EventMarathonStaminaPopups.h"
#include "game/ui/BannerList.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/TipsButton.h"

using namespace solvane;

namespace {

// The background colour of plates over the event's picture.
const Color plate = Faded(theme.background, 0.82f);

// Makes a copy of the template under the parent and returns the component T of that copy. The
// result of Find is used at once, so the key must already be registered when a builder calls this.
template <class T> T& Ready(ui::Parent parent, const char* key) {
    return AuthoredTemplate::Find(key)->Instantiate(parent.object).template GetRequired<T>();
}

// The picture starts white and without a sprite of its own choice, because the owner of the
// returned pointer supplies one later. It takes no hits, so a click on an icon inside a button
// still reaches the button.
Image* Shown(ui::Parent parent, const char* name, glm::vec2 size) {
    auto& image = ui::Picture(parent, name, size);
    image.color = Color(1);
    image.hittable = false;
    return &image;
}

// The key does double duty: it names the object and selects the localised text. The label comes
// back to the caller for further changes, as the enemy count warning does when it sets a smaller
// font.
Label& Caption(ui::Parent parent, const char* table, const char* key) {
    auto& label = ui::Text(parent, key, "", {.size = theme.small, .color = theme.faint});
    label.wrap = false;
    parts::Localised(label, table, key);
    return label;
}

// An item's icon, and how many of this item the player has.
Ref<Label> Purse(LayoutGroup& row, const char* name, Image*& icon, float width) {
    // The radius of 32 is half the height of 64, so both ends of the plate are half circles. A new
    // height needs a new radius.
    auto& back = ui::Panel(row, name, {width, 64});
    back.color = theme.raised;
    back.radius = 32;
    back.shadow.a = 0;
    auto& inner = ui::Row(back, "Row", {.spacing = 12, .padding = {14, 0}});
    // The icon goes back through the reference parameter, since the return value is already used
    // for the count label.
    icon = Shown(inner, "Icon", {44, 44});
    auto& count = ui::Text(inner, "Count", "", {.weight = FontWeight::Bold, .horizontal = Align::End});
    // The count takes the width that the other parts leave. With a width of 170, that is 170 - 28
    // padding - 44 icon - 12 spacing = 86.
    ui::Sized(count, {-1, 64}, 1);
    return &count;
}

// The braces fill EventStaminaCost by position: first the icon, then the count. The size is the
// font size of the count and doesn't affect the icon.
EventStaminaCost StaminaCost(LayoutGroup& row, float size) {
    auto& cost = ui::Row(row, "Cost", {.spacing = 10});
    return {Shown(cost, "Icon", {40, 40}),
            &ui::Text(cost, "Count", "", {.size = size, .weight = FontWeight::Bold})};
}

CustomButton* MoreButton(ui::Parent parent, const char* name) {
    return &ui::PushButton<CustomButton>(parent, name, "＋", ui::ButtonKind::Main, {64, 64});
}

}

// Adds the component to the given object and fills it from right-aligned plates in the upper right
// corner. With skip tickets the row needs 170 + 390 + 64 + 300 plus three gaps of 14, which is 966
// of the 1240 available. Without them, the two skip ticket fields keep their initial values.
EventMarathonTicketInfo& parts::TicketInfo(SceneObject& object, bool has_skip_tickets) {
    auto& row = ui::Row(object, "Row", {.spacing = 14, .along = Align::End});
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-156, -32}).size = {1240, 72};
    auto& info = object.Add<EventMarathonTicketInfo>();
    // Each call of Purse overwrites this one variable, so the icon must be stored before the next
    // call.
    Image* icon = nullptr;
    if (has_skip_tickets) {
        info._skipTicketCountLabel = Purse(row, "SkipTickets", icon, 170);
        info._skipTicketIcon = icon;
    }
    info._staminaCountLabel = Purse(row, "Stamina", icon, 390);
    info._staminaIcon = icon;
    // The parent of the stamina icon is the inner row of its plate, so the recovery time becomes
    // part of that plate.
    auto& time = Ready<RecoverTimeUI>(*icon->object().Parent(), "UI/Common/RecoverTime");
    // Index 1 puts the time between the icon and the count. Without this line it would come after
    // the count, because it was added last. The count then keeps 390 - 28 - 44 - 140 - 24 = 154.
    time.object().SetSiblingIndex(1);
    ui::Sized(time, {140, 48});
    info._recoverTimeUI = &time;
    info._staminaButton = MoreButton(row, "BuyStamina");
    auto& gems = ui::Row(row, "Gems", {.spacing = 14});
    // The width is the exact sum of the contents: 222 for the plate, 14 for the gap and 64 for the
    // button. Change them together.
    ui::Sized(gems, {300, 64});
    info._diaCountLabel = Purse(gems, "Gem", icon, 222);
    // At this point the variable refers to the gem icon, from the last call of Purse. The gem gets
    // its picture here, while the skip ticket and stamina icons are left without one.
    icon->sprite = Paint({.color = "#3D6FC7", .text = "◆", .width = 64, .height = 64, .radius = 32});
    info._diaButton = MoreButton(gems, "BuyGems");
    return info;
}

std::vector<Sprite> parts::EvaluationRanks() {
    std::vector<Sprite> ranks;
    // The order is the index: E is 0, B is 3 and S is 5, so a new rank in the middle would shift
    // those after it. Only the first entry names std::pair, because the type of the whole list is
    // deduced from it.
    for (const auto& [color, name] : {std::pair("#5D6B8A", "E"),
                                      {"#4CA8C3", "D"},
                                      {"#4CC38A", "C"},
                                      {"#3D6FC7", "B"},
                                      {"#C93A54", "A"},
                                      {"#E3B341", "S"}})
        ranks.push_back(Paint({.color = color, .text = name, .width = 128, .height = 128, .radius = 64}));
    return ranks;
}

// The list of stages (areas)

static void SkipColumn(LayoutGroup& row, EventMarathonAreaListCellView& cell) {
    // Adds the last column of a stage cell. The button and the lock text are both children of the
    // same area, so the text can stay visible while the button is hidden.
    auto& place = ui::Area(row, "Skip");
    ui::Sized(place, {230, 150});
    auto& button = ui::PushButton<CustomButton>(place, "Button", "", ui::ButtonKind::Plain, {220, 96});
    Rect::Of(button.object())->AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
    cell._sideButton = &button;
    // The button is made with an empty caption and gets its own row instead, because it must show
    // a word, a ticket picture and a count side by side.
    auto& words = ui::Row(button, "Words", {.spacing = 10, .along = Align::Middle});
    auto& name = ui::Text(words, "Name", "", {.weight = FontWeight::Bold});
    parts::Localised(name, "System", "SKIP");
    cell._skipTicketImage = Shown(words, "Ticket", {36, 36});
    cell._skipTicketCountLabel = &ui::Text(words, "Count", "", {.weight = FontWeight::Bold});
    cell._skipLockLabel = &ui::Text(place, "Locked", "",
                                    {.size = theme.tiny, .color = theme.faint, .horizontal = Align::Middle});
}

// Adds a dark cover for a locked stage. The cover shows the rank that the player must first reach in another
// stage.
static void LockOver(SceneObject& root, EventMarathonAreaListCellView& cell) {
    auto& cover = parts::Shape(root, "Lock", Faded(theme.background, 0.5f), theme.radius);
    auto& row = ui::Row(cover, "Row", {.spacing = 20});
    // The row starts at x = 202, which is 18 padding + 160 boss picture + 24 spacing, the place
    // where the words of the cell begin. Its height of 86 equals that of the facts, so the
    // condition takes their place. Changes to the cell's layout must be repeated here.
    Rect::Of(row.object())->AnchorAt({0, 0}, {0, 0}, {202, 18}).size = {950, 86};
    auto& name = ui::Text(row, "Name", "", {.weight = FontWeight::Bold});
    auto& difficulty = Ready<DifficultyUI>(row, "UI/Common/Difficulty");
    // The braces fill the lock by position: the cover, the stage name, the condition text and the
    // difficulty.
    cell._lock = {&cover.object(), &name, &ui::Text(row, "Condition", "", {.color = theme.warning}),
                  &difficulty};
}

// The prefab for one row of the stage list. Stages passes the same key to parts::Items, so the
// list finds it by this string.
static const AuthoredTemplate stageCell("Event/EventMarathon/Area", [](SceneObject& root) {
    parts::SizedRoot(root, {1176, 188});
    auto& cell = root.Add<EventMarathonAreaListCellView>();
    auto& back = root.Add<Image>();
    back.color = plate;
    back.radius = theme.radius;
    // The button is on the root itself, so the whole cell can be pressed, and the skip button
    // inside it is a separate target.
    cell._button = &root.Add<CustomButton>();
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {18, 14}});
    cell._bossIcon = Shown(row, "Boss", {160, 160});
    cell._bossIcon->radius = theme.radius;
    cell._bossIcon->fit = PictureFit::Cover;
    auto& words = ui::Column(row, "Words", {.spacing = 6, .stretch = true});
    // The words take the remaining width: 1176 - 36 padding - 72 spacing - 160 boss - 112 rank -
    // 230 skip = 566. The height of 152 is 60 for the first line, 6 for the gap and 86 for the
    // facts.
    ui::Sized(words, {-1, 152}, 1);
    auto& first = ui::Row(words, "Stage", {.spacing = 16});
    ui::Sized(first, {-1, 60});
    cell._nameLabel = &parts::Line(first, "Name", 56, {.size = theme.heading, .weight = FontWeight::Bold});
    ui::Sized(*cell._nameLabel, {-1, 56}, 1);
    cell._difficulty = &Ready<DifficultyUI>(first, "UI/Common/Difficulty");
    auto& facts = ui::Column(words, "Facts", {.spacing = 6, .stretch = true});
    ui::Sized(facts, {-1, 86});
    // The cell gets the whole block, so both fact lines can be switched with one object.
    cell._facts = &facts.object();
    // Adds a line with a caption and returns its row, to which the caller adds the value. The
    // fixed caption width of 350 makes the values start at the same x. Two lines of 40 and a gap
    // of 6 give the block's height of 86.
    const auto fact = [&](const char* table, const char* key) -> LayoutGroup& {
        auto& line = ui::Row(facts, key, {.spacing = 16});
        ui::Sized(line, {-1, 40});
        ui::Sized(Caption(line, table, key), {350, 40});
        return line;
    };
    auto& points = fact("EventQuestMenu", "MARATHON_EVENT_BEST_POINT_TITLE");
    cell._maxPointCountLabel = &ui::Text(points, "Value", "", {.weight = FontWeight::Bold});
    cell._playTicket = StaminaCost(fact("Menu", "NEED"), theme.body);
    cell._rankImage = Shown(row, "Rank", {112, 112});
    cell._evaluationRankIcons = parts::EvaluationRanks();
    SkipColumn(row, cell);
    // The cover comes last, so that it lies over everything else in the cell.
    LockOver(root, cell);
});

// Builds the view with the stage list, the end message, the banners, the event item count and two
// buttons. The component sits on the root of the view, together with the group and the animation
// that move the view as a whole.
static void Stages(EventMarathonMenuScene& menu) {
    SceneObject& root = ui::Area(menu, "Stages").object();
    auto& panel = root.Add<EventMarathonStageInfo>();
    menu._eventMarathonStageInfo = &panel;
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(SlideSheet({80, 0}, 0.2f));
    panel._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    panel._eventMarathonAreaList = &parts::Items<EventMarathonArea>(root, "List", "Event/EventMarathon/Area");
    // The bottom margin of 290 leaves room for what lies below the list. The banners reach up to
    // 84 + 200 = 284, and the points plate up to 196 + 72 = 268.
    Rect::Of(panel._eventMarathonAreaList->object())->Fill(680, 130, 54, 290);
    panel._eventMarathonAreaList->_scroller->padding = 10;
    panel._eventMarathonAreaList->_wrapsAround = true;

    auto& end = ui::Panel(root, "End", {1176, 200});
    end.color = plate;
    Rect::Of(end.object())->AnchorAt({1, 1}, {1, 1}, {-64, -260});
    panel._endMessage = &end.object();
    parts::Localised(ui::Text(end, "Text", "", {.horizontal = Align::Middle}), "EventQuestMenu",
                     "MARATHON_EVENT_END");

    // Always add the banner list: without banners, the list hides itself.
    SceneObject& banners = ui::Area(root, "Banners").object();
    Rect::Of(banners)->AnchorAt({0, 0}, {0, 0}, {650, 84}).size = {630, 200};
    auto& list = AuthoredTemplate::Find("UI/Common/BannerList")->Instantiate(banners);
    // The pivot is the lower left corner, so the scale of 0.62 on the next line shrinks the list
    // towards that corner and not away from it. A list 1000 wide would take 620 of the area's 630.
    Rect::Of(list)->AnchorAt({0, 0}, {0, 0}, {0, 0});
    list.transform.SetLocalScale({0.62f, 0.62f, 1});
    auto& control = banners.Add<EventBannerListCtrl>();
    control._bannerList = &list.GetRequired<BannerList>();
    panel._eventBannerListCtrl = &control;

    auto& info = ui::Panel(root, "Points", {560, 72});
    info.color = plate;
    Rect::Of(info.object())->AnchorAt({1, 0}, {1, 0}, {-64, 196});
    auto& points = ui::Row(info, "Row", {.spacing = 14, .padding = {20, 0}});
    panel._eventItemIcon = Shown(points, "Icon", {52, 52});
    ui::Sized(Caption(points, "EventQuestMenu", "EVENT_ITEM"), {-1, 40}, 1);
    panel._eventItemCountLabel =
        &ui::Text(points, "Count", "", {.size = theme.subheading, .weight = FontWeight::Bold});

    auto& others = ui::Row(root, "Others", {.spacing = 20, .along = Align::End});
    // The width of 560 holds two buttons of 270 and a gap of 20. The top edge is at 92 + 88 = 180,
    // which is 16 below the points plate.
    Rect::Of(others.object())->AnchorAt({1, 0}, {1, 0}, {-64, 92}).size = {560, 88};
    auto& missions = ui::PushButton<BadgeButton>(others, "Missions", "", ui::ButtonKind::Plain, {270, 84});
    missions._badges = parts::CornerBadges(missions);
    parts::Localised(*missions.object().GetInChildren<Label>(), "MissionMenu", "MISSION");
    panel._missionButton = &missions;
    auto& shop = ui::PushButton<CustomButton>(others, "Shop", "", ui::ButtonKind::Plain, {270, 84});
    parts::Localised(*shop.object().GetInChildren<Label>(), "Menu", "SHOP");
    panel._shopButton = &shop;
    parts::ButtonGlyph(missions);
    parts::ButtonGlyph(shop);
}

// Builds the details of one stage: its name, the power and stamina, the rewards, the enemy count
// and the start button. It has the same kind of animation as the list view, so one can slide out
// while the other slides in.
static void Stage(EventMarathonMenuScene& menu) {
    auto& panel = ui::Panel(menu, "Stage", {1176, 850});
    panel.color = plate;
    // The left and top margins are the same as those of the stage list, so the details appear
    // where the list was.
    Rect::Of(panel.object())->Fill(680, 130, 64, 92);
    SceneObject& root = panel.object();
    auto& info = root.Add<EventMarathonAreaInfo>();
    menu._eventMarathonAreaInfo = &info;
    root.Add<CanvasGroup>();
    root.Add<StateAnimation>().AddInOut(SlideSheet({80, 0}, 0.2f));
    info._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    // The details start inactive, so the screen opens with the list.
    root.SetActive(false);
    auto& rows = ui::Column(root, "Rows", {.spacing = 14, .padding = {36, 28}, .stretch = true});
    auto& first = ui::Row(rows, "Head", {.spacing = 20});
    ui::Sized(first, {-1, 68});
    info._nameLabel = &parts::Line(first, "Name", 64, {.size = theme.title, .weight = FontWeight::Bold});
    ui::Sized(*info._nameLabel, {-1, 64}, 1);
    info._difficulty = &Ready<DifficultyUI>(first, "UI/Common/Difficulty");
    auto& facts = ui::Row(rows, "Facts", {.spacing = 20});
    ui::Sized(facts, {-1, 48});
    Caption(facts, "Menu", "RECOMMEND_POWER");
    info._recommendPowerCountLabel = &ui::Text(
        facts, "Power", "", {.size = theme.subheading, .color = theme.warning, .weight = FontWeight::Bold});
    // The spacer takes the free width and pushes the needed stamina to the right end of the line.
    ui::Spacer(facts);
    Caption(facts, "Menu", "NEED");
    info._playTicket = StaminaCost(facts, 34);

    auto& room = ui::Area(rows, "Room");
    // The rewards get the height that the fixed lines above and below leave. A taller line
    // elsewhere in the column makes this area smaller.
    ui::Sized(room, {-1, 100}, 1);
    auto& rewards = ui::List(room, "Rewards", 0);
    // Make the list wider, because the rows have margins of their own.
    Rect::Of(rewards.object())->Fill(-16, 0, -16, 0);
    info._areaInfoScrollView = &rewards.object().Add<DailyQuestRewardList>();
    parts::RewardRows(*info._areaInfoScrollView);

    auto& last = ui::Row(rows, "Last", {.spacing = 32});
    ui::Sized(last, {-1, 150});
    auto& enemies = ui::Column(last, "Enemies", {.spacing = 4, .stretch = true});
    ui::Sized(enemies, {-1, 150}, 1);
    Caption(enemies, "EventQuestMenu", "MARATHON_EVENT_APPEARING_ENEMY_COUNT_TITLE");
    auto& count = ui::Area(enemies, "Count");
    ui::Sized(count, {-1, 72});
    // The buttons and the number share one area. The number is centred in it, between the buttons,
    // and not laid out beside them.
    info._enemyCountButtons = &parts::AddCountChangeButtons(count, "Buttons", 140);
    info._enemyCountLabel =
        &ui::Text(count, "Number", "", {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    Caption(enemies, "EventQuestMenu", "MARATHON_EVENT_APPEARING_ENEMY_COUNT_WARNING").fontSize = theme.tiny;
    auto& start = ui::PushButton<CustomButton>(last, "Start", "", ui::ButtonKind::Main, {420, 110});
    parts::Localised(*start.object().GetInChildren<Label>(), "Menu", "PARTY_MENU_TITLE");
    parts::ButtonGlyph(start);
    info._startButton = &start;
}

// Builds the parts that belong to the event and not to a stage: the background, the character, the
// catchphrase, the period, the bonus button and the ticket row.
static void Header(EventMarathonMenuScene& menu) {
    SceneObject& root = ui::Area(menu, "Header").object();
    auto& info = root.Add<EventMarathonCommonInfo>();
    menu._eventMarathonCommonInfo = &info;
    // The picture goes into the layer behind the menu and not under this root, so it doesn't cover
    // the other parts of the screen.
    info._bgImage = &ui::Fill(parts::Behind(menu), "Picture", Color(1));
    info._bgImage->fit = PictureFit::Cover;
    info._bgImage->hittable = false;
    SceneObject& chara = ui::Area(root, "Character").object();
    Rect& place = Rect::Of(chara)->Fill(0, 130, 0, 92);
    // Fill stretches the rectangle in both directions. Moving the right anchor to the left edge
    // ends the horizontal stretch, so the next two lines can set a fixed place and width, while
    // the height still follows the screen.
    place.anchorMax.x = 0;
    // The position is that of the pivot, so this keeps the left edge at 64 for any pivot. With a
    // pivot of 0.5 the position is 344, and 344 - 280 = 64.
    place.position.x = 64 + 560 * place.pivot.x;
    place.size.x = 560;
    info._charaImage = &ui::Fill(chara, "Picture", Color(1));
    info._charaImage->fit = PictureFit::Cover;
    info._charaImage->radius = theme.radius;
    info._charaImage->hittable = false;
    chara.Add<CanvasGroup>();
    // The character slides from the left, opposite to the stage views, which use +80.
    chara.Add<StateAnimation>().AddInOut(SlideSheet({-80, 0}, 0.2f));
    info._charaAnimationPlayer = &chara.Add<UISimpleAnimationPlayer>();
    info._catchphraseImage = Shown(root, "Catchphrase", {560, 120});
    Rect::Of(info._catchphraseImage->object())->AnchorAt({0, 0}, {0, 0}, {64, 296});
    auto& until = ui::Panel(root, "Period", {560, 160});
    until.color = plate;
    Rect::Of(until.object())->AnchorAt({0, 0}, {0, 0}, {64, 92});
    auto& rows = ui::Column(until, "Rows", {.spacing = 10, .padding = {20, 14}, .stretch = true});
    info._endDateLabel = &ui::Text(rows, "Until", "", {.size = theme.small, .horizontal = Align::Middle});
    ui::Sized(*info._endDateLabel, {-1, 36});
    auto& bonus = ui::PushButton<CustomButton>(rows, "Bonus", "", ui::ButtonKind::Plain, {-1, 80});
    parts::Localised(*bonus.object().GetInChildren<Label>(), "Menu", "EVENT_BONUS");
    parts::ButtonGlyph(bonus);
    info._eventBonusButton = &bonus;
    info._eventMarathonTicketInfo = &parts::TicketInfo(ui::Area(root, "Tickets").object(), true);
}

static const AuthoredScene marathonMenu("EventMarathonMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<EventMarathonMenuScene>(scene, "EventMarathonMenu");
    SceneObject& screen = menu.object();
    // The header comes first, so that the stage views lie above it where they overlap.
    Header(menu);
    Stages(menu);
    Stage(menu);
    menu._backButton = &parts::MenuBackButton(screen);
    menu._tipsButton = &parts::MenuTipsButton(screen);
    // The area for pop-ups is made after the other parts of the screen, so that they open above
    // them.
    menu._popups = &ui::Area(screen, "Popups").object();
    // Banners deep inside the stage view need this area too. It exists only now, so the pointer
    // can't be set in Stages.
    menu._eventMarathonStageInfo->_eventBannerListCtrl->_popupParent = menu._popups;
});

// The pop-ups

template <class Popup> static std::pair<Popup&, LayoutGroup&> EventPopup(SceneObject& root, glm::vec2 size) {
    // The component must be on the root before the frame is built, because PopupFrame works on it.
    // The rows that come back are where the caller adds its own content.
    auto& popup = root.Add<Popup>();
    auto& rows = parts::PopupFrame(popup, size);
    rows.spacing = 12;
    return {popup, rows};
}

// The height is the least that the text gets. The weight of 1 also gives it the space that the
// other rows don't use.
static Label& Body(LayoutGroup& rows, float height) {
    auto& body = ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(body, {-1, height}, 1);
    return body;
}

static ItemIcon* MiddleIcon(LayoutGroup& rows) {
    auto& row = ui::Row(rows, "Item", {.along = Align::Middle});
    ui::Sized(row, {-1, 144});
    return &parts::Icon(row, "Icon", 144);
}

static const AuthoredTemplate stageSkipPopup(EventMarathonSkipPopup::address, [](SceneObject& root) {
    // The pair holds references, so these names refer to the component and the rows in the tree
    // and not to copies.
    auto [popup, rows] = EventPopup<EventMarathonSkipPopup>(root, {1000, 720});
    auto& first = ui::Row(rows, "Stage", {.spacing = 20, .along = Align::Middle});
    ui::Sized(first, {-1, 64});
    popup._nameLabel = &ui::Text(first, "Name", "", {.size = theme.heading, .weight = FontWeight::Bold});
    popup._difficulty = &Ready<DifficultyUI>(first, "UI/Common/Difficulty");
    auto& count = ui::Area(rows, "Count");
    ui::Sized(count, {-1, 96});
    // As in the stage details, the number added below lies in the same area as the buttons.
    popup._countChangeButtons = &parts::AddCountChangeButtons(count, "Buttons");
    popup._skipCountLabel = &ui::Text(
        count, "Number", "", {.size = theme.title, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    popup._bodyLabel = &Body(rows, 60);
    popup._skipTickets = parts::Holding(rows, "Tickets", "");
    popup._stamina = parts::Holding(rows, "Stamina", "");
});

static const AuthoredTemplate
    eventRecoverPopup(EventMarathonStaminaRecoverPopup::address, [](SceneObject& root) {
        auto [popup, rows] = EventPopup<EventMarathonStaminaRecoverPopup>(root, {1000, 760});
        popup._pointMissingLabel =
            &ui::Text(rows, "Missing", "",
                      {.color = theme.danger, .weight = FontWeight::Bold, .horizontal = Align::Middle});
        ui::Sized(*popup._pointMissingLabel, {-1, 44});
        popup._itemIcon = MiddleIcon(rows);
        popup._bodyLabel = &Body(rows, 60);
        popup._stamina = parts::Holding(rows, "Stamina", "");
        popup._gems = parts::Holding(rows, "Gems", "ダイヤ");
        popup._recoveryTimeLabel = &ui::Text(
            rows, "Time", "", {.size = theme.small, .color = theme.faint, .horizontal = Align::Middle});
        ui::Sized(*popup._recoveryTimeLabel, {-1, 40});
        // The button comes from EventPopup, so this line can't go before that call. The list holds
        // the graphics that the button has at this moment, and any added later would be missing
        // from it.
        popup._button2->_subGraphics = popup._button2->object().GetAllInChildren<Graphic>(true);
    });

static const AuthoredTemplate eventStaminaPopup(EventMarathonStaminaPopup::address, [](SceneObject& root) {
    auto [popup, rows] = EventPopup<EventMarathonStaminaPopup>(root, {900, 560});
    popup._itemIcon = MiddleIcon(rows);
    popup._countLabel = &ui::Text(
        rows, "Count", "", {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    ui::Sized(*popup._countLabel, {-1, 56});
    popup._bodyLabel = &Body(rows, 60);
});

// One icon in the list of event bonuses. The item takes the top 8 + 160 = 168 and the badges the
// bottom 10 + 74 = 84, which leaves a gap of 4 in the height of 256.
static const AuthoredTemplate bonusCell("EventBonusListPopup/Icon", [](SceneObject& root) {
    parts::SizedRoot(root, {200, 256});
    auto& cell = root.Add<EventBonusIconCell>();
    SceneObject& place = ui::Area(root, "Item").object();
    Rect::Of(place)->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -8}).size = {160, 160};
    cell._itemIcon = &parts::Icon(place, "Icon", 160);
    // The cover is added after the item icon but before the level, rarity and awakening signs, so
    // it darkens the item and leaves those signs readable.
    auto& cover = parts::Shape(place, "Cover", Faded(theme.background, 0.6f), theme.radius);
    cell._cover = &cover.object();
    cell._extraAbilityLevelIcon = &Ready<ExtraAbilityLevelIcon>(place, "UI/Common/ExtraAbilityLevelIcon");
    Rect::Of(cell._extraAbilityLevelIcon->object())->AnchorAt({1, 0}, {1, 0}, {0, 0});
    // The rarity and the awakening sign have a common parent, so the cell can switch both with one
    // object.
    SceneObject& style = ui::Area(place, "Style").object();
    cell._styleInfoRoot = &style;
    cell._styleRareIcon = Shown(style, "Rarity", {64, 30});
    Rect::Of(cell._styleRareIcon->object())->AnchorAt({0, 1}, {0, 1}, {4, -4});
    auto& awakening = parts::Sign(style, "#D96BFF", "", 44);
    Rect::Of(awakening.object())->AnchorAt({1, 0}, {1, 0}, {-2, 2});
    cell._capUnlockIcon = &awakening.object();
    cell._capUnlockLabel =
        &ui::Text(awakening, "Count", "",
                  {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto& badges = ui::Column(root, "Badges", {.spacing = 4, .across = Align::Middle});
    Rect::Of(badges.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 10}).size = {200, 74};
    // Each cell has exactly two badges from the start. With the gap of 4, each can be up to 35
    // high in the column of 74.
    for (int i = 0; i < 2; ++i)
        cell._eventBonusBadges.push_back(&Ready<EventBonusBadge>(badges, "UI/Common/EventBonusBadge"));
    cell._button = &root.Add<CustomButton>();
});

static const AuthoredTemplate bonusListPopup(EventBonusListPopup::address, [](SceneObject& root) {
    // The height of 0 is only a placeholder, because FitHeight on the next line makes the height
    // follow the content. That call needs the animation player, which exists once EventPopup has
    // returned.
    auto [popup, rows] = EventPopup<EventBonusListPopup>(root, {1200, 0});
    parts::FitHeight(*popup._animationPlayer);
    popup._bodyLabel = &ui::Text(rows, "Body", "", {.horizontal = Align::Middle});
    ui::Sized(*popup._bodyLabel, {-1, 56});
    popup._list = &parts::Items<EventSpecialEffectIconData>(rows, "Icons", "EventBonusListPopup/Icon", 5);
    ui::Sized(*popup._list->_scroller, {-1, 100}, 1);
});
