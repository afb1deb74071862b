/*
 * Registers templates for the skeletons, for the parts of each costume and for a pair of glasses.
 * One function builds many templates, so the name of the root object selects the data:
 * BuildSkeleton looks it up in `builds`, and BuildPart splits it into a part and a costume id.
 * Skeletons and parts are separate templates that agree on bone names, so a costume fits a
 * skeleton of another size. The tables are filled during static initialization, from top to
 * bottom, and the registration at the end reads them, so keep this order.
 */
#include "content/character/Parts.h"
#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/core/RunLocal.h"
#include "engine/render/Renderer.h"
#include "game/world/SolvaneSpringManager.h"

using namespace solvane;
using namespace solvane::body;

// Skeletons

static const std::map<std::string, Build> builds = {
    {"S_bone", {0.9f, 0.97f, 1.12f}},    {"M_bone", {1, 1, 1.05f}},
    {"L_bone", {1.08f, 1.07f, 0.96f}},   {"X_bone", {1.14f, 1.18f, 0.88f}},
    {"G_bone", {1.35f, 1.25f, 0.82f}},   {"bone_1001", {1, 1, 1.05f}},
    {"bone_101", {1, 1, 1.05f}},         {"bone_102", {1, 1, 1.05f}},
    {"bone_201", {1.06f, 1.03f, 1}},     {"bone_301", {0.94f, 0.96f, 1.12f}},
    {"bone_401", {0.98f, 0.97f, 1.08f}}, {"bone_509", {0.7f, 0.96f, 1.28f}}};

// Adds one object per bone below `root` and returns them in the order of the Bone enum, so the
// result can be indexed by Bone. This works because a parent comes before its children in Bones().
std::vector<SceneObject*> body::AddSkeleton(SceneObject& root, const Build& build, const char* controller) {
    std::vector<SceneObject*> made;
    for (const BoneData& bone : Bones()) {
        const bool isRoot = made.empty();
        SceneObject& object = (isRoot ? root : *made[bone.parent]).AddChild(bone.name);
        // Turns rest positions into offsets from the parent. For the right hand this is (0.226,
        // 0.775, 0.008) - (0.197, 0.97, -0.004) = (0.029, -0.195, 0.012). The scales below don't
        // change these numbers; they act through the hierarchy.
        object.transform.SetLocalPosition(bone.place - Bones()[bone.parent].place);
        made.push_back(&object);
    }
    // Scales are inherited: the spine's also reaches the chest, arms, neck and head, so the head
    // ends up with the product of all three, while the legs have just `whole`.
    made[Root]->transform.SetLocalScale(glm::vec3(build.whole));
    made[Spine]->transform.SetLocalScale(glm::vec3(build.upper));
    made[Head]->transform.SetLocalScale(glm::vec3(build.head));

    auto& animator = root.Add<Animator>();
    // Tells the animator which object stands for which human bone. Hair, root and accessory bones
    // have no counterpart and are skipped.
    for (const BoneData& bone : Bones())
        if (bone.human != HumanBone::Count) animator.human[bone.human] = bone.name;
    animator.SetController(AssetRef<AnimatorController>(controller).Get());
    // The result of the loading isn't awaited, so the skeleton may be returned before its clips
    // are there.
    animator.LoadClips().Forget();
    return made;
}

// The root must bear a key of `builds` as its name, otherwise `at` throws.
static void BuildSkeleton(SceneObject& root) {
    const auto bones = AddSkeleton(root, builds.at(root.name), "Pawn_Base_Animator");
    auto& springs = root.Add<SolvaneSpringManager>();
    // Names the first bone of each strand, left and right. The other hair bones are their
    // descendants.
    springs.chains = {bones[Hair], bones[Hair + 1]};
    springs.balls = {{bones[Chest], 0.11f}};
}

// Hair, eyes and clothes of the characters

static Color Paint(const char* text) { return ParseColor(text); }

