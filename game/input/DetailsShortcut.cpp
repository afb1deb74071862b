#include "game/input/DetailsShortcut.h"

#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void BindDetails(ControllerData& data, PageCursor& cursor, Ref<CustomButton> way_back,
                 std::function<DetailsPlace()> find) {
    using Type = ControllerData::UICommonType;
    // The control whose details have the focus. Cancel moves the focus back to this control. Null while the
    // focus isn't on details.
    const auto left = std::make_shared<Ref<Control>>();
    const auto show_keys = [data = data.weak_from_this()](KeyGuideType keys) {
        if (const auto page = data.lock()) page->ChangeKeyGuide(keys);
    };
    const auto enter = [&cursor, left, find, show_keys] {
        const DetailsPlace place = *left ? DetailsPlace() : find();
        if (!place.first) return;
        *left = place.main;
        cursor.MoveTo(place.first);
        show_keys(KeyGuideType::PartyTopDetail);
    };
    const auto leave = [&cursor, left, way_back, show_keys, keys = data.KeyGuideType_()] {
        const auto main = std::exchange(*left, nullptr);
        if (!main) return way_back->ClickEventController();
        cursor.MoveTo(main);
        show_keys(keys);
    };
    // Called when this page no longer receives input. If a button in the details has opened another page,
    // moves the focus back to the control `left`, where the player continues after closing the other page.
    const auto forget = [&data, leave, left] {
        if (*left && data.is_controll && !data.is_controll(data)) leave();
    };
    data.AddOffControllerEvent({&cursor, forget});
    data.SetUICommonAction(Type::North, {&cursor, enter});
    data.SetUICommonAction(Type::Cancel, {&cursor, leave}, &way_back->object());
}

}
