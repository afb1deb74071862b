/*
 * Checks that the game applies the results of character and style upgrades to its own data just as
 * the server does to the account. ShowGrowth turns everything that an upgrade can change into one
 * text, so a test can compare the state before and after a reload. The first test uses the
 * server's real replies, the second uses invented replies to show which values the game takes from
 * a reply and which from the request, and the third uses damaged ones. BeginRich must run first,
 * since it supplies both the master tables and the items.
 */
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

constexpr int haru = 1, haruStyle = 1001;
// Enough for the largest upgrade below, which takes 5,000,000 experience items.
constexpr int richly = 9000000;

// These look the object up again at every use, so the tests needn't keep a reference while a reply
// or a reload changes the player's data.
CharacterParameter& Character() { return *GameDataAccessor::instance()->GetCharacterParameter(haru); }
StyleParameter& Style() { return *GameDataAccessor::instance()->GetStyleParameter(haruStyle); }

// Keeps order and duplicates, since the tests check both. Two skills give " 1:3 2:1", with a
// leading space, and an empty list gives an empty text.
std::string Show(const std::vector<SkillParameter>& skills) {
    std::string text;
    for (auto& skill : skills)
        text += fmt::format(" {}:{}", skill.skill_id, skill.level);
    return text;
}

// Returns all values that an upgrade can change, as text: levels, experience and skills of character and
// style, items and money.
std::string ShowGrowth() {
    std::string text = fmt::format("{} {} {}{} | {} {} {}{} |", Character().level, Character().exp,
                                   Character().migrate_num, Show(Character().abilities), Style().level,
                                   Style().exp, Style().awakening, Show(Style().active_skill));
    for (auto& item : GameDataAccessor::instance()->system->item)
        text += fmt::format(" {}:{}", item.item_id, item.count);
    return text + fmt::format(" {}", GameDataAccessor::instance()->system->currency);
}

ItemData Experience(int itemId, int count) { return {int(ItemType::Experience), itemId, count}; }

// Creates a player who can pay for any upgrade.
void BeginRich(Game& game) {
    auto& player = NewPlayer(game);
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterLevelMaster", "StyleLevelMaster",
                      "ItemMaster", "PieceMaster"});
    for (auto [type, id] : std::initializer_list<std::pair<ItemType, int>>{
             {ItemType::Experience, GameDefine::ITEM_CHARACTER_EXP},
             {ItemType::Experience, GameDefine::ITEM_STYLE_EXP},
             {ItemType::Currency, GameDefine::ITEM_MONEY},
             {ItemType::Piece, haruStyle},
             {ItemType::SkillAbilityUpgrade, 14000001},
             {ItemType::SkillAbilityUpgrade, 14000002},
             {ItemType::PotentialRelease, 15000001}})
        player.Give(int(type), id, richly);
    // Give changes only the server's account. The game learns of the items through this reload.
    Refresh(game);
}

}

TEST_CASE("after every upgrade, the levels and items in the game are the same as on the server") {
    Game game;
    BeginRich(game);
    CHECK_FALSE(Style().active_skill.empty());
    // The text must be made before the reload. It then shows what the game worked out from the
    // replies, while the second text shows what the server stored.
    auto kept = [&] {
        std::string here = ShowGrowth();
        Refresh(game);
        CHECK(ShowGrowth() == here);
    };

    REQUIRE(
        Call(game, NewRequest<CharacterUpgradeAPI>(haru, Experience(GameDefine::ITEM_CHARACTER_EXP, 60))));
    CHECK(Character().exp == 60);
    CHECK(Character().level == 3);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_CHARACTER_EXP) == richly - 60);
    kept();

    int money = GameDataAccessor::instance()->system->currency;
    // One item gives one point of experience and costs 1.5 in money, so 25 items cost 37.5.
    REQUIRE(Call(game, NewRequest<StyleUpgradeAPI>(haruStyle, Experience(GameDefine::ITEM_STYLE_EXP, 25))));
    CHECK(Style().exp == 25);
    // The cost of 37.5 is rounded to 38.
    CHECK(GameDataAccessor::instance()->system->currency == money - 38);

    // The server refuses more experience than the style can have before its next awakening.
    CHECK_FALSE(CallWithRawReply(
        game, NewRequest<StyleUpgradeAPI>(haruStyle, Experience(GameDefine::ITEM_STYLE_EXP, 100000)), ""));

    auto awakened = Call(game, NewRequest<StylePotentialAPI>(haruStyle, 2));
    REQUIRE(awakened);
    constexpr int awaken = 100005;
    // The reply also names the mission that this awakening completed.
    CHECK(awakened->challengeList == std::vector<int>{awaken});
    CHECK(Style().awakening == 2);
    CHECK(Style().active_skill.at(0).level == 3);
    // The pieces for awakening a style have the same item id as the style itself. Going to
    // awakening 2 in one step uses 60 of them.
    CHECK(SystemUtility::GetItemNum(haruStyle) == richly - 60);

    REQUIRE(Call(game, NewRequest<PassiveSkillLearningAPI>(haruStyle, 10018)));
    // The third argument is 2 for an ability of the character and 1 for an active skill of the
    // style, as in the request further below. The last argument is the level to reach.
    REQUIRE(Call(game, NewRequest<SkillUpgradeAPI>(haruStyle, 10018, 2, 3)));
    // The request names a style, but the learned ability is stored with the character.
    CHECK(Show(Character().abilities) == " 10018:3");
    int skill = Style().active_skill.at(0).skill_id;
    REQUIRE(Call(game, NewRequest<SkillUpgradeAPI>(haruStyle, skill, 1, 5)));
    CHECK(Style().active_skill.at(0).level == 5);

    // The character is still at level 3. The same request succeeds below, once level 100 is
    // reached.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<CharacterPotentialAPI>(haru), ""));
    REQUIRE(Call(game,
                 NewRequest<CharacterUpgradeAPI>(haru, Experience(GameDefine::ITEM_CHARACTER_EXP, 5000000))));
    REQUIRE(Character().level == 100);
    REQUIRE(Call(game, NewRequest<CharacterPotentialAPI>(haru)));
    CHECK(Character().level == 1);
    CHECK(Character().exp == 0);
    CHECK(Character().migrate_num == 1);
    // Returning to level 1 doesn't remove the character's abilities.
    CHECK(Show(Character().abilities) == " 10018:3");
    Refresh(game);
    kept();
}

