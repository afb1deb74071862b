/*
 * Registers two scenes for testing multiplayer and a SceneJump for each. The first shows buttons
 * beside texts about the session, and its MultiTestScene handles the clicks and holds the labels.
 * The second is a menu with a back button and one co-op button.
 */
#include "content/ui/CoopLobby.h"
#include "content/ui/Windows.h"
#include "game/devtools/multiplayer/MultiplaySelectMenuScene.h"
#include "game/devtools/multiplayer/MultiTestScene.h"
#include "game/devtools/SceneJump.h"

using namespace solvane;

static const AuthoredScene multiTest("Assets/Scenes/MultiTest", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "MultiTest");
    auto& root = screen.object().Add<MultiTestScene>();
    ui::Fill(screen, "Back", theme.background);
    auto& halves = ui::Row(screen, "Halves", {.spacing = 64, .padding = {64, 64}});
    auto& buttons = ui::Column(halves, "Buttons", {.spacing = 16});
    ui::Sized(buttons, {480, 950});
    // The buttons come from the table of MultiTestScene, so a new entry there appears here without
    // further changes.
    for (const auto& [name, push] : MultiTestScene::Buttons())
        ui::PushButton<CustomButton>(buttons, name, name, ui::ButtonKind::Plain, {480, 80})
            .AddClickEvent({&root, push});
    auto& texts = ui::Column(halves, "Texts", {.spacing = 16, .stretch = true});
    ui::Sized(texts, {-1, 950}, 1);
    // The list holds pointers to the component's fields, so the assignment in the loop fills the
    // fields themselves and not copies.
    for (auto* text : {&root.status_text_AppID, &root.status_text_LobbyID, &root.status_text_Session}) {
        *text = &ui::Text(texts, "Status", "");
        ui::Sized(**text, {-1, 48});
    }
    root.room_text = &ui::Text(texts, "Room", "", {.color = theme.faint});
    root.room_text->vertical = Align::Start;
    // Shows the text as it is, so characters that look like markup stay visible.
    root.room_text->markup = false;
    // With the three lines of 48 and three gaps of 16, the texts need 892 of the column's 950
    // units.
    ui::Sized(*root.room_text, {-1, 700});
});
static const SceneJump multiTestJump("マルチのセッション", "Assets/Scenes/MultiTest");

static const AuthoredScene selectMenu("Assets/Scenes/Menu/MultiplaySelectMenu", [](Scene& scene) {
    auto& menu = parts::MenuScreen<MultiplaySelectMenuScene>(scene, "MultiplaySelectMenu");
    menu._backButton = &parts::MenuBackButton(menu.object());
    auto& middle = ui::Row(menu, "Middle", {.along = Align::Middle, .across = Align::Middle});
    menu._stageSelectCoopButton =
        &parts::CoopButton(middle, "BUTTON_MULTI", ui::ButtonKind::Main, {560, 128});
});
static const SceneJump selectMenuJump("マルチの選択", "Assets/Scenes/Menu/MultiplaySelectMenu");
