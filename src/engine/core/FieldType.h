#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

class FieldReader;

// The name as the source writes it, also of a class that is only declared.
template <class T>
constexpr std::string_view TypeNameOf()
{
    std::string_view text = __PRETTY_FUNCTION__;
    size_t start = text.find("T = ") + 4;
    return text.substr(start, text.size() - start - 1);
}

enum class FieldKind {
    Bool,
    Int,   // of the size that FieldType::size says
    Float, // likewise
    Text,
    Enum,
    Vector2,
    Vector3,
    Quaternion,
    Color,
    Rect,
    Ref,    // a SceneObject or a component: FieldType::name is its class
    Ptr,    // an asset, or a record when the class `name` is described as one
    Record, // plain data by value
    List,   // of FieldType::element
    Map,    // from texts to FieldType::element
    Custom, // read by the class itself: see FieldType::custom
};

// The type of a field, for code that fills, writes or copies fields by their address. Each kind sets the functions it needs.
struct FieldType {
    FieldKind kind;
    std::string_view name; // class or enumeration
    size_t size = 0;
    bool isSigned = true;
    const EnumInfo* (*enumeration)() = nullptr;
    const FieldType* element = nullptr;
    size_t (*count)(const void* list) = nullptr;
    void* (*resize)(void* list, size_t count) = nullptr;           // answers the first element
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
    void (*custom)(void* field, const Value& from, FieldReader& reader) = nullptr;
};
template <class T>
const FieldType& FieldTypeOf();

// ---- How a C++ type becomes a FieldType

void FollowCopy(const ClassInfo& record, void* data); // in all its fields
FieldType RefFieldType(std::string_view className);
FieldType PtrFieldType(std::string_view className);

template <class T>
void CopyField(void* to, const void* from)
{
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
struct FieldTypeMaker {
    static FieldType Make()
    {
        FieldType type{.kind = FieldKind::Record, .name = TypeNameOf<T>(), .size = sizeof(T)};
        if constexpr (std::is_same_v<T, bool>) type.kind = FieldKind::Bool;
        else if constexpr (std::is_integral_v<T>) type.kind = FieldKind::Int;
        else if constexpr (std::is_floating_point_v<T>) type.kind = FieldKind::Float;
        else if constexpr (std::is_same_v<T, std::string>) type.kind = FieldKind::Text;
        else if constexpr (std::is_enum_v<T>) {
            type.kind = FieldKind::Enum;
            if constexpr (NamedEnum<T>) type.enumeration = [] { return &EnumInfoOf(T()); };
        } else if constexpr (requires(T t, const Value& v, FieldReader& r) { t.ReadField(v, r); }) {
            type.kind = FieldKind::Custom;
            type.custom = [](void* field, const Value& from, FieldReader& reader) { static_cast<T*>(field)->ReadField(from, reader); };
        } else if constexpr (requires { T::kFieldKind; }) type.kind = T::kFieldKind; // Vector2 and kin

        type.isSigned = !std::is_unsigned_v<T>;
        if constexpr (requires(T t) { t.FollowCopy(); }) type.follow = [](void* field) { static_cast<T*>(field)->FollowCopy(); };
        else if constexpr (requires { T::TheClass(); }) type.follow = [](void* field) { FollowCopy(T::TheClass(), field); };
        if constexpr (std::is_copy_assignable_v<T>) type.copy = &CopyField<T>;
        return type;
    }
};

template <class T>
struct FieldTypeMaker<Ref<T>> {
    static FieldType Make() { return RefFieldType(TypeNameOf<T>()); }
};

template <class T>
struct FieldTypeMaker<Ptr<T>> {
    static FieldType Make() { return PtrFieldType(TypeNameOf<std::remove_const_t<T>>()); }
};

template <class T>
struct FieldTypeMaker<List<T>> {
    static_assert(!std::is_same_v<T, bool>, "a list of bool has no elements to point at; use List<char>");
    using Field = List<T>;

    static size_t Count(const void* list) { return static_cast<const Field*>(list)->size(); }
    static void* Resize(void* list, size_t count)
    {
        static_cast<Field*>(list)->resize(count);
        return static_cast<Field*>(list)->data();
    }
    static void Follow(void* list)
    {
        for (T& item : *static_cast<Field*>(list)) FieldTypeOf<T>().follow(&item);
    }
    static FieldType Make()
    {
        FieldType type{.kind = FieldKind::List, .name = TypeNameOf<T>(), .size = sizeof(Field), .element = &FieldTypeOf<T>()};
        type.count = &Count;
        type.resize = &Resize;
        type.copy = &CopyField<Field>;
        if (type.element->follow) type.follow = &Follow;
        return type;
    }
};

template <class T>
struct FieldTypeMaker<Map<std::string, T>> {
    using Field = Map<std::string, T>;

    static void* MakeEntry(void* map, std::string_view key) { return &static_cast<Field*>(map)->Make(key); }
    static void ForEach(const void* map, const std::function<void(const std::string&, const void*)>& call)
    {
        for (const auto& [key, value] : *static_cast<const Field*>(map)) call(key, &value);
    }
    static void Follow(void* map)
    {
        for (auto& [key, value] : *static_cast<Field*>(map)) FieldTypeOf<T>().follow(&value);
    }
    static FieldType Make()
    {
        FieldType type{.kind = FieldKind::Map, .name = TypeNameOf<T>(), .size = sizeof(Field), .element = &FieldTypeOf<T>()};
        type.makeEntry = &MakeEntry;
        type.forEach = &ForEach;
        type.copy = &CopyField<Field>;
        if (type.element->follow) type.follow = &Follow;
        return type;
    }
};

template <class T>
const FieldType& FieldTypeOf()
{
    static const FieldType type = FieldTypeMaker<T>::Make();
    return type;
}
