#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/WindowBase.h"

namespace engine {
class Image;
class Label;
}

namespace solvane {

struct BirthdayAdvMasterData;

// Tells the player that a character has a birthday, and asks whether to visit the birthday party.
class BirthdayPageWindow final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<Image> _birthday_image;
    Ref<Label> _birthday_text;
    Ref<CustomButton> _back_button, _view_button;

    // Shows the window until the player closes it. Returns `Ok` if the player wants to visit the birthday
    // party. `birthday` is the id of the row in BirthdayAdvMasterData.
    static Task<Choice> Ask(Ref<SceneObject> parent, int birthday);
    using PopupTransition::Ask;

    void Initialize(const WindowInitDataBase& data = {}) override;
    void SetData(MasterRow<BirthdayAdvMasterData> data) { ShowPage(std::move(data)).Forget(); }

protected:
    void OnCreate() override;
    void OnController() override;

private:
    Task<> ShowPage(MasterRow<BirthdayAdvMasterData> data);
};

}
