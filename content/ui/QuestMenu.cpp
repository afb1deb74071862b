/*
 * Builds the story quest screen, which has a row of chapters and a page for one chapter with a
 * list of episodes or scenes beside it. Everything that belongs to these pages hangs under one
 * object, whose animation states slide the parts in and out by their object names. Popups and the
 * tutorial are siblings of that object, so fading the pages doesn't affect them. The cells come
 * from templates that are found by path.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestMenuCells.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TutorialMaskOrganizer.h"

using namespace solvane;

namespace {

constexpr float headHeight = 128, footHeight = 96;
constexpr float chapterWidth = 720;
// How far the list of chapters extends beyond the safe area, so that it reaches the edges of a screen with a
// notch.
constexpr float chaptersBeyond = 200;

// Adds a scroller and a view of the given type to the same object and connects them. The view type
// needs the members scroller and _cellTemplate.
template <class View> View& MenuList(ui::Parent parent, const char* cell, float spacing, bool horizontal) {
    auto& scroller = ui::List(parent, "List", spacing, horizontal);
    auto& list = scroller.object().template Add<View>();
    list.scroller = &scroller;
    list._cellTemplate = AuthoredTemplate::Find(cell);
    return list;
}

// A list on the page of a chapter, beside the panel about the chapter.
ChoiceScrollView& SideList(ui::Parent pages, const char* name, const char* cell, Ref<SceneObject>& content) {
    auto& side = ui::Area(pages, name);
    // The slide animation fades this object, and the group applies the alpha to everything inside
    // it. The name passed in has to be the one that the animation tracks use.
    side.object().Add<CanvasGroup>();
    // Hands the whole side area back to the caller, while the return value is just the list inside
    // it.
    content = &side.object();
    auto& list = MenuList<ChoiceScrollView>(side, cell, 20, false);
    Rect& room = Rect::Of(list.object())->Fill(0, headHeight, 0, footHeight);
    // The list hangs from the middle of the page and not from an edge, so its distance to the
    // chapter's cell stays the same on wide and narrow screens.
    room.anchorMin.x = room.anchorMax.x = 0.5f;
    room.pivot.x = 0;
    room.position.x = -96;
    // Rows of 1000 plus 8 of padding on each side.
    room.size.x = 1016;
    list.scroller->padding = {8, 8};
    // Snapping brings the middle of a row to the middle of the view.
    list.scroller->snapViewOffset = list.scroller->snapCellOffset = 0.5f;
    return list;
}

// A button with an arrow, which covers the chapter beside the middle one. A tap moves that chapter to the
// middle.
CustomButton& Aside(ui::Parent list, const char* name, const char* sign, float side) {
    Rect& area = ui::Area(list, name).Fill();
    // The side is 0 for left and 1 for right. The anchors take that half of the list, and the size
    // and position then cut off half a chapter at the middle. In a list 2320 wide the left area
    // covers 0 to 800, the middle chapter 800 to 1520 and the right area 1520 to 2320.
    area.anchorMin.x = side / 2;
    area.anchorMax.x = (side + 1) / 2;
    area.size.x = -chapterWidth / 2;
    area.position.x = (side - 0.5f) * chapterWidth / 2;
    area.object().Add<Image>().color = {0, 0, 0, 0};
    auto& arrow = ui::Panel(area, "Arrow", {88, 88});
    arrow.radius = 44;
    // The list extends 200 beyond the safe area, so the arrow moves inwards by 200 + 56 = 256: to
    // the right on the left side, to the left on the right side. It ends up 56 inside the safe
    // area.
    Rect::Of(arrow.object())
        ->AnchorAt({side, 0.5f}, {side, 0.5f}, {(1 - 2 * side) * (chaptersBeyond + 56), 0});
    ui::Text(arrow, "Sign", sign, {.size = 60, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto& button = area.object().Add<CustomButton>();
    button._buttonAnimation = false;
    return button;
}

// The length has to match the last key of the SlideIn tracks, which is also at 0.25.
SheetPtr PageSheet(std::vector<AnimationTrack> tracks) {
    return std::make_shared<AnimationSheet>(AnimationSheet{0.25f, Wrap::Once, std::move(tracks)});
}

std::vector<AnimationTrack> SlideIn(const char* part, float from) {
    return {{part, Animated::Alpha, {{0, 0}, {0.25f, 1}}}, {part, Animated::MoveX, {{0, from}, {0.25f, 0}}}};
}

// Adds the tutorial that points at the next scene of the story, in two versions: with and without a text.
void AddTutorial(TutorialMaskOrganizer& organizer) {
    TutorialMaskOrganizer::TutorialStepData choose;
    choose._arrowEnabled = choose._arrowIsButtonFocus = true;
    // Copied after the arrow flags are set, so both versions point at the button in the same way
    // and differ in the text alone.
    auto explained = choose;
    explained._textKey = "MAIN_STORY_SELECT";
    organizer._tutorialMaskDataList = {{"MainStoryTutorial", {explained}},
                                       {"MainStoryTutorialNoMessage", {choose}}};
}

}

static const AuthoredScene questMenu("Assets/Scenes/Menu/QuestMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<QuestMenuScene>(scene, "QuestMenu");
    SceneObject& screen = menu.object();
    auto& picture = ui::Fill(parts::Behind(menu), "Picture", Color(1));
    picture.fit = PictureFit::Cover;
    menu._background = &picture;
    // Darkens the picture so that text stays readable, more strongly towards the bottom.
    ui::Fill(parts::Behind(menu), "Shade", Faded(theme.background, 0.72f)).bottomColor =
        Faded(theme.background, 0.94f);

    auto& pages = ui::Area(screen, "Pages");
    menu._pages = &pages.object().Add<CanvasGroup>();

    auto& chapters = ui::Area(pages, "Chapters");
    menu._chapter_select_content = &chapters.object();
    menu._chapter_scroll_view =
        &MenuList<MainQuestScrollView>(chapters, "QuestMenu/MainQuestScrollViewCell", 56, true);
    Rect& room = Rect::Of(menu._chapter_scroll_view->object())->Fill(-chaptersBeyond, 0, -chaptersBeyond, 0);
    // The negative margins above widen the list on both sides. The height is fixed instead: a
    // chapter of 608 with 24 of padding above and below makes 656.
    room.anchorMin.y = room.anchorMax.y = 0.5f;
    room.size.y = 656;
    auto& scroller = *menu._chapter_scroll_view->scroller;
    scroller.padding = {0, 24};
    scroller.snapViewOffset = scroller.snapCellOffset = 0.5f;
    // Leaves the gap of 56 out of the snapping, so the chapter itself stops in the middle. The
    // areas of the side buttons are computed for exactly that position.
    scroller.snapCountsSpacing = false;
    menu._left_slide_button = &Aside(scroller, "Left", "‹", 0);
    menu._right_slide_button = &Aside(scroller, "Right", "›", 1);

    auto& chosen = ui::Area(pages, "Chapter");
    chosen.object().Add<CanvasGroup>();
    menu.chapterCellContent = &chosen.object();
    auto& chapter = AuthoredTemplate::Find("QuestMenu/MainQuestScrollViewCell")->Instantiate(chosen.object());
    // The cell's right edge is 136 left of the middle and the side list starts at 96 left of it,
    // which leaves 40 between them. The extra 8 at the top matches the list's padding.
    Rect::Of(chapter)->AnchorAt({0.5f, 1}, {1, 1}, {-136, -headHeight - 8});
    menu._chapter_cell = &chapter.GetRequired<MainQuestScrollViewCell>();
    // On this page the player can't press the chapter's cell, so the cell must not block taps.
    chapter.Add<CanvasGroup>().blocksPointers = false;
    menu._episode_scroll_view = &SideList(pages, "Episodes", "QuestMenu/QuestMenuEpisodeScrollViewCell",
                                          menu._episode_select_content);
    menu.freeSceneScrollView =
        &SideList(pages, "Scenes", "QuestMenu/FreeSceneScrollCell", menu.freeSceneSelectContent);

    auto episodes = SlideIn("Episodes", 160);
    // Episodes come in from the right and the chapter from the left in one sheet, so they move
    // together.
    std::ranges::copy(SlideIn("Chapter", -160), std::back_inserter(episodes));
    const SheetPtr episodeSheet = PageSheet(std::move(episodes)),
                   sceneSheet = PageSheet(SlideIn("Scenes", 160));
    // The states for leaving play the same sheets backwards, so a change to the way in also
    // changes the way out. The states named after the chapter move the list of scenes, while the
    // chapter's cell has its tracks in the episode sheet.
    pages.object()
        .Add<StateAnimation>()
        .AddState("EpisodeIn", episodeSheet)
        .AddState("EpisodeOut", episodeSheet, -1)
        .AddState("ChapterIn", sceneSheet)
        .AddState("ChapterOut", sceneSheet, -1);
    menu._questSelectAnimationPlayer = &pages.object().Add<UISimpleAnimationPlayer>();

    menu._back_button = &parts::MenuBackButton(pages);
    menu._tips_button = &parts::MenuTipsButton(pages);
    menu._home_button =
        &ui::PushButton<CustomButton>(pages, "Home", "ホーム", ui::ButtonKind::Plain, {220, 72});
    Rect::Of(menu._home_button->object())->AnchorAt({1, 1}, {1, 1}, {-176, -32});
    parts::ButtonGlyph(*menu._home_button);

    menu._popupParent = &ui::Area(screen, "Popups").object();
    // The question window is created together with the screen, not when it is first needed.
    auto& question =
        AuthoredTemplate::Find("QuestMenu/MainQuestSelectWindow")->Instantiate(*menu._popupParent);
    menu._main_quest_select_window = &question.GetRequired<MainQuestSelectWindow>();
    auto& tutorial = ui::Area(screen, "Tutorial");
    menu._tutorialMaskOrganizer = &tutorial.object().Add<TutorialMaskOrganizer>();
    menu._tutorialMaskOrganizer->SetParent(&tutorial.object());
    AddTutorial(*menu._tutorialMaskOrganizer);
});
