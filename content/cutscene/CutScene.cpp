/*
 * Turns a script of camera moves, motions, expressions, lines and sounds into clips on the tracks
 * of one SequencePlayer. The constructor makes the player and the camera, Cast makes an actor, and
 * the calls that take an actor add clips to tracks that carry the name of its body. Motions,
 * voices and sounds are added without a known end: they reach to the end of the scene until the
 * next one shortens them. Calls of one such kind must therefore come in order of time.
 */
#include "content/cutscene/CutScene.h"

#include "content/character/Figure.h"
#include "content/ui/StoryWindow.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "game/adventure/tracks/CameraClips.h"
#include "game/adventure/tracks/CharacterClips.h"
#include "game/adventure/tracks/DemoClips.h"
#include "game/battle/skill/CutInClips.h"
#include "game/ui/DemoControls.h"
#include "game/world/AutoBlink.h"

namespace solvane::parts {

// Seconds for the transition from one motion or expression to the next.
static constexpr float change = 0.3f;
// Milliseconds for each letter of a message.
static constexpr int letter = 45;

CutScene::CutScene(SceneObject& root, float seconds) : sequence(root.Add<SequencePlayer>()), length(seconds) {
    SceneObject& eye = root.AddChild("Camera");
    camera = &eye;
    eye.Add<DemoCameraController>().demoCamera = &eye.Add<Camera>();
    // A light at the camera, so that no face is dark.
    auto& light = eye.AddChild("Light").Add<Light>();
    light.transform().SetLocalPosition({0.6f, 0.7f, 0});
    light.range = 6;
    light.intensity = 0.4f;
}

// Adds a clip and binds its track to the object that the clip changes. Callers put the body's name
// into an actor's track names, which keeps the clips of two actors apart.
template <class Clip>
Clip& CutScene::Add(const Ref<Object>& target, const std::string& track, float time, float seconds) {
    Clip& clip = sequence.AddClip<Clip>(track, time, seconds);
    sequence.Bind(track, target);
    return clip;
}

// The camera

void CutScene::Cut(float time, const View& view) { Glide(time, 0, view); }

// The blend lasts as long as the clip, so the camera moves during the whole of it. With zero
// seconds, as from Cut, no blend is left.
void CutScene::Glide(float time, float seconds, const View& view) {
    auto& clip = Add<AdvPlayableClip_Camera>(camera, "Camera", time, seconds);
    clip.Postion = view.eye;
    clip.lookAt = view.at;
    clip.fieldOfView = view.lens;
    clip.blendIn = seconds;
}

// Actors

CutScene::Actor& CutScene::Cast(const Look& look, glm::vec3 place, float direction) {
    SceneObject& body = Figure(sequence.object(), look.skeleton, look.costume_id);
    // The count is read before the actor joins the list, so the names run Actor0, Actor1 and so
    // on. The track names rely on these names being unique.
    body.name = fmt::format("Actor{}", actors.size());
    SceneObject& head = *body.Find("jnt_head");
    body.Add<DemoLookatControl>().headParts = &head;
    auto& eyes = body.Add<DemoCharacterEyesInfo>();
    eyes.eyeL = body.Find("jnt_eye_l");
    eyes.eyeR = body.Find("jnt_eye_r");
    auto& blink = body.Add<AutoBlink>();
    blink.Initialize(AssetRef<AutoBlinkData>("character/AutoBlinkData").Get());
    blink.SetFaceMeshRenderer(body.GetInChildren<BlendShapes>(true));
    blink.SetAutoBlinkEnabled(true);
    // A std::list doesn't move its elements, so the reference that Cast returns stays valid when
    // more actors are cast.
    Actor& actor = actors.emplace_back(Actor{body, head, look.name, place, nullptr});
    Add<AdvPlayableClip_CharacterPosition>(&body, body.name + " place", 0, 0).position = place;
    Turn(actor, 0, direction);
    Play(actor, 0, "Idle");
    return actor;
}

// The clip first gets the rest of the scene as its length, and the next call shortens it. In a
// scene of 39 seconds, "Taunt" at 27.8 gets 11.2 seconds, and "BattleIdle" at 30 then cuts it to
// 2.2. A call with an earlier time than the previous one would give that clip a negative length.
void CutScene::Play(Actor& actor, float time, const char* motion) {
    if (actor.motion) actor.motion->length = time - actor.motion->start;
    auto& clip = Add<AdvPlayableClip_CharacterAnimation>(&actor.body, actor.body.name + " motion", time,
                                                         length - time);
    clip.animationClip = fmt::format("character/motion/{}", motion);
    clip.blendIn = time > 0 ? change : 0;
    actor.motion = &clip;
}

void CutScene::Walk(Actor& actor, float time, float seconds, glm::vec3 to) {
    auto& way =
        Add<AdvPlayableClip_CharacterPosition>(&actor.body, actor.body.name + " place", time, seconds);
    way.position = to;
    way.blendIn = seconds;
    // The exchange stores the new place and returns the old one, so the actor faces along the
    // path. Walks must be added in order, because each starts from the target of the one before.
    Turn(actor, time, Heading(to - std::exchange(actor.place, to)));
    Play(actor, time, "Walk");
    Play(actor, time + seconds, "Idle");
}

void CutScene::Turn(Actor& actor, float time, float direction) {
    constexpr float seconds = 0.6f;
    // At time 0 the actor takes the direction at once, as Cast needs. Later turns take 0.6
    // seconds.
    auto& clip = Add<AdvPlayableClip_CharacterAngle>(&actor.body, actor.body.name + " angle", time,
                                                     time > 0 ? seconds : 0);
    clip.angle = {0, direction, 0};
    clip.blendIn = clip.length;
}

void CutScene::LookAt(Actor& actor, float time, float seconds, SceneObject& at) {
    auto& clip = Add<DemoCharacterLookAt_Clip>(&actor.body, actor.body.name + " head", time, seconds);
    clip.sourceObject = &at;
    clip.blendIn = change;
}

void CutScene::Glance(Actor& actor, float time, float seconds, float aside) {
    const std::string track = actor.body.name + " eyes";
    for (const bool there : {true, false}) {
        auto& clip = Add<DemoCharacterEye_Clip>(&actor.body, track, there ? time : time + seconds, change);
        clip.ValueX = there ? aside : 0;
        clip.blendIn = change;
    }
}

void CutScene::AnimateFace(Actor& actor, float time, const char* shape, Curve weight) {
    // The length must be read before the curve is moved into the clip below.
    const float seconds = weight.Length();
    auto& clip = Add<MotionClip>(&actor.body, fmt::format("{} {}", actor.body.name, shape), time, seconds);
    clip.motion = std::make_shared<AnimationClip>(AnimationClip{
        .length = seconds, .tracks = {{fmt::format("face_{}", shape), "shape", std::move(weight)}}});
}

// The weight rises to 100 in 0.3 seconds and falls in the last 0.3, so `seconds` must be more than
// 0.6 to keep the keys in order. For 3.3 seconds, the keys are at 0, 0.3, 3 and 3.3.
void CutScene::Feel(Actor& actor, float time, float seconds, const char* mood) {
    AnimateFace(actor, time, mood, {{{0, 0}, {change, 100}, {seconds - change, 100}, {seconds, 0}}});
}

void CutScene::Hold(Actor& actor, float time, float seconds, MeshData thing, float direction) {
    SceneObject& held = actor.body.AddChild("Thing");
    held.transform.SetLocalPosition({0, 1.17f, 0.38f});
    held.transform.SetLocalRotation(FromDegrees({0, direction, 0}));
    held.Add<MeshRenderer>().Set(std::move(thing), std::make_shared<Material>(Color(1)));
    // The object starts hidden and leaves its appearance to the ShowClip.
    held.SetActive(false);
    Add<ShowClip>(&held, actor.body.name + " thing", time, seconds);
}

// Dialogue and sound

void CutScene::AddWindow() {
    const auto talk = AddStoryWindow(ui::Screen(sequence.object().AddChild("SubTitle"), 1000));
    window = &talk.box.object();
    name_text = &talk.nameText;
    window->SetActive(false);
}

// The text, the speaker's name and the window get clips with the same times, so they belong
// together on screen. The first line of a scene creates the window.
void CutScene::Say(Actor& actor, float time, float seconds, const char* line) {
    if (!window) AddWindow();
    auto& text = Add<DemoMessageWindow_Clip>(window, "Message", time, seconds);
    text.LocalizMessageKey = line;
    text.LocalizCharaNameKey = actor.name;
    text.TypingTime = letter;
    auto& name = Add<skill::TextPlayableAsset>(name_text, "Name", time, seconds);
    name.localize_table = "CharacterName";
    name.localize_key = actor.name;
    Add<ShowClip>(window, "Window", time, seconds);
    // The mouth stops before the message disappears, because the message stays long enough for slow readers.
    constexpr float syllable = 0.12f;
    Curve mouth;
    // Each turn adds a closed and an open key, 0.12 seconds apart. For a line of 3.3 seconds the
    // limit is 1.98, so the ninth turn, at 1.92, is the last. It opens the mouth at 2.04, and the
    // key after the loop closes it at 2.16.
    for (float at = 0; at < seconds * 0.6f; at += 2 * syllable) {
        mouth.keys.push_back({at, 0});
        mouth.keys.push_back({at + syllable, 70});
    }
    mouth.keys.push_back({mouth.Length() + syllable, 0});
    AnimateFace(actor, time, "A_mouth", std::move(mouth));
}

// The tracks differ by actor, but `voice` is shared, so a new line also cuts off the voice of
// another actor.
void CutScene::Voice(Actor& actor, float time, const char* sheet, const char* cue) {
    AddSoundClip(voice, &actor.body, actor.body.name + " voice", time, sheet, cue);
}

void CutScene::Sound(float time, const char* sheet, const char* cue) {
    AddSoundClip(sound, nullptr, "Sound", time, sheet, cue);
}

void CutScene::Background(const char* sheet, const char* cue) {
    // The cue names the track, so different cues can play at the same time. Sounds added later
    // don't shorten this clip, because it isn't stored in `sound`.
    auto& clip = Add<DemoSound_Clip>(nullptr, cue, 0, length);
    clip.sound.addressableName = sheet;
    clip.sound.id_string = cue;
    clip.blendIn = clip.blendOut = 1;
}

void CutScene::AddSoundClip(Ref<DemoSound_Clip>& last, const Ref<Object>& from, const std::string& track,
                            float time, const char* sheet, const char* cue) {
    if (last) last->length = time - last->start;
    auto& clip = Add<DemoSound_Clip>(from, track, time, length - time);
    clip.sound.addressableName = sheet;
    clip.sound.id_string = cue;
    last = &clip;
}

}
