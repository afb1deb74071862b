/*
 * Builds the parts that fields have in common. Functions that take the Scene add fixed scenery,
 * such as sky, light, floor, walls and the border. Functions that take a FieldEvent fill in its
 * starting points, sounds, people and routes, and most of those that take a SceneObject add places
 * that react when the player approaches. Surroundings has to run before ShadedArea, which looks up
 * the sun by its name. Distances are in metres, and a spot's direction is in degrees, from +z
 * towards +x.
 */
#include "content/field/FieldForms.h"

#include "content/home/Daylight.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "game/adventure/player/BackgroundAnimations.h"
#include "game/adventure/player/MainCameraPositionTracking.h"
#include "game/battle/spawn/DynamicObjectGenerator.h"
#include "game/battle/ui/FreeBattleEvent.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/free/FreeNPCGenerator.h"
#include "game/field/free/FreeTalkGenerator.h"
#include "game/field/main/SceneComponents.h"
#include "game/field/main/SVCameraComposer.h"
#include "game/field/scene/FieldEdge.h"
#include "game/field/scene/FieldEvent.h"
#include "game/platform/GameDefine.h"
#include "game/world/StaticObjectGenerator.h"
#include "game/world/SurroundingLight.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

glm::vec2 Middle(Area area) { return (area.from + area.to) / 2.0f; }

// The horizon and the border

void FarAway(Scene& field, const char* name, glm::vec2 middle, MeshData form) {
    SceneObject& thing = Stand(field, name, {middle}, std::move(form));
    auto& look = thing.GetRequired<MeshRenderer>();
    look.castsShadow = false;
    // The colours come from the vertices and already contain the daylight, so the material is
    // white and unlit. Both sides are drawn, because the sky is seen from within.
    look.materials.front()->SetColor("_Color", Color(1));
    look.materials.front()->lit = false;
    look.materials.front()->doubleSided = true;
}

MeshData Clouds(Color color) {
    MeshData clouds;
    for (int cloud = 0; cloud < 11; ++cloud) {
        const float around = glm::radians(float(cloud) * 33 + 8);
        // The remainder scatters the heights between 70 and 119 in a fixed pattern: the first
        // clouds lie at 70, 107 and 94.
        const glm::vec3 middle(280 * std::sin(around), 70 + float(cloud * 37 % 50), 280 * std::cos(around));
        for (int part = -1; part <= 1; ++part) {
            const glm::vec3 size(part == 0 ? 26 : 17, part == 0 ? 9 : 6, 12);
            const glm::vec3 aside(float(part) * 20 * std::cos(around), 0,
                                  -float(part) * 20 * std::sin(around));
            // The sphere is scaled first, then turned, then moved. If it were turned before the
            // scaling, the turn would be lost, because a sphere looks the same from all sides, and
            // the clouds would be flattened along the world's axes.
            const glm::mat4 turned =
                glm::rotate(glm::translate(glm::mat4(1), middle + aside), around, {0, 1, 0});
            clouds.Add(forms::Sphere(1, 12).Painted(color), glm::scale(turned, size));
        }
    }
    return clouds;
}

MeshData Hills(const Daylight& daylight) {
    MeshData hills;
    for (int hill = 0; hill < 18; ++hill) {
        const float around = glm::radians(float(hill) * 20), height = 34 + float(hill * 23 % 31);
        const Color color = hill % 2 ? ParseColor("#8DB5B0") : ParseColor("#9FC3C4");
        hills.Add(forms::Cylinder(75, height, 10, 14).Painted(daylight.Shaded(color)),
                  glm::vec3(330 * std::sin(around), height / 2 - 6, 330 * std::cos(around)));
    }
    return hills;
}

