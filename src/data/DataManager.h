#pragma once
#include "data/DataTable.h"
#include "data/Record.h"
#include "data/RowIndex.h"
#include "data/TableEntry.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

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
// A file in any format but old JSON must be on that format's list in GameConstants. Binary tables are in FlatTable.h and ProtoTable.h.

// What a manager asks of its rows. Those of CSV and JSON tables also have a Populate, which COLUMNS writes.
template <class T>
concept ILoadableData = std::default_initializable<T> && requires(const T& row) { std::string_view(row.ID); };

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
        static_assert(ILoadableData<T>);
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

// ---- In the class of a manager

#define TABLE_MANAGER(Manager) \
public: \
    static Manager& Instance(); \
\
private:
#define BINARY_TABLE_MANAGER(Manager) \
    TABLE_MANAGER(Manager) \
    void ReadBytes(std::shared_ptr<const std::string> bytes) override;

// ---- In its source file

// Writes Instance() and enters the table into the list of all. `onUse` is a statement about `table` that runs whenever the
// instance is asked for.
#define TABLE_(Manager, place, file, format, onUse) \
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
        onUse; \
        return static_cast<Manager&>(table); \
    } \
    static const TableEntry tableEntry##Manager(#Manager, &tableInstance##Manager, place);

// Loaded at start-up in this place of the batch; with the place 0, when it is first asked for.
#define BATCH_TABLE(place, Manager, file, format) \
    TABLE_(Manager, place, file, format, if ((place) == 0 && !table.IsLoaded()) table.LoadImmediate())
// Loaded when it is first asked for.
#define TABLE(Manager, file, format) BATCH_TABLE(0, Manager, file, format)
// Empty until somebody calls Load.
#define PLAIN_TABLE(Manager, file, format) TABLE_(Manager, 0, file, format, )

#define COLUMNS(Row) void Row::Populate(const Record& record)
#define COLUMN(name, field, ...) record.Read(name, field __VA_OPT__(, ) __VA_ARGS__);
