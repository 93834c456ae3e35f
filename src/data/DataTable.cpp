#include "data/DataTable.h"

#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "data/CsvHeader.h"
#include "data/GameConstants.h"
#include "data/MissingTableError.h"
#include "data/Record.h"
#include "data/TableEntry.h"
#include "engine/core/Guard.h"
#include "engine/core/Post.h"
#include "engine/core/readers/Csv.h"
#include "engine/core/Routine.h"
#include "engine/core/Text.h"

#include <mutex>

// A worker and the main thread may both be the first to ask for a table, and the rows of a table may ask for it while it loads.
struct DataTable::Loading {
    std::recursive_mutex lock;
    bool wasTried = false; // since the table was last unloaded
};

DataTable::DataTable() : m_loading(std::make_unique<Loading>()) {}
DataTable::~DataTable() = default;

TableFormat DataTable::FormatOf(std::string_view path)
{
    if (GameConstants::IsCsvInitFiles(path)) return TableFormat::Csv;
    if (GameConstants::IsNewJsonInitFiles(path)) return TableFormat::NewJson;
    if (GameConstants::IsProtobufFiles(path)) return TableFormat::Protobuf;
    if (GameConstants::IsFlatbufferFiles(path)) return TableFormat::Flat;
    return TableFormat::OldJson;
}

std::string DataTable::GetPathInZip() const { return FormatOf(m_path) == TableFormat::Csv ? ReplaceAll(m_path, ".json", ".csv") : m_path; }

std::string DataTable::GetFileInZip() const
{
    const std::string path = GetPathInZip();
    return path.substr(path.rfind('/') + 1);
}

void DataTable::HideBatch()
{
    for (const TableEntry& entry : TableEntry::All())
        if (entry.place) entry.instance().OnBatchHidden();
    s_isBatchHidden = true;
}

// ---- Loading

void DataTable::Load()
{
    const std::lock_guard hold(m_loading->lock);
    Unload();
    m_loading->wasTried = true;
    try {
        ReadFile();
        PostLoad();
    } catch (const std::exception& error) {
        Clear(); // half a table would pass for a whole one
        const std::string text = "The table " + GetFileInZip() + " cannot be read: " + error.what();
        if (dynamic_cast<const MissingTableError*>(&error)) throw MissingTableError(text);
        throw TableError(text);
    }
    m_loaded = true;
}

Routine DataTable::LoadCoroutine()
{
    Load();
    co_return;
}

void DataTable::LoadImmediate()
{
    // The batch is read from the zip on the device before the server has confirmed that zip, and its rows need their answers now.
    const std::lock_guard hold(m_loading->lock); // another thread may be adding the rows
    if (IsMainThread() && !SpindleStartUpScene::IsBlueprintsDownloaded()) return;
    if (m_loading->wasTried) return;
    try {
        Load();
    } catch (const MissingTableError&) {
        throw; // the same zip would come again with each start
    } catch (const TableError&) {
        // The server has never given out this tag, so it answers the next check with the whole zip.
        SpindleSessionManager::SaveAssetETag(SpindleLoadingUtils::GetZipPathOf(GetPathInZip()), SpindleLoadingUtils::kUnknownETag);
        throw;
    }
}

void DataTable::Unload()
{
    const std::lock_guard hold(m_loading->lock);
    m_loaded = false;
    m_loading->wasTried = false;
    Clear();
}

// ---- One reader for each format

void DataTable::ReadFile()
{
    const std::string path = GetPathInZip();
    switch (FormatOf(m_path)) {
    case TableFormat::Csv: return ReadCsv(SpindleLoadingUtils::GetByteArrayFromZip(path));
    case TableFormat::NewJson: return ReadJson(SpindleLoadingUtils::GetJsonAssetFromZipNewJson(path));
    case TableFormat::Protobuf:
    case TableFormat::Flat: return ReadBytes(std::make_shared<const std::string>(SpindleLoadingUtils::GetByteArrayFromZip(path)));
    case TableFormat::OldJson:
        // These may be missing, and a bad row ends them with the rows before it.
        const ValueList records = SpindleLoadingUtils::GetJsonAssetFromZip(path, false);
        Guarded(GetFileInZip(), [&] { ReadJson(records); });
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