// The light that marks the edge of a field: an upright surface that fades upwards and to both sides.
MeshData EdgeLight() {
    constexpr float half = 2.6f, height = 1.5f;
    constexpr int steps = 12;
    const Color light = ParseColor("#58C4FF");
    MeshData curtain;
    for (int step = 0; step <= steps; ++step) {
        // Runs from -1 at one end to 1 at the other. The light is strongest at the bottom in the
        // middle, at 0.95, and reaches 0 at both ends and along the top. At step 3 `aside` is
        // -0.5, which gives (1 - 0.25) * 0.95 = 0.71 at the bottom.
        const float aside = 2 * float(step) / steps - 1;
        for (float up : {0.0f, 1.0f}) {
            curtain.vertices.push_back({aside * half, up * height, 0});
            curtain.colors.push_back(Faded(light, (1 - aside * aside) * (1 - up) * 0.95f));
        }
        const int a = 2 * step;
        if (step < steps)
            curtain.triangles.insert(curtain.triangles.end(), {a, a + 1, a + 3, a, a + 3, a + 2});
    }
    curtain.MakeNormals();
    return curtain;
}

// Sides 0 to 3 lie towards +z, +x, -z and -x. In an area 20 wide and 60 deep, side 0 is 20 long
// and 30 away from the middle, and side 1 is 60 long and 10 away.
void Border(Scene& field, Area area) {
    const glm::vec2 size = area.to - area.from;
    for (int side = 0; side < 4; ++side) {
        const float length = side % 2 ? size.y : size.x, away = (side % 2 ? size.x : size.y) / 2;
        const float turn = glm::radians(float(side) * 90);
        SceneObject& end = field.Add("Border");
        Put(end, {Middle(area) + away * glm::vec2(std::sin(turn), std::cos(turn)), float(side) * 90});
        Block(end, {length, 8, 0.6f}, GameDefine::WAll_02_LAYER);
        auto& edge = end.Add<FieldEdge>();
        edge.reach = length / 2;
        edge.light = &end.AddChild("Light").Add<MeshRenderer>();
        const auto shine = std::make_shared<Material>(Color(1), Material::Blend::Transparent);
        shine->lit = false;
        shine->doubleSided = true;
        edge.light->Set(EdgeLight(), shine);
        edge.light->castsShadow = false;
        edge.light->SetEnabled(false);
    }
}

}

MeshData SkyDome(float radius, Color horizon, Color top) {
    MeshData dome = forms::Sphere(radius, 32);
    for (glm::vec3 corner : dome.vertices) {
        // The root makes the colours change fastest near the horizon: at a quarter of the height
        // the mix is already half. Corners below the horizon are clamped to 0 and get the
        // horizon's colour.
        const float height = std::sqrt(std::clamp(corner.y / radius, 0.0f, 1.0f));
        dome.colors.push_back(glm::mix(glm::vec4(horizon), glm::vec4(top), height));
    }
    return dome;
}

// Sets season and weather. Free mode has the current season of Japan, and bad weather on every third day:
// rain in June and autumn, snow in winter. Stories always take place in spring.
static void FollowYear(BacckGroundAnimationParameter& day) {
    const auto data = GameDataAccessor::instance();
    // Without game data or outside free mode, season and weather keep their initial values.
    if (!data || !data->IsFreeMode()) return;
    using Season = BacckGroundAnimationParameter::SeasonParameterType;
    using Weather = BacckGroundAnimationParameter::WeatherParameterType;
    const DateTime today = JapanNow();
    constexpr int months = 3, first_of_spring = 3;
    // Adding 12 keeps January and February from going below zero. March gives 12 / 3 = 4, so 0;
    // June gives 15 / 3 = 5, so 1; January gives 10 / 3 = 3, so 3. The enum therefore has to run
    // from spring to winter.
    day.seasonParameter = Season((today.Month() + 12 - first_of_spring) / months % 4);
    const bool is_wet = today.Day() % 3 == 0;
    if (is_wet && day.seasonParameter == Season::Winter) day.weatherParameter = Weather::Snow;
    // June is named separately because it counts as summer here, which otherwise stays dry.
    if (is_wet && (today.Month() == 6 || day.seasonParameter == Season::Autumn))
        day.weatherParameter = Weather::Rain;
}

