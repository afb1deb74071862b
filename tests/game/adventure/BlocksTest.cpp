/*
 * Checks the parts that play a story: text conversion and its letter by letter display, mouth
 * shapes, the timed commands of a script block, jumps between blocks, and character movement. In
 * the command tests, the controller takes a block in CheckSetup, moves time forward in
 * PlayableUpdate, and hands the records that are due to the handlers on the player object, where
 * Notes writes them down. ExecuteAll ends a block early, and Clear drops it.
 */
#include "engine/animation/Animator.h"
#include "engine/Engine.h"
#include "game/adventure/engine/AdventureKATAKANA.h"
#include "game/adventure/engine/AdventureMessageText.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/CharacterMove.h"
#include "tests/support/Doctest.h"

using namespace solvane;

TEST_CASE("a story's text is converted to the UI's text format, without the command tags") {
    struct Case {
        const char* text;
        // Tags take a step too: three letters with an opening and a closing colour tag make 5. A
        // pair of rubi tags counts just once, so two letters, their reading and one more letter
        // make 4.
        int steps;
        std::string typed, read;
    };
    const std::string low = "<voffset=-0.6em>", end = "<voffset=0.6em>",
                      above = "</size><voffset=-0.6em></cspace>";
    // The reading has half the size, so in its units a base letter is 2 em wide and a reading
    // letter 1 - 0.1 = 0.9 em. For two letters over two, the text goes back by (4 + 1.8) / 2 = 2.9
    // em to centre the reading, and then forward by (4 - 1.8) / 2 = 1.1 em, which is 0.55 em at
    // full size.
    const auto reading = [&](const char* lead, const char* kana, const char* trail) {
        return fmt::format("<size=50%><voffset=0.6em><space={}em><cspace=-0.1em>{}{}<space={}em>", lead, kana,
                           above, trail);
    };
    // MessageClear empties the typed text, but ToRead keeps the words before it. A tag without its
    // closing bracket is dropped. A text with a reading begins with `above` instead of `low`, and
    // has no `end`.
    for (const Case& test : {
             Case{"", 0, low + end, ""},
             {"春<color=red>だ</color>。", 5, low + "春<color=red>だ</color>。" + end,
              "春<color=red>だ</color>。"},
             {"<WindowOn>はい", 3, low + "はい" + end, "はい"},
             {"ねえ。<MessageClear>うん", 6, low + "うん" + end, "ねえ。うん"},
             {"<rubi=はる>校庭</rubi>へ", 4, above + "校庭" + reading("-2.9", "はる", "0.55") + "へ",
              above + "校庭" + reading("-2.9", "はる", "0.55") + "へ"},
             {"<rubi=はる>春</rubi>", 2, above + "春" + reading("-1.9", "はる", "0.05000001"),
              above + "春" + reading("-1.9", "はる", "0.05000001")},
             {"<rubi>春</rubi>a;b", 5, above + "春" + reading("-1", "", "0.5") + "a;b",
              above + "春" + reading("-1", "", "0.5") + "a;b"},
             {"は<color=red", 1, low + "は" + end, "は"},
         }) {
        CAPTURE(test.text);
        const AdventureMessageText text(test.text);
        CHECK(text.Steps() == test.steps);
        CHECK(text.Typed(text.Steps()) == test.typed);
        CHECK(text.ToRead() == test.read);
    }
    CHECK(AdventureMessageText("<WindowOff>").IsClose());
    CHECK(AdventureMessageText("ねえ。<MessageClear>うん").Typed(3) == low + "ねえ。" + end);
}

TEST_CASE("the tag MessageClear removes text only in stories") {
    const char* line = "来たか。<MessageClear><SoundOut>";
    // With false as the second argument, MessageClear leaves the text before it alone.
    const AdventureMessageText told(line), shown(line, false);
    CHECK(told.Typed(told.Steps()).find("来たか。") == std::string::npos);
    CHECK(shown.Typed(shown.Steps()).find("来たか。") != std::string::npos);
}

