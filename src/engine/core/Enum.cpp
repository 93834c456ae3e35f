#include "engine/core/Enum.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <numeric>
#include <strings.h>

namespace {
int Compare(std::string_view a, std::string_view b) // ignoring case; members that differ in nothing else keep their order
{
    size_t common = std::min(a.size(), b.size());
    int order = common ? strncasecmp(a.data(), b.data(), common) : 0;
    return order ? order : int(a.size()) - int(b.size());
}
}

static thread_local std::vector<int>* s_values = nullptr; // of the enumeration that is being listed

EnumValues::EnumValues() { s_values = &all; }
EnumValues::~EnumValues() { s_values = nullptr; }
EnumValue::EnumValue() : EnumValue(s_values->empty() ? 0 : s_values->back() + 1) {}
EnumValue::EnumValue(int given) : value(given) { s_values->push_back(given); }

EnumInfo::EnumInfo(std::string_view type, std::string_view members, const std::vector<int>& values) : m_type(type)
{
    m_members.reserve(values.size());
    int depth = 0;
    size_t start = 0;
    for (size_t i = 0; i <= members.size() && m_members.size() < values.size(); ++i) {
        char c = i < members.size() ? members[i] : ',';
        if (c == '(') ++depth;
        if (c == ')') --depth;
        if (c != ',' || depth) continue;
        std::string_view member = members.substr(start, i - start);
        std::string_view name = Trim(member.substr(0, member.find('=')));
        if (name.ends_with('_')) name.remove_suffix(1);
        m_members.push_back({name, values[m_members.size()]});
        start = i + 1;
    }
    m_byName.resize(m_members.size());
    std::iota(m_byName.begin(), m_byName.end(), 0);
    m_byValue = m_byName;
    std::sort(m_byName.begin(), m_byName.end(), [&](uint32_t a, uint32_t b) {
        int order = Compare(m_members[a].name, m_members[b].name);
        return order ? order < 0 : a < b;
    });
    std::sort(m_byValue.begin(), m_byValue.end(), [&](uint32_t a, uint32_t b) {
        return std::pair(m_members[a].value, a) < std::pair(m_members[b].value, b); // the first of equal values names them
    });
}

const EnumInfo::Member* EnumInfo::Find(int value) const
{
    auto found = std::lower_bound(m_byValue.begin(), m_byValue.end(), value, [&](uint32_t i, int v) { return m_members[i].value < v; });
    return found != m_byValue.end() && m_members[*found].value == value ? &m_members[*found] : nullptr;
}

const EnumInfo::Member* EnumInfo::Find(std::string_view name, bool anyCase) const
{
    auto found = std::lower_bound(
        m_byName.begin(), m_byName.end(), name, [&](uint32_t i, std::string_view n) { return Compare(m_members[i].name, n) < 0; });
    for (; found != m_byName.end() && Compare(m_members[*found].name, name) == 0; ++found)
        if (anyCase || m_members[*found].name == name) return &m_members[*found];
    return nullptr;
}

std::optional<int> ParseEnum(const EnumInfo& info, std::string_view text, EnumText rule)
{
    if (const EnumInfo::Member* member = info.Find(text, rule == EnumText::AnyCase)) return member->value;
    int number;
    if (rule != EnumText::OrDigits) return std::nullopt;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && !text.empty() ? std::optional(number) : std::nullopt;
}

std::string NameOf(const EnumInfo& info, int value)
{
    const EnumInfo::Member* member = info.Find(value);
    return member ? std::string(member->name) : std::to_string(value);
}
