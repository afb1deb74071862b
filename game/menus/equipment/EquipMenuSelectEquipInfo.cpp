/*
 * Shows either the details of one owned piece or an empty notice, using one panel for memory souls
 * and another for all other equipment.
 */
#include "game/menus/equipment/EquipMenuSelectEquipInfo.h"

#include "game/data/EquipCellData.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SystemParameters.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/SkillTexts.h"

namespace solvane {

void EquipMenuSelectEquipInfo::SetData(const EquipCellData* piece) {
    const EquipParameter* owned = piece ? piece->parameter() : nullptr;
    _mainCanvas->SetActive(owned != nullptr);
    _emptyLabel->SetActive(!owned);
    // A null piece and a piece without an owned copy both end here. The code below relies on both
    // pointers.
    if (!owned) return;
    const EquipMasterData& kind = *piece->equipMasterData;
    const bool is_memory = SystemUtility::CastToSoulType(kind.equipType) == SoulType::Memory;
    _normalEquipBaseInfo->object().SetActive(!is_memory);
    _memoryEquipBaseInfo->object().SetActive(is_memory);
    (is_memory ? _memoryEquipBaseInfo : _normalEquipBaseInfo)->SetData(*piece);
    // Loops over the labels, not the abilities: with three labels and one ability, the last two
    // labels are cleared of earlier text.
    for (size_t i = 0; i < _extraAbilityDescLabels.size(); ++i)
        _extraAbilityDescLabels[i]->text =
            i < piece->extraAbilityMasterDatas.size()
                ? SystemUtility::GetExtraAbilityText(*piece->extraAbilityMasterDatas[i],
                                                     owned->extra_ability_release_num,
                                                     StyleType(kind.extraAbilityConStyleType))
                : "";
}

}
