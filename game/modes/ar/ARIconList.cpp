/*
 * Keeps at most one pose selected, marks it with its cursor and reports each change through a
 * callback.
 */
#include "game/modes/ar/ARIconList.h"

namespace solvane {

void ARIconList::OnCreate() {
    for (size_t i = 0; i < _button_list.size(); ++i) {
        _button_list[i]._cursor_image->SetActive(false);
        _button_list[i]._button->AddClickEvent(
            {this, [this, pose = int(i)] { OnPoseButtonEvent(pose == _index ? -1 : pose); }});
    }
}

void ARIconList::OnPoseButtonEvent(int index) {
    _index = index;
    for (size_t i = 0; i < _button_list.size(); ++i)
        _button_list[i]._cursor_image->SetActive(int(i) == index);
    _change_action(index);
}

void ARIconList::Open() {
    is_open_ = true;
    object().SetActive(true);
    _animationPlayer->Play("ListIn");
}

// A second call does nothing. The object stays active until "ListOut" ends, because otherwise the
// animation couldn't be seen.
void ARIconList::Close() {
    if (!std::exchange(is_open_, false)) return;
    _animationPlayer->Play("ListOut", {this, [this] { object().SetActive(false); }});
}

}
