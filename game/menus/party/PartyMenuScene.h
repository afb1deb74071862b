#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class BackButton;
class StyleIcon;

// The player's party, where one taps a place and then who is to have it. Before a quest, it starts from here.
class PartyMenuScene final : public MenuSceneBase {
public:
    enum class SceneType { Party, DailyQuest, Event, Arena, MainStory };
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
    // Shown before a quest.
    Ref<CustomButton> _dailyQuestStartButton;
    // Where explanations stand, over everything else.
    Ref<SceneObject> _tutorialRoot;

    // The place to which the next one goes.
    void SelectPlace(int place);

protected:
    Task<> Begin() override;
    bool CanLeave() const override { return !IsAsking(); }
    void OnRemove() override;

private:
    void ShowParty();
    Task<> ShowStyles();
    Task<> Change(int style_id);
    void OnClickStart();
    Task<> StartQuest();
    bool IsAsking() const { return _changing && !_changing.IsDone(); }
    void SetMainController() const;

    int _selectPartyMember = 0;
    SceneType _sceneType = SceneType::Party;
    // The quest.
    int _sceneInitValue1 = 0;
    Task<> _changing;
};

// What the party gets ready for. Without one the player only forms it. Who doesn't start after all comes back
// through the opener's end callback.
struct PartyMenuSceneInitParameter final : MenuSceneInitParameter {
    PartyMenuScene::SceneType sceneType = PartyMenuScene::SceneType::Party;
    // The quest's id.
    int value1 = 0;
    // How often the player may still clear it today.
    int value2 = 0;
    std::string strValue1;
    bool boolValue = false;
};

}
