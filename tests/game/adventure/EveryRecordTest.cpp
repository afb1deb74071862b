/*
 * Plays whole stories in a running field and compares what their records and clips do with a table
 * of expected results. `RecordGame` prepares the field, starts a part and offers readers for
 * characters, objects, camera, images and sounds. `Effects` turns these readers into a list of
 * checks, each tied to a block's text and a moment, and `CheckEffects` walks through the script
 * and runs the checks that fit. It is run once with waiting and once with tapping. The last test
 * skips two parts and follows the story through a choice to its end.
 */
#include "engine/animation/Animator.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/cameras/VirtualCamera.h"
#include "engine/core/Numbers.h"
#include "engine/core/Ranges.h"
#include "engine/core/Text.h"
#include "engine/render/Effects.h"
#include "engine/render/Material.h"
#include "engine/render/Particles.h"
#include "engine/ui/Label.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/adventure/player/Adv2DFaceParts.h"
#include "game/adventure/player/AdvCharaBustUpController.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/adventure/player/AdventureCameraController.h"
#include "game/adventure/player/AdventureCharacterFaceController.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureOverlays.h"
#include "game/adventure/player/AdventurePictures.h"
#include "game/adventure/player/AdventureRenderLayerController.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureTimeline.h"
#include "game/adventure/player/AdventureVoices.h"
#include "game/adventure/player/DemoCharacterEyesInfo.h"
#include "game/core/DownloadManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/FieldStory.h"
#include "game/platform/GameDefine.h"
#include "game/world/SolvaneSpringManager.h"
#include "tests/support/ClipStory.h"
#include "tests/support/FieldGame.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

// The story's script consists of blocks. Each block has a line of text, records (commands) and clips.
// `Moment` says when the test checks what a record or a clip has done.
enum class Moment {
    // Checked when the block has just begun.
    Soon,
    // Checked when all records of the block have ended.
    Then,
    // Checked when all clips of the block have ended, but not in the test that taps through the story.
    Waited,
    // Checked when the next block of the script has begun.
    After
};

struct RecordGame : FieldGame {
    RecordGame() {
        UseMasterContent({"AdventureBGImageMaster", "AdventureStillMaster", "AdventureCharacterMaster",
                          "AdventureMovieMaster"});
        UseClipStory();
        // Mark the quest's voices as downloaded.
        PlayerData().current_quest = {{1001, int(QuestTypes::Main), 2, 0}};
        DownloadManager::instance()->SetTempDLLabel("Voice_1001");
        // The message window clip takes its text from this table by key, so the table has to be
        // there before a story begins.
        Run(LocalizeManager::instance()->LoadStringTableAsync("DemoCutScene"));
        hud.SetController();
        PlayUntil([&] { return hud.visibility->IsWaiting(); });
        // The tag marks the door as an object of the field, so the tests can check that it is
        // active again after a story.
        door.tag = GameDefine::FIELD_OBJECT_TAG;
        // Sets the length of a frame for all tests here. A check that changes it has to put this
        // value back.
        frameSeconds = 0.05f;
    }
    void Begin(int script_id) {
        // Keeping the task lets a test ask later whether the whole story is done. A second call
        // replaces it.
        played = story->Play(script_id);
        // The manager is tested first because it can still be null while the story is starting.
        REQUIRE(PlayUntil([] { return Manager() && Manager()->CurrentBlockData(); }));
    }
    static Ref<AdventureManager> Manager() { return AdventureManager::instance(); }
    static AdventureSceneProcessController& Player() { return *Manager()->adventureSceneController; }
    template <class T> static T& Part() { return Player().object().GetRequired<T>(); }
    // With false, the tap completes the current block; with true, it goes on to the next one. The
    // player handles a tap over several frames, so the state may only be read once it has stopped
    // stepping.
    void Tap(bool leads_on) {
        Player().NextScript(leads_on);
        PlayUntil([] { return !Player().IsStepping(); });
        Play(2);
    }
    // Plays until the script's current block has ended, with all its records (commands) and clips.
    void Wait() {
        PlayUntil([] {
            // The timeline may have no player, for example before any clip has played, so a null
            // sequence counts as finished. The records and the clips end independently, and both
            // have to be done.
            const auto sequence = Part<AdventureTimeline>().timelinePlayer;
            return Player().IsAtRest() && !(sequence && sequence->IsPlaying());
        });
        Play(24);
    }

