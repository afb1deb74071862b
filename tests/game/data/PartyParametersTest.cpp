/*
 * Checks how a player's party slot turns into the parameters of a party member.
 * CreateLocalUserParameter resolves the slot's style, equipment instances and passive skills
 * against the master rows and the player's own state; the result is then converted to its network
 * form, from which another object must be built alike. The second test covers the shortening of a
 * co-op member's name.
 */
#include "game/data/MainPartyStyleParameter.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("a party member has the same equipment and abilities on another client") {
    GameState state;
    SetMasterRows("CharacterMaster", "characterId\n1\n");
    SetMasterRows("AnotherCharacterMaster", "anotherCharacterId,characterId\n1001,1\n");
    SetMasterRows("StyleMaster", "styleId,characterId,skillSetId\n9,1001,4\n");
    SetMasterRows("SkillSetMaster", "skillSetId,skillId,skillType\n4,41,2\n4,42,2\n");
    state.System().character = {{.character_id = 1, .abilities = {{41, 3}, {50, 2}}}};
    state.System().equipments = {
        {.instance_id = 11, .equip_id = 5, .level = 7, .extra_ability_release_num = 2},
        {.instance_id = 14, .equip_id = 6, .level = 1}};
    PartyStyleParameter slot;
    // Instance 404 isn't among the player's equipments, so it is skipped: instances 14 and 11 give
    // two entries, the first with equip id 6.
    slot.Set({.styleId = 9,
              .slot1EquipInsId = 14,
              .slot2EquipInsId = 404,
              .memorySlot2EquipInsId = 11,
              .passiveSkillIdList = {50, 0, 51},
              .costumeList = {{.costumeId = 70, .dress = true}}});

    MainPartyStyleParameter own;
    // The second pass shows that the call replaces the lists. Appending would give 4 equipments
    // and 6 abilities.
    for (int again = 0; again < 2; ++again) {
        REQUIRE(own.CreateLocalUserParameter(slot));
        REQUIRE(own.equip_parameter.size() == 2);
        CHECK(own.equip_parameter[0].equip_id == 6);
        REQUIRE(own.ability_ids.size() == 3);
        CHECK(own.ability_ids[1].skill_id == 50);
        CHECK(own.ability_ids[2].skill_id == 2066001);
    }
    auto sent = NetworkPlayerObject::NetworkCharacterParameter(own);
    sent.user_id = "peer";
    MainPartyStyleParameter peer;
    REQUIRE(peer.CreateLocalUserParameter(sent));
    CHECK(peer.user_id == "peer");
    CHECK(peer.costume_datas.at(0).costumeId == 70);
    CHECK(peer.equip_parameter.at(1).extra_ability_level == 2);
    CHECK(peer.ability_ids.size() == 3);

    // No StyleMaster row has id 8, so creation fails. This overload of Set leaves seven instance
    // ids of 0.
    slot.Set(8);
    CHECK_FALSE(own.CreateLocalUserParameter(slot));
    CHECK(slot.equip_instance_ids == std::vector<int64_t>(7));
}

TEST_CASE("a co-op member's name of more than eight characters ends with an ellipsis") {
    GameState state;
    SetMasterRows("StyleMaster", "styleId,characterId\n9,1001\n");
    // Names are counted in characters, not bytes: eight stay whole, and a longer name keeps its
    // first seven, spaces included, before the ellipsis.
    for (const auto& [name, shown] : {std::pair("さくら町の一番星", "さくら町の一番星"),
                                      {"さくら町の一番星ハル", "さくら町の一番…"},
                                      {"Hanako 123", "Hanako …"},
                                      {"🐼🐼ハル🐼🐼🐼🐼🐼", "🐼🐼ハル🐼🐼🐼…"}}) {
        const auto member =
            NetworkPlayerObject::NetworkCharacterParameter::Create({.userName = name, .styleId = 9});
        CHECK(member.user_name == shown);
    }
}
