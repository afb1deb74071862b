/*
 * Collects buff rows in Init and gives them to the party in Enter through
 * PartyBuffs::AddSpecialBuffs. A rule that finds no rows switches itself off, so its Enter isn't
 * called.
 */
#include "game/battle/rules/PartySpecialBuffComponents.h"

#include "game/battle/flow/PartyBuffs.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/MainUtility.h"

namespace solvane::Battle::BattleContext {

Task<> EventPartySpecialBuffComponent::Init(Ref<BattleContextDataBase>) {
    // FindRows is virtual: the co-op rule replaces only the source of the rows and shares the
    // rest.
    event_buff_master_data_list = FindRows();
    ParticipateIf(!event_buff_master_data_list.empty());
    co_return;
}

MasterRows<EventSpecialEffectMasterData> EventPartySpecialBuffComponent::FindRows() const {
    return PartyBuffs::GetEventSpecialEffects();
}

MasterRows<EventSpecialEffectMasterData> MultiCoopPartySpecialBuffComponent::FindRows() const {
    // Outside multiplayer the list is empty, which switches the rule off in Init.
    if (!MainUtility::IsMulti()) return {};
    return MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatas(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
}

Task<> EventPartySpecialBuffComponent::Enter() {
    PartyBuffs::AddSpecialBuffs(event_buff_master_data_list);
    co_return;
}

Task<> PartySpecialBuffComponent::Init(Ref<BattleContextDataBase> in_context_data) {
    // Looked up anew before each start, because the rows depend on the enemy group.
    buff_master_list = PartyBuffs::GetBonusBuffs(in_context_data->battle_enemy_group_id);
    ParticipateIf(!buff_master_list.empty());
    co_return;
}

Task<> PartySpecialBuffComponent::Enter() {
    PartyBuffs::AddSpecialBuffs(buff_master_list);
    co_return;
}

}
