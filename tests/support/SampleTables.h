#pragma once
#include <string>

class DataTable;

// The tables of the sample content, which the game downloads at start-up.
//
//     TestRun run;
//     LoadSampleTables();
//     Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData("SS_101");
void ShipSampleTables(); // only their zip, as if just downloaded
void LoadSampleTables(); // those that a test before has loaded are kept

// The English texts, for as long as this lives.
class SampleTexts {
public:
    SampleTexts();
    SampleTexts(const SampleTexts&) = delete;
    ~SampleTexts();
};

// A binary table's file from rows as JSON. The schema is a name in src/data/tables: "Poster".
std::string MakeFlatTable(const std::string& rows, const std::string& schema);

// A table with rows of the test, as JSON or CSV; they are gone with it:
//
//     TableRows rows("TokenDataManager", R"([{"TokenID": "t"}])");
class TableRows {
public:
    // Binary tables name their schema.
    TableRows(std::string_view manager, const std::string& rows, const std::string& schema = {});
    TableRows(const TableRows&) = delete;
    ~TableRows();

private:
    DataTable& m_table;
    std::string m_zip; // of a game that runs; it goes on with its own tables afterwards
};
