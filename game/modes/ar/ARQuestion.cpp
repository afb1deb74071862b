/*
 * Asks in a common window with the keys of "ARMenu" and returns true only for Choice::Ok; a null
 * `agree` leaves the second button disabled.
 */
#include "game/modes/ar/ARQuestion.h"

#include "game/core/UIManager.h"

namespace solvane {

Task<bool> ARQuestion::Ask(CommonWindow::WindowType size) const {
    CommonWindowInitData data("ARMenu", title, body);
    data._button1Parameter = {._tableName = "ARMenu", ._key = close, ._cueName = "se_sys_menu_cancel"};
    data._button2Parameter = {
        ._tableName = "ARMenu", ._key = agree ? agree : "", ._enable = agree != nullptr};
    co_return co_await UIManager::instance()->Ask(std::move(data), size) == Choice::Ok;
}

}
