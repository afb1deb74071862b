/*
 * Fills in the title screen's player id and its request to tap. Both can show a button's picture
 * in their text when the player uses keys, and the copy button runs whichever action was set last.
 */
#include "game/title/TitleScreenInformation.h"

#include "game/core/LocalizeManager.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/title/Title2Scene.h"
#include "game/ui/KeyGuide.h"

namespace solvane {

// Returns the text `key`. For players who use gamepad or keyboard, returns the variant of the text that shows
// which button to press.
static std::string TextWithKey(Label& label, const std::string& key, const std::string& sprite) {
    if (!SolvaneActionsAssessor::ShowsKeys()) return TitleText(key);
    KeyGuideController::ShowButtonsIn(label);
    // The variant is stored under the same key with a suffix, so "TAP_START" becomes
    // "TAP_START_BUTTON".
    return LocalizeManager::instance()->GetLocalizedString("Title", key + "_BUTTON", {sprite});
}

void TitleScreenInformation::OnCreate() {
    if (copyIdButton) copyIdButton->AddClickEvent({this, [this] { ClickCopyIdButton(); }});
}

void TitleScreenInformation::ClickCopyIdButton() { m_pushCopyIdButton(); }

void TitleScreenInformation::SetPlayerID(int64_t id) {
    std::string digits = std::to_string(id);
    // Ids with fewer than nine digits, 0 among them, count as unknown and can't be copied.
    bool known = digits.size() >= 9;
    if (copyIdButton) copyIdButton->object().SetActive(known);
    if (!known) {
        player_id_text->text = TextWithKey(*player_id_text, "PLAYER_ID_HIDDEN_TEXT", "<sprite=2>");
        return;
    }
    // Splits the digits into threes from the left: 1234567890 becomes "123-456-789-0".
    std::string groups;
    for (size_t i = 0; i < digits.size(); i += 3)
        groups += (i == 0 ? "" : "-") + digits.substr(i, 3);
    player_id_text->text = TitleText("PLAYER_ID") + groups;
}

void TitleScreenInformation::SetTapText() {
    tap_text->text = TextWithKey(*tap_text, "TAP_START", "<sprite=1>");
}

}