    // The current state of the story's characters, objects, images and sounds

    static SceneObject& Who(int number) {
        return *Manager()->CurrentPresetItemGroup()->charaItemGroup.at(number);
    }
    static SceneObject& Thing(int number) {
        return *Manager()->CurrentPresetItemGroup()->objectModelGroup.at(number);
    }
    static std::string Place(const SceneObject& object) {
        const glm::vec3 place = object.transform.Position();
        // Gives x, z and the heading as text, such as "1.0 35.0, 90". The rounding serves as the
        // tolerance of the comparison, and the height is left out.
        return fmt::format("{:.1f} {:.1f}, {:.0f}", place.x, place.z, Heading(object.transform.Forward()));
    }
    static bool Cheers(int who) {
        // The cheering motion is recognised by its pose: the right hand is higher than the head.
        return Who(who).Find("jnt_hand_r")->transform.Position().y >
               Who(who).Find("jnt_head")->transform.Position().y;
    }
    // The weight of a blend shape in the character's face. -1 until the face is loaded.
    static float Shape(int who, const char* name) {
        const auto face = Who(who).Get<AdventureCharacterFaceController>();
        if (!face) return -1;
        const auto mesh = face->GetFaceMesh();
        const auto& shapes = mesh->GetMesh()->Data().shapes;
        // The first shape whose name contains `name` counts, so a short part of the name is
        // enough, but it has to be unambiguous.
        for (size_t shape = 0; shape < shapes.size(); ++shape)
            if (shapes[shape].name.find(name) != std::string::npos) return mesh->BlendShapeWeight(int(shape));
        // A shape that the mesh lacks also gives -1, which matches none of the expected weights.
        return -1;
    }
    // Returns which image a part of the 2D face shows, for example "smile" for the eyes.
    std::string FaceImage(const char* name) {
        // The shown image is recognised by the corner of its area in the picture: the key whose
        // sprite starts at the same corner as the current one is returned. Two keys with the same
        // corner could not be told apart.
        for (const auto& part : FindAll<Adv2DFaceParts>())
            for (const auto& [key, sprite] : part->partsList)
                if (part->PartsName() == name && sprite.part.min == part->_targetImage->sprite.part.min)
                    return key;
        return "";
    }
    static bool IsDrawnMouthOpen() {
        const auto* face = Find<AdvCharaBustUpController>();
        // The first sprite is the closed mouth, so any other picture counts as open. Without a
        // drawn character the answer is false.
        return face && face->mouthImage->sprite.picture != face->mouthSprites.front().picture;
    }
    static float Steam(int thing) {
        // The fallback of -1 differs from both 0 and 1, so a fade that never set the value fails
        // its check.
        return Thing(thing).GetInChildren<ParticleSystem>(true)->properties->GetFloat("_Alpha", -1);
    }
    static const SceneObject& Camera() { return *Manager()->object().Find("AdvFieldCamera"); }
    static float Layer(size_t number) {
        return Part<AdventureRenderLayerController>().renderLayers.at(number).rawImage->color.a;
    }
    static bool Sounds(const char* cue) { return Contains(PlayingSounds(), std::string(cue)); }

    Own<FieldStory> story = Make<FieldStory>();
    Task<> played;
    // The scene "Field" has to be open already when the members are built, that is, before the
    // constructor's body runs.
    SceneObject& door = Scene::FindOpen("Field")->Add("Door");
};

// One line of the table: at `moment` of the block with the text `block`, the text from `look` has
// to equal `expected`.
struct Effect {
    const char* block;
    Moment moment;
    std::string what, expected;
    std::function<std::string()> look;
};

