#pragma once

#include "engine/animation/Sequence.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Template.h"

namespace engine {
class Label;
}

namespace solvane {
class AdvPlayableClip_CharacterAnimation;
class DemoSound_Clip;
}

// Builds cutscenes that play in the field. Each cutscene is a template in a file of its own. A row with the
// event type 1 in QuestEventObjectMaster.csv names the template. To write a new cutscene, copy
// SchoolRoof.cpp.
//
// Positions are in the field's coordinates, directions in degrees as in `Spot`, and times in seconds since
// the cutscene began.
namespace solvane::parts {

class CutScene {
public:
    CutScene(SceneObject& root, float seconds);

    // The position of the camera, the point that it looks at, and the vertical field of view in degrees.
    struct View {
        glm::vec3 eye, at;
        float lens = 35;
    };
    void Cut(float time, const View& view);
    // Moves the camera smoothly from its current view to `view`. The movement begins at `time` and lasts
    // `seconds`.
    void Glide(float time, float seconds, const View& view);

    // The appearance and the name of an actor.
    struct Look {
        const char* skeleton;
        int costume_id = 0;
        // The key of the name in the text table "CharacterName".
        const char* name = "";
    };
    struct Actor {
        SceneObject& body;
        SceneObject& head;
        const std::string name;
        // The position after the last walk that was added.
        glm::vec3 place;
        // The last motion that was added. The next motion ends it.
        Ref<AdvPlayableClip_CharacterAnimation> motion;
    };
    Actor& Cast(const Look& look, glm::vec3 place, float direction);

    // Plays a clip of content/character/motion until the actor's next motion.
    void Play(Actor& actor, float time, const char* motion);
    void Walk(Actor& actor, float time, float seconds, glm::vec3 to);
    void Turn(Actor& actor, float time, float direction);
    void LookAt(Actor& actor, float time, float seconds, SceneObject& at);
    // Shifts the actor's eyes within the face by `aside` metres: to the actor's right, or to the left if
    // `aside` is negative.
    void Glance(Actor& actor, float time, float seconds, float aside);
    // Shows an expression: "smile", "anger", "sorrow" or "surprise".
    void Feel(Actor& actor, float time, float seconds, const char* mood);

    // Shows an object in front of the actor's chest, where the hands are in the motions "Give" and "Read".
    // `direction` turns the object to the actor's right, in degrees.
    void Hold(Actor& actor, float time, float seconds, MeshData thing, float direction = 0);

    // Shows a line of the text table "DemoCutScene".
    void Say(Actor& actor, float time, float seconds, const char* line);
    // Plays the voice for a line, if the player has downloaded voices. The dialogue's log can replay it.
    void Voice(Actor& actor, float time, const char* sheet, const char* cue);
    void Sound(float time, const char* sheet, const char* cue);
    // Music or noise that loops through the whole scene.
    void Background(const char* sheet, const char* cue);

private:
    template <class Clip>
    Clip& Add(const Ref<Object>& target, const std::string& track, float time, float seconds);
    // Adds the message window. Only cutscenes with dialogue need it.
    void AddWindow();
    // Plays a voice or a sound. `last` is the previous clip of this kind: the new clip cuts it off, and
    // `last` then refers to the new clip.
    void AddSoundClip(Ref<DemoSound_Clip>& last, const Ref<Object>& from, const std::string& track,
                      float time, const char* sheet, const char* cue);
    // Animates a blend shape of the actor's face. `weight` is its weight over time.
    void AnimateFace(Actor& actor, float time, const char* shape, Curve weight);

    SequencePlayer& sequence;
    const float length;
    Ref<SceneObject> camera, window;
    Ref<Label> name_text;
    Ref<DemoSound_Clip> voice, sound;
    std::list<Actor> actors;
};

}
