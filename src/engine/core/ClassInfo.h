#pragma once
#include "engine/core/Any.h"
#include "engine/core/Enum.h"
#include "engine/core/FieldType.h"
#include "engine/core/List.h"
#include "engine/core/Macros.h"
#include "engine/core/Map.h"
#include "engine/core/OperationCall.h"

#include <bit>
#include <span>

// What the game can be asked about by name: classes with their fields and operations.
//
//     class StarTile : public Component {          // StarTile.h
//         COMPONENT(StarTile, Component)
//         ...
//     };
//     DESCRIBE(StarTile)                           // StarTile.cpp
//     {
//         FIELDS(glow, stars)                      // filled from templates
//         BUTTONS(OnClickClose)                    // pressed by players
//         OPERATIONS(ChangedLanguage)              // called by name from messages, clips and tables
//         AFTER("In", OnShown)                     // called when a default animator has played that state
//         HOLDS(m_lock)                            // emptied right after the object was destroyed
//         TEMPLATE("Prefabs/UI_Star")              // the class at the root of that template, for as long as it has no file
//         LOOK("Screen")                           // what it looks like until then: a file of content/Widgets/
//         FIELD(stars).Size(6);  FIELD(hint).Optional();  SCENE("FrontEndScene");  ORDER(100);
//     }
//
// Plain data that templates or JSON fill is described alike, with RECORD(Class) in the class.

struct FieldInfo {
    std::string_view name;
    ptrdiff_t offset; // within the class that declares it
    const FieldType* type;
    int length = -1; // of an array in a default template
    bool optional = false;

    FieldInfo& Size(int count)
    {
        length = count;
        return *this;
    }
    template <NamedEnum E>
    FieldInfo& Size() // one element for each member
    {
        return Size(int(All<E>().size()));
    }
    FieldInfo& Optional() // stays empty in a default template
    {
        optional = true;
        return *this;
    }
};

struct OperationInfo {
    std::string_view name;
    void (*call)(void* self, const Any& argument); // self: the address as the class that declares it
    const FieldType* argument = nullptr;           // none without one
    bool button = false;
    std::string_view after; // the animator state that it follows
};

class ClassAbout;
struct ClassDescription;

enum class Lasting { WithScene, ThroughLoads }; // SCENE("SpindleStartUpScene", Lasting::ThroughLoads)

// One class as DESCRIBE has registered it.
class ClassInfo {
public:
    ClassInfo(std::string_view name, void (*describe)(ClassAbout& about));
    template <class T>
    static ClassInfo Of(std::string_view name, void (*describe)(ClassAbout& about));

    std::string_view Name() const { return m_name; }
    const ClassInfo* Base() const { return m_base ? &m_base() : nullptr; }
    bool Is(const ClassInfo& other) const; // itself or derived
    bool IsAbstract() const { return !m_makeObject && !m_makeRecord; }
    bool IsRecord() const { return !m_cast; }
    Object* MakeObject() const { return m_makeObject(); }
    std::shared_ptr<void> MakeRecord() const;
    void* Cast(Object* object) const { return m_cast(object); } // the address as this class
    uint32_t Hooks() const { return m_hooks; }                  // the ComponentHooks that it overrides

    // Own ones; walk Base() for the inherited.
    std::span<const FieldInfo> Fields() const;
    std::span<const OperationInfo> Operations() const;
    bool StandsIn(std::string_view scene) const;
    bool IsPartOfScenes() const; // it names a scene, in which its one instance is found
    std::span<const std::string_view> Templates() const;
    std::string_view Look() const;
    bool LastsThroughLoads() const;
    int Order() const;

    // Inherited ones too. `owner` gets the class that declares it: an offset or a call starts from owner->Cast(object).
    const FieldInfo* FindField(std::string_view name, const ClassInfo** owner = nullptr) const;
    const OperationInfo* FindOperation(std::string_view name, const ClassInfo** owner = nullptr) const;
    // Calls an operation by name; false when the class has none of that name.
    bool Call(Object& object, std::string_view operation, const Any& argument = {}) const;
    // Empties the fields named in HOLDS.
    void ReleaseHeld(Object& object) const;

    static const ClassInfo* Find(std::string_view name); // a scope before the name is ignored
    static std::span<const ClassInfo* const> All();

private:
    const ClassDescription& Described() const;

