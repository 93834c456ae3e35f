#include "engine/core/readers/FlexBuffers.h"

#include <algorithm>
#include <flatbuffers/flexbuffers.h>

namespace {

// Parts of a document may be used many times, so that a few bytes could unfold into any size. No honest document has
// more values than bytes.
struct Reader {
    const char* end; // of the document
    size_t values;
    size_t text;

    static bool IsTaken(flexbuffers::Type type)
    {
        switch (type) {
        case flexbuffers::FBT_NULL:
        case flexbuffers::FBT_INT:
        case flexbuffers::FBT_FLOAT:
        case flexbuffers::FBT_STRING:
        case flexbuffers::FBT_MAP:
        case flexbuffers::FBT_VECTOR:
        case flexbuffers::FBT_BOOL: return true;
        default: return false;
        }
    }

    Value Read(const flexbuffers::Reference& from)
    {
        Take(values, 1);
        switch (from.GetType()) {
        case flexbuffers::FBT_INT: return from.AsInt64();
        case flexbuffers::FBT_FLOAT: return from.AsDouble();
        case flexbuffers::FBT_BOOL: return from.AsBool();
        case flexbuffers::FBT_STRING: {
            const flexbuffers::String string = from.AsString();
            Take(text, string.length());
            return std::string_view(string.c_str(), string.length());
        }
        case flexbuffers::FBT_VECTOR: {
            const flexbuffers::Vector vector = from.AsVector();
            ValueList list;
            for (size_t i = 0; i < vector.size(); ++i) {
                if (IsTaken(vector[i].GetType())) list.push_back(Read(vector[i]));
            }
            return list;
        }
        case flexbuffers::FBT_MAP: {
            const flexbuffers::Map entries = from.AsMap();
            const flexbuffers::TypedVector keys = entries.Keys();
            const flexbuffers::Vector fields = entries.Values();
            ValueMap map;
            for (size_t i = 0; i < std::min(keys.size(), fields.size()); ++i) {
                const std::string_view key = Key(keys[i]);
                Take(text, key.size());
                if (IsTaken(fields[i].GetType())) map.Set(key, Read(fields[i]));
            }
            return map;
        }
        default: return nullptr;
        }
    }

    // The library's check does not ask whether a key ends inside the document.
    std::string_view Key(const flexbuffers::Reference& from) const
    {
        const char* key = from.AsKey();
        const char* zero = std::find(key, end, '\0');
        if (zero == end) throw FormatError("a FlexBuffers key without an end");
        return {key, zero};
    }

    static void Take(size_t& left, size_t count)
    {
        if (count > left) throw FormatError("a FlexBuffers document that unfolds without end");
        left -= count;
    }
};

void Write(flexbuffers::Builder& builder, const Value& value)
{
    switch (value.GetKind()) {
    case Value::Kind::Null: builder.Null(); break;
    case Value::Kind::Bool: builder.Bool(value.Bool()); break;
    case Value::Kind::Float:
    case Value::Kind::Double: builder.Double(value.To<double>()); break;
    case Value::Kind::Text: builder.String(value.Text()); break;
    case Value::Kind::List:
        builder.Vector([&] {
            for (const Value& item : value.List()) Write(builder, item);
        });
        break;
    case Value::Kind::Map:
        builder.Map([&] {
            for (const auto& [key, field] : value.Map()) {
                builder.Key(key);
                Write(builder, field);
            }
        });
        break;
    default: builder.Int(value.To<int64_t>()); break;
    }
}

}

Value ReadFlexBuffers(std::string_view bytes, size_t limit)
{
    const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    std::vector<uint8_t> seen; // without it the check itself could take for ever
    if (bytes.size() < 3 || !flexbuffers::VerifyBuffer(data, bytes.size(), &seen)) throw FormatError("damaged FlexBuffers");
    return Reader{bytes.data() + bytes.size(), bytes.size(), limit}.Read(flexbuffers::GetRoot(data, bytes.size()));
}

std::string WriteFlexBuffers(const Value& value)
{
    flexbuffers::Builder builder;
    Write(builder, value);
    builder.Finish();
    return {builder.GetBuffer().begin(), builder.GetBuffer().end()};
}
