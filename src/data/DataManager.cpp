#include "data/DataManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Guard.h"
#include "engine/core/readers/Csv.h"
#include <algorithm>
#include <climits>
#include <mutex>

static std::vector<TableEntry>& Entries()
{
    static std::vector<TableEntry> entries;
    return entries;
}

TableEntry::TableEntry(const char* name, DataTable& (*instance)(), int place, Kind kind)
    : name(name), instance(instance), place(place), kind(kind)
{
    Entries().push_back(*this);
}

void TableEntry::Name(DataTable& table, const char* name, const char* file, TableFormat format)
{
    table.m_name = name;
    table.m_file = file;
    table.m_format = format;
}

static std::vector<TableEntry> InOrder(const std::vector<TableEntry>& entries)
{
    auto isReplaced = [&](const TableEntry& entry) {
        return entry.kind == TableEntry::Kind::StandIn && std::ranges::count(entries, entry.place, &TableEntry::place) > 1;
    };
    std::vector<TableEntry> ordered = entries;
    std::erase_if(ordered, isReplaced);
    std::ranges::stable_sort(ordered, {}, [](const TableEntry& entry) { return entry.place ? entry.place : INT_MAX; });
    return ordered;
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

// One lock for all tables: those of a batch load one after the other, and rows look into tables loaded before.
static std::recursive_mutex s_loading;

std::string DataTable::GetFileInZip() const { return m_format == TableFormat::Csv ? m_file.substr(0, m_file.rfind('.')) + ".csv" : m_file; }

void DataTable::Load()
{
    const std::lock_guard hold(s_loading);
    Unload();
    m_wasTried = true;
    try {
        ReadFile();
        PostLoad();
    } catch (const std::exception& error) {
        Clear(); // half a table would pass for a whole one
        throw TableError("The table " + GetFileInZip() + " cannot be read: " + error.what());
    }
    m_loaded = true;
}

void DataTable::LoadImmediate()
{
    if (!SpindleStartUpScene::IsBlueprintsDownloaded()) return;
    const std::lock_guard hold(s_loading);
    if (!m_wasTried) Guarded(m_name, [&] { Load(); });
}

void DataTable::Unload()
{
    const std::lock_guard hold(s_loading);
    m_loaded = false;
    m_wasTried = false;
    Clear();
}

void DataTable::ReadFile()
{
    const std::string file = GetFileInZip();
    switch (m_format) {
    case TableFormat::Csv: return ReadCsv(SpindleLoadingUtils::GetByteArrayFromZip(file));
    case TableFormat::NewJson: return ReadJson(SpindleLoadingUtils::GetJsonAssetFromZipNewJson(file));
    case TableFormat::OldJson: // these may be missing, and a bad row ends them with the rows before it
        Guarded(file, [&] { ReadJson(SpindleLoadingUtils::GetJsonAssetFromZip(file)); });
        return;
    case TableFormat::Protobuf:
    case TableFormat::Flat: return ReadBytes(std::make_shared<const std::string>(SpindleLoadingUtils::GetByteArrayFromZip(file)));
    }
}

void DataTable::ReadBytes(std::shared_ptr<const std::string>) { throw std::logic_error(m_name + " has no reader for a binary file"); }

void DataTable::ReadCsv(const std::string& bytes)
{
    CsvReader reader(bytes);
    const CsvHeader header(reader.Columns());
    List<std::string> fields;
    while (reader.Next(fields)) ReadRecord(Record(header, fields));
}

void DataTable::ReadJson(const ValueList& records)
{
    for (const Value& record : records) {
        if (!record.IsMap()) throw FormatError("one of its records is no object");
        ReadRecord(Record(record));
    }
}
