/*
 * Turns a growing number of hits into status effects for the party and into changes of the HUD.
 * Proc drives everything: it starts Follow when there are new hits, restores the buff of revived
 * members and hides a boost whose time is up. Follow first gives the effects of newly reached
 * tiers and then waits for the display, one part after the other. The effects don't depend on
 * `chain_ui`, so they are given even while there is no display.
 */
#include "game/battle/ui/ChainEvent.h"

#include "engine/core/Ranges.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/battle/ui/ChainUI.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

using skill::SkillUtility::AddStatusEffect;
using skill::SkillUtility::CreateStatusEffectList;

ChainEvent::ChainEvent()
    : chain_buff_data_dic(MasterDataAccessor::instance()->GetChainBuffMasterDic()),
      chain_boost_buff_data_dic(MasterDataAccessor::instance()->GetChainBoostBuffMasterDic()) {}

MainStateEvent ChainEvent::Proc() {
    // `is_following` keeps a second Follow from starting while the first waits for icons or
    // animations.
    if (chain_count > followed_count && !is_following) Follow().Forget();
    FollowFallen();
    HideBoostInTime();
    return MainStateEvent::None;
}

void ChainEvent::Exit() {
    EventBase::Exit();
    if (chain_ui) SceneObject::Remove(&chain_ui->object());
}

Task<> ChainEvent::CreateChainUI(std::string in_address, Ref<SceneObject> in_parent) {
    // A repeated call replaces the display, so the old one is removed before the new one loads.
    if (chain_ui) SceneObject::Remove(&chain_ui->object());
    chain_ui =
        co_await SystemUtility::InstantiateAssetObject<Battle::ChainUI>(std::move(in_address), in_parent);
    if (chain_ui) chain_ui->SetVisible(!chain_buff_data_dic.empty() || !chain_boost_buff_data_dic.empty());
}

// Whether `chain_count` has reached a new tier, which is then stored in `current`. A tier is identified by
// the number of hits that it needs.
template <class Row> bool ChainEvent::TakeTier(const Tiers<Row>& tiers, int& current) const {
    // upper_bound finds the first tier above the count, so the one before it is the highest
    // reached. With tiers at 10 and 30, a count of 25 finds 30 and steps back to 10, while a count
    // of 5 finds the first tier and gives 0. If the count jumps past several tiers at once, only
    // the highest is taken.
    auto above = tiers.upper_bound(chain_count);
    const int reached = above == tiers.begin() ? 0 : std::prev(above)->first;
    // With no tier reached, `current` stays untouched. Otherwise the exchange stores the tier and
    // tells whether it differs from the previous one.
    return reached != 0 && std::exchange(current, reached) != reached;
}

template <class Row> ChainEvent::BuffDisplay ChainEvent::DisplayOf(const Row& row) {
    // `occurTime` counts tenths of a second: 35 becomes 3.5.
    return {row.statusEffectId, row.referenceValue, row.effectValue, float(row.occurTime) / 10};
}

// Gives and shows the buffs for the current number of hits. Hits that land while this function runs are
// handled together by the next call.
Task<> ChainEvent::Follow() {
    is_following = true;
    // Noted before the first wait, so hits that arrive during a wait make `chain_count` larger
    // again and Proc calls once more. Both tiers are also taken before any wait and therefore see
    // the same count.
    followed_count = chain_count;
    const bool isNewBuff = TakeTier(chain_buff_data_dic, current_chain_buff_num);
    if (isNewBuff) AddChainBuff();
    if (TakeTier(chain_boost_buff_data_dic, current_chain_boost_buff_num)) {
        AddChainBoostBuff();
        if (visible_chain_boost_buff) co_await ShowBoost(*visible_chain_boost_buff);
    }
    if (isNewBuff) co_await ShowBuff();
    if (chain_ui) co_await chain_ui->chain_num->CountUp(followed_count);
    is_following = false;
}

// Removes the member's effects of the kind `base_type`, and gives the effects of `rows` instead.
template <class Row> static void Replace(const Ref<BattleController>& member, const MasterRows<Row>& rows,
                                         const char* guid, StatusEffect::BaseType base_type) {
    member->DeleteStatusEffect(base_type, false);
    AddStatusEffect(member, CreateStatusEffectList(member.Get(), rows, guid, base_type), nullptr, -1);
}

void ChainEvent::AddChainBuff() {
    visible_chain_buff.reset();
    const auto& rows = chain_buff_data_dic.at(current_chain_buff_num);
    // All rows take effect, but the HUD has room for one: the first visible row. If none is
    // visible, the value stays empty and ShowBuff fades the old display out.
    for (const auto& row : rows)
        if (row->visible && !visible_chain_buff) visible_chain_buff = DisplayOf(*row);
    for (const auto& member : BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player))
        GiveChainBuff(member);
}

