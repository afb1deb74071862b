/*
 * These helpers give buttons and labels their round shapes. Sign draws a disc with a character,
 * Pill makes a label with round ends, and SignButtonLook puts a sign above the name of an existing
 * button. The sign and the pill ignore pointers, so taps go to what is behind them.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"

using namespace solvane;

Image& parts::Sign(ui::Parent parent, const char* color, const char* text, float size) {
    auto& sign =
        ui::Picture(parent, "Sign", {size, size},
                    Paint({.color = color, .text = text, .width = 128, .height = 128, .radius = 64}));
    sign.hittable = false;
    return sign;
}

Label& parts::Pill(ui::Parent parent, const char* name, Color color, float width, float height) {
    auto& pill = ui::Picture(parent, name, {width, height});
    pill.color = color;
    // Half the height as radius makes both ends semicircles. The text keeps a quarter of the
    // height free on each side, for example 12 units in a pill of 48.
    pill.radius = height / 2;
    pill.hittable = false;
    auto& text = ui::Text(pill, "Text", "",
                          {.size = height > 40 ? theme.small : theme.tiny,
                           .color = ui::TextColorOn(color),
                           .weight = FontWeight::Bold,
                           .horizontal = Align::Middle});
    text.autoSize = true;
    text.maxSize = text.fontSize;
    Rect::Of(text.object())->Fill(height / 4, 0, height / 4, 0);
    return text;
}

void parts::SignButtonLook(CustomButton& button, const SignLook& look, glm::vec2 size) {
    // The grids that place sign buttons expect this anchor and pivot.
    Rect::Of(button.object())->AnchorAt({0, 1}, {0.5f, 0.5f}, {0, 0});
    // For a height of 200, the sign is 84 high and starts 28 below the top. The name then begins
    // at 112 and ends 14 above the bottom.
    const float sign = std::round(size.y * 0.42f), above = std::round(size.y * 0.14f);
    Rect::Of(Sign(button, look.color, look.sign, sign).object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -above});
    // The button must already have a label among its children, because the result is dereferenced.
    auto& name = *button.object().GetInChildren<Label>();
    // Without a table, the key is itself the text to show.
    if (look.table)
        Localised(name, look.table, look.key);
    else
        name.text = look.key;
    Rect::Of(name.object())->Fill(12, sign + above, 12, above / 2);
    ButtonCursor(button, theme.radius + 8);
    button.acbAssetAddress = "Sound/menu";
    button.cueName = "se_sys_menu_decide_01";
}
