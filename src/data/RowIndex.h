#pragma once
#include <string_view>
#include <vector>

// The rows of a table by their ids. It keeps no ids of its own but asks the rows, and only where the hashes agree: the large
// tables have tens of thousands of rows, and start-up waits for them.
class RowIndex {
public:
    using IdOf = std::string_view (*)(const void* row);
    explicit RowIndex(IdOf idOf) : m_idOf(idOf) {}

    void* Find(std::string_view id) const; // none when no row has it
    // Where the row with this id stands. The caller fills a place that is still empty.
    void*& Make(std::string_view id);
    void Reserve(size_t rows);
    void Clear();

private:
    struct Slot {
        size_t hash = 0;
        void* row = nullptr;
    };
    size_t PlaceOf(std::string_view id, size_t hash) const; // of its row, or the free one where that would stand

    IdOf m_idOf;
    std::vector<Slot> m_slots; // a power of two, at most three quarters in use
    size_t m_count = 0;
};