TEST_CASE("a story's message appears letter by letter, but a tap shows the whole message immediately") {
    Engine engine;
    SceneObject& story = Scene::Open("Story").Add("Story");
    auto& skip = story.Add<AdventureSkipController>();
    auto& text = story.Add<AdventureMessageTextController>();
    const auto is_whole = [&] { return text.IsDelayAfter() && !text.IsUpdateingMassage(); };
    // The rounds share one controller, so SetText also has to undo the finished state that the
    // last tap left behind.
    for (const float seconds : {0.5f, 1.0f, 0.12f}) {
        text.SetText("おはよう。", 1);
        text.PlayableUpdate(seconds);
        CHECK_FALSE(is_whole());
        text.OnTapMessageWindow();
        CHECK(is_whole());
    }
    // In quick mode, 0.12 seconds are enough for the whole text. Otherwise they are too short for
    // its five letters.
    for (const bool is_quick : {false, true}) {
        skip.speedSkip = is_quick;
        text.SetText("おはよう。", 0);
        text.PlayableUpdate(0.12f);
        CHECK(is_whole() == is_quick);
    }
}

TEST_CASE("a speaking character's mouth follows the vowels of the katakana text") {
    // The long sound mark, the small tsu, hiragana and Latin letters are left out, and n stays as
    // it is: ka, n, hi become a, n, i.
    CHECK(AdventureKATAKANA::ConverterVowel("カンーヒッねx") == "アンイ");
    CHECK(AdventureKATAKANA::GetMouthCord(U'ー') == AdventureKATAKANA::Long);
    CHECK(AdventureKATAKANA::GetMouthCord(U'ッ') == AdventureKATAKANA::None);
}

namespace {

struct Notes final : Behaviour,
                     RecordHandler<ScriptFadeInfo>,
                     RecordHandler<ScriptStillInfo>,
                     RecordHandler<ScriptVoiceInfo> {
    std::string heard;
    void Execute(std::shared_ptr<const ScriptFadeInfo> fade) override {
        heard += fmt::format("fade{} ", fade->executeTime);
    }
    void Execute(std::shared_ptr<const ScriptStillInfo> still) override {
        heard += fmt::format("still{} ", still->adventureStillMasterID);
    }
    void Execute(std::shared_ptr<const ScriptVoiceInfo> voice) override {
        heard += "voice ";
        if (voice->id < 0) throw Error("a voice fails");
    }
    // This also empties the notes, so each check sees just what ran since the last one.
    std::string Heard() { return std::exchange(heard, ""); }
};

BlockPtr Block(const char* json) {
    return std::make_shared<AdventureScriptBlock>(FromJson<AdventureScriptBlock>(json));
}

}

TEST_CASE("a story's commands run after their delays, or all at once if the player skips the story") {
    Engine engine;
    SceneObject& player = Scene::Open("Story").Add("Player");
    auto& notes = player.Add<Notes>();
    auto& blocks = player.Add<AdventureScriptBlockController>();
    // Notes handles neither sound effects nor movies. Their records must not keep the block from
    // finishing.
    const auto block = Block(R"({"stillInfos": [{"delayTime": -1, "adventureStillMasterID": 1},
                                                {"delayTime": 0.5, "adventureStillMasterID": 2}],
                                 "fadeInfos": [{"executeTime": 1}, {"executeTime": 2, "delayTime": 0.2}],
                                 "soundEffectInfos": [{}], "movieInfos": [{}]})");
    blocks.CheckSetup(block);
    blocks.PlayableUpdate(player, 0);
    // A negative delay counts as none: the still with -1 runs at once, yet not before the fade.
    CHECK(notes.Heard() == "fade1 still1 ");
    blocks.PlayableUpdate(player, 0.3f);
    CHECK(notes.Heard() == "fade2 ");
    CHECK(blocks.IsExecute());
    blocks.ExecuteAll(player);
    CHECK(notes.Heard() == "still2 ");
    CHECK_FALSE(blocks.IsExecute());
    blocks.CheckSetup(block);
    blocks.Clear();
    blocks.ExecuteAll(player);
    CHECK(notes.Heard() == "");
}

TEST_CASE("overdue story commands run in the order of their times, even if a command fails") {
    Engine engine;
    SceneObject& player = Scene::Open("Story").Add("Player");
    auto& notes = player.Add<Notes>();
    auto& blocks = player.Add<AdventureScriptBlockController>();
    const auto block = Block(R"({"stillInfos": [{"adventureStillMasterID": 1}],
                                 "fadeInfos": [{"executeTime": 2, "delayTime": 0.4},
                                               {"executeTime": 1, "delayTime": 0.2}],
                                 "voiceInfos": [{"id": -1}, {"delayTime": 0.3}, {"delayTime": 1}]})");
    LoggedErrors errors;
    blocks.CheckSetup(block);
    // This single long step makes five records due, at 0, 0, 0.2, 0.3 and 0.4 seconds. They run by
    // time, not by their order in the JSON. The failing voice logs one error, and the others still
    // run.
    blocks.PlayableUpdate(player, 0.5f);
    CHECK(notes.Heard() == "still1 voice fade1 voice fade2 ");
    CHECK(errors.texts.size() == 1);
    // ExecuteAll is called when the player taps early. It skips voices that still wait for their time.
    blocks.ExecuteAll(player);
    CHECK(notes.Heard() == "");
    CHECK_FALSE(blocks.IsExecute());
}

