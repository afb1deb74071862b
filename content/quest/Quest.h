#pragma once

#include "content/field/Places.h"

namespace solvane {
struct AdvancePositionParameter;
}

// What steps of quests are built of. A quest is a file of its own, with a template for each of its rows in
// QuestStepMaster.csv; what kind of event begins there says QuestEventObjectMaster.csv. Copy Quest2001.cpp.
namespace solvane::parts {

// Where the event begins as soon as the player comes there.
void Goal(SceneObject& root, Spot spot, float reach = 3);
// Wherever he is in the field.
void AtOnce(SceneObject& root, Spot spot = {});
// Somebody who waits for him.
void Talk(SceneObject& root, Spot spot, Somebody who, float height = 0);
// The same without a quest, as often as he likes.
void Chat(SceneObject& root, Spot spot, Somebody who, int event_id);
// Some who chat, by their number in FreeTalkMaster.csv.
void Gossip(SceneObject& root, Spot spot, int talk_id);
// The same as `Talk` with the words of that message, in the middle of the field.
void Say(SceneObject& root, Spot spot, Somebody who, int seamless_message_id);
// Somebody who is only there.
void Stand(SceneObject& root, Spot spot, Somebody who);
// One of several such things, in any order; each has a number from 1, and these steps are theirs.
void Search(SceneObject& root, Spot spot, int number, std::vector<int> steps);

// Against those whom the server has in this slot.
void Fight(SceneObject& root, Spot spot, int generate_id);
// The same as soon as the player is in the field, for so many seconds.
void FightAgainstTime(SceneObject& root, Spot spot, int generate_id, float seconds);
// Those of an event, which keep coming.
void Marathon(SceneObject& root, Spot spot, int generate_id);
// With others, by the rules of that template.
void FightTogether(SceneObject& root, Spot spot, const char* battle, int quest_id);

// Somebody walks there, by the model of that key.
struct Walk {
    Spot start;
    std::vector<glm::vec2> points;
    std::string model;
};
// He leads the player, and speaks with him at the end.
void Lead(SceneObject& root, const Walk& walk);
// The player follows him unseen to the end, where the event begins. Stories tell of it when he fails. He
// looks back at every second point.
void Tail(SceneObject& root, const Walk& walk, int found_event_id, int lost_event_id);
// He waits for the player, and then runs after him. The event begins once he has come to the goal.
void Escort(SceneObject& root, Spot start, std::string model, Spot goal);

}
