/*
 * Reads JSON into a tree of Values with simdjson, and writes such a tree as text. TryParse lets
 * the parser check the whole text before Convert copies the elements into Values, so a text with
 * an error gives null and never half a tree. The elements live in the parser of the thread, which
 * may be replaced only after that copy. In the other direction Writer appends to one string,
 * calling itself through Wrap for lists and maps.
 */
#include "engine/core/Json.h"

#include "engine/core/Text.h"

#include <charconv>
#include <cmath>
#include <simdjson.h>

namespace Json {
namespace {

constexpr size_t kMaxDepth = 256;          // of the reader; what is written has one level less, since values count as one
constexpr size_t kKeptCapacity = 16 << 10; // a parser gives back what longer texts needed; each thread has one

// The order counts too: the same keys in another order give false, and the record then gets keys
// of its own. The size is compared first, so that KeyAt is not asked past the end.
bool HasKeysOf(const ValueMap& example, const simdjson::dom::object& object)
{
    size_t place = 0;
    for (const auto& field : object) {
        if (place == example.size() || example.KeyAt(place) != field.key) return false;
        ++place;
    }
    return place == example.size();
}

// Lists mostly hold records of one shape. Each record therefore gets the one before it as an example, to share its keys
// and equal texts.
Value Convert(const simdjson::dom::element& element, const Value* example = nullptr)
{
    using simdjson::dom::element_type;
    switch (element.type()) {
    // The type was just asked, so the unchecked access cannot miss in this and the next cases.
    case element_type::BOOL: return element.get_bool().value_unsafe();
    case element_type::INT64: return element.get_int64().value_unsafe();
    case element_type::UINT64: return element.get_uint64().value_unsafe();
    case element_type::DOUBLE: return element.get_double().value_unsafe();
    case element_type::STRING: {
        const std::string_view text = element.get_string().value_unsafe();
        return example && example->IsText() && example->Text() == text ? *example : Value(text);
    }
    case element_type::ARRAY: {
        const simdjson::dom::array array = element.get_array().value_unsafe();
        ValueList list;
        list.reserve(array.size());
        // Examples reach into nested lists: in [{"a":[{"x":1}]},{"a":[{"x":2}]}] the second inner
        // record gets the first one as its example, by way of the field "a" of the outer record
        // before it.
        const Value* first = example && example->IsList() && example->size() > 0 ? &(*example)[0] : nullptr;
        for (const auto& item : array) list.push_back(Convert(item, list.empty() ? first : &list.back()));
        return list;
    }
    case element_type::OBJECT: {
        const simdjson::dom::object object = element.get_object().value_unsafe();
        if (example && example->IsMap() && HasKeysOf(example->Map(), object)) {
            const ValueMap& like = example->Map();
            std::vector<Value> values;
            values.reserve(like.size());
            // The count of values so far is the place of this field, because HasKeysOf found the
            // keys in the same order.
            for (const auto& field : object) values.push_back(Convert(field.value, &like.ValueAt(values.size())));
            return ValueMap(like, std::move(values));
        }
        ValueMap map;
        map.Reserve(object.size());
        for (const auto& field : object) map.Set(field.key, Convert(field.value));
        return map;
    }
    default: return nullptr;
    }
}

// Runs of plain characters are copied in one go; `written` is the start of what is not copied yet.
// The bytes are read as unsigned, so those of UTF-8 from 0x80 up do not pass for control
// characters.
void WriteText(std::string& out, std::string_view text)
{
    out += '"';
    size_t written = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const unsigned char c = text[i];
        if (c >= ' ' && c != '"' && c != '\\') continue;
        out.append(text, written, i - written);
        written = i + 1;
        switch (c) {
        case '"': out += "\\\""; break;
        case '\\': out += "\\\\"; break;
        case '\n': out += "\\n"; break;
        case '\r': out += "\\r"; break;
        case '\t': out += "\\t"; break;
        case '\b': out += "\\b"; break;
        case '\f': out += "\\f"; break;
        default:
            out += c < 16 ? "\\u000" : "\\u001";
            out += "0123456789abcdef"[c % 16];
            break;
        }
    }
    out.append(text, written);
    out += '"';
}

// The shortest digits that give the same number again, with a point so that it stays a real number.
template <class T>
void WriteReal(std::string& out, T value)
{
    // JSON has no way to write infinity or NaN.
    if (!std::isfinite(value)) {
        out += "null";
        return;
    }
    // Enough for any double, whose shortest form takes at most 24 characters.
    char buffer[40];
    const char* end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    const std::string_view text(buffer, end - buffer);
    out += text;
    // 3 becomes "3.0", which would otherwise be read back as an integer; "1e+30" stays as it is.
    if (text.find_first_of(".e") == text.npos) out += ".0";
}

struct Writer {
    std::string out;
    Layout layout;
    int depth = 0;

