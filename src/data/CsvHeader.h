#pragma once
#include "engine/core/List.h"

#include <string>
#include <string_view>

// The column names of a CSV file and their places. Rows ask by name, since servers reorder and add columns.
class CsvHeader {
public:
    explicit CsvHeader(const List<std::string>& names);
    int PlaceOf(std::string_view column) const; // -1 when the file lacks it; the last of two with one name

private:
    struct Column {
        std::string name;
        int place = 0;
    };
    List<Column> m_columns; // sorted by name
};
