/*
 * Opens the authored field scenes and events and checks their geometry, places and characters
 * against the spots in Places.h and the master data. The table `fields` drives the tests that need
 * a field's id or spots, while `fieldScenes` drives the mesh tests, which also cover the arena. A
 * test that opens a scene builds a new GameState first, and the tests that cast physics rays step
 * the engine once before that. The mesh tests turn the scene's renderers into a flat list of
 * triangles in field coordinates, then search it for shapes or pairs that would look wrong.
 */
#include "content/field/Places.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/core/Ranges.h"
#include "engine/navigation/NavMesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"
#include "game/battle/spawn/DynamicObjectGenerator.h"
#include "game/data/GameClock.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/FreeTalkGenerator.h"
#include "game/field/scene/FieldEvent.h"
#include "game/platform/GameDefine.h"
#include "game/world/StaticObjectGenerator.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// A point to check. The name identifies it in a failure's output, and for a row of a master table
// it also carries the row's number, which the first test reads back.
struct Place {
    std::string name;
    glm::vec3 point;
};

// Adds a table's places in this field. `columns` names the table's columns for x, y and z. If the table has
// no column for y (the height), a ray from above finds the ground.
void AddListed(std::vector<Place>& places, const std::string& table, const std::string& field_column,
               int field, const std::array<std::string, 3>& columns) {
    // Cells are text, so the field's id is compared as text as well.
    const auto fields = MasterColumn(table + "." + field_column);
    for (size_t row = 0; row < fields.size(); ++row) {
        if (fields[row] != std::to_string(field)) continue;
        // Runs only for rows of this field. std::stof throws on text that isn't a number, so rows
        // of other fields may leave their coordinates blank.
        const auto cell = [&](int axis) {
            return std::stof(MasterColumn(table + "." + columns[size_t(axis)]).at(row));
        };
        // A point without a height starts at 30, so the ground it is meant to find must lie below
        // that. The ray replaces the whole point, but as it falls straight down, x and z stay as
        // they were in the table.
        glm::vec3 point = {cell(0), columns[1].empty() ? 30 : cell(1), cell(2)};
        if (columns[1].empty()) point = Physics::RayCast(point, {0, -1, 0}).value_or(RayHit()).point;
        places.push_back({fmt::format("{} {}", table, row + 1), point});
    }
}

// The spans only refer to the arrays in Places.h and own nothing. `id` is the number that the
// master tables use for the field.
struct FieldPlaces {
    int id;
    const char *scene, *event;
    std::span<const parts::Spot> starts;
    std::span<const places::Exit> exits;
    std::span<const parts::Spot> talk_spots;
};
// The order matters: a field's id must be its index plus one, because the test of arrivals looks
// up an exit's target as fields[exit.field - 1].
const FieldPlaces fields[] = {
    {1, "Field/Sakuramachi", "Field/SakuramachiEvent", places::town::starts, places::town::exits,
     places::town::talk_spots},
    {2, "Field/Harbour", "Field/HarbourEvent", places::harbour::starts, places::harbour::exits,
     places::harbour::talk_spots},
    {3, "Field/School", "Field/SchoolEvent", places::school::starts, places::school::exits,
     places::school::talk_spots},
};

}

