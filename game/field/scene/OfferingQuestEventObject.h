#pragma once

#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/QuestEventObject.h"

namespace solvane {

class StaticObjectGenerator;

// A place where the player can choose to continue a quest. If a model stands at this place, the trigger
// volume is off until the model has loaded.
class OfferingQuestEventObject : public QuestEventObject {
public:
    // The icon, the model of the character or thing at this place, and the icon's text; each may be empty.
    // With `is_on_master`, the quest step's row in the master data replaces these values.
    std::string icon_addresable_name, model_addresable_name, text_table_name, text_key;
    // Creates the character who speaks in the quest step; may be null.
    Ref<StaticObjectGenerator> object_generator;
    // If true, the character made by `object_generator` doesn't turn to the player.
    bool IgnoreTurnMessenger = false;

    void SetData(int in_quest_id, int in_step) override;

protected:
    void OnCreate() override;
    void OnStart() override { Prepare().Forget(); }
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnRemove() override;

    // Returns what to offer the player; empty while there is nothing to do here.
    virtual std::optional<InteractionPrompt::Look> FindOffer() = 0;
    // Called when the player accepts the offer.
    virtual void Reaction();
    InteractionPrompt::Look PlainLook() const;
    // Starts the quest's event. The trigger volume is off from then on, unless the player declines the quest.
    void Begin();
    // The model of the character or thing that offers the quest; may be missing.
    Ref<FieldObject> model_object;

private:
    void SetReach(bool in_enabled);
    Task<> Prepare();
    Task<> MakeModel();

    Ref<InteractionPrompt> prompt;
};

// Offers its quest step as soon as the player comes near.
class TriggerQuestEventObject final : public OfferingQuestEventObject {
protected:
    std::optional<InteractionPrompt::Look> FindOffer() override;
};

// Offers its quest step to a player at this place, once the quest's NPC has arrived there too.
class NPCTriggerQuestEventObject final : public OfferingQuestEventObject {
protected:
    void OnTriggerEnter(Collider& other) override;
    // OnTriggerEnter alone would miss a player who arrives before the quest's NPC.
    void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }
    std::optional<InteractionPrompt::Look> FindOffer() override;

private:
    bool is_npc_enter = false;
};

// One of several places that the player visits in any order, each once.
class ArbitraryOrderQuestEventObject final : public OfferingQuestEventObject {
public:
    // The bit of the quest's `questParam` that a visit to this place sets: 1 is the lowest bit, 32 the
    // highest. If 0, a visit sets no bit.
    int param_flag_index = 0;
    // The steps in which the player can visit this place, besides `quest_step`.
    std::vector<int> arbitrary_order_step_list;

protected:
    void OnStart() override;
    std::optional<InteractionPrompt::Look> FindOffer() override;
    void Reaction() override;

private:
    int64_t Flag() const { return param_flag_index > 0 ? int64_t(1) << (param_flag_index - 1) : 0; }
    bool IsVisited() const;
    void UpdateQuestParam() const;
};

}