std::vector<Effect> Effects(RecordGame& game) {
    using enum Moment;
    std::vector<Effect> all;
    // Each `add` below belongs to the text assigned here last. The text has to be the same as in
    // the script, and the block must not be the last of its part, because `CheckEffects` stops
    // before that one.
    const char* block = "";
    // Expected and actual values are both turned into text by the same format, so an expected 1
    // matches a float of 1 and floats have to agree in every printed digit. `look` is copied
    // because it is called long after `add` has returned.
    const auto add = [&](Moment moment, const char* what, auto expected, auto look) {
        all.push_back(
            {block, moment, what, fmt::format("{}", expected), [look] { return fmt::format("{}", look()); }});
    };
    using Game = RecordGame;
    // This helper and the ones below are locals, so the checks have to capture them by copy: the
    // checks are called after this function has returned. Only `game` may be captured by
    // reference, since it outlives the list.
    const auto still = [] { return Game::Part<AdventurePictures>().stillStageEx->IsActive(); };
    const auto dark = [] {
        const Fade::State fade = UIManager::instance()->GetFadeState();
        return fade == Fade::State::FadeOut || fade == Fade::State::Fade;
    };

    const auto overlays = []() -> AdventureOverlays& { return Game::Part<AdventureOverlays>(); };
    block = "朝だ。\n花びらが、飛んでいる。";
    add(After, "AdvPlayableClip_FrontEffectActive", true,
        [=] { return overlays().EffectRender->IsActive(); });
    block = "あっ！";
    add(Soon, "AdvPlayableClip_UIObjectActive", true, [] { return Game::Thing(0).IsActive(); });
    add(After, "its end", false, [] { return Game::Thing(0).IsActive(); });
    block = "もう、夕方だ。";
    add(After, "AdvPlayableClip_Volume", 0.82f,
        [] { return EffectsVolume::CombinedEffects().colorAdjustments->colorFilter.b; });
    add(After, "AdvKeepBgmClip", true, [] { return Game::Sounds("sv_bgm_story_evening"); });
    add(After, "AdvSeClip", true, [] { return Game::Sounds("se_story_birds"); });
    block = "四角い、光が見える。";
    add(Soon, "AdvPlayableClip_PostProcessingImage", true,
        [=] { return overlays().VFXRender[0]->IsActive(); });
    // The picture has to vanish when the next block begins, even if the player's tap cut the clip
    // short.
    add(After, "its end", false, [=] { return overlays().VFXRender[0]->IsActive(); });
    block = "レンさんが、消えていく。";
    add(After, "AdvPlayableClip_RenderOut", 0, [] { return Game::Layer(1); });
    // While the picture is shown, the character hangs below "Pivot". The next check expects it at
    // its own place in the field again.
    add(Soon, "somebody before the picture", "Pivot", [] { return Game::Who(0).Parent()->name; });
    add(After, "and back in the field", "0.0 36.0, 0", [] { return Game::Place(Game::Who(0)); });
    block = "思い出した。";
    // This has to wait for the clips' end, which a tap does not allow for, so only the waiting
    // test checks it.
    add(Waited, "AdvPlayableClip_Still", true, still);
    add(After, "AdvPlayableClip_Fade", false, dark);

    block = "第二幕。";
    // The field's own player character is hidden during the story. A clip in a later block and the
    // story's end both have to bring it back.
    add(Then, "nobody of the field", false, [&] { return game.hud.GetPlayerTransform()->IsActive(); });
    block = "人が、動く。";
    add(Then, "a way", "1.0 35.0, 90", [] { return Game::Place(Game::Who(0)); });
    // The motion needs some frames before the hand is up. Checks of the same block and moment run
    // in the order of this list, so the ones after this see the later state.
    add(After, "a motion", true, [&] { return game.Play(10), Game::Cheers(1); });
    add(Then, "somebody hidden", false, [] { return Game::Who(3).IsActive(); });
    add(After, "a parameter", 0.4f,
        [] { return Game::Who(2).GetInChildren<Animator>()->GetFloat(NameHash("Speed")); });
    block = "物も、動く。";
    add(Then, "a thing in a hand", "jnt_hand_r", [] { return Game::Thing(0).Parent()->name; });
    add(Then, "a thing's way", "4.0 0.0, 0", [] { return Game::Place(Game::Thing(1)); });
    for (const char* sheet : {"Sound/quest", "Sound/bgm_field"})
        add(Then, "a sheet", true,
            [sheet] { return AdventureResourceManager::instance()->CueSheetRessource(sheet) != nullptr; });
    block = "カメラが、揺れる。";
    // The first 8 characters are just the place, "1.0 39.0". The heading is cut off and not
    // compared.
    add(Then, "a camera's way", "1.0 39.0", [] {
        return Game::Place(Game::Part<AdventureCameraController>().controllCamera->object()).substr(0, 8);
    });
    add(Then, "a frame", true, [] { return Game::Part<AdventureCameraController>().image->IsActive(); });
    add(Then, "an effect", 0.4f, [] { return EffectsVolume::CombinedEffects().vignette->intensity; });
    block = "声と、顔。";
    add(Soon, "a voice", true, [] { return Game::Sounds("vo_level_up"); });
    // A shouted line has to use the face's set of big mouth shapes, so the sets are compared as
    // well as the switch.
    add(Soon, "a mouth that shouts", true, [] {
        const LipSync& mouth = *Game::Part<AdventureVoices>().VoiceDeformer;
        const auto& face = Game::Who(0).GetRequired<AdventureCharacterFaceController>();
        return mouth.Enabled() && mouth.shapes == face.GetMorphBigCriLipsync();
    });
    // The drawn mouth opens and closes while the character speaks, so the check plays on until it
    // sees it open once.
    add(Soon, "a drawn mouth that speaks", true, [&] { return game.PlayUntil(&Game::IsDrawnMouthOpen, 1); });
    add(Then, "and closes after its line", false, &Game::IsDrawnMouthOpen);
    // "目" are the eyes and "口" below is the mouth. The two parts change separately and end with
    // different images.
    add(Then, "a drawn face", "smile", [&] { return game.FaceImage("目"); });
    add(Then, "its last change", "anger", [&] { return game.FaceImage("口"); });
    add(Then, "a picture in the window", true,
        [] { return Game::Part<AdventureMessageWindow>().characterImage->IsActive(); });
    block = "暗くなる。";
    add(Then, "a still", true, still);
    add(Then, "darkness", true, dark);
    block = "薄くなる。";
    add(Then, "a background", true, [] { return Game::Part<AdventurePictures>().stillStage->IsActive(); });
    add(Then, "a layer", 0.25f, [] { return Game::Layer(1); });

    block = "濃くなる。";
    add(After, "AdvPlayableClip_RenderAlphaChange", 0.2f, [] { return Game::Layer(0); });
    add(After, "AdvPlayableClip_RenderIn", 1, [] { return Game::Layer(1); });
    add(After, "AdvBgmClip", true, [] { return Game::Sounds("sv_bgm_story_comic"); });
    // Watches the second character for a while and expects no blink. Longer frames cover that time
    // in fewer steps, and the usual length is restored for the checks that follow.
    add(After, "AdvPlayableClip_IgnoreBlink", false, [&] {
        game.frameSeconds = 0.2f;
        const bool blinks = game.PlayUntil([] { return Game::Shape(1, "_Blink") > 0; }, 9);
        game.frameSeconds = 0.05f;
        return blinks;
    });
    block = "人の、クリップ。";
    add(After, "AdvPlayableClip_CharacterPosition and Angle", "2.0 35.0, 45",
        [] { return Game::Place(Game::Who(0)); });
    add(After, "AdvPlayableClip_CharacterAnimation", true, [] { return Game::Cheers(0); });
    add(After, "MotionClip", true, [] { return Game::Cheers(2); });
    add(After, "AdvPlayableClip_CharacterFacial", 100, [] { return Game::Shape(0, "smile"); });
    add(After, "AdvPlayableClip_CharacterFacialEx", 80, [] { return Game::Shape(2, "anger"); });
    // Turns the forward axis by the first eye's rotation and gives the heading in whole degrees as
    // text. "0" means that the eye looks straight ahead.
    const auto eye = [](int who) {
        return fmt::format("{:.0f}",
                           Heading(Game::Who(who).GetRequired<AdvCharacterEyesInfo>().CurrentAngles()[0] *
                                   glm::vec3(0, 0, 1)));
    };
    // Here it is enough that the eye has turned at all, while the next check expects a definite
    // angle.
    add(After, "AdvPlayableClip_CharacterEye", true, [eye] { return eye(0) != "0"; });
    add(After, "AdvPlayableClip_CharacterEyeEx", "20", [eye] { return eye(2); });
    add(After, "AdvPlayableClip_CharacterLookAt", "55",
        [] { return fmt::format("{:.0f}", Game::Who(0).GetRequired<AdventureLookatControl>().HeadAngle.x); });
    add(After, "AdvPlayableClip_CharacterLookAtEx", 15,
        [] { return Game::Who(2).GetRequired<AdventureLookatControl>().HeadAngle.x; });
    add(After, "AdvPlayableClip_CharacterLookAtControlActive", true,
        [] { return Game::Who(1).GetRequired<AdventureLookatControl>().Enabled(); });
    add(After, "AdvPlayableClip_CharacterSpringActive", false,
        [] { return Game::Who(0).GetInChildren<SolvaneSpringManager>(true)->Enabled(); });
    block = "物の、クリップ。";
    add(After, "AdvPlayableClip_ObjectPosition", "3.0 0.0, 0", [] { return Game::Place(Game::Thing(1)); });
    add(After, "AdvPlayableClip_ObjectAttach", "jnt_hand_r", [] { return Game::Thing(2).Parent()->name; });
    add(After, "AdvPlayableClip_ObjectDetach", "7.0 0.0, 0", [] { return Game::Place(Game::Thing(3)); });
    add(After, "AdvPlayableClip_ObjectFadeIn", 1, [] { return Game::Steam(4); });
    add(After, "AdvPlayableClip_ObjectFadeout", 0, [] { return Game::Steam(5); });
    // The camera keeps what a clip doesn't set: the second moves it from "0.0 30.0" to "1.0 31.0"
    // and leaves the heading at 90, the third turns it to 20 in the same place, and the fourth
    // changes both. The blocks therefore depend on their order.
    for (const auto& [text, clip, place] :
         {std::tuple("一台目。", "AdvPlayableClip_Camera", "0.0 30.0, 90"),
          {"二台目。", "AdvPlayableClip_CameraPos", "1.0 31.0, 90"},
          {"三台目。", "AdvPlayableClip_CameraAngle", "1.0 31.0, 20"},
          {"四台目。", "AdvPlayableClip_CameraTransform", "2.0 32.0, 30"}}) {
        block = text;
        add(After, clip, place, [] { return Game::Place(Game::Camera()); });
    }
    block = "野原の、クリップ。";
    const auto doll = []() -> SceneObject& { return Game::Who(4); };
    // The sound gets a moment to start before it is looked for. The next check expects it to be
    // silent once the block is over.
    add(Soon, "DemoSound_Clip", true, [&] { return game.Play(2), Game::Sounds("se_story_chime"); });
    add(After, "its end", false, [] { return Game::Sounds("se_story_chime"); });
    add(After, "CharacterLipEnable", false, [doll] { return doll().GetRequired<LipSync>().Enabled(); });
    add(After, "DemoLayerChange_Clip", 5, [doll] { return doll().layer; });
    add(After, "AdvPlayableFieldMoveBehaviour", "0.0 3.0, 0", [doll] { return Game::Place(doll()); });
    add(After, "DemoCharacterEye_Clip", 0.02f,
        [doll] { return doll().GetRequired<DemoCharacterEyesInfo>().eyeL->transform.LocalPosition().x; });
    // The text comes from the string table that `RecordGame` loads. The whole phrase has to be
    // there in the next block, even if a tap interrupted the typing.
    add(After, "DemoMessageWindow_Clip", true, [doll] {
        return doll().Find("MessageText")->GetRequired<Label>().text.find("泣いてます？") !=
               std::string::npos;
    });
    add(After, "DemoTagClip_FieldObjectActive", true, [&] { return game.door.IsActive(); });
    add(After, "PlayableCharacterClip_Active", true,
        [&] { return game.hud.GetPlayerTransform()->IsActive(); });
    return all;
}

}

