/*
 * Registers the button for one choice in an adventure: a rounded plate with a centred text and a
 * mark for the picked state.
 */
#include "content/ui/Widgets.h"
#include "game/adventure/engine/AdventureSelectButton.h"

using namespace solvane;

static const AuthoredTemplate choice("Adventure/SelectButton", [](SceneObject& root) {
    parts::SizedRoot(root, {1040, 92});
    auto& select = root.Add<AdventureSelectButton>();
    auto& back = root.Add<Image>();
    back.color = Faded(theme.surface, 0.94f);
    // Half the height of 92, so the ends are round. The mark and the cursor use the same radius.
    back.radius = 46;
    select.picked = &parts::ChosenRow(root, "Picked", 46).object();
    select.MessageText = &ui::Text(root, "Text", "", {.size = theme.subheading, .horizontal = Align::Middle});
    Rect::Of(select.MessageText->object())->Fill(48, 8, 48, 8);
    select.button = &root.Add<CustomButton>();
    parts::ButtonCursor(*select.button, 46);
});
