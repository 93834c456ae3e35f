/*
 * Collects one entry per table as the entries are constructed and serves them sorted. The list
 * lives in a function-local static, so it exists before the first entry is added, whatever order
 * the static objects are built in. All sorts a copy at its first call, so every entry must be
 * registered before that.
 */
#include "data/TableEntry.h"

#include "data/DataTable.h"

#include <algorithm>
#include <climits>

static std::vector<TableEntry>& Entries()
{
    static std::vector<TableEntry> entries;
    return entries;
}

static std::vector<TableEntry> InOrder(std::vector<TableEntry> entries)
{
    // Place 0 sorts as INT_MAX: places 0, 3, 1 come out as 1, 3, 0, and entries without a place
    // keep their order of registration.
    std::ranges::stable_sort(entries, {}, [](const TableEntry& entry) { return entry.place ? entry.place : INT_MAX; });
    return entries;
}

TableEntry::TableEntry(const char* name, DataTable& (*instance)(), int place) : name(name), instance(instance), place(place)
{
    for (const TableEntry& other : Entries())
        if (place && other.place == place)
            throw std::logic_error(std::string(name) + " and " + other.name + " take one place in the batch");
    Entries().push_back(*this);
}

const std::vector<TableEntry>& TableEntry::All()
{
    static const std::vector<TableEntry> all = InOrder(Entries());
    return all;
}

DataTable& TableEntry::Find(std::string_view name)
{
    for (const TableEntry& entry : All())
        if (name == entry.name) return entry.instance();
    throw std::invalid_argument("no table " + std::string(name));
}

void TableEntry::Name(DataTable& table, const char* name, const char* file, TableFormat format)
{
    table.m_name = name;
    table.m_path = std::string("Blueprints/") + file;
    if (DataTable::FormatOf(table.m_path) != format)
        throw std::logic_error(table.m_name + " expects another format than the lists of GameConstants give for " + file);
}
