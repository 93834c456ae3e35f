#pragma once
#include "engine/core/Forward.h"
#include <algorithm>
#include <stdexcept>
#include <vector>

// Thrown for a position that a List does not have, or a key that a Map does not have.
struct NotInside : std::out_of_range {
    using out_of_range::out_of_range;
};
[[noreturn]] void ThrowNotInside(long long index, size_t size);

// A vector whose positions are checked in every build: a bad one ends the current call, never the game.
template <class T>
class List : public std::vector<T> {
    using Base = std::vector<T>;

public:
    using Base::Base;
    List() = default;
    List(Base items) : Base(std::move(items)) {}

    typename Base::reference operator[](size_t i) { return Base::operator[](Checked(i)); }
    typename Base::const_reference operator[](size_t i) const { return Base::operator[](Checked(i)); }
    typename Base::reference front() { return (*this)[0]; }
    typename Base::const_reference front() const { return (*this)[0]; }
    typename Base::reference back() { return (*this)[Base::size() - 1]; }
    typename Base::const_reference back() const { return (*this)[Base::size() - 1]; }

    int Count() const { return int(Base::size()); }
    template <class U>
    int IndexOf(const U& item) const
    {
        auto found = std::find(Base::begin(), Base::end(), item);
        return found == Base::end() ? -1 : int(found - Base::begin());
    }
    template <class U>
    bool Contains(const U& item) const
    {
        return IndexOf(item) >= 0;
    }
    template <class P>
    int FindIndex(P matches) const
    {
        auto found = std::find_if(Base::begin(), Base::end(), matches);
        return found == Base::end() ? -1 : int(found - Base::begin());
    }
    // The first item that matches, or an empty one.
    template <class P>
    T Find(P matches) const
    {
        int i = FindIndex(matches);
        return i < 0 ? T() : Base::operator[](size_t(i));
    }
    template <class P>
    bool Any(P matches) const
    {
        return FindIndex(matches) >= 0;
    }

    void Add(T item) { Base::push_back(std::move(item)); }
    template <class R>
    void AddAll(const R& items)
    {
        Base::insert(Base::end(), std::begin(items), std::end(items));
    }
    void Insert(size_t i, T item)
    {
        if (i > Base::size()) ThrowNotInside((long long)i, Base::size());
        Base::insert(Base::begin() + (long)i, std::move(item));
    }
    // Removes the first equal item.
    template <class U>
    bool Remove(const U& item)
    {
        int i = IndexOf(item);
        if (i >= 0) RemoveAt(size_t(i));
        return i >= 0;
    }
    void RemoveAt(size_t i) { Base::erase(Base::begin() + (long)Checked(i)); }
    template <class P>
    size_t RemoveIf(P matches)
    {
        return std::erase_if(static_cast<Base&>(*this), matches);
    }

private:
    size_t Checked(size_t i) const
    {
        if (i >= Base::size()) ThrowNotInside((long long)i, Base::size());
        return i;
    }
};