static const Person haru = {.hair = Paint("#C9743C"), .eyes = Paint("#4E8C6A")};
static const Person ren = {
    .hair = Paint("#A8323E"), .eyes = Paint("#B5652F"), .hairForm = HairForm::Spiky, .build = 1.06f};
static const Person sora = {.hair = Paint("#6E4A3C"),
                            .eyes = Paint("#3E93AD"),
                            .hairForm = HairForm::Bob,
                            .build = 0.9f,
                            .isGentle = true};
static const Person mio = {.hair = Paint("#3D2F5C"),
                           .eyes = Paint("#8C5BD9"),
                           .hairForm = HairForm::Ponytail,
                           .build = 0.9f,
                           .isSharp = true};
// Fills Person by position, so its arguments must follow the order in which the fields are
// declared. Skin and eyes are the same for everyone made here; a person who needs other colours is
// written out in the table, as for 511.
static Person Ruffian(const char* hair, HairForm form, float build, bool hidesEyes = false) {
    return {Paint("#E2B48E"), Paint(hair), Paint("#6B4A2E"), form, build, false, true, hidesEyes};
}

// A look consists of a person, a top, a bottom and, if given, a head piece. Fields that aren't
// named keep the defaults of their types.
static const Look morning = {
    haru, {.shirt = Paint("#F4F1EA"), .coat = Paint("#E58A56"), .accent = Paint("#FBE3C4")}, {}};
// A `coatEnd` below 0.8, the height of the hips in Clothes.cpp, adds a free hanging part to the
// coat. Here it reaches down to 0.52.
static const Look winter = {
    haru, {.shirt = Paint("#5B7394"), .coat = Paint("#DDE6F0"), .coatEnd = 0.52f, .hasScarf = true}, {}};
static const Look wall = {ren,
                          {.shirt = Paint("#D9475A"), .coat = Paint("#23262F"), .accent = Paint("#D8B45A")},
                          {.color = Paint("#23262F")}};
// For a skirt, `end` is the height of its hem. The legs below it are made as bare skin down to the
// socks, without trouser legs.
static const Look breeze = {
    sora,
    {.coat = Paint("#4CA8C3"), .accent = Paint("#F7F3E8")},
    {.color = Paint("#3B5B78"), .end = 0.52f, .isSkirt = true, .shoes = Paint("#6B4636")}};
static const Look dusk = {
    mio,
    {.shirt = Paint("#2B2838"), .coat = Paint("#5A4689"), .accent = Paint("#C9A8F5"), .coatEnd = 0.42f},
    {.color = Paint("#2B2838"), .shoes = Paint("#1F1D28")}};

using Piece = HeadPiece::Form;
// Costumes for the summer festival: a short coat, and trousers that end at the knee.
static Look Festival(const Person& person, const char* coat, const char* accent, HeadPiece head) {
    // The sleeves end at 0.98, just above the elbow at 0.97, and the trousers at 0.44, just above
    // the knee at 0.43. Since the trousers are short, MakeBottom adds skin from 0.11 to 0.47,
    // which overlaps the sock below and the trousers above by a little.
    return {person,
            {.shirt = Paint("#F7F3E8"),
             .coat = Paint(coat),
             .accent = Paint(accent),
             .coatEnd = 0.6f,
             .sleeveEnd = 0.98f},
            {.color = Paint("#2B3450"),
             .end = 0.44f,
             .socks = Paint("#F7F3E8"),
             .sockEnd = 0.12f,
             .shoes = Paint("#8C5A3C")},
            head};
}

