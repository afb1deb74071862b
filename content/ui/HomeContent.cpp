/*
 * Builds the content menu, a page of four large entries with arrows to turn pages, and the popup
 * in which the player selects an event. The template at the end runs the builders and hands the
 * created parts to HomeContentMenu through its fields. The page, the popup and the tutorial guide
 * are separate children of the root, in that order, so that the later ones lie over the page and
 * the page can fade without them. The tutorial steps look up entries by index, so the entries must
 * be created first.
 */
#include "content/ui/TutorialSteps.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/ui/TutorialMaskOrganizer.h"

using namespace solvane;

namespace {

// Used for the grid's cells, for the entries and for the width of the lock's strip, so a change
// here keeps them in step.
constexpr glm::vec2 entrySize = {856, 328};
// Two banners and the gap of 40 fill a row exactly: 700 + 40 + 700 = 1440, the width of the rows
// and headings in the popup.
constexpr glm::vec2 eventBannerSize = {700, 230};

// Adds a tag with a short text in a corner of a menu entry.
Label& EntryTag(ui::Parent parent, const char* name, Color color, glm::vec2 place) {
    auto& tag = ui::Picture(parent, name, {280, 48});
    tag.color = color;
    tag.radius = 24;
    tag.hittable = false;
    // `place` is both the anchor and the pivot, and the offset always points into the entry. For
    // example, {1, 1} gives the upper right corner with an offset of (-28, -24), and {1, 0} the
    // lower right corner with (-28, 24).
    Rect::Of(tag.object())->AnchorAt(place, place, {place.x > 0.5f ? -28 : 28, place.y > 0.5f ? -24 : 24});
    // Returns the label, not the tag. Callers reach the tag as the label's parent.
    return ui::Text<CustomRichText>(tag, "Text", "",
                                    {.size = theme.small,
                                     .color = ui::TextColorOn(color),
                                     .weight = FontWeight::Bold,
                                     .horizontal = Align::Middle});
}

// `number` only makes the object's name distinct. The entry's index in the menu comes from the
// order in which the caller stores the cells.
HomeContentListButtonCell& Entry(ui::Parent parent, int number) {
    auto& look = ui::Picture(parent, fmt::format("Entry{}", number), entrySize);
    look.color = theme.surface;
    look.bottomColor = theme.raised;
    look.radius = theme.radius;
    SceneObject& root = look.object();
    auto& cell = root.Add<HomeContentListButtonCell>();
    parts::Shape(root, "Edge", theme.line, theme.radius, 3);
    auto& row = ui::Row(root, "Row", {.spacing = 32, .padding = {40, 24}});
    cell._button_icon = &ui::Picture(row, "Icon", {200, 200});
    cell._button_icon->color = Color(1);
    cell._button_icon->fit = PictureFit::Whole;
    // The column grows, so the words get the width that the icon leaves free.
    auto& words =
        ui::Column(row, "Words", {.spacing = 12, .along = Align::Middle, .stretch = true, .grow = 1});
    cell._name_label = &ui::Text(words, "Name", "", {.size = theme.title, .weight = FontWeight::Bold});
    cell._name_label->wrap = false;
    cell._description_label =
        &ui::Text(words, "Description", "", {.size = theme.small, .color = theme.faint});

    auto& campaign = EntryTag(root, "Campaign", theme.alert, {1, 1});
    cell._campaign_info_label = &campaign;
    // The base is the whole tag, so hiding it removes the coloured background together with the
    // text.
    cell._campaign_base = campaign.object().Parent();
    auto& left = EntryTag(root, "TimeLimit", theme.background, {1, 0});
    cell._time_limit_label = &left;
    cell._time_limit_base = left.object().Parent();

    // The cover is translucent, so that the player can still read the locked entry.
    auto& lock = ui::Fill(root, "Lock", Faded(theme.background, 0.6f));
    lock.radius = theme.radius;
    cell._content_lock_canvas_group = &lock.object().Add<CanvasGroup>();
    // The cover must not catch pointer events, or they would not reach the button on the entry
    // below it.
    cell._content_lock_canvas_group->blocksPointers = false;
    // The time limit tag begins 24 above the entry's lower edge and is 48 high, so it ends at 72.
    // This strip needs the same height to cover it fully, and the lock must be added after the
    // tags to lie over them.
    auto& condition = ui::Picture(lock, "Condition", {entrySize.x, 72});
    // The label with the condition covers the label with the remaining time, so its background must be
    // opaque.
    condition.color = theme.background;
    condition.radius = theme.radius;
    condition.hittable = false;
    Rect::Of(condition.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0});
    cell._content_lock_label =
        &ui::Text(condition, "Text", "", {.color = theme.warning, .horizontal = Align::Middle});

