/*
 * Plays frames of the free field and checks which characters and talks the generators bring into
 * it, what the characters say, and how the player's character reacts. Each test starts a
 * `Meeting`, replaces master rows if it needs its own, and then puts down places or creates an NPC
 * directly. The rows come first, as the characters and messages are drawn from them. The results
 * are read from the object manager, the HUD and the logged errors.
 */
#include "engine/physics/Physics.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/free/FreeNPCGenerator.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/free/FreeTalkGenerator.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

// The fixed date and random seed make each run choose the same characters, as the choice is a
// weighted draw among rows that can expire.
struct Meeting : FieldGame {
    Meeting() {

        SetFixedGameTime(FromJapanTime({2026, 6, 1}));
        Temp().freemode_npc_random_seed = 5;
        GameDataAccessor::instance()->system->tutorial.push_back(214004);
    }
    // The group is given as a pointer to member because the two generators name that field
    // differently. The scene owns the object afterwards, so the returned reference is valid until
    // the object is removed.
    template <class Generator> Generator& Place(int Generator::* group_id, int group, glm::vec3 position) {
        auto made = Make<SceneObject>("Place");
        made->transform.SetPosition(position);
        auto& near = made->Add<SphereCollider>();
        near.trigger = true;
        near.radius = 20;
        auto& generator = made->Add<Generator>();
        generator.*group_id = group;
        Scene::FindOpen("Field")->Add(std::move(made));
        return generator;
    }
    FreeNPCGenerator& Place(int group, glm::vec3 position) {
        return Place(&FreeNPCGenerator::freeNpcGroupId, group, position);
    }
    void GoTo(glm::vec3 position, int frames = 2) {
        hud.GetPlayerController()->GetOwner()->SetPos(position);
        Play(frames);
    }
    std::vector<int> Met() const {
        auto ids = objects.GetSpawnCharaIds();
        std::ranges::sort(ids);
        return ids;
    }
    std::string Offered() const { return hud.buttons->attack_button_text->text; }
};

}

TEST_CASE("when the player returns to a place, the same characters appear again, without duplicates") {
    Meeting game;
    LoggedErrors errors;
    // Seen from the origin, the farthest place is sqrt(81 + 64), about 12 metres, away. That is
    // within the trigger radius of 20, so all four places compete for the characters.
    for (float x : {-6.0f, 0.0f, 6.0f, 9.0f})
        game.Place(1, {x, 0, 8});
    game.Play(120);
    // The group has three characters, and the player controls one of them. So only two characters appear, and
    // two of the four places stay empty.
    const std::vector<int> everybody = {201, 301};
    CHECK(game.Met() == everybody);
    const auto first = FindAll<FreeNPCGenerator>().at(0);
    const int id = first->Generated_Object()->field_object_parameter->id;
    game.GoTo({0, 0, 100}, 5);
    CHECK(game.Met().empty());
    CHECK_FALSE(first->Generated_Object());
    game.GoTo({0, 0, 0}, 120);
    CHECK(game.Met() == everybody);
    CHECK(first->Generated_Object()->field_object_parameter->id == id);
    CHECK(errors.texts.empty());
}

TEST_CASE("the character who leads the party doesn't also appear as an NPC in the field") {
    Meeting game;
    const BattleParameter* first = game.hud.battle_parameter();
    REQUIRE(game.PlayUntil([&] {
        game.hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
        return game.hud.battle_parameter() != first && !ControlledCharacter::IsChanging();
    }));
    const int himself = game.hud.battle_parameter()->another_character_master_data->another_character_id;
    // The leader has nine tenths of the weight here, and 99 hundredths in the talk table below. If
    // the leader weren't excluded, a draw would nearly always pick him, and the checks would fail.
    SetMasterRows("FreeNpcGroupMaster",
                  fmt::format("freeNpcGroupId,weight,characterId\n7,9,{}\n7,1,101\n", himself));
    SetMasterRows("FreeTalkTableMaster",
                  fmt::format("freeTalkGroupId,weight,talkId,openMissionId,charaId1,charaId2,charaId3\n"
                              "7,99,81001,0,508,{},0\n7,1,81007,0,506,0,0\n",
                              himself));
    game.Place(7, {0, 0, 8});
    game.Place(&FreeTalkGenerator::freeTalkTableId, 7, {4, 0, 8});
    game.Play(60);
    CHECK(game.Met() == std::vector{101});
    // The talk 81001 must be dropped as a whole because the leader is its second speaker. Its
    // first speaker, 508, must not appear alone either.
    CHECK(game.objects.GetSpawnTalkCharaIds() == std::vector{506});
}

