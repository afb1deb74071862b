#pragma once

#include "game/core/MenuPage.h"
#include "game/data/PartyParameters.h"
#include "game/platform/GameDefine.h"
#include "game/ui/EquipSort.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EquipMenuSelectEquipBaseInfo;
class EquippedStyleIcon;
class SortFilterButtons;
enum class SoulType;

// Whom the player dresses: a member of a party, or whoever the menu is about.
class EquipWearer {
public:
    virtual ~EquipWearer() = default;
    // As he is now.
    virtual PartyStyleParameter Wearer() const = 0;
    // All that the player owns, with who wears it.
    virtual std::vector<EquipListCellData> CreateEquipListData() const = 0;
    // Slots 1 to 7; those that the list leaves out stay as they are. False when nothing has changed.
    virtual Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) = 0;
    // What the player looks at, in which slot; null for nothing.
    virtual void OnSelectEquip(const EquipListCellData* piece, int slot) = 0;

    // What suits him best, in so many slots. Never less than he wears: that is what it gives then.
    std::vector<int64_t> Recommended(int slots = GameDefine::EQUIP_MAX) const;
};

// All that the player owns, with who of these wears it.
std::vector<EquipListCellData> OwnedEquips(const std::vector<PartyStyleParameter>& members, int wearer);

class EquipListCellView final : public ItemCell<EquipListCellData> {
public:
    Ref<EquipMenuSelectEquipBaseInfo> _info;
    Ref<EquippedStyleIcon> _equippedStyleIcon;
    // Says that the one who is dressed wears it; may be missing.
    Ref<SceneObject> _set;

    void Show(const EquipListCellData& piece) override;
};

// The pieces that fit into a slot, of which the player chooses one.
class EquipList : public MenuPage {
public:
    Ref<ItemList<EquipListCellData>> _list;
    Ref<SortFilterButtons> _sortFilterButtons;
    Ref<CustomButton> _okButton, _cancelButton, _removeButton;
    // Before it takes a piece from somebody else.
    bool _asksFirst = true;

    // Until he has chosen, or left.
    Task<> Open(Ref<EquipWearer> wearer, int slot);

protected:
    virtual SoulType getSoulType() const;
    virtual KeyGuideType equipChangeSelectKeyGuideType() const { return KeyGuideType::EquipChangeSelect; }
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    // As they are now, sorted and filtered anew.
    void UpdateDatas();
    void ShowEquips();
    void OnSelectEquip(const EquipListCellData* piece);
    Task<> Decide();
    Task<> Put(int64_t instance_id);

    Ref<EquipWearer> _wearer;
    int _slotIndex = 0;
    std::vector<EquipListCellData> _datas;
    Own<EquipListOrder> _order;
};

// The same for memory souls.
class EquipMemorySoulList : public EquipList {
public:
    // To the stories of all memory souls; may be missing.
    Ref<CustomButton> _galleryButton;

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;
    SoulType getSoulType() const override;
    KeyGuideType equipChangeSelectKeyGuideType() const override {
        return _galleryButton ? KeyGuideType::EquipChangeSelect2 : KeyGuideType::EquipChangeSelect3;
    }
};

}
