/*
 * Builds the debug strip at the first Show that finds a HUD, and then only replaces its text.
 * Without a HUD the lines are dropped, and the next Show tries again.
 */
#include "game/battle/ui/DebugPanel.h"

#include "engine/ui/Build.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static Label& MakePanel(SceneObject& display) {
    auto& panel = ui::Fill(display, "DebugEnemyStatus", {0.5f, 0.5f, 0.5f, 0.5f});
    panel.hittable = false;
    Rect& strip = *Rect::Of(panel.object());
    // The anchors span the full height, so the size below adds only a width.
    strip.anchorMin = {0, 0};
    strip.anchorMax = {0, 1};
    strip.pivot = {0, 1};
    strip.position = {0, 0};
    strip.size = {480, 0};
    Label& text = ui::Text(panel, "Text", "");
    text.plate = theme.plate;
    return text;
}

void DebugPanel::Show(const std::vector<std::string>& in_lines) {
    const auto hud = PlayerUI::instance();
    if (!text_ && hud) text_ = &MakePanel(*hud->SafeAreaObject);
    if (text_) text_->text = Join(in_lines);
}

void DebugPanel::Hide() {
    // The label's parent is the panel, so this removes both.
    if (auto shown = std::exchange(text_, nullptr)) SceneObject::Remove(shown->object().Parent());
}

std::string DebugPanel::Join(const std::vector<std::string>& in_lines) {
    return fmt::format("{}", fmt::join(in_lines, "\n\r"));
}

}
