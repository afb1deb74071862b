/*
 * Runs the data link from the side menu; its callbacks send `Next` to the state machine, which
 * leads back to the menu.
 */
#include "game/menus/home/HomeSubMenuDataAndAccountLink.h"

#include "game/platform/SceneHelpers.h"

namespace solvane {

void HomeSubMenuDataAndAccountLink::Enter() {
    // Made on the first entry and used again on later ones.
    if (!data_link) {
        Callback<> back = {this, [this] { context().StateMachineSendEvent(HomeSubMenu::Next); }};
        data_link = Make<DataLink>(DataLink::Menu{context()._popupRoot, back, back, &SystemUtility::ToTitle});
    }
    data_link->Run().Forget();
}

void HomeSubMenuDataAndAccountLink::Exit() { context().ReturnToMain(); }

}