static void Sunlight(Scene& field, const Daylight& daylight) {
    SceneObject& sun = field.Add("Directional Light_Front");
    sun.transform.SetRotation(LookRotation(-daylight.to_sun));
    auto& light = sun.Add<Light>();
    // The evening sun is redder than at noon, but not brighter: a tint above 1 is scaled down.
    const glm::vec3 tint = glm::sqrt(daylight.sun / Daylight::Noon().sun);
    // A tint of {1.2, 0.9, 0.6} is divided by 1.2 and becomes {1, 0.75, 0.5}. The 1 in the list
    // keeps tints that are already darker from being brightened.
    light.color =
        Color(glm::vec3(ParseColor("#FFF4E0")) * tint / std::max({tint.r, tint.g, tint.b, 1.0f}), 1);
    light.intensity = daylight.time == Daylight::Time::Night ? 0.4f : 0.9f;
    // Characters in menus that open over the field have their own light.
    light.layers = ~Layers::Mask({"MenuLighting"});
}

// Fluff that floats around the camera on summer days.
static void Fluff(Scene& field) {
    SceneObject& air = field.Add("Fluff");
    air.Add<MainCameraPositionTracking>().offset = {0, 0.5f, 0};
    auto& fluff = air.Add<ParticleSystem>();
    fluff.loop = true;
    fluff.shape = ParticleSystem::Shape::Ball;
    fluff.radius = 6;
    fluff.rate = 14;
    fluff.lifetime = {6, 9};
    fluff.speed = {0.15f, 0.5f};
    fluff.spread = 180;
    fluff.size = {0.03f, 0.06f};
    fluff.colorOverLifetime = Gradient::Between({1, 1, 0.94f, 0.95f}, {1, 1, 0.94f, 0});
    air.Add<BacckGroundAnimationCamera>();
}

void Surroundings(Scene& field, Area area, float coast, const Daylight* light) {
    // A null `light` means that the field picks its own daylight; otherwise the caller fixes it.
    const Daylight& daylight = light ? *light : Daylight::InField();
    Sunlight(field, daylight);
    SceneObject& hour = field.Add("Hour");
    auto& background = hour.Add<BacckGroundAnimationParameter>();
    background.timeParameter = daylight.time;
    FollowYear(background);
    hour.Add<LitAppend_Controller>();
    hour.Add<TimeSet_forShader>();
    auto& air = hour.Add<SurroundingLight>();
    // At night the light becomes only partly darker, so that opponents stay visible.
    constexpr float dark = 0.7f;
    air.sky = glm::mix(air.sky, daylight.Shaded(air.sky), dark);
    air.ground = glm::mix(air.ground, daylight.Shaded(air.ground), dark);
    air.characterLight = ParseColor(daylight.is_dark ? "#5A5660" : "#383838");
    if (daylight.time == Daylight::Time::Evening) SunGlare(field);
    Fluff(field);
    constexpr float horizon = 450;
    const auto far_away = [&](const char* name, MeshData form) {
        FarAway(field, name, Middle(area), std::move(form));
    };
    far_away("Sky",
             SkyDome(horizon, ParseColor(daylight.sea_and_sky[5]), ParseColor(daylight.sea_and_sky[8])));
    far_away("Clouds", Clouds(ParseColor(daylight.clouds_below)));
    far_away("Hills", Hills(daylight));
    MeshData plain;
    plain.Add(forms::Plane({coast + horizon, 2 * horizon}).Painted(DarkenedForGround(ParseColor("#A8BF98"))),
              glm::vec3(0, plain_level, 0));
    // The plain reaches from -450 to `coast` in x. A coast at 30 makes it 480 wide with its middle
    // at -210; with 450, as in the arena yard, it is 900 wide and centred.
    Stand(field, "Plain", {{(coast - horizon) / 2, 0}}, std::move(plain));
    Border(field, area);
    // The floor from Ground and the walls from Border are on these layers. An object on another
    // layer has no part in the mesh.
    field.Add("NavMesh").Add<NavMesh>().layers =
        Layers::Mask({GameDefine::BG_LAYER, GameDefine::WAll_01_LAYER, GameDefine::WAll_02_LAYER});
}

