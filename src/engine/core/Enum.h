#pragma once
#include "engine/core/Macros.h"
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// An enumeration whose names are known at run time:
//     ENUM(GenderType, None = 0, Male, Female)
//     NameOf(GenderType::Male);  Parse<GenderType>("Female");  All<GenderType>();
// Inside a class write ENUM_IN_CLASS. A name that C++ does not allow gets a trailing underscore, which its text lacks.
// No comma may follow the last member.
class EnumInfo {
public:
    EnumInfo(std::string_view type, std::string_view members, const std::vector<int>& values);

    struct Member {
        std::string_view name;
        int value;
    };
    std::string_view TypeName() const { return m_type; }
    const std::vector<Member>& Members() const { return m_members; } // in the order of the source
    const Member* Find(int value) const;
    const Member* Find(std::string_view name, bool anyCase) const;

private:
    std::string_view m_type;
    std::vector<Member> m_members;
    std::vector<uint32_t> m_byName, m_byValue; // places in m_members, sorted
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) { EnumInfoOf(e); };

enum class EnumText { Exact, AnyCase, OrDigits };
std::optional<int> ParseEnum(const EnumInfo& info, std::string_view text, EnumText rule);

template <NamedEnum E>
std::optional<E> Parse(std::string_view text, EnumText rule = EnumText::Exact)
{
    std::optional<int> value = ParseEnum(EnumInfoOf(E()), text, rule);
    return value ? std::optional(E(*value)) : std::nullopt;
}
template <NamedEnum E>
E Parse(std::string_view text, E otherwise, EnumText rule = EnumText::Exact)
{
    return Parse<E>(text, rule).value_or(otherwise);
}
template <NamedEnum E>
bool IsDefined(E value)
{
    return EnumInfoOf(value).Find(int(value)) != nullptr;
}

// The member's name, or its number when it has none.
std::string NameOf(const EnumInfo& info, int value);
template <NamedEnum E>
std::string NameOf(E value)
{
    return NameOf(EnumInfoOf(value), int(value));
}

template <NamedEnum E>
struct EnumRange {
    struct Iterator {
        const EnumInfo::Member* member;
        E operator*() const { return E(member->value); }
        Iterator& operator++()
        {
            ++member;
            return *this;
        }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {EnumInfoOf(E()).Members().data()}; }
    Iterator end() const { return {EnumInfoOf(E()).Members().data() + size()}; }
    size_t size() const { return EnumInfoOf(E()).Members().size(); }
};
// All members, in the order of the source.
template <NamedEnum E>
EnumRange<E> All()
{
    return {};
}

// ---- How ENUM learns the values

// The list of members also reads as a declaration of variables: `EnumValue None = 0, Male, Female;`. Each of them counts
// as an enumerator would, and adds its value to the EnumValues that was declared before it.
struct EnumValues {
    EnumValues();
    ~EnumValues();
    std::vector<int> all;
};
struct EnumValue {
    EnumValue(); // one more than the one before
    EnumValue(int given);
    EnumValue(const EnumValue& other) : EnumValue(other.value) {}
    operator int() const { return value; }
    int value;
};

#define ENUM_WITH(linkage, Type, ...) \
    enum class Type : int { __VA_ARGS__ }; \
    linkage const ::EnumInfo& EnumInfoOf(Type) \
    { \
        static const ::EnumInfo info = [] { \
            ::EnumValues valuesOfMembers; \
            [[maybe_unused]] ::EnumValue __VA_ARGS__; \
            return ::EnumInfo(#Type, #__VA_ARGS__, valuesOfMembers.all); \
        }(); \
        return info; \
    }
#define ENUM(Type, ...) ENUM_WITH(inline, Type, __VA_ARGS__)
#define ENUM_IN_CLASS(Type, ...) ENUM_WITH(friend, Type, __VA_ARGS__)
