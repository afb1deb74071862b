/*
 * Registers the template of a cutscene of 39 seconds in which three actors meet on a roof. The
 * script first casts the actors and then adds shots, motions, expressions and lines to the
 * CutScene, roughly shot by shot. An actor's motions, and the voices of all three, must stay in
 * order of time, because each new one ends the one before. Camera cuts are set by hand to fit the
 * lines, so a change to one time usually means moving its neighbours too.
 */
#include "content/adventure/Things.h"
#include "content/cutscene/CutScene.h"
#include "content/field/Field.h"

using namespace solvane;
using namespace solvane::parts;

// The leader of the gang waits on the roof of the school, and Haru brings him a letter.
static const AuthoredTemplate schoolRoof("CutScene/SchoolRoof", [](SceneObject& root) {
    // Heights in this scene count from the roof: on_roof adds this floor to its second argument.
    constexpr float floor = 2 * storey_height + 0.12f;
    const auto on_roof = [](float x, float up, float z) { return glm::vec3(x, floor + up, z); };
    const glm::vec3 door = on_roof(-26, 0, 15), visitor = on_roof(-26.2f, 0, 25.4f);

    // The last line ends at 35.4 + 3 = 38.4 seconds, so the scene must last longer than that.
    CutScene scene(root, 39);
    auto& leader = scene.Cast({"X_bone", 503, "CHARACTERNAME_GANG_LEADER"}, on_roof(-26.4f, 0, 28.6f), 0);
    auto& haru = scene.Cast({"M_bone", 101, "CHARACTERNAME_1"}, door, 0);
    auto& fellow = scene.Cast({"M_bone", 501, "CHARACTERNAME_GANG_MEMBER"}, on_roof(-29.2f, 0, 27), 115);
    scene.LookAt(fellow, 2, 20, haru.head);
    // The key of the line is also the cue of its voice, so both must have the same name in the
    // text table and the sound sheet.
    const auto say = [&](CutScene::Actor& who, float time, float seconds, const char* line) {
        scene.Say(who, time, seconds, line);
        scene.Voice(who, time, "Sound/voice_1003", line);
    };

    scene.Background("Sound/bgm_story", "sv_bgm_story_comic");
    scene.Background("Sound/story", "se_story_birds");

    // The gang's leader looks over the town from the roof. Haru walks up to the leader.
    scene.Cut(0, {on_roof(-15, 8, 6), on_roof(-26, 0.5f, 26), 40});
    scene.Glide(0, 4, {on_roof(-18.5f, 3.6f, 13), on_roof(-26, 0.8f, 26), 40});
    // Haru arrives at 6.4, before the shot at 6.8 that shows him standing at `visitor`.
    scene.Walk(haru, 0, 6.4f, visitor);
    scene.Cut(4, {on_roof(-27.5f, 1.5f, 31.8f), on_roof(-26.1f, 1.5f, 27.4f), 36});
    say(leader, 4.6f, 2, "ROOF_COME");

    scene.Cut(6.8f, {on_roof(-25.3f, 1.8f, 29.8f), on_roof(-26.2f, 1.2f, 25.4f), 34});
    say(haru, 7, 3.3f, "ROOF_STAIRS");
    scene.Feel(haru, 7, 3.3f, "smile");

    scene.Cut(10.5f, {on_roof(-24.6f, 1.5f, 25.6f), on_roof(-26.4f, 1.5f, 28.6f), 34});
    // The leader was cast with direction 0, so this is almost a half turn. It takes 0.6 seconds
    // and ends at 11.2, just after his line begins.
    scene.Turn(leader, 10.6f, 178);
    say(leader, 11, 2.7f, "ROOF_COUNTED");

    scene.Cut(13.9f, {on_roof(-21.6f, 1.6f, 26.2f), on_roof(-26.3f, 1.05f, 27), 34});
    scene.Play(haru, 14, "Give");
    // The letter disappears at 14.2 + 3.7 = 17.9, exactly when Haru leaves the motion "Give"
    // below.
    scene.Hold(haru, 14.2f, 3.7f, Letter(), 60);
    say(haru, 14, 3.8f, "ROOF_LETTER");

    // The leader reads the letter and becomes sad.
    scene.Cut(18, {on_roof(-26, 1.6f, 26.2f), on_roof(-26.4f, 1.68f, 28.6f), 32});
    scene.Glide(18, 3, {on_roof(-26.1f, 1.65f, 27), on_roof(-26.4f, 1.7f, 28.6f), 30});
    scene.Play(haru, 17.9f, "Idle");
    scene.Glance(leader, 18.4f, 2, -0.008f);
    scene.Feel(leader, 18.2f, 4.8f, "sorrow");
    say(leader, 18.6f, 2.3f, "ROOF_GRANNY");
    scene.Cut(21.1f, {on_roof(-25.6f, 1.4f, 27.4f), on_roof(-26.2f, 1.3f, 25.4f), 34});
    say(haru, 21.2f, 1.9f, "ROOF_TEARS");

    scene.Cut(23.3f, {on_roof(-25.4f, 1.3f, 25), on_roof(-26.4f, 0.95f, 28.6f), 38});
    scene.Play(leader, 23.3f, "Rage");
    // The anger lasts until 37.3, across the three motions "Rage", "Taunt" and "BattleIdle". The
    // sorrow before it has ended at 23.
    scene.Feel(leader, 23.3f, 14, "anger");
    say(leader, 23.4f, 1.6f, "ROOF_POLLEN");
    scene.Cut(25.1f, {on_roof(-27.2f, 1.4f, 26), on_roof(-29.2f, 1.3f, 27), 34});
    scene.Play(fellow, 25.1f, "Talk");
    scene.Feel(fellow, 25.1f, 2.6f, "surprise");
    say(fellow, 25.2f, 2.3f, "ROOF_FELLOW");

    scene.Cut(27.7f, {on_roof(-25.2f, 0.5f, 26), on_roof(-26.4f, 1.35f, 28.6f), 40});
    scene.Play(leader, 27.8f, "Taunt");
    say(leader, 27.9f, 4.8f, "ROOF_RULE");
    scene.Play(leader, 30, "BattleIdle");
    scene.Cut(32.9f, {on_roof(-25.3f, 1.8f, 29.8f), on_roof(-26.2f, 1.2f, 25.4f), 34});
    say(haru, 33, 2.1f, "ROOF_LETTERBOX");
    scene.Cut(35.3f, {on_roof(-20.6f, 2.4f, 24), on_roof(-27, 0.9f, 27.2f), 38});
    say(leader, 35.4f, 3, "ROOF_NO");
});
