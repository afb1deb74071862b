#pragma once

#include "content/character/Body.h"

namespace engine {
class Material;
}

namespace solvane::body {

// Factors that scale a character's whole body, upper body and head.
struct Build {
    float whole = 1;
    float upper = 1;
    float head = 1;
};
// Creates the bones below `root`, and an animator with this controller asset. Returns the bones in the order
// of `Bone`.
std::vector<SceneObject*> AddSkeleton(SceneObject& root, const Build& build, const char* controller);

enum class HairForm : uint8_t { Short, Spiky, Bob, Ponytail, Braids, Bun, Shaved, Quiff };

struct Person {
    Color skin = ParseColor("#F6D2B8");
    Color hair = ParseColor("#4B3A36");
    Color eyes = ParseColor("#5A7FB0");
    HairForm hairForm = HairForm::Short;
    // How broad the body is.
    float build = 1;
    // Larger eyes and a little red on the cheeks.
    bool isGentle = false;
    // `isGrim` lowers the brows, `hidesEyes` adds dark glasses.
    bool isGrim = false;
    bool hidesEyes = false;
    // Narrow eyes, whose outer corners rise.
    bool isSharp = false;
    // Wrinkles, and glasses that are pushed up to the forehead.
    bool isOld = false;
    bool hasBeard = false;
};

// Clothes for the upper body. Here and in `Bottom`, the ends of clothes, such as `coatEnd`, are heights above
// the ground in metres, for a body in its rest pose.
struct Top {
    Color shirt = ParseColor("#F2F2F0");
    Color coat = ParseColor("#39456B");
    // The colour of the collar, the cuffs and other details.
    Color accent = ParseColor("#E58A56");
    // If `hasCoat` and `hasTie` are both false, the shirt has a zip.
    bool hasCoat = true;
    float coatEnd = 0.8f;
    float sleeveEnd = 0.79f;
    bool hasScarf = false;
    bool hasTie = false;
    bool hasStripes = false;
};

struct Bottom {
    Color color = ParseColor("#2E3550");
    float end = 0.07f;
    bool isSkirt = false;
    // Empty for trousers without stripes.
    std::optional<Color> stripes;
    Color socks = ParseColor("#F2F2F0");
    float sockEnd = 0.3f;
    Color shoes = ParseColor("#2B2B33");
};

// Headgear. Hair and headgear together are one part of the model, "head".
struct HeadPiece {
    enum class Form : uint8_t { None, Cap, Band, Ribbon, Ears } form = Form::None;
    Color color = ParseColor("#F2F2F0");
};

// The appearance of a character.
struct Look {
    Person person;
    Top top;
    Bottom bottom;
    HeadPiece head = {};
};

// The look of a costume in CharacterCostumeMaster.csv.
const Look& LookOf(int costume_id);

using Meshes = std::map<std::string, MeshData>;
Meshes MakeFace(const Look& look);
// Like MakeFace, but without the shapes for expressions, and therefore much faster.
Meshes MakeStillFace(const Look& look);
Meshes MakeHair(const Look& look);
Meshes MakeTop(const Look& look);
Meshes MakeBottom(const Look& look);
// The material of all parts. The colours come from the vertices.
std::shared_ptr<Material> CharacterMaterial();
// The glasses' origin is the bone `Accessory`.
MeshData MakeGlasses(Color frame, bool isDark = false);

}
