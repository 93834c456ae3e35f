#pragma once
#include "core/BusComponent.h"
#include "engine/core/HoldFlag.h"

// Classes with one shared instance. A manager that its scene holds derives from Singleton, which finds it and never
// makes one; its DESCRIBE names the scene. The others make theirs on first use.
//
//     if (UIManager::HasInstance()) UIManager::Instance()->PopScreen();
//
// A second component of a class stays alive beside the instance without becoming it.

// The work behind the templates below.
struct SingletonLock {
    SingletonLock();
    ~SingletonLock();
};
Component* FindFirstOfClass(const ClassInfo& type); // or of one derived from it; none when there is no such component
Component& MakeSurvivor(const ClassInfo& type);
Component& MakeBelowSharedParent(const ClassInfo& type, bool moveToParent);

template <class T>
class Singleton : public BusComponent {
public:
    // The component in the loaded scenes, or none.
    static const Ref<T>& Instance()
    {
        if (!s_instance) s_instance = FindFirst<T>();
        return s_instance;
    }
    // Whether one is known; never searches.
    static bool HasInstance() { return bool(s_instance); }
    // Forgets the instance if it is this one.
    void Destroy()
    {
        if (s_instance.get() == this) s_instance = nullptr;
    }

    void OnCreated() override
    {
        if (!s_instance) s_instance = static_cast<T*>(this);
    }
    void OnDestroyed() override
    {
        Destroy();
        BusComponent::OnDestroyed();
    }

private:
    static inline Ref<T> s_instance;
};

// Made on first use, on an object "Class (Singleton)" that survives scene loads.
template <class T>
class SpindleSingleton : public BusComponent {
public:
    static const Ref<T>& Instance()
    {
        const SingletonLock lock; // two callers never make two
        if (!s_instance) s_instance = FindFirst<T>();
        if (!s_instance) s_instance = &static_cast<T&>(MakeSurvivor(ClassOf<T>()));
        return s_instance;
    }
    static bool HasInstance() { return bool(s_instance); }
    void Destroy()
    {
        if (s_instance.get() == this) s_instance = nullptr;
    }

private:
    static inline Ref<T> s_instance;
};

// Made on first use, on an object "AutomaticallyCreatedClass" below one parent that all of them share.
template <class T>
class ZQXSingleton : public Component {
public:
    static const Ref<T>& Instance() { return GetInstance(true); }
    static bool HasInstance() { return bool(s_instance); }
    // Never makes one.
    static const Ref<T>& FindInstance()
    {
        if (!s_instance) s_instance = FindFirst<T>();
        return s_instance;
    }
    static const Ref<T>& GetInstance(bool forceCreate, const ClassInfo* typeOverride = nullptr, bool moveToParent = true)
    {
        return s_instance ? s_instance : CreateInstance(forceCreate, typeOverride, moveToParent);
    }
    // `typeOverride` is searched for and made in place of T. A component that is no T throws std::bad_cast.
    static const Ref<T>& CreateInstance(bool forceCreate, const ClassInfo* typeOverride, bool moveToParent)
    {
        if (s_instance) return s_instance;
        if (!typeOverride) FindInstance();
        else if (Component* found = FindFirstOfClass(*typeOverride)) s_instance = &dynamic_cast<T&>(*found);
        if (s_instance || !forceCreate || s_creating) return s_instance;

        const HoldFlag creating(s_creating); // the new component may ask for the instance while it is being made
        s_instance = &dynamic_cast<T&>(MakeBelowSharedParent(typeOverride ? *typeOverride : ClassOf<T>(), moveToParent));
        return s_instance;
    }

    void OnCreated() override
    {
        if (!s_instance) s_instance = static_cast<T*>(this);
    }
    void OnDestroyed() override
    {
        if (s_instance.get() == this) s_instance = nullptr;
    }

private:
    static inline Ref<T> s_instance;
    static inline bool s_creating = false;
};

// A plain object, made on first use and kept.
template <class T>
class DetachedSingleton {
public:
    static T& Instance()
    {
        static T* const instance = new T;
        return *instance;
    }
};
