#include "game/input/DetailsShortcut.h"

#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void BindDetails(ControllerData& data, PageCursor& cursor, Ref<CustomButton> way_back,
                 std::function<DetailsPlace()> find) {
    using Type = ControllerData::UICommonType;
    const auto left = std::make_shared<Ref<Control>>();
    const auto enter = [&cursor, left, find] {
        const DetailsPlace place = *left ? DetailsPlace() : find();
        if (!place.first) return;
        *left = place.main;
        cursor.MoveTo(place.first);
    };
    const auto leave = [&cursor, left, way_back] {
        if (const auto main = std::exchange(*left, nullptr))
            cursor.MoveTo(main);
        else
            way_back->ClickEventController();
    };
    data.SetUICommonAction(Type::North, {&cursor, enter});
    data.SetUICommonAction(Type::Cancel, {&cursor, leave}, &way_back->object());
}

}