// Plays the stories `clip_story` and `people_story`, and checks what each record and clip does. With `waits`,
// the player watches each block to its end. Otherwise the player taps at once.
static void CheckEffects(bool waits) {
    RecordGame game;
    // The checks refer to `game`, so it has to be declared before them and live as long as they
    // do.
    const auto effects = Effects(game);
    const auto check = [&](const std::string& block, Moment moment) {
        for (const Effect& effect : effects) {
            // The list holds the blocks of both parts, and the text alone decides which checks
            // apply. A text therefore has to be unique among the blocks of the two stories.
            if (effect.block != block || effect.moment != moment) continue;
            // Names the block and the effect when a check fails, since all checks share one line
            // of code.
            INFO(block, " ", effect.what);
            CHECK(effect.look() == effect.expected);
        }
    };
    for (const int part : {clip_story, people_story}) {
        game.Begin(part);
        // The part ends with a movie, which continues the story by itself, or with a choice, which waits for
        // the player.
        for (BlockPtr now;
             now = game.Manager()->CurrentBlockData(), now->movieInfos.empty() && now->select.empty();) {
            // The order is fixed: first what holds at the block's start, then its records, then
            // its clips, and finally what remains in the next block.
            check(now->messegeText, Moment::Soon);
            if (waits)
                game.Wait();
            else
                game.Tap(false);
            check(now->messegeText, Moment::Then);
            if (waits) check(now->messegeText, Moment::Waited);
            game.Tap(true);
            // The manager has already moved on to the next block, but `now` still holds the
            // previous one, whose lasting effects are checked here.
            check(now->messegeText, Moment::After);
        }
        if (part == people_story) {
            // The choice appears while the question's voice is still playing.
            CHECK(game.PlayUntil([] { return Game::Find<AdventureSelectButton>(); }));
            CHECK(game.Sounds("vo_title"));
        }
        // Ends the story before the next part begins in the same game. The field has to get back
        // its door and its player character each time.
        game.Run(game.story->End());
        game.Play(5);
        CHECK(game.door.IsActive());
        CHECK(game.hud.GetPlayerTransform()->IsActive());
    }
}

