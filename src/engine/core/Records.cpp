#include "engine/core/Records.h"

#include "engine/core/WholeField.h"

namespace {

const ClassInfo& RecordClass(const FieldType& type)
{
    const ClassInfo* record = ClassInfo::Find(type.name);
    if (!record || !record->IsRecord()) throw InvalidConversion(std::string(type.name) + " is no described record");
    return *record;
}

template <class T>
void Put(void* field, const Value& from)
{
    *static_cast<T*>(field) = from.To<T>();
}

void ReadWhole(const FieldType& type, void* field, const Value& from)
{
    WithWholeField(type, field, [&]<class Whole>(Whole* whole) { Put<Whole>(whole, from); });
}

Value WriteWhole(const FieldType& type, const void* field)
{
    return WithWholeField(type, const_cast<void*>(field), [](auto* whole) { return Value(*whole); });
}

struct Reader {
    std::string problem;

    void Read(const FieldType& type, void* field, const Value& from)
    {
        switch (type.kind) {
        case FieldKind::Bool: Put<bool>(field, from); break;
        case FieldKind::Int:
        case FieldKind::Enum: ReadWhole(type, field, from); break;
        case FieldKind::Float: type.size == sizeof(float) ? Put<float>(field, from) : Put<double>(field, from); break;
        case FieldKind::Text: Put<std::string>(field, from); break;
        case FieldKind::Record: ReadFields(RecordClass(type), field, from); break;
        case FieldKind::Ptr: {
            if (from.IsNull()) return type.setPtr(field, nullptr);
            std::shared_ptr<void> made = RecordClass(type).MakeRecord();
            ReadFields(RecordClass(type), made.get(), from);
            type.setPtr(field, std::move(made));
            break;
        }
        case FieldKind::List: {
            const ValueList& items = from.List();
            char* element = static_cast<char*>(type.resize(field, items.size()));
            for (size_t i = 0; i < items.size(); ++i, element += type.element->size) Read(*type.element, element, items[i]);
            break;
        }
        case FieldKind::Map:
            for (const auto& [key, value] : from.Map()) Read(*type.element, type.makeEntry(field, key), value);
            break;
        default: throw InvalidConversion(std::string(type.name) + " cannot be read from a value");
        }
    }

    void ReadFields(const ClassInfo& type, void* record, const Value& from)
    {
        const ValueMap& members = from.Map();
        for (const FieldInfo& field : type.Fields()) {
            const Value* member = members.Find(field.name);
            if (!member) continue;
            try {
                Read(*field.type, static_cast<char*>(record) + field.offset, *member);
            } catch (const ValueError& error) {
                if (problem.empty()) problem = std::string(type.Name()) + "." + std::string(field.name) + ": " + error.what();
            }
        }
    }
};

Value Write(const FieldType& type, const void* field)
{
    switch (type.kind) {
    case FieldKind::Bool: return *static_cast<const bool*>(field);
    case FieldKind::Int:
    case FieldKind::Enum: return WriteWhole(type, field);
    case FieldKind::Float:
        return type.size == sizeof(float) ? Value(*static_cast<const float*>(field)) : Value(*static_cast<const double*>(field));
    case FieldKind::Text: return *static_cast<const std::string*>(field);
    case FieldKind::Record: return WriteRecord(field, RecordClass(type));
    case FieldKind::Ptr: {
        const void* record = type.getPtr(field);
        return record ? WriteRecord(record, RecordClass(type)) : nullptr;
    }
    case FieldKind::List: {
        ValueList items;
        // A list gives its elements away through resize alone; to the size that it has, this changes nothing.
        const char* element = static_cast<const char*>(type.resize(const_cast<void*>(field), type.count(field)));
        for (size_t i = 0; i < type.count(field); ++i, element += type.element->size) items.push_back(Write(*type.element, element));
        return items;
    }
    case FieldKind::Map: {
        ValueMap entries;
        type.forEach(field, [&](const std::string& key, const void* value) { entries.Set(key, Write(*type.element, value)); });
        return entries;
    }
    default: throw InvalidConversion(std::string(type.name) + " cannot be written as a value");
    }
}

}

std::string ReadRecord(const Value& from, void* record, const ClassInfo& type)
{
    Reader reader;
    reader.ReadFields(type, record, from);
    return std::move(reader.problem);
}

Value WriteRecord(const void* record, const ClassInfo& type)
{
    ValueMap members;
    for (const FieldInfo& field : type.Fields())
        members.Set(field.name, Write(*field.type, static_cast<const char*>(record) + field.offset));
    return members;
}
