/*
 * Keeps one listener for taps and one for long taps, and passes them the id that is current at the
 * moment of the tap.
 */
#include "game/ui/SelectableIcon.h"

namespace solvane {

void SelectableIcon::OnCreate() {
    _button->AddClickEvent({this, [this] { CallWithId(_onClickEvent); }});
    _button->AddLongTapEvent({this, [this] { CallWithId(_onLongTapEvent); }});
}

void SelectableIcon::Show(int id, std::string address, WhenMissing whenMissing) {
    id_ = id;
    ShowPicture(_handler, std::move(address), _thumbnail, _loading, whenMissing).Forget();
}

void SelectableIcon::AddLongTapEvent(Callback<int> held) {
    _onLongTapEvent = std::move(held);
    // Long taps are enabled only while there is a listener, so RemoveButtonEvent disables them by
    // passing an empty one.
    _button->SetLongTapEnabled(bool(_onLongTapEvent));
}

void SelectableIcon::RemoveButtonEvent() {
    _onClickEvent = {};
    AddLongTapEvent({});
}

void SelectableIcon::CallWithId(const Callback<int>& listener) const {
    if (id_ > 0) listener(id_);
}

}
