#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageText.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureScriptMovieController.h"
#include "game/adventure/player/AdventureTimeline.h"
#include "game/battle/control/PlayerController.h"
#include "game/data/GameClock.h"
#include "game/field/events/FieldStory.h"
#include "game/field/free/FreeNPCGenerator.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/OfferingQuestEventObject.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/ui/TipsType.h"
#include "game/world/StaticObjectGenerator.h"
#include "tests/support/ClipStory.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Takes a picture of the third block of a story. If `takes_all` is set, takes a picture of each block up to
// the first choice instead. Before each picture, waits until the block's whole text has appeared.
void TakeStory(Gallery& gallery, int script_id, Ref<FieldObject> talker, bool takes_all,
               const std::string& suffix = "") {
    auto story = Make<FieldStory>();
    // In these stories the character doesn't turn to the player: it thinks that it is alone, or the story
    // sets its direction.
    const bool ignores_turn = script_id == 90110 || script_id == 90066 || script_id == 90067;
    const Task<> played = story->Play(script_id, talker, ignores_turn);
    const auto manager = [] { return AdventureManager::instance(); };
    // Switch the camera off except while a picture is taken, because drawing every frame takes long.
    const auto eye = PlayerUI::instance()->camera_controller->main_camera;
    eye->SetEnabled(false);
    gallery.game.Until([&] { return manager() && manager()->IsUpdate(); });
    for (int block = 1; !played.IsDone(); ++block) {
        const auto player = manager() ? manager()->adventureSceneController : nullptr;
        if (!player || !manager()->CurrentBlockData() || manager()->IsFinalize()) {
            gallery.game.StepFrames(1);
            continue;
        }
        gallery.game.Until([&] { return !player || (!player->IsStepping() && !player->IsBlockRunning()); });
        if (!player || manager()->IsFinalize()) continue;
        eye->SetEnabled(true);
        if (takes_all || block == 3) gallery.Take(fmt::format("{}-{:02}{}", script_id, block, suffix));
        eye->SetEnabled(false);
        // The story may have ended by itself meanwhile.
        const BlockPtr shown = manager() ? manager()->CurrentBlockData() : nullptr;
        if (takes_all ? shown && !shown->select.empty() : block == 3) break;
        if (player) player->NextScript();
        gallery.game.StepFrames(2);
    }
    eye->SetEnabled(true);
    gallery.game.Run(story->End());
}

// Places the player in front of the character who offers the quest or walks about during the quest, and
// returns that character. If the player has to find objects for the quest, places the player at one of the
// objects, and returns the player's character instead.
Ref<FieldObject> MeetSomebody(Game& game, int quest_id) {
    // If the player has to find objects for the quest, the story begins where the player has found one. Hide
    // the objects in the field, as the story shows its own.
    if (const auto found = FindAll<ArbitraryOrderQuestEventObject>(); !found.empty()) {
        const auto player = PlayerUI::instance()->GetPlayerController()->GetOwner();
        player->SetPos(found.front()->transform().Position());
        for (const auto& thing : found)
            thing->object().SetActive(false);
        return player;
    }
    Ref<FieldObject> who;
    const auto find = [&] {
        for (const auto& offer : FindAll<OfferingQuestEventObject>())
            if (offer->quest_id == quest_id && offer->object_generator)
                who = offer->object_generator->Generated_Object();
        for (const auto& walker : FindAll<QuestNPCController>())
            who = walker->Npc();
        return bool(who);
    };
    if (!game.Until(find, 20)) throw Error("nobody came for the quest");
    // Disable everything that would begin when the player comes near, as only the story is wanted.
    for (const auto& starter : FindAll<QuestEventObject>())
        starter->object().SetActive(false);
    for (const auto& walker : FindAll<QuestNPCController>())
        walker->SetEnabled(false);
    const glm::vec3 place = who->transform().Position() + who->transform().Forward() * 1.6f;
    PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place);
    PlayerUI::instance()->GetPlayerTransform()->transform.LookAt(who->transform().Position());
    return who;
}

// Places the player in front of the fortune box, from which visitors draw paper fortunes. Returns the box.
Ref<FieldObject> GoToFortuneBox() {
    const SceneObject* place = Game::Find<FreeNPCGenerator>()->object().Parent()->Find("Teller");
    const auto player = PlayerUI::instance()->GetPlayerController()->GetOwner();
    player->SetPos(place->transform.Position() + place->transform.Forward() * 1.4f);
    player->transform().LookAt(place->transform.Position());
    return place->GetRequired<StaticObjectGenerator>().Generated_Object();
}

