/*
 * Builds single houses and rows of them from boxes and prisms. `Houses` spreads a row between two
 * points, takes a look for each place from `VariedLook` and passes it to `House`, which gathers
 * walls, roof and windows in one mesh before it hands that mesh to the scene. A `shop` that isn't
 * null adds a shop front, a lit window and signs. The awnings of a row hang on one shared hinge,
 * so `AwningHinge` must run before the first `HangAwning`.
 */
#include "content/field/FieldForms.h"

#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/assets/Assets.h"
#include "game/adventure/player/BackgroundAnimations.h"

#include <glm/ext/matrix_transform.hpp>

namespace solvane::parts {
namespace {

// The parts at the window are centred on the wall's plane, so the thickest one shows. From the
// wall, the frame reaches 0.06 m, the lit pane of `LightShopWindow` 0.09, the wares 0.1 and the
// bars 0.11. Equal thicknesses would flicker.
void AddShopFront(MeshData& house, const HouseLook& look) {
    const float width = look.size.x, front = look.size.z / 2;
    AddBox(house, {width * 0.56f, 2.1f, 0.12f}, {-width * 0.16f, 0.35f, front}, window_frame);
    for (int bar = -1; bar <= 1; ++bar)
        AddBox(house, {0.07f, 1.9f, 0.22f}, {width * (0.135f * float(bar) - 0.16f), 0.45f, front},
               window_frame);
    for (int ware = 0; ware < 7; ++ware)
        AddBox(house, {0.4f, 0.2f + 0.1f * float(ware * 5 % 4), 0.2f},
               {width * (0.075f * float(ware - 3) - 0.16f), 0.48f, front}, Shade(Accent(ware * 3 + 1), 1.4f));
    AddBox(house, {1.5f, 2.4f, 0.16f}, {width * 0.3f, 0, front}, Shade(look.accent, 0.6f));
    AddBox(house, {1.1f, 1.7f, 0.2f}, {width * 0.3f, 0.5f, front}, window_glass);
    AddBox(house, {width * 0.8f, 1, 0.2f}, {0, 3.25f, front + 0.05f}, look.accent);
    AddBox(house, {width * 0.74f, 0.76f, 0.26f}, {0, 3.37f, front + 0.05f}, window_frame);
    // A sign at a right angle to the wall, for people who come along the street.
    AddBox(house, {0.16f, 2.2f, 0.75f}, {width / 2 - 0.5f, 4, front + 0.5f}, look.accent);
    AddBox(house, {0.2f, 2, 0.55f}, {width / 2 - 0.5f, 4.1f, front + 0.5f}, window_frame);
}

// Adds the hinge for all awnings in a row of shops. The hinge lets the awnings down at night, when the shops
// are closed.
SceneObject& AwningHinge(Scene& field, Spot row) {
    SceneObject& wall = field.Add("Awnings");
    Put(wall, row);
    SceneObject& hinge = wall.AddChild("Hinge");
    // The default look can stand for the whole row because `VariedLook` and `Houses` leave
    // `size.z` alone. With different depths, one hinge wouldn't lie on all the fronts.
    hinge.transform.SetLocalPosition({0, 3.1f, HouseLook().size.z / 2});
    auto& animator = wall.Add<Animator>();
    animator.SetController(AssetRef<AnimatorController>("field/AwningAnimator").Get());
    animator.LoadClips().Forget();
    wall.Add<BacckGroundAnimationObject>()._animator = &animator;
    return hinge;
}

// `aside` is the distance from the hinge's middle along the row. The form reaches from z = 0
// outwards, so it turns about the edge at the wall. The tilt puts its outer edge about 1.5 *
// sin(20°) = 0.51 m lower.
void HangAwning(SceneObject& hinge, const HouseLook& look, float aside) {
    constexpr int stripes = 10;
    constexpr float thickness = 0.08f, depth = 1.5f;
    const float width = look.size.x * 0.96f, stripe = width / stripes;
    MeshData form;
    for (int i = 0; i < stripes; ++i)
        form.Add(forms::Box({stripe, thickness, depth}).Painted(i % 2 ? window_frame : look.accent),
                 glm::vec3((float(i) + 0.5f - stripes / 2.0f) * stripe, 0, depth / 2));
    SceneObject& awning = hinge.AddChild("Awning");
    awning.transform.SetLocalPosition({aside, 0, 0});
    awning.transform.SetLocalRotation(FromDegrees({20, 0, 0}));
    awning.Add<MeshRenderer>().Set(std::move(form), std::make_shared<Material>(Color(1.2f, 1.2f, 1.2f, 1)));
    AddFadeTrigger(awning, {width, thickness, depth}, {0, -thickness / 2, depth / 2});
}

// The letters must stand just in front of the boards from `AddShopFront`. The long board's face is
// 0.05 + 0.26 / 2 = 0.18 m from the wall, so its letters get 0.19. The hanging sign reaches 0.1 m
// to each side, so its letters get 0.11.
void WriteShopSigns(SceneObject& house, const HouseLook& look) {
    const float width = look.size.x, front = look.size.z / 2;
    Lettering name(look.shop, window_frame, Shade(look.accent, 0.8f));
    name.Write({0, 3.75f, front}, 0, 0.19f, 0.66f, {1.1f, 0});
    for (float side : {90.0f, 270.0f})
        name.Write({width / 2 - 0.5f, 5.1f, front + 0.5f}, side, 0.11f, 0.46f, {0, -0.48f});
    std::move(name).PutOn(house);
}

// Adds a shop window, which is lit at any time of day.
void LightShopWindow(SceneObject& house, glm::vec3 size) {
    SceneObject& window = house.AddChild("Window");
    window.transform.SetLocalPosition({-size.x * 0.16f, 1.4f, size.z / 2});
    const auto light = std::make_shared<Material>(ParseColor("#F3DDA6"));
    light->lit = false;
    window.Add<MeshRenderer>().Set(forms::Box({size.x * 0.53f, 1.85f, 0.18f}), light);
}

// Metres by which a gable roof is wider than its house, both sides together.
constexpr float roof_overhang = 0.7f;

void AddRoof(MeshData& house, const HouseLook& look) {
    const auto [width, height, depth] = std::tuple(look.size.x, look.size.y, look.size.z);
    if (look.hasGable) {
        // The ridge is parallel to the street.
        const glm::mat4 turned = glm::rotate(glm::translate(glm::mat4(1), {0, height + 1.1f, 0}),
                                             glm::half_pi<float>(), {0, 1, 0});
        house.Add(forms::Prism({depth + 1, 2.2f, width + roof_overhang}).Painted(look.roof), turned);
    } else {
        AddBox(house, {width + 0.3f, 0.6f, depth + 0.3f}, {0, height, 0}, look.roof);
        AddBox(house, {2, 1.3f, 1.6f}, {width / 5, height + 0.6f, -depth / 5}, Shade(look.wall, 0.85f));
    }
}

// `number` must not be negative, since its remainders are indexes. The factors 5 and 3 share no
// divisor with the 6 walls and 4 roofs, so a row uses all the colours before one returns. Number
// 46 gives wall 230 % 6 = 2, roof 138 % 4 = 2 and, as 46 % 3 is 1, a tall house with a flat roof.
HouseLook VariedLook(int number, bool is_shop) {
    constexpr const char* walls[] = {"#EFE3CF", "#CBD8E2", "#E9C9B4", "#F2F0EB", "#D2E2D6", "#E3CB9B"};
    constexpr const char* roofs[] = {"#5B6478", "#B0654C", "#44557C", "#6E7F6A"};
    HouseLook look;
    look.wall = ParseColor(walls[number * 5 % std::size(walls)]);
    look.roof = ParseColor(roofs[number * 3 % std::size(roofs)]);
    look.accent = Accent(number * 2);
    look.size.y = number % 3 == 1 ? 9.4f : 6.4f;
    look.hasGable = number % 3 != 1;
    constexpr const char* shops[] = {"さくら堂", "青空書店", "喫茶まち", "鮮魚うみ", "花のいえ",
                                     "八百ふじ", "こむぎ屋", "星の電器", "文具の森"};
    if (is_shop) look.shop = shops[number % std::size(shops)];
    return look;
}

}

void House(Scene& field, Spot spot, const HouseLook& look) {
    const glm::vec3 size = look.size;
    MeshData form;
    AddBox(form, size, {0, 0, 0}, look.wall);
    AddBox(form, {size.x + 0.12f, 0.35f - plain_level, size.z + 0.12f}, {0, plain_level, 0},
           Shade(look.wall, 0.7f));
    AddRoof(form, look);
    for (int side = 0; side < 4; ++side) {
        const float length = side % 2 ? size.z : size.x, away = (side % 2 ? size.x : size.z) / 2;
        const glm::mat4 turned = glm::rotate(glm::mat4(1), float(side) * glm::half_pi<float>(), {0, 1, 0});
        const glm::mat4 wall = glm::translate(turned, {0, 0, away});
        const bool isShopFront = side == 0 && look.shop;
        // A row of windows needs 1 m of wall above its height. At 6.4 m, a plain wall gets rows at
        // 1.8 and 5. A shop's front starts at 5.2, above the long board, and gets that row alone.
        for (float height = isShopFront ? 5.2f : 1.8f; height + 1 < size.y; height += 3.2f)
            AddWindows(form, wall, length - 1, height);
    }
    if (look.shop) AddShopFront(form, look);
    SceneObject& house = Stand(field, "House", spot, std::move(form));
    Block(house, size);
    if (!look.shop) return;
    LightShopWindow(house, size);
    WriteShopSigns(house, look);
}

void Houses(Scene& field, glm::vec2 from, glm::vec2 to, float direction, bool are_shops) {
    constexpr float distance = 9;
    // 27 m give 1 + 3 = 4 houses, 9 m apart and at most 9 - 0.7 = 8.3 m wide. Under 4.5 m the
    // count is 1, and the checks for that below prevent a division by zero.
    const int count = 1 + int(std::round(glm::distance(from, to) / distance));
    // The houses must be so narrow that their roofs don't overlap: surfaces in the same plane flicker.
    const float widest = count == 1 ? distance : glm::distance(from, to) / float(count - 1) - roof_overhang;
    // Each row begins with a different look.
    const int first = int(std::abs(from.x) + std::abs(from.y) * 3 + direction / 30);
    const glm::vec3 right = FromDegrees({0, direction, 0}) * glm::vec3(1, 0, 0);
    SceneObject* hinge = are_shops ? &AwningHinge(field, {from, direction}) : nullptr;
    for (int i = 0; i < count; ++i) {
        const glm::vec2 place = glm::mix(from, to, count == 1 ? 0 : float(i) / float(count - 1));
        HouseLook look = VariedLook(first + i, are_shops);
        look.size.x = std::min(look.size.x, widest);
        House(field, {place, direction}, look);
        // The hinge stands at `from` and is turned with the row, so the awning needs its distance
        // along the hinge's own x axis. With `direction` 90 this axis points to -z, and a house 9
        // m further in +z gets -9.
        if (hinge) HangAwning(*hinge, look, glm::dot(place - from, glm::vec2(right.x, right.z)));
    }
}

}
