#pragma once

#include "game/world/ModelStage.h"

namespace solvane {

// The members of a party, who stand side by side. One of them can step forward: then he is alone, strikes his
// pose and says something.
class PartyMenuCharacterController final : public Behaviour {
public:
    // One for each member.
    std::vector<Ref<ModelStage>> _stands;

    // All members of one of the player's parties, in what they wear there.
    void CreateModels(int party_index);
    // Somebody at one place; the newest request wins, and nobody is there without a style. He strikes his
    // pose as soon as he stands there, and may be glad of new clothes.
    void CreateModel(int member_index, int style_id, ModelGenerator::CostumeDatas costumes = {},
                     bool strikes_pose = false, bool has_changed_costumes = false);
    void PlayZoomIn(int member_index, bool strikes_pose = true);
    // Back among the others. Who is new there shows that he is ready.
    void PlayZoomOut(int member_index, bool is_changed, bool strikes_pose = true);

protected:
    void OnStart() override;

private:
    void StrikePose(size_t member_index);

    // What is still to come when he stands there.
    struct Greeting {
        bool is_due = false;
        SoundManager::SystemVoiceType voice = SoundManager::SystemVoiceType::PartySet;
    };
    std::array<Greeting, 3> _greetings;
};

}
