#pragma once

#include "engine/async/Latest.h"
#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

class SeamlessCameraController;
class SeamlessFieldMessage;
struct SeamlessFieldMessageGroupMasterData;

// Somebody who speaks to a player who comes near, in a balloon over his head. What is shown to the player
// goes when he does, also when it still loads then.
class SeamlessObjectBase : public FieldObjectIcon {
public:
    // How the next talk is chosen: to the last one, which then stays, or around.
    enum class MessageType { First, Loop };

    // Set by the template; may be missing.
    Ref<SeamlessCameraController> _cameraController;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    // None while nobody is near.
    Ref<SeamlessFieldMessage> GetSeamlessFieldMessage() const { return BalloonOf(icon_data.Get()); }

protected:
    static constexpr glm::vec3 over_head = {0, 2, 0};

    virtual void SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) {}
    virtual Task<> OnEnter() { co_return; }
    void OnExit();

    // False when the player has gone meanwhile.
    Task<bool> CreateMessage(std::string in_addressable_name);
    // What he says by himself; without a key that is nothing.
    Task<bool> Mutter(WorldSpaceUI::ObjectDataRef in_balloon, std::string in_table, std::string in_key);
    void OfferTalk(Callback<> in_taken, std::string in_event_name);
    // The first one explains itself, and the player's characters wait meanwhile.
    static void ShowTips();
    // Nobody comes near during a talk. The answer ends it, and the player is greeted anew.
    Callback<> BeginTalk();

    // Of the next talk, which is counted; none when there is nothing to say.
    template <class Id>
    static Id ChooseTalk(MessageType type, const std::vector<Id>& in_groups, int& in_event_count) {
        const int place = NextTalk(type, int(in_groups.size()), in_event_count);
        return place < 0 ? Id() : in_groups[size_t(place)];
    }
    static Ref<SeamlessFieldMessage> BalloonOf(const WorldSpaceUI::ObjectDataRef& piece);

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerLeave(Collider& other) override;
    void OnRemove() override { OnExit(); }

private:
    static int NextTalk(MessageType type, int count, int& in_event_count);

    Latest text_;
};

}
