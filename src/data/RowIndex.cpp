/*
 * A hash table with open addressing: a row whose place is taken moves on to the next free slot.
 * Make reserves room before it searches, so a free slot remains and the search in PlaceOf ends.
 */
#include "data/RowIndex.h"

#include <bit>
#include <utility>

static size_t HashOf(std::string_view id) { return std::hash<std::string_view>()(id); }

size_t RowIndex::PlaceOf(std::string_view id, size_t hash) const
{
    const size_t mask = m_slots.size() - 1;
    for (size_t place = hash & mask;; place = (place + 1) & mask) {
        const Slot& slot = m_slots[place];
        if (!slot.row || (slot.hash == hash && m_idOf(slot.row) == id)) return place;
    }
}

void* RowIndex::Find(std::string_view id) const { return m_slots.empty() ? nullptr : m_slots[PlaceOf(id, HashOf(id))].row; }

// The reference holds only until the slots grow or are cleared.
void*& RowIndex::Make(std::string_view id)
{
    Reserve(m_count + 1);
    const size_t hash = HashOf(id);
    Slot& slot = m_slots[PlaceOf(id, hash)];
    if (!slot.row) {
        slot.hash = hash;
        ++m_count;
    }
    return slot.row;
}

void RowIndex::Reserve(size_t rows)
{
    // 12 rows need 12 + 4 + 1 = 17, which rounds up to 32 slots.
    const size_t needed = rows + rows / 3 + 1;
    if (needed <= m_slots.size()) return;
    const std::vector<Slot> before = std::exchange(m_slots, std::vector<Slot>(std::bit_ceil(needed)));
    for (const Slot& slot : before)
        if (slot.row) m_slots[PlaceOf(m_idOf(slot.row), slot.hash)] = slot;
}

void RowIndex::Clear()
{
    m_slots = std::vector<Slot>();
    m_count = 0;
}
