#pragma once
#include "engine/core/Any.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Macros.h"
#include "engine/core/Map.h"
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

template <class T> constexpr std::string_view TypeNameOf() // also of a class that is only declared
{
    std::string_view text = __PRETTY_FUNCTION__;
    size_t start = text.find("T = ") + 4;
    return text.substr(start, text.size() - start - 1);
}

enum class FieldKind {
    Bool, Int, Float, Text, Enum, // Int and Float of the size that FieldType::size says
    Vector2, Vector3, Quaternion, Color, Rect,
    Ref,    // a SceneObject or a component: FieldType::name is its class
    Ptr,    // an asset, or a record when the class `name` is described as one
    Record, // plain data by value
    List,   // of FieldType::element
    Map,    // from texts to FieldType::element
    Custom, // read by the class itself: see FieldType::custom
};

// What a template reader has to know of a field's type; one for each type.
struct FieldType {
    FieldKind kind;
    std::string_view name; // class or enumeration
    size_t size = 0;
    bool isSigned = true;
    const EnumInfo* (*enumeration)() = nullptr;
    const FieldType* element = nullptr;
    size_t (*count)(const void* list) = nullptr;
    void* (*resize)(void* list, size_t count) = nullptr; // answers the first element
    void* (*makeEntry)(void* map, std::string_view key) = nullptr; // answers its value
    void (*forEach)(const void* map, const std::function<void(const std::string& key, const void* value)>& call) = nullptr;
    void (*setRef)(void* field, Link* link, void* object) = nullptr;
    Link* (*getRef)(const void* field) = nullptr;
    void (*setPtr)(void* field, std::shared_ptr<void> data) = nullptr;
    const void* (*getPtr)(const void* field) = nullptr;
    void (*copy)(void* to, const void* from) = nullptr;
    // While a tree is copied: lets the references in the field follow, see Ref::FollowCopy. None without references.
    void (*follow)(void* field) = nullptr;
    // Kind Custom: a class with `void ReadField(const Value&, FieldReader&)`.
    void (*custom)(void* field, const Value& from, class FieldReader& reader) = nullptr;
};
template <class T> const FieldType& FieldTypeOf();

struct FieldInfo {
    std::string_view name;
    ptrdiff_t offset; // within the class that declares it
    const FieldType* type;
    int length = -1; // of an array in a default template
    bool optional = false;

    FieldInfo& Size(int n) { return length = n, *this; }
    template <NamedEnum E> FieldInfo& Size() { return Size(int(All<E>().size())); } // one element for each member
    FieldInfo& Optional() { return optional = true, *this; }
};

struct OperationInfo {
    std::string_view name;
    void (*call)(void* self, const Any& argument); // self: the address as the class that declares it
    const FieldType* argument = nullptr;           // none without one
    bool button = false;
    std::string_view after; // the animator state that it follows
};

class ClassAbout;

enum class Lasting { WithScene, ThroughLoads }; // SCENE("SpindleStartUpScene", Lasting::ThroughLoads)

class ClassInfo {
public:
    std::string_view Name() const { return m_name; }
    const ClassInfo* Base() const { return m_base ? &m_base() : nullptr; }
    bool Is(const ClassInfo& other) const; // itself or derived
    bool IsAbstract() const { return !m_makeObject && !m_makeRecord; }
    bool IsRecord() const { return !m_cast; }
    Object* MakeObject() const { return m_makeObject(); }
    std::shared_ptr<void> MakeRecord() const { return m_makeRecord(); }
    void* Cast(Object* object) const { return m_cast(object); } // the address as this class
    uint32_t Hooks() const { return m_hooks; }                  // as Component counts them

    // Own ones; walk Base() for the inherited.
    std::span<const FieldInfo> Fields() const { return Described().m_fields; }
    std::span<const OperationInfo> Operations() const { return Described().m_operations; }
    bool StandsIn(std::string_view scene) const;
    bool IsPartOfScenes() const { return !Described().m_scenes.empty(); } // one instance, which is found there
    std::span<const std::string_view> Templates() const { return Described().m_templates; }
    std::string_view Look() const { return Described().m_look; }
    bool LastsThroughLoads() const { return Described().m_lasting == Lasting::ThroughLoads; }
    int Order() const { return Described().m_order; }

