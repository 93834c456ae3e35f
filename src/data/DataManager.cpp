#include "data/DataManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Csv.h"
#include <algorithm>
#include <mutex>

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

DataTable& TableEntry::Find(std::string_view name)
{
    for (const TableEntry& entry : All())
        if (name == entry.name) return entry.instance();
    throw std::invalid_argument("no table " + std::string(name));
}

// One lock for all tables: those of a batch load one after the other, and rows look into tables loaded before.
static std::recursive_mutex s_loading;

void DataTable::Load()
{
    std::lock_guard hold(s_loading);
    Clear();
    switch (m_format) {
    case TableFormat::Csv: {
        std::string file = m_file;
        if (file.ends_with(".json")) file.replace(file.size() - 4, 4, "csv");
        ReadCsv(SpindleLoadingUtils::GetByteArrayFromZip(file));
        break;
    }
    case TableFormat::NewJson: ReadJson(SpindleLoadingUtils::GetByteArrayFromZip(m_file)); break;
    case TableFormat::OldJson: // these may be missing, and a bad row ends them quietly
        Guarded(m_name, [&] { ReadJson(SpindleLoadingUtils::GetByteArrayFromZip(m_file, false)); });
        break;
    case TableFormat::Protobuf:
    case TableFormat::Flat: ReadBytes(std::make_shared<const std::string>(SpindleLoadingUtils::GetByteArrayFromZip(m_file))); break;
    }
    PostLoad();
    m_loaded = true;
}

void DataTable::LoadImmediate()
{
    if (!SpindleStartUpScene::IsBlueprintsDownloaded()) return;
    std::lock_guard hold(s_loading);
    if (!m_loaded) Guarded(m_name, [&] { Load(); });
}

void DataTable::Unload()
{
    std::lock_guard hold(s_loading);
    Clear();
    m_loaded = false;
}

void DataTable::ReadBytes(std::shared_ptr<const std::string>) { throw std::logic_error(m_name + " has no reader for a binary file"); }

void DataTable::ReadCsv(const std::string& bytes)
{
    CsvReader reader(bytes);
    CsvHeader header(reader.Columns());
    List<std::string> fields;
    while (reader.Next(fields)) ReadRecord(Record(header, fields));
}

void DataTable::ReadJson(std::string bytes)
{
    for (char& c : bytes)
        if (static_cast<unsigned char>(c) > 127) c = '?'; // these files are 7-bit
    Value records = Json::Parse(bytes);
    if (records.IsNull() && m_format == TableFormat::OldJson) return;
    if (!records.IsList()) throw TableError(m_name + ": JSON Zipfile could not extract a list of records");
    for (const Value& record : records.List()) ReadRecord(Record(record));
}
