#pragma once

namespace engine {

// How JSON, tables and log lines see a plain struct: FIELDS as its last line lists what is read and written.
//
//     struct ItemData {
//         int itemId = 0;
//         std::string name;
//         FIELDS(ItemData, itemId, name)
//     };
//
// DERIVED_FIELDS(Name, Base, …) adds to what the base lists. A field named after a C++ keyword takes a
// trailing underscore, which it has in the code only. Everything here is type-erased: a record costs a
// translation unit next to nothing, and the readers and writers are compiled once.

enum class FieldKind : uint8_t {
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

struct FieldType;
struct RecordInfo;
struct EnumInfo;

// What a container can do. A holder (optional, shared or unique pointer) is a list of at most one.
struct ContainerCalls {
    size_t (*size)(const void* container);
    void (*clear)(void* container);
    // Appends a default element, or finds or adds the one of a map's key, which is given as text.
    void* (*add)(void* container, std::string_view key);
    void (*each)(const void* container, void* context,
                 void (*call)(void* context, std::string_view key, const void* element));
};

// A type with a text form of its own, such as a date.
struct CustomCalls {
    bool (*read)(void* value, std::string_view text);
    std::string (*write)(const void* value);
};

struct FieldType {
    FieldKind kind;
    uint8_t size = 0;
    bool isSigned = false;
    const char* name = "";
    const RecordInfo& (*record)() = nullptr;
    const EnumInfo& (*names)() = nullptr;
    const FieldType* element = nullptr;
    const ContainerCalls* container = nullptr;
    const CustomCalls* custom = nullptr;
};

template <class T> struct FieldTypeOf;

// A new value whose owner need not know its type, which costs far less code than a shared pointer of that
// type.
template <class T> std::shared_ptr<void> NewValue() {
    return {static_cast<void*>(new T()), +[](void* value) { delete static_cast<T*>(value); }};
}

// One field while its record is being described.
struct FieldPlace {
    const void* address;
    const FieldType* type;
    template <class T> FieldPlace(const T& field) : address(&field), type(&FieldTypeOf<T>::type) {}
};

struct Field {
    std::string name;
    uint32_t offset;
    const FieldType* type;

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

// The description of a record, made at its first use.
template <class T> const RecordInfo& InfoOf() {
    static const RecordInfo info = [] {
        RecordInfo made;
        T sample{};
        sample.DescribeFields(made);
        return made;
    }();
    return info;
}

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

struct EnumValue {
    int64_t value;
    template <class E> constexpr EnumValue(E value) : value(int64_t(value)) {}
};

struct EnumInfo {
    EnumInfo(const char* names, std::initializer_list<EnumValue> values);
    std::vector<std::pair<std::string, int64_t>> names;

