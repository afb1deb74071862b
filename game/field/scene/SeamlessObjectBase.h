#pragma once

#include "engine/async/LatestRequest.h"
#include "game/field/scene/FieldObjectIcon.h"

namespace solvane {

class SeamlessCameraController;
class SeamlessFieldMessage;
struct SeamlessFieldMessageGroupMasterData;

// A character who speaks to a player nearby, in a speech balloon. When the player walks away, the balloon is
// removed, even if it is still loading.
class SeamlessObjectBase : public FieldObjectIcon {
public:
    // How the talks continue after the last one: `First`, despite its name, repeats the last talk; `Loop`
    // begins again with the first one.
    enum class MessageType { First, Loop };

    // Set by the object's template in content/; may be missing.
    Ref<SeamlessCameraController> _cameraController;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    // Null while the player isn't near.
    Ref<SeamlessFieldMessage> GetSeamlessFieldMessage() const { return BalloonOf(icon_data.Get()); }

protected:
    static constexpr glm::vec3 over_head = {0, 2, 0};

    virtual void SeamlessMaster(const SeamlessFieldMessageGroupMasterData& in_master) {}
    virtual Task<> OnEnter() { co_return; }
    void OnExit();

    // Shows a speech balloon, made from the template `in_addressable_name`, over the character. Returns false
    // if the player has walked away meanwhile.
    Task<bool> CreateMessage(std::string in_addressable_name);
    // Shows a text in the balloon, outside of a talk. An empty key shows nothing. Returns false if the player
    // has walked away meanwhile.
    Task<bool> Mutter(WorldSpaceUI::ObjectDataPtr in_balloon, std::string in_table, std::string in_key);
    void OfferTalk(Callback<> in_taken, std::string in_event_name);
    // Shows the tutorial about characters that have a speech balloon, the first time only.
    static void ShowTips();
    // Switches the trigger volume off during a talk. The returned callback ends the talk: it removes the
    // balloon, and switches the volume on again, so that a player who is still there is greeted again.
    Callback<> BeginTalk();

    // Returns the next talk's id and counts the talk; an empty id if there is nothing to say.
    template <class Id>
    static Id ChooseTalk(MessageType type, const std::vector<Id>& in_groups, int& in_event_count) {
        const int place = NextTalk(type, int(in_groups.size()), in_event_count);
        return place < 0 ? Id() : in_groups[size_t(place)];
    }
    static Ref<SeamlessFieldMessage> BalloonOf(const WorldSpaceUI::ObjectDataPtr& piece);

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnRemove() override { OnExit(); }

private:
    static int NextTalk(MessageType type, int count, int& in_event_count);

    LatestRequest textRequest_;
};

}
