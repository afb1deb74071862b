/*
 * Steps a crowd of pedestrians frame by frame and checks where they stand, how they walk and when
 * they vanish. The first test uses named fields through `Street`; the others use `Plain`, a bare
 * ground with its own small data tables. The tables must be set before the crowd gets its group,
 * and the route must be known before frames are played. Results are read back through `PassersBy`,
 * or through the crowd's object list where pedestrians who aren't passing by count too.
 */
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "game/data/SettingParameters.h"
#include "game/field/free/BackgroundModelObject.h"
#include "game/platform/GameDefine.h"
#include "tests/support/Street.h"

using namespace solvane;

namespace {

using State = BackgroundNpcObject::AlphaState;

glm::vec3 PlaceOf(const Ref<BackgroundNpcObject>& npc) { return npc->transform().Position(); }
Ref<BackgroundModelObject> ModelOf(const Ref<BackgroundNpcObject>& npc) {
    return npc->object().GetInChildren<BackgroundModelObject>(true);
}
// The pedestrian must already have a model with at least one renderer. A renderer on which no
// `_Alpha` was set counts as 1.
float OpacityOf(const Ref<BackgroundNpcObject>& npc) {
    return ModelOf(npc)->GetRenderer().at(0)->properties->GetFloat("_Alpha", 1);
}

// A plain for pedestrians, who walk along a route or stand at given places.
struct Plain : Street {
    explicit Plain(int people) : Street("") {
        SceneObject& ground = scene.Add("Ground");
        ground.layer = Layers::Number(GameDefine::BG_LAYER);
        // The box is 1 high and centred at y = -0.5, so its top lies at y = 0, where the tests
        // expect the pedestrians' feet.
        ground.transform.SetPosition({0, -0.5f, 0});
        ground.Add<BoxCollider>().size = {400, 1, 400};
        SetMasterRows("BackgroundNpcMaster", "backgroundNpcGroupId,npcAddressable\n"
                                             "1,Npc/men_01\n1,Npc/women_01\n2,Npc/women_02\n3,Npc/nobody\n");
        SetPeople(people);
        crowd.length_alpha_radius = 1;
        crowd.route_restart_frame = 3;
    }
    // Sets the maximum number of pedestrians per group.
    void SetPeople(int count) {
        SetMasterRows(
            "BackgroundNpcGroupMaster",
            fmt::format("backgroundNpcId,backgroundNpcGroupId,backgroundNpcMax\n1,1,{0}\n2,2,{0}\n3,3,{0}\n",
                        count));
    }
    // Without `routes`, the only route lies at x = 150 to 160, so walkers stay away from the
    // stands under test. The 60 frames last one second at the default frame length, and two
    // seconds at 1/30.
    void Begin(std::vector<FieldEvent::MobStand> stands, std::vector<RoutePoint> routes = {far_away}) {
        crowd.SetNpcAddressablesList(1);
        crowd.SetRoutePoint(std::move(routes), stands);
        Frames(60);
    }
    void Frames(int count) {
        for (; count > 0; --count)
            engine.Step(frameSeconds);
    }
    // The length of a frame in seconds.
    double frameSeconds = 1.0 / 60;
    std::string Looks() const {
        std::vector<std::string> names;
        // Includes pedestrians who are too far away for `PassersBy`, and leaves out those without
        // a model.
        for (const auto& npc : crowd.GetObjectList())
            if (const auto model = ModelOf(npc)) names.push_back(model->object().name);
        return fmt::format("{}", fmt::join(names, " "));
    }
    inline static const RoutePoint far_away = {{{150, 0, 0}, {160, 0, 0}}};
};

}

