/*
 * Decides whether a character is the one the player steers by comparing the `character_id` of both
 * master rows, not the id passed in. An unknown id or an index outside the party gives false.
 */
#include "game/field/free/FreeLottery.h"

#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

bool IsSteered(int another_character_id) {
    const auto data = GameDataAccessor::instance();
    const auto& party = data->game->party;
    // A negative index becomes a huge number here and fails the range check below.
    const size_t steered = size_t(data->temp->player_controller_index);
    const auto person = MasterDataAccessor::instance()->GetAnotherCharacterMaster(another_character_id);
    return person && steered < party.size() &&
           person->character_id == party[steered]->another_character_master_data->character_id;
}

}
