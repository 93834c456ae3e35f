#include "engine/core/MessagePack.h"

#include "engine/core/Errors.h"

#include <bit>

namespace {

constexpr int kDeepest = 64;

void WriteNumber(std::string& out, int bytes, uint64_t number)
{
    while (bytes-- > 0) out += char(number >> (8 * bytes));
}

// A size below `shortLimit` is added to the code `shortest`. Others follow `code16` in two bytes, or the next code in four.
void WriteSize(std::string& out, size_t size, int shortest, size_t shortLimit, int code16)
{
    if (size < shortLimit) {
        out += char(shortest + int(size));
    } else {
        bool small = size < 65536;
        out += char(small ? code16 : code16 + 1);
        WriteNumber(out, small ? 2 : 4, size);
    }
}

void Write(std::string& out, const Value& value)
{
    switch (value.GetKind()) {
    case Value::Kind::Null: out += char(0xC0); return;
    case Value::Kind::Bool: out += char(value.Bool() ? 0xC3 : 0xC2); return;
    case Value::Kind::Float: out += char(0xCA); return WriteNumber(out, 4, std::bit_cast<uint32_t>(value.Float()));
    case Value::Kind::Double: out += char(0xCB); return WriteNumber(out, 8, std::bit_cast<uint64_t>(value.To<double>()));
    case Value::Kind::Text:
        if (size_t size = value.Text().size(); size >= 32 && size < 256) out += {char(0xD9), char(size)};
        else WriteSize(out, size, 0xA0, 32, 0xDA);
        out += value.Text();
        return;
    case Value::Kind::List:
        WriteSize(out, value.size(), 0x90, 16, 0xDC);
        for (const Value& element : value.List()) Write(out, element);
        return;
    case Value::Kind::Map:
        WriteSize(out, value.size(), 0x80, 16, 0xDE);
        for (const auto& [key, element] : value.Map()) {
            Write(out, Value(key));
            Write(out, element);
        }
        return;
    default:
        const auto number = value.To<int64_t>();
        if (number >= -32 && number < 128) return void(out += char(number));
        // In as few bytes as hold it: 1, 2, 4 or 8.
        const int bits = std::bit_width(uint64_t(number < 0 ? ~number : number)) + (number < 0);
        const int power = bits <= 8 ? 0 : bits <= 16 ? 1 : bits <= 32 ? 2 : 3;
        out += char((number < 0 ? 0xD0 : 0xCC) + power);
        WriteNumber(out, 1 << power, uint64_t(number));
    }
}

class Reader {
public:
    explicit Reader(std::string_view& bytes) : m_bytes(bytes) {}

    Value Next(int depth = 0)
    {
        if (depth > kDeepest) throw FormatError("MessagePack: nested too deeply");
        auto code = uint8_t(Take(1)[0]);
        if (code < 0x80) return int64_t(code);
        if (code >= 0xE0) return int64_t(int8_t(code));
        if (code < 0x90) return Map(code & 15, depth);
        if (code < 0xA0) return List(code & 15, depth);
        if (code < 0xC0) return Take(code & 31);
        switch (code) {
        case 0xC0: return nullptr;
        case 0xC2: return false;
        case 0xC3: return true;
        case 0xC4:
        case 0xC5:
        case 0xC6: return Take(Number(1 << (code - 0xC4)));
        case 0xCA: return std::bit_cast<float>(uint32_t(Number(4)));
        case 0xCB: return std::bit_cast<double>(Number(8));
        case 0xCC:
        case 0xCD:
        case 0xCE:
        case 0xCF: return int64_t(Number(1 << (code - 0xCC)));
        case 0xD0: return int64_t(int8_t(Number(1)));
        case 0xD1: return int64_t(int16_t(Number(2)));
        case 0xD2: return int64_t(int32_t(Number(4)));
        case 0xD3: return int64_t(Number(8));
        case 0xD9:
        case 0xDA:
        case 0xDB: return Take(Number(1 << (code - 0xD9)));
        case 0xDC:
        case 0xDD: return List(Number(code == 0xDC ? 2 : 4), depth);
        case 0xDE:
        case 0xDF: return Map(Number(code == 0xDE ? 2 : 4), depth);
        default: throw FormatError("MessagePack: extension types are not in use here");
        }
    }

private:
    std::string_view Take(size_t size)
    {
        if (size > m_bytes.size()) throw FormatError("MessagePack: ends too early");
        std::string_view taken = m_bytes.substr(0, size);
        m_bytes.remove_prefix(size);
        return taken;
    }

    uint64_t Number(int bytes)
    {
        uint64_t number = 0;
        for (char c : Take(size_t(bytes))) number = number << 8 | uint8_t(c);
        return number;
    }

    Value List(uint64_t size, int depth)
    {
        ValueList list;
        while (size-- > 0) list.push_back(Next(depth + 1));
        return list;
    }

    Value Map(uint64_t size, int depth)
    {
        ValueMap map;
        while (size-- > 0) {
            std::string key = Next(depth + 1).To<std::string>();
            map.Set(key, Next(depth + 1));
        }
        return map;
    }

    std::string_view& m_bytes;
};

} // namespace

std::string MessagePack::Write(const Value& value)
{
    std::string out;
    ::Write(out, value);
    return out;
}

Value MessagePack::Read(std::string_view& bytes) { return Reader(bytes).Next(); }
