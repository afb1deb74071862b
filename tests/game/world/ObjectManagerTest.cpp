/*
 * Tests how ObjectManager registers, updates, hides, creates and deletes the field objects in its
 * groups. Registry opens a scene with one manager, and the Marker objects append their names to
 * the shared string `steps` when they are updated. A test can therefore compare a single string to
 * see which objects ran and in what order. Updates are called by hand through Step, while creating
 * objects also needs frames of the engine, which Run provides.
 */
#include "game/world/ObjectManager.h"
#include "engine/Engine.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "game/world/PawnObject.h"
#include "tests/support/LoggedErrors.h"

using namespace solvane;

namespace {

std::string steps;

struct Marker final : FieldObject {
    Ref<FieldObject> deletes;
    bool bringsAnother = false;
    // Changes the name only after waiting for a frame, so that a test can tell an object that
    // merely exists ("M") from one that is fully initialized ("M!").
    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override {
        field_object_parameter = in_parameter;
        co_await NextFrame();
        object().name += "!";
    }
    void PlayableUpdate(float) override {
        // The name is added before anything is deleted, so an object that deletes itself still
        // appears in that update and is missing from the next one.
        steps += object().name;
        if (deletes) ObjectManager::instance()->DeleteObject(deletes, ObjectGroup::Enemy);
    }
    void OnEnable() override {
        // The flag is cleared before the new Marker is added, so this happens once. The group
        // grows while SetObjectsActive is still activating its objects.
        if (!std::exchange(bringsAnother, false)) return;
        auto& another = ObjectManager::instance()->object().AddChild("+").Add<Marker>();
        ObjectManager::instance()->AddObject(another, ObjectGroup::Enemy);
    }
};

struct Registry {
    static ObjectManager& Open() {
        Scene::Open("World", [](Scene& scene) {
            auto& manager = scene.Add("Objects").Add<ObjectManager>();
            // The position differs from the origin, so that the creation test can see whether a
            // new object starts at its manager's place.
            manager.transform().SetPosition({5, 0, 0});
            auto marker = std::make_shared<Template>("M", [](SceneObject& root) { root.Add<Marker>(); });
            // Item has no template, and the template for Talk has no FieldObject. The creation
            // test needs both kinds of failure.
            manager.base_templates = {
                {FieldObjectType::Shop, marker},
                {FieldObjectType::Talk, std::make_shared<Template>("Bare", [](SceneObject&) {})}};
        });
        return *ObjectManager::instance();
    }
    Marker& Add(const char* name, ObjectGroup group) {
        auto& marker = ObjectManager::instance()->object().AddChild(name).Add<Marker>();
        ObjectManager::instance()->AddObject(marker, group);
        return marker;
    }
    std::string Step() {
        steps.clear();
        ObjectManager::instance()->PlayableUpdate(0.1f);
        return steps;
    }
    // Steps the engine until the task is done, because a creation that waits for a frame can't
    // finish without one.
    template <class T> T Run(Task<T> task) {
        engine.StepUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    // The engine must be declared before `manager`: members are initialized in this order, and
    // Open needs a running engine for its scene.
    Engine engine;
    ObjectManager& manager = Open();
};

auto Parameter(FieldObjectType type) {
    return std::make_shared<const FieldObjectParameter>(FieldObjectParameter{type, "", 7});
}

}

TEST_CASE("the objects in a group are updated in reverse order, and frozen objects are skipped") {
    Registry world;
    auto& a = world.Add("a", ObjectGroup::Enemy);
    auto& b = world.Add("b", ObjectGroup::Enemy);
    world.Add("c", ObjectGroup::Enemy);
    world.Add("p", ObjectGroup::Player);
    world.Add("n", ObjectGroup::Neutral);
    // The player group comes first, then the enemies from the last added to the first, then the
    // neutral group.
    CHECK(world.Step() == "pcban");

    // The second argument is the exception: the enemies are frozen except `b`. Then `a` is frozen
    // by itself as well.
    world.manager.AddUpdateLimitLit(ObjectGroup::Enemy, &b);
    world.manager.AddUpdateLimitLit(&a);
    CHECK(world.Step() == "pbn");
    // Releasing the group brings back `c`, but not `a`, which has its own limit and needs its own
    // release.
    world.manager.RemoveUpdateLimitLit(ObjectGroup::Enemy);
    CHECK(world.Step() == "pcbn");
    world.manager.RemoveUpdateLimitList(&a);
    b.deletes = &b;
    CHECK(world.Step() == "pcban");
    CHECK(world.Step() == "pcan");

    const Ref<FieldObject> gone = &a;
    SceneObject::RemoveNow(&a.object());
    CHECK(world.Step() == "pcn");
    // The group still has a null reference to the destroyed object `a`. These functions must skip it.
    world.manager.AddUpdateLimitLit(ObjectGroup::Enemy);
    world.manager.SetObjectsActive(false);
    CHECK(world.manager.GetObjectGroup(ObjectGroup::Enemy).size() == 2);
    world.manager.DeleteObject(gone, ObjectGroup::Enemy);
    CHECK(world.manager.GetObjectGroup(ObjectGroup::Enemy).size() == 1);
    // ObjectGroup::None stands for all groups here: the enemy group becomes empty, and the manager
    // has no children left after the next engine step.
    world.manager.DeleteObject(ObjectGroup::None);
    world.engine.Step();
    CHECK(world.manager.GetObjectGroup(ObjectGroup::Enemy).empty());
    CHECK(world.manager.object().Children().empty());
}

TEST_CASE("an object that is deleted during an update isn't updated any more") {
    Registry world;
    auto& first = world.Add("1", ObjectGroup::Enemy);
    world.Add("2", ObjectGroup::Enemy);
    // The update runs backwards, so "3" deletes "1" before its turn comes.
    world.Add("3", ObjectGroup::Enemy).deletes = &first;
    CHECK(world.Step() == "32");
}

TEST_CASE(
    "SetObjectsActive shows hidden objects again, even if an object creates further objects meanwhile") {
    Registry world;
    auto& nest = world.Add("nest", ObjectGroup::Enemy);
    auto& other = world.Add("other", ObjectGroup::Enemy);
    nest.object().tag = "FieldObject";
    // With a tag, only the objects that have it are hidden, so `other` stays visible.
    world.manager.SetObjectsActive(false, "FieldObject");
    CHECK(!nest.object().IsActive());
    CHECK(other.object().IsActive());
    nest.bringsAnother = true;
    world.manager.SetObjectsActive(true);
    CHECK(nest.object().IsActive());
    CHECK(world.manager.GetObjectGroup(ObjectGroup::Enemy).size() == 3);
    // An object that was already inactive isn't activated.
    other.object().SetActive(false);
    world.manager.SetObjectsActive(false);
    world.manager.SetObjectsActive(true);
    CHECK(nest.object().IsActive());
    CHECK(!other.object().IsActive());
}

TEST_CASE("an object is created from its type's template, and has its place and group from the start") {
    Registry world;
    LoggedErrors errors;
    auto parameter = Parameter(FieldObjectType::Shop);
    auto making = world.manager.CreateObject<Marker>(parameter, ObjectGroup::Neutral);
    // The creation isn't finished yet, but the object is already updated in its group, still with
    // the name from the template.
    CHECK(world.Step() == "M");
    const Ref<Marker> made = world.Run(making);
    CHECK(made->object().name == "M!");
    CHECK(made->field_object_parameter == parameter);
    CHECK(made->transform().Position() == glm::vec3(5, 0, 0));
    CHECK(world.manager.GetObjectGroup(made) == ObjectGroup::Neutral);

    const glm::vec3 place = {1, 0, 2};
    CHECK(world.Run(world.manager.CreateObject<Marker>(parameter, ObjectGroup::Enemy, place))
              ->transform()
              .Position() == place);
    CHECK(world.Run(world.manager.CreateObject<Marker>(parameter, ObjectGroup::Enemy, place, true))
              ->transform()
              .LocalPosition() == place);

    // The created object has another class than the requested one. It stays, but the caller gets null.
    CHECK(!world.Run(world.manager.CreateObject<PawnObject>(parameter, ObjectGroup::Player)));
    // The Marker that was made for the PawnObject request is in the player group, and the two
    // enemies are those created at `place`.
    CHECK(world.manager.GetOwnGroup<Marker>(ObjectGroup::Player).size() == 1);
    CHECK(world.manager.GetEnemyGroup<Marker>(ObjectGroup::Player).size() == 2);
    CHECK(world.manager.GetEnemyGroup<Marker>(ObjectGroup::Neutral).empty());

    CHECK(errors.texts.empty());
    CHECK(
        !world.Run(world.manager.CreateObject<Marker>(Parameter(FieldObjectType::Item), ObjectGroup::Enemy)));
    CHECK(
        !world.Run(world.manager.CreateObject<Marker>(Parameter(FieldObjectType::Talk), ObjectGroup::Enemy)));
    world.Run(world.manager.CreateObjectFreeNpc<Marker>(parameter, 101, ObjectGroup::Neutral));
    const auto second =
        world.Run(world.manager.CreateObjectFreeNpc<Marker>(parameter, 101, ObjectGroup::Neutral));
    // The wrong class above logged nothing. Only a missing template, an object without a
    // FieldObject and a repeated character ID are reported, in this order.
    CHECK(errors.texts == std::vector<std::string>{"オブジェクトの生成に失敗:Item",
                                                   "生成したオブジェクトにField Objectが存在しない:Talk",
                                                   "すでに生成しているキャラID:101"});
    world.manager.DeleteObject(second, 101, ObjectGroup::Neutral);
    // Deleting the second object with this ID leaves the ID in the list once.
    CHECK(world.manager.GetSpawnCharaIds() == std::vector{101});
}

TEST_CASE("an object's search for the floor ignores walls") {
    Registry world;
    auto& object = world.Add("a", ObjectGroup::Neutral);
    auto& ground = ObjectManager::instance()->object().AddChild("Ground");
    ground.layer = Layers::Number("BG");
    ground.Add<BoxCollider>().size = {20, 0.2f, 20};
    struct Case {
        float floor;
        const char* name;
        float found;
    };
    // The results fit a search that starts 2 above the given point and goes down by 5, so to -3: a
    // floor at -2.5 is found, one at -3.5 isn't. Without a floor, the height stays 0. The name
    // "SideWall" marks a wall, and its case matters.
    for (const Case& test : {Case{-2.5f, "Ground", -2.5f}, Case{-3.5f, "Ground", 0},
                             Case{1.5f, "Ground", 1.5f}, Case{-1, "SideWall", 0}, Case{-1, "sidewall", -1}}) {
        ground.name = test.name;
        // The box is 0.2 thick, so its center lies 0.1 below the wanted floor height.
        ground.transform.SetPosition({0, test.floor - 0.1f, 0});
        world.engine.Step();
        CHECK(object.AdjustFloor({0, 0, 0}, 5, 2).y == doctest::Approx(test.found).epsilon(0.01));
    }
}
