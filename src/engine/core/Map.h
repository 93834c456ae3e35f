#pragma once
#include "engine/core/List.h"
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

[[noreturn]] void ThrowNoKey(std::string_view key);
[[noreturn]] void ThrowKeyExists(std::string_view key);
void EmptyMapIndex(std::vector<uint32_t>& slots, size_t entries); // with room for so many

// A map that keeps the order in which its keys came; replacing a value keeps its place.
// Text keys are looked up by std::string_view, without a copy.
template <class K, class V>
class Map {
public:
    struct Entry {
        K key; // never changed in place: the index would miss it
        V value;
    };
    using Lookup = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, const K&>;

    Map() = default;
    Map(std::initializer_list<Entry> entries)
    {
        for (const Entry& entry : entries) Set(entry.key, entry.value);
    }

    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    size_t size() const { return m_entries.size(); }
    int Count() const { return int(m_entries.size()); }
    bool empty() const { return m_entries.empty(); }
    void clear()
    {
        m_entries.clear();
        m_slots.clear();
    }

    // The value, or none.
    V* Find(Lookup key)
    {
        size_t i = PlaceOf(key);
        return i == kNone ? nullptr : &m_entries[i].value;
    }
    const V* Find(Lookup key) const { return const_cast<Map*>(this)->Find(key); }
    bool Contains(Lookup key) const { return PlaceOf(key) != kNone; }
    V Get(Lookup key, V otherwise = V()) const
    {
        const V* found = Find(key);
        return found ? *found : otherwise;
    }
    // Reading a key that is not there throws; Set makes one.
    V& operator[](Lookup key)
    {
        V* found = Find(key);
        if (!found) ThrowNoKey(Name(key));
        return *found;
    }
    const V& operator[](Lookup key) const { return const_cast<Map&>(*this)[key]; }

    V& Set(Lookup key, V value)
    {
        if (V* found = Find(key)) return *found = std::move(value);
        return Append(key, std::move(value));
    }
    V& Add(Lookup key, V value)
    {
        if (Contains(key)) ThrowKeyExists(Name(key));
        return Append(key, std::move(value));
    }
    // The value under a key, made first when it is missing.
    V& Make(Lookup key)
    {
        V* found = Find(key);
        return found ? *found : Append(key, V());
    }
    bool Remove(Lookup key)
    {
        size_t i = PlaceOf(key);
        if (i == kNone) return false;
        m_entries.erase(m_entries.begin() + long(i));
        Reindex();
        return true;
    }
    template <class P>
    size_t RemoveIf(P matches) // matches(key, value)
    {
        size_t count = std::erase_if(m_entries, [&](Entry& entry) { return matches(entry.key, entry.value); });
        if (count) Reindex();
        return count;
    }

private:
    static constexpr size_t kNone = size_t(-1);
    static constexpr size_t kSearched = 8; // up to so many entries a plain search is faster than the index

    // The standard hash of a number is the number itself; the factor spreads neighbours over the slots.
    static size_t Hash(Lookup key) { return std::hash<std::remove_cvref_t<Lookup>>()(key) * 0x9E3779B97F4A7C15ull >> 20; }
    static std::string Name(Lookup key)
    {
        if constexpr (std::is_convertible_v<Lookup, std::string_view>) return std::string(std::string_view(key));
        else if constexpr (std::is_arithmetic_v<K>) return std::to_string(key);
        else return "key";
    }
    size_t PlaceOf(Lookup key) const
    {
        if (m_slots.empty()) {
            for (size_t i = 0; i < m_entries.size(); ++i)
                if (m_entries[i].key == key) return i;
            return kNone;
        }
        size_t mask = m_slots.size() - 1;
        for (size_t slot = Hash(key) & mask; m_slots[slot]; slot = (slot + 1) & mask)
            if (m_entries[m_slots[slot] - 1].key == key) return m_slots[slot] - 1;
        return kNone;
    }
    V& Append(Lookup key, V value)
    {
        m_entries.push_back(Entry{K(key), std::move(value)});
        if (m_entries.size() > kSearched) {
            if (m_slots.size() < m_entries.size() * 2) Reindex();
            else Enter(m_entries.size() - 1);
        }
        return m_entries.back().value;
    }
    void Enter(size_t i)
    {
        size_t mask = m_slots.size() - 1, slot = Hash(m_entries[i].key) & mask;
        while (m_slots[slot]) slot = (slot + 1) & mask;
        m_slots[slot] = uint32_t(i + 1);
    }
    void Reindex()
    {
        m_slots.clear();
        if (m_entries.size() <= kSearched) return;
        EmptyMapIndex(m_slots, m_entries.size());
        for (size_t i = 0; i < m_entries.size(); ++i) Enter(i);
    }

    std::vector<Entry> m_entries;
    std::vector<uint32_t> m_slots; // the index: an open hash table of places in m_entries, plus 1; 0 is a free slot
};