    // Also inherited. `self` of the operation is Cast by `owner`.
    const FieldInfo* FindField(std::string_view name, const ClassInfo** owner = nullptr) const;
    const OperationInfo* FindOperation(std::string_view name, const ClassInfo** owner = nullptr) const;
    // Calls an operation by name; false when the class has none of that name.
    bool Call(Object& object, std::string_view operation, const Any& argument = {}) const;
    // Empties the fields named in HOLDS.
    void ReleaseHeld(Object& object) const;

    static const ClassInfo* Find(std::string_view name);
    static std::span<const ClassInfo* const> All();

private:
    friend struct ClassMaker;
    friend class ClassAbout;
    const ClassInfo& Described() const;

    std::string_view m_name;
    const ClassInfo& (*m_base)() = nullptr;
    Object* (*m_makeObject)() = nullptr;
    std::shared_ptr<void> (*m_makeRecord)() = nullptr;
    void* (*m_cast)(Object*) = nullptr;
    void (*m_describe)(ClassAbout& about) = nullptr;
    uint32_t m_hooks = 0;

    mutable bool m_described = false; // a class is described when somebody first asks
    std::vector<FieldInfo> m_fields;
    std::vector<OperationInfo> m_operations;
    std::vector<void (*)(void* self)> m_held;
    std::vector<std::string_view> m_scenes, m_templates;
    std::string_view m_look;
    Lasting m_lasting = Lasting::WithScene;
    int m_order = 0;
};

template <class T> const ClassInfo& ClassOf() { return T::TheClass(); }

// What the macros write into; a class description is a function that gets one.
class ClassAbout {
public:
    explicit ClassAbout(ClassInfo& info) : m_info(info) {}
    FieldInfo& Field(std::string_view name, ptrdiff_t offset, const FieldType& type);
    OperationInfo& Operation(std::string_view name, void (*call)(void*, const Any&), const FieldType* argument);
    void Holds(void (*empty)(void*)) { m_info.m_held.push_back(empty); }
    void Scene(std::string_view name, Lasting lasting = Lasting::WithScene)
    {
        m_info.m_scenes.push_back(name);
        m_info.m_lasting = lasting;
    }
    void Templates(std::initializer_list<std::string_view> paths) { m_info.m_templates = paths; }
    void Look(std::string_view widget) { m_info.m_look = widget; }
    void Order(int order) { m_info.m_order = order; }

private:
    ClassInfo& m_info;
};

struct ClassMaker {
    ClassInfo info;
    ClassMaker(std::string_view name, const ClassInfo& (*base)(), void (*describe)(ClassAbout&));

