#pragma once
#include "data/DataTable.h"

// The file of a table could not be taken out of its zip. A plain TableError means that it is there, but cannot be understood.
struct MissingTableError : TableError {
    using TableError::TableError;
};
