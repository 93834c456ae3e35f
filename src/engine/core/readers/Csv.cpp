#include "engine/core/readers/Csv.h"

#include "engine/core/Errors.h"
#include "engine/core/Text.h"

namespace {

bool IsLineEnd(char c) { return c == '\n' || c == '\r'; }

void SkipBlanks(std::string_view& text)
{
    while (!text.empty() && (text[0] == ' ' || text[0] == '\t')) text.remove_prefix(1);
}

}

CsvReader::CsvReader(std::string_view text) : m_rest(text)
{
    if (m_rest.starts_with("\xEF\xBB\xBF")) m_rest.remove_prefix(3);
    ReadRecord(m_columns);
}

bool CsvReader::Next(List<std::string>& fields)
{
    if (!ReadRecord(fields)) return false;
    if (fields.size() < m_columns.size()) {
        throw FormatError("record " + std::to_string(m_record) + " has " + std::to_string(fields.size()) + " fields instead of " +
                          std::to_string(m_columns.size()));
    }
    fields.resize(m_columns.size());
    return true;
}

bool CsvReader::ReadRecord(List<std::string>& fields)
{
    while (!m_rest.empty() && (IsLineEnd(m_rest[0]) || m_rest[0] == '#')) {
        m_rest.remove_prefix(m_rest[0] == '#' ? std::min(m_rest.find_first_of("\r\n"), m_rest.size()) : 1);
    }
    if (m_rest.empty()) return false;
    ++m_record;

    // The texts of the last record are written over, so that a long table costs few allocations.
    size_t count = 0;
    while (true) {
        if (count == fields.size()) fields.emplace_back();
        ReadField(fields[count++]);
        if (m_rest.empty() || m_rest[0] != ',') break;
        m_rest.remove_prefix(1);
    }
    fields.resize(count);
    return true;
}

// Leaves the comma or the line end behind the field.
void CsvReader::ReadField(std::string& field)
{
    field.clear();
    SkipBlanks(m_rest);
    if (!m_rest.starts_with('"')) {
        const std::string_view plain = m_rest.substr(0, m_rest.find_first_of(",\r\n"));
        field = Trim(plain);
        m_rest.remove_prefix(plain.size());
        return;
    }
    m_rest.remove_prefix(1);
    while (true) {
        const size_t quote = m_rest.find('"');
        if (quote == m_rest.npos) throw FormatError("record " + std::to_string(m_record) + " has a quote without an end");
        field += m_rest.substr(0, quote);
        m_rest.remove_prefix(quote + 1);
        if (!m_rest.starts_with('"')) break;
        field += '"';
        m_rest.remove_prefix(1);
    }
    SkipBlanks(m_rest);
    if (!m_rest.empty() && m_rest[0] != ',' && !IsLineEnd(m_rest[0]))
        throw FormatError("record " + std::to_string(m_record) + " goes on behind a quoted field");
}
