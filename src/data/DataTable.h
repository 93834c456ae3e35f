#pragma once
#include "data/IDataManager.h"
#include "engine/core/Value.h"

#include <atomic>
#include <memory>
#include <stdexcept>

class Record;

enum class TableFormat { Csv, NewJson, OldJson, Protobuf, Flat };

// A table whose file is missing or damaged: which one, and why. Start-up then downloads the tables again.
struct TableError : std::runtime_error {
    using runtime_error::runtime_error;
};

// The part of a table that does not depend on its rows: it finds the file in the zip and reads it in its format.
// DataManager.h shows how a table is written.
class DataTable : public IDataManager {
public:
    DataTable();
    ~DataTable() override;

    const std::string& GetName() const final { return m_name; }
    const std::string& FilePath() const final { return m_path; }
    std::string GetPathInZip() const; // the same, except that the path of a CSV table ends in ".json" and its file in ".csv"
    std::string GetFileInZip() const; // without the folder: "db_Currency.csv"
    bool IsLoaded() const final { return m_loaded; }
    bool IsParsedData() const { return m_loaded; }
    float GetLoadProgress() const final { return 0; } // a table is read in one go, so it never has any to tell

    void Load() final;
    Routine LoadCoroutine() final;
    // Loads a table that stands outside the batch, once the tables have been downloaded. When it cannot be read, the first
    // caller gets the TableError, later ones find it empty until it is unloaded. After damage the next start fetches its zip again.
    // The worker of the batch does not wait for the download.
    void LoadImmediate();
    void PostLoadData() override {}
    void Unload() final;

    // By the lists of GameConstants; a file that is on none of them is JSON of the old kind.
    static TableFormat FormatOf(std::string_view path);

    // While a worker fills the batch, the thread that waits for it finds its tables empty. They all appear in one step.
    static void HideBatch();
    static void RevealBatch() { s_isBatchHidden = false; }
    static bool IsBatchHidden() { return s_isBatchHidden; }

protected:
    virtual void Clear() = 0;                                         // overridden: call the base
    virtual void PostLoad() {}                                        // after the rows are there; on the same thread
    virtual void ReadRecord(const Record& record) {}                  // one of a CSV or JSON file
    virtual void ReadBytes(std::shared_ptr<const std::string> bytes); // a binary file
    virtual void ReadCsv(const std::string& bytes);                   // by default, one row for each record
    virtual void ReadJson(const ValueList& records);                  // the same
    virtual void OnBatchHidden() {}                                   // on the waiting thread, before the worker begins

private:
    friend struct TableEntry;
    struct Loading;
    void ReadFile();

    std::string m_name, m_path;
    std::atomic<bool> m_loaded = false; // workers ask too
    const std::unique_ptr<Loading> m_loading;
    static inline thread_local bool s_isBatchHidden = false;
};