TEST_CASE("pedestrians don't walk into walls or into each other") {
    for (const char* field : {"Field/Sakuramachi", "Field/Harbour", "Field/School"}) {
        CAPTURE(field);
        LoggedErrors errors;
        Street street(field);
        const uint32_t walls = Layers::Mask({GameDefine::WAll_01_LAYER, GameDefine::WAll_02_LAYER});
        // A pedestrian at a fixed place (CheckStand) may sit on a bench, so check above the bench. Ignore the
        // border around the field, because pedestrians may walk through it.
        const auto is_in_wall = [&](const Ref<BackgroundNpcObject>& npc) {
            // The sphere covers heights from 0.25 to 0.55 for a walker, and from 1.15 to 1.45 at a
            // fixed place.
            const glm::vec3 place = PlaceOf(npc) + glm::vec3(0, npc->CheckStand() ? 1.3f : 0.4f, 0);
            return std::ranges::any_of(Physics::OverlapSphere(place, 0.15f, walls),
                                       [](const auto& wall) { return wall->object().name != "Border"; });
        };
        int met = 0, most = 0;
        // A set, because a pedestrian who stays in a bad place is found again each second.
        // Rounding to 0.1 makes these reports equal.
        std::set<std::string> faults;
        for (int second = 0; second < 90; ++second) {
            street.Play(1);
            const auto people = street.PassersBy();
            most = std::max(most, int(people.size()));
            for (size_t i = 0; i < people.size(); ++i) {
                const glm::vec3 place = PlaceOf(people[i]);
                const auto name = [&] { return fmt::format("{:.1f}, {:.1f}", place.x, place.z); };
                if (std::abs(place.y) > 0.02f) faults.insert(fmt::format("{}: not on the ground", name()));
                if (people[i]->GetState() == State::Opacity && is_in_wall(people[i]))
                    faults.insert(fmt::format("{}: in a wall", name()));
                // Compares each pair once per second. Two pedestrians who overlap for three
                // seconds add 3 to `met`, which is the most that a field may reach.
                for (size_t j = 0; j < i; ++j)
                    if (glm::distance(place, PlaceOf(people[j])) < 0.4f) ++met;
            }
        }
        CHECK(fmt::format("{}", fmt::join(faults, "\n")) == "");
        CHECK(met <= 3);
        // On an empty street the checks above would pass without testing anything.
        CHECK(most >= 12);
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("pedestrians appear at free places near the player, and disappear when the player is far away") {
    Plain plain(3);
    plain.Begin({{{3, 0, 0}, 90, "Talk"}, {{80, 0, 0}, 0, ""}, {{5, 0.4f, 0}, 0, "Dance"}});
    const auto people = plain.PassersBy();
    REQUIRE(people.size() == 2);
    CHECK(PlaceOf(people[0]) == glm::vec3(3, 0, 0));
    CHECK(people[0]->transform().Forward().x > 0.99f);
    CHECK(ModelOf(people[0])->simple_animation->GetState().name == "Talk");
    CHECK(std::abs(PlaceOf(people[1]).y) < 0.01f);
    CHECK(ModelOf(people[1])->simple_animation->GetState().name == "Wait");
    CHECK(plain.Looks() == "men_01 women_01 men_01");

    // A pedestrian beside the player becomes transparent.
    plain.player.transform.SetPosition({3, 0, 1.5f});
    plain.Frames(60);
    // The player is 1.5 away from the first pedestrian but 2.5 from the second at (5, 0, 0), so
    // only the first one fades.
    CHECK(OpacityOf(people[0]) == doctest::Approx(0.5f));
    CHECK(OpacityOf(people[1]) == doctest::Approx(1));

    // From x = 53, the first stand is 50 away, the second 48 and the one at x = 80 only 27. After
    // two frames the first pedestrian is in the state `Out` but may still be in use, so
    // `CheckUsed` is tested 60 frames later.
    plain.player.transform.SetPosition({53, 0, 0});
    plain.Frames(2);
    CHECK(people[0]->GetState() == State::Out);
    CHECK(people[1]->GetState() == State::Opacity);
    plain.Frames(60);
    CHECK_FALSE(people[0]->CheckUsed());
    // The first pedestrian has disappeared, the second is still there, and the third has appeared at x = 80.
    CHECK(plain.PassersBy().size() == 2);

    // A battle removes the pedestrians. Afterwards, pedestrians appear at the free places again.
    plain.crowd.SetCreateEnables(false);
    // Creation is already off here. Otherwise the free places could fill again during the next
    // five frames.
    plain.crowd.DissembleObject();
    plain.Frames(5);
    CHECK(plain.PassersBy().empty());
    plain.crowd.SetCreateEnables(true);
    plain.Frames(5);
    CHECK(plain.PassersBy().size() == 2);
}

TEST_CASE("pedestrians walk to the end of their route and keep a distance from each other") {
    Plain plain(3);
    SUBCASE("at the default frame rate") {}
    SUBCASE("at 30 frames per second") { plain.frameSeconds = 1.0 / 30; }
    // The route is 6 + 6 = 12 long, with a right angle at (4, 0, 6). At a speed of about 1 per
    // second it takes some 12 seconds, well within the 1200 frames below (20 or 40 seconds).
    plain.Begin({}, {{{{4, 0, 0}, {4, 0, 6}, {10, 0, 6}}, 0.9f}});
    const auto walker = plain.PassersBy().at(0);
    const Transform& model = ModelOf(walker)->transform();
    float longest = 0, sharpest = 0;
    for (int frame = 0; frame < 1200 && walker->CheckUsed(); ++frame) {
        const glm::vec3 before = PlaceOf(walker), faced = model.Forward();
        plain.Frames(1);
        if (!walker->CheckUsed()) break;
        const float way = glm::length((PlaceOf(walker) - before) * glm::vec3(1, 0, 1));
        longest = std::max(longest, way);
        sharpest = std::max(sharpest, glm::distance(faced, model.Forward()));
        CHECK(way > 0);
        const auto people = plain.PassersBy();
        for (const auto& other : people)
            if (other != walker) CHECK(glm::distance(PlaceOf(other), PlaceOf(walker)) > 0.7f);
    }
    CHECK_FALSE(walker->CheckUsed());
    CHECK(PlaceOf(walker).x > 9);
    // The pedestrian turns gradually at the corner.
    CHECK(sharpest > 0);
    // For small turns, the distance between two unit vectors is close to the angle in radians. The
    // limit is 5 degrees per frame at 60 frames per second, and 10 degrees at 30.
    CHECK(glm::degrees(sharpest) < 300 * plain.frameSeconds);
    // doctest multiplies epsilon by 1 plus the larger value, so the speed may differ from 1 by
    // about 0.1.
    CHECK(longest / plain.frameSeconds == doctest::Approx(1).epsilon(0.05));
    CHECK(plain.PassersBy().size() == 2);
}

TEST_CASE("if the field changes while pedestrians are loading, only the new field's pedestrians appear") {
    for (int frames : {0, 1, 3, 7, 9, 30}) {
        CAPTURE(frames);
        LoggedErrors errors;
        Plain plain(6);
        plain.crowd.SetNpcAddressablesList(1);
        plain.crowd.SetRoutePoint({Plain::far_away}, std::vector<FieldEvent::MobStand>());
        plain.Frames(frames);
        // The groups differ in number and in template names, so a pedestrian left over from group
        // 1 would show in `Looks`.
        plain.SetPeople(2);
        plain.crowd.SetNpcAddressablesList(2);
        plain.Frames(60);
        CHECK(plain.Looks() == "women_02 women_02");
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("the number of pedestrians is read from a data table, and is reduced at low graphics quality") {
    struct Case {
        int quality, group, size;
    };
    // The table allows 24 pedestrians per group, which quality 0 lowers to 20. Group 9 has no row
    // and gets none. Group 3 still gets its 24 objects, though they have no model to show.
    for (auto [quality, group, size] : {Case{1, 1, 24}, {0, 1, 20}, {1, 9, 0}, {1, 3, 24}}) {
        CAPTURE(group);
        Plain plain(24);
        plain.System().graphics_data.quality = quality;
        LoggedErrors errors;
        plain.crowd.SetNpcAddressablesList(group);
        plain.crowd.SetRoutePoint({{{{2, 0, 0}, {9, 0, 0}}}}, std::vector<FieldEvent::MobStand>());
        plain.Frames(90);
        CHECK(int(plain.crowd.GetObjectList().size()) == size);
        // Only group 1 has visible pedestrians. The template of group 3 doesn't exist, and there is no
        // group 9. Both cases log an error.
        CHECK(plain.PassersBy().empty() == (group != 1));
        CHECK(errors.texts.empty() == (group == 1));
    }
}