// The quest step in which a story is told. For a story without a quest: the first step of the first quest.
struct Occasion {
    explicit Occasion(int script_id) {
        // QuestEventObjectMaster lacks these stories, which follow a choice or a failed attempt to tail a
        // character. So look up another story of the same quest step instead.
        static const std::map<int, int> beginnings = {
            {90005, 90001}, {90006, 90001}, {90007, 90001}, {90013, 90015}, {90014, 90015}, {90063, 90062},
            {90064, 90062}, {90065, 90062}, {90102, 90101}, {90103, 90101}, {90104, 90101}, {90108, 90110},
            {90109, 90110}, {90126, 90125}, {90127, 90125}, {90128, 90125}};
        if (const auto other = beginnings.find(script_id); other != beginnings.end())
            script_id = other->second;
        // This story is told in free mode, so use a sub quest.
        if (script_id == 90051) quest_id = 20001;
        const auto told = MasterColumn("QuestEventObjectMaster.eventId"),
                   icons = MasterColumn("QuestEventObjectMaster.iconAddresableName");
        const size_t row = size_t(std::ranges::find(told, std::to_string(script_id)) - told.begin());
        // Stories without a quest and stories of missions (quest ids above `missions`) can be played
        // anywhere. For these stories, keep the default quest, step and field.
        constexpr int missions = 50'000'000;
        if (row == told.size() ||
            std::stoi(MasterColumn("QuestEventObjectMaster.questId").at(row)) > missions)
            return;
        const auto quests = MasterColumn("QuestStepMaster.questId"),
                   steps = MasterColumn("QuestStepMaster.step"),
                   fields = MasterColumn("QuestStepMaster.fieldId");
        for (size_t i = 0; i < quests.size(); ++i) {
            if (quests[i] != MasterColumn("QuestEventObjectMaster.questId").at(row) ||
                steps[i] != MasterColumn("QuestEventObjectMaster.step").at(row))
                continue;
            quest_id = std::stoi(quests[i]);
            step = std::stoi(steps[i]);
            field_id = std::stoi(fields.at(i));
            // If the field changes without a fade-out, the player follows a character to the new field.
            const bool follows_character =
                MasterColumn("QuestEventObjectMaster.nextFieldId").at(row) != "0" &&
                MasterColumn("QuestEventObjectMaster.startFadeOut").at(row) == "0";
            needs_field_object = !icons.at(row).empty() || quest_id > 20000 || follows_character;
        }
    }
    bool IsMain() const { return quest_id < 20000; }
    int quest_id = 1001, step = 1, field_id = 1;
    // Whether the story begins only if its character or object stands in the field.
    bool needs_field_object = false;
};

}

namespace {

// Loads the field in which a story is told, with the story's quest in progress.
struct StoryField {
    StoryField(Gallery& gallery, const Occasion& occasion)
        : shown(Prepare(gallery, occasion), "Assets/Scenes/Main") {
        const auto hud = PlayerUI::instance();
        if (!gallery.game.Until([&] { return hud->visibility->IsWaiting(); }))
            throw Error("the field did not load");
    }
    ~StoryField() {
        GameDataAccessor::instance()->game->quest_id = 0;
        GameDataAccessor::instance()->system->current_quest.clear();
        GameDataAccessor::instance()->system->tutorial.clear();
        SetFixedGameTime({});
    }
    static Gallery& Prepare(Gallery& gallery, const Occasion& occasion) {
        if (PlayerData().party.empty()) NewPlayer(gallery.game);
        const auto data = GameDataAccessor::instance();
        data->game->valid = data->game->continued.valid = false;
        // Sub quests are played in free mode, in which the game's `quest_id` is 0.
        data->game->quest_id = occasion.IsMain() ? occasion.quest_id : 0;
        const auto type = occasion.IsMain() ? QuestTypes::Main : QuestTypes::Sub;
        // The exhibit starts the story. At the right quest step, a story that needs no object in the field
        // would already begin by itself, so use step 0 for such a story.
        const int step = occasion.needs_field_object ? occasion.step : 0;
        data->system->current_quest = {{occasion.quest_id, int(type), step, 0}};
        data->system->tutorial = {int(TipsType::TutorialEnd), int(TipsType::TutorialFreeModeUI)};
        data->temp->map_start_parameter.field_id = occasion.field_id;
        // The characters in the field depend on the season.
        SetFixedGameTime(FromJapanTime({2026, 6, 1}));
        return gallery;
    }
    const ShownScene shown;
};

void UseStoryContent() {
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "BackgroundNpcGroupMaster",
                      "BackgroundNpcMaster", "BackgroundNpcCharacterMaster", "MainStoryQuestMaster",
                      "SubQuestMaster", "AdventureScriptMaster", "AdventureBGImageMaster",
                      "AdventureStillMaster", "AdventureMovieMaster", "AdventureCharacterMaster"});
}

}

