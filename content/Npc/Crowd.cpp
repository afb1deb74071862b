/*
 * Registers the templates from which the town's pedestrians are built: a plain one named
 * "Npc/Crowd", and one for each entry in a table of body shapes and outfits. The table's templates
 * share BuildPasser, which finds its entry by the name of the root object. It adds a skeleton,
 * dresses it in a single merged mesh and connects the renderer and the animator to the background
 * model. Meshes are cached by name, so pedestrians of the same kind share one. Everything is
 * registered during static initialization, which makes the order of the definitions here matter.
 */
#include "content/character/Parts.h"
#include "engine/animation/Animator.h"
#include "engine/core/RunLocal.h"
#include "engine/render/Renderer.h"
#include "game/field/free/BackgroundModelObject.h"
#include "game/field/free/BackgroundNpcObject.h"

using namespace solvane;
using namespace solvane::body;

// Fade pedestrians fast enough that they vanish before they reach the end of their way.
static const AuthoredTemplate somebody("Npc/Crowd", [](SceneObject& root) {
    root.Add<BackgroundNpcObject>().fade_alpha_speed = 0.02f;
});

namespace {

// The two halves of an entry are used separately: the build shapes the skeleton of each
// pedestrian, while the look goes into the shared mesh.
struct Passer {
    Build build;
    Look look;
};

Color Dye(const char* text) { return ParseColor(text); }

// Shared by many entries. The adult shapes stay within seven percent of 1, while the child differs
// strongly in the first and the last value.
constexpr Build tall = {1.07f, 1.05f, 0.97f}, middling = {1.01f, 1, 1.02f}, small = {0.95f, 0.98f, 1.07f},
                child = {0.76f, 0.97f, 1.3f};

// The build of 0.9 belongs to the person's look and is a single number. It is independent of the
// Build in Passer, so a woman can have any of the body shapes above.
Person Woman(const char* hair, HairForm form) {
    return {.hair = Dye(hair), .eyes = Dye("#6B5140"), .hairForm = form, .build = 0.9f, .isGentle = true};
}
// The build can vary here, and the entries below use values from 0.95 to 1.12. Fields that aren't
// named, such as isGentle, keep their defaults.
Person Man(const char* hair, HairForm form, float build = 1) {
    return {.hair = Dye(hair), .eyes = Dye("#4B4038"), .hairForm = form, .build = build};
}

// The school uniforms must be defined before the table of passers, which copies them while it is
// initialized. Objects in one source file are initialized in the order of their definitions, so
// further down they would still be empty when copied. The table uses both looks as a whole, and
// also combines their lower halves with summer shirts.
const Look schoolgirl = {Woman("#3A2C2A", HairForm::Ponytail),
                         {.coat = Dye("#2F3E66"), .accent = Dye("#D9475A"), .hasTie = true},
                         {.color = Dye("#4A5A8C"), .end = 0.5f, .isSkirt = true, .socks = Dye("#26304D")}};
// Coat, accent and tie match the schoolgirl's. Change them in both places to keep the uniform
// consistent.
const Look schoolboy = {Man("#2B2422", HairForm::Short, 0.95f),
                        {.coat = Dye("#2F3E66"), .accent = Dye("#D9475A"), .hasTie = true},
                        {.color = Dye("#4B4F5C")}};

// The keys are the names in BackgroundNpcMaster.csv, without "Npc/".
const std::map<std::string, Passer> passers = {
    {"women_01",
     {middling,
      {Woman("#5A3A2C", HairForm::Bob),
       {.coat = Dye("#E3D3B8"), .accent = Dye("#C98F5A"), .coatEnd = 0.5f},
       {.color = Dye("#6B5A4E"), .shoes = Dye("#8A4B3C")}}}},
    {"women_02",
     {small,
      {Woman("#2E2430", HairForm::Ponytail),
       {.shirt = Dye("#F7D9DE"), .accent = Dye("#E98FA4"), .hasCoat = false, .sleeveEnd = 1.02f},
       {.color = Dye("#7A9CC6"), .end = 0.42f, .isSkirt = true, .shoes = Dye("#F2F2F0")}}}},
    {"women_03",
     {middling,
      {Woman("#8A5C3E", HairForm::Ponytail),
       {.shirt = Dye("#F4F1EA"), .coat = Dye("#6E9C8A"), .accent = Dye("#F4F1EA")},
       {.color = Dye("#EFE6D6"), .shoes = Dye("#5A4636")}}}},
    {"women_04",
     {small,
      {Woman("#C9C2BC", HairForm::Bob),
       {.shirt = Dye("#E9E2F0"), .coat = Dye("#8C6E9C"), .accent = Dye("#E9E2F0"), .coatEnd = 0.62f},
       {.color = Dye("#5C5468"), .shoes = Dye("#4A3F4F")}}}},
    {"women_05",
     {middling,
      {Woman("#2B2626", HairForm::Bob),
       {.coat = Dye("#3C4252"), .accent = Dye("#F2F2F0")},
       {.color = Dye("#3C4252"), .end = 0.48f, .isSkirt = true, .shoes = Dye("#23262F")}}}},
    {"women_06",
     {child,
      {Woman("#6E4A3C", HairForm::Ponytail),
       {.shirt = Dye("#F6E27A"), .accent = Dye("#F2F2F0"), .hasCoat = false, .sleeveEnd = 1},
       {.color = Dye("#D9475A"), .end = 0.5f, .isSkirt = true, .shoes = Dye("#D9475A")}}}},
    {"men_01",
     {tall,
      {Man("#2B2626", HairForm::Short),
       {.coat = Dye("#4A5266"), .accent = Dye("#7A2F3C"), .hasTie = true},
       {.color = Dye("#4A5266"), .shoes = Dye("#2B211C")}}}},
    {"men_02",
     {middling,
      {Man("#D8D4CE", HairForm::Short, 1.04f),
       {.shirt = Dye("#E6DCC8"), .coat = Dye("#7C6A50"), .accent = Dye("#5C4E3A")},
       {.color = Dye("#8C8474"), .shoes = Dye("#4A3A2C")}}}},
    {"men_03",
     {middling,
      {Man("#7A5A3C", HairForm::Spiky),
       {.shirt = Dye("#E2E6EA"), .coat = Dye("#4F8A5C"), .accent = Dye("#F2F2F0")},
       {.color = Dye("#43546E"), .shoes = Dye("#F2F2F0")}}}},
    {"men_04",
     {tall,
      {Man("#1F1B1B", HairForm::Quiff),
       {.shirt = Dye("#2E86AB"), .accent = Dye("#F2F2F0"), .hasCoat = false, .sleeveEnd = 1.02f},
       {.color = Dye("#C9B99A"), .shoes = Dye("#6B4636")}}}},
    {"men_05",
     {middling,
      {Man("#3A302C", HairForm::Shaved, 1.12f),
       {.shirt = Dye("#F4F1EA"), .accent = Dye("#2F5C9C"), .hasCoat = false, .sleeveEnd = 0.98f},
       {.color = Dye("#2F4468"), .shoes = Dye("#2B2B33")}}}},
    {"men_06",
     {child,
      {Man("#3A2C24", HairForm::Short, 0.95f),
       {.shirt = Dye("#5FA8D9"),
        .accent = Dye("#F2F2F0"),
        .hasCoat = false,
        .sleeveEnd = 1,
        .hasStripes = true},
       {.color = Dye("#5C5A52"), .end = 0.46f, .sockEnd = 0.2f, .shoes = Dye("#E0922F")}}}},
    {"women_07",
     {middling,
      {Woman("#4A3A30", HairForm::Ponytail),
       {.shirt = Dye("#5B7FA6"), .accent = Dye("#F2B84B"), .hasCoat = false},
       {.color = Dye("#3F5C80"), .shoes = Dye("#4A3A2C")}}}},
    {"men_07",
     {tall,
      {Man("#2B2422", HairForm::Shaved, 1.1f),
       {.shirt = Dye("#E0762F"), .accent = Dye("#F6E9A0"), .hasCoat = false, .hasStripes = true},
       {.color = Dye("#39424F"), .stripes = Dye("#F6E9A0"), .shoes = Dye("#4A3A2C")}}}},
    {"student_women_02",
     {middling,
      {Woman("#7A4F38", HairForm::Bob),
       {.shirt = Dye("#F7F5F0"),
        .accent = Dye("#D9475A"),
        .hasCoat = false,
        .sleeveEnd = 1.02f,
        .hasTie = true},
       schoolgirl.bottom}}},
    {"student_man_02",
     {tall,
      {Man("#6E4A32", HairForm::Spiky, 0.98f),
       {.shirt = Dye("#F7F5F0"),
        .accent = Dye("#D9475A"),
        .hasCoat = false,
        .sleeveEnd = 1.02f,
        .hasTie = true},
       schoolboy.bottom}}},
    {"student_sport",
     {middling,
      {Man("#1F1B1B", HairForm::Short, 1.02f),
       {.shirt = Dye("#2F6FB0"), .accent = Dye("#F2F2F0"), .hasCoat = false, .hasStripes = true},
       {.color = Dye("#2F6FB0"), .stripes = Dye("#F2F2F0"), .shoes = Dye("#F2F2F0")}}}},
    {"student_women", {small, schoolgirl}},
    {"student_man", {middling, schoolboy}}};

// Merges a pedestrian's face, hair and clothes into one mesh, as there are many pedestrians to draw.
std::shared_ptr<const Mesh> Dressed(const Look& look) {
    // One mesh means one renderer and one material for each pedestrian, instead of several for
    // face, hair and clothes.
    MeshData all;
    // The four functions can stand in one list because they have the same signature. Each takes
    // the look and returns named forms. The names are dropped here, so a single garment can't be
    // found or exchanged in the finished mesh.
    for (const auto make : {&MakeStillFace, &MakeHair, &MakeTop, &MakeBottom})
        for (auto& [name, form] : make(look))
            all.Add(form);
    return CreateMesh(std::move(all));
}

// Expects the root to be named like a key of the table, without "Npc/". For another name, at()
// throws std::out_of_range before anything is added to the root.
void BuildPasser(SceneObject& root) {
    // Holds the merged meshes by pedestrian name. Each is made when the first pedestrian of its
    // kind is built, so kinds that don't appear cost nothing.
    static RunLocal<std::map<std::string, std::shared_ptr<const Mesh>>> dressed;
    const Passer& passer = passers.at(root.name);
    // This has to come before the rest: the renderer is bound to the skeleton under the root, and
    // the animator is fetched from the root further down.
    AddSkeleton(root, passer.build, "Npc/CrowdAnimator");
    // For a new name, the map inserts a null pointer. As this is a reference to the entry, the
    // assignment below also fills the cache. With a copy, the mesh would be merged again for every
    // pedestrian.
    auto& mesh = (*dressed)[root.name];
    if (!mesh) mesh = Dressed(passer.look);
    auto& renderer = root.AddChild("Body").Add<SkinnedMeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.BindTo(root);
    // A single material is enough for skin, hair and clothes, as they are one mesh.
    renderer.materials = {CharacterMaterial()};
    auto& model = root.Add<BackgroundModelObject>();
    model.mesh_renderers = {&renderer};
    // The animator must exist at this point, because its speed is set right away. The speed is the
    // inverse of the size: a build with a whole of 0.8 plays the animation at 1 / 0.8 = 1.25 times
    // the normal speed, so that short legs keep up.
    model.simple_animation = root.Get<Animator>();
    // Smaller people take quicker steps.
    model.simple_animation->speed = 1 / passer.build.whole;
}

// The constant exists to run this loop at program start, and it must stay below the table, which
// has to be filled by then. The key "women_01" becomes the template "Npc/women_01". The
// AuthoredTemplate objects are temporaries that are gone after each statement, so it is their
// construction that matters. A new pedestrian needs just a new entry in the table.
const bool arePassersRegistered = [] {
    for (const auto& [key, passer] : passers)
        AuthoredTemplate("Npc/" + key, &BuildPasser);
    return true;
}();

}
