#pragma once

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"

namespace solvane {

struct MenuTabInitData {
    // Despite its name, this is the text itself and not a key.
    std::string tab_text_key;
    Callback<> on_event;
    bool select = false;
};

// A tab that is a toggle. Its image and its text's colour and size show whether it is on.
class MenuTab : public Behaviour {
public:
    Ref<Image> _select_image, _unselect_image;
    Ref<Label> _text;
    Ref<Toggle> _toggle;
    Color _select_text_color = Color(1), _unselect_text_color = Color(1);
    float _select_text_size = 30, _unselect_text_size = 30;

    virtual void Initialize(const MenuTabInitData& data);
    virtual void RemoveEvent();

protected:
    virtual void ValueChangeEvent(bool on);

private:
    void ChangeTextData(bool on);
    Callback<> _on_event;
};

}
