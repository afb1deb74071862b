/*
 * Fills badges with a number, a text or a picture, and hides those with nothing to show.
 * BadgeButton passes data on to its badges by index.
 */
#include "game/ui/Badge.h"

#include "engine/ui/Layout.h"
#include "game/core/LocalizeManager.h"

namespace solvane {

void Badge::SetData(const BadgeData* data) {
    SetActive(data && data->_active);
    if (!data || !data->_active) return;
    // A count of 0 hides the badge again, even though `_active` is true.
    data->_count < 0 ? SetText(data->_text) : SetCount(data->_count);
    if (data->_sprite) SetImage(data->_sprite, data->_size);
}

void Badge::SetCount(int count) {
    SetActive(count >= 1);
    // 99 shows as "99", 100 as "99+".
    if (count >= 1) SetText(count > MAX_COUNT ? fmt::format("{}+", MAX_COUNT) : std::to_string(count));
}

void Badge::SetText(std::string text) {
    // Without text the badge is a round dot. With text it has less padding at its sides, as several badges
    // share a narrow button.
    const float height = Rect::Of(object())->size.y;
    // At a height of 40, an empty badge gets 20 on either side, which makes it as wide as it is
    // high. With text it gets 11.2.
    object().GetRequired<LayoutGroup>().padding = {height * (text.empty() ? 0.5f : 0.28f), 0};
    _label->text = std::move(text);
}

void Badge::SetText(const std::string& tableName, const std::string& key, TextArguments arguments) {
    SetText(LocalizeManager::instance()->GetLocalizedString(tableName, key, std::move(arguments)));
}

void Badge::SetImage(const Sprite& sprite, glm::vec2 size) {
    _image->sprite = sprite;
    SetImageSize(size);
}

void BadgeButton::SetBadge(const BadgeData* data, int index) {
    if (index >= 0 && index < int(_badges.size())) _badges[size_t(index)]->SetData(data);
}

void BadgeButton::SetBadges(const std::vector<BadgeData>& datas) {
    // Data beyond the last badge is ignored, and badges beyond the last data keep what they
    // showed.
    for (size_t i = 0; i < datas.size(); ++i)
        SetBadge(&datas[i], int(i));
}

void BadgeButton::SetActiveBadges(bool shown) {
    for (auto& badge : _badges)
        badge->SetActive(shown);
}

void BadgeButton::SetActiveBadge(bool shown, int index) {
    if (index >= 0 && index < int(_badges.size())) _badges[size_t(index)]->SetActive(shown);
}

}
