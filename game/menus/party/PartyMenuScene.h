#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class BackButton;
class StyleIcon;

// The player's party, where one taps a place and then who is to have it.
class PartyMenuScene final : public MenuSceneBase {
public:
    struct Place {
        Ref<CustomButton> button;
        // Who stands there, if anybody.
        Ref<StyleIcon> style;
        Ref<SceneObject> select;
    };
    Ref<BackButton> _backButton;
    std::vector<Place> _places;
    // All that the player has.
    Ref<SceneObject> _styleList;
    std::vector<Ref<StyleIcon>> _styles;
    // Where explanations stand, over everything else.
    Ref<SceneObject> _tutorialRoot;

    // The place to which the next one goes.
    void SelectPlace(int place);

protected:
    Task<> Begin() override;
    void OnRemove() override;

private:
    void ShowParty();
    Task<> ShowStyles();
    Task<> Change(int style_id);
    void SetMainController() const;
    void OnClickBackButton();

    int _selectPartyMember = 0;
    Task<> _changing;
};

}