    std::string_view m_name;
    const ClassInfo& (*m_base)() = nullptr;
    Object* (*m_makeObject)() = nullptr;
    std::shared_ptr<void> (*m_makeRecord)() = nullptr;
    void* (*m_cast)(Object*) = nullptr;
    void (*m_describe)(ClassAbout& about) = nullptr;
    uint32_t m_hooks = 0;
    mutable ClassDescription* m_description = nullptr; // filled when somebody first asks
};

template <class T>
const ClassInfo& ClassOf()
{
    return T::TheClass();
}

// Only DESCRIBE calls this. Named in a class itself, it would compile that class's constructor and destructor again in every
// source that includes its header.
template <class T>
ClassInfo ClassInfo::Of(std::string_view name, void (*describe)(ClassAbout& about))
{
    ClassInfo info(name, describe);
    if constexpr (std::is_base_of_v<Object, T>) {
        info.m_base = &ClassOf<typename T::BaseClass>;
        info.m_cast = [](Object* object) -> void* { return static_cast<T*>(object); };
        if constexpr (std::is_default_constructible_v<T>) info.m_makeObject = []() -> Object* { return new T; };
        if constexpr (requires { T::template HooksOf<T>(); }) info.m_hooks = T::template HooksOf<T>();
    } else if constexpr (std::is_default_constructible_v<T>) {
        info.m_makeRecord = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    }
    return info;
}

// The body of a DESCRIBE is a function that gets one of these as `about`; the macros in it call these operations.
class ClassAbout {
public:
    explicit ClassAbout(ClassDescription& description) : m_description(description) {}
    FieldInfo& Field(std::string_view name, ptrdiff_t offset, const FieldType& type);
    OperationInfo& Operation(std::string_view name, void (*call)(void*, const Any&), const FieldType* argument);
    void Holds(void (*empty)(void*));
    void Scene(std::string_view name, Lasting lasting = Lasting::WithScene);
    void Templates(std::initializer_list<std::string_view> paths);
    void Look(std::string_view widget);
    void Order(int order);

private:
    ClassDescription& m_description;
};

// Enters a class into the list that is searched by name, before the program begins.
struct ClassEntry {
    explicit ClassEntry(const ClassInfo& (*theClass)());
};

#define COMPONENT(Class_, Base_) \
public: \
    using ThisClass = Class_; \
    using BaseClass = Base_; \
    static const ::ClassInfo& TheClass(); \
    const ::ClassInfo& GetClass() const override { return TheClass(); } \
\
private: \
    static void DescribeClass(::ClassAbout& about);

#define RECORD(Class_) \
public: \
    using ThisClass = Class_; \
    static const ::ClassInfo& TheClass(); \
    static void DescribeClass(::ClassAbout& about);

#define DESCRIBE(Class_) \
    const ::ClassInfo& Class_::TheClass() \
    { \
        static const ::ClassInfo info = ::ClassInfo::Of<Class_>(#Class_, &DescribeClass); \
        return info; \
    } \
    static const ::ClassEntry JOIN(classEntry, __LINE__)(&Class_::TheClass); \
    void Class_::DescribeClass([[maybe_unused]] ::ClassAbout& about)

#define FIELD(member) \
    about.Field(#member, std::bit_cast<ptrdiff_t>(static_cast<decltype(ThisClass::member) ThisClass::*>(&ThisClass::member)), \
        ::FieldTypeOf<decltype(ThisClass::member)>())
#define FIELD_(member) FIELD(member);
#define FIELDS(...) FOR_EACH(FIELD_, __VA_ARGS__)
#define OPERATION(member) about.Operation(#member, &::CallOperation<&ThisClass::member>, ::ArgumentOf(&ThisClass::member))
#define OPERATION_(member) OPERATION(member);
#define OPERATIONS(...) FOR_EACH(OPERATION_, __VA_ARGS__)
#define BUTTON_(member) OPERATION(member).button = true;
#define BUTTONS(...) FOR_EACH(BUTTON_, __VA_ARGS__)
#define AFTER(state, member) OPERATION(member).after = state;
#define HOLD_(member) about.Holds([](void* self) { static_cast<ThisClass*>(self)->member = {}; });
#define HOLDS(...) FOR_EACH(HOLD_, __VA_ARGS__)
#define SCENE(...) about.Scene(__VA_ARGS__)
#define TEMPLATE(...) about.Templates({__VA_ARGS__})
#define LOOK(widget) about.Look(widget)
#define ORDER(order) about.Order(order)
