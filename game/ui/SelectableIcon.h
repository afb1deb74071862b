#pragma once

#include "game/ui/CustomButton.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

// An icon in a list to choose from, with marks for selected and new items. Its callbacks for taps and long
// taps get the item's id.
class SelectableIcon : public Behaviour {
public:
    Ref<CustomButton> _button;
    Ref<Image> _loading, _thumbnail;
    Ref<SceneObject> _select, _cursor, _new_icon;

    void AddClickEvent(Callback<int> clicked) { _onClickEvent = std::move(clicked); }
    void AddLongTapEvent(Callback<int> held);
    void RemoveButtonEvent();
    bool _select_active() const { return _select->ActiveSelf(); }
    void _select_active(bool shown) { _select->SetActive(shown); }
    bool _cursor_active() const { return _cursor->ActiveSelf(); }
    void _cursor_active(bool shown) { _cursor->SetActive(shown); }
    bool _new_icon_active() const { return _new_icon->ActiveSelf(); }
    void _new_icon_active(bool shown) { _new_icon->SetActive(shown); }

protected:
    void OnCreate() override;
    // Shows the item with this id. Id 0 stands for no item: taps are then ignored.
    void Show(int id, std::string address, WhenMissing whenMissing = WhenMissing::KeepLoading);
    int Id() const { return id_; }

private:
    void CallWithId(const Callback<int>& listener) const;

    int id_ = 0;
    LatestRequest _handler;
    Callback<int> _onClickEvent, _onLongTapEvent;
};

}
