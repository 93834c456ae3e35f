#include "ui/stack/ScreenInfo.h"

#include "engine/core/Numbers.h"

void ScreenInfo::Add(std::string_view key, Any value)
{
    if (KeyExists(key)) throw ScreenInfoError("ScreenInfo already contains an entry with the key: " + std::string(key));
    m_values.Add(key, std::move(value));
}

void ScreenInfo::Replace(std::string_view key, Any value)
{
    if (!KeyExists(key)) throw ScreenInfoError("ScreenInfo does not contain an entry with the key: " + std::string(key));
    m_values.Set(key, std::move(value));
}

const Any* ScreenInfo::Find(std::string_view key, bool assert) const
{
    const Any* value = m_values.Find(key);
    if (!value && assert) throw ScreenInfoError("ScreenInfo does not contain an entry for key: " + std::string(key));
    return value;
}

template <class... T>
static int64_t FirstOf(const Any& value)
{
    int64_t number = 0;
    auto read = [&]<class N>(const N* found) {
        if (found) number = std::is_floating_point_v<N> ? Saturate<int64_t>(RoundHalfEven(double(*found))) : int64_t(*found);
        return found != nullptr;
    };
    (read(value.Try<T>()) || ...);
    return number;
}

int64_t ScreenInfo::GetLong(std::string_view key) const
{
    const Any* value = m_values.Find(key);
    if (!value) return 0;
    if (const std::string* text = value->Try<std::string>()) {
        int64_t number = 0;
        TryParseNumber(*text, number);
        return number;
    }
    return FirstOf<int, int64_t, uint32_t, uint64_t, bool, float, double>(*value);
}
