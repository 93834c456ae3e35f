#pragma once
#include "engine/core/List.h"

#include <string>
#include <string_view>

// Reads a table of comma-separated texts. The first record names the columns. Quoted fields may hold commas, line ends and
// doubled quotes; blanks around other fields, empty lines and lines that begin with "#" are dropped.
class CsvReader {
public:
    explicit CsvReader(std::string_view text); // must live as long as the reader

    const List<std::string>& Columns() const { return m_columns; }
    // The next record, one field for each column; more fields are dropped. False at the end.
    // A record with too few fields, or a quote without an end, throws FormatError.
    bool Next(List<std::string>& fields);

private:
    bool ReadRecord(List<std::string>& fields);
    void ReadField(std::string& field);

    std::string_view m_rest;
    int m_record = 0;
    List<std::string> m_columns;
};