    // A light that flashes over an entry when it has just been unlocked.
    auto& light = ui::Fill(root, "Light", Faded(theme.warning, 0.5f));
    light.radius = theme.radius;
    light.hittable = false;
    // Keeps the light invisible until the animation plays.
    light.object().Add<CanvasGroup>().alpha = 0;
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 1.2f;
    // Two flashes: full strength at 0.2 seconds, down to 0.3, then a weaker one of 0.8 at 0.7
    // seconds. The last key is 0 at the sheet's end, so no light remains on the entry.
    sheet->tracks = {{"", Animated::Alpha, {{0, 0}, {0.2f, 1}, {0.5f, 0.3f}, {0.7f, 0.8f}, {1.2f, 0}}}};
    cell._open_animation = &parts::AnimationPlayer(light.object(), "Release", sheet);

    // The button sits on the entry's root, so the whole entry can be pressed. The tutorial steps
    // find the button through this field.
    cell._content_badge_button = &root.Add<BadgeButton>();
    cell._content_badge_button->_badges = parts::CornerBadges(root);
    parts::ButtonCursor(*cell._content_badge_button, theme.radius + 8);
    return cell;
}

std::shared_ptr<const Template> EventHeading(const char* text) {
    // The lambda keeps the pointer, not a copy of the text, and runs whenever a heading is
    // created. `text` must therefore outlive the template, as the string literals passed below do.
    return std::make_shared<Template>("Heading", [text](SceneObject& root) {
        parts::SizedRoot(root, {1440, 56});
        ui::SetText(root.Add<Label>(), text, {.size = theme.heading, .weight = FontWeight::Bold});
    });
}

void EventBanner(SceneObject& root) {
    parts::SizedRoot(root, eventBannerSize);
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    auto& banner = root.Add<ContentEventSelectBannerItem>();
    // The ring is created before the picture, so the picture lies over it once it is shown.
    banner._loading = &parts::LoadingRing(root, 64);
    banner._bannerImage = &ui::Fill(root, "Picture", Color(1));
    banner._bannerImage->radius = theme.radius;
    banner._bannerImage->hittable = false;
    banner._nameLabel = &ui::Text(root, "Name", "", {.size = theme.heading, .weight = FontWeight::Bold});
    banner._nameLabel->plate = theme.plate;
    banner._nameLabel->autoSize = true;
    banner._nameLabel->maxSize = theme.heading;
    // Place the name above the heads of the characters in the picture.
    Rect::Of(banner._nameLabel->object())->Fill(24, 12, 24, 160);
    auto& time = ui::Picture(root, "Time", {eventBannerSize.x, 48});
    Rect::Of(time.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0});
    time.color = Faded(theme.background, 0.8f);
    time.hittable = false;
    // Points to the strip, not to its label, so the background and the text are hidden together.
    banner._schedule = &time.object();
    banner._schedule_text = &ui::Text(time, "Text", "", {.size = theme.small, .horizontal = Align::Middle});
    banner._button = &root.Add<CustomButton>();
    parts::ButtonCursor(*banner._button, theme.radius + 8);
}

