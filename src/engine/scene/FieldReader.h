#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/Value.h"

// Fills fields from a template. Types that read themselves get it handed in.
//
//     void Curve::ReadField(const Value& from, FieldReader& reader)
//
// A field that cannot be read throws, a TemplateError for example; that is logged with file, object and field, and the rest goes on.
struct TemplateError : std::runtime_error {
    using runtime_error::runtime_error;
};

class FieldReader {
public:
    // `top`: where relative paths begin.
    FieldReader(std::string_view file, SceneObject* top) : m_file(file), m_top(top) {}

    template <class T>
    void Read(T& field, const Value& from)
    {
        Read(FieldTypeOf<T>(), &field, from);
    }
    void Read(const FieldType& type, void* field, const Value& from);
    // All members of a map that are fields of the class; `object` is the address as that class.
    void ReadFields(const ClassInfo& type, void* object, const Value& from);
    void ReadComponent(Component& component, const Value& from);

    // "Panel/Title" is an object below the top, "" the top itself, "/Other/Panel" begins at a root.
    // "Panel/Title:Text" is its component of that class, "...:UITweener[1]" the second one.
    // "template:Prefabs/Row" is another template. Throws when nothing is there.
    Ref<Object> FindObject(std::string_view path, std::string_view className);

    void Report(std::string_view problem);
    // Reports what `read` throws, with the place and this part of it.
    template <class F>
    void Within(std::string_view part, F&& read)
    {
        size_t length = m_place.size();
        m_place += part;
        try {
            read();
        } catch (const std::exception& error) {
            Report(error.what());
        }
        m_place.resize(length);
    }

private:
    std::string m_file;
    SceneObject* m_top;
    std::string m_place; // of the field that is read, for reports
};