// Collects places from the event's objects, the spots in Places.h and three master tables, then
// asks the navigation mesh about each of them. The event is instantiated into the opened field, so
// its objects and the field's ground share one coordinate system.
TEST_CASE("every enemy, exit and quest place in a field can be reached on foot from the field's entrance") {
    for (const FieldPlaces& field : fields) {
        CAPTURE(field.scene);
        GameState game;
        Scene& scene = Scene::Open(field.scene, AuthoredScene::Find(field.scene));
        scene.Add("Events").Add<EventManager>();
        game.engine.Step();
        SceneObject& event = AuthoredTemplate::Find(field.event)->Instantiate(scene);
        const auto& starts = event.GetRequired<FieldEvent>().start_position_list;
        // Exits and the quest table refer to a start position by its index. If the event and
        // Places.h disagree on the number of positions, the comparisons below mean nothing, so the
        // test stops here.
        REQUIRE(starts.size() == field.starts.size());

        std::vector<Place> all;
        // The start positions must go in first, because the front of this list serves as the
        // entrance below.
        for (const auto& start : starts)
            all.push_back({"start", start->transform().Position()});
        for (const auto& enemies : event.GetAllInChildren<DynamicObjectGenerator>())
            all.push_back(
                {fmt::format("enemies {}", enemies->generated_id), enemies->transform().Position()});
        // Exits and talk spots are flat positions whose y is the field's z. Their height is set to
        // 0, and the check against the navigation mesh compares only x and z.
        for (const places::Exit& exit : field.exits)
            all.push_back({"exit", {exit.spot.place.x, 0, exit.spot.place.y}});
        for (const parts::Spot& talk : field.talk_spots)
            all.push_back({"talk", {talk.place.x, 0, talk.place.y}});
        AddListed(all, "OccurrencesPointMaster", "fieldId", field.id,
                  {"xCoordinate", "yCoordinate", "zCoordinate"});
        AddListed(all, "MapJumpPointMaster", "map2dId", field.id, {"charaPosX", "charaPosY", "charaPosZ"});
        AddListed(all, "QuestStepMaster", "fieldId", field.id, {"markerPosX", "", "markerPosZ"});

        // Each step of a sub quest must begin at the start position from which the way to the step's place is
        // shortest.
        const auto requests = MasterColumn("QuestStepMaster.questId"),
                   begins = MasterColumn("QuestStepMaster.startId");
        for (const Place& place : all) {
            // Turns a name from AddListed back into an index: "QuestStepMaster 5" yields the text
            // " 5", then 5, then row 4. Places from elsewhere get requests.size(), which is out of
            // range, so the next line skips them.
            const size_t row = place.name.starts_with("QuestStepMaster")
                                   ? size_t(std::stoi(place.name.substr(place.name.find(' ')))) - 1
                                   : requests.size();
            // Selects ids of five characters that begin with 2000: 20001 passes, but 2001 and
            // 200012 don't.
            if (row >= requests.size() || !requests[row].starts_with("2000") || requests[row].size() != 5)
                continue;
            CAPTURE(place.name);
            // Measures the way on foot, not the straight line, as a start position behind a wall
            // may look near but be far to walk from.
            const auto length = [&](const auto& start) {
                return NavMesh::FindPath(start->transform().Position(), place.point).Length();
            };
            // The table counts start positions from 0, so the third one is "2". If two ways are
            // equally long, min_element returns the earlier one, and the table must name that one.
            const auto nearest = std::ranges::min_element(starts, {}, length);
            CHECK(begins[row] == std::to_string(nearest - starts.begin()));
        }

        const glm::vec3 entry = all.front().point;
        for (const Place& place : all) {
            CAPTURE(place.name);
            CAPTURE(place.point.x);
            CAPTURE(place.point.z);
            // Nearest may find no point at all, so this must hold before `ground` is dereferenced.
            const auto ground = NavMesh::Nearest(place.point);
            REQUIRE(ground);
            // Nearest can also return a point beside the place. A shift of less than 10 cm shows
            // that the place itself is on walkable ground.
            CHECK(glm::distance(glm::vec2(ground->x, ground->z), glm::vec2(place.point.x, place.point.z)) <
                  0.1f);
            // A place can lie on the mesh and still be cut off from the entrance, so a complete
            // path is required too.
            CHECK(NavMesh::FindPath(entry, place.point).status == NavPath::Status::Complete);
        }
    }
}

TEST_CASE("the quay's bollards block the way") {
    GameState game;
    Scene::Open("Field/Harbour", AuthoredScene::Find("Field/Harbour"));
    game.engine.Step();
    // The ray runs parallel to the z axis from -19 to 41, only 0.3 above zero, so that low
    // obstacles are hit too. RayCastAll is needed because a single ray cast would tell of one
    // bollard at most.
    const auto along = Physics::RayCastAll({13.4f, 0.3f, -19}, {0, 0, 1}, {.length = 60});
    CHECK(along.size() >= 7);
}

