/*
 * Sets up the three steps of the quest: a talk with the librarian, a thief whom the player follows
 * unseen, and a message from the librarian at the same desk. Each step builds the shelf anew
 * through AddShelf. The pattern of books is computed and not random, so the shelf looks the same
 * in all three steps.
 */
#include "content/field/FieldForms.h"
#include "content/quest/Quest.h"
#include "engine/render/Renderer.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 20002: books vanish from the school's library. The library is a shelf on wheels in the school yard.

static constexpr Spot desk = places::school::talk_spots[1];

static void AddShelf(SceneObject& root) {
    MeshData shelf;
    const Color wood = ParseColor("#B98B58");
    for (float side : {-0.78f, 0.78f})
        AddBox(shelf, {0.06f, 1.5f, 0.42f}, {side, 0.14f, 0}, wood);
    AddBox(shelf, {1.6f, 1.4f, 0.04f}, {0, 0.2f, -0.2f}, Shade(wood, 0.85f));
    constexpr std::array colors = {"#C94F45", "#2E6FA8", "#E3C04A", "#3E9B6E", "#8C6E9C", "#E8E0CC"};
    for (int level = 0; level < 4; ++level) {
        const float height = 0.2f + 0.46f * float(level);
        AddBox(shelf, {1.6f, 0.05f, 0.44f}, {0, height, 0}, wood);
        for (int book = 0; book < 15 && level < 3; ++book) {
            // Gives each book a number from 0 to 10 that decides its gap, height and colour. On
            // the lowest board, books 5 and 6 get 3 and 8 and are left out; on the next board,
            // books 8 and 9.
            const int kind = (book * 5 + level * 7) % 11;
            // Some books are missing.
            if (kind == 3 || kind == 8) continue;
            // The tallest book is 0.36 high and the boards leave 0.41 between them, so taller
            // books would soon touch the board above.
            AddBox(shelf, {0.08f, 0.3f + 0.012f * float(kind % 6), 0.26f},
                   {-0.69f + 0.098f * float(book), height + 0.05f, -0.02f},
                   ParseColor(colors[size_t(kind) % 6]));
        }
    }
    for (float side : {-0.66f, 0.66f})
        for (float depth : {-0.14f, 0.14f})
            AddBox(shelf, {0.05f, 0.15f, 0.15f}, {side, 0, depth}, ParseColor("#3A3A44"));
    SceneObject& object = root.AddChild("Shelf");
    Put(object, {desk.place + glm::vec2(1.5f, -1.4f), 296});
    object.Add<MeshRenderer>().Set(std::move(shelf), std::make_shared<Material>(Color(1)));
    Block(object, {1.7f, 1.7f, 0.5f});
}

static const AuthoredTemplate library("Quest/Quest_20002_1", [](SceneObject& root) {
    AddShelf(root);
    Talk(root, desk, people::librarian);
});

// The thief carries a book away, through the yard and out to the gate.
static const AuthoredTemplate thief("Quest/Quest_20002_2", [](SceneObject& root) {
    AddShelf(root);
    constexpr int found = 90013, lost = 90014;
    // The first try begins only when the player comes near the thief, because `at_once` keeps its
    // default.
    Tail(root, {{{4, 9.5f}, 200}, {{2, 4}, {0, -3}, {0, -10}, {0, -18}, {3, -26}}, "Quest/BookThief"},
         {{7, 19.2f}, 197}, found, lost);
});

static const AuthoredTemplate returned("Quest/Quest_20002_3", [](SceneObject& root) {
    AddShelf(root);
    Say(root, desk, people::librarian, 20002);
});
