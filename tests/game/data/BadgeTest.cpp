/*
 * Checks when badges appear for characters, styles, equipment, gachas, quests, the shop and the
 * news. A test typically fills master tables with a few rows, sets the player's items, money and
 * progress directly, and then asks for the badge. Many checks come in pairs, one with exactly the
 * required amount and one with a single unit less, which pins down prices and limits. The later
 * tests also go through the save file and the test server's replies.
 */
#include "game/ui/Badge.h"
#include "engine/assets/Assets.h"
#include "engine/files/DataFolder.h"
#include "engine/ui/Canvas.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ShopRows.h"
#include "game/data/SaveDataManager.h"
#include "game/data/ServerBadges.h"
#include "game/data/UpgradeBadges.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/ShopAPI.h"
#include "game/platform/GameDefine.h"
#include "tests/support/MasterRows.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

BadgeInfo& Badges() { return *GameDataAccessor::instance()->badge->info; }

// Replaces the whole list, so that a check can't be helped by what an earlier one held.
void HoldItems(std::initializer_list<std::pair<int, int>> items) {
    PlayerData().item.clear();
    for (auto& [id, count] : items)
        PlayerData().item.push_back({1, id, count});
}

}

TEST_CASE(
    "characters have a badge when the player can afford to raise their level or release their potential") {
    Game game;
    SetMasterRows("CharacterLevelMaster", "level,exp\n1,0\n2,100\n3,300\n100,9000\n");
    SetMasterRows("PotentialReleaseMaster",
                  "potentialReleaseId,characterId,potentialReleaseNum\n11,1,1\n12,1,2\n");
    SetMasterRows(
        "PotentialReleaseItemMaster",
        "potentialReleaseItemId,potentialReleaseId,itemType,itemId,itemNum\n1,11,15,500,2\n2,12,15,500,3\n");
    auto marked = [](int level, int exp, int released) {
        PlayerData().character = {
            {.character_id = 1, .level = level, .exp = exp, .migrate_num = uint8_t(released)}};
        return MemberBadgeInfo::CanUpgrade();
    };
    HoldItems({{GameDefine::ITEM_CHARACTER_EXP, 150}, {500, 2}});
    // Level 3 begins at 300 experience. With 149 of its own and 150 from items, the character
    // reaches 299. The two of item 500 don't help, because the potential doesn't count at level 2.
    CHECK_FALSE(marked(2, 149, 0));
    CHECK(marked(2, 150, 0));
    // At level 100 the first release costs two of item 500, and the second costs three.
    CHECK(marked(100, 9000, 0));
    CHECK_FALSE(marked(100, 9000, 1));
    HoldItems({{500, 3}});
    CHECK(marked(100, 9000, 1));
    CHECK_FALSE(marked(100, 9000, 2));
    CHECK_FALSE(marked(2, 299, 0));
}

