#pragma once

namespace engine {

// Reflection for plain structs. FIELDS, as the last line, lists the fields that JSON, tables and log lines
// contain.
//
//     struct ItemData {
//         int itemId = 0;
//         std::string name;
//         FIELDS(ItemData, itemId, name)
//     };
//
// DERIVED_FIELDS(Name, Base, …) adds fields to those of the base. A field that is named after a C++ keyword
// has a trailing underscore in the code, but not in data. Everything here is type-erased: records hardly add
// to compile times, and the readers and writers are compiled only once.

enum class TypeKind : uint8_t {
    Bool,
    Signed,
    Unsigned,
    Float,
    Text,
    Enum,
    Record,
    List,
    Map,
    Holder,
    Custom
};

struct TypeInfo;
struct RecordInfo;
struct EnumInfo;

// The elements of a list, which lie one after another in memory.
struct Elements {
    const void* first = nullptr;
    size_t count = 0;
};

// Type-erased functions of a list. A holder (optional, shared or unique pointer) is a list of at most one
// element.
struct ListCalls {
    // Adds new elements or removes the last ones. Returns the address of the first element.
    void* (*resize)(void* list, size_t count);
    Elements (*view)(const void* list);
};

struct MapCalls {
    void (*clear)(void* map);
    // Finds or adds the element of a key, which is given as text.
    void* (*at)(void* map, std::string_view key);
    void (*each)(const void* map, void* context,
                 void (*call)(void* context, std::string_view key, const void* element));
};

// The functions that read and write a type with a text form of its own, such as a date.
struct CustomCalls {
    bool (*read)(void* value, std::string_view text);
    std::string (*write)(const void* value);
};

// Describes a record when its fields are first needed, and keeps the description.
struct RecordType {
    void (*describe)(RecordInfo& info);
    mutable std::atomic<const RecordInfo*> info = nullptr;
};

struct TypeInfo {
    TypeKind kind;
    uint32_t size;
    const char* name = "";
    bool isSigned = false;
    const RecordType* recordType = nullptr;
    const EnumInfo& (*names)() = nullptr;
    const TypeInfo* element = nullptr;
    const ListCalls* list = nullptr;
    const MapCalls* map = nullptr;
    const CustomCalls* custom = nullptr;

