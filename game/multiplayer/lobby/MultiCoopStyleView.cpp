/*
 * Fills one place of a co-op team from either of two sources. SetStyle passes the player's own
 * choice straight to Show, while SetUserStyle takes a room member's data, skips it if nothing has
 * changed, and adds the name and the bonus badges. Both end in Show, which keeps the power and
 * fills the labels, icons and model. ReleaseModel forgets the member and turns the place back into
 * a free one.
 */
#include "game/multiplayer/lobby/MultiCoopStyleView.h"

#include "engine/assets/AssetRef.h"
#include "engine/core/Time.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/menus/styles/StylePreview.h"
#include "game/platform/BattlePower.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/IconAddresses.h"
#include "game/ui/EventBonusBadge.h"

namespace solvane {

void MultiCoopStyleView::SetStyle(const ClientAPI::ResponseCoopQuestList::StyleDetailData& in_style) {
    // The style may not be found, in which case the view shows level 1.
    const StyleParameter* style = GameDataAccessor::instance()->GetStyleParameter(in_style.styleId);
    Show(in_style.styleId, style ? style->level : 1, SystemUtility::CalcMultiCoopBattlePower(in_style),
         in_style.costumeList);
}

void MultiCoopStyleView::SetUserStyle(const Member& in_member) {
    MessageWriter writer;
    Serialize(in_member, writer);
    // Comparing the serialised words covers every field that Serialize writes, so a change of
    // equipment alone also refreshes the view.
    if (writer.words == member) return;
    member = std::move(writer.words);
    // The exchange stores the new ID and returns the old one, so this compares old with new. The
    // time restarts only for a different user: a member who merely changes style keeps the earlier
    // time.
    if (std::exchange(user_id, in_member.user_id.Text()) != user_id) changed_at = Time::UnscaledNow();
    user_name_text->text = in_member.user_name;
    // Hold the asset in a local variable, because the loop below passes its raw pointer on.
    const auto icons = AssetRef<StatusEffectData>("battle/StatusEffectData").Get();
    const int event = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    for (const auto& [badge, effect] : {std::pair(bonus_badge1, StatusEffectType::EventPointGain),
                                        {bonus_badge2, StatusEffectType::EventDamageGain}})
        badge->SetData(GetSpEffectParam(in_member, effect), true,
                       SystemUtility::GetEventBounusIconPath(icons.get(), effect, event, QuestTypes::Multi));
    ModelGenerator::CostumeDatas costumes;
    for (const auto& worn : in_member.costume)
        costumes.push_back({worn.costume, worn.dress});
    Show(in_member.style_id, in_member.style_level,
         SystemUtility::CalcNetworkCharacterParameterBattlePower(in_member), std::move(costumes));
}

double MultiCoopStyleView::SecondsSinceChange() const { return Time::UnscaledNow() - changed_at; }

// The sum of the event's bonuses for the member's style and equipment.
int MultiCoopStyleView::GetSpEffectParam(const Member& member, StatusEffectType effect) {
    constexpr int styles = 101, equipment = 102;
    const int event = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    // Rows add up, and each matching piece counts separately. A style row worth 20 and an
    // equipment row worth 5, matched by two pieces, give 20 + 5 + 5 = 30. Without a matching row
    // the result is 0.
    int sum = 0;
    for (auto row : MasterDataAccessor::instance()->GetEventSpecialEffectMasterDatas(event)) {
        if (row->statusEffectId != int(effect)) continue;
        if (row->type == styles && row->targetId == member.style_id) sum += row->GetValue(member.awakening);
        for (const auto& piece : member.equip)
            if (row->type == equipment && row->targetId == piece.equip_id)
                sum += row->GetValue(piece.extra_ability_release_num);
    }
    return sum;
}

void MultiCoopStyleView::Show(int style_id, int level, int in_power, ModelGenerator::CostumeDatas costumes) {
    power = in_power;
    visible_root->SetActive(true);
    // This sign is optional, so a view without one leaves the reference null.
    if (recruitment_image) recruitment_image->SetActive(false);
    level_text->text = std::to_string(level);
    power_text->text = std::to_string(power);
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(style_id);
    // The level and the power are already set here. Everything below needs the style's row.
    if (!style) return;
    style_name_text->text = SystemUtility::GetStyleName(style);
    const auto character = MasterDataAccessor::instance()->GetCharacterMaster(style);
    chara_name_text->text = character ? SystemUtility::GetCharacterName(character->name) : "";
    type_icon->sprite = UIManager::instance()->GetStyleTypeIconSprite(style->style_type);
    rarity_image->sprite =
        UIManager::instance()->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type01);
    model_root->Show(style_id, std::move(costumes));
}

void MultiCoopStyleView::SetPreparationState(bool in_state) {
    preparation_ok->SetActive(in_state);
    preparation_ng->SetActive(!in_state);
}

void MultiCoopStyleView::ReleaseModel() {
    // Clear both, or the same member coming back would count as unchanged: SetUserStyle would
    // return early and the place would stay hidden.
    user_id.clear();
    member.clear();
    model_root->Show(0);
    visible_root->SetActive(false);
    if (recruitment_image) recruitment_image->SetActive(true);
}

}