TEST_CASE("after an upgrade, only the skills and values listed in the server's reply change") {
    Game game;
    BeginRich(game);
    // Only the game's copy is changed here. The server knows nothing of these skills, which is
    // fine because the replies in this test are invented.
    Style().active_skill = {{1, 1}};
    Character().abilities = {{7, 1}};
    ItemData left{int(ItemType::SkillAbilityUpgrade), 14000001, 3};

    // The experience is larger than a 32-bit integer can hold, so it would be cut off if it passed
    // through one on the way.
    ResponceStyleUpgrade style{.styleExp = 5000000000, .learnActiveSkillList = {2, 1}};
    CallWithReply(game, NewRequest<StyleUpgradeAPI>(haruStyle, left), style);
    CHECK(Style().exp == 5000000000);
    // Learned skills are appended at level 1 without a search for duplicates, so skill 1 now
    // appears twice.
    CHECK(Show(Style().active_skill) == " 1:1 2:1 1:1");
    // The request offered three of these items, but the reply lists none as consumed, so the
    // number stays the same.
    CHECK(SystemUtility::GetItemNum(14000001) == richly);

    // The style has skill 1 twice, and only the first of the two changes. Skill 99, which the style doesn't
    // have, is ignored.
    ResponceStylePotential awakening{.awakeningReleaseNum = 4, .skillList = {{1, 3}, {99, 5}}};
    CallWithReply(game, NewRequest<StylePotentialAPI>(haruStyle, 2), awakening);
    // The new awakening is the 2 from the request, not the 4 from the reply.
    CHECK(Style().awakening == 2);
    CHECK(Show(Style().active_skill) == " 1:3 2:1 1:1");

    CallWithReply(game, NewRequest<PassiveSkillLearningAPI>(haruStyle, 7), {.passiveSkillId = 7});
    CHECK(Show(Character().abilities) == " 7:1 7:1");

    // The order matters because changes add up. Types 0 and 3 change no skill, type 2 raises the
    // ability, and type 1 then raises the active skill while the ability keeps its level 5.
    for (int type : {0, 3, 2, 1}) {
        CAPTURE(type);
        left.itemNum = type;
        CallWithReply(game, NewRequest<SkillUpgradeAPI>(haruStyle, type == 2 ? 7 : 1, 1, 5),
                      {.skillLevel = 5, .skillType = type, .consumeItemList = {left}});
        CHECK(Show(Character().abilities) == (type == 2 || type == 1 ? " 7:5 7:1" : " 7:1 7:1"));
        CHECK(Show(Style().active_skill) == (type == 1 ? " 1:5 2:1 1:1" : " 1:3 2:1 1:1"));
        // The reply's item list gives the number that is left, not the number used: with `itemNum`
        // 3 the player has 3 afterwards, and with 0 none.
        CHECK(SystemUtility::GetItemNum(14000001) == type);
    }
}

TEST_CASE(
    "after a malformed reply about an upgrade, a character's level still fits the character's experience") {
    Game game;
    BeginRich(game);
    auto learn = [] { return NewRequest<PassiveSkillLearningAPI>(haruStyle, 10018); };
    auto raise = [] {
        return NewRequest<CharacterUpgradeAPI>(haru, Experience(GameDefine::ITEM_CHARACTER_EXP, 60));
    };
    // Both requests go to the real server first, because their valid replies are the patterns for
    // the malformed ones.
    auto learned = Call(game, learn());
    auto raised = Call(game, raise());
    REQUIRE(learned);
    REQUIRE(raised);
    CheckMalformedReplies(game, ToJson(*learned), learn, ShowGrowth, [] {});
    CheckMalformedReplies(game, ToJson(*raised), raise, ShowGrowth, [] {
        // A damaged reply may still bring a different experience value. Whatever value the game
        // accepts, the level must be the one that the master table gives for it.
        CHECK(Character().level == MasterDataAccessor::instance()->GetCharacterCurrentLevel(Character().exp));
    });
}