    const RecordInfo& record() const;
};

template <class T> struct TypeInfoOf;

// NewValue creates a T for code that doesn't know the type. A std::shared_ptr<void> with DeleteValue compiles
// to far less code than a std::shared_ptr<T>.
template <class T> void DeleteValue(void* value) { delete static_cast<T*>(value); }
template <class T> std::shared_ptr<void> NewValue() { return {static_cast<void*>(new T()), &DeleteValue<T>}; }

// The address and the type of a field in a record. RecordInfo::Add turns the address into an offset.
struct FieldPlace {
    const void* address;
    const TypeInfo* type;
    template <class T> FieldPlace(const T& field) : address(&field), type(&TypeInfoOf<T>::type) {}
};

struct Field {
    std::string name;
    uint32_t offset;
    const TypeInfo* type;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct RecordInfo {
    std::string name;
    std::vector<Field> fields;
    std::unordered_map<std::string_view, uint32_t> byName;

    void Add(const void* record, const char* names, std::initializer_list<FieldPlace> places);
    const Field* Find(std::string_view field) const;
};

template <class T> void DescribeRecord(RecordInfo& info) { T().DescribeFields(info); }
template <class T> inline constinit const RecordType recordType = {&DescribeRecord<T>};

#define FIELDS(Name, ...)                                                                                    \
    template <class Info> void DescribeFields(Info& record_) const {                                         \
        if (record_.name.empty()) record_.name = #Name;                                                      \
        record_.Add(this, #__VA_ARGS__, {__VA_ARGS__});                                                      \
    }

#define DERIVED_FIELDS(Name, Base, ...)                                                                      \
    template <class Info> void DescribeFields(Info& record_) const {                                         \
        if (record_.name.empty()) record_.name = #Name;                                                      \
        Base::DescribeFields(record_);                                                                       \
        record_.Add(this, #__VA_ARGS__, {__VA_ARGS__});                                                      \
    }

struct EnumInfo {
    // `enumerators` is the list from the source code, such as "None, Second = 2, Third".
    explicit EnumInfo(const char* enumerators);
    std::vector<std::pair<std::string, int64_t>> names;

    const std::string* NameOf(int64_t value) const;
    const int64_t* ValueOf(std::string_view name) const;
};

// Defines an enumeration whose names can be used in data and log lines. Other enumerations appear there as
// numbers.
#define NAMED_ENUM(Name, ...)                                                                                \
    enum class Name { __VA_ARGS__ };                                                                         \
    inline ENUM_NAMES(Name, #__VA_ARGS__)
// The same as NAMED_ENUM, for an enumeration inside a class.
#define MEMBER_ENUM(Name, ...)                                                                               \
    enum class Name { __VA_ARGS__ };                                                                         \
    friend ENUM_NAMES(Name, #__VA_ARGS__)
#define ENUM_NAMES(Name, enumerators)                                                                        \
    const engine::EnumInfo& NamesOfEnum(Name) {                                                              \
        static const engine::EnumInfo info(enumerators);                                                     \
        return info;                                                                                         \
    }

template <class E> std::string EnumName(E value) {
    const std::string* name = NamesOfEnum(value).NameOf(int64_t(value));
    return name ? *name : std::to_string(int64_t(value));
}

// Convert the keys of maps to text, and back.
inline std::string KeyText(const std::string& key) { return key; }
template <std::integral K> std::string KeyText(K key) { return std::to_string(key); }
void ReadKey(std::string_view text, std::string& key);
void ReadKey(std::string_view text, int64_t& key);

namespace detail {

template <class T>
concept ListLike = requires(T list) {
    list.emplace_back();
    list.clear();
};
template <class T>
concept MapLike = requires { typename T::mapped_type; };
template <class T>
concept HolderLike = requires(T holder) {
    holder.reset();
    *holder;
};
template <class T>
concept Described = requires(const T& record, RecordInfo& info) { record.DescribeFields(info); };
template <class T>
concept NamedEnum = requires(T value) { NamesOfEnum(value); };
template <class T>
concept WithText = requires(T& value, std::string_view text) {
    { ReadText(text, value) } -> std::same_as<bool>;
};

template <class T> constexpr const char* NumberName() {
    if constexpr (std::is_same_v<T, bool>) return "Boolean";
    if constexpr (std::is_floating_point_v<T>) return sizeof(T) == 4 ? "Single" : "Double";
    constexpr const char* names[2][4] = {{"Byte", "UInt16", "UInt32", "UInt64"},
                                         {"SByte", "Int16", "Int32", "Int64"}};
    constexpr int width = sizeof(T) == 1 ? 0 : sizeof(T) == 2 ? 1 : sizeof(T) == 4 ? 2 : 3;
    return names[std::is_signed_v<T>][width];
}

// Implements ListCalls for a list of type T. Lambdas in place of the static functions would compile to twice
// as many functions.
template <class T> struct ListFunctions {
    static void* Resize(void* list, size_t count) {
        static_cast<T*>(list)->resize(count);
        return const_cast<void*>(View(list).first);
    }
    static Elements View(const void* list) {
        return {static_cast<const T*>(list)->data(), static_cast<const T*>(list)->size()};
    }
    static constexpr ListCalls calls = {&Resize, &View};
};

template <class T> void Refill(std::optional<T>& holder) { holder.emplace(); }
template <class T> void Refill(std::shared_ptr<T>& holder) {
    holder = std::make_shared<std::remove_const_t<T>>();
}
template <class T> void Refill(std::unique_ptr<T>& holder) { holder = std::make_unique<T>(); }

template <class T> struct HolderFunctions {
    static void* Resize(void* holder, size_t count) {
        T& held = *static_cast<T*>(holder);
        if (count == 0) held.reset();
        if (count == 1 && !held) Refill(held);
        // The held value may be const, but the caller of Resize has to fill it, so cast the const away.
        return const_cast<void*>(View(holder).first);
    }
    static Elements View(const void* holder) {
        const T& held = *static_cast<const T*>(holder);
        return held ? Elements{&*held, 1} : Elements{};
    }
    static constexpr ListCalls calls = {&Resize, &View};
};

template <class T> struct MapFunctions {
    static void Clear(void* map) { static_cast<T*>(map)->clear(); }
    static void* At(void* map, std::string_view text) {
        using Key = std::conditional_t<std::is_integral_v<typename T::key_type>, int64_t, std::string>;
        Key key{};
        ReadKey(text, key);
        return &(*static_cast<T*>(map))[typename T::key_type(key)];
    }
    static void Each(const void* map, void* context, void (*call)(void*, std::string_view, const void*)) {
        for (const auto& [key, element] : *static_cast<const T*>(map))
            call(context, KeyText(key), &element);
    }
    static constexpr MapCalls calls = {&Clear, &At, &Each};
};

template <class T> constexpr CustomCalls customCalls = {
    [](void* value, std::string_view text) { return ReadText(text, *static_cast<T*>(value)); },
    [](const void* value) { return ToText(*static_cast<const T*>(value)); }};

template <class T> constexpr TypeInfo Describe() {
    if constexpr (std::is_same_v<T, bool>)
        return {TypeKind::Bool, sizeof(T), NumberName<T>()};
    else if constexpr (std::is_integral_v<T>)
        return {std::is_signed_v<T> ? TypeKind::Signed : TypeKind::Unsigned, sizeof(T), NumberName<T>(),
                std::is_signed_v<T>};
    else if constexpr (std::is_floating_point_v<T>)
        return {TypeKind::Float, sizeof(T), NumberName<T>(), true};
    else if constexpr (std::is_enum_v<T>) {
        TypeInfo type = {TypeKind::Enum, sizeof(T), "Enum", std::is_signed_v<std::underlying_type_t<T>>};
        if constexpr (NamedEnum<T>) type.names = []() -> const EnumInfo& { return NamesOfEnum(T()); };
        return type;
    } else if constexpr (std::is_same_v<T, std::string>)
        return {TypeKind::Text, sizeof(T), "String"};
    else if constexpr (Described<T>)
        return {.kind = TypeKind::Record, .size = sizeof(T), .name = "Record", .recordType = &recordType<T>};
    else if constexpr (WithText<T>)
        return {.kind = TypeKind::Custom, .size = sizeof(T), .name = "Text", .custom = &customCalls<T>};
    else if constexpr (MapLike<T>)
        return {.kind = TypeKind::Map,
                .size = sizeof(T),
                .name = "Map",
                .element = &TypeInfoOf<typename T::mapped_type>::type,
                .map = &MapFunctions<T>::calls};
    else if constexpr (ListLike<T>)
        return {.kind = TypeKind::List,
                .size = sizeof(T),
                .name = "List",
                .element = &TypeInfoOf<typename T::value_type>::type,
                .list = &ListFunctions<T>::calls};
    else {
        static_assert(HolderLike<T>, "this type can't be a field: give it FIELDS, or ReadText and ToText");
        return {.kind = TypeKind::Holder,
                .size = sizeof(T),
                .name = "Optional",
                .element = &TypeInfoOf<std::remove_cvref_t<decltype(*std::declval<T>())>>::type,
                .list = &HolderFunctions<T>::calls};
    }
}

}

template <class T> struct TypeInfoOf {
    static constexpr TypeInfo type = detail::Describe<T>();
};

// Vectors and quaternions are records with the members x, y, z and w.
template <> struct TypeInfoOf<glm::vec2> {
    static const TypeInfo type;
};
template <> struct TypeInfoOf<glm::vec3> {
    static const TypeInfo type;
};
template <> struct TypeInfoOf<glm::quat> {
    static const TypeInfo type;
};

}