TEST_CASE("every kind of story command and clip takes effect if the player doesn't skip anything") {
    CheckEffects(true);
}
TEST_CASE("every kind of story command and clip takes effect when the player taps through the story") {
    CheckEffects(false);
}

TEST_CASE("if the player skips a part of a story, the next part still begins") {
    RecordGame game;
    game.Begin(clip_story);
    game.Player().Skip();
    // Nothing starts the second part from here: the skipped part has to lead on to it by itself.
    REQUIRE(game.PlayUntil([] { return RecordGame::Manager()->masterId == people_story; }));
    // The new part's number can be set before its first block is there, so the block is waited for
    // separately.
    REQUIRE(game.PlayUntil([] { return RecordGame::Manager()->CurrentBlockData(); }));
    // The player skipped the first part before its sound of waves was due, but the sound starts all the same.
    CHECK(RecordGame::Sounds("se_story_waves"));
    game.Player().Skip();
    REQUIRE(game.PlayUntil([] { return Game::Find<AdventureSelectButton>(); }));
    game.Play(10);
    // The click goes through the button, as a player's would, and its answer has to lead to the
    // next part.
    game.fingers.Click(*Game::Find<AdventureSelectButton>()->button);
    REQUIRE(game.PlayUntil([] {
        return RecordGame::Manager()->masterId == joined_chorus && RecordGame::Manager()->CurrentBlockData();
    }));
    // All four characters speak the line together, and the player's tap silences them.
    const auto speakers = [] {
        int count = 0;
        for (int who = 0; who < 4; ++who)
            count += RecordGame::Shape(who, "_A_mouth") > 0 || RecordGame::Shape(who, "_E_mouth") > 0;
        return count;
    };
    // All four mouths have to be open in the same frame, not merely one after another.
    CHECK(game.PlayUntil([&] { return speakers() == 4; }, 3));
    // This calls the player directly instead of using `Tap`, which would let frames pass. The
    // mouths have to be closed at once.
    game.Player().NextScript(true);
    CHECK(speakers() == 0);
    // The task that `Begin` started covers all the parts that followed, so it may only be done
    // now.
    CHECK(game.PlayUntil([&] { return game.played.IsDone(); }));
}
