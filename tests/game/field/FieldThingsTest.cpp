/*
 * Checks what the player is offered near things in the field: entrances to game modes, messages,
 * items, cool-down timers and characters who share tickets. In most tests Visitor places one
 * object, brings the player beside it and takes the player away again, and the test reads the
 * action button's label and counts the icons. The length of a stay matters, because icons load
 * over several frames. An object has to be deleted before the next one takes the same place. The
 * last two tests use a complete field in free mode instead.
 */
#include "game/battle/control/PlayerController.h"
#include "game/core/MenuManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/field/scene/FieldMessage.h"
#include "game/field/shop/ShopEventObject.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FreeField.h"

using namespace solvane;

namespace {

struct Visitor : FieldGame {
    // Tips about items and shops would open windows over the field, so they count as read from the
    // start.
    Visitor() {
        UseMasterContent({"FieldMessageMaster", "ItemMaster", "ShopItemMaster", "FieldBuffItemMaster"});
        for (TipsType tips : {TipsType::DropItem, TipsType::FieldShop})
            PlayerData().tutorial.push_back(int(tips));
    }
    // Waits until the object is created and returns it. The place is the same for each object, one
    // unit beyond the point where Come stops.
    Ref<FieldObject> Place(FieldObjectType type, int id, const std::string& model = "") {
        return Run(
            objects.CreateObject<FieldObject>(std::make_shared<const FieldObjectParameter>(type, model, id),
                                              ObjectGroup::Neutral, glm::vec3(0, 0, 10)));
    }
    // Forty frames are enough for an icon to load. Tests pass a smaller number to leave before
    // that.
    void Come(int frames = 40) { GoTo({0, 0, 9}, frames); }
    void Leave(int frames = 3) { GoTo({0, 0, 0}, frames); }
    // The label of the action button, which is empty when there is nothing to do nearby.
    std::string Offered() const { return hud.buttons->attack_button_text->text; }
    static size_t Icons() { return FindAll<SuggestIcon>(true).size(); }

private:
    void GoTo(glm::vec3 place, int frames) {
        hud.GetPlayerController()->GetOwner()->SetPos(place);
        Play(frames);
    }
};

}

TEST_CASE(
    "the entrance to a game mode appears in the field after the player has finished the mode's tutorial") {
    // One game mode: the NPC's content number, the tutorial that unlocks it, the button's label,
    // the event that a press starts, and the words in the balloon.
    struct Case {
        int content;
        TipsType introduction;
        const char *offered, *event, *message;
    };
    const Case cases[] = {
        {1, TipsType::TutorialArenaEnd, "アリーナ", "to arena menu", "腕に自信があるなら、"},
        {2, TipsType::TutorialDailyQuestEnd, "デイリー", "to daily quest menu", "今日の依頼が届いています。"},
        {3, TipsType::TutorialTeamConflictEnd, "チーム抗争", "to team conflict menu",
         "おまえのチーム、強いのか？"}};
    // One visitor serves all three modes, so finished tutorials add up. A mode is first checked
    // without its own mark, which shows that the marks of the earlier modes don't unlock it.
    Visitor game;
    // The player has already read the tips about these menus.
    for (const TipsType menu : {TipsType::DailyQuestMenu, TipsType::ArenaMenu, TipsType::TeamConflictMenu})
        PlayerData().tutorial.push_back(int(menu));
    for (const auto& [content, introduction, offered, event, message] : cases) {
        CAPTURE(offered);
        // The first round expects a hidden NPC and no label. The second round adds the mark before
        // it places a new NPC.
        for (bool is_introduced : {false, true}) {
            if (is_introduced) PlayerData().tutorial.push_back(int(introduction));
            const auto entrance = game.Place(FieldObjectType::ContentNPC, content);
            CHECK(entrance->object().ActiveSelf() == is_introduced);
            game.Come();
            CHECK(game.Offered() == (is_introduced ? offered : ""));
            if (is_introduced) {
                CHECK(Game::Find<FieldMessage>()->message->text == message);
                game.events.Reaction(ButtonActionMapping::Check);
                CHECK(game.events.SearchEvent(event));
                // Leaves the menu, and returns whether the menu's event has ended.
                const auto has_left_menu = [&] {
                    // The back button may take some frames to appear, so this is tried again at
                    // each call until the event has ended.
                    if (const auto* back = Game::Find<BackButton>()) game.fingers.Click(*back->_button);
                    return !game.events.CheckEvent();
                };
                CHECK(game.PlayUntil(has_left_menu));
                // The offer returns although the player hasn't moved, so the menu can be opened
                // again at once.
                CHECK(game.Offered() == offered);
            }
            game.Leave();
            CHECK(game.Offered() == "");
            CHECK(game.Icons() == 0);
            game.objects.DeleteObject(entrance, ObjectGroup::Neutral);
        }
    }
    // All three modes are unlocked by now, but a content number outside the table still gets no
    // icon.
    game.Place(FieldObjectType::ContentNPC, 4);
    game.Come();
    CHECK(game.Icons() == 0);
}

