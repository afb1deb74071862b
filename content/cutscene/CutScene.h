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

// What scenes that play in the field are built of. A scene is a file of its own with a template, which a row
// in QuestEventObjectMaster.csv with the event type 1 names. Copy SchoolRoof.cpp.
//
// Places are the field's, directions are degrees as in `Spot`, and times are seconds since the scene began.
namespace solvane::parts {

class CutScene {
public:
    CutScene(SceneObject& root, float seconds);

    // How it is seen: from where, towards what, and through which lens.
    struct View {
        glm::vec3 eye, at;
        float lens = 35;
    };
    void Cut(float time, const View& view);
    // Goes there gently, from wherever the camera is.
    void Glide(float time, float seconds, const View& view);

    // Somebody who takes part, and stands there at first.
    struct Look {
        const char* skeleton;
        int costume_id = 0;
        // Of his name in the table "CharacterName".
        const char* name = "";
    };
    struct Actor {
        SceneObject& body;
        SceneObject& head;
        const std::string name;
        // Where he has come to so far.
        glm::vec3 place;
        // What he does now.
        Ref<AdvPlayableClip_CharacterAnimation> motion;
    };
    Actor& Cast(const Look& look, glm::vec3 place, float direction);

    // What he does, one after the other; he goes on with it until the next.
    void Play(Actor& actor, float time, const char* motion);
    void Walk(Actor& actor, float time, float seconds, glm::vec3 to);
    void Turn(Actor& actor, float time, float direction);
    void LookAt(Actor& actor, float time, float seconds, SceneObject& at);
    // His eyes go to his right, in metres, or below 0 to his left.
    void Glance(Actor& actor, float time, float seconds, float aside);
    // His face: "smile", "anger", "sorrow" or "surprise".
    void Feel(Actor& actor, float time, float seconds, const char* mood);

    // Something before his chest, where his hands are when he plays "Give" or "Read"; it may be turned to his
    // right.
    void Hold(Actor& actor, float time, float seconds, MeshData thing, float direction = 0);

    // A line of the table "DemoCutScene", which stands there for so long.
    void Say(Actor& actor, float time, float seconds, const char* line);
    // Heard with a line, also in the log; only when the player has the quest's voices.
    void Voice(Actor& actor, float time, const char* sheet, const char* cue);
    void Sound(float time, const char* sheet, const char* cue);
    // Music or noise that loops through the whole scene.
    void Background(const char* sheet, const char* cue);

private:
    template <class Clip>
    Clip& Add(const Ref<Object>& target, const std::string& track, float time, float seconds);
    // For scenes in which somebody speaks.
    void AddWindow();
    // To its end, or until the next one of its kind.
    void Hear(Ref<DemoSound_Clip>& last, const Ref<Object>& from, const std::string& track, float time,
              const char* sheet, const char* cue);
    // A shape of his face, by its weight over the seconds.
    void Move(Actor& actor, float time, const char* shape, Curve weight);

    SequencePlayer& sequence;
    const float length;
    Ref<SceneObject> camera, window;
    Ref<Label> name_text;
    Ref<DemoSound_Clip> voice, sound;
    std::list<Actor> actors;
};

}
