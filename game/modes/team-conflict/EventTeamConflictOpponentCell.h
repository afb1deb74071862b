#pragma once

#include "game/net/api/StruggleRecords.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class TitleIcon;

// A cell that shows an opponent whom the player can challenge.
class EventTeamConflictOpponentCell final : public Behaviour {
public:
    Ref<Image> _gradeIcon;
    Ref<TitleIcon> _title;
    Ref<Label> _rank, _userName, _powerNum, _teamScore;
    Ref<CustomButton> _button;
    // The parent of all widgets above, and the object that replaces them if there is no opponent.
    Ref<SceneObject> _content, _empty;

    Callback<const ClientAPI::IoOpponentInfo&> chosen;

    void SetData(std::optional<ClientAPI::IoOpponentInfo> opponent);

protected:
    void OnCreate() override;

private:
    std::optional<ClientAPI::IoOpponentInfo> _data;
};

}
