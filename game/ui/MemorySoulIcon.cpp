/*
 * Shows one piece of equipment as a card with a thumbnail, a frame chosen by rarity and a button.
 * The SetData overloads lead into one another, from id to master row to row with soul type, and
 * the last sets everything. A null row gives rarity 0 and no thumbnail name.
 */
#include "game/ui/MemorySoulIcon.h"

#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void MemorySoulIcon::OnCreate() {
    _button->AddClickEvent({this, [this] { _onClickEvent(); }});
    // A callback may have been set before this runs, so the button follows what is stored.
    _button->SetEnabled(bool(_onClickEvent));
    SetCursorEnable(false);
}

void MemorySoulIcon::SetData(int inEquipId) {
    SetData(MasterDataAccessor::instance()->GetEquipMaster(inEquipId));
}

void MemorySoulIcon::SetData(const MasterRow<EquipMasterData>& inEquipMaster) {
    SetData(inEquipMaster,
            SystemUtility::CastToSoulType(inEquipMaster ? inEquipMaster->equipType : uint8_t(0)));
}

void MemorySoulIcon::SetData(const MasterRow<EquipMasterData>& inEquipMaster, SoulType inSoulType) {
    LoadThumbnail(inEquipMaster ? inEquipMaster->rectangleIconId : "").Forget();
    int rarity = inEquipMaster ? inEquipMaster->rarity : 0;
    auto ui = UIManager::instance();
    _frameImage->sprite = inSoulType == SoulType::Memory ? ui->GetEquipMemoryBaseSprite(rarity)
                                                         : ui->GetEquipBaseSprite(rarity);
    _frameImage->SetEnabled(bool(_frameImage->sprite));
    SetSize(inSoulType);
}

Task<> MemorySoulIcon::LoadThumbnail(std::string inAddressName) {
    // The same picture isn't loaded twice, but an empty name is passed on every time.
    if (!inAddressName.empty() && inAddressName == _soulAddressName) co_return;
    _soulAddressName = inAddressName;
    co_await ShowPicture(_soulHandle, std::move(inAddressName), _soulImage, _loading);
}

void MemorySoulIcon::SetSize(SoulType inSoulType) {
    glm::vec3 scale = transform().LocalScale();
    // Derived from y, so repeated calls don't shrink the card further. With y = 1, x is 1 for a
    // memory soul and about 0.618 otherwise.
    scale.x = inSoulType == SoulType::Memory ? scale.y : scale.y / GOLDEN_RATIO;
    transform().SetLocalScale(scale);
}

void MemorySoulIcon::AddClickEvent(Callback<> inOnClickEvent) {
    _onClickEvent = std::move(inOnClickEvent);
    _button->SetEnabled(true);
}

void MemorySoulIcon::RemoveButtonEvent() {
    _onClickEvent = {};
    _button->SetEnabled(false);
}

}
