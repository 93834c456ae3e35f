#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include <algorithm>

static std::vector<TableEntry>& Entries()
{
    static std::vector<TableEntry> entries;
    return entries;
}

TableEntry::TableEntry(const char* name, DataTable& (*instance)(), int place) : name(name), instance(instance), place(place) { Entries().push_back(*this); }

void TableEntry::Name(DataTable& table, const char* name, const char* file, TableFormat format)
{
    table.m_name = name;
    table.m_file = file;
    table.m_format = format;
}

const std::vector<TableEntry>& TableEntry::All()
{
    static const bool sorted = [] {
        std::stable_sort(Entries().begin(), Entries().end(), [](const TableEntry& a, const TableEntry& b) { return unsigned(a.place - 1) < unsigned(b.place - 1); });
        return true;
    }();
    static_cast<void>(sorted);
    return Entries();
}

void DataTable::Load()
{
    NOT_BUILT();
    m_loaded = true;
}

void DataTable::LoadImmediate()
{
    if (std::exchange(m_triedImmediate, true)) return;
    Load();
}

void DataTable::Unload()
{
    Clear();
    m_loaded = m_triedImmediate = false;
}

void DataTable::ReadBytes(std::shared_ptr<const std::string>) { throw std::logic_error(m_name + " has no reader for a binary file"); }
void DataTable::ReadCsv(const std::string&) { NOT_BUILT(); }
