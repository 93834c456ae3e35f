#pragma once
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

// The fields of a step's data. They come from the server: what is missing or no whole number reads as 0, and as an empty text.
//
//     const StepFields fields(data);
//     if (fields.Count() < 2) return;
//     Move(fields.Int(0), fields.Flag(1));
class StepFields {
public:
    explicit StepFields(std::string_view data, char separator = ',') : m_fields(Split(data, separator)) {}

    int Count() const { return m_fields.Count(); }
    const std::string& Text(int place) const
    {
        static const std::string none;
        return place < Count() ? m_fields[size_t(place)] : none;
    }
    int Int(int place) const
    {
        int number = 0;
        TryParseNumber(Text(place), number);
        return number;
    }
    bool Flag(int place) const { return Text(place) == "1"; }

private:
    List<std::string> m_fields;
};
