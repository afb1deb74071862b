#include "game/data/master/ItemRows.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/net/api/PartyAPI.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

PartyStyleParameter& Member(int party, int index) {
    return PlayerData().party.at(size_t(party)).party_style_parameters.at(size_t(index));
}
std::vector<std::string> Marks(int64_t piece) {
    return GameDataAccessor::instance()->GetEquipParameter(piece)->partyUseStatus;
}

// All parties, and which parties use each piece of equipment, as text.
std::string PartyState() {
    std::string text;
    for (auto& party : PlayerData().party) {
        text += party.name + ":";
        for (auto& member : party.party_style_parameters) {
            text += fmt::format(" {} [{}] [{}]", member.style_id, fmt::join(member.equip_instance_ids, " "),
                                fmt::join(member.ability_ids, " "));
            for (auto& costume : member.costume_datas)
                text += fmt::format(" {}{}", costume.costumeId, costume.dress ? "!" : "");
        }
        text += "\n";
    }
    for (auto& piece : PlayerData().equipments)
        text += fmt::format("{} in {}\n", piece.instance_id, fmt::join(piece.partyUseStatus, ","));
    return text;
}

// Gives the player three pieces of equipment, with the instance ids 1 to 3. The third piece is a memory soul.
void GiveEquipment(Game& game, localserver::PlayerAccount& player) {
    UseMasterContent({"EquipMaster", "EquipLevelMaster", "StyleMaster"});
    for (int id : {102001, 102002, 102101})
        player.Give(int(ItemType::Equip), id, 1);
    Refresh(game);
}

// Checks that the game's copy of the parties is the same as the server's.
void CheckKept(Game& game) {
    std::string here = PartyState();
    PlayerData().party.clear();
    Refresh(game);
    CHECK(PartyState() == here);
}

}

TEST_CASE("parties can be selected, named, filled and equipped, and are stored by the server") {
    Game game;
    auto& player = NewPlayer(game);
    GiveEquipment(game, player);
    REQUIRE(PlayerData().party.size() == 10);
    int first = Member(0, 0).style_id, second = Member(0, 1).style_id;

    // A party without members can't be selected.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<PartySelectAPI>(3), ""));
    CHECK(PlayerData().user.party_index == 0);
    REQUIRE(Call(game, NewRequest<PartyChangeNameAPI>(3, "夜の部")));
    CHECK(PlayerData().party[3].name == "夜の部");
    REQUIRE(Call(game,
                 NewRequest<PartyChangeMemberAPI>(3, std::vector<PartyIndexData>{{1, first}, {2, second}})));
    CHECK(Member(3, 1).style_id == first);
    REQUIRE(Call(game, NewRequest<PartySelectAPI>(3)));
    CHECK(PlayerData().user.party_index == 3);

    // Slots 6 and 7 are for memory souls. The request counts these slots separately, so slot 7 becomes memory
    // slot 2.
    auto dress =
        NewRequest<PartyChangeEquipAPI>(3, first, std::vector<StyleEquipData>{{1, 1}, {5, 2}, {7, 3}});
    CHECK(dress->requestParam().memoryEquipList[0].slotNum == 2);
    REQUIRE(Call(game, dress));
    CHECK(Member(3, 1).equip_instance_ids == std::vector<int64_t>{1, 0, 0, 0, 2, 0, 3});
    CHECK(Marks(3) == std::vector<std::string>{"3"});
    // Giving a piece of equipment to another member of the party takes it from the member who had it.
    REQUIRE(Call(game, NewRequest<PartyChangeEquipAPI>(3, second, std::vector<StyleEquipData>{{2, 1}})));
    CHECK(Member(3, 1).equip_instance_ids[0] == 0);
    CHECK(Marks(1) == std::vector<std::string>{"3"});

    using Costumes = std::vector<UserInfo::CostumeData>;
    REQUIRE(Call(game, NewRequest<PartyChangeCostumeAPI>(3, first, Costumes{{9001, true}, {9004, true}},
                                                         std::vector<int>{})));
    REQUIRE(Call(
        game, NewRequest<PartyChangeCostumeAPI>(3, first, Costumes{{9004, false}}, std::vector<int>{9001})));
    REQUIRE(Member(3, 1).costume_datas.size() == 1);
    CHECK(Member(3, 1).costume_datas[0].costumeId == 9004);
    CHECK_FALSE(Member(3, 1).costume_datas[0].dress);
    REQUIRE(Call(game, NewRequest<PartyChangeSkillAPI>(3, first, std::vector<int>{10018, 10019})));
    CHECK(Member(3, 1).ability_ids == std::vector<int>{10018, 10019});
    CheckKept(game);

    // Putting a member into a slot of the party removes the member's equipment, costumes and abilities, even
    // if the member was already in that slot.
    REQUIRE(Call(game, NewRequest<PartyChangeMemberAPI>(3, std::vector<PartyIndexData>{{1, first}})));
    CHECK(Member(3, 1).equip_instance_ids == std::vector<int64_t>(7));
    CHECK(Member(3, 1).costume_datas.empty());
    CHECK(Member(3, 1).ability_ids.empty());
    CHECK(Marks(3).empty());
    CHECK(Marks(1) == std::vector<std::string>{"3"});
    CheckKept(game);
}

