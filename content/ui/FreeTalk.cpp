/*
 * Builds the talk window of the field and the panel that catches taps during a message. The talk
 * template puts the speaker, message and arrow into a window and up to three answers into a column
 * above it, then gives FreeTalkWindow pointers to them. The window and the answers start hidden,
 * while the root that carries the component stays active.
 */
#include "content/ui/BattleParts.h"
#include "content/ui/Windows.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "game/input/PageCursor.h"

using namespace solvane;

namespace {

// The window stands 36 above the screen's edge, so its top is at 286. The answers start at a
// height of 350 and have to be moved if this height grows.
constexpr glm::vec2 windowSize = {1240, 250};

Label& Speaker(ui::Parent window) {
    auto& plate = ui::Picture(window, "Speaker", {420, 56});
    // The plate's centre lies on the window's upper edge, so 28 of its 56 stick out. It reaches a
    // height of 314, which leaves 36 below the answers.
    Rect::Of(plate.object())->AnchorAt({0, 1}, {0, 0.5f}, {36, 0});
    plate.color = theme.accent;
    plate.radius = 28;
    auto& name =
        ui::Text(plate, "Name", "",
                 {.color = theme.textOnLight, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    Rect::Of(name.object())->Fill(24, 4, 24, 4);
    name.wrap = false;
    name.autoSize = true;
    name.maxSize = theme.body;
    return name;
}

// An arrow that bobs in the lower right corner of the window. It shows that a tap continues the talk.
SceneObject& Arrow(ui::Parent window) {
    auto& arrow = ui::Text(window, "Arrow", "▼",
                           {.size = theme.subheading, .color = theme.accent, .horizontal = Align::Middle});
    Rect::Of(arrow.object())->AnchorAt({1, 0}, {0.5f, 0.5f}, {-52, 40}).size = {48, 48};
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = 0.8f;
    sheet->wrap = Wrap::Loop;
    // The first and last positions are equal, so the loop has no jump. The last key must stay at
    // the length of the sheet.
    sheet->tracks = {{"", Animated::MoveY, {{0, 0}, {0.4f, -8}, {0.8f, 0}}}};
    auto& look = arrow.object().Add<StateAnimation>();
    look.AddState("Loop", sheet);
    look.Play("Loop");
    arrow.object().SetActive(false);
    return arrow.object();
}

// Makes one answer and returns its button and label as a pair for ChoicesManager. The row is
// hidden here and its column is hidden later, so both must be switched on before the answer shows.
ChoicesManager::Row AnswerRow(ui::Parent column, const char* name) {
    constexpr glm::vec2 size = {760, 84};
    auto& button = ui::PushButton<CustomButton>(column, name, "", ui::ButtonKind::Plain, size);
    auto& text = *button.object().GetInChildren<Label>(true);
    text.wrap = false;
    text.autoSize = true;
    text.maxSize = theme.body;
    parts::ButtonCursor(button, theme.radius + 4);
    button.object().SetActive(false);
    return {&button, &text};
}

}

// The window for talks in the field, at the lower edge of the screen. The answers are above the window.
static const AuthoredTemplate freeTalk("Main/FreeTalk", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& talk = root.Add<FreeTalkWindow>();
    auto& window = ui::Picture(root, "Window", windowSize);
    Rect::Of(window.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 36});
    window.color = Faded(theme.background, 0.9f);
    window.radius = theme.radius;
    parts::Shape(window, "Edge", parts::battleEdge, theme.radius, 2);
    talk.story_message = &window.object();
    talk.talk_name_text = &Speaker(window);
    talk.talk_message_text = &ui::Text(window, "Message", "", {.size = theme.subheading});
    // The right inset of 96 keeps the text clear of the arrow, which covers the strip from 28 to
    // 76 from that edge.
    Rect::Of(talk.talk_message_text->object())->Fill(48, 48, 96, 28);
    talk.talk_message_text->vertical = Align::Start;
    talk.talk_message_arrow = &Arrow(window);
    window.object().Add<CanvasGroup>();
    window.object().Add<StateAnimation>().AddInOut(SlideSheet({0, -60}, 0.2f));
    talk.talk_ui_animation = &window.object().Add<UISimpleAnimationPlayer>();

    auto& column = ui::Column(root, "Choices", {.spacing = 18, .along = Align::End});
    // Three answers of 84 with two gaps of 18 need 288 of the 290. Fewer answers gather at the
    // lower end, next to the window.
    Rect::Of(column.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 350}).size = {760, 290};
    auto& choices = column.object().Add<ChoicesManager>();
    for (const char* name : {"First", "Second", "Third"})
        choices.rows.push_back(AnswerRow(column, name));
    talk.choices_manager = &choices;
    column.object().Add<PageCursor>().WrapAround(&column.object(), PageCursor::WrapAxis::Columns);
    for (SceneObject* later : {&window.object(), &column.object()})
        later->SetActive(false);
});

// An invisible button that covers the whole HUD, with a skip button in front.
static const AuthoredTemplate touchPanel("SeamlessFieldMessageTouchPanel", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& panel = root.Add<SeamlessFieldMessageTouchPanel>();
    // The size of zero does not matter, because the next line stretches the picture over its
    // parent. An alpha of 0 makes it invisible, but it still receives taps.
    auto& touch = ui::Picture(root, "Touch", {0, 0});
    Rect::Of(touch.object())->Fill();
    touch.color = Color(0);
    panel._button = &touch.object().Add<CustomButton>();
    panel._button->_buttonAnimation = false;
    panel.skip_button =
        &ui::PushButton<CustomButton>(root, "Skip", "スキップ", ui::ButtonKind::Plain, {220, 72});
    Rect::Of(panel.skip_button->object())->AnchorAt({1, 1}, {1, 1}, {-32, -28});
    parts::ButtonGlyph(*panel.skip_button);
});
