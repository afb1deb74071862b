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
    const auto details_owner = std::make_shared<Ref<Control>>();
    const auto show_keys = [data = data.weak_from_this()](KeyGuideType keys) {
        if (const auto page = data.lock()) page->ChangeKeyGuide(keys);
    };
    const auto enter = [&cursor, details_owner, find, show_keys] {
        const DetailsPlace place = *details_owner ? DetailsPlace() : find();
        if (!place.first) return;
        *details_owner = place.main;
        cursor.MoveTo(place.first);
        show_keys(KeyGuideType::PartyTopDetail);
    };
    const auto leave = [&cursor, details_owner, way_back, show_keys, keys = data.KeyGuideType_()] {
        const auto main = std::exchange(*details_owner, nullptr);
        if (!main) return way_back->ClickEventController();
        cursor.MoveTo(main);
        show_keys(keys);
    };
    // Called when the menu page stops receiving input. `is_controll` returns false if a button in the details
    // has opened a window. In this case, moves the focus from the details back to `details_owner`.
    const auto return_focus = [&data, leave, details_owner] {
        if (*details_owner && data.is_controll && !data.is_controll(data)) leave();
    };
    data.AddOffControllerEvent({&cursor, return_focus});
    data.SetUICommonAction(Type::North, {&cursor, enter});
    data.SetUICommonAction(Type::Cancel, {&cursor, leave}, &way_back->object());
}

}
