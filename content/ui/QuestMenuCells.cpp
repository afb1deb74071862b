/*
 * Registers the templates for the cells of the story quest screen: a chapter's card, an episode's
 * row and the panel about one scene, which two kinds of list row contain. The helpers at the top
 * build the parts that these cards share, such as the ground, banner, pills, level cover, focus
 * frame and button. Each template adds its cell component and then fills the component's
 * references with the parts it creates. Animation sheets address parts by object name, so those
 * names are part of the contract.
 */
#include "game/menus/quest/QuestMenuCells.h"

#include "content/ui/Widgets.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"

using namespace solvane;

namespace {

constexpr glm::vec2 chapterSize = {720, 608};
constexpr glm::vec2 rowSize = {1000, 196};

// Makes the root itself the card by giving it a size and an image. The cell components are then
// added to that same object.
Image& Card(SceneObject& root, glm::vec2 size) {
    parts::SizedRoot(root, size);
    auto& card = root.Add<Image>();
    card.color = Faded(theme.surface, 0.94f);
    card.radius = theme.radius;
    card.shadow = {0, 0, 0, 0.4f};
    return card;
}

// An invisible button that covers the whole card.
CustomButton& CardButton(SceneObject& root) {
    // A transparent fill carries the button. The templates add it last, after the other parts of
    // the card.
    auto& button = ui::Fill(root, "Button", {0, 0, 0, 0}).object().Add<CustomButton>();
    button._buttonAnimation = false;
    return button;
}

SceneObject& FocusFrame(SceneObject& root) {
    return parts::Shape(root, "Focus", theme.chosen, theme.radius, 6).object();
}

Image& Banner(SceneObject& root) {
    // The size is provisional. A caller either stretches the banner over part of the card or gives
    // it a size in its row.
    auto& banner = ui::Picture(root, "Banner", {100, 100});
    banner.color = Color(1);
    banner.radius = 14;
    banner.fit = PictureFit::Cover;
    // Keeps the picture from catching taps that are meant for the card's button.
    banner.hittable = false;
    return banner;
}

Image& QuestPill(ui::Parent parent, const char* name, const char* text, Color color, float width = 148) {
    auto& label = parts::Pill(parent, name, color, width, 40);
    label.text = text;
    // Returns the ground of the pill, which is the label's parent. Callers can recolour it, or
    // hide the pill through its object.
    return label.object().Parent()->GetRequired<Image>();
}

// A pill with a sign and a word. QuestStatus can hide the word.
QuestStatus& Status(LayoutGroup& row, const char* name, const char* sign, const char* word, Color color) {
    // The width follows the content, unlike QuestPill, which has a fixed width.
    auto& pill = ui::Row(row, name, {.spacing = 8, .padding = {14, 6}, .fit = true});
    auto& ground = pill.object().Add<Image>();
    ground.color = color;
    ground.radius = 20;
    ground.hittable = false;
    const auto text = [&](const char* part, const char* shown) {
        // The text colour is derived from the ground, so another pill colour doesn't need a second
        // change here.
        return &ui::Text(pill, part, shown,
                         {.size = theme.tiny, .color = ui::TextColorOn(color), .weight = FontWeight::Bold})
                    .object();
    };
    // Nothing keeps a reference to the sign, because QuestStatus switches the word alone.
    text("Sign", sign);
    auto& status = pill.object().Add<QuestStatus>();
    status.status_text = text("Word", word);
    return status;
}

LevelCapMask& LevelCap(SceneObject& root) {
    auto& cover = parts::Shape(root, "LevelCap", Faded(theme.background, 0.85f), theme.radius);
    auto& mask = cover.object().Add<LevelCapMask>();
    mask._LevelCapMaskText = &ui::Text(
        cover, "Text", "", {.color = theme.warning, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    // The cover starts inactive, so a cell looks unlocked until its mask is switched on. The
    // component sits on the cover, and the text is inside it and appears with it.
    cover.object().SetActive(false);
    return mask;
}

Label& OneLine(Label& label) {
    label.wrap = false;
    label.overflow = Overflow::Ellipsis;
    return label;
}

// Swells the mark by 6 percent and back in 1.6 seconds. The first and last keys are equal, so the
// loop has no jump. The path needs the row to be called "Marks" and the pill "Progress".
SheetPtr PulseSheet() {
    return std::make_shared<AnimationSheet>(AnimationSheet{
        1.6f, Wrap::Loop, {{"Marks/Progress", Animated::Scale, {{0, 1}, {0.8f, 1.06f}, {1.6f, 1}}}}});
}

// Fades the object called "Title" from clear to full in 0.15 seconds. The chapter's cell plays it
// forwards and backwards.
SheetPtr TitleSheet() {
    return std::make_shared<AnimationSheet>(
        AnimationSheet{0.15f, Wrap::Once, {{"Title", Animated::Alpha, {{0, 0}, {0.15f, 1}}}}});
}

}

static const AuthoredTemplate chapterCell("QuestMenu/MainQuestScrollViewCell", [](SceneObject& root) {
    Card(root, chapterSize);
    auto& cell = root.Add<MainQuestScrollViewCell>();
    auto& banner = Banner(root);
    banner.radius = theme.radius;
    // Gives the banner a 16 to 9 shape at full width: 720 * 9 / 16 = 405, so the bottom margin is
    // 608 - 405 = 203. The lines of text go into that space.
    Rect::Of(banner.object())->Fill(0, 0, 0, chapterSize.y - chapterSize.x * 9 / 16);
    cell._cell_image = &banner;

    auto& marks = ui::Row(root, "Marks", {.spacing = 12, .fit = true});
    Rect::Of(marks.object())->AnchorAt({0, 1}, {0, 1}, {24, -24});
    cell.clear = &Status(marks, "Clear", "✓", "クリア", theme.good);
    cell.progress = &Status(marks, "Progress", "▶", "進行中", theme.accent);

    // Places a line by its distance from the bottom edge of the card. The number, with a height of
    // 44 at 124, gets a top margin of 608 - 124 - 44 = 440 and ends at 168, below the banner that
    // starts at 203.
    const auto line = [&](const char* name, float height, float above, ui::TextLook look) {
        auto& text = OneLine(ui::Text(root, name, "", look));
        Rect::Of(text.object())->Fill(36, chapterSize.y - above - height, 36, above);
        return &text;
    };
    cell._chapter_number_text = line("Number", 44, 124, {.size = theme.body, .weight = FontWeight::Bold});
    cell._select_number_color = theme.accent;
    cell._inactive_number_color = theme.faint;
    cell._title_text = line("Title", 68, 48, {.size = theme.title, .weight = FontWeight::Bold});
    // The fade of the title acts on this group's alpha.
    cell._title_text->object().Add<CanvasGroup>();
    cell._closedHint = line("Closed", 40, 14, {.size = theme.small, .color = theme.faint});

    cell._focus_image = &FocusFrame(root);
    cell._cell_button = &CardButton(root);
    // One title sheet serves both directions, since SwitchOut runs it in reverse.
    root.Add<StateAnimation>()
        .AddState("Roop", PulseSheet())
        .AddState("SwitchIn", TitleSheet())
        .AddState("SwitchOut", TitleSheet(), -1);
    cell._animation_player = &root.Add<UISimpleAnimationPlayer>();
});

static const AuthoredTemplate episodeCell("QuestMenu/QuestMenuEpisodeScrollViewCell", [](SceneObject& root) {
    Card(root, rowSize);
    auto& cell = root.Add<QuestMenuEpisodeScrollViewCell>();
    // The padding is given as left, top, right and bottom. Above and below it leaves 196 - 28 =
    // 168, the height of the banner, whose width of 298 keeps it close to 16 to 9.
    auto& row = ui::Row(root, "Row", {.spacing = 28, .padding = {14, 14, 32, 14}});
    cell._cell_image = &Banner(row.object());
    ui::Sized(*cell._cell_image, {298, 168});
    auto& texts =
        ui::Column(row, "Texts", {.spacing = 8, .along = Align::Middle, .stretch = true, .grow = 1});
    cell._episode_number_text = &ui::Text(
        texts, "Number", "", {.size = theme.small, .color = theme.accent, .weight = FontWeight::Bold});
    cell._title_text =
        &OneLine(ui::Text(texts, "Title", "", {.size = theme.heading, .weight = FontWeight::Bold}));
    // The cell gets the objects of the two pills, so it can show or hide them separately.
    cell.clear_image = &QuestPill(row, "Clear", "クリア", theme.good).object();
    cell._progressImage = &QuestPill(row, "Progress", "進行中", theme.accent).object();
    cell._LevelCapMask = &LevelCap(root);
    cell._focus_image = &FocusFrame(root);
    cell._cell_button = &CardButton(root);
});

static const AuthoredTemplate scenePanel("QuestMenu/QuestMenuChapterInfo", [](SceneObject& root) {
    Card(root, rowSize);
    auto& info = root.Add<QuestMenuChapterInfo>();
    auto& row = ui::Row(root, "Row", {.spacing = 28, .padding = {14, 14, 32, 14}});
    info._banner = &Banner(row.object());
    ui::Sized(*info._banner, {298, 168});
    // The pill is a child of the banner, so it stays in the picture's corner wherever the row puts
    // the picture.
    auto& boss = QuestPill(*info._banner, "Boss", "BOSS", theme.alert, 96);
    Rect::Of(boss.object())->AnchorAt({0, 1}, {0, 1}, {10, -10});
    info._bossLogoImage = &boss.object();

    auto& texts =
        ui::Column(row, "Texts", {.spacing = 12, .along = Align::Middle, .stretch = true, .grow = 1});
    auto& head = ui::Row(texts, "Head", {.spacing = 20});
    ui::Sized(head, {-1, 44});
    // Starts without a word and in the neutral line colour. The label is looked up inside the pill
    // because QuestPill returns the ground.
    info._titleObj = &QuestPill(head, "Kind", "", theme.line, 168);
    info._titleLabel = info._titleObj->object().GetInChildren<Label>();
    info._chapterLabel = &ui::Text(head, "Number", "", {.size = theme.heading, .weight = FontWeight::Bold});
    // Pushes the challenge marks and the clear pill to the right end of the head row.
    ui::Spacer(head);
    // The marks are stored from left to right, so index 0 is the object "Challenge0".
    for (int i = 0; i < 3; ++i)
        info._battleCharengeIcons.push_back(&parts::ChallengeMark(head, fmt::format("Challenge{}", i), 36));
    info._clearImage = &QuestPill(head, "Clear", "クリア", theme.good, 120).object();
    info._nameLabel = &ui::Text(texts, "Name", "", {.size = theme.body, .weight = FontWeight::Bold});
    info._explanationLabel = &ui::Text(texts, "Explanation", "", {.size = theme.small, .color = theme.faint});
    // Each kind of scene has a key and a colour for the pill in the head row. The story kind uses
    // the same colour that the pill is built with.
    info._storyDetail = {"STORY", theme.line};
    info._battleDetail = {"BATTLE", ParseColor("#A3600F")};
    info._bossBattleDetail = {"BOSS_BATTLE", theme.alert};

    info._LevelCapMask = &LevelCap(root);
    info._focusImage = &FocusFrame(root);
    info._button = &CardButton(root);
});

// Builds a list row that contains a QuestMenuChapterInfo, the panel about one scene of a story chapter.
template <class Cell> static Cell& PanelCell(SceneObject& root) {
    // The row has the size of the panel's own card, and Fill then ties the panel to the row, so
    // resizing the row resizes the panel. The cell type needs a member _chapterInfo.
    parts::SizedRoot(root, rowSize);
    auto& cell = root.Add<Cell>();
    auto& panel = AuthoredTemplate::Find("QuestMenu/QuestMenuChapterInfo")->Instantiate(root);
    Rect::Of(panel)->Fill();
    cell._chapterInfo = &panel.GetRequired<QuestMenuChapterInfo>();
    return cell;
}

static const AuthoredTemplate sceneCell("QuestMenu/FreeSceneScrollCell", [](SceneObject& root) {
    auto& cell = PanelCell<FreeSceneScrollCell>(root);
    // The button inside the panel also serves as the cell's button, so a second one on top isn't
    // needed.
    cell._cell_button = cell._chapterInfo->_button;
});

static const AuthoredTemplate sceneRow("QuestMenu/QuestChapterInfoCell", [](SceneObject& root) {
    // Tells the cell its height of 196, taken from the same constant as the root's size so that
    // the two can't drift apart.
    PanelCell<QuestChapterInfoCellView>(root).cellSize = rowSize.y;
});
