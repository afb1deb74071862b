#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class ItemIcon;
class MemorySoulIcon;
struct EquipMasterData;

// Shows the abilities of a piece of equipment that the player owns.
class EquipPopup : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<Label> _equipNameLabel, _equipTextLabel, _popupTitleLabel, _closeButtonLabel;
    Ref<ItemIcon> _equipSprite;
    Ref<CustomButton> _backButton, _backgroundButton;

    void Initialize(const WindowInitDataBase& data = {}) override;
    // `inId` is the unique id of the piece of equipment. If the player has no such piece, nothing changes.
    void SetData(int64_t inId);

protected:
    void OnCreate() override;
    void OnController() override;
    virtual void SetSprite(const MasterRow<EquipMasterData>& inMaster);

private:
    void SetExtraAbility(const EquipMasterData& inMaster, int inExtraAbilityReleaseNum);
};

// Shows the abilities of a memory soul.
class MemoryPopup final : public EquipPopup {
public:
    Ref<MemorySoulIcon> _memorySoulSprite;
    Ref<Image> _rarityIcon;

protected:
    void SetSprite(const MasterRow<EquipMasterData>& inMaster) override;
};

}
