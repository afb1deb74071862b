#pragma once

#include "engine/localisation/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/CustomButton.h"

namespace solvane {

struct BadgeData {
    // The number on the badge. If it is below 0, the badge shows `_text` instead, or only a dot if `_text` is
    // empty.
    int _count = -1;
    std::string _text;
    // The badge's picture and its size. An empty sprite leaves both as they are.
    Sprite _sprite;
    glm::vec2 _size = {0, 0};
    bool _active = true;
};

// A small mark on a button: a dot, a number up to 99+, or a short text.
class Badge final : public Behaviour {
public:
    static constexpr int MAX_COUNT = 99;

    Ref<Image> _image;
    Ref<Label> _label;

    void SetData(const BadgeData* data);
    // Hides the badge if `count` is below 1.
    void SetCount(int count);
    void SetText(std::string text);
    void SetText(const std::string& tableName, const std::string& key, TextArguments arguments = {});
    void SetImage(const Sprite& sprite) { SetImage(sprite, sprite.Size()); }
    void SetImage(const Sprite& sprite, glm::vec2 size);
    void SetImage(const SpriteAtlas& atlas, const std::string& name) { SetImage(atlas.GetSprite(name)); }
    void SetImage(const SpriteAtlas& atlas, const std::string& name, glm::vec2 size) {
        SetImage(atlas.GetSprite(name), size);
    }
    void SetImageSize(glm::vec2 size) { _image->rect().SetActualSize(size); }
    void SetActive(bool shown) { object().SetActive(shown); }
    void SetLabelActive(bool shown) { _label->object().SetActive(shown); }

protected:
    void OnCreate() override { SetLabelActive(true); }
};

// A button with badges, numbered from 0. Calls with an index that doesn't exist are ignored.
class BadgeButton final : public CustomButton {
public:
    std::vector<Ref<Badge>> _badges;

    void SetBadge(const BadgeData* data, int index);
    void SetBadge(const BadgeData& data, int index) { SetBadge(&data, index); }
    void SetBadges(const std::vector<BadgeData>& datas);
    void SetActiveBadges(bool shown);
    void SetActiveBadge(bool shown, int index);
};

}
