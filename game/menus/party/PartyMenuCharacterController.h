#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

// Shows the characters of a party side by side. One of them can also be shown alone, and then strikes a pose
// and speaks.
class PartyMenuCharacterController final : public Behaviour {
public:
    // One stage for each member.
    std::vector<Ref<ModelStage>> _stands;

    // Shows all members of one of the player's parties in their costumes.
    void CreateModels(int party_index);
    // Shows the character style `style_id` at the place of the party member `member_index`. Style 0 leaves
    // the place empty. If `strikes_pose` is set, the character poses and speaks when the model has loaded. If
    // `has_changed_costumes` is set too, the character speaks about the costumes.
    void CreateModel(int member_index, int style_id, ModelGenerator::CostumeDatas costumes = {},
                     bool strikes_pose = false, bool has_changed_costumes = false);
    // Shows only the member at `member_index`, until PlayZoomOut is called. If `strikes_pose` is set, this
    // member poses and speaks.
    void PlayZoomIn(int member_index, bool strikes_pose = true);
    // Shows all members again. Pass the same `strikes_pose` as to PlayZoomIn. If `strikes_pose` is set, the
    // member at `member_index` ends the pose. If `is_changed` is set too, this member then plays the motion
    // for a confirmed choice.
    void PlayZoomOut(int member_index, bool is_changed, bool strikes_pose = true);

protected:
    void OnStart() override;

private:
    void StrikePose(size_t member_index);

    struct Greeting {
        // Whether the character must strike a pose as soon as its model has loaded.
        bool is_due = false;
        // The voice line for the character's next pose.
        SoundManager::SystemVoiceType voice = SoundManager::SystemVoiceType::PartySet;
    };
    std::array<Greeting, 3> _greetings;
};

}
