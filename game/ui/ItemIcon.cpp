/*
 * Fills an item icon from an id or from a finished picture. The overloads for table rows and
 * possessions pass their id and type on to the first SetData, which starts loading the picture and
 * sets the count, mask and frame without waiting for it. `_icon_address_name` holds the address
 * requested last, which saves loading the same picture again. It must be cleared whenever the
 * picture is replaced by other means, as SetThumbnail does through ReleaseTextureHandler.
 */
#include "game/ui/ItemIcon.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SystemParameters.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void ItemIcon::SetData(int itemId, ItemType type, int count, bool mask) {
    LoadThumbnail(itemId, type).Forget();
    SetCount(type, count, false);
    SetMask(mask);
    SetBaseSprite(itemId, type);
}

void ItemIcon::SetData(Texture texture, ItemType type, int count, bool mask) {
    SetThumbnail(std::move(texture));
    SetCount(type, count, false);
    SetMask(mask);
    SetBaseSprite(0, type);
}

// The empty texture brings up `_loading`, and the type None hides the count.
void ItemIcon::SetNoneData(bool mask) { SetData(Texture(), ItemType::None, 0, mask); }

void ItemIcon::SetData(const PossessionItem* item, bool mask) {
    // For a null item `mask` is ignored: the icon is dimmed even if the caller passed false. The
    // overloads below do the same.
    item ? SetData(item->item_id, ItemType(item->item_type), item->count, mask) : SetNoneData(true);
}
void ItemIcon::SetData(const MasterRow<ItemMasterData>& item, int count, bool mask) {
    item ? SetData(item->item_id, item->item_type, count, mask) : SetNoneData(true);
}
void ItemIcon::SetData(const MasterRow<PieceMasterData>& piece, int count, bool mask) {
    piece ? SetData(piece->piece_id, ItemType::Piece, count, mask) : SetNoneData(true);
}
void ItemIcon::SetData(const MasterRow<StyleMasterData>& style, int count, bool mask) {
    style ? SetData(style->style_id, ItemType::Style, count, mask) : SetNoneData(true);
}
void ItemIcon::SetData(const MasterRow<EquipMasterData>& equip, int count, bool mask) {
    equip ? SetData(equip->equipId, ItemType::Equip, count, mask) : SetNoneData(true);
}
void ItemIcon::SetData(const MasterRow<CharacterCostumeMasterData>& costume, int count, bool mask) {
    costume ? SetData(costume->costumeId, ItemType::Costume, count, mask) : SetNoneData(true);
}

void ItemIcon::SetThumbnail(Texture texture) {
    // This has to come first. Otherwise a load still under way could replace the new texture, and
    // a later request for the old address would return early in LoadThumbnail without showing its
    // picture.
    ReleaseTextureHandler();
    _thumbnail->SetEnabled(texture != nullptr);
    _loading->SetEnabled(!texture);
    _thumbnail->sprite = {std::move(texture)};
}

Task<> ItemIcon::LoadThumbnail(int itemId, ItemType type) {
    // All titles have the same icon.
    std::string address = type == ItemType::Title ? "Assets/2D/Texture/Icon/Item/Item/ItemIcon_17000001.tga"
                                                  : SystemUtility::GetItemIconAddressName(itemId, type);
    // An empty address is never skipped, because the member is also empty when nothing has been
    // requested.
    if (!address.empty() && address == _icon_address_name) co_return;
    // Stored before the wait, so that a second call for the same address during loading returns at
    // once.
    _icon_address_name = address;
    co_await ShowPicture(_texture_handler, std::move(address), _thumbnail, _loading);
}

void ItemIcon::ReleaseTextureHandler() {
    _texture_handler.Clear();
    _icon_address_name.clear();
}

void ItemIcon::SetCount(ItemType type, int count, bool localised) {
    // A single style or costume shows no number and two show "2", whereas one of an ordinary item
    // shows "1". Zero and negative counts are hidden.
    bool shown = type != ItemType::None && type != ItemType::Title &&
                 count >= (type == ItemType::Style || type == ItemType::Costume ? 2 : 1);
    shown ? SetCount(count, localised) : DisableCount();
}

void ItemIcon::SetCount(int count, int threshold, bool localised) {
    // The threshold itself is still hidden: with a threshold of 5, the first number shown is 6.
    count > threshold ? SetCount(count, localised) : DisableCount();
}

void ItemIcon::SetCount(int count, bool localised) {
    // The plain number goes through the virtual SetCount(int), so CommonItemIcon can hide a count
    // below 2. The number with separators goes straight to ShowCount and bypasses that rule.
    localised ? ShowCount(LocalizeManager::instance()->ToStringInteger(count)) : SetCount(count);
}

void ItemIcon::SetCount(int count) { ShowCount(std::to_string(count)); }

void ItemIcon::ShowCount(std::string text) {
    _coutn_bg->object().SetActive(true);
    _coutn_bg->SetEnabled(true);
    _count_label->text = std::move(text);
}

void ItemIcon::DisableCount() {
    _coutn_bg->SetEnabled(false);
    _coutn_bg->object().SetActive(false);
}

void ItemIcon::SetBaseSprite(int itemId, ItemType type) {
    auto ui = UIManager::instance();
    auto common = [&](const char* name) {
        return ui->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, name);
    };
    Sprite base;
    if (type == ItemType::Style) {
        auto style = MasterDataAccessor::instance()->GetStyleMaster(itemId);
        // A style without a master row gets the frame of type 0, just as equipment without one
        // gets that of rarity 0 below.
        base = ui->GetStyleBaseSprite(style ? style->style_type : 0);
    } else if (type == ItemType::Costume) {
        base = common(COSTUME_BASE_SPRITE_NAME);
    } else if (type == ItemType::Equip) {
        auto equip = MasterDataAccessor::instance()->GetEquipMaster(itemId);
        base = ui->GetEquipBaseSprite(equip ? equip->rarity : 0);
    }
    // Other types leave `base` empty and get the ordinary item frame, as does a style, costume or
    // piece of equipment whose own sprite is empty.
    _baseImage->sprite = base ? base : common(ITEM_BASE_SPRITE_NAME);
}

// The call names the base class explicitly, since an unqualified one would reach this override
// again and never end.
void CommonItemIcon::SetCount(int count) { count >= 2 ? ItemIcon::SetCount(count) : DisableCount(); }

// The parameters are taken by value, so they stay valid while the coroutine waits for the object.
Task<> IconInformation::AddInformation(Ref<ItemIcon> icon, std::string address) {
    Ref<SceneObject> parent = &icon->object();
    Ref<SceneObject> made = co_await SystemUtility::CreateAssetObject(std::move(address), parent);
    if (made) made->transform.SetLocalPosition({0, 0, 0});
}

}
