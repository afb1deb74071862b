#include "engine/files/Json.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/Values.h"
#include "engine/files/JsonCheck.h"

// RapidJSON adds offsets to the null pointer of an empty stack. This is harmless, so the sanitizer must not
// report it.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#pragma clang attribute pop
#include <charconv>

namespace engine {
namespace {

// Returns how many bytes at the beginning of a text need no escaping in JSON.
size_t PlainSize(std::string_view text) {
    // `below` returns a mask whose lowest set bit lies in the first byte that is below the limit. Bits in
    // later bytes may be wrong. Comparing eight bytes at a time is faster than comparing each.
    constexpr uint64_t each = 0x0101010101010101;
    auto below = [](uint64_t bytes, uint8_t limit) {
        return (bytes - each * limit) & ~bytes & (each * 0x80);
    };
    size_t size = 0;
    for (uint64_t bytes; text.size() - size >= sizeof bytes; size += sizeof bytes) {
        std::memcpy(&bytes, text.data() + size, sizeof bytes);
        uint64_t special =
            below(bytes, ' ') | below(bytes ^ (each * '"'), 1) | below(bytes ^ (each * '\\'), 1);
        if (special != 0) return size + size_t(std::countr_zero(special)) / 8;
    }
    while (size < text.size() && uint8_t(text[size]) >= ' ' && text[size] != '"' && text[size] != '\\')
        ++size;
    return size;
}

// The parser's input. Strings are passed on as views into the text; only those with escapes are copied to
// `spare`.
class JsonStream {
public:
    using Ch = char;
    JsonStream(std::string_view text, std::string& spare)
        : begin_(text.data()), at_(begin_), end_(begin_ + text.size()), spare_(&spare) {}

    char Peek() const { return at_ == end_ ? '\0' : *at_; }
    char Take() { return at_ == end_ ? '\0' : *at_++; }
    size_t Tell() const { return size_t(at_ - begin_); }

    char* PutBegin() {
        const char* string = at_;
        at_ += PlainSize({at_, end_});
        put_ = nullptr;
        if (Peek() != '\\') return const_cast<char*>(string);
        // A string never gets longer when its escapes are replaced, so this is always enough room.
        spare_->resize(size_t(end_ - begin_));
        put_ = std::copy(string, at_, spare_->data());
        return spare_->data();
    }
    void Put(char c) {
        if (put_) *put_++ = c;
    }
    // Returns the string's length including the closing quote or null character. RapidJSON then subtracts 1.
    size_t PutEnd(const char* string) const { return size_t((put_ ? put_ : at_) - string); }

private:
    const char *begin_, *at_, *end_;
    char* put_ = nullptr;
    std::string* spare_;
};

// The highest accepted number of nested levels. The parser calls itself for every level, so more levels could
// overflow the stack.
constexpr size_t deepest = 200;

// Receives the values from the parser and stores them directly in the records, without a document tree in
// between. If it was created without a record, it only checks the text.
class Reader {
public:
    Reader() = default;
    Reader(const TypeInfo& type, void* value) : next_{&type, value} {}

    bool Null() {
        Place place = TakePlace();
        if (place.type && place.type->kind == TypeKind::Holder) place.type->list->resize(place.value, 0);
        return true;
    }
    bool Bool(bool value) { return Store(int64_t(value)); }
    bool Int(int value) { return Store(int64_t(value)); }
    bool Uint(unsigned value) { return Store(int64_t(value)); }
    bool Int64(int64_t value) { return Store(value); }
    bool Uint64(uint64_t value) { return Store(value); }
    bool Double(double value) { return Store(value); }
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
    bool String(const char* text, rapidjson::SizeType size, bool) {
        return Store(std::string_view(text, size));
    }

    bool StartObject() { return Start(TypeKind::Record, TypeKind::Map); }
    bool EndObject(rapidjson::SizeType) { return End(); }
    bool StartArray() { return Start(TypeKind::List, TypeKind::List); }
    bool EndArray(rapidjson::SizeType count) {
        const Frame& list = frames_.back();
        if (list.type) list.type->list->resize(list.value, count);
        return End();
    }

