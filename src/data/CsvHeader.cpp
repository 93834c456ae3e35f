#include "data/CsvHeader.h"

#include <algorithm>

CsvHeader::CsvHeader(const List<std::string>& names)
{
    for (const std::string& name : names) m_columns.Add({name, m_columns.Count()});
    std::ranges::stable_sort(m_columns, {}, &Column::name);
}

int CsvHeader::PlaceOf(std::string_view column) const
{
    const auto found = std::ranges::equal_range(m_columns, column, std::less(), &Column::name);
    return found.empty() ? -1 : found.back().place;
}