    template <class T, class Base> static ClassMaker OfObject(std::string_view name, void (*describe)(ClassAbout&))
    {
        ClassMaker made(name, &ClassOf<Base>, describe);
        made.info.m_cast = [](Object* object) -> void* { return static_cast<T*>(object); };
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) made.info.m_makeObject = []() -> Object* { return new T; };
        if constexpr (requires { T::template HooksOf<T>(); }) made.info.m_hooks = T::template HooksOf<T>();
        return made;
    }
    template <class T> static ClassMaker OfRecord(std::string_view name, void (*describe)(ClassAbout&))
    {
        ClassMaker made(name, nullptr, describe);
        if constexpr (std::is_default_constructible_v<T>) made.info.m_makeRecord = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
        return made;
    }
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
    static ::ClassMaker MakeClass() { return ::ClassMaker::OfObject<Class_, Base_>(#Class_, &Class_::DescribeClass); } \
\
private: \
    static void DescribeClass(::ClassAbout& about);

#define RECORD(Class_) \
public: \
    using ThisClass = Class_; \
    static const ::ClassInfo& TheClass(); \
    static ::ClassMaker MakeClass() { return ::ClassMaker::OfRecord<Class_>(#Class_, &Class_::DescribeClass); } \
    static void DescribeClass(::ClassAbout& about);

#define DESCRIBE(Class_) \
    const ::ClassInfo& Class_::TheClass() \
    { \
        static const ::ClassMaker made = MakeClass(); \
        return made.info; \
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

// ---- Field types

void FollowCopy(const ClassInfo& record, void* data); // in all its fields

template <class T> struct FieldTypeMaker {
    static FieldType Make()
    {
        FieldType type{.kind = FieldKind::Record, .name = TypeNameOf<T>(), .size = sizeof(T)};
        if constexpr (std::is_same_v<T, bool>) type.kind = FieldKind::Bool;
        else if constexpr (std::is_integral_v<T>) type.kind = FieldKind::Int, type.isSigned = std::is_signed_v<T>;
        else if constexpr (std::is_floating_point_v<T>) type.kind = FieldKind::Float;
        else if constexpr (std::is_same_v<T, std::string>) type.kind = FieldKind::Text;
        else if constexpr (std::is_enum_v<T>) {
            type.kind = FieldKind::Enum;
            if constexpr (NamedEnum<T>) type.enumeration = [] { return &EnumInfoOf(T()); };
        } else if constexpr (requires(T t, const Value& v, FieldReader& r) { t.ReadField(v, r); }) {
            type.kind = FieldKind::Custom;
            type.custom = [](void* field, const Value& from, FieldReader& reader) { static_cast<T*>(field)->ReadField(from, reader); };
        } else if constexpr (requires { T::kFieldKind; }) type.kind = T::kFieldKind; // Vector2 and kin
        if constexpr (requires(T t) { t.FollowCopy(); }) type.follow = [](void* field) { static_cast<T*>(field)->FollowCopy(); };
        else if constexpr (requires { T::TheClass(); }) type.follow = [](void* field) { FollowCopy(T::TheClass(), field); };
        if constexpr (std::is_copy_assignable_v<T>) type.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
        return type;
    }
};
template <class T> struct FieldTypeMaker<Ref<T>> {
    static FieldType Make()
    {
        return {.kind = FieldKind::Ref,
                .name = TypeNameOf<T>(),
                .size = sizeof(Ref<T>),
                .setRef = [](void* field, Link* link, void* object) { *static_cast<Ref<T>*>(field) = Ref<T>(link, object); },
                .getRef = [](const void* field) { return static_cast<const Ref<T>*>(field)->GetLink(); },
                .copy = [](void* to, const void* from) { *static_cast<Ref<T>*>(to) = *static_cast<const Ref<T>*>(from); },
                .follow = [](void* field) { static_cast<Ref<T>*>(field)->FollowCopy(); }};
    }
};
template <class T> struct FieldTypeMaker<Ptr<T>> {
    static FieldType Make()
    {
        using Plain = std::remove_const_t<T>;
        return {.kind = FieldKind::Ptr,
                .name = TypeNameOf<Plain>(),
                .size = sizeof(Ptr<T>),
                .setPtr = [](void* field, std::shared_ptr<void> data) {
                    T* typed = static_cast<Plain*>(data.get());
                    *static_cast<Ptr<T>*>(field) = Ptr<T>(std::shared_ptr<T>(std::move(data), typed));
                },
                .getPtr = [](const void* field) -> const void* { return static_cast<const Ptr<T>*>(field)->get(); },
                .copy = [](void* to, const void* from) { *static_cast<Ptr<T>*>(to) = *static_cast<const Ptr<T>*>(from); }};
    }
};
template <class T> struct FieldTypeMaker<List<T>> {
    static_assert(!std::is_same_v<T, bool>, "a list of bool has no elements to point at; use List<char>");
    static FieldType Make()
    {
        return {.kind = FieldKind::List,
                .name = TypeNameOf<T>(),
                .size = sizeof(List<T>),
                .element = &FieldTypeOf<T>(),
                .count = [](const void* list) { return static_cast<const List<T>*>(list)->size(); },
                .resize = [](void* list, size_t count) -> void* {
                    static_cast<List<T>*>(list)->resize(count);
                    return static_cast<List<T>*>(list)->data();
                },
                .copy = [](void* to, const void* from) { *static_cast<List<T>*>(to) = *static_cast<const List<T>*>(from); },
                .follow = !FieldTypeOf<T>().follow ? nullptr : [](void* list) {
                    for (T& item : *static_cast<List<T>*>(list)) FieldTypeOf<T>().follow(&item);
                }};
    }
};
template <class T> struct FieldTypeMaker<Map<std::string, T>> {
    static FieldType Make()
    {
        using Field = Map<std::string, T>;
        return {.kind = FieldKind::Map,
                .name = TypeNameOf<T>(),
                .size = sizeof(Field),
                .element = &FieldTypeOf<T>(),
                .makeEntry = [](void* map, std::string_view key) -> void* { return &static_cast<Field*>(map)->Make(key); },
                .forEach = [](const void* map, const std::function<void(const std::string&, const void*)>& call) {
                    for (const auto& [key, value] : *static_cast<const Field*>(map)) call(key, &value);
                },
                .copy = [](void* to, const void* from) { *static_cast<Field*>(to) = *static_cast<const Field*>(from); }};
    }
};
template <class T> const FieldType& FieldTypeOf()
{
    static const FieldType type = FieldTypeMaker<T>::Make();
    return type;
}

// ---- Operations called by name

// Numbers that a template, table or message gave, as the operation wants them.
double NumberIn(const Any& argument);
std::string TextIn(const Any& argument);
std::pair<Link*, void*> ObjectIn(const Any& argument, std::string_view className); // from a Ref<Object>, SceneObject or component

template <class P> struct ArgumentReader {
    static P Read(const Any& argument)
    {
        if (const auto* same = argument.template Try<P>()) return static_cast<P>(*same);
        if constexpr (std::is_same_v<P, bool>) return NumberIn(argument) != 0;
        else if constexpr (std::is_arithmetic_v<P> || std::is_enum_v<P>) return static_cast<P>(static_cast<std::conditional_t<std::is_enum_v<P>, long long, P>>(NumberIn(argument)));
        else if constexpr (std::is_same_v<P, std::string>) return TextIn(argument);
        else return argument.template Get<P>(); // throws, naming both types
    }
};
template <class T> struct ArgumentReader<Ref<T>> {
    static Ref<T> Read(const Any& argument)
    {
        if (const Ref<T>* same = argument.Try<Ref<T>>()) return *same;
        auto [link, object] = ObjectIn(argument, TypeNameOf<T>());
        return Ref<T>(link, object);
    }
};
template <> struct ArgumentReader<Any> {
    static Any Read(const Any& argument) { return argument; }
};

template <class> struct OperationShape;
template <class C, class R, class... P> struct OperationShape<R (C::*)(P...)> {
    static_assert(sizeof...(P) <= 1, "an operation called by name takes one argument at most");
    template <auto operation> static void Call(void* self, const Any& argument)
    {
        C& object = *static_cast<C*>(self);
        auto run = [&]() -> R { return (object.*operation)(ArgumentReader<std::remove_cvref_t<P>>::Read(argument)...); };
        // A routine is started on its object: Routine.h knows how.
        if constexpr (requires(C& o, R r) { StartCalled(o, std::move(r)); }) StartCalled(object, run());
        else static_cast<void>(run());
    }
    static const FieldType* Argument()
    {
        if constexpr (sizeof...(P) == 1) return &FieldTypeOf<std::remove_cvref_t<P>...>();
        else return nullptr;
    }
};
template <class C, class R, class... P> struct OperationShape<R (C::*)(P...) const> : OperationShape<R (C::*)(P...)> {};
template <class R, class... P> struct OperationShape<R (*)(P...)> { // a static operation
    static_assert(sizeof...(P) <= 1, "an operation called by name takes one argument at most");
    template <auto operation> static void Call(void*, const Any& argument) { static_cast<void>(operation(ArgumentReader<std::remove_cvref_t<P>>::Read(argument)...)); }
    static const FieldType* Argument()
    {
        if constexpr (sizeof...(P) == 1) return &FieldTypeOf<std::remove_cvref_t<P>...>();
        else return nullptr;
    }
};
template <auto operation> void CallOperation(void* self, const Any& argument) { OperationShape<decltype(operation)>::template Call<operation>(self, argument); }
template <class F> const FieldType* ArgumentOf(F) { return OperationShape<F>::Argument(); }
