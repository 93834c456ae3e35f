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
template <class T>
[[noreturn]] void ThrowMissing()
{
    ThrowMissing(__PRETTY_FUNCTION__);
}

// The small record that an engine object shares with all references to it, and that outlives it. A destroyed object keeps its
// memory for a while, so that late callbacks can still run: then `alive` is false while `memory` is still set.
struct Link {
    Object* memory;
    bool alive = true;
    uint32_t routines = 0;          // its member routines that still run; they keep the memory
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

// The part of Ref that does not depend on the class, so that it is compiled once.
class UntypedRef {
public:
    UntypedRef() = default;
    UntypedRef(Link* link, const void* object) : m_link(Share(link)), m_object(const_cast<void*>(object)) {}
    UntypedRef(const UntypedRef& other) : m_link(Share(other.m_link)), m_object(other.m_object) {}
    UntypedRef(UntypedRef&& other) noexcept : m_link(other.m_link), m_object(other.m_object) { other.m_link = nullptr; }
    ~UntypedRef() { Drop(m_link); }
    UntypedRef& operator=(UntypedRef other) noexcept;

    explicit operator bool() const { return m_link && m_link->alive; }
    Link* GetLink() const { return m_link; } // also of a destroyed object: its identity

    // While Instantiate copies the object: from now on refers to the same part of the copy. Otherwise nothing happens.
    void FollowCopy();

protected:
    Link* m_link = nullptr;
    void* m_object = nullptr; // the address as the class of the Ref
};

// A weak reference to an engine object. It reads none as soon as the object is destroyed, and using none throws.
// An interface can be referred to as well, and a header needs no more than `class Image;`.
template <class T>
class Ref : public UntypedRef {
public:
    Ref(std::nullptr_t = nullptr) {}
    Ref(T* object) : UntypedRef(object ? LinkOf(object) : nullptr, object) {}
    Ref(T& object) : Ref(&object) {}
    Ref(Link* link, void* object) : UntypedRef(link, object) {} // for searches and the template reader
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : UntypedRef(other.m_link, static_cast<T*>(static_cast<U*>(other.m_object)))
    {
    }

    T* operator->() const
    {
        if (!*this) ThrowMissing<T>();
        return static_cast<T*>(m_object);
    }
    T& operator*() const { return *operator->(); }
    T* get() const { return *this ? static_cast<T*>(m_object) : nullptr; }
    bool operator==(const Ref& other) const { return get() == other.get(); }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class>
    friend class Ref;
    static Link* LinkOf(T* object)
    {
        if constexpr (std::is_base_of_v<Object, T>) return object->GetLink();
        else return dynamic_cast<const Object&>(*object).GetLink();
    }
};

// The same object as another class, or none when it isn't one.
template <class T, class U>
Ref<T> As(const Ref<U>& ref)
{
    return dynamic_cast<T*>(ref.get());
}

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return std::hash<const void*>()(ref.GetLink()); }
};
