#pragma once
#include "engine/core/Forward.h"
#include <atomic>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

// Thrown when an empty Ref or Ptr is used; it ends the current call and the game goes on.
struct MissingReference : std::runtime_error {
    using runtime_error::runtime_error;
};
[[noreturn]] void ThrowMissing(const char* function);
template <class T> [[noreturn]] void ThrowMissing() { ThrowMissing(__PRETTY_FUNCTION__); }

// What everybody who knows an engine object shares. It answers two questions:
// `alive` is what a Ref reads, `memory` is whether a late callback may still run.
struct Link {
    Object* memory;
    bool alive = true;
    uint32_t routines = 0;          // running ones keep the memory
    uint32_t hosted = 0;            // routines and tasks that end with it
    std::atomic<uint32_t> uses = 1; // atomic because a worker may drop a copy
    Object* copy = nullptr;         // while a tree is copied: what stands for this object in the new one
};
inline Link* Share(Link* link)
{
    if (link) link->uses.fetch_add(1, std::memory_order_relaxed);
    return link;
}
inline void Drop(Link* link)
{
    if (link && link->uses.fetch_sub(1, std::memory_order_acq_rel) == 1) delete link;
}

// The root of everything that a scene holds.
class Object {
public:
    Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();
    static const ClassInfo& TheClass();
    virtual const ClassInfo& GetClass() const { return TheClass(); }
    Link* GetLink() const { return m_link; }

private:
    Link* m_link;
};

// A weak reference to an engine object. It reads none as soon as the object is destroyed, and using none throws.
// It keeps the typed pointer, so an interface can be referred to, and a header needs no more than `class Image;`.
template <class T> class Ref {
public:
    Ref(std::nullptr_t = nullptr) {}
    Ref(T* object) : m_link(object ? Share(LinkOf(object)) : nullptr), m_object(object) {}
    Ref(T& object) : Ref(&object) {}
    Ref(Link* link, void* object) : m_link(Share(link)), m_object(static_cast<T*>(object)) {} // for the template reader
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : m_link(Share(other.m_link)), m_object(other.m_object)
    {
    }
    Ref(const Ref& other) : m_link(Share(other.m_link)), m_object(other.m_object) {}
    Ref(Ref&& other) noexcept : m_link(std::exchange(other.m_link, nullptr)), m_object(other.m_object) {}
    ~Ref() { Drop(m_link); }
    Ref& operator=(Ref other) noexcept
    {
        std::swap(m_link, other.m_link);
        std::swap(m_object, other.m_object);
        return *this;
    }

    explicit operator bool() const { return m_link && m_link->alive; }
    T* operator->() const
    {
        if (!*this) ThrowMissing<T>();
        return m_object;
    }
    T& operator*() const { return *operator->(); }
    T* get() const { return *this ? m_object : nullptr; }
    bool operator==(const Ref& other) const { return get() == other.get(); }
    bool operator==(std::nullptr_t) const { return !*this; }
    Link* GetLink() const { return m_link; } // also of a destroyed object: its identity

    // Refers to the same part of the copy that is being made of the object, if one is.
    void FollowCopy()
    {
        if (!m_link || !m_link->copy) return;
        auto place = reinterpret_cast<const volatile char*>(m_object) - reinterpret_cast<char*>(m_link->memory);
        *this = Ref(m_link->copy->GetLink(), reinterpret_cast<char*>(m_link->copy) + place);
    }

private:
    template <class> friend class Ref;
    static Link* LinkOf(T* object)
    {
        if constexpr (std::is_base_of_v<Object, T>) return object->GetLink();
        else return dynamic_cast<const Object&>(*object).GetLink();
    }
    Link* m_link = nullptr;
    T* m_object = nullptr;
};

// The same object as another class, or none when it isn't one.
template <class T, class U> Ref<T> As(const Ref<U>& ref) { return dynamic_cast<T*>(ref.get()); }

template <class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.GetLink()); }
};