TEST_CASE("a story's script can jump to any block, even to a block that was already played") {
    Engine engine;
    auto& blocks = Scene::Open("Story").Add("Player").Add<AdventureScriptBlockController>();
    std::vector<BlockPtr> all;
    for (const char* text : {"a", "b", "c", "d"}) {
        auto block = std::make_shared<AdventureScriptBlock>();
        block->messegeText = text;
        all.push_back(block);
        blocks.ScriptBlockAdd(block);
    }
    blocks.GetScriptBlock();
    for (int time = 0; time < 2; ++time) {
        // The result is the block after the given one. The second round asks for it again,
        // although the script has already moved past it.
        CHECK(blocks.GetTimeLineTargetBlock(*all[1]) == all[2]);
        CHECK(blocks.IsLastBlockData());
    }
    CHECK_FALSE(blocks.GetTimeLineTargetBlock(*all[3]));
    // An empty block isn't part of the script, so like the last block it has no successor.
    CHECK_FALSE(blocks.GetTimeLineTargetBlock({}));
    CHECK(blocks.IsScriptEmpty());
}

TEST_CASE("skipping a story moves a walking character to the end of the route immediately") {
    Engine engine;
    Scene& scene = Scene::Open("Story");
    auto& preset = scene.Add("Preset").Add<AdventurePresetItemGroup>();
    SceneObject& point = preset.object().AddChild("Point");
    point.transform.SetLocalPosition({2, 0, 0});
    // A point's ID is an index into this list: 1 is the point at x = 2, while 7 lies outside, and
    // the route has to do without it.
    preset.pointItemGroup = {nullptr, &point};
    const auto record = std::make_shared<ScriptCharaModelInfo>(FromJson<ScriptCharaModelInfo>(
        R"({"executeTime": 0.5, "routePoints": [{"presetPointID": "1", "executeTime": 1}, {"presetPointID": "7"}],
            "endTransform": {"pos": {"x": 2, "y": 9, "z": 4}, "angle": {"y": 90}},
            "ignoreEndTransformPos": {"y": true}})"));
    const auto controller = std::make_shared<AnimatorController>();
    controller->parameters = {{"Speed"}};
    for (const bool is_cut_short : {false, true}) {
        SceneObject& body = scene.Add("Body");
        auto& animator = body.Add<Animator>();
        animator.SetController(controller);
        const auto actor = Make<AdventureActor>(ScriptCharaModelInfo::eBindType::PRESET, 0, body);
        CharacterMove move(actor, record, &preset);
        // A character's movement takes two real seconds (120 ticks) for each second in the story data. So
        // after 60 ticks, the character is half way to the first point.
        for (int tick = 0; tick < 60; ++tick)
            move.Step(1 / 60.0f);
        CHECK(body.transform.Position().x == doctest::Approx(1));
        // The parameter is 0.25 at 1.6 m/s. This character walks at 1 m/s.
        CHECK(animator.GetFloat(NameHash("Speed")) == doctest::Approx(0.25 / 1.6));
        // Both ways must end in the same state. The 125 ticks cover the second half of the route
        // (60 ticks) and the record's own 0.5 seconds (60 ticks).
        if (is_cut_short)
            move.Finish();
        else
            for (int tick = 0; tick < 125; ++tick)
                move.Step(1 / 60.0f);
        CHECK_FALSE(move.Step(1 / 60.0f));
        CHECK(animator.GetFloat(NameHash("Speed")) == 0);
        // The height of 9 is ignored, so y stays 0. The turn by 90 degrees around y makes the
        // character look along x.
        CHECK(glm::distance(body.transform.Position(), {2, 0, 4}) < 0.001f);
        CHECK(glm::distance(body.transform.Forward(), {1, 0, 0}) < 0.001f);
    }
}
