#pragma once

#include "engine/core/Event.h"
#include "game/battle/flow/BattleMusic.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/world/FieldObject.h"

namespace engine {
class Camera;
}

namespace solvane {

// Takes over the field's input and music while a story plays, and hides what would be in the way. The
// destructor restores all that, however the story ends.
class BorrowedField {
public:
    explicit BorrowedField(Callback<> back_key);
    ~BorrowedField();
    BorrowedField(const BorrowedField&) = delete;

    // Plays the default music of stories, unless the previous story has left its own music playing. Later
    // calls do nothing.
    void PlayOrTakeOverMusic();
    // Shows the field through `camera` in place of the field's own camera, with the same settings.
    void LookThrough(Camera& camera);
    // Hides the field's objects with FIELD_OBJECT_TAG, except for the talker.
    void HideObjects(const Ref<FieldObject>& talker) const;
    // Hides all characters of the field, and the pedestrians, until the story ends.
    void HideCharacters();
    // Hides the field's characters again if `HideCharacters` was called. Call this between two scripts of a
    // story, as the first script may have shown some characters.
    void KeepHidden() {
        if (are_characters_hidden) HideCharacters();
    }

private:
    void HideCrowd();
    void Hide(SceneObject* object);

    Callback<> back_key;
    SolvaneActionsAssessor::ActionMapID keep_action_map_id{};
    BattleMusic music;
    Ref<SceneObject> world_space_ui;
    std::vector<Ref<SceneObject>> hidden_objects;
    // Members of the party that were hidden before the story. A script may show them, so the destructor hides
    // them again.
    std::vector<Ref<SceneObject>> hidden_before;
    bool is_crowd_hidden = false, are_characters_hidden = false, has_music = false;
};

}
