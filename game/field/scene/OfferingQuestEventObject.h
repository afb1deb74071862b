#pragma once

#include "game/field/scene/FieldOffer.h"
#include "game/field/scene/QuestEventObject.h"

namespace solvane {

class StaticObjectGenerator;

// A place where the player is offered to go on with the quest. Its trigger volume is off until what stands
// there has come.
class OfferingQuestEventObject : public QuestEventObject {
public:
    // Of the icon, its text, and of what stands there; each may be empty. They too may come from the row.
    std::string icon_addresable_name, model_addresable_name, text_table_name, text_key;
    // Of the character who speaks then. Whether he goes on looking where he looks.
    Ref<StaticObjectGenerator> object_generator;
    bool IgnoreTurnMessenger = false;

    void SetData(int in_quest_id, int in_step) override;

protected:
    void OnCreate() override;
    void OnStart() override { Prepare().Forget(); }
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;
    void OnRemove() override;

    // None while there is nothing to do here.
    virtual std::optional<FieldOffer::Look> FindOffer() = 0;
    // The player has taken it.
    virtual void Reaction();
    FieldOffer::Look PlainLook() const;
    // Nothing more is offered, unless he thinks better of it.
    void Begin();
    // What stands there.
    Ref<FieldObject> model_object;

private:
    void SetReach(bool in_enabled);
    Task<> Prepare();
    Task<> MakeModel();

    Ref<FieldOffer> offer;
};

// Offered to whoever comes.
class TriggerQuestEventObject final : public OfferingQuestEventObject {
protected:
    std::optional<FieldOffer::Look> FindOffer() override;
};

// Offered once a character of the quest has led the player there, or was followed.
class NPCTriggerQuestEventObject final : public OfferingQuestEventObject {
protected:
    void OnTriggerEnter(Collider& other) override;
    // The player may have been there first.
    void OnTriggerStay(Collider& other) override { OnTriggerEnter(other); }
    std::optional<FieldOffer::Look> FindOffer() override;

private:
    bool is_npc_enter = false;
};

// One of several points that the player visits in any order, each once.
class ArbitraryOrderQuestEventObject final : public OfferingQuestEventObject {
public:
    // 1 to 32, of the flag in the quest's parameter that tells of the visit; 0 for none.
    int param_flag_index = 0;
    // Besides its own one.
    std::vector<int> arbitrary_order_step_list;

protected:
    void OnStart() override;
    std::optional<FieldOffer::Look> FindOffer() override;
    void Reaction() override;

private:
    int64_t Flag() const { return param_flag_index > 0 ? int64_t(1) << (param_flag_index - 1) : 0; }
    bool IsVisited() const;
    void UpdateQuestParam() const;
};

}
