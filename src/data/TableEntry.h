#pragma once
#include <string_view>
#include <vector>

class DataTable;
enum class TableFormat;

// A line in the list of all tables, which the macros of DataManager.h write. The batch loader and the reload walk that list.
struct TableEntry {
    TableEntry(const char* name, DataTable& (*instance)(), int place);

    static const std::vector<TableEntry>& All();   // the batch in its order, then the others
    static DataTable& Find(std::string_view name); // by the name of its manager class; throws when there is none
    // Tells a new table its name and its file. The name of the file decides how it is read (DataTable::FormatOf); this throws
    // when that is not the format for which the rows were written.
    static void Name(DataTable& table, const char* name, const char* file, TableFormat format);

    const char* name;
    DataTable& (*instance)();
    int place; // in the start-up batch, from 1; 0 outside of it
};
