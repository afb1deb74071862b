#pragma once

namespace engine {

// While it lives, what this thread reads from JSON in vain is logged with the name of its asset: fields that
// a record doesn't have, and values that don't fit. In content they are slips, which nobody would notice;
// what servers and peers send may well be newer.
class JsonCheck {
public:
    explicit JsonCheck(std::string_view asset);
    ~JsonCheck();
    JsonCheck(const JsonCheck&) = delete;

    static JsonCheck* Current();
    void Add(std::string_view record, std::string_view field);
    void Add(std::string_view record, std::string_view field, std::string_view value);

private:
    // Each is told once, however long the lists are.
    void Tell(std::string text);

    const std::string_view asset_;
    JsonCheck* const outer_;
    std::set<std::string> told_;
};

}
