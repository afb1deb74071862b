#pragma once

#include "engine/assets/Assets.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomButton.h"

namespace solvane {

struct EquipMasterData;
enum class SoulType;

// A piece of equipment as a card: wide for a memory soul, square for other equipment.
class MemorySoulIcon final : public Behaviour {
public:
    static constexpr float GOLDEN_RATIO = 1.618034f;

    // Enabled only while the icon has a click callback.
    Ref<CustomButton> _button;
    Ref<Image> _soulImage, _frameImage;
    // `_cursor` and `_loading` may be null.
    Ref<SceneObject> _cursor;
    Ref<Image> _loading;

    void SetData(int inEquipId);
    void SetData(const MasterRow<EquipMasterData>& inEquipMaster);
    void SetData(const MasterRow<EquipMasterData>& inEquipMaster, SoulType inSoulType);
    void AddClickEvent(Callback<> inOnClickEvent);
    void RemoveButtonEvent();
    void SetCursorEnable(bool inEnable) {
        if (_cursor) _cursor->SetActive(inEnable);
    }
    bool cursor() const { return _cursor && _cursor->ActiveSelf(); }
    const Ref<CustomButton>& GetButton() const { return _button; }

protected:
    void OnCreate() override;

private:
    Task<> LoadThumbnail(std::string inAddressName);
    void SetSize(SoulType inSoulType);

    LatestRequest _soulHandle;
    Callback<> _onClickEvent;
    std::string _soulAddressName;
};

}
