#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include <string>
#include <string_view>

class CsvHeader;

// One record of a table file, read by column name, whatever the format of the file.
class Record {
public:
    explicit Record(const Value& map) : m_map(&map) {}
    Record(const CsvHeader& header, const List<std::string>& fields) : m_header(&header), m_fields(&fields) {}

    // Reads a column into a field of the row; one that is absent, or cannot be read, leaves `otherwise`.
    template <class T>
    void Read(std::string_view column, T& field, std::type_identity_t<T> otherwise = T()) const
    {
        if constexpr (std::is_enum_v<T>) field = Parse<T>(Text(column)).value_or(otherwise);
        else field = Get(column, otherwise);
    }

    // A member of an enumeration by its exact name; any other text throws FormatError.
    template <NamedEnum E>
    E Member(std::string_view column, E absent) const
    {
        const std::string name = Text(column, NameOf(absent));
        if (const std::optional<E> member = Parse<E>(name)) return *member;
        throw FormatError("there is no " + std::string(column) + " \"" + name + "\"");
    }
    // A list in JSON, items with "," between in CSV; empty when absent. Numbers that cannot be read are 0.
    void Read(std::string_view column, List<std::string>& field) const;
    void Read(std::string_view column, List<int>& field) const;
    void Read(std::string_view column, List<float>& field) const;

    bool Has(std::string_view column) const;
    std::string Text(std::string_view column, std::string_view otherwise = {}) const { return Get(column, std::string(otherwise)); }
    // As a value: a text in CSV, null when absent.
    Value Find(std::string_view column) const;
    const Value* Map() const { return m_map; } // none in CSV

private:
    std::string Get(std::string_view column, const std::string& otherwise) const;
    int Get(std::string_view column, int otherwise) const;
    int64_t Get(std::string_view column, int64_t otherwise) const;
    uint32_t Get(std::string_view column, uint32_t otherwise) const; // the low bits of a whole number that is not negative
    float Get(std::string_view column, float otherwise) const;
    double Get(std::string_view column, double otherwise) const;
    bool Get(std::string_view column, bool otherwise) const;

    const Value* m_map = nullptr;
    const CsvHeader* m_header = nullptr;
    const List<std::string>* m_fields = nullptr;
};
