#pragma once
#include "data/DataManager.h"

// Where an operation asks for the level of a league, this one leaves nothing out.
constexpr int kAnyLeague = -1;

// A table of the contests in which neighbouring records with one id make up one row: the steps of a ladder, the tasks of a group.
template <class T>
class RBEGroupedDataManager : public DataManager<T> {
protected:
    // The row to which the next record belongs. An id that comes back after another begins a second row, which is not found by id.
    T& RowFor(std::string_view id)
    {
        const List<Ptr<T>>& rows = this->GetDatabase();
        if (!rows.empty() && rows.back()->ID == id) return *rows.back();
        T& row = this->MakeRow();
        row.ID = id;
        this->AddRow(row, {.emptyIsId = true});
        return row;
    }
};