TEST_CASE("a character style has a badge when the player can afford to improve the style") {
    Game game;
    SetMasterRows("CharacterMaster", "characterId\n1\n");
    // The style belongs to 1001, and this table leads from there to character 1, where the learned
    // abilities are kept.
    SetMasterRows("AnotherCharacterMaster", "anotherCharacterId,characterId\n1001,1\n");
    SetMasterRows("StyleMaster", "styleId,characterId,rarity,skillSetId\n9,1001,1,4\n");
    SetMasterRows("StyleLevelMaster", "rarity,level,exp\n1,1,0\n1,2,101\n1,3,104\n");
    SetMasterRows("StyleAwakeningMaster",
                  "rarity,awakeningReleaseNum,levelCap,pieceNum\n1,0,3,0\n1,1,4,10\n");
    SetMasterRows("SkillSetMaster",
                  "skillSetId,skillId,skillType,condType,condValue\n4,40,1,1,1\n4,41,2,2,70\n");
    SetMasterRows("SkillLevelMaster", "skillId,skillType,level,condId\n41,2,1,70\n41,2,2,71\n");
    SetMasterRows("SkillItemMaster",
                  "condId,itemType,itemId,itemNum\n70,14,600,1\n71,14,600,2\n71,14,600,2\n");
    SetMasterRows("AbilityLevelCurrencyMaster", "abilityLevel,currency\n1,10\n2,50\n");
    PlayerData().character = {{.character_id = 1, .level = 1}};
    PlayerData().style = {StyleParameter(9, 0)};
    StyleParameter& style = PlayerData().style[0];
    auto marked = [](int money, std::initializer_list<std::pair<int, int>> items) {
        PlayerData().currency = money;
        HoldItems(items);
        return StyleBadgeInfo::CanUpgrade();
    };
    const int exp = GameDefine::ITEM_STYLE_EXP;
    // At 1.5 money each, 101 experience costs 151.5, which rounds to 152.
    CHECK_FALSE(marked(151, {{exp, 101}}));
    CHECK(marked(152, {{exp, 101}}));
    CHECK_FALSE(marked(152, {{exp, 100}}));
    style.level = 2;
    style.exp = 101;
    // The next level needs 3 experience, which costs 4.5 money. Halves are rounded to the even number, so the
    // price is 4.
    CHECK(marked(4, {{exp, 3}}));
    CHECK_FALSE(marked(3, {{exp, 3}}));
    // Without awakening the level limit is 3, so no amount of money and experience leads further.
    style.level = 3;
    CHECK_FALSE(marked(9999, {{exp, 9999}}));

    // The first awakening needs ten pieces. They are held as the item whose id equals the style's,
    // here 9.
    CHECK_FALSE(marked(0, {{9, 9}}));
    CHECK(marked(0, {{9, 10}}));
    // Awakening 4 and level 3 stay set from here on, which leaves the ability as the only possible
    // reason for a badge.
    style.awakening = 4;
    CHECK_FALSE(marked(0, {{9, 10}}));

    // The badge requires the money and items for learning the ability or, once the ability is learned, those
    // for its next level.
    CHECK(marked(10, {{600, 1}}));
    CHECK_FALSE(marked(9, {{600, 1}}));
    PlayerData().character[0].abilities = {{41, 1}};
    // Level 2 costs 50 money, and its two item rows of two each are added up, so three of item 600
    // aren't enough.
    CHECK_FALSE(marked(50, {{600, 3}}));
    CHECK_FALSE(marked(49, {{600, 4}}));
    CHECK(marked(50, {{600, 4}}));
    PlayerData().character[0].abilities = {{41, 5}};
    CHECK_FALSE(marked(9999, {{600, 99}}));
}

TEST_CASE("a piece of equipment has a badge when the player has the money and materials for an upgrade") {
    Game game;
    SetMasterRows("EquipMaster", "equipId,rarity,equipType\n1,1,1\n2,1,2\n");
    SetMasterRows("EquipLevelMaster",
                  "equipLevelId,equipType,level,rarity,exp\n1,1,1,1,0\n2,1,2,1,100\n3,1,3,1,1000\n");
    SetMasterRows("EquipBaseExpMaster", "equipType,rarity,baseExp\n1,1,100\n");
    SetMasterRows(
        "EquipLevelCapMaster",
        "equipType,rarity,releaseNum,levelCap,currency,condId\n1,1,0,2,0,0\n1,1,1,3,20,8\n1,1,4,3,20,8\n");
    SetMasterRows("ItemCondMaster", "itemCondId,condId,itemType,itemId,itemNum\n1,8,16,700,2\n");
    SetMasterRows("ExtraAbilityUpgradeMaster", "equipType,rarity,releaseNum,currency\n1,1,1,30\n");
    auto& owned = PlayerData().equipments;
    auto marked = [&](int money) {
        PlayerData().currency = money;
        return EquipBadgeInfo::CanUpgrade();
    };
    // The second piece is fully upgraded. The first piece can be upgraded with the second piece as material,
    // but not while a party uses the second piece or the second piece is locked.
    owned = {{.instance_id = 1, .equip_id = 1, .level = 1},
             {.instance_id = 2,
              .equip_id = 1,
              .level = 3,
              .exp = 1000,
              .extra_ability_release_num = 5,
              .level_release_num = 4,
              .partyUseStatus = {"0"}}};
    // A badge can come only from the first piece, since the second has nothing left to gain. The
    // entry "0" in partyUseStatus also counts as use by a party.
    CHECK_FALSE(marked(9999));
    owned[1].partyUseStatus.clear();
    owned[1].locked = true;
    CHECK_FALSE(marked(9999));
    owned[1].locked = false;
    // The first piece needs 100 experience to reach its level limit. As material, the second piece gives more
    // than that. Each point of experience that the first piece gets costs 1.5, so the upgrade costs 150.
    CHECK(marked(150));
    CHECK_FALSE(marked(149));
    // Now the second piece is a memory soul. This kind of equipment can't be material for the first piece.
    owned[1].equip_id = 2;
    CHECK_FALSE(marked(9999));
    owned[1].equip_id = 1;

    // At level 2 the piece has reached the limit for release 0. Raising the limit costs 20 money
    // and two of item 700.
    owned[0].level = 2;
    owned[0].exp = 100;
    CHECK_FALSE(marked(20));
    HoldItems({{700, 2}});
    CHECK(marked(20));
    CHECK_FALSE(marked(19));

    // Level and limit are now at their end, so only the extra ability remains. Its upgrade costs
    // 30 money and also needs the second piece, as the last check shows.
    owned[0] = {.instance_id = 1, .equip_id = 1, .level = 3, .exp = 1000, .level_release_num = 4};
    CHECK(marked(30));
    CHECK_FALSE(marked(29));
    owned[1].partyUseStatus = {"103"};
    CHECK_FALSE(marked(30));
}