void Ground(Scene& field, FloorKind kind, Area area) {
    static const std::map<FloorKind, std::pair<const char*, Color>> kinds = {
        {FloorKind::Stone, {"Stone", ParseColor("#C9C3B8")}},
        {FloorKind::Wood, {"Wood", ParseColor("#B08A62")}},
        {FloorKind::Grass, {"Grass", ParseColor("#8DB86A")}}};
    const auto& [name, color] = kinds.at(kind);
    const glm::vec2 size = area.to - area.from;
    // Tiles are about 3 metres wide and fill the area exactly. A side of 44 gives 15 tiles of 2.93
    // metres, and a side below 1.5 still gets one tile.
    const glm::ivec2 count = glm::max(glm::ivec2(glm::round(size / 3.0f)), 1);
    const glm::vec2 tile = size / glm::vec2(count);
    MeshData tiles;
    for (int x = 0; x < count.x; ++x)
        for (int z = 0; z < count.y; ++z) {
            // Vary the brightness, so that most neighbouring tiles differ.
            const float light = 0.96f + 0.02f * float((x * 7 + z * 5 + x * z) % 4);
            // There are four brightnesses, from 0.96 to 1.02. The offsets are relative to the
            // middle of the area, where the object stands, so half the size is subtracted.
            tiles.Add(forms::Plane(tile).Painted(DarkenedForGround(Shade(color, light))),
                      glm::vec3((float(x) + 0.5f) * tile.x - size.x / 2, 0,
                                (float(z) + 0.5f) * tile.y - size.y / 2));
        }
    SceneObject& ground = Stand(field, name, {Middle(area)}, std::move(tiles));
    ground.tag = name;
    ground.layer = Layers::Number(GameDefine::BG_LAYER);
    // One box for the whole floor, 1 metre thick with its top at y = 0, however many tiles are
    // drawn.
    auto& body = ground.Add<BoxCollider>();
    body.size = {size.x, 1, size.y};
    body.center = {0, -0.5f, 0};
}

// Metres from one layer of paving up to the next.
static constexpr float pavingStep = 0.012f;

// `layer` lifts the paving off the ground, for example by 0.06 for layer 5. Overlapping pavings
// need different layers, or they flicker; the higher one covers the lower. No collider is added
// here, so people walk on the ground below.
void Paving(Scene& field, Area area, Color color, int layer) {
    MeshData form;
    form.Add(forms::Plane(area.to - area.from).Painted(DarkenedForGround(color)),
             glm::vec3(0, pavingStep * float(layer), 0));
    Stand(field, "Paving", {Middle(area)}, std::move(form)).GetRequired<MeshRenderer>().castsShadow = false;
}

// A rim can be made from two discs: the arena puts one of 14.4 metres a layer above one of 15,
// which leaves a ring of 0.6.
void RoundPaving(Scene& field, glm::vec2 middle, float radius, Color color, int layer) {
    MeshData form;
    AddDisc(form, {0, pavingStep * float(layer), 0}, radius, DarkenedForGround(color));
    Stand(field, "Paving", {middle}, std::move(form)).GetRequired<MeshRenderer>().castsShadow = false;
}

void Wall(Scene& field, glm::vec2 from, glm::vec2 to, float height, Color color) {
    const glm::vec2 way = to - from;
    const float length = glm::length(way), thickness = 0.4f;
    MeshData form;
    AddBox(form, {thickness, height, length}, {0, 0, 0}, color);
    AddBox(form, {thickness + 0.14f, 0.14f, length}, {0, height, 0}, Shade(color, 0.8f));
    // The form runs along z, and this angle turns it into line. A wall from {0, 0} to {5, 0} gives
    // atan2(5, 0), which is 90 degrees.
    const float direction = glm::degrees(std::atan2(way.x, way.y));
    Block(Stand(field, "Wall", {(from + to) / 2.0f, direction}, std::move(form)),
          {thickness, height, length});
}