TEST_CASE("message balloons don't block camera swipes, and can't be tapped during a battle") {
    Visitor game;
    PlayerData().tutorial.push_back(int(TipsType::TutorialArenaEnd));
    // Looks for the balloon at each call, because the test deletes the first one and later taps
    // another. The button belongs to the same object as the message.
    const auto balloon = [] {
        return Game::Find<FieldMessage>()->object().GetRequired<SuggestIcon>().button;
    };
    const auto notice = game.Place(FieldObjectType::Message, 1);
    game.Come();
    const glm::vec2 words = Fingers::MiddleOf(balloon()->object());
    // The finger goes down on the balloon and slides 120 units in two steps of 60. The camera has
    // to follow, although the swipe began on a button.
    for (const float way : {0, -60, -120})
        game.fingers.Press(words + glm::vec2(0, way));
    CHECK(game.hud.camera_vertical > 0.5f);
    game.fingers.Move(words, false);
    game.objects.DeleteObject(notice, ObjectGroup::Neutral);
    game.Leave();

    game.Place(FieldObjectType::ContentNPC, 1);
    const int gang = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    game.AddEnemies(gang, {0, 0, -6});
    game.Come();
    // The battle must really begin here. Otherwise the missing menu event at the end would prove
    // nothing.
    REQUIRE(game.battle.TargetNotice(game.Enemies(gang).at(0)->GetOwner()));
    game.Play();
    game.fingers.Click(*balloon());
    CHECK_FALSE(game.events.SearchEvent("to arena menu"));
}

TEST_CASE("after the player picks up an item in the field, a timer shows when the item will appear again") {
    Visitor game;
    auto& contents = game.Temp().field_move_parameter;
    // Takes an item that the field really contains, so the object's number and the expected reward
    // belong together.
    const auto thing = contents.fieldObjects.at(0);
    const int id = thing.generateId, item = thing.itemDatas.at(0).itemId,
              before = SystemUtility::GetItemNum(item);
    const auto parcel = game.Place(FieldObjectType::Item, id, "DropItemEffect");
    game.Come();
    CHECK(game.Offered() == "調べる");
    // Neither the second press nor the next check waits for a frame. The item must therefore be
    // hidden at once, even if the reward arrives later.
    game.events.Reaction(ButtonActionMapping::Check);
    game.events.Reaction(ButtonActionMapping::Check);
    CHECK_FALSE(parcel->object().ActiveSelf());
    CHECK(game.PlayUntil([&] { return SystemUtility::GetItemNum(item) > before; }));
    CHECK(game.Offered() == "");
    game.Leave();

    // The second entry uses a number without a cool-down, and its timer shows zeros.
    for (auto [entry, time] : {std::pair(id, "あと 01:02:03"), {id + 1, "あと 00:00:00"}}) {
        // 3,723,900 ms are 1 hour, 2 minutes and 3.9 seconds. The timer drops the fraction, and
        // the extra 0.9 seconds leave time for the frames that pass before it is read. The value
        // is set again in both rounds because the clock moves on.
        contents.coolDownObjects = {{id, GameDataAccessor::instance()->system->GetNowTime() + 3723900}};
        const auto mark = game.Place(FieldObjectType::CoolDown, entry);
        game.Come(20);
        CHECK(Game::Find<CoolDownIcon>()->_timerText->text == time);
        game.objects.DeleteObject(mark, ObjectGroup::Neutral);
        game.Leave();
        CHECK(game.Icons() == 0);
    }
}

