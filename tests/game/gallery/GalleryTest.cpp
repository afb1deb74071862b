#include "tests/support/Gallery.h"

// `GALLERY=dots ctest --test-dir build/test -R gallery` draws only what is named so.
TEST_CASE("every template can be shown, and its texts fit") {
    const char* wanted = std::getenv("GALLERY");
    LoggedErrors errors;
    Exhibit::ShowAll(wanted ? wanted : "");
    CHECK(errors.texts.empty());
}
