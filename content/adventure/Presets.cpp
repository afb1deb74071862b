#include "content/adventure/Things.h"
#include "content/character/Figure.h"
#include "content/field/FieldForms.h"
#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/render/Effects.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Build.h"
#include "game/adventure/engine/AdventureCharacter.h"
#include "game/adventure/engine/AdventureLookatControl.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"
#include "game/adventure/player/AdvCharacterEyesInfo.h"
#include "game/field/free/BackgroundModelObject.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane;

MeshData parts::Letter() {
    MeshData letter;
    for (float side : {-1.0f, 1.0f}) {
        const glm::mat4 half =
            glm::rotate(glm::rotate(glm::mat4(1), -0.5f, {1, 0, 0}), 0.12f * side, {0, 1, 0});
        const auto add = [&](glm::vec3 size, glm::vec3 place, const char* color) {
            letter.Add(forms::Box(size).Painted(ParseColor(color)), glm::translate(half, place));
        };
        add({0.062f, 0.15f, 0.003f}, {side * 0.031f, 0.03f, 0}, "#FBF6EA");
        for (int line = 0; line < 4; ++line)
            add({0.004f, 0.11f, 0.002f}, {side * 0.031f + 0.013f * (float(line) - 1.5f), 0.03f, -0.002f},
                "#6A6A78");
    }
    return letter;
}

