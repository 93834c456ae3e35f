#include "engine/core/ClassInfo.h"
#include "engine/core/Guard.h"
#include <unordered_map>

namespace {
// "ToastController::Config" is known as "Config".
std::string_view WithoutScope(std::string_view name) { return name.substr(name.rfind(':') + 1); }

std::vector<const ClassInfo& (*)()>& Entries()
{
    static std::vector<const ClassInfo& (*)()> entries;
    return entries;
}

struct Register {
    std::vector<const ClassInfo*> all;
    std::unordered_map<std::string_view, const ClassInfo*> byName;
    Register()
    {
        all.reserve(Entries().size());
        for (auto entry : Entries()) {
            all.push_back(&entry());
            byName.emplace(all.back()->Name(), all.back());
        }
    }
};
const Register& Classes()
{
    static const Register classes;
    return classes;
}
}

Object::Object() : m_link(new Link{this}) {}
Object::~Object()
{
    m_link->alive = false;
    m_link->memory = nullptr;
    Drop(m_link);
}
const ClassInfo& Object::TheClass()
{
    static const ClassMaker made("Object", nullptr, [](ClassAbout&) {});
    return made.info;
}

ClassEntry::ClassEntry(const ClassInfo& (*theClass)()) { Entries().push_back(theClass); }

ClassMaker::ClassMaker(std::string_view name, const ClassInfo& (*base)(), void (*describe)(ClassAbout&))
{
    info.m_name = WithoutScope(name);
    info.m_base = base;
    info.m_describe = describe;
}

const ClassInfo& ClassInfo::Described() const
{
    if (!m_described) {
        m_described = true;
        ClassAbout about(const_cast<ClassInfo&>(*this));
        m_describe(about);
    }
    return *this;
}

const ClassInfo* ClassInfo::Find(std::string_view name)
{
    auto found = Classes().byName.find(WithoutScope(name));
    return found == Classes().byName.end() ? nullptr : found->second;
}
std::span<const ClassInfo* const> ClassInfo::All() { return Classes().all; }

bool ClassInfo::StandsIn(std::string_view scene) const
{
    const auto& scenes = Described().m_scenes;
    return std::find(scenes.begin(), scenes.end(), scene) != scenes.end();
}

bool ClassInfo::Is(const ClassInfo& other) const
{
    for (const ClassInfo* info = this; info; info = info->Base())
        if (info == &other) return true;
    return false;
}

template <class Info>
static const Info* FindIn(
    const ClassInfo* info, std::span<const Info> (ClassInfo::*list)() const, std::string_view name, const ClassInfo** owner)
{
    for (; info; info = info->Base()) {
        for (const Info& item : (info->*list)()) {
            if (item.name != name) continue;
            if (owner) *owner = info;
            return &item;
        }
    }
    return nullptr;
}
const FieldInfo* ClassInfo::FindField(std::string_view name, const ClassInfo** owner) const
{
    return FindIn(this, &ClassInfo::Fields, name, owner);
}
const OperationInfo* ClassInfo::FindOperation(std::string_view name, const ClassInfo** owner) const
{
    return FindIn(this, &ClassInfo::Operations, name, owner);
}

bool ClassInfo::Call(Object& object, std::string_view operation, const Any& argument) const
{
    const ClassInfo* owner = nullptr;
    const OperationInfo* found = FindOperation(operation, &owner);
    if (found) found->call(owner->Cast(&object), argument);
    return found != nullptr;
}

void ClassInfo::ReleaseHeld(Object& object) const
{
    for (const ClassInfo* info = this; info && !info->IsRecord(); info = info->Base())
        for (auto empty : info->Described().m_held) Guarded("release of held fields", [&] { empty(info->Cast(&object)); });
}

void FollowCopy(const ClassInfo& record, void* data)
{
    for (const FieldInfo& field : record.Fields())
        if (field.type->follow) field.type->follow(static_cast<char*>(data) + field.offset);
}

FieldInfo& ClassAbout::Field(std::string_view name, ptrdiff_t offset, const FieldType& type)
{
    // FIELD(x).Size(6) after FIELDS(x) speaks of the same field.
    for (FieldInfo& field : m_info.m_fields)
        if (field.name == name) return field;
    return m_info.m_fields.emplace_back(FieldInfo{name, offset, &type});
}

OperationInfo& ClassAbout::Operation(std::string_view name, void (*call)(void*, const Any&), const FieldType* argument)
{
    for (OperationInfo& operation : m_info.m_operations)
        if (operation.name == name) return operation;
    return m_info.m_operations.emplace_back(OperationInfo{name, call, argument});
}

double NumberIn(const Any& argument)
{
    if (auto* v = argument.Try<int>()) return *v;
    if (auto* v = argument.Try<bool>()) return *v;
    if (auto* v = argument.Try<float>()) return *v;
    if (auto* v = argument.Try<double>()) return *v;
    if (auto* v = argument.Try<int64_t>()) return double(*v);
    return argument.Get<double>(); // throws, naming both types
}

std::string TextIn(const Any& argument)
{
    if (!argument) return {};
    return argument.Get<std::string>();
}

std::pair<Link*, void*> ObjectIn(const Any& argument, std::string_view className)
{
    if (!argument) return {nullptr, nullptr};
    Ref<Object> object = argument.Get<Ref<Object>>();
    if (!object) return {nullptr, nullptr};
    const ClassInfo* wanted = ClassInfo::Find(className);
    if (!wanted || !object->GetClass().Is(*wanted))
        throw WrongType("no " + std::string(className) + " but " + std::string(object->GetClass().Name()));
    return {object->GetLink(), wanted->Cast(object.get())};
}