TEST_CASE("neighbouring houses don't overlap") {
    for (const FieldPlaces& field : fields) {
        CAPTURE(field.scene);
        GameState game;
        Scene::Open(field.scene, AuthoredScene::Find(field.scene));
        // The box is aligned with the field's axes, so around a house that stands at an angle it
        // is larger than the house. `front` is the direction in which the house faces.
        struct Box {
            glm::vec3 low, high, front;
        };
        std::vector<Box> houses;
        for (const auto& house : FindAll<MeshRenderer>()) {
            if (house->object().name != "House") continue;
            // The box starts inside out, so the first vertex replaces both limits. This works as
            // long as the field's coordinates stay between -1000 and 1000.
            Box box = {glm::vec3(1000), glm::vec3(-1000), house->transform().Forward()};
            for (glm::vec3 corner : house->mesh->Data().vertices) {
                const glm::vec3 place = house->transform().ToWorld(corner);
                box.low = glm::min(box.low, place);
                box.high = glm::max(box.high, place);
            }
            constexpr float touch = 0.01f;
            // A house is compared with those before it and added afterwards, so each pair is
            // checked once and no house meets itself.
            for (const Box& other : houses) {
                // Two houses count as neighbours if their fronts differ by less than about 8
                // degrees, whose cosine is 0.99.
                const bool is_neighbour = glm::dot(other.front, box.front) > 0.99f;
                // The overlap along each axis, negative where there is a gap. Houses from 0 to 10
                // and from 10 to 18 share 0, which passes. If the second began at 9.5, they would
                // share 0.5, and the check would fail unless another axis kept them apart.
                const glm::vec3 common = glm::min(box.high, other.high) - glm::max(box.low, other.low);
                if (is_neighbour) CHECK(glm::any(glm::lessThan(common, glm::vec3(touch))));
            }
            houses.push_back(box);
        }
        // Without this, the test would pass without comparing anything if the objects were no
        // longer named "House".
        CHECK(houses.size() > 10);
    }
}

TEST_CASE("the arena is closed by walls in every direction") {
    GameState game;
    Scene::Open("Field/Arena", AuthoredScene::Find("Field/Arena"));
    game.engine.Step();
    // One ray for each degree around the centre. At a distance of 30, two neighbouring rays are
    // about 0.5 apart, so a wider gap in a wall can't slip between them.
    for (int direction = 0; direction < 360; ++direction) {
        CAPTURE(direction);
        // Check at a height of 5 m, above the lamps.
        const glm::vec3 way = FromDegrees({0, float(direction), 0}) * glm::vec3(0, 0, 1);
        // The mask limits the ray to the wall layer, so another object in the way can't hide a
        // missing wall.
        CHECK(Physics::RayCast({0, 5, 0}, way, {.layers = Layers::Mask({GameDefine::WAll_01_LAYER})}));
    }
}

TEST_CASE("quests and chats don't add a second copy of a character who lives in the field") {
    const auto quests = MasterColumn("QuestStepMaster.questId"),
               step_fields = MasterColumn("QuestStepMaster.fieldId"),
               steps = MasterColumn("QuestStepMaster.addressableName"),
               requests = MasterColumn("SubQuestMaster.subQuestId"),
               groups = MasterColumn("FreeTalkTableMaster.freeTalkGroupId");
    const std::array talkers = {MasterColumn("FreeTalkTableMaster.charaId1"),
                                MasterColumn("FreeTalkTableMaster.charaId2"),
                                MasterColumn("FreeTalkTableMaster.charaId3")};
    for (const FieldPlaces& field : fields) {
        CAPTURE(field.scene);
        GameState game;
        Scene& scene = Scene::Open("Field");
        scene.Add("Events").Add<EventManager>();
        // Collects the costume ids of a part's characters. Generators whose id is 0 are left out,
        // otherwise two of them would look like the same person.
        const auto people = [](const SceneObject& part) {
            std::vector<int> costumes;
            for (const auto& person : part.GetAllInChildren<StaticObjectGenerator>())
                if (person->costume_id != 0) costumes.push_back(person->costume_id);
            return costumes;
        };
        const SceneObject& event = AuthoredTemplate::Find(field.event)->Instantiate(scene);
        const std::vector<int> residents = people(event);
        // A set drops duplicates: 3, 5, 3 becomes a set of two, which differs from the list's
        // three, so a character who stands in the field twice is found here.
        CHECK(std::set(residents.begin(), residents.end()).size() == residents.size());
        for (size_t row = 0; row < steps.size(); ++row) {
            // The columns of a table are parallel, so one row index fits them all. Only steps in
            // this field whose quest is listed as a sub quest are instantiated.
            if (step_fields[row] != std::to_string(field.id) || !Contains(requests, quests[row])) continue;
            CAPTURE(steps[row]);
            // Every step joins the same scene, but `residents` was taken from the event alone
            // before that, so people from earlier steps don't affect the comparison.
            for (const int person : people(AuthoredTemplate::Find(steps[row])->Instantiate(scene)))
                CHECK_FALSE(Contains(residents, person));
        }
        // A chat names a group, and each row of that group has up to three talkers in separate
        // columns. The ids are converted only in matching rows.
        for (const auto& chat : event.GetAllInChildren<FreeTalkGenerator>())
            for (size_t row = 0; row < groups.size(); ++row)
                for (const auto& talker : talkers)
                    if (groups[row] == std::to_string(chat->freeTalkTableId))
                        CHECK_FALSE(Contains(residents, std::stoi(talker[row])));
    }
}

