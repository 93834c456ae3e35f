#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/Json.h"
#include "engine/core/List.h"
#include "engine/core/Log.h"
#include "engine/core/Ptr.h"
#include "engine/core/Records.h"

// JSON in which the records of a battle travel: in requests, in steps, through the lobby.
class BattleUtils {
public:
    static std::string ConvertToJsonString(const Value& value) { return Json::Write(value); }
    template <class T>
    static Ptr<T> ParseJsonAsObject(const std::string& json) // what it lacks stays as it is
    {
        const auto record = New<T>();
        if (const std::string error = ReadRecord(Json::Parse(json), *record); !error.empty())
            LogWarning("A record of a battle has a bad field: " + error);
        return record;
    }
    template <class T>
    static List<T> ParseJsonAsList(const std::string& json) // empty when it is none
    {
        List<T> items;
        if (const Value list = Json::Parse(json); list.IsList())
            for (const Value& item : list.List()) items.Add(item.To<T>());
        return items;
    }
};

// Whether the player or chance picks the gems that a move works on, as tables write it.
class GemSelectionTypeEnumCheck {
public:
    static bool IsDefined(std::string_view text) { return Parse<GemSelectionType>(text).has_value(); }
    static GemSelectionType GetEnum(std::string_view text) { return Parse<GemSelectionType>(text).value(); }
};
