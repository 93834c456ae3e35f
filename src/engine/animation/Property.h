#pragma once
#include "engine/core/Ref.h"

#include <string_view>

struct PropertyKind;

// A value of an object that clips and tweens change over time, as one to four numbers. Found by name: "position",
// "position.x", "rotation", "scale", "size", "color", "alpha", "active" and others, all listed in Property.cpp,
// or a registered field of a component: "Glow.strength".
class Property {
public:
    using Numbers = float[4];

    Property() = default;
    Property(SceneObject& object, std::string_view name); // none when the object has no such thing

    explicit operator bool() const { return bool(m_target); } // false also once it is destroyed
    int Count() const { return m_count; }
    void Read(Numbers& numbers) const;
    void Write(const Numbers& numbers) const; // spares what would change nothing
    bool operator==(const Property&) const = default;

private:
    bool FindKnown(SceneObject& object, std::string_view name);
    bool FindField(SceneObject& object, std::string_view name);
    void ReadAll(Numbers& numbers) const;

    Ref<Object> m_target;
    const PropertyKind* m_kind = nullptr;
    ptrdiff_t m_offset = 0; // of a registered field
    int m_count = 0;
    int m_part = 0; // the first of the numbers: 1 for "position.y"
};
