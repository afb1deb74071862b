#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/input/ControllerData.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class FriendUserInfoCell;
class ItemIcon;

// Shows the details of an arena ticket: who created it, its power, and its rewards.
class ArenaTicketInfoView final : public Behaviour {
public:
    // Which tickets a screen shows. `Select`: the player's own, to fight with; `Firend`: those of friends;
    // `Share`: the player's own, to choose one to share; `FieldGet`: a ticket that is shared in the field.
    enum class Type { None, Select, Firend, Share, FieldGet };

    Ref<Label> _playerNameLabel, _powerNumLabel, _shareCountNumLabel;
    std::vector<Ref<ItemIcon>> _rewardIconList, _dropRewardIconList;
    Ref<SceneObject> _createPlayerObj, _createIcon, _shareCountObj;
    // Contains the friend's information and its caption. Null on pages that show the friend elsewhere.
    Ref<SceneObject> _friendObj;
    Ref<FriendUserInfoCell> _friendInfo;

    void SetType(Type type);
    void SetTicketInfo(const ArenaTicketParameter* ticket);

private:
    static void SetReward(const std::vector<ItemData>& items, const std::vector<Ref<ItemIcon>>& icons);
};

// The buttons below a ticket's details. A button whose action isn't possible now is grey, and shows the
// reason when it is pressed. The gem button is an exception: it can't be pressed then.
class ArenaTicketInfoViewButton final : public Behaviour {
public:
    struct Part {
        Ref<CustomButton> button;
        Ref<Label> label;
        Ref<SceneObject> mask;
    };
    // SetType chooses the buttons' actions. For `Select`, the first button starts a battle with the ticket,
    // the second button deletes the ticket, and the third button repeats a won battle for gems.
    std::vector<Part> _buttons;
    // These show what a battle costs. All are null on pages where no battle can be started.
    Ref<SceneObject> _costObj, _retryPointImage, _reputationPointImage;
    Ref<Label> _costCountLabel, _costDiaCountLabel;
    // Called with the index of the pressed button, but only if the button's action is possible.
    Callback<int> _onClickButtonAction;

    void SetType(ArenaTicketInfoView::Type type) { _type = type; }
    void SetTicketInfo(const ArenaTicketParameter* ticket);
    void SetupControllerData(ControllerData& data) const;
    // Returns the first visible button, or null.
    Ref<CustomButton> MainButton() const;

protected:
    void OnCreate() override;

private:
    void OnClickButton(int button);
    void SetCost();

    ArenaTicketInfoView::Type _type{};
    std::optional<ArenaTicketParameter> _arenaTicketParameter;
};

}
