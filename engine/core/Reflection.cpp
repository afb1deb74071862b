/*
 * Builds the run-time descriptions of records and enumerations from the source text that the
 * macros pass as strings, and looks up names and values in them. TypeInfo::record() makes a
 * description on first use: it calls the type's describe function, which passes the field names
 * and the addresses in a sample object to RecordInfo::Add. The vector and quaternion types have
 * handwritten describe functions that work the same way.
 */
#include "engine/core/Reflection.h"

#include "engine/core/Error.h"
#include "engine/core/Numbers.h"

namespace engine {
namespace {

// Splits a macro's argument list, such as "first, second, class_".
std::vector<std::string> SplitNames(std::string_view list) {
    std::vector<std::string> names;
    while (!list.empty()) {
        // After the last comma, find returns npos, and the whole rest of the list is the name.
        size_t comma = std::min(list.find(','), list.size());
        std::string_view name = list.substr(0, comma);
        while (!name.empty() && isspace(name.front()))
            name.remove_prefix(1);
        while (!name.empty() && isspace(name.back()))
            name.remove_suffix(1);
        names.emplace_back(name);
        list.remove_prefix(std::min(comma + 1, list.size()));
    }
    return names;
}

bool IsKeyword(std::string_view name) {
    static const std::set<std::string_view> keywords = {
        "auto",     "bool",     "break",  "case",      "catch",  "char",     "class",   "const",
        "continue", "default",  "delete", "do",        "double", "else",     "enum",    "explicit",
        "export",   "extern",   "false",  "float",     "for",    "friend",   "goto",    "if",
        "inline",   "int",      "long",   "namespace", "new",    "operator", "private", "protected",
        "public",   "register", "return", "short",     "signed", "sizeof",   "static",  "struct",
        "switch",   "template", "this",   "throw",     "true",   "try",      "typedef", "typename",
        "union",    "unsigned", "using",  "virtual",   "void",   "volatile", "while"};
    return keywords.contains(name);
}

}

// Pairs the names with the places by position, so there must be a place for every name. Each place
// must lie inside `record`, because the offset is the distance between the two addresses.
void RecordInfo::Add(const void* record, const char* names, std::initializer_list<FieldPlace> places) {
    auto split = SplitNames(names);
    for (size_t i = 0; i < split.size(); ++i) {
        std::string& field = split[i];
        // "class_" becomes "class", but "size_" keeps its underscore, because "size" is no
        // keyword.
        if (field.ends_with('_') && IsKeyword(std::string_view(field).substr(0, field.size() - 1)))
            field.pop_back();
        const FieldPlace& place = places.begin()[i];
        uint32_t offset =
            uint32_t(static_cast<const char*>(place.address) - static_cast<const char*>(record));
        fields.push_back({std::move(field), offset, place.type});
    }
    // The keys of byName are views of the names in `fields`. Growing `fields` can move those
    // strings, so the map is rebuilt after each Add, for example when derived fields follow those
    // of the base. Of two equal names, the first one is found.
    byName.clear();
    for (uint32_t i = 0; i < fields.size(); ++i)
        byName.emplace(fields[i].name, i);
}

// The result is valid only until the next Add, which may move the fields.
const Field* RecordInfo::Find(std::string_view field) const {
    auto at = byName.find(field);
    return at == byName.end() ? nullptr : &fields[at->second];
}

// Counts as the language does: "None, Second = 2, Third" gives 0, 2 and 3. An explicit value is
// recognised only with a space on both sides of the equals sign.
EnumInfo::EnumInfo(const char* enumerators) {
    int64_t value = 0;
    for (const std::string& enumerator : SplitNames(enumerators)) {
        const size_t equals = enumerator.find(" = ");
        if (equals != std::string::npos) value = std::stoll(enumerator.substr(equals + 3));
        names.emplace_back(enumerator.substr(0, equals), value++);
    }
}

// If several enumerators share a value, the first one in the list gives the name.
const std::string* EnumInfo::NameOf(int64_t value) const {
    auto at = std::ranges::find(names, value, &std::pair<std::string, int64_t>::second);
    return at == names.end() ? nullptr : &at->first;
}

const int64_t* EnumInfo::ValueOf(std::string_view name) const {
    auto at = std::ranges::find(names, name, &std::pair<std::string, int64_t>::first);
    return at == names.end() ? nullptr : &at->second;
}

// Several threads may build the description at once, but only one stores its pointer. For the
// others the exchange fails and sets `known` to the stored one, and `made` deletes their copy. The
// stored description is released from its unique_ptr, so the returned reference stays valid.
const RecordInfo& TypeInfo::record() const {
    const RecordInfo* known = recordType->info;
    if (known) return *known;
    auto made = std::make_unique<RecordInfo>();
    recordType->describe(*made);
    // If another thread has stored its description first, use that one.
    return recordType->info.compare_exchange_strong(known, made.get()) ? *made.release() : *known;
}

static void DescribePlanarVector(RecordInfo& info) {
    glm::vec2 v;
    info.name = "Vector";
    info.Add(&v, "x, y", {v.x, v.y});
}
static void DescribeVector(RecordInfo& info) {
    glm::vec3 v;
    info.name = "Vector";
    info.Add(&v, "x, y, z", {v.x, v.y, v.z});
}
static void DescribeQuaternion(RecordInfo& info) {
    glm::quat q;
    info.name = "Vector";
    info.Add(&q, "x, y, z, w", {q.x, q.y, q.z, q.w});
}
static const RecordType planarVectorType = {&DescribePlanarVector}, vectorType = {&DescribeVector},
                        quaternionType = {&DescribeQuaternion};
const TypeInfo TypeInfoOf<glm::vec2>::type = {
    .kind = TypeKind::Record, .size = sizeof(glm::vec2), .name = "Vector", .recordType = &planarVectorType};
const TypeInfo TypeInfoOf<glm::vec3>::type = {
    .kind = TypeKind::Record, .size = sizeof(glm::vec3), .name = "Vector", .recordType = &vectorType};
const TypeInfo TypeInfoOf<glm::quat>::type = {
    .kind = TypeKind::Record, .size = sizeof(glm::quat), .name = "Vector", .recordType = &quaternionType};

void ReadKey(std::string_view text, std::string& key) { key = text; }

// Serves maps with integral keys of any width; MapFunctions::At casts the result to the key type.
// At calls this before it touches the map, so a key that throws adds no element.
void ReadKey(std::string_view text, int64_t& key) {
    if (!ReadNumber(text, key)) throw Error("the key \"{}\" is no number", text);
}

}