    bool Key(const char* text, rapidjson::SizeType size, bool) {
        std::string_view key(text, size);
        Frame& frame = frames_.back();
        next_ = {};
        if (!frame.type) return true;
        if (frame.type->kind == TypeKind::Map) {
            next_ = {frame.type->element, frame.type->map->at(frame.value, key)};
            return true;
        }
        // Fields mostly come in the order in which the record lists them, so try the expected one first.
        const RecordInfo& record = *frame.record;
        const Field* field = frame.expected < record.fields.size() ? &record.fields[frame.expected] : nullptr;
        if (!field || field->name != key) field = record.Find(key);
        if (!field) {
            if (JsonCheck* check = JsonCheck::Current()) check->Add(record.name, key);
            return true;
        }
        frame.expected = size_t(field - record.fields.data()) + 1;
        next_ = {field->type, field->In(frame.value)};
        return true;
    }

private:
    struct Place {
        const TypeInfo* type = nullptr;
        void* value = nullptr;
    };
    struct Frame {
        const TypeInfo* type;
        void* value;
        const RecordInfo* record;
        // Index of a record's next field or a list's next element.
        size_t expected = 0;
        // The current size of a list that is being read. The size is doubled when all elements are used;
        // EndArray removes the surplus.
        size_t room = 0;
        void* first = nullptr;
    };

    Place TakePlace() {
        if (!frames_.empty() && frames_.back().type && frames_.back().type->kind == TypeKind::List) {
            Frame& list = frames_.back();
            const TypeInfo& type = *list.type->element;
            if (list.expected == list.room) {
                list.room = std::max<size_t>(2 * list.room, 1);
                list.first = list.type->list->resize(list.value, list.room);
            }
            return {&type, static_cast<char*>(list.first) + type.size * list.expected++};
        }
        return std::exchange(next_, {});
    }

    // Returns where to store the next JSON value. If the field is an optional or a pointer, creates the
    // object that the field holds, so don't call this function for a null.
    Place TakeFilledPlace() {
        Place place = TakePlace();
        while (place.type && place.type->kind == TypeKind::Holder) {
            place.type->list->resize(place.value, 0);
            place = {place.type->element, place.type->list->resize(place.value, 1)};
        }
        return place;
    }

    template <class Value> bool Store(Value value) {
        const Place place = TakeFilledPlace();
        if (!place.type) return true;
        bool fits;
        if constexpr (std::same_as<Value, std::string_view>)
            fits = StoreText(*place.type, place.value, value);
        else
            fits = StoreNumber(*place.type, place.value, value);
        if (!fits && JsonCheck::Current()) TellMisfit(fmt::format("{}", value));
        return true;
    }

    // Reports a value that doesn't fit its field. For an element of a list, the list's field is reported.
    void TellMisfit(std::string_view value) const {
        JsonCheck* check = JsonCheck::Current();
        const auto record = std::ranges::find_if(frames_.rbegin(), frames_.rend(), &Frame::record);
        if (!check || record == frames_.rend()) return;
        check->Add(record->record->name, record->record->fields.at(record->expected - 1).name, value);
    }

    bool Start(TypeKind kind, TypeKind orKind) {
        if (frames_.size() == deepest) throw Error("JSON is nested deeper than {} levels", deepest);
        Place place = TakeFilledPlace();
        if (place.type && place.type->kind != kind && place.type->kind != orKind) {
            TellMisfit(kind == TypeKind::List ? "[…]" : "{…}");
            place = {};
        }
        if (place.type && place.type->list) place.type->list->resize(place.value, 0);
        if (place.type && place.type->map) place.type->map->clear(place.value);
        bool record = place.type && place.type->recordType;
        frames_.push_back({place.type, place.value, record ? &place.type->record() : nullptr});
        return true;
    }

    bool End() {
        frames_.pop_back();
        return true;
    }

    std::vector<Frame> frames_;
    Place next_;
};

class Writer {
public:
    std::string json;

