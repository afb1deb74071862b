#pragma once

#include "engine/core/Object.h"
#include "engine/core/Reflection.h"

namespace engine {

class SessionRunner;

// Thrown if a message from another peer is invalid. The rest of the message isn't read.
class BadMessage : public Error {
public:
    using Error::Error;
};

// Writes values for other peers as 32-bit words. The type of a Replicated property must always take the same
// number of words.
class MessageWriter {
public:
    // With `inThousandths`, floats are sent as whole numbers of thousandths. Remote calls use this format.
    explicit MessageWriter(bool inThousandths = false) : inThousandths_(inThousandths) {}
    void Put(uint32_t word) { words.push_back(word); }
    void PutFloat(float value);
    // Writes as many 32-bit words as the text needs. To write a fixed number of words, use FixedText.
    void PutText(std::string_view text);

    std::vector<uint32_t> words;

private:
    bool inThousandths_;
};

class MessageReader {
public:
    explicit MessageReader(std::span<const uint32_t> words, Ref<SessionRunner> runner = {},
                           bool inThousandths = false);
    // Returns the next word. Throws BadMessage at the end of the message. The functions below also throw it
    // if a value is invalid.
    uint32_t Take();
    float TakeFloat();
    // Reads a number from 0 to `most`.
    int TakeCount(int most);
    std::string TakeText(int longest);
    std::span<const uint32_t> TakeWords(int count);
    std::vector<uint32_t> TakeRest();
    bool AtEnd() const { return words_.empty(); }

    // The session from which the message comes. References in the message point to objects of this session.
    const Ref<SessionRunner>& runner() const { return runner_; }

private:
    std::span<const uint32_t> words_;
    Ref<SessionRunner> runner_;
    bool inThousandths_;
};

template <class T> void Serialize(const T& value, MessageWriter& to);
template <class T> void Deserialize(T& value, MessageReader& from);

// A pointer to a value, with the functions that write and read the value as 32-bit words of a message.
struct WordPlace {
    void* value;
    void (*write)(const void* value, MessageWriter& to);
    void (*read)(void* value, MessageReader& from);

    template <class T> WordPlace(const T& place)
        : value(const_cast<T*>(&place)),
          write([](const void* value, MessageWriter& to) { Serialize(*static_cast<const T*>(value), to); }),
          read([](void* value, MessageReader& from) { Deserialize(*static_cast<T*>(value), from); }) {}
};

namespace detail {

// Writes the FIELDS of a record to the message `to`, or reads the FIELDS from the message `from`.
struct RecordWords {
    // Stands in for the record's name, which messages don't contain. DescribeFields requires this member, and
    // sets the name only if `empty` returns true.
    struct {
        bool empty() const { return false; }
        void operator=(const char*) {}
    } name;
    MessageWriter* to = nullptr;
    MessageReader* from = nullptr;
    void Add(const void* record, const char* names, std::initializer_list<WordPlace> fields);
};

template <class T>
concept SeveralFloats =
    std::same_as<T, glm::vec2> || std::same_as<T, glm::vec3> || std::same_as<T, glm::quat>;
template <class T>
concept WordRecord = requires(const T& record, RecordWords& words) { record.DescribeFields(words); };

void WriteInteger(int64_t value, size_t size, MessageWriter& to);
int64_t ReadInteger(int64_t lowest, int64_t highest, size_t size, MessageReader& from);

}

// Serialize and Deserialize accept numbers, enumerations, vectors and rotations, arrays, records with FIELDS,
// and classes with their own functions Write and Read.
template <class T> void Serialize(const T& value, MessageWriter& to) {
    if constexpr (requires { value.Write(to); }) {
        value.Write(to);
    } else if constexpr (detail::WordRecord<T>) {
        detail::RecordWords record{.to = &to};
        value.DescribeFields(record);
    } else if constexpr (detail::SeveralFloats<T>) {
        for (int i = 0; i < value.length(); ++i)
            to.PutFloat(value[i]);
    } else if constexpr (std::same_as<T, float>) {
        to.PutFloat(value);
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
        for (const auto& element : value)
            Serialize(element, to);
    } else {
        static_assert(std::is_integral_v<T> || std::is_enum_v<T>, "this type has no form in words");
        detail::WriteInteger(int64_t(value), sizeof(T), to);
    }
}

template <class T> void Deserialize(T& value, MessageReader& from) {
    if constexpr (requires { value.Read(from); }) {
        value.Read(from);
    } else if constexpr (detail::WordRecord<T>) {
        detail::RecordWords record{.from = &from};
        value.DescribeFields(record);
    } else if constexpr (detail::SeveralFloats<T>) {
        for (int i = 0; i < value.length(); ++i)
            value[i] = from.TakeFloat();
    } else if constexpr (std::same_as<T, float>) {
        value = from.TakeFloat();
    } else if constexpr (requires { std::tuple_size<T>::value; }) {
        for (auto& element : value)
            Deserialize(element, from);
    } else if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number;
        Deserialize(number, from);
        value = T(number);
        if constexpr (detail::NamedEnum<T>)
            if (!NamesOfEnum(value).NameOf(int64_t(value)))
                throw BadMessage("{} is no value of the enumeration", number);
    } else {
        using Limits = std::numeric_limits<T>;
        int64_t highest = sizeof(T) == 8 ? std::numeric_limits<int64_t>::max() : int64_t(Limits::max());
        value = T(detail::ReadInteger(int64_t(Limits::min()), highest, sizeof(T), from));
    }
}

}