// Starting points, sounds, people and events

void StartPoint(FieldEvent& field, Spot spot) {
    SceneObject& marker = field.object().AddChild("Start");
    Put(marker, spot);
    // The order of the calls decides each point's index in the list.
    field.start_position_list.push_back(&marker.Add<PlayerStartEventObject>());
}

static SoundSource& AddSound(FieldEvent& field, const char* name, std::string acb_address,
                             std::string cue_name) {
    auto& source = field.object().AddChild(name).Add<SoundSource>();
    source.player.SetFade(1000, 1000);
    field.field_sound_list.push_back({&source, std::move(acb_address), std::move(cue_name)});
    return source;
}

void Music(FieldEvent& field, std::string acb_address, std::string cue_name) {
    AddSound(field, "MapBGM", std::move(acb_address), std::move(cue_name));
}

void Noise(FieldEvent& field, std::string cue_name) {
    AddSound(field, "Noise", "Sound/field", std::move(cue_name));
}

void Noise(FieldEvent& field, std::string cue_name, glm::vec2 place, float reach) {
    SoundSource& source = AddSound(field, "Noise", "Sound/field", std::move(cue_name));
    Put(source.object(), {place});
    // Gives the sound a position, which the other overload leaves out. With a reach of 40 metres,
    // `nearest` is 5.
    source.player.SetPlace(std::make_shared<SoundPlace>(
        SoundPlace{.object = &source.object(), .nearest = reach / 8, .farthest = reach}));
}

// A field has one crowd: a second call replaces the first.
void Crowd(FieldEvent& field, int background_npc_id) { field.background_npc_id = background_npc_id; }

// Adds two routes, one for each direction, and each keeps to the same side of its own heading. The
// two streams of people are therefore 0.9 metres apart. Neighbouring points must differ, since
// their difference is normalised into a direction. `points` is a copy, because it is reversed for
// the second route.
void Way(FieldEvent& field, std::vector<glm::vec2> points) {
    // People walk `aside` metres beside the middle of the way. They turn a little too early at each corner,
    // and would then walk diagonally up to the next corner. An extra point `bend` metres after the corner
    // prevents this.
    constexpr float aside = 0.45f, bend = 3;
    for (int direction = 0; direction < 2; ++direction) {
        RoutePoint route;
        // People begin to fade out at this distance from the last point, so that they have vanished when they
        // reach the last point.
        route.point_radius = 0.9f;
        const auto add = [&](glm::vec2 place) { route.route_point_list.push_back({place.x, 0, place.y}); };
        glm::vec2 before(0);
        for (size_t i = 0; i + 1 < points.size(); ++i) {
            const glm::vec2 ahead = glm::normalize(points[i + 1] - points[i]);
            const glm::vec2 left(-ahead.y, ahead.x);
            if (i == 0) before = left;
            // Keeps the distance from both legs at a corner. From +x to +z the offset is 0.45 *
            // {-1, 1}; on a straight stretch it is simply 0.45 to the side. The way must not turn
            // straight back, because the divisor would be 0 there.
            const glm::vec2 place = points[i] + aside * (left + before) / (1 + glm::dot(left, before));
            add(place);
            // Skipped on legs of up to 6 metres, where the extra point would come too close to the
            // next corner.
            if (i > 0 && glm::distance(points[i], points[i + 1]) > 2 * bend) add(place + bend * ahead);
            if (i + 2 == points.size()) add(points[i + 1] + aside * left);
            before = left;
        }
        field.route_point_list.push_back(std::move(route));
        std::ranges::reverse(points);
    }
}

void Bystander(FieldEvent& field, Spot spot, std::string motion) {
    field.mob_stand_list.push_back({{spot.place.x, 0, spot.place.y}, spot.direction, std::move(motion)});
}

