/*
 * Drives a tab from its toggle: each change goes through ValueChangeEvent, which swaps the images,
 * restyles the text and, when switched on, runs the tab's callback.
 */
#include "game/ui/MenuTab.h"

namespace solvane {

void MenuTab::Initialize(const MenuTabInitData& data) {
    if (_text) _text->text = data.tab_text_key;
    // Data without a callback leaves an earlier one in place.
    if (data.on_event) _on_event = data.on_event;
    if (_toggle) {
        _toggle->changed.Add({this, [this](bool on) { ValueChangeEvent(on); }});
        _toggle->SetOn(data.select);
    }
    ValueChangeEvent(data.select);
}

void MenuTab::RemoveEvent() {
    _on_event = {};
    if (_toggle) _toggle->changed.Clear();
}

void MenuTab::ValueChangeEvent(bool on) {
    // The images are swapped only if both exist.
    if (_select_image && _unselect_image) {
        _select_image->object().SetActive(on);
        _unselect_image->object().SetActive(!on);
    }
    ChangeTextData(on);
    if (on) _on_event();
}

void MenuTab::ChangeTextData(bool on) {
    if (!_text) return;
    _text->color = on ? _select_text_color : _unselect_text_color;
    _text->fontSize = on ? _select_text_size : _unselect_text_size;
}

}
