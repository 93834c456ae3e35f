#pragma once
#include "engine/core/Json.h"
#include "engine/core/Records.h"

// Arrays of records as JSON texts, wrapped into an object with one member, "items".
class JsonHelper {
public:
    template <class T>
    static List<T> FromJson(std::string_view jsonArray)
    {
        List<T> items;
        for (const Value& item : Items(jsonArray).List()) ReadRecord(item, items.emplace_back());
        return items;
    }
    template <class T>
    static List<T> FromJsonWrapped(std::string_view jsonObject)
    {
        return FromJson<T>(jsonObject);
    }
    template <class T>
    static std::string ToJson(const List<T>& array, bool prettyPrint = false)
    {
        ValueList items;
        for (const T& item : array) items.push_back(WriteRecord(item));
        return Json::Write(ValueMap{{"items", items}}, prettyPrint ? Json::Layout::Indented : Json::Layout::Compact);
    }
    static std::string WrapArray(std::string_view jsonArray) { return "{ \"items\": " + std::string(jsonArray) + "}"; }

private:
    static Value Items(std::string_view json); // throws FormatError when there are none
};