TEST_CASE("it snows in the free field in winter, but not in stories, which are set in spring") {
    using Day = BacckGroundAnimationParameter;
    for (const bool is_story : {false, true}) {
        GameState game;
        // The date and the quest must be set before the scene is opened, because the parameters
        // are read right afterwards, without a step of the engine in between.
        SetFixedGameTime(FromJapanTime({2027, 1, 3}));
        if (is_story) game.System().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
        const Scene& scene = Scene::Open("Field/School", AuthoredScene::Find("Field/School"));
        const auto& day = scene.Find("Hour")->GetRequired<Day>();
        // Comparing with `is_story` covers both rounds: without a story it must snow, and in a
        // story it must not.
        CHECK((day.weatherParameter == Day::WeatherParameterType::Snow) != is_story);
        CHECK((day.seasonParameter == Day::SeasonParameterType::Winter) != is_story);
        // Clears the fixed date at the end of each round. The checks above use CHECK, not REQUIRE,
        // so a failed one doesn't skip this line.
        SetFixedGameTime({});
    }
}

TEST_CASE("every field plays all music and sounds that are defined for the field") {
    for (const FieldPlaces& field : fields) {
        CAPTURE(field.scene);
        GameState game;
        auto& event =
            AuthoredTemplate::Find(field.event)->Instantiate(Scene::Open("Field")).GetRequired<FieldEvent>();
        event.PlaySounds();
        // Sounds may need some steps before they play, so this waits for their number. The right
        // number could still consist of wrong sounds, hence the comparison by name afterwards.
        const auto heard = [&] { return PlayingSounds().size() == event.field_sound_list.size(); };
        CHECK(game.engine.StepUntil(heard));
        for (const auto& sound : event.field_sound_list)
            CHECK(Contains(PlayingSounds(), sound.cue_name));
    }
}

TEST_CASE(
    "a player who arrives from another field appears near the exit that leads back, but not on the exit") {
    for (const FieldPlaces& from : fields)
        for (const places::Exit& exit : from.exits) {
            // `exit.field` is an id that counts from 1, while the index counts from 0.
            // `exit.start` is already an index into the target's start positions.
            const FieldPlaces& to = fields[exit.field - 1];
            const parts::Spot& start = to.starts[size_t(exit.start)];
            // Example: a player who appears 5 m from an exit that leads back passes, one who
            // appears 2 m from it fails the inner check, and one 12 m away finds no way back.
            // any_of stops at the first match, so the inner check covers the exits up to that one.
            const bool leads_back = std::ranges::any_of(to.exits, [&](const places::Exit& back) {
                const float distance = glm::distance(back.spot.place, start.place);
                CHECK(distance > 3);
                return back.field == from.id && distance < 9;
            });
            CHECK(leads_back);
        }
}

namespace {

// A triangle of a field's meshes, in the field's coordinates.
struct Face {
    // Must stay declared before `low` and `high`, which are computed from it when the face is
    // created. Changing a corner later doesn't update them.
    std::array<glm::vec3, 3> corners;
    // The normal has length 1 and follows from the order of the corners. IsHidden relies on it
    // pointing out of the object.
    glm::vec3 normal, color;
    std::string object;
    // The corners of the box around the triangle
    glm::vec3 low = glm::min(glm::min(corners[0], corners[1]), corners[2]);
    glm::vec3 high = glm::max(glm::max(corners[0], corners[1]), corners[2]);

