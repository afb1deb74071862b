#include "engine/files/Json.h"

#include "engine/core/Error.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/Values.h"

// The library adds offsets to an empty stack's null pointer, which is harmless.
#pragma clang attribute push(__attribute__((no_sanitize("pointer-overflow"))), apply_to = function)
#include <rapidjson/error/en.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#pragma clang attribute pop

namespace engine {
namespace {

// The parser calls itself for every level.
constexpr size_t deepest = 200;

// Puts values where they belong while the text is read; nothing stands between the parser and the records.
// Without a place for them it only reads.
class Reader {
public:
    Reader() = default;
    Reader(const FieldType& type, void* value) : next_{&type, value} {}

    bool Null() {
        Place place = TakePlace();
        if (place.type && place.type->kind == FieldKind::Holder) place.type->container->clear(place.value);
        return true;
    }
    bool Bool(bool value) {
        return Store([&](auto& type, void* at) { StoreNumber(type, at, int64_t(value)); });
    }
    bool Int(int value) { return Int64(value); }
    bool Uint(unsigned value) { return Int64(value); }
    bool Int64(int64_t value) {
        return Store([&](auto& type, void* at) { StoreNumber(type, at, value); });
    }
    bool Uint64(uint64_t value) {
        return Store([&](auto& type, void* at) { StoreNumber(type, at, value); });
    }
    bool Double(double value) {
        return Store([&](auto& type, void* at) { StoreNumber(type, at, value); });
    }
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
    bool String(const char* text, rapidjson::SizeType size, bool) {
        return Store([&](auto& type, void* at) { StoreText(type, at, {text, size}); });
    }

    bool StartObject() { return Start(FieldKind::Record, FieldKind::Map); }
    bool EndObject(rapidjson::SizeType) { return End(); }
    bool StartArray() { return Start(FieldKind::List, FieldKind::List); }
    bool EndArray(rapidjson::SizeType) { return End(); }

    bool Key(const char* text, rapidjson::SizeType size, bool) {
        std::string_view key(text, size);
        Frame& frame = frames_.back();
        next_ = {};
        if (!frame.type) return true;
        if (frame.type->kind == FieldKind::Map) {
            next_ = {frame.type->element, frame.type->container->add(frame.value, key)};
            return true;
        }
        // Names mostly come in the order in which the record lists them.
        const RecordInfo& record = *frame.record;
        const Field* field = frame.expected < record.fields.size() ? &record.fields[frame.expected] : nullptr;
        if (!field || field->name != key) field = record.Find(key);
        if (!field) return true;
        frame.expected = size_t(field - record.fields.data()) + 1;
        next_ = {field->type, field->In(frame.value)};
        return true;
    }

private:
    struct Place {
        const FieldType* type = nullptr;
        void* value = nullptr;
    };
    struct Frame {
        const FieldType* type;
        void* value;
        const RecordInfo* record;
        size_t expected;
    };

    Place TakePlace() {
        if (!frames_.empty() && frames_.back().type && frames_.back().type->kind == FieldKind::List) {
            const Frame& list = frames_.back();
            return {list.type->element, list.type->container->add(list.value, {})};
        }
        return std::exchange(next_, {});
    }

    // The place of a value that is not null.
    Place TakeFilledPlace() {
        Place place = TakePlace();
        while (place.type && place.type->kind == FieldKind::Holder)
            place = {place.type->element, place.type->container->add(place.value, {})};
        return place;
    }

    template <class Call> bool Store(Call call) {
        Place place = TakeFilledPlace();
        if (place.type) call(*place.type, place.value);
        return true;
    }

    bool Start(FieldKind kind, FieldKind orKind) {
        if (frames_.size() == deepest) throw Error("JSON is nested deeper than {} levels", deepest);
        Place place = TakeFilledPlace();
        if (place.type && place.type->kind != kind && place.type->kind != orKind) place = {};
        if (place.type && place.type->container) place.type->container->clear(place.value);
        bool record = place.type && place.type->record;
        frames_.push_back({place.type, place.value, record ? &place.type->record() : nullptr, 0});
        return true;
    }

    bool End() {
        frames_.pop_back();
        return true;
    }

    std::vector<Frame> frames_;
    Place next_;
};

template <class Writer> void Write(Writer& writer, const FieldType& type, const void* value) {
    auto element = [](void* context, std::string_view key, const void* at) {
        auto& [writer, type] = *static_cast<std::pair<Writer&, const FieldType&>*>(context);
        if (type.kind == FieldKind::Map) writer.Key(key.data(), rapidjson::SizeType(key.size()));
        Write(writer, *type.element, at);
    };
    std::pair<Writer&, const FieldType&> context(writer, type);
    switch (type.kind) {
    case FieldKind::Record:
        writer.StartObject();
        for (const Field& field : type.record().fields) {
            writer.Key(field.name.data(), rapidjson::SizeType(field.name.size()));
            Write(writer, *field.type, field.In(value));
        }
        writer.EndObject();
        break;
    case FieldKind::Map:
        writer.StartObject();
        type.container->each(value, &context, element);
        writer.EndObject();
        break;
    case FieldKind::List:
        writer.StartArray();
        type.container->each(value, &context, element);
        writer.EndArray();
        break;
    case FieldKind::Holder:
        if (type.container->size(value) == 0)
            writer.Null();
        else
            type.container->each(value, &context, element);
        break;
    case FieldKind::Text: {
        const auto& text = *static_cast<const std::string*>(value);
        writer.String(text.data(), rapidjson::SizeType(text.size()));
        break;
    }
    case FieldKind::Custom: {
        std::string text = type.custom->write(value);
        writer.String(text.data(), rapidjson::SizeType(text.size()));
        break;
    }
    case FieldKind::Bool:
        writer.Bool(*static_cast<const bool*>(value));
        break;
    case FieldKind::Float: {
        std::string text = type.size == 4 ? ToText(*static_cast<const float*>(value))
                                          : ToText(*static_cast<const double*>(value));
        bool finite = text.find_first_of("in") == std::string::npos;
        writer.RawValue(finite ? text.data() : "null", finite ? text.size() : 4, rapidjson::kNumberType);
        break;
    }
    case FieldKind::Enum:
    case FieldKind::Signed:
        writer.Int64(LoadInteger(type, value));
        break;
    case FieldKind::Unsigned:
        writer.Uint64(uint64_t(LoadInteger(type, value)));
        break;
    }
}

}

static void Parse(std::string_view text, Reader target) {
    if (auto broken = FindBroken(text))
        throw Error("JSON breaks at byte {} of {}: no UTF-8", *broken, text.size());
    rapidjson::Reader parser;
    rapidjson::MemoryStream stream(text.data(), text.size());
    auto result = parser.Parse(stream, target);
    if (!result)
        throw Error("JSON breaks at byte {} of {}: {}", result.Offset(), text.size(),
                    rapidjson::GetParseError_En(result.Code()));
}

void CheckJson(std::string_view text) { Parse(text, {}); }

void ReadJson(std::string_view text, const FieldType& type, void* value) { Parse(text, {type, value}); }

std::string WriteJson(const FieldType& type, const void* value) {
    rapidjson::StringBuffer buffer;
    rapidjson::Writer writer(buffer);
    Write(writer, type, value);
    return {buffer.GetString(), buffer.GetSize()};
}

}