    const std::string* NameOf(int64_t value) const;
    const int64_t* ValueOf(std::string_view name) const;
};

// After an enumeration whose names outside data or log lines use; others are read and written as numbers.
#define ENUM_NAMES(Name, ...)                                                                                \
    inline const engine::EnumInfo& NamesOfEnum(Name) {                                                       \
        using enum Name;                                                                                     \
        static const engine::EnumInfo info(#__VA_ARGS__, {__VA_ARGS__});                                     \
        return info;                                                                                         \
    }

template <class E> std::string EnumName(E value) {
    const std::string* name = NamesOfEnum(value).NameOf(int64_t(value));
    return name ? *name : std::to_string(int64_t(value));
}

// A map's key in the text form that it has outside.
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

// Plain functions rather than lambdas, which would compile to twice as many.
template <class T> struct ListFunctions {
    static size_t Size(const void* list) { return static_cast<const T*>(list)->size(); }
    static void Clear(void* list) { static_cast<T*>(list)->clear(); }
    static void* Add(void* list, std::string_view) {
        // As most other code adds to lists, so that it shares theirs.
        static_cast<T*>(list)->push_back(typename T::value_type());
        return &static_cast<T*>(list)->back();
    }
    static void Each(const void* list, void* context, void (*call)(void*, std::string_view, const void*)) {
        for (const auto& element : *static_cast<const T*>(list))
            call(context, {}, &element);
    }
    static constexpr ContainerCalls calls = {&Size, &Clear, &Add, &Each};
};

template <class T> struct MapFunctions {
    static size_t Size(const void* map) { return static_cast<const T*>(map)->size(); }
    static void Clear(void* map) { static_cast<T*>(map)->clear(); }
    static void* Add(void* map, std::string_view text) {
        using Key = std::conditional_t<std::is_integral_v<typename T::key_type>, int64_t, std::string>;
        Key key{};
        ReadKey(text, key);
        return &(*static_cast<T*>(map))[typename T::key_type(key)];
    }
    static void Each(const void* map, void* context, void (*call)(void*, std::string_view, const void*)) {
        for (const auto& [key, element] : *static_cast<const T*>(map))
            call(context, KeyText(key), &element);
    }
    static constexpr ContainerCalls calls = {&Size, &Clear, &Add, &Each};
};

template <class T> void Refill(std::optional<T>& holder) { holder.emplace(); }
template <class T> void Refill(std::shared_ptr<T>& holder) {
    holder = std::make_shared<std::remove_const_t<T>>();
}
template <class T> void Refill(std::unique_ptr<T>& holder) { holder = std::make_unique<T>(); }

template <class T> struct HolderFunctions {
    static size_t Size(const void* holder) { return bool(*static_cast<const T*>(holder)); }
    static void Clear(void* holder) { static_cast<T*>(holder)->reset(); }
    static void* Add(void* holder, std::string_view) {
        Refill(*static_cast<T*>(holder));
        // What others may only read is still to be filled.
        return const_cast<void*>(static_cast<const void*>(&**static_cast<T*>(holder)));
    }
    static void Each(const void* holder, void* context, void (*call)(void*, std::string_view, const void*)) {
        if (*static_cast<const T*>(holder)) call(context, {}, &**static_cast<const T*>(holder));
    }
    static constexpr ContainerCalls calls = {&Size, &Clear, &Add, &Each};
};

template <class T> constexpr CustomCalls customCalls = {
    [](void* value, std::string_view text) { return ReadText(text, *static_cast<T*>(value)); },
    [](const void* value) { return ToText(*static_cast<const T*>(value)); }};

template <class T> constexpr FieldType Describe() {
    if constexpr (std::is_same_v<T, bool>)
        return {FieldKind::Bool, 1, false, NumberName<T>()};
    else if constexpr (std::is_integral_v<T>)
        return {std::is_signed_v<T> ? FieldKind::Signed : FieldKind::Unsigned, sizeof(T), std::is_signed_v<T>,
                NumberName<T>()};
    else if constexpr (std::is_floating_point_v<T>)
        return {FieldKind::Float, sizeof(T), true, NumberName<T>()};
    else if constexpr (std::is_enum_v<T>) {
        FieldType type = {FieldKind::Enum, sizeof(T), std::is_signed_v<std::underlying_type_t<T>>, "Enum"};
        if constexpr (NamedEnum<T>) type.names = []() -> const EnumInfo& { return NamesOfEnum(T()); };
        return type;
    } else if constexpr (std::is_same_v<T, std::string>)
        return {FieldKind::Text, 0, false, "String"};
    else if constexpr (Described<T>)
        return {FieldKind::Record, 0, false, "Record", &InfoOf<T>};
    else if constexpr (WithText<T>)
        return {.kind = FieldKind::Custom, .name = "Text", .custom = &customCalls<T>};
    else if constexpr (MapLike<T>)
        return {.kind = FieldKind::Map,
                .name = "Map",
                .element = &FieldTypeOf<typename T::mapped_type>::type,
                .container = &MapFunctions<T>::calls};
    else if constexpr (ListLike<T>)
        return {.kind = FieldKind::List,
                .name = "List",
                .element = &FieldTypeOf<typename T::value_type>::type,
                .container = &ListFunctions<T>::calls};
    else {
        static_assert(HolderLike<T>, "this type can't be a field: give it FIELDS, or ReadText and ToText");
        return {.kind = FieldKind::Holder,
                .name = "Optional",
                .element = &FieldTypeOf<std::remove_cvref_t<decltype(*std::declval<T>())>>::type,
                .container = &HolderFunctions<T>::calls};
    }
}

}

template <class T> struct FieldTypeOf {
    static constexpr FieldType type = detail::Describe<T>();
};

// As records with members x, y, z and w.
template <> struct FieldTypeOf<glm::vec3> {
    static const FieldType type;
};
template <> struct FieldTypeOf<glm::quat> {
    static const FieldType type;
};

}