    void Line()
    {
        if (layout == Layout::Compact) return;
        out += '\n';
        out.append(4 * depth, ' ');
    }

    // Both containers: a bracket, the elements with commas between them, a bracket.
    template <class Container, class Element>
    void Wrap(char open, char close, const Container& container, Element element)
    {
        // Tested before the bracket is written: 255 containers may stand in each other, the next
        // one throws. A value that holds itself thus ends here and not with a full stack.
        if (depth >= static_cast<int>(kMaxDepth) - 1) throw ArgumentError("nested too deeply, or a value that holds itself");
        out += open;
        ++depth;
        bool first = true;
        for (const auto& item : container) {
            if (!first) out += ',';
            first = false;
            Line();
            element(item);
        }
        // Lowered before the last line break, so that the closing bracket lines up with the line
        // of the opening one. An empty container gets no break and stays "[]" or "{}".
        --depth;
        if (!first) Line();
        out += close;
    }

    void Write(const Value& value)
    {
        switch (value.GetKind()) {
        case Value::Kind::Null: out += "null"; break;
        case Value::Kind::Bool: out += value.Bool() ? "true" : "false"; break;
        // Written as a float, not widened: 0.1f gives "0.1", while as a double it would show the
        // digits of its rounding.
        case Value::Kind::Float: WriteReal(out, value.Float()); break;
        case Value::Kind::Double: WriteReal(out, value.Double()); break;
        case Value::Kind::Text: WriteText(out, value.Text()); break;
        case Value::Kind::List: Wrap('[', ']', value.List(), [this](const Value& item) { Write(item); }); break;
        case Value::Kind::Map:
            Wrap('{', '}', value.Map(), [this](const ValueMap::Entry& entry) {
                WriteText(out, entry.key);
                out += layout == Layout::Compact ? ":" : ": ";
                Write(entry.value);
            });
            break;
        default: out += value.To<std::string>(); break;
        }
    }
};

} // namespace

bool TryParse(std::string_view text, Value& value, size_t limit)
{
    value = nullptr;
    // The limit counts bytes, a byte order mark included.
    if (text.size() > limit) return false;
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    thread_local simdjson::dom::parser parser;
    // A new parser has no depth yet, so this runs at the first call of a thread and again after
    // the parser was replaced below.
    if (parser.max_depth() != kMaxDepth && parser.allocate(kKeptCapacity, kMaxDepth) != simdjson::SUCCESS) return false;
    simdjson::dom::element root;
    const bool read = parser.parse(text.data(), text.size()).get(root) == simdjson::SUCCESS;
    // Must come before the parser is replaced, since root points into its memory.
    if (read) value = Convert(root);
    if (parser.capacity() > kKeptCapacity) parser = simdjson::dom::parser();
    return read;
}

// An unreadable text and the text "null" both give null; TryParse tells them apart.
Value Parse(std::string_view text, size_t limit)
{
    Value value;
    TryParse(text, value, limit);
    return value;
}

std::string Write(const Value& value, Layout layout)
{
    Writer writer{.layout = layout};
    writer.Write(value);
    // One stray byte in a text would make all of it unreadable.
    if (!simdjson::validate_utf8(writer.out)) return FromUtf16(ToUtf16(writer.out));
    // A member of a local is not moved by a plain return, which would copy the whole text.
    return std::move(writer.out);
}

} // namespace Json
