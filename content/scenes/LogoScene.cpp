/*
 * Builds a starting screen with a waiting text and a connection error dialog, and hands the dialog
 * and its button to WaitSystem.
 */
#include "engine/ui/Build.h"
#include "game/core/WaitSystem.h"

using namespace solvane;

// The first scene. It is shown while the game starts.
static const AuthoredScene logoScene("Assets/Scenes/Logo", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "Waiting");
    ui::Fill(screen, "Background", theme.background);
    ui::Text(screen, "Text", "起動中…", {.color = theme.faint, .horizontal = Align::Middle});
    auto& wait = screen.object().Add<WaitSystem>();
    auto& dialog = ui::Panel(screen, "Dialog", {1000, 420});
    auto& rows = ui::Column(dialog, "Rows", {.spacing = 32, .padding = 48, .stretch = true});
    ui::Text(rows, "Body",
             "サーバーに接続できませんでした。\n通信環境の良いところで、しばらくお待ちください。",
             {.horizontal = Align::Middle});
    ui::Spacer(rows);
    auto& buttons = ui::Row(rows, "Buttons", {.along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    wait.dialogButton = &ui::PushButton<CustomButton>(buttons, "Close", "閉じる");
    wait.dialog = &dialog.object();
    // The dialog starts hidden, so that players see only the waiting text until something
    // activates it. WaitSystem already holds the pointer it needs for that.
    dialog.object().SetActive(false);
});