TEST_CASE("a character appears in the field only if the character has a message for the current date") {
    Meeting game;
    struct Case {
        const char *until, *error;
    };
    // The fixed date is 1 June 2026. The first row is open until 2036, and the second closed in
    // January 2026, so its character has no message left.
    for (auto [until, error] :
         {Case{"2036-01-01 00:00:00", ""}, {"2026-01-02 00:00:00", "該当のメッセージが見つかりません:201"}}) {
        SetMasterRows("FreeNpcGroupMaster", "freeNpcGroupId,weight,characterId\n7,1,201\n");
        SetMasterRows("FreeNpcSeamlessGroupMaster",
                      fmt::format("characterId,freeNpcMessageId,weight,seamlessFieldMessageGroup1Id,openDate,"
                                  "closeDate\n201,1,1,80001_1,2026-01-01 00:00:00,{}\n",
                                  until));
        LoggedErrors errors;
        FreeNPCGenerator& place = game.Place(7, {0, 0, 8});
        game.Play(60);
        CHECK(fmt::format("{}", fmt::join(errors.texts, "\n")) == error);
        CHECK(bool(place.Generated_Object()) == !*error);
        game.objects.DeleteObject(place.Generated_Object(), 201, ObjectGroup::Neutral);
        SceneObject::Remove(&place.object());
        game.Play(2);
    }
}

TEST_CASE("an NPC's message type decides whether the NPC repeats all messages or only the final message") {
    Meeting game;
    GameDataAccessor::instance()->game->party.at(0)->style_id = 1001;
    SetMasterRows("FreeNpcSpecifiedStyleMaster",
                  "freeNpcMessageId,styleId,seamlessFieldMessageGroup1Id,seamlessFieldMessageGroup3Id\n"
                  "1,1001,x,y\n");
    struct Case {
        int type;
        const char *talks, *own;
    };
    // The rows name the message groups 1 and 3, so the talks go from a directly to c. Type 0 then
    // stays at c, and type 1 starts again at a. The style's own row gives x and y in the same
    // rhythm.
    for (auto [type, talks, own] : {Case{0, "acccc", "xyyyy"}, {1, "acaca", "xyxyx"}}) {
        SetMasterRows("FreeNpcSeamlessGroupMaster",
                      fmt::format("characterId,freeNpcMessageId,messageType,seamlessFieldMessageGroup1Id,"
                                  "seamlessFieldMessageGroup3Id,openDate,closeDate\n"
                                  "101,1,{},a,c,2026-01-01 00:00:00,2036-01-01 00:00:00\n",
                                  type));
        const auto npc = game.Run(game.objects.CreateObject<FreeNpcObject>(
            std::make_shared<const FieldObjectParameter>(FieldObjectType::FreeNPC, "", 1),
            ObjectGroup::Neutral));
        std::string said, said_to_own;
        for (int talk = 0; talk < 5; ++talk) {
            said += npc->GetGroupId();
            said_to_own += npc->GetSpecifiedGroupId(1001);
        }
        CHECK(said == talks);
        CHECK(said_to_own == own);
    }
}

TEST_CASE("the head of the player's character turns towards an NPC that appears nearby") {
    Meeting game;
    const auto leader = game.hud.GetPlayerController()->GetOwner();
    const SceneObject& head = *leader->object().Find("jnt_head");
    // The sideways part of the head's direction: 0 if the head looks straight ahead, and 1 if it
    // looks to the right.
    const auto aside = [&] { return glm::dot(head.transform.Forward(), leader->transform().Right()); };
    game.Play(30);
    const float ahead = aside();
    game.Place(3, leader->transform().ToWorld({1.6f, 0, 1.6f}));
    // The NPC stands 45 degrees to the right, where a full turn would give about 0.71. A rise of
    // 0.2 proves the turn without needing all of it.
    CHECK(game.PlayUntil([&] { return aside() > ahead + 0.2f; }, 3));
}

TEST_CASE("characters speak when the player comes near, and stop when the player leaves") {
    Meeting game;
    LoggedErrors errors(LogLevel::Warning);
    const auto& place = game.Place(3, {0, 0, 8});
    game.Play(120);
    const auto npc = place.Generated_Object();
    REQUIRE(npc);
    const auto shown = [] { return FindAll<SeamlessFieldMessage>().size(); };
    // No speech balloon remains, however soon the player leaves.
    for (int frames = 1; frames < 12; ++frames) {
        // One metre from the place, then six. The stay grows from 1 to 11 frames, so the player
        // leaves at a different moment each time.
        game.GoTo({0, 0, 7}, frames);
        game.GoTo({0, 0, 2}, 12);
        CHECK_MESSAGE(shown() == 0, "after ", frames, " frames");
        CHECK(game.Offered() == "");
    }
    game.GoTo({0, 0, 7}, 30);
    CHECK(shown() == 1);
    const std::string idle = npc->GetSeamlessFieldMessage()->_message->text;
    CHECK(idle != "");
    CHECK(game.Offered() != "");

    game.events.Reaction(ButtonActionMapping::Check);
    CHECK(game.PlayUntil([&] { return npc->GetSeamlessFieldMessage()->_message->text != idle; }));
    CHECK(game.events.CheckEvent());
    CHECK(game.Offered() == "");

    // The NPC is deleted after its talk has begun. The balloon must go with it, and not even a
    // warning may be logged.
    game.objects.DeleteObject(ObjectGroup::Neutral);
    game.Play(3);
    CHECK(shown() == 0);
    CHECK(game.Offered() == "");
    CHECK(errors.texts.empty());
}
