#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/ui/Label.h"

namespace solvane {

// The text of a speech balloon in the field. Shows the lines of the text in turn, again and again.
class FieldMessage final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Label> message;

    // Shows a row of the table of field messages; an unknown id changes nothing.
    void SetMessage(int in_field_message_id);
    void SetMessage(std::string in_table_name, std::string in_key) {
        Show(std::move(in_table_name), std::move(in_key)).Forget();
    }

protected:
    void OnFrame() override;

private:
    static constexpr float CHANGE_TIME = 2;
    Task<> Show(std::string table, std::string key);

    std::vector<std::string> message_list;
    size_t current_message_index = 0;
    float timer = 0;
    LatestRequest textRequest_;
};

}
