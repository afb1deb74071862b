#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/input/ControllerData.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class FriendUserInfoCell;
class ItemIcon;

// What is to be known of an arena ticket before one fights with it or takes it.
class ArenaTicketInfoView final : public Behaviour {
public:
    // Whose tickets a screen shows: the player's own, friends', those to share, or one that somebody in the
    // field has.
    enum class Type { None, Select, Firend, Share, FieldGet };

    Ref<Label> _playerNameLabel, _powerNumLabel, _shareCountNumLabel;
    std::vector<Ref<ItemIcon>> _rewardIconList, _dropRewardIconList;
    Ref<SceneObject> _createPlayerObj, _createIcon, _shareCountObj;
    // With its caption; may be missing, as where somebody else shows him.
    Ref<SceneObject> _friendObj;
    Ref<FriendUserInfoCell> _friendInfo;

    void SetType(Type type);
    void SetTicketInfo(const ArenaTicketParameter* ticket);

private:
    static void SetReward(const std::vector<ItemData>& items, const std::vector<Ref<ItemIcon>>& icons);
};

// What can be done with it there. Buttons that refuse are grey, and say why when they are pressed.
class ArenaTicketInfoViewButton final : public Behaviour {
public:
    struct Part {
        Ref<CustomButton> button;
        Ref<Label> label;
        Ref<SceneObject> mask;
    };
    // Does what the screen is for; undoes it or leads back; and fights again for gems, if it is there.
    std::vector<Part> _buttons;
    // What a battle costs; may be missing.
    Ref<SceneObject> _costObj, _retryPointImage, _reputationPointImage;
    Ref<Label> _costCountLabel, _costDiaCountLabel;
    // With the number of a button, from 0, that doesn't refuse.
    Callback<int> _onClickButtonAction;

    void SetType(ArenaTicketInfoView::Type type) { _type = type; }
    void SetTicketInfo(const ArenaTicketParameter* ticket);
    void SetupControllerData(ControllerData& data) const;
    // The first that there is.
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
