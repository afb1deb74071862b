/*
 * Builds the pop-up that asks whether to download an adventure with or without its voices. Two
 * cards act as toggles of one group, each with a label for its download size, and Cancel and Ok
 * stand below them. The words on the cards are fixed here, while the title, the body texts, the
 * sizes and the button texts start empty and are reached through the component's fields.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "game/adventure/engine/DownloadVoicePopup.h"

using namespace solvane;

// One of the two choices, with or without voices, and the size of its download.
static CustomToggle& VoiceChoice(LayoutGroup& row, const char* text, Ref<Label>& size) {
    // The toggle is returned, and the label for the size goes back through `size`, since the
    // pop-up stores both.
    auto& card = ui::Picture(row, "Choice", {460, 168});
    card.color = theme.raised;
    card.radius = theme.radius;
    auto& toggle = card.object().Add<CustomToggle>();
    toggle.target = &card;
    toggle.mark = &parts::Shape(card, "Mark", theme.chosen, theme.radius, 5).object();
    auto& words = ui::Column(card, "Words", {.spacing = 6, .along = Align::Middle, .stretch = true});
    ui::Text(words, "Text", text,
             {.size = theme.heading, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    size = &ui::Text(words, "Size", "", {.color = theme.faint, .horizontal = Align::Middle});
    return toggle;
}

static const AuthoredTemplate voiceQuestion("Adventure/DownloadVoicePopup", [](SceneObject& root) {
    auto [background, rows, animation] = parts::Window(root, {1160, 720});
    // The pop-up must be above the fade and the loading screen, which may still cover the game.
    constexpr int over_fade = 5010;
    ui::Screen(root, over_fade);
    auto& popup = root.Add<DownloadVoicePopup>();
    popup._animationPlayer = &animation;
    popup.background = &background;
    popup._titleLabel = &parts::Title(rows);
    const auto text = [&rows](const char* name, float size, Color color) {
        return &ui::Text(rows, name, "", {.size = size, .color = color, .horizontal = Align::Middle});
    };
    popup._body1Label = text("Body1", theme.body, theme.text);
    popup._body2Label = text("Body2", theme.body, theme.text);
    // This spacer and the one after the cards share the free height, which keeps the cards midway
    // between the texts.
    ui::Spacer(rows);
    auto& choices = ui::Row(rows, "Choices", {.spacing = 40, .along = Align::Middle});
    // The height is that of a card. The cards need 460 + 40 + 460 = 960 of the window's width of
    // 1160.
    ui::Sized(choices, {-1, 168});
    popup._on_toggle = &VoiceChoice(choices, "ボイスあり", popup._WithVoiceDLNum);
    popup._off_toggle = &VoiceChoice(choices, "ボイスなし", popup._NoVoiceDLNum);
    auto& group = choices.object().Add<ToggleGroup>();
    // Both toggles must be in the same group, or turning one on would not turn the other off.
    popup._on_toggle->group = popup._off_toggle->group = &group;
    ui::Spacer(rows);
    popup._body3Label = text("Body3", theme.small, theme.faint);
    auto& buttons = parts::Buttons(rows);
    popup._canselButton = &ui::PushButton<CustomButton>(buttons, "Cancel", "");
    popup._okButton = &ui::PushButton<CustomButton>(buttons, "Ok", "", ui::ButtonKind::Main);
    for (const auto& button : {popup._canselButton, popup._okButton})
        parts::ButtonGlyph(*button);
});