// Takes pictures of a story's choices, log, sound options and full-screen mode.
void TakeInterface(Gallery& gallery) {
    Game& game = gallery.game;
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(90001);
    const auto eye = PlayerUI::instance()->camera_controller->main_camera;
    eye->SetEnabled(false);
    const auto take = [&](const char* name) {
        game.StepFrames(30);
        eye->SetEnabled(true);
        gallery.Take(name);
        eye->SetEnabled(false);
    };
    const auto manager = [] { return AdventureManager::instance(); };
    game.Until([&] { return manager() && manager()->CurrentBlockData(); });
    while (!Game::Find<AdventureSelectButton>()) {
        manager()->adventureSceneController->NextScript();
        game.StepFrames(3);
    }
    auto& menu = *Game::Find<AdventureMenu>();
    game.fingers.Click(*menu.CloseButton);
    game.fingers.Click(*menu.AutoButton);
    take("choices");
    game.fingers.Click(*menu.LogButton);
    auto& log = game.WaitForWindow<AdventureLogController>();
    take("log");
    game.fingers.Click(*log.CloseButton);
    game.StepFrames(30);
    game.fingers.Click(*menu.VolumeOption);
    auto& volumes = game.WaitForWindow<SoundOptionPopup>();
    take("sound");
    game.fingers.Click(*volumes._button1);
    game.StepFrames(30);
    game.fingers.Click(*menu.FullScreenButton);
    take("full-screen");
    eye->SetEnabled(true);
    game.Run(story->End());
}

// Shows the story 90001, or the story whose id is in the environment variable `STORY`.
static const Exhibit story("story", [](Gallery& gallery) {
    // `visit` is set by the test that presses every button. That test doesn't need this exhibit, which only
    // takes pictures.
    if (gallery.visit) return;
    UseStoryContent();
    const char* wanted = std::getenv("STORY");
    const int script_id = wanted ? std::atoi(wanted) : 90001;
    const Occasion occasion(script_id);
    const StoryField field(gallery, occasion);
    Ref<FieldObject> talker =
        occasion.needs_field_object ? MeetSomebody(gallery.game, occasion.quest_id) : nullptr;
    // In these stories the player has lost sight of a character, so hide that character.
    if (script_id == 90014 || script_id == 90109) {
        talker->object().SetActive(false);
        talker = PlayerUI::instance()->GetPlayerController()->GetOwner();
    }
    // In this story the player has brought a father back to his daughter. Place the father and the player
    // beside her.
    if (script_id == 90067) {
        const glm::vec3 place = {22.4f, 0, 52.2f}, beside = {21.2f, 0, 50.9f};
        talker->transform().SetPosition(place);
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(beside);
    }
    // In this story the player draws a paper fortune from a box. Place the player in front of that box.
    if (script_id == 90051) talker = GoToFortuneBox();
    if (!wanted || !occasion.needs_field_object) {
        TakeStory(gallery, script_id, talker, wanted);
        if (!wanted) TakeInterface(gallery);
        return;
    }
    // The player may come from any side, so take pictures with the player on each of the character's four
    // sides.
    const auto player = PlayerUI::instance()->GetPlayerController()->GetOwner();
    const Transform& place = talker->transform();
    const glm::vec3 met = place.Position(), from = player->transform().Position();
    const glm::quat turned = place.Rotation();
    for (const int side : {0, 90, 180, 270}) {
        const glm::quat turn = FromDegrees({0, side, 0});
        talker->transform().SetPosition(met);
        talker->transform().SetRotation(talker == player ? turn * turned : turned);
        if (talker != player) player->SetPos(met + turn * (from - met));
        TakeStory(gallery, script_id, talker, true, fmt::format("-{:03}", side));
    }
});

