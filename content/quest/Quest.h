#pragma once

#include "content/field/Places.h"
#include "game/battle/ui/TutorialBattleEventObject.h"
#include "game/field/scene/QuestEventObject.h"

namespace solvane {
struct AdvancePositionParameter;
class BattleContextComponent;
}

// What steps of quests are built of. A quest is a file of its own, with a template for each of its rows in
// QuestStepMaster.csv; what kind of event begins there says QuestEventObjectMaster.csv. Copy Quest20003.cpp.
namespace solvane::parts {

// Where the event begins as soon as the player comes there.
void Goal(SceneObject& root, Spot spot, float reach = 3);
// As soon as he is in the field, wherever this place lies.
void AtOnce(SceneObject& root, Spot spot);
// Somebody who waits for him.
void Talk(SceneObject& root, Spot spot, Somebody who, float height = 0);
// The same as soon as the player is in the field.
void Meet(SceneObject& root, Spot spot, Somebody who);
// The same without a quest, as often as he likes.
void Chat(SceneObject& root, Spot spot, Somebody who, int event_id);
// Some who chat, by their number in FreeTalkMaster.csv.
void Gossip(SceneObject& root, Spot spot, int talk_id);
// The same as `Talk` with the words of that message, in the middle of the field.
void Say(SceneObject& root, Spot spot, Somebody who, int seamless_message_id);
// Somebody who is only there.
void Stand(SceneObject& root, Spot spot, Somebody who);
// One of several such things, in any order; each has a number from 1, and these steps are theirs. Its mark
// stands at that height.
void Search(SceneObject& root, Spot spot, int number, std::vector<int> steps, float height = 1.3f);

// Against those whom the server has in this slot. Until the player comes, these stand there to be seen.
BattleContextComponent& Fight(SceneObject& root, Spot spot, int generate_id,
                              const std::vector<Somebody>& in_view = {});
// The same at once, with words of the table "Battle", where the player has just listened to them.
BattleContextComponent& Duel(SceneObject& root, Spot spot, int generate_id, std::string text_key, Spot start);
// The same until this one of them has only so many percent of his HP.
BattleContextComponent& Subdue(SceneObject& root, Spot spot, int generate_id, int enemy_id, float percent);
// Against all of them as soon as the player is in the field, for so many seconds. They may come one by one,
// each stronger than the one before.
void FightAgainstTime(SceneObject& root, Spot spot, int generate_id, float seconds, bool one_by_one = false);
// Explains controls in that fight, the first time. Those that come later aren't shown yet.
void Teach(SceneObject& root, int generate_id, std::vector<TutorialBattleActionContext> lessons,
           std::vector<ButtonActionMapping> later = {});
// Against those of the arena ticket that the player came with, of whom only so many stand there at once.
void FightInArena(SceneObject& root, Spot spot, size_t at_once, float seconds);
// With what a battle opens: words of the table "Battle", and a place where the player stands.
void Opening(BattleContextComponent& battle, std::string text_key, Spot start);
// The story has left the sun standing low there.
void Evening(SceneObject& root);
// What is heard around it.
void Ambience(BattleContextComponent& battle, std::string acb_address, std::string cue_name);
// Those of an event, which keep coming.
void Marathon(SceneObject& root, Spot spot, int generate_id);
// With others, by the rules of that template.
void FightTogether(SceneObject& root, Spot spot, const char* battle, int quest_id);

// Until the player comes into another field, the camera rides along that way.
void Rail(SceneObject& root, std::vector<glm::vec3> points);

// Somebody walks there, by the model of that key.
struct Walk {
    Spot start;
    std::vector<glm::vec2> points;
    std::string model;
};
// He leads the player, and speaks with him at the end.
void Lead(SceneObject& root, const Walk& walk);
// He leads the player to a car, which takes both to that start.
void Drive(SceneObject& root, const Walk& walk, int field, int start);
// The player follows him unseen to the end, where the event begins. Stories tell of it when he fails. He
// looks back at every second point. Each try begins with the player at that place, which lies out of sight
// behind him: at once, or when the player comes near. Returns the event.
QuestEventObject& Tail(SceneObject& root, const Walk& walk, Spot player, int found_event_id,
                       int lost_event_id, bool at_once = false);
// He runs after the player, and is with him wherever he enters the field. The event begins once he has come
// to the goal, and its story says where both stand.
void Escort(SceneObject& root, Spot start, std::string model, Spot goal);

}
