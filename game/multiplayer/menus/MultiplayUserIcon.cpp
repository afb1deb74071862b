/*
 * Switches a team place between occupied and empty; both methods set all three elements, so a
 * place can be reused in either order without keeping parts of its earlier state.
 */
#include "game/multiplayer/menus/MultiplayUserIcon.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void MultiplayUserIcon::SetUserInfo(int in_style_id, bool in_is_leader) {
    empty_image->SetEnabled(false);
    style_icon->object().SetActive(true);
    style_icon->SetData(nullptr, MasterDataAccessor::instance()->GetStyleMaster(in_style_id));
    leader_image->object().SetActive(in_is_leader);
}

void MultiplayUserIcon::SetEmpty() {
    empty_image->SetEnabled(true);
    style_icon->object().SetActive(false);
    leader_image->object().SetActive(false);
}

}