TEST_CASE("editing a party changes only the members that the request lists") {
    Game game;
    auto& player = NewPlayer(game);
    GiveEquipment(game, player);
    int first = Member(0, 0).style_id, second = Member(0, 1).style_id;
    UserInfo::PartyDetailData worn{.partyIndex = 0,
                                   .styleId = second,
                                   .slot1EquipInsId = 1,
                                   .memorySlot2EquipInsId = 3,
                                   .passiveSkillIdList = {7}};
    REQUIRE(Call(game, NewRequest<PartyEditAPI>(
                           std::vector<UserInfo::PartyData>{{0, "朝", {worn}}, {2, "昼", {worn}}})));
    CHECK(PlayerData().party[0].name == "朝");
    CHECK(Member(0, 0).style_id == second);
    // Slot 1 wasn't in the edit, so it keeps its member.
    CHECK(Member(0, 1).style_id == second);
    CHECK(Marks(1) == std::vector<std::string>{"0", "2"});
    CheckKept(game);

    auto& coopMember = GameDataAccessor::instance()->temp->multicoop_style_data;
    coopMember = {.styleId = first, .slot1EquipInsId = 3, .slot2EquipInsId = 1};

    // `partyUseStatus` lists the parties that use equipment 1. EquipmentRemoveAllAPI must empty the list, and
    // log a warning for each entry that it doesn't support ("207" and "none").
    std::vector<std::string> warnings;
    int listener = log::AddListener([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Warning) warnings.emplace_back(text);
    });
    auto& marks = GameDataAccessor::instance()->GetEquipParameter(1)->partyUseStatus;
    marks.insert(marks.end(), {"105", "207", "300", "none"});
    REQUIRE(Call(game, NewRequest<EquipmentRemoveAllAPI>(std::vector<int64_t>{99, 1})));
    log::RemoveListener(listener);
    CHECK(warnings == std::vector<std::string>{"not support EquipPatyUseStatusType = 200",
                                               "none is no valid party mark of a piece of equipment"});
    CHECK(Marks(1).empty());
    CHECK(Member(0, 0).equip_instance_ids == std::vector<int64_t>{0, 0, 0, 0, 0, 0, 3});
    CHECK(Member(2, 0).equip_instance_ids == Member(0, 0).equip_instance_ids);
    CHECK(EquipmentOf(coopMember) == std::vector<int64_t>{3, 0, 0, 0, 0, 0, 0});
    CheckKept(game);

    // The server refuses a style that the player doesn't have (77), and slots that don't exist. Refused
    // requests don't change the parties.
    std::string before = PartyState();
    CHECK_FALSE(CallWithRawReply(
        game, NewRequest<PartyChangeMemberAPI>(0, std::vector<PartyIndexData>{{0, first}, {1, 77}}), ""));
    CHECK(PartyState() == before);
    using Slots = std::vector<StyleEquipData>;
    for (int slot : {0, 3, INT_MAX, INT_MIN}) {
        CAPTURE(slot);
        CHECK_FALSE(CallWithRawReply(
            game, NewRequest<PartyChangeEquipAPI>(0, second, Slots{}, Slots{{slot, 3}}), ""));
        CHECK(PartyState() == before);
    }
    CheckKept(game);
}

TEST_CASE("after a malformed reply, the player still has all ten parties with all equipment slots") {
    Game game;
    auto& player = NewPlayer(game);
    GiveEquipment(game, player);
    int style = Member(0, 0).style_id;
    auto dress = [&] {
        return NewRequest<PartyChangeEquipAPI>(0, style, std::vector<StyleEquipData>{{1, 1}, {6, 3}});
    };
    auto reply = Call(game, dress());
    REQUIRE(reply);
    CheckMalformedReplies(game, ToJson(*reply), dress, PartyState, [] {
        CHECK(PlayerData().party.size() == 10);
        for (auto& party : PlayerData().party)
            for (auto& member : party.party_style_parameters)
                CHECK(member.equip_instance_ids.size() == 7);
    });
}
