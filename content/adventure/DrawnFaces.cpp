#include "content/ui/Widgets.h"
#include "engine/core/RunLocal.h"
#include "game/adventure/player/Adv2DFaceController.h"
#include "game/adventure/player/AdvCharaBustUpController.h"

using namespace solvane;

namespace {

// The pictures of a face stand side by side in one file, and differ only in eyes and mouth.
constexpr std::array drawn_moods = {"calm", "smile", "anger", "sorrow", "surprise", "think", "shy"};
constexpr int closed = 7, speaking = 8, pictures = 9;
constexpr float size = 340;
// Parts of a character's picture: upper left corner and size, as fractions of the picture's size. `shown`
// leaves out the clothes, because the character may wear other clothes in the game.
constexpr Box shown = {{0.07f, 0}, {0.86f, 0.86f}}, brows_and_eyes = {{0.28f, 0.24f}, {0.47f, 0.29f}},
              eyes = {{0.28f, 0.37f}, {0.47f, 0.16f}}, mouth = {{0.38f, 0.56f}, {0.25f, 0.14f}};

std::shared_ptr<const Picture> Sheet(const std::string& key) {
    static RunLocal<std::map<std::string, std::shared_ptr<const Picture>>> sheets;
    auto& sheet = (*sheets)[key];
    if (!sheet) sheet = std::make_shared<Picture>(Pixels::FromPng(Catalogue::ReadFile(key)));
    return sheet;
}

Sprite Piece(const std::string& key, int picture, const Box& part) {
    const glm::vec2 width = {1.0f / pictures, 1};
    return {Sheet(key), {(glm::vec2(picture, 0) + part.min) * width, part.size * width}};
}

Image& AddPart(SceneObject& root, const char* name, const Box& part, Sprite sprite) {
    const glm::vec2 scale = size / shown.size;
    auto& image = ui::Picture(root, name, part.size * scale, std::move(sprite));
    Rect::Of(image.object())->AnchorAt({0, 1}, {0, 1}, (part.min - shown.min) * scale * glm::vec2(1, -1));
    return image;
}

void Draw(SceneObject& object, const std::string& key) {
    auto& face = object.Add<Adv2DFaceController>();
    face._root = &ui::Area(object, "Root");
    SceneObject& root = face._root->object();
    // Draw the same frame around the face as around the picture of a sub-camera.
    constexpr float border = 10;
    auto& frame = parts::Shape(root, "Frame", Color(1), 20);
    Rect::Of(frame.object())->Fill(-border, -border, -border, -border);
    Rect::Of(parts::Shape(root, "Ground", ParseColor("#BCD9EC"), 12).object())->Fill();
    AddPart(root, "Head", shown, Piece(key, 0, shown));
    for (const auto& [name, part] : {std::pair("目", brows_and_eyes), {"口", mouth}}) {
        auto& image = AddPart(root, name, part, Piece(key, 0, part));
        auto& parts = image.object().Add<Adv2DFaceParts>();
        parts._targetImage = &image;
        for (int mood = 0; mood < int(drawn_moods.size()); ++mood)
            parts.partsList.push_back({drawn_moods[size_t(mood)], Piece(key, mood, part)});
        face._facePartsList.emplace_back(&parts);
    }
    // The pictures for blinking and speaking lie over the face. While the character does neither, they are
    // empty.
    const Sprite none = Paint({.color = "#00000000", .width = 4, .height = 4});
    auto& alive = object.Add<AdvCharaBustUpController>();
    alive.eyeImage = &AddPart(root, "Lids", eyes, none);
    alive.eyeSprites = {none, Piece(key, closed, eyes)};
    alive.mouthImage = &AddPart(root, "Lips", mouth, none);
    alive.mouthSprites = {none, Piece(key, speaking, mouth)};
}

}

// `DRAWN` in content/adventure/make.py tells which characters these names stand for.
static const bool drawnFacesAreRegistered = [] {
    for (const char* name : {"Haru", "Ren", "Sora", "Mio", "GangLeader", "OldLady", "DockWorker", "Librarian",
                             "Pupil", "LittleGirl", "LostFather", "Sailor"})
        AuthoredTemplate(fmt::format("adventure/Face_{}", name), [](SceneObject& root) {
            root.Add<Rect>().Fill();
            Draw(root, "adventure/" + root.name);
        });
    // Each of these four characters can lead the party. Stories find the leader's face by the character's id.
    for (int character = 1; character <= 4; ++character)
        AuthoredTemplate(fmt::format("adventure/Leader_{}", character), [](SceneObject& root) {
            root.Add<Rect>().Fill();
            constexpr std::array names = {"Haru", "Ren", "Sora", "Mio"};
            Draw(root, fmt::format("adventure/Face_{}", names.at(size_t(root.name.back() - '1'))));
        });
    return true;
}();