    void Write(const TypeInfo& type, const void* value) {
        switch (type.kind) {
        case TypeKind::Record:
            json += '{';
            for (const Field& field : type.record().fields) {
                json += '"';
                json += field.name;
                json += "\":";
                Write(*field.type, field.In(value));
                json += ',';
            }
            End('}');
            break;
        case TypeKind::Map:
            json += '{';
            WriteMap(type, value);
            End('}');
            break;
        case TypeKind::List:
            json += '[';
            for (auto [element, left] = type.list->view(value); left > 0; --left) {
                Write(*type.element, element);
                json += ',';
                element = static_cast<const char*>(element) + type.element->size;
            }
            End(']');
            break;
        case TypeKind::Holder:
            if (const void* held = type.list->view(value).first)
                Write(*type.element, held);
            else
                json += "null";
            break;
        case TypeKind::Text:
            Quote(*static_cast<const std::string*>(value));
            break;
        case TypeKind::Custom:
            Quote(type.custom->write(value));
            break;
        case TypeKind::Bool:
            json += *static_cast<const bool*>(value) ? "true" : "false";
            break;
        case TypeKind::Float: {
            std::string text = type.size == 4 ? ToText(*static_cast<const float*>(value))
                                              : ToText(*static_cast<const double*>(value));
            bool finite = text.find_first_of("in") == std::string::npos;
            json += finite ? text : "null";
            break;
        }
        case TypeKind::Enum:
        case TypeKind::Signed:
            WriteNumber(LoadInteger(type, value));
            break;
        case TypeKind::Unsigned:
            WriteNumber(uint64_t(LoadInteger(type, value)));
            break;
        }
    }

private:
    void WriteMap(const TypeInfo& type, const void* map) {
        std::pair<Writer*, const TypeInfo*> context(this, type.element);
        type.map->each(map, &context, [](void* context, std::string_view key, const void* element) {
            auto& [self, type] = *static_cast<std::pair<Writer*, const TypeInfo*>*>(context);
            self->Quote(key);
            self->json += ':';
            self->Write(*type, element);
            self->json += ',';
        });
    }

    void End(char bracket) {
        if (json.back() == ',')
            json.back() = bracket;
        else
            json += bracket;
    }

    void WriteNumber(std::integral auto number) {
        char digits[20];
        json.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
    }

    void Quote(std::string_view text) {
        json += '"';
        for (;;) {
            size_t plain = PlainSize(text);
            json += text.substr(0, plain);
            if (plain == text.size()) break;
            char c = text[plain];
            json += c < ' ' ? fmt::format("\\u{:04x}", int(c)) : std::string{'\\', c};
            text.remove_prefix(plain + 1);
        }
        json += '"';
    }
};

}

static thread_local JsonCheck* current = nullptr;

JsonCheck::JsonCheck(std::string_view asset) : asset_(asset), outer_(std::exchange(current, this)) {}
JsonCheck::~JsonCheck() { current = outer_; }
JsonCheck* JsonCheck::Current() { return current; }

void JsonCheck::Add(std::string_view record, std::string_view field) {
    LogOnce(fmt::format("{} has no field {}", record, field));
}

void JsonCheck::Add(std::string_view record, std::string_view field, std::string_view value) {
    LogOnce(fmt::format("{} of {} can't be \"{}\"", field, record, value));
}

void JsonCheck::LogOnce(std::string text) {
    if (told_.insert(text).second) log::Error("{}: {}", asset_, text);
}

static void Parse(std::string_view text, Reader target) {
    if (auto broken = FindBroken(text))
        throw Error("JSON breaks at byte {} of {}: no UTF-8", *broken, text.size());
    rapidjson::Reader parser;
    std::string spare;
    JsonStream stream(text, spare);
    auto result = parser.Parse<rapidjson::kParseInsituFlag>(stream, target);
    if (!result)
        throw Error("JSON breaks at byte {} of {}: {}", result.Offset(), text.size(),
                    rapidjson::GetParseError_En(result.Code()));
}

void CheckJson(std::string_view text) { Parse(text, {}); }

void ReadJson(std::string_view text, const TypeInfo& type, void* value) { Parse(text, {type, value}); }

std::string WriteJson(const TypeInfo& type, const void* value) {
    Writer writer;
    writer.Write(type, value);
    return std::move(writer.json);
}

}