// The keys are costume ids, or character ids for characters without a costume.
static const std::map<int, Look> looks = {
    {101, morning},
    {102, winter},
    {201, wall},
    {301, breeze},
    {401, dusk},
    {1001, morning},
    {1002, winter},
    {2001, wall},
    {2002,
     {ren,
      {.shirt = Paint("#2A2A30"), .coat = Paint("#D9475A"), .accent = Paint("#F2B84B"), .sleeveEnd = 1},
      {.color = Paint("#3A3540")}}},
    {3001, breeze},
    {4001, dusk},
    {1011, Festival(haru, "#2F5FA8", "#F2B84B", {Piece::Band, Paint("#F2F2F0")})},
    {2011, Festival(ren, "#A8323E", "#F2F2F0", {Piece::Band, Paint("#23262F")})},
    {3011, Festival(sora, "#3E93AD", "#F58CA6", {Piece::Ribbon, Paint("#F58CA6")})},
    {4011, Festival(mio, "#4B3A78", "#C9A8F5", {Piece::Ribbon, Paint("#F2B84B")})},
    {9111, {haru, {}, {}, {Piece::Cap, Paint("#3D6FC7")}}},
    {9211, {ren, {}, {}, {Piece::Band, Paint("#F2F2F0")}}},
    {9311, {sora, {}, {}, {Piece::Ribbon, Paint("#D9475A")}}},
    {9411, {mio, {}, {}, {Piece::Ears, Paint("#2B2838")}}},
    {501,
     {Ruffian("#D9B34A", HairForm::Spiky, 1),
      {.shirt = Paint("#6A4C7A"), .accent = Paint("#E6C84F"), .hasCoat = false, .hasStripes = true},
      {.color = Paint("#6A4C7A"), .stripes = Paint("#E6C84F"), .shoes = Paint("#E8E6E0")}}},
    {502,
     {Ruffian("#2B2626", HairForm::Shaved, 1.14f, true),
      {.coat = Paint("#26262C"), .accent = Paint("#17171B"), .hasTie = true},
      {.color = Paint("#26262C")}}},
    {503,
     {Ruffian("#1F1B1B", HairForm::Quiff, 1.16f),
      {.shirt = Paint("#EDE6DA"), .coat = Paint("#33262B"), .accent = Paint("#B8323C"), .coatEnd = 0.3f},
      {.color = Paint("#33262B")}}},
    {504,
     {Ruffian("#7A5A48", HairForm::Bob, 0.94f),
      {.shirt = Paint("#D9E8DF"), .coat = Paint("#F2F4F1"), .accent = Paint("#D9475A"), .coatEnd = 0.42f},
      {.color = Paint("#4A6B5C")}}},
    {505,
     {{.hair = Paint("#D6D0CB"), .eyes = Paint("#6B5140"), .hairForm = HairForm::Bun, .isOld = true},
      {.shirt = Paint("#E9E2F0"), .coat = Paint("#8C6E9C"), .accent = Paint("#E9E2F0"), .coatEnd = 0.5f},
      {.color = Paint("#5C5468"), .shoes = Paint("#4A3F4F")}}},
    {506,
     {{.hair = Paint("#3A302C"), .eyes = Paint("#4B4038"), .build = 1.08f},
      {.shirt = Paint("#E58A2F"), .accent = Paint("#F4F1C0"), .hasCoat = false, .hasStripes = true},
      {.color = Paint("#3A5478"), .shoes = Paint("#5C4630")}}},
    {507,
     {{.hair = Paint("#4A3328"), .eyes = Paint("#4E8C6A"), .hairForm = HairForm::Ponytail, .isGentle = true},
      {.shirt = Paint("#F4F1EA"), .coat = Paint("#5B7F6E"), .accent = Paint("#F4F1EA")},
      {.color = Paint("#6B5A4E"), .end = 0.42f, .isSkirt = true}}},
    {508,
     {{.hair = Paint("#3A2C2A"), .eyes = Paint("#6B5140"), .hairForm = HairForm::Braids, .isGentle = true},
      {.coat = Paint("#2F3E66"), .accent = Paint("#D9475A"), .hasTie = true},
      {.color = Paint("#4A5A8C"), .end = 0.5f, .isSkirt = true, .socks = Paint("#26304D")}}},
    {509,
     {{.hair = Paint("#4A332B"), .eyes = Paint("#5B7F3E"), .hairForm = HairForm::Bob, .isGentle = true},
      {.shirt = Paint("#F7F3E8"), .coat = Paint("#F2C230"), .accent = Paint("#F7F3E8"), .coatEnd = 0.62f},
      {.color = Paint("#C9503F"), .end = 0.5f, .isSkirt = true, .shoes = Paint("#C9503F")}}},
    {510,
     {{.hair = Paint("#6E5B4B"), .eyes = Paint("#4B4038"), .hairForm = HairForm::Shaved, .build = 1.1f},
      {.shirt = Paint("#DDE8F0"), .coat = Paint("#6E8FA6"), .accent = Paint("#F7F3E8"), .hasScarf = true},
      {.color = Paint("#8C7B62"), .shoes = Paint("#5C4630")}}},
    {511,
     {{Paint("#D9A67C"), Paint("#8C2F39"), Paint("#6B4A2E"), HairForm::Quiff, 1.2f, false, true},
      {.shirt = Paint("#2B2B33"), .coat = Paint("#7A1F2B"), .accent = Paint("#E6C84F"), .coatEnd = 0.34f},
      {.color = Paint("#2B2B33")}}},
    {512,
     {{.skin = Paint("#D9A27C"),
       .hair = Paint("#E4DED2"),
       .eyes = Paint("#3E6B8C"),
       .hairForm = HairForm::Shaved,
       .build = 1.26f,
       .isGrim = true,
       .hasBeard = true},
      {.shirt = Paint("#F4F1EA"), .coat = Paint("#1F2B47"), .accent = Paint("#E3B23C"), .coatEnd = 0.34f},
      {.color = Paint("#3A2A2A"), .shoes = Paint("#2B2320")},
      {Piece::Cap, Paint("#1F2B47")}}},
    {513,
     {Ruffian("#2E3B4B", HairForm::Shaved, 1.02f),
      {.shirt = Paint("#F4F6F8"),
       .accent = Paint("#2F5FA8"),
       .hasCoat = false,
       .hasScarf = true,
       .hasStripes = true},
      {.color = Paint("#2B3F63"), .shoes = Paint("#3A3A44")},
      {Piece::Cap, Paint("#F4F6F8")}}},
    {514,
     {{.skin = Paint("#C98F66"),
       .hair = Paint("#3B332E"),
       .eyes = Paint("#4E6B5A"),
       .hairForm = HairForm::Shaved,
       .build = 1.22f,
       .isGrim = true},
      {.shirt = Paint("#F1ECDF"),
       .coat = Paint("#2F5B57"),
       .accent = Paint("#E3B23C"),
       .coatEnd = 0.74f,
       .sleeveEnd = 1.02f},
      {.color = Paint("#26324A"), .shoes = Paint("#2B2B33")},
      {Piece::Band, Paint("#C8402F")}}},
    // Characters who appear only in the field.
    {521,
     {{.hair = Paint("#5A3A2C"), .eyes = Paint("#6B5140"), .hairForm = HairForm::Bun, .build = 1.06f},
      {.shirt = Paint("#F4F1EA"), .coat = Paint("#D9534F"), .accent = Paint("#F4F1EA"), .coatEnd = 0.5f},
      {.color = Paint("#3F4A5C"), .shoes = Paint("#5C4630")},
      {Piece::Band, Paint("#F4F1EA")}}},
    {522,
     {{.hair = Paint("#2B2422"), .eyes = Paint("#4B4038"), .hairForm = HairForm::Spiky},
      {.shirt = Paint("#F7F3E8"), .coat = Paint("#2F5FA8"), .accent = Paint("#E3B23C"), .coatEnd = 0.62f},
      {.color = Paint("#F2F2F0"), .shoes = Paint("#2B2B33")},
      {Piece::Band, Paint("#E3B23C")}}},
    {523,
     {{.hair = Paint("#C9C4BC"), .eyes = Paint("#4B4038"), .hairForm = HairForm::Shaved, .isOld = true},
      {.shirt = Paint("#E6DCC8"), .coat = Paint("#7A8F5A"), .accent = Paint("#C9A86B"), .coatEnd = 0.8f},
      {.color = Paint("#6B7A5C"), .shoes = Paint("#3F5C4A")},
      {Piece::Cap, Paint("#D9C08A")}}},
    {9001,
     {{},
      {.shirt = Paint("#3D6FC7"), .accent = Paint("#F4F4F4"), .hasCoat = false, .hasStripes = true},
      {.color = Paint("#3D6FC7"), .stripes = Paint("#F4F4F4"), .shoes = Paint("#F0F0F0")}}},
    {9002,
     {{.build = 1.1f},
      {.shirt = Paint("#F7F7F5"), .accent = Paint("#F58CA6"), .hasCoat = false, .sleeveEnd = 1.04f},
      {}}},
    {9003, {{}, {}, {.color = Paint("#5F86B3"), .end = 0.5f, .sockEnd = 0.16f, .shoes = Paint("#D9475A")}}}};

