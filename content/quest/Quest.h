#pragma once

#include "content/field/Places.h"
#include "game/battle/ui/TutorialBattleEventObject.h"
#include "game/field/scene/QuestEventObject.h"

namespace solvane {
struct AdvancePositionParameter;
class BattleContextComponent;
}

// Building blocks for the steps of quests. Each quest has its own file, with an AuthoredTemplate for each of
// the quest's steps in QuestStepMaster.csv. QuestEventObjectMaster.csv says what the step's event is, such as
// a story or a battle. To write a new quest, copy Quest20003.cpp.
namespace solvane::parts {

// Begins the step's event when the player comes within `reach` metres of `spot`.
void Goal(SceneObject& root, Spot spot, float reach = 3);
// Begins the step's event as soon as the player is in the field: the trigger around `spot` covers the whole
// field.
void AtOnce(SceneObject& root, Spot spot);
// Adds a character. The quest's event begins when the player talks to this character.
void Talk(SceneObject& root, Spot spot, NpcAppearance who, float height = 0);
// Adds a character. The quest's event begins by itself as soon as this character has appeared in the field.
void Meet(SceneObject& root, Spot spot, NpcAppearance who);
// Adds a character who tells a story that belongs to no quest. The player can hear it again and again.
void Chat(SceneObject& root, Spot spot, NpcAppearance who, int event_id);
// Adds a group of characters who chat. `talk_id` is the id of their talk in FreeTalkMaster.csv.
void Gossip(SceneObject& root, Spot spot, int talk_id);
// Like `Talk`, but the character says a message in the field, without a story scene.
void Say(SceneObject& root, Spot spot, NpcAppearance who, int seamless_message_id);
// Adds a character who only stands there.
void Stand(SceneObject& root, Spot spot, NpcAppearance who);
// Adds one of several things that the player can find in any order. `number` is the thing's number, counted
// from 1. `steps` are the quest's steps in which the player looks for them. `height` is the marker's height
// in metres.
void Search(SceneObject& root, Spot spot, int number, std::vector<int> steps, float height = 1.3f);

// Begins a battle against the enemy group `generate_id` when the player comes near `spot`. Until then, the
// characters `in_view` stand there in place of the enemies.
BattleContextComponent& Fight(SceneObject& root, Spot spot, int generate_id,
                              const std::vector<NpcAppearance>& in_view = {});
// Begins a battle as soon as the player is in the field. The battle opens with the text `text_key` of the
// string table "Battle". `start` is where the player stands at the beginning, usually the place where the
// previous story has ended.
BattleContextComponent& FightOnArrival(SceneObject& root, Spot spot, int generate_id, std::string text_key,
                                       Spot start);
// Like `Fight`, but the battle ends when the enemy `enemy_id` has only `percent` of its HP left.
BattleContextComponent& Subdue(SceneObject& root, Spot spot, int generate_id, int enemy_id, float percent);
// Begins a battle with a time limit as soon as the player is in the field. With `one_by_one` the enemies come
// one after the other, each stronger than the one before.
void FightAgainstTime(SceneObject& root, Spot spot, int generate_id, float seconds, bool one_by_one = false);
// Teaches controls during the battle against the enemy group `generate_id`, unless the player has already
// finished the tutorial. The HUD hides `hidden_controls`, which are taught in other battles.
void ExplainControls(SceneObject& root, int generate_id, std::vector<TutorialBattleActionContext> lessons,
                     std::vector<ButtonActionMapping> hidden_controls = {});
// Begins the battle against the enemies of the arena ticket that the player has chosen. At most `at_once` of
// them appear at the same time.
void FightInArena(SceneObject& root, Spot spot, size_t at_once, float seconds);
// Lets a battle open with the text `text_key` of the string table "Battle", and with the player at `start`.
void Opening(BattleContextComponent& battle, std::string text_key, Spot start);
// Adds evening light, for steps after a story that has ended in the evening.
void Evening(SceneObject& root);
// Plays a background sound during a battle.
void Ambience(BattleContextComponent& battle, std::string acb_address, std::string cue_name);
// Begins a battle of an event, in which new enemies replace the defeated ones.
void Marathon(SceneObject& root, Spot spot, int generate_id);
// Begins a co-op battle. `battle` is the template with its rules.
void FightTogether(SceneObject& root, Spot spot, const char* battle, int quest_id);

// Makes the camera follow the player along the path `points`, until the player is more than 7 metres away
// from the path.
void CameraRail(SceneObject& root, std::vector<glm::vec3> points);

// A character who walks from point to point. `model` is the key of the character's template.
struct Walk {
    Spot start;
    std::vector<glm::vec2> points;
    std::string model;
};
// Adds the character `walk.model`, who leads the player to the end of `walk`. The quest's event begins when
// the player talks to this character there.
void Lead(SceneObject& root, const Walk& walk);
// Adds the character `walk.model`, who leads the player to a car at the end of `walk`. The car takes both to
// the field `field`, to the point with the index `start` in that field's `starts`.
void Drive(SceneObject& root, const Walk& walk, int field, int start);
// Adds the character `walk.model`. The player must follow this character unseen to the end of `walk`, where
// the returned event begins. Each try starts at `player`, which must be out of the character's sight. A
// failed try plays the story `found_event_id` or `lost_event_id`. With `at_once`, the first try begins as
// soon as the player is in the field, otherwise when the player comes near the character.
QuestEventObject& Tail(SceneObject& root, const Walk& walk, Spot player, int found_event_id,
                       int lost_event_id, bool at_once = false);
// Adds the character `model`, who follows the player from `start` to `goal`. The quest's event begins when
// the character arrives at `goal`. If the player is more than 12 metres away, the character appears beside
// the player.
void Escort(SceneObject& root, Spot start, std::string model, Spot goal);

}
