#pragma once
#include "data/Record.h"
#include "data/RowIndex.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include <atomic>
#include <deque>

// The game's static tables: one file each in the zip that the server ships ("blueprints").
//
// A table is a row class and a manager:
//
//     class TipsData {                                       // TipsData.h
//     public:
//         std::string ID, Title;
//         int TipNum = 0;
//         void Populate(const Record& record);
//     };
//     class TipsDataManager : public DataManager<TipsData> {
//         TABLE_MANAGER(TipsDataManager)
//     public:
//         List<Ptr<TipsData>> GetTipsList(TipsType type);
//     };
//
//     TABLE(TipsDataManager, "db_Tips.json", TableFormat::OldJson)       // TipsData.cpp
//     COLUMNS(TipsData)
//     {
//         COLUMN("TipID", ID)
//         COLUMN("TipNum", TipNum, 0)
//     }
//
// Tables of the start-up batch name their place in it: BATCH_TABLE(12, ...). Others load when first asked for.
// Binary tables are in FlatTable.h and ProtoTable.h.

enum class TableFormat { Csv, NewJson, OldJson, Protobuf, Flat };

// What the batch loader drives: a table without its row type.
class DataTable {
public:
    DataTable() = default;
    DataTable(const DataTable&) = delete;
    virtual ~DataTable() = default;

    const std::string& GetName() const { return m_name; } // of the manager class
    const std::string& GetFile() const { return m_file; } // "db_Tips.json"
    std::string GetFileInZip() const;                     // the same, but CSV tables go by the names they had as JSON
    TableFormat GetFormat() const { return m_format; }
    bool IsLoaded() const { return m_loaded; }

    // Reads the whole table on the calling thread; throws when its file cannot be read (see TableError).
    void Load();
    // Loads a table that stands outside the batch, when it is first asked for and its file has been downloaded.
    // One that cannot be read is tried again only after Unload.
    void LoadImmediate();
    // Drops rows and whatever the manager derived from them; screens may go on holding rows.
    // Waits for a load that is running on another thread.
    void Unload();
    virtual int GetDataCount() const = 0;
    virtual void PostLoadData() {}

    // While workers fill the batch, the thread that waits for them finds its tables empty. They all appear in one step.
    static void HideBatch(bool hide) { s_isBatchHidden = hide; }
    static bool IsBatchHidden() { return s_isBatchHidden; }

protected:
    virtual void Clear() = 0;                                         // overridden: call the base
    virtual void PostLoad() {}                                        // after the rows are there
    virtual void ReadRecord(const Record& record) {}                  // one of a CSV or JSON file
    virtual void ReadBytes(std::shared_ptr<const std::string> bytes); // a binary file
    virtual void ReadCsv(const std::string& bytes);                   // by default, one row for each record
    virtual void ReadJson(const ValueList& records);                  // the same

private:
    friend struct TableEntry;
    void ReadFile();

    std::string m_name, m_file;
    TableFormat m_format = TableFormat::OldJson;
    std::atomic<bool> m_loaded = false; // workers ask too
    bool m_wasTried = false;            // since it was last unloaded
    static inline thread_local bool s_isBatchHidden = false;
};

// Which rows can be found by id when an id is empty or comes twice; it differs between the formats.
struct IdRule {
    bool emptyIsId = false;   // an empty id counts like any other
    bool dropRepeats = false; // a row whose id is there already is left out altogether
    bool laterWins = false;   // the last row with an id is found, not the first
};

template <class T>
class DataManager : public DataTable {
public:
    using Row = T;