    // The direction in the face's plane that leads from a side into the triangle.
    glm::vec3 Inwards(size_t side) const {
        // For the corners (0,0,0), (1,0,0), (0,1,0) the normal is (0,0,1), and side 0 gives
        // (0,1,0), towards the third corner. The remainder makes the last side end at corner 0.
        return glm::normalize(glm::cross(normal, corners[(side + 1) % 3] - corners[side]));
    }
};

// Reads whichever scene is open, so the caller must open one first. The result is a copy and holds
// no references to the meshes.
std::vector<Face> FacesOfField() {
    std::vector<Face> faces;
    for (const auto& look : FindAll<MeshRenderer>()) {
        // Skip the hills on the horizon and the lamps' halos.
        const std::string& name = look->object().name;
        if (name == "Hills" || name == "Halo") continue;
        const MeshData& form = look->mesh->Data();
        // `triangles` is a flat list of vertex indices, three for each triangle.
        const auto corner = [&](size_t index) {
            return look->transform().ToWorld(form.vertices[size_t(form.triangles[index])]);
        };
        for (size_t i = 0; i < form.triangles.size(); i += 3) {
            Face face = {{corner(i), corner(i + 1), corner(i + 2)}, {}, glm::vec3(1), name};
            const auto& [a, b, c] = face.corners;
            const glm::vec3 normal = glm::cross(b - a, c - a);
            // A triangle without area has no direction, and normalizing its zero vector would give
            // NaN, which would spoil the later comparisons.
            if (glm::length(normal) < 1e-6f) continue;
            face.normal = glm::normalize(normal);
            // Colours belong to vertices, so the first corner's colour stands for the whole face.
            // Meshes without colours count as white.
            if (!form.colors.empty()) face.color = form.colors[size_t(form.triangles[i])];
            faces.push_back(std::move(face));
        }
    }
    return faces;
}

// Returns the corners of the area that two triangles in the same plane have in common.
std::vector<glm::vec3> Overlap(const Face& one, const Face& other) {
    // Starts with the whole first triangle and cuts off what lies beyond each side of the other.
    // The rest is convex, and it is empty if the triangles are apart.
    std::vector<glm::vec3> area(one.corners.begin(), one.corners.end());
    for (size_t side = 0; side < 3; ++side) {
        // The distance from the side's line, positive towards the inside of the other triangle.
        const auto depth = [&](glm::vec3 point) {
            return glm::dot(point - other.corners[side], other.Inwards(side));
        };
        std::vector<glm::vec3> rest;
        // If an earlier side has cut everything off, this loop doesn't run, so there is no
        // remainder by zero.
        for (size_t i = 0; i < area.size(); ++i) {
            const glm::vec3 a = area[i], b = area[(i + 1) % area.size()];
            if (depth(a) >= 0) rest.push_back(a);
            // The edge from a to b crosses the side if just one end is inside. With depths 3 and
            // -1 the cut lies at 3 / (3 + 1), three quarters of the way to b. The divisor can't be
            // zero, because one depth is negative and the other is not.
            if ((depth(a) >= 0) != (depth(b) >= 0))
                rest.push_back(glm::mix(a, b, depth(a) / (depth(a) - depth(b))));
        }
        area = std::move(rest);
    }
    return area;
}

// Adds up a fan of triangles around the first corner, each half a cross product, so it works for a
// plane at any angle. Fewer than three corners give 0.
float SizeOf(const std::vector<glm::vec3>& area) {
    glm::vec3 sum(0);
    for (size_t i = 2; i < area.size(); ++i)
        sum += glm::cross(area[i - 1] - area[0], area[i] - area[0]) / 2.0f;
    return glm::length(sum);
}

// Whether the point is inside a solid object: a ray from there leaves more objects than it enters.
bool IsHidden(const std::vector<Face>& faces, glm::vec3 point, glm::vec3 ray) {
    // Leaving an object adds 1 and entering one subtracts 1. From inside a box with a second box
    // further on, the ray counts 1, then -1 and 1, so 1 remains. From outside both boxes the sum
    // is 0.
    int left = 0;
    for (const Face& face : faces) {
        const float towards = glm::dot(face.normal, ray);
        const float away = glm::dot(face.corners[0] - point, face.normal) / towards;
        // Written as a negation so that NaN is skipped too: a ray parallel to the face makes
        // `towards` zero, and the division gives infinity or NaN. `away` counts lengths of the
        // ray, which needn't be 1.
        if (!(away > 0 && away < 200)) continue;
        const glm::vec3 hit = point + away * ray;
        bool is_hit = true;
        for (size_t side = 0; side < 3 && is_hit; ++side)
            is_hit = glm::dot(hit - face.corners[side], face.Inwards(side)) >= 0;
        if (is_hit) left += towards > 0 ? 1 : -1;
    }
    return left > 0;
}

}