TEST_CASE("new gachas and quests have a badge until the player has looked at them") {
    Game game;
    SaveDataManager::instance()->Load();
    // The login time, in milliseconds, serves as the present when opening and closing dates are
    // compared.
    PlayerData().SetResLoginUtcTime(1'700'000'000'000);
    SetMasterRows("GachaMaster", "gachaId,gachaType,needItemId,openDate,closeDate,displayOrder\n"
                                 "1,1,0,2020/01/01,2030/01/01,2\n2,6,800,2020/01/01,2030/01/01,1\n"
                                 "3,1,0,2020/01/01,2021/01/01,0\n");
    SetMasterRows("GachaTopMaster",
                  "gachaTopId,gachaId,displayOrder,backgroundType,isMovieAutoPlay\n"
                  "10,1,2,Video,true\n11,1,1,Video,true\n12,1,0,Image,true\n13,2,0,Video,true\n"
                  "14,2,0,Video,false\n15,3,0,Video,true\n");
    auto films = [] {
        std::vector<int> ids;
        for (auto page : Badges().gacha_info.GetUnconfirmedGachaTopMasterDataList())
            ids.push_back(page->gacha_top_id);
        return ids;
    };
    // Gacha 3 is closed, page 12 is an image and page 14 doesn't play by itself. The others are
    // sorted by the order of their gacha, so 13 leads, and then by their own, so 11 comes before
    // 10.
    CHECK(films() == std::vector{13, 11, 10});
    Badges().gacha_info.AddConfirmedGachaTopId(11);
    CHECK(films() == std::vector{13, 10});

    CHECK(Badges().gacha.Any());
    Badges().gacha.AddConfirmedGachaId(1);
    // Gacha 2 is still unconfirmed, but it needs item 800, and the player has none.
    CHECK_FALSE(Badges().gacha.Any());
    // Six weeks later the gacha still doesn't count as new.
    PlayerData().SetResLoginUtcTime(1'703'628'800'000);
    CHECK_FALSE(Badges().gacha.Any());
    // With a new opening date, the gacha counts as new again.
    SetMasterRows("GachaMaster", "gachaId,gachaType,needItemId,openDate,closeDate,displayOrder\n"
                                 "1,1,0,2023/12/20,2030/01/01,2\n2,6,800,2020/01/01,2030/01/01,1\n");
    // The new opening lies between the two login times, so page 11 has to be confirmed again too.
    CHECK(films() == std::vector{13, 11, 10});
    CHECK(Badges().gacha.Any());
    Badges().gacha.AddConfirmedGachaId(1);
    CHECK_FALSE(Badges().gacha.Any());
    HoldItems({{800, 1}});
    CHECK(Badges().gacha.Any());

    CHECK_FALSE(Badges().daily_quest.Any());
    PlayerData().quest_status = {{1, int(QuestTypes::Main), 2, {}}, {2, int(QuestTypes::Daily), 2, {}}};
    CHECK(Badges().daily_quest.Any());
    Badges().daily_quest.AddConfirmed(2);
    CHECK_FALSE(Badges().daily_quest.Any());

    SetMasterRows("StyleMaster", "styleId,characterId\n5,1001\n6,1001\n7,1002\n");
    SetMasterRows("CharacterGalleryMaster", "characterGalleryId,characterId\n1,1001\n2,1002\n");
    PlayerData().style = {StyleParameter(7, 0), StyleParameter(5, 0), StyleParameter(6, 0)};
    // Styles 5 and 6 share character 1001, who is listed once. The order follows the player's
    // styles, not the ids.
    CHECK(Badges().gallery.GetUnconfirmedCharacterIdList() == std::vector{1002, 1001});
    Badges().gallery.character_id_list = {1002, 1001};
    CHECK_FALSE(Badges().gallery.Any());

    // Confirming the same gacha again doesn't write the save file.
    DataFolder::Delete("sv_save");
    Badges().gacha.AddConfirmedGachaId(1);
    CHECK_FALSE(SaveDataManager::instance()->IsExistsSaveData());
    // A new id does write the file, and Load reads it back, so the list checked below comes from
    // the save.
    Badges().quest_list.AddConfirmed(3);
    SaveDataManager::instance()->Load();
    CHECK(Badges().quest_list.quest_id_list == std::vector{3});
}

