#pragma once

#include "engine/assets/Assets.h"
#include "game/data/MasterTable.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

struct StyleMasterData;
struct StyleParameter;

// A style in lists and formations, with its level and awakening when the player owns it. Taps and long ones
// tell its id.
class StyleIcon final : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<Image> _base, _rarity;
    // Holds the level and the awakening.
    Ref<SceneObject> _parameterRoot;
    Ref<SceneObject> _capUnlockIcon;
    Ref<CustomRichText> _capUnlockLabel, _levelLabel;
    Ref<Image> _loading, _thumbnail;
    Ref<SceneObject> _select, _cursor, _new_icon;
    // By the style's type.
    bool _changeBaseSprite = true;

    // Either may be missing.
    void SetData(const StyleParameter* inStyleParameter, const MasterRow<StyleMasterData>& inStyleMasterData);
    void AddClickEvent(Callback<int> inOnClickEvent) { _onClickEvent = std::move(inOnClickEvent); }
    void AddLongTapEvent(Callback<int> inOnLongTapEvent);
    void RemoveButtonEvent();
    void SetButtonEnabled(bool inEnabled) { _button->SetEnabled(inEnabled); }
    void ControllerButton() { _button->SelectController(); }
    void SetControllerCursorEnable(bool inEnabled) { _button->CursorEnable(inEnabled); }
    // For owners that move the cursor themselves.
    void RemoveSelectEvent();
    bool TryGetStyleId(int& outStyleId) const;

    const Ref<CustomButton>& Button() const { return _button; }
    bool _select_active() const { return _select->ActiveSelf(); }
    void _select_active(bool shown) { _select->SetActive(shown); }
    bool _cursor_active() const { return _cursor->ActiveSelf(); }
    void _cursor_active(bool shown) { _cursor->SetActive(shown); }
    bool _new_icon_active() const { return _new_icon->ActiveSelf(); }
    void _new_icon_active(bool shown) { _new_icon->SetActive(shown); }

protected:
    void OnCreate() override;

private:
    Task<> LoadThumbnail();
    void OnClick() { Tell(_onClickEvent); }
    void OnLongTap() { Tell(_onLongTapEvent); }
    void Tell(Callback<int> listener) const;
    void OnSelect();
    void OnDeselect();

    int _styleId = 0;
    Latest<Picture> _handler;
    Callback<int> _onClickEvent, _onLongTapEvent;
};

}
