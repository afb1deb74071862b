/*
 * Exercises the calls that log received items, put food effects on the party and build a co-op
 * party. The tests share one pattern: a fixture starts the game or a co-op room, UseMasterContent
 * loads the tables a test needs, and the test fills the shared game data before it calls
 * MainUtility. The results are then read from the HUD's log or from the party in GameParameters,
 * so the input has to be complete before the call.
 */
#include "game/field/main/MainUtility.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/field/scene/FieldLog.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Coop.h"
#include "tests/support/FieldGame.h"

using namespace solvane;
using ClientAPI::CharacterExp;
using ClientAPI::InsItemData;

namespace {

// An item of which the player can own any quantity. The test passes a different quantity to each call of
// ItemAcquisition, to recognise the call's line in the log.
constexpr int thing = 1000001;
ItemData Things(int count) { return {int(ItemType::QuestConsump), thing, count}; }
InsItemData Granted(int count) { return {.itemType = 1, .itemId = thing, .itemNum = count}; }
// If a log line showed this flag, its 1000 would be an unexpected number and the final comparison
// would fail.
const InsItemData flag = {.itemType = int(ItemType::TutorialFlag), .itemNum = 1000};

}

TEST_CASE("the field's log shows received items without changing the inventory") {
    FieldGame game;
    UseMasterContent({"ItemMaster"});
    const int before = SystemUtility::GetItemNum(thing);
    // Neither the zero argument nor the zero experience may produce a line with a 0, because the
    // expected numbers contain none.
    MainUtility::ItemAcquisition({.addItemList = {Granted(11), flag}}, 0, {{.addExp = 0}});
    MainUtility::ItemAcquisition({.addItemList = {Granted(12)}});
    MainUtility::ItemAcquisition(std::vector{Things(13)});
    MainUtility::ItemAcquisition(std::vector{Granted(14)});
    MainUtility::ItemAcquisition({Things(15)}, 501, {{.addExp = 502}});
    // Only object 77 is acquired below, so 16 must appear in the log and 17 must not.
    game.Temp().field_move_parameter.fieldObjects = {{77, {Things(16)}}, {78, {Things(17)}}};
    MainUtility::ItemAcquisition(77);
    CHECK(SystemUtility::GetItemNum(thing) == before);

    // The set counts a line once although it is seen in many frames, and its sorting makes the
    // result independent of the order of display.
    std::set<std::string> numbers;
    game.PlayUntil([&] {
        for (const auto& line : game.hud.field_log->logs) {
            std::string number;
            std::ranges::copy_if(line->text->text, std::back_inserter(number),
                                 [](char letter) { return letter >= '0' && letter <= '9'; });
            if (!number.empty()) numbers.insert(number);
        }
        // Six item quantities (11 to 16) plus 501 and 502 make eight.
        return numbers.size() == 8;
    });
    game.Play(60);
    CHECK(fmt::format("{}", fmt::join(numbers, " ")) == "11 12 13 14 15 16 501 502");
}

TEST_CASE("food bought in the field strengthens the party, except during story quests") {
    FieldGame game;
    UseMasterContent({"FieldBuffItemMaster", "MainStoryQuestMaster"});
    GameParameters& play = *GameDataAccessor::instance()->game;
    const int64_t now = GameNowMilliseconds();
    // The last item has expired.
    play.field_buff_item_data_list = {
        {19000001, 40, now + 60000}, {19000002, 39, now + 60000}, {19000003, 41, now}};
    // Counts afresh at each call and returns one number per party member, in party order.
    const auto buffs = [&] {
        std::vector<long> counts;
        for (const auto& member : play.party)
            counts.push_back(std::ranges::count(member->status_effects, StatusEffect::FieldBuff,
                                                [](const auto& effect) { return effect->base_type; }));
        return counts;
    };
    play.quest_id = 1001;
    MainUtility::CreatePartyParameter(false);
    CHECK(buffs() == std::vector<long>(play.party.size(), 0));
    play.quest_id = 0;
    MainUtility::CreatePartyParameter(false);
    // Two of the three foods are still valid, so each member has two effects.
    CHECK(buffs() == std::vector<long>(play.party.size(), 2));
    // Adding the same foods again must not stack them: the count stays 2 and doesn't become 4.
    MainUtility::AddFieldBuff(play.party, play.field_buff_item_data_list);
    CHECK(buffs() == std::vector<long>(play.party.size(), 2));
}

TEST_CASE("in a co-op party the characters' team attack skills are removed") {
    constexpr int team_attack = 10017, grapple = 10013;
    Coop coop(1);
    NetworkPlayerObject::NetworkCharacterParameter brought;
    brought.user_name = "さくら";
    brought.user_id = "guest";
    brought.style_id = 1001;
    brought.style_level = brought.character_level = 5;
    brought.skills = {{team_attack, 2}, {grapple, 3}};
    coop[0].Room().Party->push_back(brought);
    // The second entry differs from the first only in its user ID.
    brought.user_id = "player0";
    coop[0].Room().Party->push_back(brought);
    UseMasterContent({"FieldBuffItemMaster"});
    GameDataAccessor::instance()->game->field_buff_item_data_list = {
        {19000001, 40, GameNowMilliseconds() + 60000}};

    MainUtility::CreatePartyParameter(true);
    const auto& party = GameDataAccessor::instance()->game->party;
    REQUIRE(party.size() == 2);
    // Only the player who bought food gets its effect.
    CHECK(party[0]->status_effects.empty());
    CHECK(party[1]->status_effects.size() == 1);
    CHECK(party[0]->user_id == "guest");
    CHECK(party[0]->nick_name == "さくら");
    // Of the two skills brought, only the grapple is left. The size is checked first because the
    // next line reads element 0.
    REQUIRE(party[0]->skills->size() == 1);
    CHECK(party[0]->skills->at(0).skill_id == grapple);
}
