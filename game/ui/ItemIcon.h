#pragma once

#include "engine/assets/Assets.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

struct CharacterCostumeMasterData;
struct EquipMasterData;
struct ItemMasterData;
struct PieceMasterData;
struct PossessionItem;
struct StyleMasterData;
enum class ItemType : int;

// The square icon of anything the player can own: its picture, a frame that depends on its kind, and often a
// count.
class ItemIcon : public Behaviour {
public:
    static constexpr const char* ITEM_BASE_SPRITE_NAME = "Icon_Itembase_01";
    static constexpr const char* COSTUME_BASE_SPRITE_NAME = "Icon_Itembase_02";
    using Texture = std::shared_ptr<const Picture>;

    // Shown until the icon has a picture.
    Ref<Image> _loading;
    Ref<Image> _thumbnail;
    // The background of the count.
    Ref<Image> _coutn_bg;
    Ref<Label> _count_label;
    // Dims the icon.
    Ref<Image> _mask;
    Ref<SceneObject> _selectFrame;
    Ref<SceneObject> itemNum;
    Ref<Image> _baseImage;

    void SetData(int itemId, ItemType type, int count, bool mask);
    void SetData(Texture texture, ItemType type, int count, bool mask);
    // If the item is null, the icon is empty and dimmed.
    void SetData(const PossessionItem* item, bool mask);
    void SetData(const MasterRow<ItemMasterData>& item, int count, bool mask);
    void SetData(const MasterRow<PieceMasterData>& piece, int count, bool mask);
    void SetData(const MasterRow<StyleMasterData>& style, int count, bool mask);
    void SetData(const MasterRow<EquipMasterData>& equip, int count, bool mask);
    void SetData(const MasterRow<CharacterCostumeMasterData>& costume, int count, bool mask);
    void SetNoneData(bool mask);

    void SetThumbnail(Texture texture);
    // If another picture is requested before this one has loaded, this one isn't shown.
    Task<> LoadThumbnail(int itemId, ItemType type);
    // Shows no number if `count` is 0, for titles, and for a single style or costume. With `localised`, the
    // number has separators for thousands.
    void SetCount(ItemType type, int count, bool localised);
    void SetCount(int count, int threshold, bool localised);
    void SetCount(int count, bool localised);
    virtual void SetCount(int count);
    void DisableCount();
    void SetMask(bool shown) { _mask->object().SetActive(shown); }
    void SetSelectFrame(bool shown) { _selectFrame->SetActive(shown); }
    void SetNumTextEnable(bool shown) { itemNum->SetActive(shown); }
    void SetBaseSprite(int itemId, ItemType type);
    void ReleaseTextureHandler();

private:
    void ShowCount(std::string text);

    LatestRequest _texture_handler;
    std::string _icon_address_name;
};

// Shows the count only if it is at least 2.
class CommonItemIcon final : public ItemIcon {
public:
    using ItemIcon::SetCount;
    void SetCount(int count) override;
};

struct IconInformation {
    // Creates an object from the template `address` on top of the icon.
    static Task<> AddInformation(Ref<ItemIcon> icon, std::string address);
};

}