TEST_CASE("no icon appears at a field object if the player walks away while the icon is loading") {
    using enum FieldObjectType;
    Visitor game;
    PlayerData().tutorial.push_back(int(TipsType::TutorialArenaEnd));
    // The expected number of SuggestIcon objects. ContentNPC has three: two icons, and the group that
    // contains the icons.
    for (auto [type, icons] :
         {std::pair(Shop, 1), {ContentNPC, 3}, {Message, 1}, {FieldObjectType::Item, 1}, {CoolDown, 1}}) {
        CAPTURE(EnumName(type));
        const auto object = game.Place(type, 1);
        // Two visits of two frames each start loading an icon and leave before it is ready.
        for (int hurry = 0; hurry < 2; ++hurry) {
            game.Come(2);
            game.Leave(2);
        }
        // Loads that were still under way can finish during these 30 frames, and none of them may
        // leave an icon behind.
        game.Play(30);
        CHECK(game.Icons() == 0);
        CHECK(game.Offered() == "");
        // One more interrupted visit comes directly before a long one. The exact count then shows
        // that the interrupted load adds nothing: a ContentNPC has three objects, not six.
        game.Come(2);
        game.Leave(2);
        game.Come();
        CHECK(game.Icons() == size_t(icons));
        // The object is deleted while the player still stands beside it, so its icons and its
        // label must disappear without it.
        game.objects.DeleteObject(object, ObjectGroup::Neutral);
        game.Leave();
        CHECK(game.Icons() == 0);
        CHECK(game.Offered() == "");
    }
}

TEST_CASE("each arena ticket that a friend shares is offered by a different NPC in the field") {
    Visitor game;
    std::vector<Ref<ArenaShareMenuObject>> people;
    for (int index = 0; index < 3; ++index) {
        SceneObject& place =
            AuthoredTemplate::Find("World/ArenaShare")->Instantiate(*Scene::FindOpen("Field"));
        // The three stand at z = 10, 18 and 26, so Come brings the player close to the first one
        // alone.
        place.transform.SetPosition({0, 0, 10 + 8 * float(index)});
        people.push_back(&place.GetRequired<ArenaShareMenuObject>());
        // The field number and the index decide which ticket belongs to this NPC.
        people.back()->field_id = 1;
        people.back()->object_index = index;
    }
    // Writes one digit for each NPC, in order: "110" means that the first two are visible and the
    // third is hidden.
    const auto there = [&] {
        std::string found;
        for (const auto& person : people)
            found += person->object().ActiveSelf() ? "1" : "0";
        return found;
    };
    CHECK(there() == "000");
    // Two tickets for field 1, so there is one for index 0 and one for index 1.
    ClientAPI::FieldNpcInfo tickets = {.fieldId = 1,
                                       .fieldNpcList = std::vector<ClientAPI::FriendTicketInfo>(2)};
    // The third NPC now belongs to another field, and its index 2 is also past the end of the two
    // tickets. It must stay hidden.
    people[2]->field_id = 3;
    for (const auto& person : people)
        person->SetParameter(tickets);
    CHECK(there() == "110");
    // An empty list doesn't hide the people who are already visible.
    tickets.fieldNpcList.clear();
    for (const auto& person : people)
        person->SetParameter(tickets);
    CHECK(there() == "110");
    game.Come();
    CHECK(game.Offered() == "話す");
    game.events.Reaction(ButtonActionMapping::Check);
    CHECK(game.events.CheckEvent());
    // The talk ends without further input, and afterwards the same NPC can be addressed again.
    CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }));
    CHECK(game.Offered() == "話す");
}

TEST_CASE("in free mode the field has a shop, a challenge and an NPC who offers arena tickets") {
    FreeField game;
    CHECK(Game::Find<ArenaShareMenuObject>());
    // The shop isn't expected at once, so the test waits for it.
    CHECK(game.Until([] { return Game::Find<ShopEventObject>(); }));
    const auto& shown = PlayerUI::instance()->challenge_list->challenge_cell->mission_text;
    // The challenge asks for two talks, and a new game has none of them yet.
    CHECK(game.Until([&] { return shown->text == "「！」マークの人と2回話す (0/2)"; }));
}

TEST_CASE("the player can talk to a nearby character as soon as a new field is visible") {
    FreeField game;
    // Jumps to x = 16, z = 59 in field 2, where a character stands near enough to talk to.
    EventData jump("map jump");
    jump.field_id = 2;
    jump.map_warp_2d = true;
    jump.position_x = 16;
    jump.position_z = 59;
    EventManager::instance()->CreateEvent<MapjumpEvent>(jump);
    // Runs again and again during the jump. The HUD is looked up each time because it can be
    // missing while the fields change.
    CHECK(game.Until([] {
        const auto hud = PlayerUI::instance();
        const bool is_dark = UIManager::instance()->GetFadeState() != Fade::State::Idle;
        // While the screen is dark, a press must not start a talk.
        if (hud && is_dark) hud->PushActionButton(ButtonActionMapping::Take);
        // The field number is needed because the HUD of the old field could meet the other
        // conditions before the jump. The label and the usable button must then hold together with
        // a clear screen.
        return hud && !is_dark && hud->GetFieldID() == 2 && hud->visibility->IsWaiting() &&
               hud->buttons->attack_button_text->text == "話す" &&
               hud->buttons->attack_button->button->IsUsable();
    }));
}
