#pragma once
#include "data/FlatTable.h"

// One of a run of numbered text columns, such as Q0 to Q29, given the generated constant of the first.
template <class Raw>
std::string_view TextColumn(const Raw& row, flatbuffers::voffset_t first, int index)
{
    const auto slot = flatbuffers::voffset_t(first + size_t(index) * sizeof(flatbuffers::voffset_t));
    return View(reinterpret_cast<const flatbuffers::Table&>(row).GetPointer<const flatbuffers::String*>(slot));
}