// The two stand 1 metre apart and face each other. With direction 0, the one at z - 0.5 looks
// towards +z and the one at z + 0.5 looks back.
void Talkers(FieldEvent& field, Spot middle) {
    const float turn = glm::radians(middle.direction);
    const glm::vec2 aside = 0.5f * glm::vec2(std::sin(turn), std::cos(turn));
    Bystander(field, {middle.place - aside, middle.direction}, "Talk");
    Bystander(field, {middle.place + aside, middle.direction + 180}, "Listen");
}

// Adds a generator that creates its objects once the player is within `reach` metres.
template <class Generator>
static Generator& Place(SceneObject& root, const char* name, Spot spot, float reach) {
    SceneObject& place = root.AddChild(name);
    Put(place, spot);
    auto& volume = place.Add<SphereCollider>();
    volume.trigger = true;
    volume.radius = reach;
    return place.Add<Generator>();
}

// Metres. Objects are created this far away, so that the player doesn't see them appear.
static constexpr float beyondSight = 60;

void Acquaintance(SceneObject& root, int free_npc_group_id, Spot spot) {
    Place<FreeNPCGenerator>(root, "Acquaintance", spot, beyondSight).freeNpcGroupId = free_npc_group_id;
}

void Chatters(SceneObject& root, int free_talk_table_id, Spot spot) {
    Place<FreeTalkGenerator>(root, "Chatters", spot, beyondSight).freeTalkTableId = free_talk_table_id;
}

void Teller(SceneObject& root, const char* model, int story, Spot spot) {
    Place<StaticObjectGenerator>(root, "Teller", spot, beyondSight).parameter = {FieldObjectType::Talk, model,
                                                                                 story};
}

void Mission(SceneObject& root, Spot spot) {
    Place<FreeMissionGenerator>(root, "Mission", spot, beyondSight);
}

void Enemies(SceneObject& root, int generate_id, Spot spot, bool belongs_to_quest) {
    // The id of the group in GenerateDynamicPointMaster.csv whose spawn points lie around the generator.
    constexpr int positions = 1;
    auto& generator = Place<DynamicObjectGenerator>(root, "Enemies", spot, beyondSight);
    generator.generated_id = generate_id;
    generator.pos_group_id = positions;
    generator.belongs_to_quest = belongs_to_quest;
}

static void NoticePeople(SceneObject& place, glm::vec2 size) {
    auto& area = place.Add<BoxCollider>();
    area.trigger = true;
    area.size = {size.x, 4, size.y};
    area.center = {0, 2, 0};
}

// Copies the sun's rotation, intensity and layers, so the sun has to exist already. The second
// light keeps the same direction, so that shadows stay where they are while the colour gets
// duller. It starts inactive, because otherwise both lights would shine at once; AreaLightChanger
// gets the pointers to both.
void ShadedArea(Scene& field, Spot middle, glm::vec2 size) {
    SceneObject& place = field.Add("Shadow");
    Put(place, middle);
    NoticePeople(place, size);
    SceneObject& sun = *field.Find("Directional Light_Front");
    SceneObject& rest = field.Add("Shade");
    rest.transform.SetRotation(sun.transform.Rotation());
    auto& light = rest.Add<Light>();
    const auto& sunlight = sun.GetRequired<Light>();
    light.color = sunlight.color * ParseColor("#B4AFA6");
    light.intensity = sunlight.intensity;
    light.layers = sunlight.layers;
    rest.SetActive(false);
    auto& change = place.Add<AreaLightChanger>();
    change.main_light = &sun.GetRequired<Light>();
    change.area_light = &light;
}

void WideView(SceneObject& root) {
    const auto views = AssetRef<CameraParameterData>("battle/CameraParameterData").Get();
    auto& view = root.Add<FieldMainCameraSettingComponent>().parameter;
    // A copy, so the wider view doesn't change the shared camera data. The loop below runs over
    // the copy's own orbits and makes them 30 percent wider.
    view = views->camera_parameter_list.front();
    view.fov = 46;
    for (CameraOrbit* orbit : {&view.TopRig, &view.MiddleRig, &view.BottomRig})
        orbit->radius *= 1.3f;
}

