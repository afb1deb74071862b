/*
 * Lets a player and a stranger enter and leave an entrance, and gives the entrance two icons in a
 * row. The trigger methods are called directly with the colliders, so no physics is needed. Icons
 * are checked after `Play`, which gives a removal time to take effect.
 */
#include "game/world/FieldObjectIcon.h"
#include "engine/physics/Physics.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Makes the members that the test calls public.
struct Entrance final : FieldObjectIcon {
    using FieldObjectIcon::DeleteIconUI;
    using FieldObjectIcon::IsCheckIconUI;
    using FieldObjectIcon::IsPlayerTriggerEnter;
    using FieldObjectIcon::IsPlayerTriggerExit;
    using FieldObjectIcon::SetIconUI;
};

}

TEST_CASE("an entrance shows one icon, and only while the player is there") {
    Playground field;
    auto& entrance = field.objects.object().AddChild("Shop").Add<Entrance>();
    auto& stranger = field.objects.object().AddChild("Enemy").Add<SphereCollider>();
    auto& player = field.objects.object().AddChild("Player").Add<SphereCollider>();
    player.object().tag = "Player";
    auto makeIcon = [&] {
        return field.Run(PlayerUI::instance()->world_space_ui->CreateUI("Main/Battle/EnemyHP", {0, 0, 0}));
    };
    const auto first = makeIcon(), second = makeIcon();

    // Both trigger methods return false for the player and true for the stranger, so true means
    // that the collider is to be ignored.
    CHECK(!entrance.IsPlayerTriggerEnter(player));
    entrance.SetIconUI(first);
    // The second icon takes the place of the first, which must then disappear.
    entrance.SetIconUI(second);
    CHECK(entrance.IsPlayerTriggerExit(stranger));
    CHECK(!entrance.IsCheckIconUI());
    field.Play();
    CHECK(!first->created_object);
    CHECK(second->created_object);

    CHECK(!entrance.IsPlayerTriggerExit(player));
    CHECK(entrance.IsPlayerTriggerEnter(stranger));
    LoggedErrors warnings(LogLevel::Warning);
    CHECK(entrance.IsCheckIconUI());
    // Must work without a warning even though the player has already left.
    entrance.DeleteIconUI();
    field.Play();
    CHECK(!second->created_object);
    CHECK(warnings.texts.empty());
}
