#pragma once
#include "engine/core/Value.h"
#include "engine/scene/SceneObject.h"

class FieldReader;
class RectTransform;

// Builds the objects of a file first and fills their fields then, so that each can refer to all others.
class TreeReader {
public:
    // The first component in the file whose class is a base of `mainClass` is made as a `mainClass` instead.
    TreeReader(std::string_view file, bool asTemplates, const ClassInfo* mainClass = nullptr)
        : m_file(file), m_asTemplates(asTemplates), m_mainClass(mainClass)
    {
    }

    SceneObject& ReadRoot(const Value& from);
    void FillFields();

private:
    struct Filled {
        SceneObject* root;
        Component* component;
        Value from;
    };
    SceneObject& ReadObject(const Value& from, SceneObject* parent);
    SceneObject& MakeObject(const Value& from, SceneObject* parent);
    void ReadPlaceAndFlags(const Value& from, SceneObject& object);
    void ReadComponents(const Value& from, SceneObject& object);
    void ReadChildren(const Value& from, SceneObject& object);

    std::string m_file;
    bool m_asTemplates;
    const ClassInfo* m_mainClass;
    SceneObject* m_root = nullptr;
    std::vector<Filled> m_components;
};