// Throws std::out_of_range for an id without a look. The reference stays valid, because the table
// is constant and static.
const Look& body::LookOf(int costume_id) { return looks.at(costume_id); }

using PartMaker = Meshes (*)(const Look&);
// The keys are the first part of a template name and must not contain an underscore, since
// BuildPart splits at the first one. A part added here is registered for every look, so its
// function must cope with all of them.
static const std::map<std::string, PartMaker> makers = {
    {"face", &MakeFace}, {"head", &MakeHair}, {"top", &MakeTop}, {"bottom", &MakeBottom}};

// Returns one material that all character parts and the glasses share, made at the first call.
// Colours are painted into the forms, so they need no materials of their own. A change to this
// material shows on everything that uses it.
std::shared_ptr<Material> body::CharacterMaterial() {
    static RunLocal<std::shared_ptr<Material>> material;
    if (!*material) {
        *material = std::make_shared<Material>();
        (*material)->doubleSided = true;
    }
    return *material;
}

// Builds any part of any costume. The first object with a given name creates the meshes; later
// ones with that name reuse them and get just their own renderers.
static void BuildPart(SceneObject& root) {
    using MadeMeshes = std::map<std::string, std::shared_ptr<const Mesh>>;
    static RunLocal<std::map<std::string, MadeMeshes>> made;
    // The full name is the key, so top_101 and top_1001 have separate meshes although both use the
    // same look.
    MadeMeshes& meshes = (*made)[root.name];
    if (meshes.empty()) {
        size_t line = root.name.find('_');
        // For the name top_1011, the part is "top" and the id 1011. An unknown part or id throws
        // here, as does text that isn't a number.
        const Look& look = looks.at(std::stoi(root.name.substr(line + 1)));
        // The maker's result lives until the loop ends, so its forms can be moved out instead of
        // copied.
        for (auto& [name, form] : makers.at(root.name.substr(0, line))(look))
            meshes[name] = CreateMesh(std::move(form));
    }
    for (auto& [name, mesh] : meshes) {
        // The child takes the name of the mesh, such as msh_shirt, so the names chosen by the
        // makers are also names in the scene.
        auto& renderer = root.AddChild(name).Add<SkinnedMeshRenderer>();
        renderer.SetMesh(mesh);
        renderer.materials = {CharacterMaterial()};
    }
}

static const AuthoredTemplate glasses("glasses_9004", [](SceneObject& root) {
    // The glasses have no bone weights. A plain MeshRenderer draws them, and they move stiffly
    // with the object they are attached to.
    root.Add<MeshRenderer>().Set(MakeGlasses(ParseColor("#3A2A2A")), CharacterMaterial());
});

// The value isn't the point: initializing it runs the registration. It must stay below `builds`,
// `looks` and `makers`, which would still be empty otherwise.
static const bool areRegistered = [] {
    for (auto& [name, build] : builds)
        AuthoredTemplate(name, &BuildSkeleton);
    // Crosses looks with parts. Costume 1011 gives face_1011, head_1011, top_1011 and bottom_1011,
    // so a new entry in `looks` needs no further registration.
    for (auto& [costume, look] : looks)
        for (auto& [part, make] : makers)
            AuthoredTemplate(fmt::format("{}_{}", part, costume), &BuildPart);
    return true;
}();
