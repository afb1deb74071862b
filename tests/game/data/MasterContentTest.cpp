/*
 * Loads each file in the content's master folder into the table registered under the file's name,
 * and fails for a file without a table, for an exception and for any logged message.
 */
#include "tests/support/MasterContent.h"
#include "engine/core/Log.h"

using namespace solvane;

TEST_CASE("every master data file of the game loads without warnings") {
    // At debug level, the log reports columns that no field reads. Misspelt columns would go unnoticed
    // otherwise.
    log::SetThreshold(LogLevel::Debug);
    std::vector<std::string> complaints;
    int listener = log::AddListener([&](LogLevel, std::string_view text) { complaints.emplace_back(text); });
    for (auto& file : std::filesystem::directory_iterator(ContentFolder() / "master")) {
        std::string name = file.path().stem();
        CAPTURE(name);
        ConvertMasterData* table = ConvertMasterData::Find(name);
        CHECK(table);
        if (table) CHECK_NOTHROW(table->ConvertMaster(MasterFile(name)));
        for (const std::string& complaint : complaints)
            FAIL_CHECK(complaint);
        // Emptied for each file, so that a message is reported only under the file that caused it.
        complaints.clear();
    }
    log::RemoveListener(listener);
    log::SetThreshold(LogLevel::Info);
}
