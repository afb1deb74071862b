#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageText.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/battle/control/PlayerController.h"
#include "game/field/events/FieldStory.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/ui/SoundOptionPopup.h"
#include "game/world/ObjectManager.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// As the player sees its blocks when their texts are there: all up to a choice, or just the third.
void TakeStory(Gallery& gallery, int script_id, Ref<FieldObject> talker, bool takes_all) {
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(script_id, talker);
    const auto manager = [] { return AdventureManager::instance(); };
    // Nobody looks meanwhile.
    const auto eye = PlayerUI::instance()->camera_controller->main_camera;
    eye->SetEnabled(false);
    gallery.game.Until([&] { return manager() && manager()->IsUpdate(); });
    for (int block = 1; !played.IsDone(); ++block) {
        const auto player = manager() ? manager()->adventureSceneController : nullptr;
        if (!player || !manager()->CurrentBlockData() || manager()->IsFinalize()) {
            gallery.game.Frames(1);
            continue;
        }
        gallery.game.Until([&] { return !player || (!player->IsStepping() && !player->IsBlockRunning()); });
        if (!player || manager()->IsFinalize()) continue;
        eye->SetEnabled(true);
        if (takes_all || block == 3) gallery.Take(fmt::format("{}-{:02}", script_id, block));
        eye->SetEnabled(false);
        if (takes_all ? !manager()->CurrentBlockData()->select.empty() : block == 3) break;
        player->NextScript();
        gallery.game.Frames(2);
    }
    eye->SetEnabled(true);
    gallery.game.Run(story->End());
}

// Whoever waits for the player with a quest, and sees him before her.
Ref<FieldObject> MeetSomebody(Game& game) {
    const auto& people = ObjectManager::instance()->GetObjectGroup(ObjectGroup::Neutral);
    game.Until([&] { return !people.empty(); }, 20);
    const Ref<FieldObject> who = people.at(0);
    const glm::vec3 place = who->transform().Position() + who->transform().Forward() * 1.6f;
    PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place);
    PlayerUI::instance()->GetPlayerTransform()->transform.LookAt(who->transform().Position());
    return who;
}

}

// What lies over the picture, at a choice.
void TakeInterface(Gallery& gallery) {
    Game& game = gallery.game;
    auto story = Make<FieldStory>();
    const Task<> played = story->Play(90001);
    const auto eye = PlayerUI::instance()->camera_controller->main_camera;
    eye->SetEnabled(false);
    const auto take = [&](const char* name) {
        game.Frames(30);
        eye->SetEnabled(true);
        gallery.Take(name);
        eye->SetEnabled(false);
    };
    const auto manager = [] { return AdventureManager::instance(); };
    game.Until([&] { return manager() && manager()->CurrentBlockData(); });
    while (!Game::Find<AdventureSelectButton>()) {
        manager()->adventureSceneController->NextScript();
        game.Frames(3);
    }
    auto& menu = *Game::Find<AdventureMenu>();
    game.fingers.Click(*menu.CloseButton);
    game.fingers.Click(*menu.AutoButton);
    take("choices");
    game.fingers.Click(*menu.LogButton);
    auto& log = game.Opened<AdventureLogController>();
    take("log");
    game.fingers.Click(*log.CloseButton);
    game.Frames(30);
    game.fingers.Click(*menu.VolumeOption);
    auto& volumes = game.Opened<SoundOptionPopup>();
    take("sound");
    game.fingers.Click(*volumes._button1);
    game.Frames(30);
    game.fingers.Click(*menu.FullScreenButton);
    take("full-screen");
    eye->SetEnabled(true);
    game.Run(story->End());
}

// `STORY=90011` shows another one.
static const Exhibit story("story", [](Gallery& gallery) {
    // It has no windows to walk through.
    if (gallery.visit) return;
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "QuestEventObjectMaster", "BackgroundNpcGroupMaster",
                      "BackgroundNpcMaster", "BackgroundNpcCharacterMaster", "MainStoryQuestMaster",
                      "SubQuestMaster", "AdventureScriptMaster", "AdventureBGImageMaster",
                      "AdventureStillMaster"});
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    const char* wanted = std::getenv("STORY");
    const int script_id = wanted ? std::atoi(wanted) : 90001;
    const bool is_talk = script_id == 90011;
    data->game->quest_id = is_talk ? 20001 : 1001;
    data->system->current_quest = {
        {data->game->quest_id, int(is_talk ? QuestTypes::Sub : QuestTypes::Main), 1, 0}};
    const ShownScene shown(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not come");
    TakeStory(gallery, script_id, is_talk ? MeetSomebody(game) : nullptr, wanted);
    if (!wanted) TakeInterface(gallery);
    data->game->quest_id = 0;
    data->system->current_quest.clear();
});

static const Exhibit words("words-of-stories", [](Gallery& gallery) {
    const AdventureMessageText text("この屋上には<rubi=おきて>掟</rubi>がある。\n"
                                    "<rubi=こぶし>拳</rubi>で、<color=red>語れ</color>！");
    auto& message = ui::Text(*gallery.room, "Message", text.Typed(text.Steps()), {.size = 36});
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