// Includes the arena, which has no entry in `fields`, as the mesh tests need only a scene's name.
static constexpr auto fieldScenes = {"Field/Sakuramachi", "Field/Harbour", "Field/School", "Field/Arena"};

TEST_CASE("flat markings on the ground have no sides, which would look like broken lines") {
    for (const char* field : fieldScenes) {
        CAPTURE(field);
        GameState game;
        Scene::Open(field, AuthoredScene::Find(field));
        std::set<std::string> faults;
        // Looks for faces steeper than 60 degrees, near the ground and less than 3 cm tall. The
        // side of a step 5 cm high is therefore not reported.
        for (const Face& face : FacesOfField())
            if (std::abs(face.normal.y) < 0.5f && face.high.y < 0.1f && face.high.y - face.low.y < 0.03f)
                faults.insert(face.object);
        CHECK(faults == std::set<std::string>());
    }
}

TEST_CASE("no surfaces of different colours share a plane, where they would flicker") {
    for (const char* field : fieldScenes) {
        CAPTURE(field);
        GameState game;
        Scene::Open(field, AuthoredScene::Find(field));
        const std::vector<Face> faces = FacesOfField();
        // The faces by their plane: the normal, and the distance from the origin in steps of 5 mm.
        std::map<std::array<int, 4>, std::vector<const Face*>> planes;
        for (const Face& face : faces) {
            // Rounding lets normals with tiny errors share a group: (0, 0.9999, 0.003) becomes (0,
            // 100, 0). For the distance, a face at height 0.01 gives 2.1 and so step 2, even if an
            // error makes the height slightly smaller.
            const glm::ivec3 normal = glm::round(face.normal * 100.0f);
            // The offset keeps whole millimetres away from the limits between two steps.
            const int distance = int(std::floor(glm::dot(face.normal, face.corners[0]) * 200 + 0.1f));
            // Faces that look down are left out, such as the bottom of an object that stands on
            // the ground.
            const bool is_underside = face.normal.y < -0.9f;
            if (!is_underside) planes[{normal.x, normal.y, normal.z, distance}].push_back(&face);
        }
        // In square metres
        constexpr float smallest = 0.0004f;
        // Keyed by the two names, so a pair of objects with many overlapping triangles isn't
        // reported again for each of them.
        std::map<std::string, std::string> faults;
        for (const auto& [plane, all] : planes)
            for (size_t i = 0; i < all.size(); ++i)
                for (size_t j = 0; j < i; ++j) {
                    const Face &one = *all[i], &other = *all[j];
                    // Faces in one group can still be almost 5 mm apart, so the exact distance
                    // decides. The cheap tests here come before Overlap, which needs faces in one
                    // plane. The boxes get 1 mm of tolerance, as flat boxes could miss each other
                    // through rounding.
                    const float apart = glm::dot(one.normal, one.corners[0] - other.corners[0]);
                    if (one.color == other.color || std::abs(apart) > 0.001f ||
                        glm::any(glm::lessThan(glm::min(one.high, other.high) + 0.001f,
                                               glm::max(one.low, other.low))))
                        continue;
                    const auto area = Overlap(one, other);
                    const std::string names = one.object + " and " + other.object;
                    if (SizeOf(area) < smallest || faults.contains(names)) continue;
                    const glm::vec3 middle =
                        std::accumulate(area.begin(), area.end(), glm::vec3(0)) / float(area.size());
                    // Tilt the ray, so that it doesn't run along the edges of other faces.
                    const glm::vec3 ray = one.normal + glm::vec3(0.013f, 0.017f, 0.011f);
                    // The ray starts 2 mm in front of the face, more than the 1 mm by which the
                    // two faces may differ, so it begins in front of both. If that point is inside
                    // a solid object, nobody can see the flicker.
                    if (IsHidden(faces, middle + 0.002f * one.normal, ray)) continue;
                    faults[names] =
                        fmt::format("{} at {:.2f}, {:.2f}, {:.2f}", names, middle.x, middle.y, middle.z);
                }
        for (const auto& [names, fault] : faults)
            FAIL_CHECK(fault);
    }
}
