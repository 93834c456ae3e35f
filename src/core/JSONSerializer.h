#pragma once
#include "engine/core/Json.h"
#include "engine/core/Records.h"

// Records as JSON texts. Whatever does not fit throws a ValueError.
class JSONSerializer {
public:
    template <class T>
    static std::string Serialize(const T& value, bool makePretty = false)
    {
        return Json::Write(WriteRecord(value), makePretty ? Json::Layout::Indented : Json::Layout::Compact);
    }
    template <class T>
    static T Deserialize(std::string_view serializedState)
    {
        Value state;
        if (!Json::TryParse(serializedState, state)) throw FormatError("unreadable JSON");
        T value;
        if (const std::string problem = ReadRecord(state, value); !problem.empty()) throw InvalidConversion(problem);
        return value;
    }
};
