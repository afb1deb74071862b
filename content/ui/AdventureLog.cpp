/*
 * Builds the log window of an adventure and the lines in it. The window has a title, a scrolling
 * list and a close button, and its controller gets a template from which it can make lines. Each
 * line has a voice button on the left and the speaker's name above the text on the right. The
 * names and texts start empty.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/adventure/engine/AdventureLogController.h"

using namespace solvane;

static Graphic& VoiceMark(CustomButton& button, const char* name, const char* text, Color color) {
    return ui::Text(button, name, text, {.size = theme.body, .color = color, .horizontal = Align::Middle});
}

static void BuildLine(SceneObject& root) {
    // The size is 0 here, as the list sets the item's width, and the LayoutGroup sets the height.
    root.Add<Rect>().size = {0, 0};
    auto& item = root.Add<AdventureLogItem>();
    auto& row = root.Add<LayoutGroup>();
    row.flow = Flow::Row;
    row.spacing = 20;
    row.padding = {20, 14};
    // The line grows with its text, so a long message takes more height instead of being cut.
    row.fitHeight = true;
    // This area keeps its width when the button is hidden, so that all texts begin at the same place.
    auto& place = ui::Area(row, "Voice");
    ui::Sized(place, {64, 64});
    SceneObject& look = ui::Picture(place, "Button", {64, 64}).object();
    look.GetRequired<Image>().color = theme.raised;
    look.GetRequired<Image>().radius = 32;
    item.voiceButton = &look.Add<CustomButton>();
    // Both marks are the same sign in the same place and differ in colour alone, so switching from
    // one to the other looks like a change of colour.
    item.offText = &VoiceMark(*item.voiceButton, "Silent", "♪", theme.text);
    item.onText = &VoiceMark(*item.voiceButton, "Sounds", "♪", theme.accent);
    auto& words = ui::Column(row, "Words", {.spacing = 4, .stretch = true, .grow = 1});
    item.NameTextGui = &ui::Text(words, "Name", "",
                                 {.size = theme.small, .color = theme.accent, .weight = FontWeight::Bold});
    item.TextGui = &ui::Text(words, "Text", "", {.size = theme.subheading});
    item.TextGui->lineSpacing = 10;
    item.cursorParent = &parts::CursorFrame(root, 14, 0);
}

static const AuthoredTemplate adventureLog("Adventure/Log", [](SceneObject& root) {
    auto& log = root.Add<AdventureLogController>();
    auto [background, rows, animation] = parts::Window(root, {1480, 920});
    log._animationPlayer = &animation;
    log.background = &background;
    parts::Title(rows).text = "ログ";
    log.scroll = &ui::Scroll(rows, "Lines");
    // The list grows into the height that the title and the buttons leave.
    ui::Sized(*log.scroll, {-1, 100}, 1);
    // The lines are built with a width of 0 and rely on this to get the width of the list.
    log.scroll->content->object().GetRequired<LayoutGroup>().stretch = true;
    log.logItem = TemplateOf<AdventureLogItem>("Adventure/LogLine", &BuildLine);
    log.CloseButton = &ui::PushButton<CustomButton>(parts::Buttons(rows), "Close", "閉じる");
    parts::ButtonGlyph(*log.CloseButton);
});