// `current_chain_buff_num` must be the key of a tier, since `at` throws for others. Callers make
// sure that a tier has been reached.
void ChainEvent::GiveChainBuff(const Ref<BattleController>& member) const {
    Replace(member, chain_buff_data_dic.at(current_chain_buff_num), "chain_buff_guid",
            StatusEffect::ChainBuff);
}

void ChainEvent::FollowFallen() {
    for (const auto& member : BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player)) {
        const BattleParameter* parameter = member->GetBattleParameter();
        const bool is_down = parameter && parameter->IsDead();
        // Acts only on changes: a member who is down but not listed has just died, and one who is
        // listed but not down has just been revived. A member without parameters counts as not
        // down.
        if (is_down == Contains(fallen_members, member)) continue;
        if (is_down) {
            fallen_members.push_back(member);
            continue;
        }
        std::erase(fallen_members, member);
        // 0 means that the chain hasn't reached a tier yet, so there is nothing to restore.
        if (current_chain_buff_num != 0) GiveChainBuff(member);
    }
}

void ChainEvent::AddChainBoostBuff() {
    visible_chain_boost_buff.reset();
    // Clears the previous boost's end, which could otherwise hide the new boost too early.
    boost_end.reset();
    const BattleParameter* own = PlayerUI::instance()->battle_parameter();
    for (const auto& member : BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player)) {
        const BattleParameter* parameter = member->GetBattleParameter();
        const auto style = parameter ? parameter->style_master_data : nullptr;
        if (!style) continue;
        // A copy, because the rows are filtered differently for each member.
        auto rows = chain_boost_buff_data_dic.at(current_chain_boost_buff_num);
        // A 0 in a row matches everything. A row with rarity 3 and style type 0 thus stays for
        // each member of rarity 3, whatever their type.
        rows.EraseIf([&](const auto& row) {
            return (row.rarity != 0 && row.rarity != style->rarity) ||
                   (row.styleType != 0 && row.styleType != style->style_type);
        });
        // Members without a matching row are skipped before Replace, so they keep a boost from an
        // earlier tier.
        if (rows.empty()) continue;
        Replace(member, rows, "chain_boost_buff", StatusEffect::ChainBoost);
        // Show only boosts of the player's own characters.
        if (!own || own->user_id != parameter->user_id) continue;
        auto shown = std::ranges::find_if(rows, [](const auto& row) { return row->visible != 0; });
        // If several of the player's characters get a visible boost, the last one in the list
        // decides what is shown.
        if (shown != rows.end()) visible_chain_boost_buff = DisplayOf(**shown);
    }
}

// Display

Task<Sprite> ChainEvent::IconOf(BuffDisplay shown) {
    const auto player = PlayerUI::instance()->GetPlayerController();
    const auto look =
        player ? player->GetStatusEffectDirectData(StatusEffectType(shown.effect_type), shown.reference_value)
               : std::nullopt;
    if (!look || look->field_icon_addressable_name.empty()) co_return Sprite();
    // A failed load gives an empty sprite, and the text is still shown. If the error left this
    // function, it would end Follow with `is_following` still set, and Proc would never start it
    // again.
    try {
        co_return Sprite{co_await LoadAsset<Picture>(look->field_icon_addressable_name).WhenLoaded()};
    } catch (const Error& error) {
        log::Error("the icon of a chain's buff can't be loaded: {}", error.what());
    }
    co_return Sprite();
}

// Converts a bonus in hundredths of a percent to a percentage of the original value, such as 2500 to "×125%".
static std::string GetBuffValueText(int effect_value) {
    // The integer division drops fractions of a percent: 2550 gives 25 and so "×125%".
    return fmt::format("×{}%", effect_value / 100 + 100);
}

Task<> ChainEvent::ShowBoost(BuffDisplay boost) {
    Sprite icon = co_await IconOf(boost);
    // Tested after the icon has loaded, because Exit may have removed the display in the meantime.
    if (chain_ui)
        co_await chain_ui->chain_boost->Show(current_chain_boost_buff_num, std::move(icon),
                                             GetBuffValueText(boost.effect_value));
    // The time starts after the animation of Show has ended, so the boost is visible for longer
    // than `seconds`.
    if (boost.seconds > 0) boost_end = Time::Now() + boost.seconds;
}

void ChainEvent::HideBoostInTime() {
    if (!boost_end || Time::Now() < *boost_end) return;
    boost_end.reset();
    visible_chain_boost_buff.reset();
    if (chain_ui) chain_ui->chain_boost->FadeOut();
}

Task<> ChainEvent::ShowBuff() {
    if (!chain_ui) co_return;
    if (!visible_chain_buff) co_return chain_ui->chain_buff->FadeOut();
    const BuffDisplay buff = *visible_chain_buff;
    Sprite icon = co_await IconOf(buff);
    chain_ui->chain_buff->Show(std::move(icon), GetBuffValueText(buff.effect_value));
}

}
