#pragma once
#include "engine/core/Ref.h"
#include <memory>

// The base of plain data that binds callbacks to itself or has routines. Those callbacks and routines keep it alive.
class Shared : public std::enable_shared_from_this<Shared> {
public:
    virtual ~Shared() = default;
};

// The part of Ptr that does not depend on the class. A std::shared_ptr<T> for each class that a header names is slow to compile.
class UntypedPtr {
public:
    UntypedPtr() = default;
    explicit UntypedPtr(std::shared_ptr<const void> data) : m_data(std::move(data)) {}
    UntypedPtr(const UntypedPtr& whole, const void* part) : m_data(whole.m_data, part) {}

    explicit operator bool() const { return m_data.get() != nullptr; }
    const void* Address() const { return m_data.get(); }
    bool IsOnlyHolder() const { return m_data.use_count() == 1; }

protected:
    template <class>
    friend class Weak;
    std::shared_ptr<const void> m_data; // the address as the class of the Ptr
};

// A counted pointer to plain data. Using an empty one throws, as with Ref.
template <class T>
class Ptr : public UntypedPtr {
public:
    Ptr(std::nullptr_t = nullptr) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ptr(std::shared_ptr<U> data)
    {
        T* typed = data.get();
        m_data = std::shared_ptr<const void>(std::move(data), typed);
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ptr(const Ptr<U>& other) : Ptr(other, other.get())
    {
    }
    // A part of something larger, which it keeps alive: a row of a table file.
    template <class U>
    Ptr(const Ptr<U>& whole, T* part) : UntypedPtr(whole, part)
    {
    }

    T* operator->() const
    {
        T* data = get();
        if (!data) ThrowMissing<T>();
        return data;
    }
    T& operator*() const { return *operator->(); }
    T* get() const { return static_cast<T*>(const_cast<void*>(m_data.get())); }
    std::shared_ptr<T> Counted() const { return std::shared_ptr<T>(m_data, get()); }
    bool operator==(const Ptr& other) const { return Address() == other.Address(); }
    bool operator==(std::nullptr_t) const { return !Address(); }
};

template <class T, class... A>
Ptr<T> New(A&&... arguments)
{
    return std::make_shared<T>(std::forward<A>(arguments)...);
}

// The same data as another class, or none when it isn't one.
template <class T, class U>
Ptr<T> As(const Ptr<U>& data)
{
    T* typed = dynamic_cast<T*>(data.get());
    return typed ? Ptr<T>(data, typed) : nullptr;
}

// `Self(this)`: a counted pointer to plain data from inside one of its operations.
template <class T>
Ptr<T> Self(T* data)
{
    return Ptr<T>(std::static_pointer_cast<T>(data->shared_from_this()));
}

// Points back at a holder without keeping it.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(const Ptr<T>& data) : m_data(data.m_data) {}
    Ptr<T> Lock() const
    {
        Ptr<T> held;
        held.m_data = m_data.lock();
        return held;
    }

private:
    std::weak_ptr<const void> m_data;
};

template <class T>
struct std::hash<Ptr<T>> {
    size_t operator()(const Ptr<T>& data) const { return std::hash<const void*>()(data.get()); }
};
