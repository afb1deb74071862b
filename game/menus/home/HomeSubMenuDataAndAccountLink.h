/*
 * The side menu's state for the data link, which keeps its DataLink between entries.
 */
#pragma once

#include "game/menus/home/HomeSubMenu.h"
#include "game/title/DataLink.h"

namespace solvane {

class HomeSubMenuDataAndAccountLink final : public StateMachine<HomeSubMenu>::State {
protected:
    void Enter() override;
    void Exit() override;

private:
    Own<DataLink> data_link;
};

}