// Consists of two objects: the area at `middle` that notices the player, and the camera at `eye`,
// held at `height`. The camera's priority is one above the main camera's, so that it takes
// precedence once it is active. That is why it starts inactive.
void Outlook(SceneObject& root, Spot middle, glm::vec2 size, glm::vec2 eye, float height) {
    SceneObject& view = root.AddChild("Outlook");
    Put(view, middle);
    NoticePeople(view, size);
    SceneObject& stand = root.AddChild("View");
    Put(stand, {eye});
    auto& camera = stand.Add<VirtualCamera>();
    camera.priority = GameDefine::MAIN_CAMERA_PRIORITY + 1;
    stand.Add<LockCameraY>().m_YPosition = height;
    stand.Add<SVCameraComposer>().m_TrackedObjectOffset = {0, 1.2f, 0};
    stand.SetActive(false);
    view.Add<OverrideCameraObject>().virtual_camera = &camera;
    // This camera is absent in the story, where the player needs the usual one to see where the quest leads.
    view.Add<AbsentInStory>();
}

// AbsentInStory sits on a parent object, so that it covers the whole battle. The template named by
// `battle` has to contain a FreeBattleEvent, because the pointer is used at once.
void ChallengePlace(SceneObject& root, const char* battle, int generate_id, Spot spot) {
    SceneObject& part = root.AddChild(battle);
    part.Add<AbsentInStory>();
    SceneObject& place = AuthoredTemplate::Find(battle)->Instantiate(part);
    Put(place, spot);
    auto& fight = *place.GetInChildren<FreeBattleEvent>();
    fight.generate_id = generate_id;
    fight.enemy_position_id = 1;
    fight.spawn_range = 30;
    fight.talk_range = 3.5f;
}

void Treasure(SceneObject& root, int generate_id, Spot spot) { Enemies(root, generate_id, spot); }

// Shared by residents, shopkeepers, hosts, notices and ticket sharers. What `id` refers to depends
// on the type, for example a message or a shop type. A thing without a person, such as a notice,
// leaves `who` at its defaults.
static MapObjectGenerator& Settle(SceneObject& root, FieldObjectType type, int id, Spot spot,
                                  NpcAppearance who = {}) {
    auto& generator = Place<StaticObjectGenerator>(root, EnumName(type).data(), spot, beyondSight);
    generator.parameter.type = type;
    generator.parameter.id = id;
    generator.character_id = who.character_id;
    generator.costume_id = who.costume_id;
    generator.animator_controller_addressable_name = who.animator;
    return generator;
}

void Resident(SceneObject& root, int seamless_message_id, Spot spot, NpcAppearance who) {
    Settle(root, FieldObjectType::SeamlessMessage, seamless_message_id, spot, who);
}
void Shopkeeper(SceneObject& root, int shop_type_id, Spot spot, NpcAppearance who) {
    Settle(root, FieldObjectType::Shop, shop_type_id, spot, who);
}
void Host(SceneObject& root, int content, Spot spot, NpcAppearance who) {
    Settle(root, FieldObjectType::ContentNPC, content, spot, who);
}
void Notice(SceneObject& root, int field_message_id, Spot spot) {
    Settle(root, FieldObjectType::Message, field_message_id, spot);
}

// The character's generator is a child of the sharing menu's object. Its own id is 0, as the menu
// holds the field and the index instead.
void TicketSharer(SceneObject& root, int field_id, int index, Spot spot, NpcAppearance who) {
    SceneObject& place = AuthoredTemplate::Find("World/ArenaShare")->Instantiate(root);
    Put(place, spot);
    auto& sharer = place.GetRequired<ArenaShareMenuObject>();
    sharer.field_id = field_id;
    sharer.object_index = index;
    // Unlike other residents, this character is also present during main quests.
    Settle(place, FieldObjectType::FieldNPC, 0, spot, who).belongs_to_quest = true;
}

}
