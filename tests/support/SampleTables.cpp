#include "tests/support/SampleTables.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/Language.h"
#include "data/DataManager.h"
#include "data/LocalizationData.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "localserver/SampleContent.h"
#include <flatbuffers/idl.h>
#include <flatbuffers/util.h>
#include <stdexcept>

static void Ship(const char* zip, const std::string& path)
{
    static const SampleContent content;
    Files::Write(path, content.Find(zip)->bytes);
    SpindleLoadingUtils::CloseZips();
}

void ShipSampleTables() { Ship("blueprints/Default.zip", SpindleLoadingUtils::BlueprintsCachePath()); }

SampleTexts::SampleTexts()
{
    Ship("blueprints/localization_EN.zip", SpindleLoadingUtils::LocalizationCachePath());
    LocalizationDataManager::Table().Load();
    Language::ReloadLanguage();
}
SampleTexts::~SampleTexts()
{
    LocalizationDataManager::Table().Unload();
    Language::Restart();
}

void LoadSampleTables()
{
    ShipSampleTables();
    for (const TableEntry& entry : TableEntry::All()) {
        DataTable& table = entry.instance();
        bool isSampled = entry.place || !SpindleLoadingUtils::GetByteArrayFromZip(table.GetPathInZip(), false).empty();
        if (!table.IsLoaded() && isSampled) table.Load();
    }
}

std::string MakeFlatTable(const std::string& rows, const std::string& schema)
{
    std::string definition;
    flatbuffers::Parser parser;
    if (!flatbuffers::LoadFile(("src/data/tables/" + schema + ".fbs").c_str(), false, &definition) || !parser.Parse(definition.c_str()) ||
        !parser.Parse(("{\"Items\": " + rows + "}").c_str()))
        throw std::invalid_argument(schema + ": " + parser.error_);
    return {reinterpret_cast<const char*>(parser.builder_.GetBufferPointer()), parser.builder_.GetSize()};
}

TableRows::TableRows(std::string_view manager, const std::string& rows, const std::string& schema) : m_table(TableEntry::Find(manager))
{
    const std::string file = "blueprints/" + m_table.GetFileInZip();
    Files::TryRead(SpindleLoadingUtils::BlueprintsCachePath(), m_zip);
    Files::Write(SpindleLoadingUtils::BlueprintsCachePath(), MakeZip({{file, schema.empty() ? rows : MakeFlatTable(rows, schema)}}));
    SpindleLoadingUtils::CloseZips();
    m_table.Load();
}
TableRows::~TableRows()
{
    m_table.Unload();
    if (m_zip.empty()) Files::Delete(SpindleLoadingUtils::BlueprintsCachePath());
    else Files::Write(SpindleLoadingUtils::BlueprintsCachePath(), m_zip);
    SpindleLoadingUtils::CloseZips();
}