namespace {

struct Figure {
    int another_character_id, costume_id;
    // The height of the eyes, in metres.
    float eyes;
};

// Adds characters, which stay hidden until a block of a story uses them. Blocks refer to a character by its
// index in `charaItemGroup`.
void Cast(AdventurePresetItemGroup& preset, std::initializer_list<Figure> figures) {
    for (const auto& [id, costume_id, eyes] : figures) {
        SceneObject& figure = preset.object().AddChild(fmt::format("Character{}", id));
        auto& character = figure.Add<AdventureCharacter>();
        character.another_character_id = id;
        character.costume_id = costume_id;
        figure.Add<AdventureLookatControl>().SetEnabled(false);
        figure.Add<AdvCharacterEyesInfo>();
        figure.SetActive(false);
        preset.charaItemGroup.emplace_back(&figure);
        // The point that other characters look at.
        SceneObject& face = figure.AddChild("Face");
        face.transform.SetLocalPosition({0, eyes, 0.05f});
        preset.LookAtGroup.emplace_back(&face);
    }
}

void AddPoint(AdventurePresetItemGroup& preset, const char* name, glm::vec3 place) {
    SceneObject& point = preset.object().AddChild(name);
    point.transform.SetLocalPosition(place);
    preset.pointItemGroup.emplace_back(&point);
}

void AddPetals(AdventurePresetItemGroup& preset) {
    SceneObject& object = preset.object().AddChild("Petals");
    object.transform.SetRotation(LookRotation({-0.4f, -1, 0}));
    auto& petals = object.Add<ParticleSystem>();
    petals.loop = true;
    petals.shape = ParticleSystem::Shape::Ball;
    petals.radius = 2.4f;
    petals.rate = 16;
    petals.lifetime = {3, 5};
    petals.speed = {0.2f, 0.5f};
    petals.size = {0.025f, 0.06f};
    petals.colorOverLifetime = {{{{1, 0.78f, 0.86f}, 0}}, {{0, 0}, {0.9f, 0.2f}, {0, 1}}};
    object.SetActive(false);
    preset.frontEffectItemGroup.emplace_back(&object);
}

// Adds confetti that falls over the whole picture.
void AddConfetti(AdventurePresetItemGroup& preset) {
    SceneObject& mark = preset.object().AddChild("Confetti");
    // Turn the emitters, so that the colours appear in different places.
    for (const auto& [color, turn] :
         {std::pair("#F2545B", 0.0f), {"#FFC93C", 80.0f}, {"#3FA7D6", 170.0f}, {"#59CD90", 260.0f}}) {
        SceneObject& object = mark.AddChild("Paper");
        object.transform.SetLocalRotation(FromDegrees({85, 0, turn}));
        auto& paper = object.Add<ParticleSystem>();
        paper.loop = true;
        paper.shape = ParticleSystem::Shape::Ball;
        paper.radius = 1.4f;
        paper.burst = 14;
        paper.rate = 9;
        paper.lifetime = {3, 4};
        paper.speed = {0.3f, 0.8f};
        paper.size = {0.02f, 0.05f};
        paper.colorOverLifetime = {{{ParseColor(color), 0}}, {{1, 0}, {1, 0.8f}, {0, 1}}};
    }
    mark.SetActive(false);
    preset.objectModelGroup.emplace_back(&mark);
}

// Adds a sign that appears above a character for a moment.
void AddMark(AdventurePresetItemGroup& preset, const char* text, Color color) {
    SceneObject& mark = preset.object().AddChild("Mark");
    mark.Add<Rect>().Fill();
    auto& sign =
        ui::Text(mark, "Sign", text,
                 {.size = 190, .color = color, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    sign.outline = 10;
    sign.outlineColor = {1, 1, 1, 1};
    Rect::Of(sign.object())->size = {240, 240};
    mark.SetActive(false);
    preset.objectModelGroup.emplace_back(&mark);
}

// Adds an object to the end of the preset's list. During the story a character receives the object, which
// then moves with the character's right hand. `direction` is its rotation when the character receives it, in
// degrees.
SceneObject& AddThing(AdventurePresetItemGroup& preset, const char* name, const MeshData& form,
                      float direction) {
    SceneObject& thing = preset.object().AddChild(name);
    // Keep the object out of sight until a character receives it.
    thing.transform.SetLocalPosition({0, -100, 0});
    thing.transform.SetLocalRotation(FromDegrees({0, direction, 0}));
    MeshData held;
    held.Add(form, glm::vec3(-0.07f, 0.03f, 0.07f));
    thing.Add<MeshRenderer>().Set(std::move(held), std::make_shared<Material>(Color(1)));
    preset.objectModelGroup.emplace_back(&thing);
    return thing;
}

// A roll with fried noodles. For birthdays it has a candle.
MeshData Bread(bool has_candle = true) {
    MeshData bread;
    const auto ball = [&](glm::vec3 place, glm::vec3 size, const char* color) {
        bread.Add(forms::Sphere(1, 14).Painted(ParseColor(color)),
                  glm::scale(glm::translate(glm::mat4(1), place), size));
    };
    ball({0, 0, 0.022f}, {0.125f, 0.036f, 0.03f}, "#C4803F");
    ball({0, 0, -0.022f}, {0.125f, 0.036f, 0.03f}, "#C4803F");
    ball({0, 0.014f, 0}, {0.112f, 0.032f, 0.022f}, "#7A4A24");
    for (int noodle = -4; noodle <= 4; ++noodle)
        ball({0.023f * float(noodle), 0.036f, 0.006f * float(noodle % 2)}, {0.02f, 0.01f, 0.012f}, "#9C6532");
    ball({0.05f, 0.046f, 0}, {0.016f, 0.007f, 0.01f}, "#D9304A");
    if (has_candle) parts::AddRod(bread, {0, 0.03f, 0}, {0, 0.13f, 0}, 0.012f, ParseColor("#F7F3E8"));
    return bread;
}

// Adds a flame to the candle on the bread.
void LightCandle(SceneObject& bread) {
    SceneObject& flame = bread.AddChild("Flame");
    flame.transform.SetLocalPosition({-0.07f, 0.167f, 0.07f});
    flame.transform.SetLocalRotation(FromDegrees({-90, 0, 0}));
    auto& fire = flame.Add<ParticleSystem>();
    fire.loop = true;
    fire.inWorld = false;
    fire.shape = ParticleSystem::Shape::Ball;
    fire.radius = 0.002f;
    fire.rate = 30;
    fire.lifetime = {0.2f, 0.3f};
    fire.speed = {0.08f, 0.14f};
    fire.size = {0.016f, 0.024f};
    fire.colorOverLifetime = {{{ParseColor("#FFE27A"), 0}, {ParseColor("#FF8A2E"), 1}}, {{1, 0}, {0.2f, 1}}};
}

// A bookmark with a four-leaf clover.
MeshData Bookmark() {
    MeshData mark;
    parts::AddBox(mark, {0.075f, 0.19f, 0.004f}, {0, 0, 0}, ParseColor("#FFF8E4"));
    for (float x : {-0.013f, 0.013f})
        for (float y : {0.097f, 0.123f})
            mark.Add(forms::Sphere(0.014f, 10).Painted(ParseColor("#3E9B4E")), glm::vec3(x, y, 0));
    parts::AddRod(mark, {0, 0.06f, 0}, {0, 0.1f, 0}, 0.006f, ParseColor("#3E9B4E"));
    parts::AddRod(mark, {0, 0.19f, 0}, {0.02f, 0.24f, 0}, 0.007f, ParseColor("#D9475A"));
    return mark;
}

// An open book. Its pages point up and slightly away from the reader, so that others see them.
MeshData Book() {
    MeshData book;
    for (float side : {-1.0f, 1.0f}) {
        const glm::mat4 half =
            glm::rotate(glm::rotate(glm::mat4(1), 0.5f, {1, 0, 0}), 0.2f * side, {0, 0, 1});
        // Adds this half's cover or pages, `up` metres above the book's origin.
        const auto add = [&](glm::vec3 size, float up, const char* color) {
            book.Add(forms::Box(size).Painted(ParseColor(color)),
                     glm::translate(half, {side * size.x / 2, up, 0}));
        };
        add({0.135f, 0.006f, 0.19f}, 0.032f, "#2E6FA8");
        add({0.125f, 0.014f, 0.176f}, 0.042f, "#F7F1E0");
    }
    return book;
}

// A library card, which shows who has borrowed the book.
MeshData Card() {
    MeshData card;
    const auto add = [&](glm::vec3 size, glm::vec2 place, const char* color) {
        parts::AddBox(card, size, {place.x, place.y - 0.02f, 0}, ParseColor(color));
    };
    add({0.12f, 0.15f, 0.004f}, {0, 0}, "#FFF6DC");
    add({0.12f, 0.024f, 0.006f}, {0, 0.124f}, "#3F8F86");
    for (float height : {0.02f, 0.044f, 0.068f, 0.092f})
        add({0.1f, 0.003f, 0.006f}, {0, height}, "#B9AE94");
    add({0.036f, 0.013f, 0.007f}, {-0.026f, 0.098f}, "#4A3A6A");
    return card;
}

MeshData Radish() {
    MeshData radish;
    const auto ball = [&](glm::vec3 place, glm::vec3 size, const char* color) {
        radish.Add(forms::Sphere(1, 14).Painted(ParseColor(color)),
                   glm::scale(glm::translate(glm::mat4(1), place), size));
    };
    ball({0, 0.02f, 0}, {0.055f, 0.17f, 0.055f}, "#FBFBF4");
    ball({0, 0.12f, 0}, {0.05f, 0.06f, 0.05f}, "#CFE3A8");
    for (int leaf = 0; leaf < 5; ++leaf) {
        const float turn = 1.26f * float(leaf);
        parts::AddRod(radish, {0, 0.15f, 0}, {0.1f * std::sin(turn), 0.33f, 0.1f * std::cos(turn)}, 0.022f,
                      ParseColor(leaf % 2 ? "#4F9A45" : "#63B254"));
    }
    return radish;
}

// A heavy stone that keeps down the lid of a pickle jar.
MeshData PickleStone() {
    MeshData stone;
    stone.Add(
        forms::Sphere(1, 16).Painted(ParseColor("#8E8C88")),
        glm::scale(glm::translate(glm::mat4(1), glm::vec3(0, 0.05f, 0)), glm::vec3(0.16f, 0.1f, 0.13f)));
    return stone;
}

// A name tag to hang around the neck, for people who get lost.
MeshData NameTag() {
    MeshData tag;
    parts::AddBox(tag, {0.13f, 0.09f, 0.01f}, {0, 0, 0}, ParseColor("#FFC93C"));
    parts::AddBox(tag, {0.1f, 0.05f, 0.014f}, {0, 0.02f, 0}, ParseColor("#FFFFFF"));
    for (float side : {-1.0f, 1.0f})
        parts::AddRod(tag, {side * 0.05f, 0.09f, 0}, {0, 0.24f, 0}, 0.008f, ParseColor("#D9475A"));
    return tag;
}

// A paper fortune from the box before the shrine.
MeshData Fortune() {
    MeshData paper;
    parts::AddBox(paper, {0.06f, 0.22f, 0.004f}, {0, 0, 0}, ParseColor("#FFFDF4"));
    parts::AddBox(paper, {0.035f, 0.035f, 0.008f}, {0, 0.165f, 0}, ParseColor("#D2483A"));
    for (float side : {-0.012f, 0.012f})
        parts::AddBox(paper, {0.004f, 0.12f, 0.008f}, {side, 0.025f, 0}, ParseColor("#5A5A66"));
    return paper;
}

// A lunch box in a knotted cloth.
MeshData Lunch() {
    MeshData lunch;
    const Color cloth = ParseColor("#3E7F6B");
    parts::AddBox(lunch, {0.2f, 0.08f, 0.14f}, {0, 0, 0}, cloth);
    parts::AddBox(lunch, {0.204f, 0.02f, 0.144f}, {0, 0.03f, 0}, ParseColor("#F4E9C8"));
    lunch.Add(forms::Sphere(0.022f, 10).Painted(cloth), glm::vec3(0, 0.09f, 0));
    for (const float side : {-1.0f, 1.0f})
        parts::AddRod(lunch, {0, 0.09f, 0}, {side * 0.07f, 0.12f, 0}, 0.025f, cloth);
    return lunch;
}

// A photo of three children below a cherry tree. One corner is torn off.
MeshData OldPhoto() {
    MeshData photo;
    const auto add = [&](glm::vec2 size, glm::vec2 place, float before, const char* color) {
        parts::AddBox(photo, {size, 0.002f + 0.002f * before}, {place.x, place.y, 0}, ParseColor(color));
    };
    add({0.2f, 0.15f}, {0, 0}, 0, "#F7EFDC");
    add({0.18f, 0.13f}, {0, 0.01f}, 1, "#CFE0DA");
    add({0.18f, 0.03f}, {0, 0.01f}, 2, "#B9C79A");
    add({0.012f, 0.08f}, {-0.06f, 0.03f}, 3, "#7A5A44");
    add({0.1f, 0.04f}, {-0.04f, 0.098f}, 3, "#F2B7C6");
    for (const auto& [x, hair, coat] : {std::tuple(-0.025f, "#C9743C", "#E58A56"),
                                        {0.02f, "#3D2F5C", "#5A4689"},
                                        {0.065f, "#F7EFDC", "#4CA8C3"}}) {
        add({0.026f, 0.036f}, {x, 0.02f}, 4, coat);
        add({0.024f, 0.024f}, {x, 0.056f}, 4, "#F6D2B8");
        add({0.028f, 0.012f}, {x, 0.076f}, 5, hair);
    }
    add({0.05f, 0.05f}, {0.08f, 0.055f}, 6, "#F7EFDC");
    return photo;
}

MeshData Purse() {
    MeshData purse;
    const auto ball = [&](glm::vec3 place, glm::vec3 size, const char* color) {
        purse.Add(forms::Sphere(1, 14).Painted(ParseColor(color)),
                  glm::scale(glm::translate(glm::mat4(1), place), size));
    };
    ball({0, 0.05f, 0}, {0.09f, 0.07f, 0.045f}, "#B0476A");
    parts::AddRod(purse, {-0.06f, 0.11f, 0}, {0.06f, 0.11f, 0}, 0.02f, ParseColor("#E3B23C"));
    ball({0, 0.13f, 0}, {0.014f, 0.014f, 0.014f}, "#E3B23C");
    return purse;
}

// A pedestrian who plays the same state of CrowdAnimator.json all the time.
struct Passer {
    const char* who;
    parts::Spot spot;
    const char* does;
};

void AddPassers(AdventurePresetItemGroup& preset, std::initializer_list<Passer> passers) {
    for (const auto& [who, spot, does] : passers) {
        SceneObject& person =
            AuthoredTemplate::Find(fmt::format("Npc/{}", who))->Instantiate(preset.object());
        parts::Put(person, spot);
        auto& model = person.GetRequired<BackgroundModelObject>();
        model.SetAnimation(does);
        // An enabled BackgroundModelObject would hide the pedestrian.
        model.SetEnabled(false);
    }
}

// Adds the people of the town in the order of `CAST` in content/adventure/make.py, and the evening light.
AdventurePresetItemGroup& AddTown(SceneObject& root) {
    auto& preset = root.Add<AdventurePresetItemGroup>();
    Cast(preset, {{101, 0, 1.42f}, {201, 0, 1.56f}, {301, 0, 1.38f}, {401, 0, 1.4f}, {503, 503, 1.68f}});
    // Sequences switch this light on. They refer to it by its index in `volumeItemGroup`.
    SceneObject& evening = parts::EveningLight(preset.object());
    evening.SetActive(false);
    preset.volumeItemGroup.emplace_back(&evening);
    // The same position as in `PLACES` of content/adventure/make.py.
    AddPoint(preset, "Torii", {1.5f, 0, 64});
    AddPetals(preset);
    return preset;
}

// Adds the people of the town, the crew of the pirates' black ship and the gang leader's grandmother, in the
// order of `CAST` in content/adventure/make.py.
AdventurePresetItemGroup& AddCrew(SceneObject& root) {
    auto& preset = AddTown(root);
    Cast(preset, {{514, 514, 1.68f}, {513, 513, 1.56f}, {512, 512, 1.68f}, {505, 505, 1.42f}});
    return preset;
}

// Adds the pirates' black flags. `places` has each flag's position, and the height of the flag's pole in
// metres.
void AddFlags(AdventurePresetItemGroup& preset, std::initializer_list<std::pair<glm::vec3, float>> places) {
    const auto material = std::make_shared<Material>(Color(1));
    for (const auto& [place, pole] : places) {
        SceneObject& flag = preset.object().AddChild("Flag");
        flag.transform.SetLocalPosition(place);
        flag.transform.SetLocalRotation(FromDegrees({0, 160 + 25 * std::sin(place.x), 0}));
        flag.Add<MeshRenderer>().Set(parts::BlackFlag(pole), material);
    }
}

// Adds pedestrians who are on their way to school or work, or wait at the stalls.
void AddMorning(AdventurePresetItemGroup& preset) {
    AddPassers(preset, {{"women_03", {{-3.4f, 17.2f}, 270}, "Look"},
                        {"student_women", {{3.1f, 19.6f}, 200}, "Talk"},
                        {"student_man", {{2.8f, 18.7f}, 20}, "Listen"},
                        {"men_01", {{-2.2f, 10}, 20}, "Phone"},
                        {"women_02", {{3.4f, 8.2f}, 90}, "Look"},
                        {"men_02", {{-3.3f, 2.4f}, 270}, "Look"},
                        {"women_01", {{-7.9f, 37.5f}, 270}, "Look"},
                        {"women_06", {{-7.9f, 36.8f}, 280}, "Look"},
                        {"men_05", {{-11.1f, 37}, 90}, "Wait"},
                        {"women_04", {{-10.9f, 41.5f}, 90}, "Wait"},
                        {"women_07", {{11, 34}, 270}, "Wait"},
                        {"men_03", {{8, 34.3f}, 90}, "Look"},
                        {"men_02", {{13.75f, 30.6f}, 270}, "Sit"},
                        {"student_sport", {{5.8f, 49.2f}, 250}, "Talk"},
                        {"student_man_02", {{4.9f, 48.9f}, 70}, "Listen"}});
}

}

// Keep the order of the objects below, because content/adventure/make.py refers to them by index: an object
// that a character holds has the character's index in `CAST`, and a present for the player has its index in
// `GIFTS`. The numbers passed to AddThing are directions in degrees.
static const AuthoredTemplate town("adventure/Preset_Town", [](SceneObject& root) {
    auto& preset = AddTown(root);
    AddMark(preset, "！", theme.alert);
    LightCandle(AddThing(preset, "Bread", Bread(), -100));
    AddThing(preset, "Bookmark", Bookmark(), 160);
    AddThing(preset, "Book", Book(), 180);
    // An empty entry for the gang leader, who holds nothing.
    preset.objectModelGroup.emplace_back();
    AddConfetti(preset);
    AddThing(preset, "Radish", Radish(), 0);
    AddThing(preset, "PickleStone", PickleStone(), 0);
    AddThing(preset, "NameTag", NameTag(), 0);
    AddThing(preset, "Purse", Purse(), 0);
    // Turn the paper with the fortune towards the camera, which is beside the player.
    MeshData fortune;
    fortune.Add(Fortune(), glm::rotate(glm::mat4(1), glm::radians(-50.0f), {0, 1, 0}));
    AddThing(preset, "Fortune", fortune, 0);
    // The player's hand is 1.2 metres above the ground. Move the flag down by this height, so that the pole
    // stands on the ground. Turn the cloth away from the player's face.
    MeshData flag;
    flag.Add(parts::BlackFlag(2),
             glm::rotate(glm::translate(glm::mat4(1), {0, -1.2f, 0}), -glm::half_pi<float>(), {0, 1, 0}));
    AddThing(preset, "Flag", flag, 0);
    AddThing(preset, "Lunch", Lunch(), 0);
});

static const AuthoredTemplate morning("adventure/Preset_Morning", [](SceneObject& root) {
    auto& preset = AddTown(root);
    AddMark(preset, "！", theme.alert);
    AddMorning(preset);
});

// The square, where the old lady gives Haru a letter.
static const AuthoredTemplate square("adventure/Preset_Square", [](SceneObject& root) {
    auto& preset = AddCrew(root);
    AddThing(preset, "TakenLetter", parts::Letter(), 90);
    preset.objectModelGroup.resize(8);
    AddThing(preset, "Letter", parts::Letter(), 270);
    AddMorning(preset);
});

static const AuthoredTemplate birthday("adventure/Preset_Birthday", [](SceneObject& root) {
    auto& preset = AddTown(root);
    LightCandle(AddThing(preset, "GivenBread", Bread(), 180));
    LightCandle(AddThing(preset, "Bread", Bread(), -100));
    AddThing(preset, "Bookmark", Bookmark(), 160);
    preset.objectModelGroup.resize(5);
    AddConfetti(preset);
    AddMorning(preset);
});

// The birthdays of those party members who are Haru's friends. Haru gives each of them a roll with a candle.
static const AuthoredTemplate birthdaysOfFriends("adventure/Preset_BirthdayOfFriend", [](SceneObject& root) {
    auto& preset = AddTown(root);
    for (const float direction : {-100.0f, 180.0f, 180.0f, 180.0f})
        LightCandle(AddThing(preset, "Bread", Bread(), direction));
    preset.objectModelGroup.resize(5);
    AddConfetti(preset);
    AddMorning(preset);
});

// The school yard after school.
static const AuthoredTemplate schoolYard("adventure/Preset_School", [](SceneObject& root) {
    auto& preset = AddTown(root);
    AddThing(preset, "GivenLetter", parts::Letter(), 240);
    preset.objectModelGroup.resize(4);
    AddThing(preset, "Letter", parts::Letter(), 60);
    AddPassers(preset, {{"student_sport", {{-8.6f, -4.2f}, 200}, "Talk"},
                        {"student_man", {{-9.1f, -5.1f}, 20}, "Listen"},
                        {"student_women", {{10.35f, 9.6f}, 270}, "Sit"},
                        {"student_women_02", {{10.35f, 10.4f}, 270}, "Sit"},
                        {"student_man_02", {{6.2f, 22.4f}, 200}, "Phone"}});
});

static const AuthoredTemplate quay("adventure/Preset_Harbour", [](SceneObject& root) {
    auto& preset = AddTown(root);
    preset.objectModelGroup.resize(2);
    AddThing(preset, "Card", Card(), 0);
    AddThing(preset, "Book", Book(), 180);
    AddPassers(preset, {{"men_02", {{17.4f, 61.2f}, 0}, "Look"},
                        {"men_07", {{3.2f, 43.5f}, 200}, "Talk"},
                        {"men_05", {{2.9f, 42.4f}, 20}, "Listen"}});
});

// The town with flags on everything that the crew of the black ship wants to take.
static const AuthoredTemplate flags("adventure/Preset_Flags", [](SceneObject& root) {
    auto& preset = AddTown(root);
    AddMark(preset, "！", theme.alert);
    MeshData bread = Bread(false), book = Book();
    bread.Add(parts::BlackFlag(0.3f), glm::vec3(-0.03f, 0.04f, 0));
    // Sora holds the book. Put a flag on each side of it, so that the flags don't hide Sora's face.
    for (const float side : {-1.0f, 1.0f})
        book.Add(parts::BlackFlag(0.15f),
                 glm::rotate(glm::translate(glm::mat4(1), {side * 0.12f, 0.08f, 0.09f}),
                             side > 0 ? 0 : glm::pi<float>(), {0, 1, 0}));
    AddThing(preset, "Bread", bread, -100);
    AddThing(preset, "Book", book, 180);
    AddMorning(preset);
    AddFlags(preset, {{{8.6f, 1, 33.1f}, 0.7f},
                      {{8.6f, 1, 35}, 0.7f},
                      {{13.6f, 0.5f, 31.4f}, 0.8f},
                      {{13.6f, 0.5f, 29.9f}, 0.6f},
                      {{-8.6f, 1, 40.8f}, 0.7f},
                      {{-8.8f, 1, 36.2f}, 0.7f},
                      {{2.6f, 0, 44.5f}, 2},
                      {{-4.2f, 0, 46}, 2}});
});

// The pirates' hiding place between the containers of the harbour.
static const AuthoredTemplate yard("adventure/Preset_Yard", [](SceneObject& root) {
    auto& preset = AddCrew(root);
    AddMark(preset, "！", theme.alert);
    AddFlags(preset, {{{-21.2f, 0, 49.6f}, 2.2f}, {{-14.6f, 0, 49}, 2.2f}});
});

// The quay in the evening. The pirates' ship lies off the coast, and a sequence lights the ship's lamp.
static const AuthoredTemplate offing("adventure/Preset_Offing", [](SceneObject& root) {
    auto& preset = AddCrew(root);
    SceneObject& lamp = preset.object().AddChild("Lamp");
    lamp.Add<EffectsVolume>();
    lamp.SetActive(false);
    preset.volumeItemGroup.emplace_back(&lamp);
    lamp.transform.SetLocalPosition({72, 8, -3.5f});
    lamp.transform.SetLocalRotation(FromDegrees({0, 80, 0}));
    MeshData light;
    parts::AddGlow(light, {0, 0, 0}, 7, ParseColor("#FFC05A"));
    parts::AddGlow(light, {0, 0, 0}, 2.2f, ParseColor("#FFF6D8"));
    parts::Glow(lamp, "Light", std::move(light));
});

// Adds the characters on the quay after the black ship has landed, and the things that these characters hold.
static AdventurePresetItemGroup& AddLanding(SceneObject& root) {
    auto& preset = AddCrew(root);
    AddMark(preset, "！", theme.alert);
    AddThing(preset, "Bread", Bread(false), 50);
    AddThing(preset, "Card", Card(), 55);
    // Turn the photo to the person opposite.
    AddThing(preset, "Photo", OldPhoto(), 180);
    preset.objectModelGroup.resize(7);
    AddThing(preset, "Book", Book(), 205);
    AddThing(preset, "Lunch", Lunch(), 120);
    return preset;
}
static const AuthoredTemplate landing("adventure/Preset_Landing",
                                      [](SceneObject& root) { AddLanding(root); });
// The same place as in Preset_Landing, with beaten sailors on the ground.
static const AuthoredTemplate challenge("adventure/Preset_Challenge", [](SceneObject& root) {
    AddLanding(root);
    for (const parts::Spot& spot :
         {parts::Spot{{-5.4f, 47.6f}, 70}, {{-0.6f, 45.6f}, 200}, {{-7.6f, 50.4f}, 310}, {{0.6f, 50}, 20}}) {
        SceneObject& place = root.AddChild("Beaten");
        parts::Put(place, spot);
        auto& animator = parts::Figure(place, "L_bone", 513).GetRequired<Animator>();
        animator.SetController(AssetRef<AnimatorController>("Npc/BeatenAnimator").Get());
        animator.LoadClips().Forget();
    }
});
// The same place as in Preset_Landing, in evening light from the beginning.
static const AuthoredTemplate farewell("adventure/Preset_Farewell", [](SceneObject& root) {
    AddLanding(root).volumeItemGroup.front()->SetActive(true);
});
