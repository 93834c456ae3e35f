#pragma once
#include "engine/core/Ref.h"
#include <memory>

// Plain data that binds itself to callbacks or runs routines derives from Shared, and both then hold it.
class Shared : public std::enable_shared_from_this<Shared> {
public:
    virtual ~Shared() = default;
};

// A counted pointer to plain data. Using an empty one throws, as with Ref.
template <class T> class Ptr {
public:
    Ptr(std::nullptr_t = nullptr) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ptr(std::shared_ptr<U> data) : m_data(std::move(data))
    {
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ptr(const Ptr<U>& other) : m_data(other.m_data)
    {
    }
    // A part of something larger, which it keeps alive: a row of a table file.
    template <class U> Ptr(const Ptr<U>& whole, T* part) : m_data(whole.m_data, part) {}

    explicit operator bool() const { return m_data != nullptr; }
    T* operator->() const
    {
        if (!m_data) ThrowMissing<T>();
        return m_data.get();
    }
    T& operator*() const { return *operator->(); }
    T* get() const { return m_data.get(); }
    const std::shared_ptr<T>& Counted() const { return m_data; }
    bool operator==(const Ptr& other) const { return m_data == other.m_data; }
    bool operator==(std::nullptr_t) const { return !m_data; }

private:
    template <class> friend class Ptr;
    std::shared_ptr<T> m_data;
};

template <class T, class... A> Ptr<T> New(A&&... arguments) { return std::make_shared<T>(std::forward<A>(arguments)...); }
template <class T, class U> Ptr<T> As(const Ptr<U>& data) { return std::dynamic_pointer_cast<T>(data.Counted()); }

// `Self(this)`: a counted pointer to plain data from inside one of its operations.
template <class T> Ptr<T> Self(T* data) { return Ptr<T>(std::static_pointer_cast<T>(data->shared_from_this())); }

// Points back at a holder without keeping it.
template <class T> class Weak {
public:
    Weak() = default;
    Weak(const Ptr<T>& data) : m_data(data.Counted()) {}
    Ptr<T> Lock() const { return m_data.lock(); }

private:
    std::weak_ptr<T> m_data;
};

template <class T> struct std::hash<Ptr<T>> {
    size_t operator()(const Ptr<T>& data) const { return std::hash<const void*>()(data.get()); }
};
