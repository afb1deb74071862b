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

// The character whose equipment EquipList changes. The equipment menus implement this interface.
class EquipWearer {
public:
    virtual ~EquipWearer() = default;
    // Returns the character with its present equipment.
    virtual PartyStyleParameter Wearer() const = 0;
    // Returns all equipment that the player owns, and who wears each piece.
    virtual std::vector<EquipListCellData> CreateEquipListData() const = 0;
    // Changes the equipment in these slots, which are numbered from 1 to 7, and keeps the other slots.
    // Returns false if the change has failed.
    virtual Task<bool> ChangeEquip(std::vector<ClientAPI::StyleEquipData> slots) = 0;
    // Called when a piece is selected in the list, or with null if the list is empty. `slot` counts from 0,
    // unlike the slots of ChangeEquip.
    virtual void OnSelectEquip(const EquipListCellData* piece, int slot) = 0;

    // Chooses the strongest pieces that no other character wears, for the first `slots` slots. Each piece is
    // rated alone. If the present equipment is stronger as a whole, returns the present equipment.
    std::vector<int64_t> Recommended(int slots = GameDefine::EQUIP_MAX) const;
};

// Returns all equipment that the player owns, and which of the members wears each piece. Sets `selfEquip` for
// the pieces that the member with the style `wearer` wears.
std::vector<EquipListCellData> OwnedEquips(const std::vector<PartyStyleParameter>& members, int wearer);

class EquipListCellView final : public ItemCell<EquipListCellData> {
public:
    Ref<EquipMenuSelectEquipBaseInfo> _info;
    Ref<EquippedStyleIcon> _equippedStyleIcon;
    // Marks the piece that the character wears already; may be null.
    Ref<SceneObject> _set;

    void Show(const EquipListCellData& piece) override;
};

// The page that lists the pieces for a slot. The player chooses one of the pieces.
class EquipList : public MenuPage {
public:
    Ref<ItemList<EquipListCellData>> _list;
    Ref<SortFilterButtons> _sortFilterButtons;
    Ref<CustomButton> _okButton, _cancelButton, _removeButton;
    // Whether to ask the player before taking a piece from another character.
    bool _asksFirst = true;

    // Returns when the player has chosen a piece or left the list.
    Task<> Open(Ref<EquipWearer> wearer, int slot);

protected:
    virtual SoulType getSoulType() const;
    virtual KeyGuideType equipChangeSelectKeyGuideType() const { return KeyGuideType::EquipChangeSelect; }
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    // Reads the player's equipment again, and shows it sorted and filtered.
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

class EquipMemorySoulList : public EquipList {
public:
    // Opens the gallery with the stories of all memory souls; may be null.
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