// The animated effects of stories, each photographed when it is best visible.
static const Exhibit clips("clips-of-stories", [](Gallery& gallery) {
    if (gallery.visit) return;
    Game& game = gallery.game;
    UseStoryContent();
    const StoryField field(gallery, Occasion(90001));
    UseClipStory();
    auto told = Make<FieldStory>();
    const Task<> played = told->Play(clip_story);
    const auto eye = PlayerUI::instance()->camera_controller->main_camera;
    eye->SetEnabled(false);
    const auto manager = [] { return AdventureManager::instance(); };
    game.Until([&] { return manager() && manager()->CurrentBlockData(); });
    const auto player = manager()->adventureSceneController;
    const SceneObject& parts = player->object();
    const auto take = [&](const char* name, float seconds) {
        game.Until([&] { return !player->IsStepping() && !player->IsBlockRunning(); });
        game.Until([&] {
            const auto sequence = parts.GetRequired<AdventureTimeline>().timelinePlayer;
            return !sequence || !sequence->IsPlaying() || sequence->Elapsed() >= seconds;
        });
        eye->SetEnabled(true);
        gallery.Take(name);
        eye->SetEnabled(false);
        player->NextScript(true);
        game.StepFrames(2);
    };
    take("morning", 2);
    take("surprise", 0.3f);
    take("evening", 4);
    take("frame", 1.8f);
    take("vanish", 0.5f);
    take("remember", 1.3f);
    const auto& films = parts.GetRequired<AdventureScriptMovieController>();
    game.Until([&] { return films.movie_controller->Seconds() > 1; });
    take("film", 0);
    game.Run(told->End());
    // A story with a picture of the speaker in the window, and one in which four characters speak at once.
    for (const auto& [script, name] : {std::pair(people_story, "pictures"), {chorus_story, "everybody"}}) {
        const Task<> more = told->Play(script);
        const auto block = [&] { return manager() ? manager()->CurrentBlockData() : nullptr; };
        game.Until([&] { return block() != nullptr; });
        while (script == people_story && block()->messageWindow.characterId == 0) {
            manager()->adventureSceneController->NextScript(true);
            game.StepFrames(3);
        }
        game.StepFrames(60);
        eye->SetEnabled(true);
        gallery.Take(name);
        eye->SetEnabled(false);
        game.Run(told->End());
    }
    eye->SetEnabled(true);
});

static const Exhibit words("words-of-stories", [](Gallery& gallery) {
    const AdventureMessageText text("この屋上には<rubi=おきて>掟</rubi>がある。\n"
                                    "<rubi=こぶし>拳</rubi>で、<color=red>語れ</color>！");
    auto& message = ui::Text(*gallery.column, "Message", text.Typed(text.Steps()), {.size = 36});
    message.lineSpacing = 12;
    ui::Sized(message, {1200, 200});
    for (const bool is_picked : {false, true}) {
        auto& choice = gallery.Add<AdventureSelectButton>("Adventure/SelectButton");
        choice.MessageText->text = "逃げ足なら、自信があります";
        choice.picked->SetActive(is_picked);
    }
});

static const Exhibit voices("voices-of-stories", [](Gallery& gallery) {
    LoadTexts(gallery, {"Title"});
    auto& popup = gallery.AddWindow<DownloadVoicePopup>("Adventure/DownloadVoicePopup");
    DownloadVoicePopupInitData data;
    data._WithVoiceDLNum = "128.4MB";
    data._NoVoiceDLNum = "0B";
    popup.Initialize(data);
    AskOnce(&popup).Forget();
});

static const Exhibit said("log-of-stories", [](Gallery& gallery) {
    auto& log = gallery.AddWindow<AdventureLogController>("Adventure/Log");
    const ScriptVoiceInfo voice;
    log.AddLog("", "四月。桜町の、朝。");
    log.AddLog("ハル", "空気が、ちょっと甘い。\n桜と……あと、パンの匂い。", voice);
    const AdventureMessageText text("この屋上には<rubi=おきて>掟</rubi>がある。\n"
                                    "<rubi=こぶし>拳</rubi>で、<color=red>語れ</color>！");
    log.AddLog("レン", text.ToRead(), voice, true);
    log.AddLog("", "逃げ足なら、自信があります");
    for (const char* line :
         {"ん？\nおまえ、見ない顔だな。転校生か？", "俺はレン！\nこの町のことなら、なんでも聞け！",
          "パン屋なら、すぐ言えるんだがな。"})
        log.AddLog("レン", line, voice);
    log.Open();
});