TEST_CASE("the exchange shop has a badge when the player can afford an available offer") {
    Game game;
    NewPlayer(game);
    game.Run(MissionBadgeInfo::ConnectMissionListAPI(0));
    CHECK(MissionBadgeInfo::GetBadgeInfo().first == PlayerData().challenge_parameter.IsReceive());
    CHECK(game.Run(BadgeInfo::ConnectBadgeAPI()).present >= 0);

    SetMasterRows("ShopTypeMaster", "shopTypeID,shopType\n1,4\n");
    auto offer = [&](const char* goods, int remaining) {
        SetMasterRows(
            "ShopItemMaster",
            fmt::format("shopItemID,shopTypeID,needItemType,needItemID,needItemNum,openConditionID\n{}\n",
                        goods));
        ClientAPI::ResponseShopListData reply;
        reply.code = "0";
        reply.masterVersion = game.server.Master().version;
        reply.resourceVersion = game.server.api.resourceVersion;
        // Item 99 has no row in ShopItemMaster and can't be counted, so the answer depends on item
        // 30.
        reply.shopInfoList = {{.type = 1},
                              {.type = 5,
                               .shopList = {{.shopItemId = 99, .remainCount = 1},
                                            {.shopItemId = 30, .remainCount = remaining}}}};
        game.server.api.InjectFault({.path = "/shop/list", .body = ToJson(reply)});
        return game.Run(ShopBadgeInfo::CanExchange());
    };
    PlayerData().quest_status = {{8, int(QuestTypes::Main), int(QuestStatusType::Clear), {}},
                                 {9, int(QuestTypes::Main), int(QuestStatusType::InProgress), {}}};
    HoldItems({{800, 5}});
    // The player holds five of item 800 and has cleared quest 8 but not quest 9. A remaining count
    // of -1 still allows the exchange, while 0 doesn't. The last offer names a shop type that
    // isn't in the table.
    CHECK(offer("30,1,1,800,5,8", 1) == 1);
    CHECK(offer("30,1,1,800,5,8", -1) == 1);
    CHECK(offer("30,1,1,800,5,8", 0) == 0);
    CHECK(offer("30,1,1,800,6,8", 1) == 0);
    CHECK(offer("30,1,1,800,5,9", 1) == 0);
    CHECK(offer("30,2,1,800,5,8", 1) == 0);
}

TEST_CASE("every ten minutes the game asks the news site whether to show the news badge") {
    Game game;
    auto news = [&](const char* page) {
        game.server.SetFile("/site/info/", page);
        return game.Run(InfoBadgeInfo::HasNews());
    };
    CHECK(news("{\"new_flg\":1,\"id\":2}"));
    // The site's earlier reply is still used, as ten minutes haven't passed.
    CHECK(news("{\"new_flg\":0}"));
    // Makes the next question go to the site although the ten minutes aren't over. It works for
    // one question, so the second one below gets the kept reply again.
    InfoBadgeInfo::SetCompulsion();
    CHECK_FALSE(news("{\"new_flg\":0}"));
    CHECK_FALSE(news("{\"new_flg\":1}"));
    game.engine.Step(601);
    CHECK(news("{\"new_flg\":1}"));

    auto made = game.Run(LoadAsset<Template>("UI/Common/BadgeButton").WhenLoaded());
    auto& button = made->Instantiate(Game::Find<Canvas>()->object()).GetRequired<BadgeButton>();
    // Turned off first, so that a visible badge can only come from SetBadge, which goes by the
    // last reply.
    button.SetActiveBadges(false);
    InfoBadgeInfo::SetBadge(&button);
    CHECK(button._badges.at(0)->object().ActiveSelf());
    // None of these pages counts as news, not even 10, which merely begins with a 1. Without
    // SetCompulsion the kept reply would answer for each page.
    for (const char* page : {"{\"new_flg\":10}", "nothing", "\"new_flg\"", ""}) {
        InfoBadgeInfo::SetCompulsion();
        CHECK_FALSE(news(page));
    }
    // The page itself says 1, so the false answer comes from the injected fault.
    game.server.api.InjectFault({.path = "/site/info", .cut = 0});
    InfoBadgeInfo::SetCompulsion();
    CHECK_FALSE(news("{\"new_flg\":1}"));
}