    // None when there is no such row. Rows stay readable for as long as somebody holds them.
    virtual Ptr<T> GetData(std::string_view id, bool allowNull = true)
    {
        T* row = static_cast<T*>(m_byId.Find(id));
        return row ? Ptr<T>(m_store, row) : nullptr;
    }
    Ptr<T> GetData(int index) const { return index >= 0 && index < int(m_rows.size()) ? m_rows[size_t(index)] : nullptr; }
    template <class P>
    Ptr<T> Find(P matches) const
    {
        for (const Ptr<T>& row : m_rows)
            if (matches(*row)) return row;
        return nullptr;
    }
    List<Ptr<T>>& GetDatabase() { return m_rows; } // in the order of the file
    int GetIndex(const Ptr<T>& row) const { return m_rows.IndexOf(row); }
    virtual bool ContainsKey(std::string_view id) const { return m_byId.Find(id) != nullptr; }
    int GetDataCount() const override { return m_rows.Count(); }

protected:
    void Clear() override
    {
        m_store = nullptr;
        m_rows.clear();
        m_byId.Clear();
    }
    void Expect(size_t rows)
    {
        m_rows.reserve(rows);
        m_byId.Reserve(rows);
    }
    // A new row in the table's store, not yet in the table.
    T& MakeRow()
    {
        if (!m_store) m_store = New<Store>();
        return m_store->rows.emplace_back();
    }
    // Enters the row made last.
    void AddRow(T& row, IdRule rule = {})
    {
        std::string_view id = row.ID;
        if (rule.emptyIsId || !id.empty()) {
            void*& found = m_byId.Make(id);
            if (found && rule.dropRepeats) return;
            if (!found || rule.laterWins) found = &row;
        }
        m_rows.emplace_back(m_store, &row);
    }
    void ReadRecord(const Record& record) override
    {
        if constexpr (requires(T row) { row.Populate(record); }) {
            T& row = MakeRow();
            row.Populate(record);
            AddRow(row);
        }
    }
    void KeepBytes(std::shared_ptr<const std::string> bytes)
    {
        if (!m_store) m_store = New<Store>();
        m_store->bytes = std::move(bytes);
    }

private:
    // All rows of one load and the file they read from: whoever holds a row holds this.
    struct Store {
        std::shared_ptr<const std::string> bytes;
        std::deque<T> rows;
    };
    Ptr<Store> m_store;
    List<Ptr<T>> m_rows;
    RowIndex m_byId{[](const void* row) -> std::string_view { return static_cast<const T*>(row)->ID; }};
};

// A row that wraps its record in a binary file; the manager's store keeps the bytes.
template <class Raw>
class FlatRow {
public:
    std::string_view ID;
    const Raw* raw = nullptr;
};

// A table whose file is missing or damaged: which one, and why. Start-up then downloads the tables again.
struct TableError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A table's place in the game: its name, file and format, and in the start-up batch its number there.
struct TableEntry {
    enum class Kind { Manager, StandIn }; // a stand-in keeps a place in the batch until a manager takes it

    TableEntry(const char* name, DataTable& (*instance)(), int place, Kind kind = Kind::Manager);
    static void Name(DataTable& table, const char* name, const char* file, TableFormat format);

    const char* name;
    DataTable& (*instance)();
    int place; // 0: outside the batch
    Kind kind;
    static const std::vector<TableEntry>& All();   // the batch in its order, then the others
    static DataTable& Find(std::string_view name); // of a manager class that there is
};

#define TABLE_MANAGER(Manager) \
public: \
    static Manager& Instance(); \
\
private:
#define BINARY_TABLE_MANAGER(Manager) \
    TABLE_MANAGER(Manager) \
    void ReadBytes(std::shared_ptr<const std::string> bytes) override;
#define TABLE_(Manager, place, file, format, use) \
    static DataTable& tableInstance##Manager() \
    { \
        static Manager* const table = [] { \
            auto* made = new Manager; /* lives as long as the program: rows may be read while it ends */ \
            TableEntry::Name(*made, #Manager, file, format); \
            return made; \
        }(); \
        return *table; \
    } \
    Manager& Manager::Instance() \
    { \
        if ((place) != 0 && DataTable::IsBatchHidden()) { \
            static Manager* const empty = new Manager; \
            return *empty; \
        } \
        DataTable& table = tableInstance##Manager(); \
        use; \
        return static_cast<Manager&>(table); \
    } \
    static const TableEntry tableEntry##Manager(#Manager, &tableInstance##Manager, place);
#define TABLE(Manager, file, format) TABLE_(Manager, 0, file, format, if (!table.IsLoaded()) table.LoadImmediate())
#define BATCH_TABLE(place, Manager, file, format) TABLE_(Manager, place, file, format, )

#define COLUMNS(Row) void Row::Populate(const Record& record)
#define COLUMN(name, field, ...) record.Read(name, field __VA_OPT__(, ) __VA_ARGS__);
