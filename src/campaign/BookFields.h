#pragma once
#include "core/TFUtils.h"

// Fields of the server's books. One that is absent or of another form counts as empty.
namespace BookFields {

template <class T>
List<T> ListAt(const Value& record, std::string_view key)
{
    try {
        return TFUtils::TryLoadList<T>(record, key).value_or(List<T>());
    } catch (const ValueError&) {
        return {};
    }
}

inline ValueList RecordsAt(const Value& record, std::string_view key)
{
    const Value* list = record.Find(key);
    return list && list->IsList() ? list->List() : ValueList();
}

inline ValueMap MapAt(const Value& record, std::string_view key)
{
    const Value* map = record.Find(key);
    return map && map->IsMap() ? map->Map() : ValueMap();
}

inline bool IsOne(const Value& record, std::string_view key) { return TFUtils::LoadInt(record, key, 0) == 1; }

} // namespace BookFields
