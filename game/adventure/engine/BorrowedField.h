#pragma once

#include "engine/core/Event.h"
#include "game/battle/flow/BattleMusic.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/world/FieldObject.h"

namespace engine {
class Camera;
}

namespace solvane {

// What a story takes from the field that it plays over: the player's input, the music, and what would be in
// the way. Its end gives back just that, however the story ends.
class BorrowedField {
public:
    explicit BorrowedField(Callback<> back_key);
    ~BorrowedField();
    BorrowedField(const BorrowedField&) = delete;

    // In place of the field's, unless the last story has left some. Later calls do nothing.
    void PlayMusic();
    // All is seen by another camera, as the field's would see it.
    void LookThrough(Camera& camera);
    // What the player could use there, but not whom he talks to.
    void HideObjects(const Ref<FieldObject>& talker) const;
    // All who stand there, and the crowd, until the end.
    void HideEverybody();
    // A script gives back those who took part in it, as they were before.
    void KeepHidden() {
        if (is_everybody_hidden) HideEverybody();
    }

private:
    void HideCrowd();
    void Hide(SceneObject* object);

    Callback<> back_key;
    SolvaneActionsAssessor::ActionMapID keep_action_map_id{};
    BattleMusic music;
    Ref<SceneObject> world_space_ui;
    std::vector<Ref<SceneObject>> hidden;
    // Of the party, those who weren't on the field. A scene may show everybody.
    std::vector<Ref<SceneObject>> resting;
    bool is_crowd_hidden = false, is_everybody_hidden = false, has_music = false;
};

}
