/*
 * Fills a list cell from an owned style. It reads the base's copy of the master row, which must
 * not be null, because `master` was moved.
 */
#include "game/menus/party/PartyMemberSelectCellData.h"

#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

PartyMemberSelectCellData::PartyMemberSelectCellData(const StyleParameter& style,
                                                     MasterRow<StyleMasterData> master)
    : OwnedStyle(style, std::move(master)) {
    const auto form =
        MasterDataAccessor::instance()->GetAnotherCharacterMaster(_styleMasterData->another_character_id());
    if (form) characterId = form->character_id;
}

}