ContentEventSelectPopup& EventSelect(SceneObject& root) {
    auto& popup = root.Add<ContentEventSelectPopup>();
    auto [background, rows, animation] = parts::Window(root, {1560, 940});
    popup._animationPlayer = &animation;
    popup._backgroundButton = &background;
    parts::Title(rows).text = "イベント選択";
    auto& list = ui::Scroll(rows, "Events");
    // The list takes the height that the title and the buttons leave free; 100 is only its base
    // height.
    ui::Sized(list, {-1, 100}, 1);
    // Leave room for the cursor's frame.
    list.content->object().GetRequired<LayoutGroup>().padding = 12;
    popup._scroll_rect = &list;
    // The cursor component sits on the popup's root but moves within the list.
    root.Add<PageCursor>().WrapAround(&list.object(), PageCursor::WrapAxis::Both);
    popup._open_event_title = EventHeading("開催中のイベント");
    popup._close_event_title = EventHeading("終了したイベント");
    // An empty row for the list. The banners come from `_bannerTemplate` and are laid out by this
    // group with a gap of 40.
    popup._banner_scroll_view_cell = std::make_shared<Template>("Row", [](SceneObject& row) {
        parts::SizedRoot(row, {1440, eventBannerSize.y});
        auto& group = row.Add<LayoutGroup>();
        group.flow = Flow::Row;
        group.spacing = 40;
    });
    popup._bannerTemplate = {"Banner", &EventBanner};
    popup._okButton = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Ok", "閉じる");
    parts::ButtonGlyph(*popup._okButton);
    return popup;
}

}

static const AuthoredTemplate contentMenu("Home/ContentMenu", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& menu = root.Add<HomeContentMenu>();
    SceneObject& page = ui::Area(root, "Screen").object();
    parts::Backdrop(page);
    SceneObject& screen = parts::MenuArea(page).object();
    menu._back_button = &parts::MenuBackButton(screen);
    menu._back_button->_button->acbAssetAddress = "Sound/menu";
    menu._back_button->_button->cueName = "se_sys_menu_back";

    auto& entries = ui::Grid(screen, "Entries", entrySize, {.spacing = 40, .padding = {84, 170}});
    // The order matters: the index of a cell in this list is what the tutorial steps below use.
    for (int i = 0; i < 4; ++i)
        menu._content_list_button_cell_list.push_back(&Entry(entries, i));
    root.Add<PageCursor>().WrapAround(&entries.object(), PageCursor::WrapAxis::Columns);
    auto arrow = [&](const char* name, const char* text, float side) {
        auto& button = ui::PushButton<CustomButton>(screen, name, text, ui::ButtonKind::Plain, {56, 120});
        // `side` is 0 for the left edge and 1 for the right. It serves as anchor and pivot, and
        // the offset of 12 points inwards on both sides.
        Rect::Of(button.object())->AnchorAt({side, 0.5f}, {side, 0.5f}, {side > 0 ? -12 : 12, 0});
        return &button;
    };
    menu._previous_button = arrow("Previous", "‹", 0);
    menu._next_button = arrow("Next", "›", 1);
    // The group and the animation belong to the page, so the fade covers the backdrop and the
    // entries but not the popup or the guide, which hang from the root.
    page.Add<CanvasGroup>();
    page.Add<StateAnimation>().AddInOut(FadeSheet());
    menu._animationPlayer = &page.Add<UISimpleAnimationPlayer>();

    menu.content_event_select_popup = &EventSelect(root.AddChild("EventSelect"));
    SceneObject& guide = ui::Area(root, "Tutorial").object();
    menu._tutorial_organizer = &guide.Add<TutorialMaskOrganizer>();
    menu._tutorial_organizer->_parent = &guide;
    const auto tutorial = [&menu](size_t entry, const char* id, const char* text) {
        // The entry must already exist, since its button is read here, while the menu is being
        // built.
        const auto& button = menu._content_list_button_cell_list[entry]->_content_badge_button;
        return TutorialMaskOrganizer::TutorialMaskData(id, {parts::PressStep(button, text)});
    };
    // The indices refer to the first three entries. The fourth has no tutorial step.
    menu._tutorial_organizer->_tutorialMaskDataList = {tutorial(0, "DailyQuest", "CONTENT_DAILY_QUEST"),
                                                       tutorial(1, "TeamConflict", "CONTENT_TEAM_CONFLICT"),
                                                       tutorial(2, "Arena", "CONTENT_ARENA")};
    // The menu starts hidden. This comes last, after the children have been created.
    root.SetActive(false);
});
