#pragma once

#include "content/character/Body.h"

namespace engine {
class Material;
}

namespace solvane::body {

// All characters have the same bones; they differ in how large the whole, the upper body and the head are.
struct Build {
    float whole = 1;
    float upper = 1;
    float head = 1;
};
// The bones in their order, below an animator that plays the states of that asset.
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
    // Brows that are always down, and dark glasses.
    bool isGrim = false;
    bool hidesEyes = false;
    // Narrow eyes that look right through one.
    bool isSharp = false;
    // Wrinkles, and glasses that were pushed up and forgotten.
    bool isOld = false;
    // As of an old sailor.
    bool hasBeard = false;
};

// Clothes end at heights above the ground.
struct Top {
    Color shirt = ParseColor("#F2F2F0");
    Color coat = ParseColor("#39456B");
    // Collar, cuffs and whatever else stands out.
    Color accent = ParseColor("#E58A56");
    // Without a coat the shirt has a zip.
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
    // None for plain ones.
    std::optional<Color> stripes;
    Color socks = ParseColor("#F2F2F0");
    float sockEnd = 0.3f;
    Color shoes = ParseColor("#2B2B33");
};

// What is worn on the head, with the hair that goes with it.
struct HeadPiece {
    enum class Form : uint8_t { None, Cap, Band, Ribbon, Ears } form = Form::None;
    Color color = ParseColor("#F2F2F0");
};

// All that tells one character from another.
struct Look {
    Person person;
    Top top;
    Bottom bottom;
    HeadPiece head = {};
};

// Of a costume in CharacterCostumeMaster.csv.
const Look& LookOf(int costume_id);

using Meshes = std::map<std::string, MeshData>;
Meshes MakeFace(const Look& look);
// Without expressions, which take most of the time.
Meshes MakeStillFace(const Look& look);
Meshes MakeHair(const Look& look);
Meshes MakeTop(const Look& look);
Meshes MakeBottom(const Look& look);
// Of everything that is worn; the forms bring the colours.
std::shared_ptr<Material> Cloth();
// Hangs on the joint for such things.
MeshData MakeGlasses(Color frame, bool isDark = false);

}
