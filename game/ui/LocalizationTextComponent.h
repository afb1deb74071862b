#pragma once

#include "engine/localisation/Format.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// Sets a label to a text from a string table, in the player's language.
class LocalizationTextComponent final : public Behaviour {
public:
    Ref<Label> text_label;
    std::string table_name;
    std::string key;
    bool play_on_start = true;

    void SetText(TextArguments arguments = {}) { SetText(table_name, key, std::move(arguments)); }
    void SetText(const std::string& in_table_name, const std::string& in_key, TextArguments arguments = {});

protected:
    void OnStart() override;

private:
    Task<> Fill();
};

}
