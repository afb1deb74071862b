#pragma once

namespace engine {

// While this object exists, mismatches in the JSON that this thread reads are logged with the asset's name:
// fields that a record doesn't have, and values that don't fit. Check only our own content: data from servers
// and other players may be of a newer version.
class JsonCheck {
public:
    explicit JsonCheck(std::string_view asset);
    ~JsonCheck();
    JsonCheck(const JsonCheck&) = delete;

    static JsonCheck* Current();
    void Add(std::string_view record, std::string_view field);
    void Add(std::string_view record, std::string_view field, std::string_view value);

private:
    // Logs each text only once, as a long list may repeat a mistake in every element.
    void LogOnce(std::string text);

    const std::string_view asset_;
    JsonCheck* const outer_;
    std::set<std::string> told_;
};

}
